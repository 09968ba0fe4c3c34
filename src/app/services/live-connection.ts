import { DestroyRef, ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { merge } from 'rxjs';
import { LiveChannelService } from '@app/platform/live-channel';
import { LocalStorageService } from '@app/platform/local-storage';
import { NetworkService } from '@app/platform/network';
import { PhoneService } from '@app/platform/phone';
import { environment } from '../../environments/environment';
import { BasePageService } from './base-page.service';
import { ScreenProject } from './screen-project';

export interface LiveRegistration {
  /** The kind of events to subscribe to. */
  topic?: 'reg_FIREALARM_' | 'reg_WATERGAGE_';
  /** Appended to the user name in the registration. */
  mark?: string;
  /** Message to the user if the browser does not support WebSockets. */
  unsupported?: string;
}

const somethingChanged = '200';
/** Minimum time between two requests in ms, because a fire causes many changes at once. */
const shortestPause = 300;
/**
 * Time without a message in ms after which the registration is sent again to test the connection. Without a connection,
 * the data are requested at this interval.
 */
const heartbeatAfter = 8000;
/** Time limit for the response to a registration, in ms. */
const responseTimeout = 5000;
/**
 * Time limit for opening a connection. It doubles with each failed attempt, because a slow network may need up to 20
 * seconds.
 */
const openingTimeout = (failures: number) => responseTimeout * Math.min(4, 2 ** failures);
/**
 * If the backend does not respond to registrations, dead connections can't be detected, so each one is replaced after
 * this time.
 */
const replacedAfter = 20_000;
/** After a connection that lasted this long, the pauses start from the shortest one again. */
const steadyAfter = 30_000;

/**
 * Pause before reconnecting. It grows up to twelve seconds, and is random so that not all phones reconnect at the same
 * moment.
 */
const pauseAfter = (failures: number) => Math.min(12, 2 ** (failures - 1)) * (750 + Math.random() * 250);

/**
 * Keeps the data of a screen up to date while the screen is open:
 *
 *     readonly live = new LiveConnection(() => this.load());
 *
 * A WebSocket reports changes, and the function loads the data. A lost connection is opened again. Until that succeeds, the data are
 * loaded every few seconds, and `app-live-state` warns the user.
 */
export class LiveConnection {
  /** Whether the screen may show outdated data. */
  isBehind = false;
  private isOpen = false;
  private socket?: WebSocket;
  private registration = '';
  private registeredAt = Infinity;
  /** Number of failed connections in a row. */
  private failures = 0;
  /** Timer for the next step if no message arrives. */
  private next?: ReturnType<typeof setTimeout>;
  private isAnswering = false;
  private readonly requests: Requests;
  private readonly channel = inject(LiveChannelService);
  private readonly storage = inject(LocalStorageService);
  private readonly basePageService = inject(BasePageService);

  /** `read` loads the data and returns whether that succeeded. */
  constructor(
    read: () => Promise<boolean>,
    private readonly options: LiveRegistration = {},
  ) {
    const project = inject(ScreenProject);
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    const ready = () => project.whenCurrent(nativeElement);
    this.requests = new Requests(ready, read, (isRead) => {
      this.isBehind = !isRead || !this.isListening;
      if (isRead && !this.isListening) this.requests.request(heartbeatAfter);
    });
    inject(DestroyRef).onDestroy(() => this.close());
    // No event reports that a connection was lost while the phone slept or changed its network.
    merge(inject(PhoneService).resumed, inject(NetworkService).changes)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.isOpen && this.lose(0));
  }

  private get isListening(): boolean {
    return this.registeredAt < Infinity;
  }

  open(): void {
    if (this.isOpen) return;
    this.isOpen = true;
    this.connect();
  }

  /** Stops the updates. The data count as outdated until they are loaded again after `open`. */
  close(): void {
    this.drop();
    this.requests.stop();
    this.isOpen = false;
    this.isBehind = true;
  }

  /** Reloads the data and tests the connection, for example when the user pulls to refresh. */
  check(): void {
    if (!this.isOpen || !this.socket) return;
    if (this.socket.readyState !== WebSocket.OPEN) return this.connect();
    this.requests.request();
    this.beat();
  }

  private connect(): void {
    this.drop();
    const { topic = 'reg_WATERGAGE_', mark = '', unsupported = '您的浏览器不支持webscoket!' } = this.options;
    const socket = this.channel.open(environment.baseUrl7100);
    if (!socket) return void this.basePageService.alert({ header: '', message: unsupported });
    this.socket = socket;
    this.registration = `${topic}${this.storage.get('username')}${mark}${Math.random()}`;
    this.wait(openingTimeout(this.failures), () => this.lose());
    socket.onopen = () => {
      this.registeredAt = Date.now();
      this.beat();
      this.requests.stop();
      this.requests.request();
    };
    socket.onmessage = ({ data }) => {
      if (data === somethingChanged) this.requests.request();
      else this.isAnswering = true;
      this.wait(heartbeatAfter, () => this.beat());
    };
    socket.onclose = () => this.lose();
  }

  /** Sends the registration again as a heartbeat, because the backend responds to each one. */
  private beat(): void {
    if (this.isAnswering) this.wait(responseTimeout, () => this.lose());
    else this.wait(replacedAfter, () => this.replace());
    this.socket?.send(this.registration);
  }

  private replace(): void {
    this.failures = 0;
    this.connect();
  }

  private lose(failures = Date.now() - this.registeredAt > steadyAfter ? 1 : this.failures + 1): void {
    if (!this.isListening) this.requests.request();
    this.drop();
    this.isBehind = true;
    this.failures = failures;
    if (!failures) return this.connect();
    this.wait(pauseAfter(failures), () => this.connect());
  }

  private drop(): void {
    clearTimeout(this.next);
    // A request that began before the network failed may never end.
    if (this.isListening) this.requests.stop();
    this.registeredAt = Infinity;
    if (!this.socket) return;
    this.socket.onopen = this.socket.onmessage = this.socket.onclose = null;
    this.socket.close();
  }

  private wait(time: number, then: () => void): void {
    clearTimeout(this.next);
    this.next = setTimeout(then, time);
  }
}

/** Runs one request at a time, and another one afterwards if it failed or was called again. */
class Requests {
  private isWanted = false;
  private failures = 0;
  private begunAt = -Infinity;
  private next?: ReturnType<typeof setTimeout>;
  private current?: object;

  constructor(
    private readonly ready: () => Promise<void>,
    private readonly read: () => Promise<boolean>,
    private readonly done: (isRead: boolean) => void,
  ) {}

  request(pause = shortestPause): void {
    this.isWanted = true;
    if (this.current || this.next) return;
    // If the clock was set back, the pause must not get longer.
    const rest = Math.min(pause, this.begunAt + pause - Date.now());
    this.next = setTimeout(() => void this.begin(), Math.max(0, rest));
  }

  /** Ignores the result of the current request. */
  stop(): void {
    clearTimeout(this.next);
    this.next = this.current = undefined;
  }

  private async begin(): Promise<void> {
    const reading = (this.current = {});
    this.next = undefined;
    await this.ready();
    if (this.current !== reading) return;
    this.isWanted = false;
    this.begunAt = Date.now();
    const isRead = await this.read().catch(() => false);
    if (this.current !== reading) return;
    this.current = undefined;
    this.failures = isRead ? 0 : this.failures + 1;
    this.done(isRead);
    if (!isRead) this.request(Date.now() - this.begunAt + pauseAfter(this.failures));
    else if (this.isWanted) this.request();
  }
}

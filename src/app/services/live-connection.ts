import { DestroyRef, ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { merge } from 'rxjs';
import { LiveChannelService } from '@app/platform/live-channel';
import { LocalStorageService } from '@app/platform/local-storage';
import { NetworkService } from '@app/platform/network';
import { PhoneService } from '@app/platform/phone';
import { environment } from '../../environments/environment';
import { BasePageService } from './base-page.service';
import { PacedRequests, pauseAfter } from './paced-requests';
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
  private readonly requests: PacedRequests;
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
    this.requests = new PacedRequests(ready, read, (isRead) => {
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

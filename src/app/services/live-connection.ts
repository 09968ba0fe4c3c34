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
  /** What the backend is to tell of. */
  topic?: 'reg_FIREALARM_' | 'reg_WATERGAGE_';
  /** Stands behind the user's name. */
  mark?: string;
  /** Said where nothing can be heard live. */
  unsupported?: string;
}

const somethingChanged = '200';
/** Changes come in swarms, as in a fire: readings begin at least so many milliseconds after each other. */
const apart = 300;
/**
 * After so many milliseconds without a message the registration is sent again to test the connection. While no connection can be
 * opened, the data are requested at this interval.
 */
const beatAfter = 8000;
/** Time limit for the reply to a registration, in milliseconds. */
const patience = 5000;
/** Time limit for opening a connection. It doubles with each failed attempt, because a slow network may need up to 20 seconds. */
const openingPatience = (failures: number) => patience * Math.min(4, 2 ** failures);
/** Where the backend answers no registration, a dead connection looks like a quiet one: it is replaced after this time. */
const trustedFor = 20_000;
/** After a connection that lasted so long the pauses begin anew. */
const steadyAfter = 30_000;

/** Grows with each failure up to twelve seconds, and differs from phone to phone: they lose a backend at the same moment. */
const pauseAfter = (failures: number) => Math.min(12, 2 ** (failures - 1)) * (750 + Math.random() * 250);

/**
 * Keeps what a screen shows as the backend has it, for as long as the screen listens:
 *
 *     readonly live = new LiveConnection(() => this.readAnew());
 *
 * It reads after each registration and each notice of a change, one reading at a time, and again after one that failed. A
 * connection that is refused, ended or dead is opened again; if that fails, the data are requested every few seconds.
 * `app-live-state` warns the user meanwhile.
 */
export class LiveConnection {
  /** There may be something newer than what the screen shows. */
  isBehind = false;
  private isOpen = false;
  private socket?: WebSocket;
  private registration = '';
  private registeredAt = Infinity;
  /** Connections that failed in a row. */
  private failures = 0;
  /** What comes next if nothing is heard. */
  private next?: ReturnType<typeof setTimeout>;
  private isAnswering = false;
  private readonly readings: Readings;
  private readonly channel = inject(LiveChannelService);
  private readonly storage = inject(LocalStorageService);
  private readonly basePageService = inject(BasePageService);

  /** `read` tells whether it could. */
  constructor(
    read: () => Promise<boolean>,
    private readonly options: LiveRegistration = {},
  ) {
    const project = inject(ScreenProject);
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    const ready = () => project.whenCurrent(nativeElement);
    this.readings = new Readings(ready, read, (isRead) => {
      this.isBehind = !isRead || !this.isListening;
      if (isRead && !this.isListening) this.readings.want(beatAfter);
    });
    inject(DestroyRef).onDestroy(() => this.close());
    // A phone that slept, or is in another network now, has lost its connections without a word.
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

  /** Whoever comes back sees what was there when he left, until that is read anew. */
  close(): void {
    this.drop();
    this.readings.stop();
    this.isOpen = false;
    this.isBehind = true;
  }

  /** The user doubts what he sees: it is read anew, and the connection has to prove now that it still listens. */
  check(): void {
    if (!this.isOpen || !this.socket) return;
    if (this.socket.readyState !== WebSocket.OPEN) return this.connect();
    this.readings.want();
    this.beat();
  }

  private connect(): void {
    this.drop();
    const { topic = 'reg_WATERGAGE_', mark = '', unsupported = '您的浏览器不支持webscoket!' } = this.options;
    const socket = this.channel.open(environment.baseUrl7100);
    if (!socket) return void this.basePageService.alert({ header: '', message: unsupported });
    this.socket = socket;
    this.registration = `${topic}${this.storage.get('username')}${mark}${Math.random()}`;
    this.wait(openingPatience(this.failures), () => this.lose());
    socket.onopen = () => {
      this.registeredAt = Date.now();
      this.beat();
      this.readings.stop();
      this.readings.want();
    };
    socket.onmessage = ({ data }) => {
      if (data === somethingChanged) this.readings.want();
      else this.isAnswering = true;
      this.wait(beatAfter, () => this.beat());
    };
    socket.onclose = () => this.lose();
  }

  /** The registration is what the backend answers, as often as it is sent. */
  private beat(): void {
    if (this.isAnswering) this.wait(patience, () => this.lose());
    else this.wait(trustedFor, () => this.replace());
    this.socket?.send(this.registration);
  }

  private replace(): void {
    this.failures = 0;
    this.connect();
  }

  private lose(failures = Date.now() - this.registeredAt > steadyAfter ? 1 : this.failures + 1): void {
    if (!this.isListening) this.readings.want();
    this.drop();
    this.isBehind = true;
    this.failures = failures;
    if (!failures) return this.connect();
    this.wait(pauseAfter(failures), () => this.connect());
  }

  private drop(): void {
    clearTimeout(this.next);
    // A request that began before the network failed may never end.
    if (this.isListening) this.readings.stop();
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

/** One reading at a time, and one more when it was wished for meanwhile or failed. */
class Readings {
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

  want(pause = apart): void {
    this.isWanted = true;
    if (this.current || this.next) return;
    // A clock that was set back makes no pause longer.
    const rest = Math.min(pause, this.begunAt + pause - Date.now());
    this.next = setTimeout(() => void this.begin(), Math.max(0, rest));
  }

  /** The current request continues, but `done` is not called for it. */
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
    if (!isRead) this.want(Date.now() - this.begunAt + pauseAfter(this.failures));
    else if (this.isWanted) this.want();
  }
}

import { DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { delay, merge } from 'rxjs';
import { LiveChannelService } from '@app/platform/live-channel';
import { LocalStorageService } from '@app/platform/local-storage';
import { NetworkService } from '@app/platform/network';
import { PhoneService } from '@app/platform/phone';
import { environment } from '../../environments/environment';
import { BasePageService } from './base-page.service';

export interface LiveRegistration {
  /** What the backend is to tell of. */
  topic?: 'reg_FIREALARM_' | 'reg_WATERGAGE_';
  /** Stands behind the user's name. */
  mark?: string;
  /** Said where nothing can be heard live. */
  unsupported?: string;
}

const somethingChanged = '200';
/** Changes come in swarms, as in a fire: those of half a second are read together, and so stand on the screen within one. */
const gathering = 500;
/** A reading that takes longer no longer holds up the next. */
const patience = 3000;
/** A phone tells only a moment after its return, or that of its network, that it cut a connection meanwhile. */
const afterReturn = 1000;

const pause = (time: number) => new Promise((resolve) => setTimeout(resolve, time));

/**
 * Lets a screen read its data anew whenever the backend says that they changed:
 *
 *     private readonly live = new LiveConnection(() => this.pages.reload());
 *
 * The screen opens it each time that it is shown, and renews it when the user pulls to refresh. One that the phone lost is
 * opened again when the user or the network comes back; one that the backend ended is not. It ends with the screen.
 */
export class LiveConnection {
  private socket?: WebSocket;
  private due?: ReturnType<typeof setTimeout>;
  private reading?: Promise<unknown>;
  private readonly channel = inject(LiveChannelService);
  private readonly storage = inject(LocalStorageService);
  private readonly basePageService = inject(BasePageService);

  constructor(
    private readonly read: () => Promise<unknown>,
    private readonly registration: LiveRegistration = {},
  ) {
    inject(DestroyRef).onDestroy(() => this.close());
    merge(inject(PhoneService).resumed, inject(NetworkService).restored)
      .pipe(delay(afterReturn), takeUntilDestroyed())
      .subscribe(() => this.isLost && this.open());
  }

  /** Neither open nor closed on purpose. */
  private get isLost(): boolean {
    return Boolean(this.socket?.onmessage && this.socket.readyState > WebSocket.OPEN);
  }

  /** Listens, if it does not already. What may have changed since it last did is read then. */
  open(): void {
    if (this.socket?.onmessage && !this.isLost) return;
    const isFirst = !this.socket;
    this.renew(() => isFirst || this.change());
  }

  /** Listens on a new connection, however the old one is. */
  renew(opened?: () => void): void {
    const { unsupported = '您的浏览器不支持webscoket!' } = this.registration;
    this.close();
    const socket = this.channel.open(environment.baseUrl7100);
    if (!socket) return void this.basePageService.alert({ header: '', message: unsupported });
    this.socket = socket;
    socket.onopen = () => {
      socket.send(this.text);
      opened?.();
    };
    socket.onmessage = ({ data }) => data === somethingChanged && this.change();
    socket.onerror = () => console.warn('The live connection failed');
  }

  close(): void {
    clearTimeout(this.due);
    this.due = undefined;
    if (!this.socket) return;
    this.socket.onopen = this.socket.onmessage = this.socket.onerror = null;
    this.socket.close();
  }

  private get text(): string {
    const { topic = 'reg_WATERGAGE_', mark = '' } = this.registration;
    return `${topic}${this.storage.get('username')}${mark}${Math.random()}`;
  }

  private change(): void {
    this.due ??= setTimeout(() => void this.readAnew(), gathering);
  }

  private async readAnew(): Promise<void> {
    await Promise.race([this.reading, pause(patience)]);
    if (!this.due) return;
    this.due = undefined;
    this.reading = this.read();
  }
}

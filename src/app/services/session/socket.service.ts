/*
 * Holds the WebSocket registered under `socketName`, sends that text again as a heartbeat, and
 * shows an alert when the backend sends the code in `signedOutElsewhere`. `register` stores the
 * text before it opens the socket, because the heartbeat, the delayed sending and the reopening
 * all read the field. Events of the current socket lead either to a new heartbeat timer or to
 * `reconnect`, which opens a socket and registers again. An empty `socketName` marks a connection
 * that was closed on purpose.
 */
import { Injectable, NgZone, inject } from '@angular/core';
import { Subject } from 'rxjs';
import { environment } from '../../../environments/environment';
import { LiveChannelService } from '@app/platform/live-channel';
import { BasePageService } from '@app/services/base-page.service';

const beatAfter = 50_000;
const reopenAfter = 4000;
const registerAfter = 1000;
const signedOutElsewhere = '240';

/** The WebSocket of the logged-in user, on which the backend reports that the user was logged out elsewhere. */
@Injectable({ providedIn: 'root' })
export class SocketService {
  readonly wsUrl = environment.baseUrl7100;
  /** Emits when the user has confirmed the message about being logged out elsewhere. */
  readonly signedOut = new Subject<void>();
  private socket?: WebSocket;
  /** The registration text, which is also sent as heartbeat. */
  private socketName = '';
  private lockReconnect = false;
  private beat?: ReturnType<typeof setTimeout>;
  private readonly liveChannel = inject(LiveChannelService);
  private readonly basePageService = inject(BasePageService);
  private readonly zone = inject(NgZone);

  /**
   * The timer sends one heartbeat, 50 seconds after the last message or opening. Only another
   * message or opening starts it again.
   */
  private readonly heartCheck = {
    start: () => {
      // Outside the zone, the timer does not trigger change detection.
      this.zone.runOutsideAngular(() => (this.beat = setTimeout(() => this.webSocketSend(this.socketName), beatAfter)));
    },
    reset: () => {
      clearTimeout(this.beat);
      this.heartCheck.start();
    },
  };

  register(user: { loginName?: string; socketId?: string }): void {
    const text = `reg_LOGIN_${user.loginName}_APP_${user.socketId}`;
    this.setSocketName(text);
    this.createWebSocket();
    this.sendSock(text);
  }

  setSocketName(text: string): void {
    this.socketName = text;
  }

  createWebSocket(): void {
    try {
      this.socket = this.liveChannel.open(this.wsUrl);
      if (this.socket) this.wsInit(this.socket);
    } catch {
      this.reconnect();
    }
  }

  /**
   * A text for a socket that is still connecting is tried again every second, until `socketName`
   * has changed or was emptied.
   */
  sendSock(text: string): void {
    if (!this.socket || this.socket.readyState === WebSocket.CLOSED) return;
    if (this.socket.readyState === WebSocket.OPEN) this.webSocketSend(text);
    else setTimeout(() => text === this.socketName && this.sendSock(text), registerAfter);
  }

  webSocketSend(text: string): void {
    if (text && this.socket?.readyState === WebSocket.OPEN) this.socket.send(text);
  }

  webSocketClose(): void {
    // Emptied before closing, so that the `reconnect` caused by the close event finds no name and
    // opens nothing.
    this.socketName = '';
    if (this.socket?.readyState === WebSocket.OPEN) this.socket.close();
  }

  private wsInit(socket: WebSocket): void {
    // Ignores late events of a replaced socket, whose close event would otherwise stop the
    // heartbeat of the new one.
    const whileCurrent = (handle: (event: MessageEvent<string>) => void) => (event: Event) => {
      if (socket === this.socket) handle(event as MessageEvent<string>);
    };
    socket.onopen = whileCurrent(() => this.heartCheck.reset());
    socket.onmessage = whileCurrent(({ data }) => {
      if (data === signedOutElsewhere) void this.showSignedOut();
      this.heartCheck.reset();
    });
    socket.onclose = whileCurrent(() => this.reconnect());
    socket.onerror = whileCurrent(() => this.reconnect());
  }

  /** Reopens a lost connection after a pause, unless it was closed on purpose. */
  private reconnect(): void {
    // A failing socket sends an error and then a close event. The lock lets only the first start a
    // timer.
    if (this.lockReconnect) return;
    this.lockReconnect = true;
    clearTimeout(this.beat);
    setTimeout(() => {
      // Unlocked first, because `createWebSocket` calls `reconnect` again if opening throws.
      this.lockReconnect = false;
      // True while connecting (0) or open (1), for example after `register` was called during the
      // pause.
      const replaced = this.socket && this.socket.readyState <= WebSocket.OPEN;
      if (!this.socketName || replaced) return;
      this.createWebSocket();
      this.sendSock(this.socketName);
    }, reopenAfter);
  }

  private showSignedOut(): Promise<void> {
    return this.basePageService.alert({
      header: '',
      message: '您已被登出，请重新登录',
      backdropDismiss: false,
      keyboardClose: false,
      buttons: [{ text: '确定', handler: () => this.signedOut.next() }],
    });
  }
}

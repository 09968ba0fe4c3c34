import type { Server } from 'node:http';
import { WebSocketServer, type WebSocket } from 'ws';

/** The live channel: clients register with a text and then get what concerns it. */
export class LiveChannel {
  private readonly names = new Map<WebSocket, string>();
  private readonly server: WebSocketServer;
  private refusals = 0;

  constructor(http: Server) {
    this.server = new WebSocketServer({ server: http, verifyClient: () => this.refusals-- <= 0 });
    this.server.on('connection', (socket) => {
      socket.on('message', (text) => {
        this.names.set(socket, String(text));
        socket.send('ok');
      });
      socket.on('close', () => this.names.delete(socket));
      socket.on('error', () => socket.terminate());
    });
  }

  /** Sends a text to everybody whose registration begins so; answers how many got it. */
  send(text: string, registration = ''): number {
    const listeners = [...this.names].filter(([, name]) => name.startsWith(registration));
    for (const [socket] of listeners) socket.send(text);
    return listeners.length;
  }

  /** Tells the pages that show what devices report to load anew. */
  announceChange(): void {
    for (const registration of ['reg_WATERGAGE_', 'reg_FIREALARM_']) this.send('200', registration);
  }

  signOut(loginName: string): number {
    return this.send('240', `reg_LOGIN_${loginName}_APP_`);
  }

  /** Ends all connections, or leaves them open though nobody is there any more; then refuses so many new ones. */
  cut({ isSilent = false, refusals = 0 } = {}): void {
    this.refusals = refusals;
    this.names.clear();
    for (const socket of this.server.clients) {
      if (isSilent) socket.removeAllListeners('message');
      else socket.close();
    }
  }

  close(): void {
    for (const socket of this.server.clients) socket.terminate();
    this.server.close();
  }
}

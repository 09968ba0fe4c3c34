import type { Server } from 'node:http';
import { WebSocketServer, type WebSocket } from 'ws';

/** WebSocket server. Clients register with a text such as `reg_LOGIN_…`, which decides what they receive. */
export class LiveChannel {
  private readonly registrations = new Map<WebSocket, string>();
  private readonly server: WebSocketServer;
  private refusals = 0;

  constructor(http: Server) {
    this.server = new WebSocketServer({ server: http, verifyClient: () => this.refusals-- <= 0 });
    this.server.on('connection', (socket) => {
      socket.on('message', (text) => {
        this.registrations.set(socket, String(text));
        socket.send('ok');
      });
      socket.on('close', () => this.registrations.delete(socket));
      socket.on('error', () => socket.terminate());
    });
  }

  /** Sends a text to all clients whose registration starts with `registration`. Returns their number. */
  send(text: string, registration = ''): number {
    const listeners = [...this.registrations].filter(([, name]) => name.startsWith(registration));
    for (const [socket] of listeners) socket.send(text);
    return listeners.length;
  }

  /** Makes open live screens reload their data. */
  announceChange(): void {
    for (const registration of ['reg_WATERGAGE_', 'reg_FIREALARM_']) this.send('200', registration);
  }

  signOut(loginName: string): number {
    return this.send('240', `reg_LOGIN_${loginName}_APP_`);
  }

  /**
   * Closes all connections, or with `isSilent` keeps them open but stops responding. Then refuses the next `refusals`
   * connections.
   */
  cut({ isSilent = false, refusals = 0 } = {}): void {
    this.refusals = refusals;
    this.registrations.clear();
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

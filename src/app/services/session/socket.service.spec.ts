/*
 * Pins down the timing of `SocketService` with a fake connection and a fake clock. `beforeEach`
 * registers a user, so each test starts with one connection that is still connecting. The tests
 * then play the server by opening, closing or sending a message, advance the clock to just before
 * and exactly at a deadline, and look at the texts sent and the number of connections.
 */
import { TestBed } from '@angular/core/testing';
import { LiveChannelService } from '@app/platform/live-channel';
import { BasePageService } from '@app/services/base-page.service';
import { SocketService } from './socket.service';

/**
 * Imitates the parts of a WebSocket that the tests need. The service assigns the handlers; `open`,
 * `close` and `say` set them off by hand, and do nothing further if a handler is absent.
 */
class Connection {
  readyState: number = WebSocket.CONNECTING;
  sent: string[] = [];
  onopen?: () => void;
  onclose?: () => void;
  onmessage?: (event: { data: string }) => void;

  send(text: string) {
    this.sent.push(text);
  }

  open() {
    this.readyState = WebSocket.OPEN;
    this.onopen?.();
  }

  close() {
    this.readyState = WebSocket.CLOSED;
    this.onclose?.();
  }

  say(data: string) {
    this.onmessage?.({ data });
  }
}

describe('SocketService', () => {
  const text = 'reg_LOGIN_wang_APP_s1';
  const user = { loginName: 'wang', socketId: 's1' };
  const alert = vi.fn();
  const signOut = vi.fn();
  let connections: Connection[];
  let service: SocketService;

  beforeEach(() => {
    vi.useFakeTimers();
    alert.mockClear();
    connections = [];
    // Keeps each connection in the order of opening, so the length of `connections` shows how
    // often the service has connected.
    const open = () => {
      connections.push(new Connection());
      return connections.at(-1);
    };
    TestBed.configureTestingModule({
      providers: [
        { provide: LiveChannelService, useValue: { open } },
        { provide: BasePageService, useValue: { alert } },
      ],
    });
    service = TestBed.inject(SocketService);
    service.signedOut.subscribe(signOut);
    service.register(user);
  });

  afterEach(() => vi.useRealTimers());

  it('registers after a second, and sends one heartbeat if no message arrives', () => {
    const [connection] = connections;
    connection.open();
    expect(connection.sent).toEqual([]);
    vi.advanceTimersByTime(1000);
    expect(connection.sent).toEqual([text]);
    // This brings the clock to 49,999 ms after opening. The heartbeat comes at 50,000 ms, counted
    // from the opening and not from the registration at 1,000 ms. It repeats the registration
    // text, and without an answer no other follows.
    vi.advanceTimersByTime(48_999);
    expect(connection.sent).toHaveLength(1);
    vi.advanceTimersByTime(1);
    expect(connection.sent).toEqual([text, text]);
    vi.advanceTimersByTime(500_000);
    expect(connection.sent).toHaveLength(2);
  });

  it('sends a heartbeat fifty seconds after the last message', () => {
    const [connection] = connections;
    connection.open();
    // Messages arrive at 10,000 and 30,000 ms. Each restarts the wait, so the heartbeat moves from
    // 50,000 to 80,000 ms, and the one text sent by 79,999 ms is the registration.
    for (const pause of [10_000, 20_000]) {
      vi.advanceTimersByTime(pause);
      connection.say('ok');
    }
    vi.advanceTimersByTime(49_999);
    expect(connection.sent).toHaveLength(1);
    vi.advanceTimersByTime(1);
    expect(connection.sent).toHaveLength(2);
  });

  it('logs out only when the user has confirmed the message about a login elsewhere', () => {
    connections[0].open();
    // Begins with the code 240 but is a different message, so a comparison by prefix would fail
    // here.
    connections[0].say('2400');
    expect(alert).not.toHaveBeenCalled();
    connections[0].say('240');
    expect(alert).toHaveBeenCalledWith(expect.objectContaining({ message: '您已被登出，请重新登录', backdropDismiss: false }));
    expect(signOut).not.toHaveBeenCalled();
    // Presses the first button of the dialog by calling its handler, since the fake `alert` shows
    // nothing.
    (alert.mock.calls[0][0] as { buttons: { handler: () => void }[] }).buttons[0].handler();
    expect(signOut).toHaveBeenCalledOnce();
  });

  it('reopens a lost connection after four seconds, and registers again', () => {
    connections[0].open();
    connections[0].close();
    // A second close event must not schedule another reopening, or three connections would exist
    // after four seconds.
    connections[0].close();
    vi.advanceTimersByTime(3999);
    expect(connections).toHaveLength(1);
    vi.advanceTimersByTime(1);
    expect(connections).toHaveLength(2);
    connections[1].open();
    vi.advanceTimersByTime(1000);
    expect(connections[1].sent).toEqual([text]);
  });

  it('opens no second connection if a new login has already opened one', () => {
    connections[0].open();
    connections[0].close();
    // The reopening is due at 4,000 ms. The login at 3,500 ms opens the second connection, and the
    // clock then runs to 8,500 ms to show that no third one follows.
    vi.advanceTimersByTime(3500);
    service.register(user);
    vi.advanceTimersByTime(5000);
    expect(connections).toHaveLength(2);
  });

  it('sends nothing after a logout', () => {
    const [connection] = connections;
    service.webSocketClose();
    // The connection opens only after the logout. The first 100 seconds cover the registration and
    // heartbeat delays, and the next 100, after the close, cover the reopening delay.
    connection.open();
    vi.advanceTimersByTime(100_000);
    connection.close();
    vi.advanceTimersByTime(100_000);
    expect(connection.sent).toEqual([]);
    expect(connections).toHaveLength(1);
  });
});

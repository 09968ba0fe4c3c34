/*
 * Drives a LiveConnection through scripted sockets and fake time, then counts the sockets it
 * opened and the times it loaded data. Each socket is handed to `meet`, which decides whether it
 * opens, ends or stays silent, while `read` plays the data request. Both are set up anew before
 * each test, so a test that wants a different start has to change them before it calls `make`. The
 * expected times and counts depend on each other, because one simulated clock runs through a whole
 * test.
 */
import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { LiveChannelService } from '@app/platform/live-channel';
import { LocalStorageService } from '@app/platform/local-storage';
import { NetworkService } from '@app/platform/network';
import { PhoneService } from '@app/platform/phone';
import { BasePageService } from './base-page.service';
import { LiveConnection, LiveRegistration } from './live-connection';

/**
 * Calling `close` only changes the state, while `end` also calls `onclose`, as when the other side
 * drops the connection.
 */
class Connection {
  readyState: number = WebSocket.CONNECTING;
  onopen?: () => void;
  onclose?: () => void;
  onmessage?: (event: { data: string }) => void;
  readonly sent: string[] = [];
  /** The response to registrations, if any. */
  answer?: string;
  readonly close = vi.fn(() => (this.readyState = WebSocket.CLOSED));
  /**
   * An arrow function, so that it keeps its connection when it is passed to `forEach` without a
   * call.
   */
  tell = (data: string) => this.onmessage?.({ data });

  send(text: string) {
    this.sent.push(text);
    // The answer arrives before `send` returns. Without an answer the socket stays open but
    // silent.
    if (this.answer) this.tell(this.answer);
  }

  open() {
    this.readyState = WebSocket.OPEN;
    this.onopen?.();
  }

  end() {
    this.readyState = WebSocket.CLOSED;
    this.onclose?.();
  }
}

describe('LiveConnection', () => {
  const alert = vi.fn();
  const resumed = new Subject<void>();
  const changes = new Subject<void>();
  let read: ReturnType<typeof vi.fn<() => Promise<boolean>>>;
  let connections: Connection[];
  /** How the backend handles a new connection. */
  let meet: (connection: Connection) => void;
  const last = () => connections.at(-1)!;
  // The async variant also lets promises settle between timers, so even `pass(0)` completes work
  // that needs no waiting time.
  const pass = (time: number) => vi.advanceTimersByTimeAsync(time);
  const accept = (connection: Connection) => {
    // Set before opening, because a registration sent from within `onopen` would otherwise get no
    // response.
    connection.answer = 'ok';
    connection.open();
  };
  const refuse = (connection: Connection) => connection.end();

  async function make(options?: LiveRegistration, hasSockets = true): Promise<LiveConnection> {
    const open = () => {
      if (!hasSockets) return undefined;
      const connection = new Connection();
      connections.push(connection);
      // Delayed by a microtask, so that the caller has the connection and can attach its handlers
      // first. An `onopen` that is not set yet would be skipped without an error.
      void Promise.resolve().then(() => meet(connection));
      return connection;
    };
    TestBed.configureTestingModule({
      providers: [
        { provide: LiveChannelService, useValue: { open } },
        { provide: LocalStorageService, useValue: { get: () => null } },
        { provide: PhoneService, useValue: { resumed } },
        { provide: NetworkService, useValue: { changes } },
        { provide: BasePageService, useValue: { alert } },
        { provide: ElementRef, useValue: { nativeElement: document.createElement('div') } },
      ],
    });
    // Takes the mock that `read` holds now. Later tests steps must change the behavior of this
    // mock, since assigning another one to the variable would have no effect.
    const live = TestBed.runInInjectionContext(() => new LiveConnection(read, options));
    live.open();
    await pass(1);
    return live;
  }

  beforeEach(() => {
    vi.useFakeTimers();
    connections = [];
    meet = accept;
    read = vi.fn(() => Promise.resolve(true));
  });
  afterEach(() => vi.useRealTimers());

  it('registers under its topic, loads the data, and reloads them only after a change', async () => {
    await make({ topic: 'reg_FIREALARM_', mark: 's' });
    // The text consists of the topic, the null that the local storage returns here, the mark, and
    // a decimal fraction.
    expect(last().sent).toEqual([expect.stringMatching(/^reg_FIREALARM_nulls0\.\d+$/)]);
    expect(read).toHaveBeenCalledOnce();
    // None of these is a change. 2000 merely begins with the 200 that announces one, so a
    // comparison by prefix would fail here.
    ['ok', '2000', '240'].forEach(last().tell);
    await pass(60_000);
    expect(read).toHaveBeenCalledOnce();
    last().tell('200');
    await pass(0);
    expect(read).toHaveBeenCalledTimes(2);
  });

  it('loads many changes with few requests, including the last change', async () => {
    await make();
    // A hundred changes within one second. The single request that follows later shows that the
    // last change is not lost in a pause between requests.
    for (let count = 0; count < 100; count++) {
      last().tell('200');
      await pass(10);
    }
    const { length } = read.mock.calls;
    expect(length).toBeLessThan(6);
    await pass(5000);
    expect(read).toHaveBeenCalledTimes(length + 1);
  });

  it('reloads after a change even if the clock was set back an hour', async () => {
    await make();
    // A pause calculated from the clock time would now last more than an hour, but the reload has
    // to come within a second.
    vi.setSystemTime(Date.now() - 3_600_000);
    last().tell('200');
    await pass(1000);
    expect(read).toHaveBeenCalledTimes(2);
  });

  it('waits for a slow request, and then loads all later changes at once', async () => {
    const ends: (() => void)[] = [];
    read.mockImplementation(() => new Promise((resolve) => ends.push(() => resolve(true))));
    await make();
    // Seven seconds in total, which is shorter than the time after which an unanswered first
    // request is repeated.
    for (let count = 0; count < 7; count++) {
      last().tell('200');
      await pass(1000);
    }
    expect(read).toHaveBeenCalledTimes(1);
    ends[0]();
    await pass(0);
    // This entry exists only once the second request has started, which happens after the first
    // one has ended.
    ends[1]();
    await pass(5000);
    expect(read).toHaveBeenCalledTimes(2);
  });

  it('repeats a failed request, and reports outdated data until it succeeds', async () => {
    // A result of false and a rejection both count as failures. The third request gets the default
    // result, true.
    read.mockResolvedValueOnce(false).mockRejectedValueOnce(new Error());
    const live = await make();
    expect(live.isBehind).toBe(true);
    await pass(1000);
    expect([live.isBehind, read.mock.calls.length]).toEqual([true, 2]);
    await pass(2000);
    expect([live.isBehind, read.mock.calls.length]).toEqual([false, 3]);
  });

  it('repeats a request without a response, and reports outdated data meanwhile', async () => {
    read.mockImplementationOnce(() => new Promise(() => undefined));
    const live = await make();
    await pass(8000);
    expect([live.isBehind, read.mock.calls.length]).toEqual([true, 1]);
    await pass(1000);
    expect([live.isBehind, read.mock.calls.length]).toEqual([false, 2]);
  });

  it.each<{ how: string; cut: (live: LiveConnection) => void; within: number; readings?: number }>([
    { how: 'is ended', cut: () => last().end(), within: 1000 },
    { how: 'dies silently', cut: () => (last().answer = undefined), within: 14_001 },
    { how: 'is dead when the user checks it', cut: (live) => live.check(), within: 6000, readings: 3 },
  ])('reopens a connection that $how, and reloads the data', async ({ how, cut, within, readings = 2 }) => {
    const live = await make();
    await pass(40_000);
    // Depends on the wording of the case: the socket must fall silent before `check` is called, or
    // the connection would prove to be alive.
    if (how.includes('checks')) last().answer = undefined;
    cut(live);
    await pass(within);
    expect([connections.length, read.mock.calls.length, live.isBehind]).toEqual([2, readings, false]);
  });

  it.each([
    { how: 'refused', become: refuse, attempts: [7, 11] },
    { how: 'never answered', become: () => undefined, attempts: [4, 5] },
  ])('retries with growing pauses while it is $how, and polls the data', async ({ become, attempts }) => {
    // A refused connection ends at once, but an unanswered one takes time until it is given up,
    // hence the lower range of attempts.
    meet = become;
    const live = await make();
    await pass(60_000);
    expect(live.isBehind).toBe(true);
    expect(connections.length).toBeGreaterThanOrEqual(attempts[0]);
    expect(connections.length).toBeLessThanOrEqual(attempts[1]);
    // The data are loaded at least every ten seconds.
    expect(read.mock.calls.length).toBeGreaterThan(6);
    meet = accept;
    await pass(32_001);
    expect(live.isBehind).toBe(false);
    const { length } = read.mock.calls;
    // Polling has to stop once the connection works again, so a whole minute adds no request.
    await pass(60_000);
    expect(read).toHaveBeenCalledTimes(length);
  });

  it('waits for a slow network and for a slow request', async () => {
    meet = (connection) => void setTimeout(() => accept(connection), 8000);
    read.mockImplementation(() => new Promise((resolve) => setTimeout(() => resolve(true), 7000)));
    const live = await make();
    await pass(5001);
    expect(read).toHaveBeenCalledTimes(1);
    await pass(17_000);
    // The first connection is replaced before its eight seconds are over, but the second one gets
    // enough time to open.
    expect([connections.length, read.mock.calls.length, live.isBehind]).toEqual([2, 3, false]);
  });

  it('gives up the first slow request, but not the later ones', async () => {
    await make();
    await pass(1000);
    read.mockImplementation(() => new Promise((resolve) => setTimeout(() => resolve(true), 9000)));
    // The request after the first change is given up and repeated, which makes three with the
    // initial one. The repetition may take its nine seconds, and from then on each change costs
    // one request: four, then five.
    for (const [wait, requests] of [
      [18_001, 3],
      [9001, 4],
      [9001, 5],
    ]) {
      last().tell('200');
      await pass(wait);
      expect(read).toHaveBeenCalledTimes(requests);
    }
  });

  it('replaces connections and requests from before the phone slept or changed its network', async () => {
    read.mockImplementationOnce(() => new Promise(() => undefined));
    const live = await make();
    for (const event of [resumed, changes]) {
      event.next();
      // Checked before any time passes, so the data must count as outdated as soon as the event
      // arrives.
      expect(live.isBehind).toBe(true);
      await pass(500);
      expect(live.isBehind).toBe(false);
    }
    expect([connections.length, read.mock.calls.length]).toEqual([3, 3]);
  });

  it('replaces the connections of a backend that never responds, without a warning', async () => {
    // The socket opens, but the registration gets no response. It is replaced after about 20
    // seconds, and the data are loaded once per connection.
    meet = (connection) => connection.open();
    const live = await make();
    await pass(19_000);
    expect(connections).toHaveLength(1);
    await pass(1001);
    expect([connections.length, live.isBehind, read.mock.calls.length]).toEqual([2, false, 2]);
  });

  it('does nothing while it is closed, and reloads the data when it is opened again', async () => {
    const live = await make();
    // No time passes before `close`, so the reload that this change calls for must be dropped. The
    // count stays at one until the connection is opened again.
    last().tell('200');
    live.close();
    live.check();
    last().tell('200');
    resumed.next();
    await pass(60_000);
    expect([connections.length, read.mock.calls.length]).toEqual([1, 1]);
    live.open();
    expect(live.isBehind).toBe(true);
    await pass(1);
    expect([read.mock.calls.length, live.isBehind]).toEqual([2, false]);
  });

  it('shows a message if there are no WebSockets', async () => {
    // With false, opening yields no connection at all, and the text from the options is shown.
    await make({ unsupported: '不支持webscoket!' }, false);
    expect(alert).toHaveBeenCalledWith(expect.objectContaining({ message: '不支持webscoket!' }));
  });
});

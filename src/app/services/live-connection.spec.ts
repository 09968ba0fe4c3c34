import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { LiveChannelService } from '@app/platform/live-channel';
import { LocalStorageService } from '@app/platform/local-storage';
import { NetworkService } from '@app/platform/network';
import { PhoneService } from '@app/platform/phone';
import { BasePageService } from './base-page.service';
import { LiveConnection, LiveRegistration } from './live-connection';

class Connection {
  readyState: number = WebSocket.CONNECTING;
  onopen?: () => void;
  onclose?: () => void;
  onmessage?: (event: { data: string }) => void;
  readonly sent: string[] = [];
  /** Answers registrations, as long as it lives. */
  answer?: string;
  readonly close = vi.fn(() => (this.readyState = WebSocket.CLOSED));
  tell = (data: string) => this.onmessage?.({ data });

  send(text: string) {
    this.sent.push(text);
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
  /** What becomes of each new connection. */
  let meet: (connection: Connection) => void;
  const last = () => connections.at(-1)!;
  const pass = (time: number) => vi.advanceTimersByTimeAsync(time);
  const accept = (connection: Connection) => {
    connection.answer = 'ok';
    connection.open();
  };
  const refuse = (connection: Connection) => connection.end();

  async function make(options?: LiveRegistration, hasSockets = true): Promise<LiveConnection> {
    const open = () => {
      if (!hasSockets) return undefined;
      const connection = new Connection();
      connections.push(connection);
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

  it('registers under its topic, reads then, and again only when something changed', async () => {
    await make({ topic: 'reg_FIREALARM_', mark: 's' });
    expect(last().sent).toEqual([expect.stringMatching(/^reg_FIREALARM_nulls0\.\d+$/)]);
    expect(read).toHaveBeenCalledOnce();
    ['ok', '2000', '240'].forEach(last().tell);
    await pass(60_000);
    expect(read).toHaveBeenCalledOnce();
    last().tell('200');
    await pass(0);
    expect(read).toHaveBeenCalledTimes(2);
  });

  it('reads the changes of a swarm together, the last of them too', async () => {
    await make();
    for (let count = 0; count < 100; count++) {
      last().tell('200');
      await pass(10);
    }
    const { length } = read.mock.calls;
    expect(length).toBeLessThan(6);
    await pass(5000);
    expect(read).toHaveBeenCalledTimes(length + 1);
  });

  it('hears of changes also after the clock was set back an hour', async () => {
    await make();
    vi.setSystemTime(Date.now() - 3_600_000);
    last().tell('200');
    await pass(1000);
    expect(read).toHaveBeenCalledTimes(2);
  });

  it('lets a slow reading end, and then reads once what changed meanwhile', async () => {
    const ends: (() => void)[] = [];
    read.mockImplementation(() => new Promise((resolve) => ends.push(() => resolve(true))));
    await make();
    for (let count = 0; count < 10; count++) {
      last().tell('200');
      await pass(1000);
    }
    expect(read).toHaveBeenCalledTimes(1);
    ends[0]();
    await pass(0);
    ends[1]();
    await pass(5000);
    expect(read).toHaveBeenCalledTimes(2);
  });

  it('reads again what could not be read, and says meanwhile that it is behind', async () => {
    read.mockResolvedValueOnce(false).mockRejectedValueOnce(new Error());
    const live = await make();
    expect(live.isBehind).toBe(true);
    await pass(1000);
    expect([live.isBehind, read.mock.calls.length]).toEqual([true, 2]);
    await pass(2000);
    expect([live.isBehind, read.mock.calls.length]).toEqual([false, 3]);
  });

  it.each<{ how: string; cut: (live: LiveConnection) => void; within: number; readings?: number }>([
    { how: 'is ended', cut: () => last().end(), within: 1000 },
    { how: 'dies silently', cut: () => (last().answer = undefined), within: 14_001 },
    { how: 'is dead when the user doubts it', cut: (live) => live.check(), within: 6000, readings: 3 },
  ])('opens a connection anew that $how, and reads what it missed', async ({ how, cut, within, readings = 2 }) => {
    const live = await make();
    await pass(40_000);
    if (how.includes('doubts')) last().answer = undefined;
    cut(live);
    await pass(within);
    expect([connections.length, read.mock.calls.length, live.isBehind]).toEqual([2, readings, false]);
  });

  it.each([
    { how: 'refused', become: refuse, attempts: [7, 11] },
    { how: 'never answered', become: () => undefined, attempts: [4, 5] },
  ])('tries with growing pauses as long as it is $how, says so, and reads by itself meanwhile', async ({ become, attempts }) => {
    meet = become;
    const live = await make();
    await pass(60_000);
    expect(live.isBehind).toBe(true);
    expect(connections.length).toBeGreaterThanOrEqual(attempts[0]);
    expect(connections.length).toBeLessThanOrEqual(attempts[1]);
    // A change is seen within ten seconds.
    expect(read.mock.calls.length).toBeGreaterThan(6);
    meet = accept;
    await pass(32_001);
    expect(live.isBehind).toBe(false);
    const { length } = read.mock.calls;
    await pass(60_000);
    expect(read).toHaveBeenCalledTimes(length);
  });

  it('waits for a slow network, and lets a slow reading end', async () => {
    meet = (connection) => void setTimeout(() => accept(connection), 8000);
    read.mockImplementation(() => new Promise((resolve) => setTimeout(() => resolve(true), 7000)));
    const live = await make();
    await pass(5001);
    expect(read).toHaveBeenCalledTimes(1);
    await pass(17_000);
    expect([connections.length, read.mock.calls.length, live.isBehind]).toEqual([2, 3, false]);
  });

  it('trusts no connection from before the phone slept or changed its network, nor what is being read over it', async () => {
    read.mockImplementationOnce(() => new Promise(() => undefined));
    const live = await make();
    for (const event of [resumed, changes]) {
      event.next();
      expect(live.isBehind).toBe(true);
      await pass(500);
      expect(live.isBehind).toBe(false);
    }
    expect([connections.length, read.mock.calls.length]).toEqual([3, 3]);
  });

  it('replaces the connections of a backend that never answers, without a word', async () => {
    meet = (connection) => connection.open();
    const live = await make();
    await pass(19_000);
    expect(connections).toHaveLength(1);
    await pass(1001);
    expect([connections.length, live.isBehind, read.mock.calls.length]).toEqual([2, false, 2]);
  });

  it('hears and reads nothing while it is closed, and catches up afterwards', async () => {
    const live = await make();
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

  it('says so where there are no sockets', async () => {
    await make({ unsupported: '不支持webscoket!' }, false);
    expect(alert).toHaveBeenCalledWith(expect.objectContaining({ message: '不支持webscoket!' }));
  });
});

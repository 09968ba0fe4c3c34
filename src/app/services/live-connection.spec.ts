import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { LiveChannelService } from '@app/platform/live-channel';
import { LocalStorageService } from '@app/platform/local-storage';
import { NetworkService } from '@app/platform/network';
import { PhoneService } from '@app/platform/phone';
import { BasePageService } from './base-page.service';
import { LiveConnection, LiveRegistration } from './live-connection';

class Connection {
  readyState: number = WebSocket.OPEN;
  onopen?: () => void;
  onmessage?: (event: { data: string }) => void;
  readonly send = vi.fn();
  readonly close = vi.fn(() => (this.readyState = WebSocket.CLOSED));
  tell = (data: string) => this.onmessage?.({ data });
}

describe('LiveConnection', () => {
  const alert = vi.fn();
  const resumed = new Subject<void>();
  const network = { restored: new Subject<void>() };
  let read: ReturnType<typeof vi.fn<() => Promise<unknown>>>;
  let connections: Connection[];
  const last = () => connections.at(-1)!;

  function make(registration?: LiveRegistration, hasSockets = true): LiveConnection {
    const open = () => {
      if (!hasSockets) return undefined;
      connections.push(new Connection());
      return last();
    };
    TestBed.configureTestingModule({
      providers: [
        { provide: LiveChannelService, useValue: { open } },
        { provide: LocalStorageService, useValue: { get: () => null } },
        { provide: PhoneService, useValue: { resumed } },
        { provide: NetworkService, useValue: network },
        { provide: BasePageService, useValue: { alert } },
      ],
    });
    const live = TestBed.runInInjectionContext(() => new LiveConnection(read, registration));
    live.open();
    connections.at(-1)?.onopen?.();
    return live;
  }

  beforeEach(() => {
    vi.useFakeTimers();
    connections = [];
    read = vi.fn(() => Promise.resolve());
  });
  afterEach(() => vi.useRealTimers());

  it('registers under its topic, and reads only when it hears that something changed', async () => {
    make({ topic: 'reg_FIREALARM_', mark: 's' });
    expect(last().send).toHaveBeenCalledExactlyOnceWith(expect.stringMatching(/^reg_FIREALARM_nulls0\.\d+$/));
    ['ok', '2000', '240'].forEach(last().tell);
    await vi.advanceTimersByTimeAsync(2000);
    expect(read).not.toHaveBeenCalled();
    last().tell('200');
    await vi.advanceTimersByTimeAsync(500);
    expect(read).toHaveBeenCalledOnce();
  });

  it('reads a hundred changes of one second at most twice, the last of them too', async () => {
    make();
    for (let count = 0; count < 100; count++) {
      last().tell('200');
      await vi.advanceTimersByTimeAsync(10);
    }
    const before = read.mock.calls.length;
    await vi.advanceTimersByTimeAsync(5000);
    expect([before, read.mock.calls.length]).toEqual([expect.any(Number), 2]);
  });

  it('lets a slow reading end, but does not wait for one that hangs', async () => {
    make();
    read.mockImplementation(() => new Promise(() => undefined));
    last().tell('200');
    await vi.advanceTimersByTimeAsync(500);
    last().tell('200');
    await vi.advanceTimersByTimeAsync(3400);
    expect(read).toHaveBeenCalledTimes(1);
    await vi.advanceTimersByTimeAsync(100);
    expect(read).toHaveBeenCalledTimes(2);
  });

  it('opens a lost connection when the user or the network comes back, and reads what it missed', async () => {
    const live = make();
    live.open();
    expect(connections).toHaveLength(1);
    last().close();
    await vi.advanceTimersByTimeAsync(60_000);
    expect(connections).toHaveLength(1);
    live.open();
    last().onopen!();
    await vi.advanceTimersByTimeAsync(500);
    expect([connections.length, read.mock.calls.length]).toEqual([2, 1]);
    last().close();
    resumed.next();
    await vi.advanceTimersByTimeAsync(1000);
    expect(connections).toHaveLength(3);
    last().close();
    network.restored.next();
    await vi.advanceTimersByTimeAsync(1000);
    expect(connections).toHaveLength(4);
  });

  it('hears and reads nothing once it is closed', async () => {
    const live = make();
    last().tell('200');
    live.close();
    last().tell('200');
    resumed.next();
    await vi.advanceTimersByTimeAsync(5000);
    expect([connections.length, read.mock.calls.length]).toEqual([1, 0]);
  });

  it('says so where there are no sockets', () => {
    make({ unsupported: '不支持webscoket!' }, false);
    expect(alert).toHaveBeenCalledWith(expect.objectContaining({ message: '不支持webscoket!' }));
  });
});

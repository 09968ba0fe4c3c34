/*
 * Tests which codes from the platform reach the dispatcher. Addresses come from two sources, the
 * one that started the app and a subject for later ones, and the signed-in state decides whether
 * they count. The dispatcher is a mock, so only the filtering, the handling of repeated reads and
 * the detour to the offline list are checked.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { NEVER, Subject, firstValueFrom } from 'rxjs';
import { IntentService } from '@app/platform/intents';
import { EventsService } from '@app/services/events.service';
import { SignedInState } from '@app/services/session/signed-in-state';
import { CodeDispatcher } from './code-dispatcher';
import { IncomingCodesService } from './incoming-codes.service';

const address = 'http://site.example/qrcode/ABC123?x=1';

/** Waits until the dispatcher is loaded, which happens with the first code. */
const settle = () => new Promise((resolve) => setTimeout(resolve, 20));

describe('IncomingCodesService', () => {
  const dispatcher = { start: vi.fn() };
  const launchAddress = () => Promise.resolve(address);
  let intents: { newAddresses: Subject<string>; launchAddress: typeof launchAddress };
  // Navigation is already complete and no router event follows, so codes must be handled without
  // waiting for one.
  const router = { url: '/tabs/tab1', navigated: true, events: NEVER };

  beforeEach(() => {
    // A reset, not just a clear, because one test below makes start() return a promise that never
    // settles.
    dispatcher.start.mockReset();
    intents = { newAddresses: new Subject(), launchAddress };
    TestBed.configureTestingModule({
      providers: [
        { provide: CodeDispatcher, useValue: dispatcher },
        { provide: IntentService, useValue: intents },
        { provide: Router, useValue: router },
      ],
    });
  });

  const enterProject = (projectId: string, isNfcCheck: string) => {
    const state = TestBed.inject(SignedInState);
    state.set('projectId', projectId);
    state.set('isNfcCheck', isNfcCheck);
  };

  // Two calls are expected for the address at launch and the later one. The empty address in
  // between is dropped.
  it.each([
    ['a project that reads tags', '5', '1', 2],
    ['a project that does not', '5', '0', 0],
    ['no project', '', '1', 0],
  ])('handles the code that started the app and later ones in %s', async (_name, projectId, isNfcCheck, taken) => {
    enterProject(projectId, isNfcCheck);
    await TestBed.inject(IncomingCodesService).getIetent();
    intents.newAddresses.next('');
    intents.newAddresses.next(address);
    await settle();
    expect(dispatcher.start.mock.calls).toEqual(Array(taken).fill([address]));
  });

  it('handles a tag once while it is held to the phone', async () => {
    enterProject('5', '1');
    await TestBed.inject(IncomingCodesService).getIetent();
    await settle();
    // Forgets the call for the launch address. The same address is still handled when it is read
    // next, so the launch does not count as a first read.
    dispatcher.start.mockClear();
    for (const read of [address, address, `${address}2`, address]) {
      intents.newAddresses.next(read);
      await settle();
    }
    // Only the second read is dropped, as it directly repeats the one before. The fourth is
    // handled because another tag came in between.
    expect(dispatcher.start.mock.calls).toEqual([[address], [`${address}2`], [address]]);
  });

  it('handles another tag while the first one is still loading, but not the same tag again', async () => {
    enterProject('5', '1');
    const incoming = TestBed.inject(IncomingCodesService);
    await incoming.getIetent();
    dispatcher.start.mockClear();
    dispatcher.start.mockReturnValue(firstValueFrom(NEVER));
    const now = vi.spyOn(Date, 'now');
    for (const [index, read] of [address, address, `${address}2`].entries()) {
      // The reads are 10 seconds apart on the mocked clock. The second is therefore ignored
      // because the first is still loading, not because it follows quickly.
      now.mockReturnValue(index * 10_000);
      intents.newAddresses.next(read);
      await settle();
    }
    now.mockRestore();
    expect(dispatcher.start.mock.calls).toEqual([[address], [`${address}2`]]);
  });

  it('sends codes to the list of downloaded check points while it is shown', async () => {
    enterProject('5', '1');
    await TestBed.inject(IncomingCodesService).getIetent();
    await settle();
    dispatcher.start.mockClear();
    router.url = '/offline-device/7';
    const received = vi.fn();
    // Sent before anything listens for codes. It is neither delivered to the later subscriber nor
    // passed to the dispatcher.
    intents.newAddresses.next('http://site.example/qrcode/EARLY');
    TestBed.inject(EventsService).newObservableEvent().subscribe(received);
    intents.newAddresses.next(address);
    // The list receives the bare code, without the path and the query '?x=1'.
    expect(received.mock.calls).toEqual([[{ code: 'ABC123', resolve: expect.any(Function) as () => void }]]);
    await settle();
    expect(dispatcher.start).not.toHaveBeenCalled();
  });
});

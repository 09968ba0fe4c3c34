/*
 * Checks the quiet hours in two layers: the time calculation in `quietHours`, and the calls that
 * `JpushService` makes as a result. The service runs against a fake push object that records
 * `stop` and `resume` in order, while the test takes it through setup, a move to the background
 * and a late registration. The clock stands at 23:30, so the outcome depends on the phone's
 * support and on whose settings are stored.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { KeyValueStore } from '@app/platform/key-value-store';
import { PhoneService } from '@app/platform/phone';
import { PushService } from '@app/platform/push';
import { CommonService } from '@app/services/common.service';
import { JpushService } from './jpush.service';
import { quietHours } from './quiet-hours';

describe('quietHours', () => {
  // Empty times fall back to 23:00 and 08:00. At 23:30 the end of the same day has passed, so the
  // change moves to the 8th; at 02:00 it is still ahead, so the day stays the 7th.
  it.each([
    // Start, end, current time, whether it is quiet now, and when this changes.
    ['', '', '07 23:30', true, '08 08:00'],
    ['', '', '07 02:00', true, '07 08:00'],
    ['', '', '07 08:30', false, '07 23:00'],
    ['22:00', '07:30', '07 07:45', false, '07 22:00'],
    ['23:30', '08:00', '07 23:10', false, '07 23:30'],
    ['12:00', '14:00', '07 13:00', true, '07 14:00'],
    ['12:00', '14:00', '07 15:00', false, '08 12:00'],
    // Exactly at the start and at the end.
    ['23:00', '08:00', '07 23:00', true, '08 08:00'],
    ['23:00', '08:00', '07 08:00', false, '07 23:00'],
  ])('from "%s" to "%s" at %s', (fdStartTime, fdEndTime, now, quiet, change) => {
    const at = (text: string) => new Date(`2023-05-${text.replace(' ', 'T')}:00`);
    expect(quietHours(at(now), { notDisturb: true, fdStartTime, fdEndTime })).toEqual({ now: quiet, change: at(change) });
  });

  // The first start does not match the time pattern. The second is later than the end but has the
  // same hour, 8, so it does not count as passing midnight.
  it.each(['Sun May 07', '08:30'])('are none from "%s" to "08:00"', (fdStartTime) => {
    expect(quietHours(new Date(), { notDisturb: true, fdStartTime, fdEndTime: '08:00' })).toBeUndefined();
  });
});

describe('JpushService', () => {
  afterEach(() => vi.useRealTimers());

  it.each([
    ['uses the quiet hours of the phone, if it supports them', true, ['resume', 'resume']],
    ['is silent only while the app is open, if the phone does not support quiet hours', false, ['stop', 'resume', 'resume']],
    ['ignores the quiet hours of another user', false, ['resume', 'resume'], 2],
  ])('%s', async (_, isKept, calls, userId = 1) => {
    vi.useFakeTimers({ now: new Date(2026, 4, 7, 23, 30) });
    const [done, paused] = [vi.fn((_order: string) => Promise.resolve()), new Subject<void>()];
    const push = {
      ...{ registered: new Subject(), opened: new Subject(), init: vi.fn(), setAlias: () => Promise.resolve() },
      // Notifications must stop although the alias can't be deleted.
      deleteAlias: () => Promise.reject(new Error()),
      ...{ stop: () => done('stop'), resume: () => done('resume'), setQuietHours: vi.fn(() => Promise.resolve(isKept)) },
    };
    // The stored settings contain no times, hence 23:00 to 08:00 below. A `userId` of 2 differs
    // from the logged-in user 1, so the service acts as if nothing were stored.
    TestBed.configureTestingModule({
      providers: [
        { provide: PushService, useValue: push },
        { provide: PhoneService, useValue: { isNative: true, paused, resumed: new Subject() } },
        { provide: KeyValueStore, useValue: { get: () => Promise.resolve({ userId, notDisturb: true }) } },
        { provide: CommonService, useValue: { user: { id: 1 } } },
      ],
    });
    const service = TestBed.inject(JpushService);
    await service.initJpush();
    await service.notiftiSet();
    expect(push.setQuietHours).toHaveBeenCalledWith(userId === 1 ? { start: '23:00', end: '08:00' } : undefined);
    // In the second case `stop` is already recorded here. Pausing adds the first `resume`, and the
    // registration adds another, because `notiftiSet` does not stop push in the background.
    paused.next();
    // The phone may register late, when the app is already in the background.
    push.registered.next(undefined);
    // The handlers give the test no promise to await. Advancing by 0 ms lets their pending
    // promises finish without reaching the timer set for 08:00.
    await vi.advanceTimersByTimeAsync(0);
    expect(done.mock.calls.flat()).toEqual(calls);
  });
});

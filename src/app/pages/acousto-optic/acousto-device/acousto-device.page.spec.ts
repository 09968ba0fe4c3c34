/*
 * Tests how the live list silences alarms: which message appears, and which taps are ignored.
 * `open` builds the page without a template, on top of fake services whose alarm query can be
 * changed during a test. The same fake answers both the list and the check of a silenced alarm,
 * and the tests tell these apart by `pageSize`. Fake timers replace the waiting between checks, so
 * they must be in place before a tap and be restored at the end.
 */
import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { NavController } from '@ionic/angular';
import { EMPTY, Observable, of } from 'rxjs';
import { PhoneService } from '@app/platform/phone';
import { AcoustoOpticsService, LinkageDevice } from '@app/services/acousto-optics.service';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { OverlayService } from '@app/services/overlay.service';
import { Missing, Paging, Unanswered } from '@app/services/request/readers';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';
import { AcoustoDevicePage } from './acousto-device.page';

describe('AcoustoDevicePage', () => {
  // In `sountAction`, 2 makes an alarm sound and 1 makes it silent, as the last expectation of the
  // second test shows. The device gets the same ID as the alarm.
  const alarm = (id: number, sountAction: number) => ({ id, deviceId: id, sountAction }) as LinkageDevice;

  const lost = new Unanswered(0);
  const stillSounding = '消音指令已下发，等待报警声停止';

  // The message depends on both the reply and the later state. A lost reply still counts as
  // success if the alarm turns out silent, but a refusal with status 500 shows its own text even
  // then. After status 200, an alarm that cannot be read is reported as still sounding, and one
  // that no longer exists as a failure.
  it.each<{ reply: ReplyEnvelope; afterwards: (LinkageDevice | Missing | undefined)[]; toastText: string }>([
    { reply: { status: 200 }, afterwards: [alarm(1, 1)], toastText: '操作成功!' },
    { reply: { status: 200 }, afterwards: [alarm(1, 2), alarm(1, 2), alarm(1, 1)], toastText: '操作成功!' },
    { reply: { status: 200, msg: 'success' }, afterwards: [alarm(1, 2)], toastText: stillSounding },
    { reply: { status: 200 }, afterwards: [new Missing()], toastText: stillSounding },
    { reply: lost, afterwards: [alarm(1, 2)], toastText: lost.msg },
    { reply: { status: 500, msg: '设备离线' }, afterwards: [alarm(1, 1)], toastText: '设备离线' },
    { reply: lost, afterwards: [alarm(1, 1)], toastText: '操作成功!' },
    { reply: { status: 200 }, afterwards: [undefined], toastText: '操作失败!' },
    { reply: lost, afterwards: [new Missing()], toastText: lost.msg },
  ])(
    'shows "$toastText" if the reply is $reply and the alarm is $afterwards afterwards',
    async ({ reply, afterwards, toastText }) => {
      vi.useFakeTimers();
      const { page, toast, found } = open(() => of(reply));
      // Loads the list while the alarm still sounds, before the fake is changed to give the later
      // states.
      await page.pages.reload();
      const [siren] = page.list;
      found.mockImplementation(({ pageSize }) => {
        // The filtered list does not contain the alarm any more.
        if (pageSize === page.pageSize) return of({ rows: [], total: 0 });
        // Uses up the states one by one and then repeats the last: [2, 2, 1] answers 2, 2, 1, 1
        // and so on. This covers an alarm that stops only at a later check.
        const siren = afterwards.length > 1 ? afterwards.shift() : afterwards[0];
        return of(siren instanceof Missing ? siren : { rows: siren ? [siren] : [], total: 1 });
      });
      const silenced = page.silenChange(siren);
      // Advances the clock before awaiting, because the promise may wait for a fake timer that
      // would otherwise never fire.
      await vi.advanceTimersByTimeAsync(5000);
      await silenced;
      vi.useRealTimers();
      expect(toast.mock.calls.map(([{ message }]) => message)).toEqual([toastText]);
    },
  );

  it('shows a second message when an alarm stops long after the request, even if another one still sounds', async () => {
    vi.useFakeTimers();
    const { page, toast, found } = open(() => of({ status: 200 }));
    found.mockReturnValue(of({ rows: [alarm(1, 2), alarm(2, 2)], total: 2 }));
    await page.pages.reload();
    // Does not await, so that both alarms are being silenced at the same time.
    for (const siren of page.list) void page.silenChange(siren);
    // Long enough for both alarms to get the message that they still sound. The third message can
    // then come only from the change below.
    await vi.advanceTimersByTimeAsync(20_000);
    found.mockReturnValue(of({ rows: [alarm(1, 1), alarm(2, 2)], total: 2 }));
    await vi.advanceTimersByTimeAsync(20_000);
    vi.useRealTimers();
    // Three messages for two alarms: one each while both sound, and a later success for alarm 1.
    // Alarm 2 gets no second message.
    expect(toast.mock.calls.map(([{ message }]) => message)).toEqual([stillSounding, stillSounding, '操作成功!']);
    expect(page.list.map(page.isSounding)).toEqual([false, true]);
  });

  it('ignores the second of two quick taps if another alarm has moved up', async () => {
    vi.useFakeTimers();
    const silence = vi.fn(() => of({ status: 200 }));
    const { page, found } = open(silence);
    await page.pages.reload();
    const [first] = page.list;
    const all = [alarm(1, 1), alarm(2, 1)];
    // The filtered list now has alarm 2 in first place, while other queries find both alarms
    // silent. So the next tap on the first row hits a different alarm.
    found.mockImplementation(({ pageSize }) => of({ rows: pageSize === page.pageSize ? [alarm(2, 2)] : all, total: 1 }));
    await page.silenChange(first);
    await page.silenChange(page.list[0]);
    expect(silence).toHaveBeenCalledOnce();
    // Matches `quickTap` in the page. At 500 ms the block on alarm 2 ends, and the same tap is
    // accepted.
    vi.advanceTimersByTime(500);
    await page.silenChange(page.list[0]);
    expect(silence).toHaveBeenCalledTimes(2);
    vi.useRealTimers();
  });

  // Starts with one sounding alarm in the list. The other lookups complete without a value, so
  // they leave the counts and the permission unset.
  function open(silencingData: () => Observable<ReplyEnvelope>) {
    const toast = vi.fn();
    const found = vi.fn((_query: Paging) => of<unknown>({ rows: [alarm(1, 2)], total: 1 }));
    const nothing = () => EMPTY;
    const lookups = { allBuildingData: nothing, allFloorsData: nothing, allPointsData: nothing, SummaryCountData: nothing };
    const service = { ...lookups, deviceItemData: found, silencingData };
    // Has no `messStr`, so the page starts without the offline filter.
    const snapshot = { queryParamMap: convertToParamMap({}) };
    TestBed.configureTestingModule({
      providers: [
        { provide: AcoustoOpticsService, useValue: service },
        { provide: ElementRef, useValue: {} },
        { provide: ActivatedRoute, useValue: { snapshot } },
        { provide: CommonService, useValue: { holds: () => EMPTY } },
        { provide: NavController, useValue: {} },
        { provide: OverlayService, useValue: {} },
        { provide: PhoneService, useValue: { resumed: EMPTY } },
      ],
    });
    vi.spyOn(TestBed.inject(BasePageService), 'toast').mockImplementation(toast);
    // The page calls `inject` in its field initializers, which works only within an injection
    // context.
    return { page: TestBed.runInInjectionContext(() => new AcoustoDevicePage()), toast, found };
  }
});

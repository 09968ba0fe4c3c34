import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { NavController } from '@ionic/angular';
import { EMPTY, Observable, of, throwError } from 'rxjs';
import { PhoneService } from '@app/platform/phone';
import { AcoustoOpticsService, LinkageDevice } from '@app/services/acousto-optics.service';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { OverlayService } from '@app/services/overlay.service';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';
import { AcoustoDevicePage } from './acousto-device.page';

describe('AcoustoDevicePage', () => {
  const alarm = (id: number, sountAction: number) => ({ id, deviceId: id, sountAction }) as LinkageDevice;

  it.each<{ reply?: ReplyEnvelope; afterwards: (LinkageDevice | undefined)[]; told: string }>([
    { reply: { status: 200 }, afterwards: [alarm(1, 1)], told: '操作成功!' },
    { reply: { status: 200 }, afterwards: [alarm(1, 2), alarm(1, 2), alarm(1, 1)], told: '操作成功!' },
    { reply: { status: 200, msg: 'success' }, afterwards: [alarm(1, 2)], told: '操作失败!' },
    { reply: { status: 500, msg: '设备离线' }, afterwards: [alarm(1, 1)], told: '设备离线' },
    { reply: undefined, afterwards: [alarm(1, 1)], told: '操作成功!' },
    { reply: undefined, afterwards: [undefined], told: '操作失败!' },
  ])('says "$told" of a siren after $reply, when then $afterwards is read', async ({ reply, afterwards, told }) => {
    vi.useFakeTimers();
    const { page, toast, found, read } = open(() => (reply ? of(reply) : throwError(() => new Error('lost'))));
    await page.pages.reload();
    const [siren] = page.list;
    // A list that it has left says nothing.
    found.mockReturnValue(of({ rows: [], total: 0 }));
    read.mockImplementation(() => of({ more: { linkageDevice: afterwards.length > 1 ? afterwards.shift() : afterwards[0] } }));
    const silenced = page.silenChange(siren);
    await vi.advanceTimersByTimeAsync(5000);
    await silenced;
    vi.useRealTimers();
    expect(toast.mock.calls).toEqual([[{ message: told }]]);
  });

  it('does not silence the alarm that moves up under the second of two quick taps', async () => {
    vi.useFakeTimers();
    const silence = vi.fn(() => of({ status: 200 }));
    const { page, found } = open(silence);
    await page.pages.reload();
    const [first] = page.list;
    found.mockReturnValue(of({ rows: [alarm(2, 2)], total: 1 }));
    await page.silenChange(first);
    await page.silenChange(page.list[0]);
    expect(silence).toHaveBeenCalledOnce();
    vi.advanceTimersByTime(500);
    await page.silenChange(page.list[0]);
    expect(silence).toHaveBeenCalledTimes(2);
    vi.useRealTimers();
  });

  function open(silencingData: () => Observable<ReplyEnvelope>) {
    const toast = vi.fn();
    const found = vi.fn(() => of<unknown>({ rows: [alarm(1, 2)], total: 1 }));
    const read = vi.fn(() => of<unknown>({ more: { linkageDevice: alarm(1, 1) } }));
    const nothing = () => EMPTY;
    const lookups = { allBuildingData: nothing, allFloorsData: nothing, allPointsData: nothing, SummaryCountData: nothing };
    const service = { ...lookups, deviceItemData: found, findLinkageDeviceView: read, silencingData };
    const snapshot = { queryParamMap: convertToParamMap({}) };
    TestBed.configureTestingModule({
      providers: [
        { provide: AcoustoOpticsService, useValue: service },
        { provide: ElementRef, useValue: {} },
        { provide: ActivatedRoute, useValue: { snapshot } },
        { provide: BasePageService, useValue: { toast } },
        { provide: CommonService, useValue: { holds: () => EMPTY } },
        { provide: NavController, useValue: {} },
        { provide: OverlayService, useValue: {} },
        { provide: PhoneService, useValue: { resumed: EMPTY } },
      ],
    });
    return { page: TestBed.runInInjectionContext(() => new AcoustoDevicePage()), toast, found, read };
  }
});

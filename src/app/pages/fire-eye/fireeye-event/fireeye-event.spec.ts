import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { NEVER, Observable, of } from 'rxjs';
import { AlarmEvents } from '@app/components/devices/alarm-events/alarm-events';
import { EyeEvents } from '@app/components/devices/alarm-events/eye-events';
import { FireEyeEvent, FireEyeService } from '@app/services/fire-eye.service';
import { FireeyeEventPage } from './fireeye-event.module';

function open() {
  const event = { id: 1, deviceId: 1, fireEyeDeviceId: 1, faultEventType: 1 } as FireEyeEvent;
  const service = {
    fireeyeEventListData: () => of({ rows: [event], total: 1 }),
    loadFireEventReasonCount: vi.fn((): Observable<object> => NEVER).mockReturnValueOnce(of({ totalCount: 5 })),
    loadFireEventAbnormalCount: () => of([]),
  };
  const snapshot = { paramMap: convertToParamMap({}), queryParamMap: convertToParamMap({}) };
  TestBed.configureTestingModule({
    providers: [
      { provide: AlarmEvents, useExisting: EyeEvents },
      { provide: ActivatedRoute, useValue: { snapshot } },
      { provide: FireEyeService, useValue: service },
    ],
  });
  const page = TestBed.runInInjectionContext(() => new FireeyeEventPage());
  page.ngOnInit();
  return page;
}

it('stays in selection mode: a refresh clears the selection, another period keeps it', () => {
  const page = open();
  page.batch.dealWith(page.list);
  page.choose(page.list[0]);
  page.refreshChart({ createTime: '2026-01-01', endTime: '2026-01-02' });
  expect([page.batch.processing, page.batch.selection.ids]).toEqual([true, [1]]);
  page.doRefresh();
  expect([page.batch.processing, page.batch.selection.ids]).toEqual([true, []]);
});

it('does not show the total of the previous period while loading', () => {
  const page = open();
  expect(page.eventTotal).toBe(5);
  page.changePeriod({ createTime: '2026-01-01', endTime: '2026-01-02' });
  expect(page.eventTotal).toBeUndefined();
});

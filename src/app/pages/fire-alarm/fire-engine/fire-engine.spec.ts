import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { EMPTY, Subject } from 'rxjs';
import { AlarmEvents } from '@app/components/devices/alarm-events/alarm-events';
import { FireEvents } from '@app/components/devices/alarm-events/fire-events';
import { PhoneService } from '@app/platform/phone';
import { EarlyWarnService } from '@app/services/early-warn.service';
import { FireEnginePage } from './fire-engine.module';

it('asks for the days until they have come, whatever the list is filtered by', () => {
  const answers = new Subject<object>();
  const findFireChart = vi.fn(() => answers);
  const snapshot = { paramMap: convertToParamMap({}), queryParamMap: convertToParamMap({}) };
  TestBed.configureTestingModule({
    providers: [
      { provide: AlarmEvents, useExisting: FireEvents },
      { provide: ActivatedRoute, useValue: { snapshot } },
      { provide: EarlyWarnService, useValue: { findFireChart, loadFireEventFaultCount: () => EMPTY } },
      { provide: PhoneService, useValue: { resumed: EMPTY } },
    ],
  });
  const page = TestBed.runInInjectionContext(() => new FireEnginePage());
  page.ngOnInit();
  page.filterDone();
  expect(findFireChart).toHaveBeenLastCalledWith(expect.objectContaining({ flag: true }));
  answers.next({ rows: [], total: 0, more: { fireEventReportList: [{ createTime: '2026-03-04', eventTotal: 3 }] } });
  expect(page.eventTotal).toBe(3);
  page.filterDone();
  expect(findFireChart).toHaveBeenLastCalledWith(expect.objectContaining({ flag: false }));
});

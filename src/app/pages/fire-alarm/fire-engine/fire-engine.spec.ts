/*
 * Checks which requests the fire engine page makes when filters change, and what total it shows
 * after an error. Each test opens a page on stubbed services, feeds answers through a subject and
 * then inspects the request arguments or the total.
 */
import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { EMPTY, Subject } from 'rxjs';
import { AlarmEvents } from '@app/components/devices/alarm-events/alarm-events';
import { FireEvents } from '@app/components/devices/alarm-events/fire-events';
import { PhoneService } from '@app/platform/phone';
import { EarlyWarnService } from '@app/services/early-warn.service';
import { Missing } from '@app/services/request/readers';
import { FireEnginePage } from './fire-engine.module';

/**
 * Builds the page in an injection context, without rendering its template, and starts it by hand
 * with `ngOnInit`. Each `findFireChart` call returns the same subject, so a test decides when an
 * answer arrives.
 */
function open() {
  const answers = new Subject<object>();
  const findFireChart = vi.fn(() => answers);
  const snapshot = { paramMap: convertToParamMap({}), queryParamMap: convertToParamMap({}) };
  TestBed.configureTestingModule({
    providers: [
      { provide: AlarmEvents, useExisting: FireEvents },
      { provide: ActivatedRoute, useValue: { snapshot } },
      { provide: EarlyWarnService, useValue: { findFireChart, loadFireEventFaultCount: () => EMPTY } },
      { provide: ElementRef, useValue: {} },
      { provide: PhoneService, useValue: { resumed: EMPTY } },
    ],
  });
  const page = TestBed.runInInjectionContext(() => new FireEnginePage());
  page.ngOnInit();
  return { page, answers, findFireChart };
}

const days = { rows: [], total: 0, more: { fireEventReportList: [{ createTime: '2026-03-04', eventTotal: 3 }] } };

// The first `filterDone` precedes any answer, so the figures are still needed; after `days` has
// arrived, the same call can omit them.
it('requests the daily figures until they are loaded, regardless of the filters', () => {
  const { page, answers, findFireChart } = open();
  page.filterDone();
  expect(findFireChart).toHaveBeenLastCalledWith(expect.objectContaining({ flag: true }));
  answers.next(days);
  page.filterDone();
  expect(findFireChart).toHaveBeenLastCalledWith(expect.objectContaining({ flag: false }));
});

it('does not show the total of the previous period after an error', () => {
  const { page, answers } = open();
  answers.next(days);
  expect(page.eventTotal).toBe(3);
  page.changePeriod({ createTime: '2026-01-01', endTime: '2026-01-02' });
  answers.next(new Missing());
  expect(page.eventTotal).toBeUndefined();
});

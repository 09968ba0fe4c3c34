/*
 * Checks what CheckRecordDelivery passes on to the task service, with a mock that records each
 * call.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { CheckResult } from '@app/services/task';
import { TaskService } from '@app/services/task.service';
import { InspectionService } from '@app/services/inspection.service';
import { CheckRecordDelivery, SubmittedRecord } from './check-record-delivery';

it('sends the time and the new state of the check point only with records that have waited', async () => {
  const saveCheckRecord = vi.fn((_record: object) => of({ status: 200 }));
  TestBed.configureTestingModule({
    providers: [
      { provide: TaskService, useValue: { saveCheckRecord } },
      { provide: InspectionService, useValue: {} },
    ],
  });
  // The two states differ, so the calls show which of them was sent.
  const date = '2024-06-07 10:00';
  const record = { checkPointId: 4, taskCheckPointStatus: CheckResult.Fault, formerStatus: CheckResult.Undetected, date };
  // A record sent at once goes out with the former state and no date; one that has waited keeps
  // its new state, Fault, and its date.
  for (const hasWaited of [false, true]) await TestBed.inject(CheckRecordDelivery).send(record as SubmittedRecord, hasWaited);
  expect(saveCheckRecord.mock.calls).toEqual([
    [{ checkPointId: 4, taskCheckPointStatus: CheckResult.Undetected }],
    [{ checkPointId: 4, taskCheckPointStatus: CheckResult.Fault, date }],
  ]);
});

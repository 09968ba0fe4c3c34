import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { InspectionService } from '@app/services/inspection.service';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';
import { CheckPointRecord, CheckResult } from '@app/services/task';
import { TaskService } from '@app/services/task.service';
import { Delivery } from './delivery';
import type { WaitingItem } from './outbox';

/** The submitted result of inspecting a check point. */
export interface SubmittedRecord extends CheckPointRecord {
  /** Time of submission, "YYYY-MM-DD HH:mm". */
  date: string;
  /** The state of the check point before the inspection. */
  formerStatus: CheckResult;
}

/** Name of the drafts of inspection sheets. */
export const sheetName = 'sheet';

export const recordsAt = (waiting: WaitingItem<SubmittedRecord>[], taskId: number, checkPointId: number) =>
  waiting.filter(({ value }) => value.taskId === taskId && value.checkPointId === checkPointId);

@Injectable({ providedIn: 'root' })
export class CheckRecordDelivery implements Delivery<SubmittedRecord> {
  readonly takesPhotos = true;
  readonly shownBy = ['DeviceListPage', 'TaskListPage'] as const;
  private readonly taskService = inject(TaskService);
  private readonly inspectionService = inject(InspectionService);

  folder(hasWaited: boolean): string {
    return hasWaited ? 'offlinetask' : 'checkrecord';
  }

  correctionDraft({ taskId, checkPointId }: SubmittedRecord): (string | number)[] {
    return [sheetName, taskId, checkPointId];
  }

  /** The backend computes the new state of the check point itself, unless the record is sent later. */
  send({ formerStatus, date, ...record }: SubmittedRecord, hasWaited: boolean): Promise<ReplyEnvelope> {
    const sent = hasWaited ? { ...record, date } : { ...record, taskCheckPointStatus: formerStatus };
    return firstValueFrom(this.taskService.saveCheckRecord(sent));
  }

  async findMissing(record: SubmittedRecord): Promise<SubmittedRecord | undefined> {
    return (await this.inspectionService.hasRecord(record)) ? undefined : record;
  }
}

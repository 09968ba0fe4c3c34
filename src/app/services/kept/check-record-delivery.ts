import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { InspectionService } from '@app/services/inspection.service';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';
import { CheckPointRecord, CheckResult } from '@app/services/task';
import { TaskService } from '@app/services/task.service';
import { Delivery } from './delivery';
import type { Waiting } from './outbox';

/** What was found at a check point, with the point's new state. */
export interface HandedInRecord extends CheckPointRecord {
  /** When it was handed in, "YYYY-MM-DD HH:mm". */
  date: string;
  /** The point's state as it was loaded. */
  formerStatus: CheckResult;
}

/** The name under which a sheet is kept while it is filled in. */
export const sheetName = 'sheet';

export const recordsAt = (waiting: Waiting<HandedInRecord>[], taskId: number, checkPointId: number) =>
  waiting.filter(({ value }) => value.taskId === taskId && value.checkPointId === checkPointId);

@Injectable({ providedIn: 'root' })
export class CheckRecordDelivery implements Delivery<HandedInRecord> {
  readonly takesPhotos = true;
  readonly shownBy = ['DeviceListPage', 'TaskListPage'];
  private readonly taskService = inject(TaskService);
  private readonly inspectionService = inject(InspectionService);

  folder(hasWaited: boolean): string {
    return hasWaited ? 'offlinetask' : 'checkrecord';
  }

  correctedIn({ taskId, checkPointId }: HandedInRecord): (string | number)[] {
    return [sheetName, taskId, checkPointId];
  }

  /** The backend works the new state out by itself, but for a record that comes later. */
  send({ formerStatus, date, ...record }: HandedInRecord, hasWaited: boolean): Promise<ReplyEnvelope> {
    const sent = hasWaited ? { ...record, date } : { ...record, taskCheckPointStatus: formerStatus };
    return firstValueFrom(this.taskService.saveCheckRecord(sent));
  }

  async findMissing(record: HandedInRecord): Promise<HandedInRecord | undefined> {
    return (await this.inspectionService.hasRecord(record)) ? undefined : record;
  }
}

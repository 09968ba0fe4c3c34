import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { CheckRecordRow, InspectionService } from '@app/services/inspection.service';
import { readAllPages } from '@app/services/request/all-pages';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';
import { SignedInState } from '@app/services/session/signed-in-state';
import { CheckPointRecord, CheckResult } from '@app/services/task';
import { ArrivingRecord, TaskService } from '@app/services/task.service';
import { Delivery, firstDay } from './delivery';

export const checkRecordKind = 'checkRecord';

/** What was found at a check point, with the point's new state. */
export interface HandedInRecord extends CheckPointRecord {
  /** When it was handed in, "YYYY-MM-DD HH:mm". */
  date: string;
  /** The point's state as it was loaded. */
  formerStatus: CheckResult;
}

@Injectable({ providedIn: 'root' })
export class CheckRecordDelivery implements Delivery<HandedInRecord> {
  readonly kind = checkRecordKind;
  readonly shownBy = ['DeviceListPage', 'TaskListPage'];
  private readonly taskService = inject(TaskService);
  private readonly inspectionService = inject(InspectionService);
  private readonly state = inject(SignedInState);

  folder(hasWaited: boolean): string {
    return hasWaited ? 'offlinetask' : 'checkrecord';
  }

  /** The backend works the new state out by itself, but for a record that comes later. */
  send({ formerStatus, date, ...record }: HandedInRecord, hasWaited: boolean): Promise<ReplyEnvelope> {
    const sent = hasWaited ? { ...record, date } : { ...record, taskCheckPointStatus: formerStatus };
    return firstValueFrom(this.taskService.saveCheckRecord(sent));
  }

  async findMissing(record: HandedInRecord): Promise<HandedInRecord | undefined> {
    return (await this.hasArrived(record)) ? undefined : record;
  }

  /**
   * Whether the backend has a record already. Among those that its user made at the point, it is known by its photos, whose
   * addresses are its own, or by its time.
   */
  async hasArrived(record: ArrivingRecord): Promise<boolean> {
    const time = record.checkRecords?.[0]?.createTime;
    for (const id of await this.findOwnRecords(record, time && firstDay(time))) {
      const { imageUrls = [], checkRecords = [] } = await this.taskService.findRecord({ ...record, id });
      if (imageUrls.some((address) => record.imageUrls?.includes(address))) return true;
      if (time && checkRecords[0]?.createTime === time) return true;
    }
    return false;
  }

  private async findOwnRecords({ taskId, checkPointId, projectId, qrNo }: ArrivingRecord, day = ''): Promise<Set<number>> {
    const { userName = '' } = this.state.user;
    const query = { projectId, checkPointQrNo: qrNo, checkerName: userName, startDate: day, endDate: '' };
    const others = { checkPointName: '', buildingIds: [], buildingFloorIds: [], checkResults: [], checkTypes: [] };
    const rows = await firstValueFrom(
      readAllPages((pageIndex) => this.inspectionService.askCheckRecordList({ ...query, ...others, pageIndex, pageSize: 15 })),
    );
    const isOwn = (row: CheckRecordRow) => !userName || row.checkerName === userName;
    const own = rows.filter((row) => isOwn(row) && row.taskId === taskId && row.checkPointId === checkPointId);
    return new Set(own.map(({ id }) => id));
  }
}

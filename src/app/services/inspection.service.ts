import { Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { readAllPages } from './request/all-pages';
import { BackendService } from './request/backend.service';
import { Paging, page, reply } from './request/readers';
import { ObjectReply, isSuccess } from './request/reply-envelope';
import { CheckPointRecord } from './task';
import { PatrolRecord } from './task.service';
import { filedFrom } from './utilities';

export interface CheckRecordQuery {
  /** "YYYY-MM-DD" */
  startDate: string;
  endDate: string;
  checkerName: string;
  checkPointName: string;
  checkPointQrNo?: string;
  buildingIds: number[];
  buildingFloorIds: number[];
  /** 0 normal, 1 fault. */
  checkResults: number[];
  /** 0 patrol, 1 check, 2 maintenance. */
  checkTypes: number[];
}

/** What was found at one device, as lists show it. */
export interface CheckRecordRow {
  id: number;
  taskId: number;
  checkPointId: number;
  imgUrl?: string;
  checkPointName: string;
  checkPointQrNo: string;
  createTime: string;
  deviceName: string;
  deviceQrNo: string;
  /** 0 normal, any other fault. */
  checkResult?: number;
  checkerName: string;
  /** 0 patrol, 1 check, any other maintenance. */
  checkType?: number | null;
  buildingName?: string;
  floorName?: string;
  pointLocation?: string;
}

/** What tells a record from others at its point. */
export type ArrivingRecord = Pick<CheckPointRecord, 'taskId' | 'checkPointId' | 'projectId' | 'qrNo'> &
  Partial<Pick<CheckPointRecord, 'checkRecords' | 'imageUrls'>>;

const recordList = '/checkRecord/findCheckRecordList/{projectId}';
const recordPage = page<CheckRecordRow, CheckRecordQuery & { projectId?: number }>('object.checkRecordList');

/** The pages are as long as the backend makes them. */
const withoutSize = ({ pageSize: _, ...query }: CheckRecordQuery & Partial<Paging>) => query;

/** The check records of the current project. */
@Injectable({ providedIn: 'root' })
export class InspectionService extends BackendService {
  readonly findCheckRecordList = this.operation('baseUrl4', recordList, recordPage, { body: withoutSize });
  private readonly askCheckRecordList = this.operation('baseUrl4', recordList, recordPage, {
    body: withoutSize,
    failed: 'throw',
  });
  private readonly askRecord = this.operation(
    'baseUrl4',
    '/checkRecord/findTaskCheckPointCheckRecord/{projectId}',
    reply<ArrivingRecord & { id: number }, ObjectReply<PatrolRecord>>(),
    { body: ({ taskId, checkPointId, id }) => ({ taskId, checkPointId, id }), inProject: false, failed: 'throw' },
  );

  /**
   * Whether the backend has a record already. Among those that its user made at the point, it is known by its photos, whose
   * addresses are its own, or by its time. Fails when the backend does not say.
   */
  async hasRecord(record: ArrivingRecord): Promise<boolean> {
    const time = record.checkRecords?.[0]?.createTime;
    for (const id of await this.findOwnRecords(record, time && filedFrom(time))) {
      const answer = await firstValueFrom(this.askRecord({ ...record, id }));
      if (!isSuccess(answer)) throw new Error('The backend does not say what it has');
      const { imageUrls = [], checkRecords = [] } = answer.object ?? {};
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
      readAllPages((pageIndex) => this.askCheckRecordList({ ...query, ...others, pageIndex, pageSize: 15 })),
    );
    const isOwn = (row: CheckRecordRow) => !userName || row.checkerName === userName;
    const own = rows.filter((row) => isOwn(row) && row.taskId === taskId && row.checkPointId === checkPointId);
    return new Set(own.map(({ id }) => id));
  }
}

/*
 * Queries check records, both for lists and to find out whether a submitted record has already
 * arrived. For the latter, hasRecord first collects the ids of matching rows through
 * findOwnRecords, then asks for the details of one id after another until photos or time agree.
 * The requests on this path throw when they fail, so that a failure is not taken for a missing
 * record.
 */
import { Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { readAllPages } from './request/all-pages';
import { BackendService } from './request/backend.service';
import { Paging, page, reply } from './request/readers';
import { ObjectReply, isSuccess } from './request/reply-envelope';
import { CheckPointRecord, DeviceCheckRecord } from './task';
import { PatrolRecord } from './task.service';
import { dayBefore } from './utilities';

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

/** The check result of one device, for lists. */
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
  /** 0 normal, otherwise faulty. */
  checkResult?: number;
  checkerName: string;
  /** 0 patrol, 1 check, otherwise maintenance. */
  checkType?: number | null;
  buildingName?: string;
  floorName?: string;
  pointLocation?: string;
}

/** The fields that identify a check record. */
export interface RecordIdentity extends Pick<CheckPointRecord, 'taskId' | 'checkPointId' | 'projectId' | 'qrNo'> {
  imageUrls?: string[];
  checkRecords?: DeviceCheckRecord[];
}

const recordList = '/checkRecord/findCheckRecordList/{projectId}';
const recordPage = page<CheckRecordRow, CheckRecordQuery & { projectId?: number }>('object.checkRecordList');

/** Removes the page size, because the backend uses its own. */
const withoutSize = ({ pageSize: _, ...query }: CheckRecordQuery & Partial<Paging>) => query;

/** Requests for check records. */
@Injectable({ providedIn: 'root' })
export class InspectionService extends BackendService {
  readonly findCheckRecordList = this.operation('baseUrl4', recordList, recordPage, { body: withoutSize });
  /**
   * The same request as findCheckRecordList, except that a failure throws instead of looking like
   * a list without the record.
   */
  private readonly askCheckRecordList = this.operation('baseUrl4', recordList, recordPage, {
    body: withoutSize,
    failed: 'throw',
  });
  /**
   * The caller passes the whole record, so the body is reduced to the three ids.
   */
  private readonly askRecord = this.operation(
    'baseUrl4',
    '/checkRecord/findTaskCheckPointCheckRecord/{projectId}',
    reply<RecordIdentity & { id: number }, ObjectReply<PatrolRecord>>(),
    { body: ({ taskId, checkPointId, id }) => ({ taskId, checkPointId, id }), inProject: false, failed: 'throw' },
  );

  /**
   * Whether the backend already has this record of the user. It compares the photos, whose URLs are unique, and the
   * time. Rejects if the request fails.
   */
  async hasRecord(record: RecordIdentity): Promise<boolean> {
    // Without a time the search has no start date, and the photos alone decide. With neither
    // photos nor a time the answer is false.
    const time = record.checkRecords?.[0]?.createTime;
    for (const id of await this.findOwnRecords(record, time && dayBefore(time))) {
      const answer = await firstValueFrom(this.askRecord({ ...record, id }));
      // Returning false here would make CheckRecordDelivery report the record as missing, although
      // that is not known.
      if (!isSuccess(answer)) throw new Error('The backend does not say what it has');
      const { imageUrls = [], checkRecords = [] } = answer.object ?? {};
      // One common photo is enough.
      if (imageUrls.some((address) => record.imageUrls?.includes(address))) return true;
      if (time && checkRecords[0]?.createTime === time) return true;
    }
    return false;
  }

  /**
   * Returns a set because the rows stand for single devices: if three rows of a check point share
   * an id, hasRecord asks for it once.
   */
  private async findOwnRecords({ taskId, checkPointId, projectId, qrNo }: RecordIdentity, day = ''): Promise<Set<number>> {
    const { userName = '' } = this.state.user;
    // The project is left out of the query if the record has none.
    const query = { ...(projectId && { projectId }), checkPointQrNo: qrNo, checkerName: userName, startDate: day, endDate: '' };
    const others = { checkPointName: '', buildingIds: [], buildingFloorIds: [], checkResults: [], checkTypes: [] };
    // withoutSize takes the page size out again before the request is sent.
    const rows = await firstValueFrom(
      readAllPages((pageIndex) => this.askCheckRecordList({ ...query, ...others, pageIndex, pageSize: 15 })),
    );
    // Without a known user name the rows of all checkers are accepted.
    const isOwn = (row: CheckRecordRow) => !userName || row.checkerName === userName;
    // The query can't name the task or the check point id, just the QR number, so both are
    // compared here.
    const own = rows.filter((row) => isOwn(row) && row.taskId === taskId && row.checkPointId === checkPointId);
    return new Set(own.map(({ id }) => id));
  }
}

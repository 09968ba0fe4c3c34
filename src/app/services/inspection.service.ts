import { Injectable } from '@angular/core';
import { BackendService } from './request/backend.service';
import { Paging, page } from './request/readers';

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

const recordList = '/checkRecord/findCheckRecordList/{projectId}';
const recordPage = page<CheckRecordRow, CheckRecordQuery & { projectId?: number }>('object.checkRecordList');

/** The pages are as long as the backend makes them. */
const withoutSize = ({ pageSize: _, ...query }: CheckRecordQuery & Partial<Paging>) => query;

/** The check records of the current project. */
@Injectable({ providedIn: 'root' })
export class InspectionService extends BackendService {
  readonly findCheckRecordList = this.operation('baseUrl4', recordList, recordPage, { body: withoutSize });
  /** The same for work behind the screen. */
  readonly askCheckRecordList = this.operation('baseUrl4', recordList, recordPage, { body: withoutSize, failed: 'throw' });
}

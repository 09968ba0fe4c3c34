import { Injectable } from '@angular/core';
import { BackendService } from './request/backend.service';
import { figures, page } from './request/readers';
import { CheckResult, Task, TaskCheckPoint, TaskStatus } from './task';
import type { TaskList } from './task.service';

/** Numbers of work orders in a month. `faultCount` is the number of unfinished ones. */
export interface MonthTaskSummary {
  taskNum?: number;
  completedNum?: number;
  faultCount?: number;
}

export interface MonthCheckPointSummary {
  /** Number of all check points, including those not checked yet. */
  checkedNum?: number;
  normalCount?: number;
  faultNum?: number;
  noCheckedCount?: number;
}

export interface DeviceSystemSummary {
  deviceName: string;
  deviceCount?: number;
  faultNum?: number;
}

export interface PersonnelSummary {
  checkerName: string;
  /** Number of check points that the person has inspected. */
  totalCount?: number;
}

/** The first day of a month, "YYYY-MM-01". */
export interface MonthQuery {
  createTime: string;
}

export interface MonthTaskQuery {
  taskName: string;
  taskStatusArr: TaskStatus[];
  typeTask: number;
  /** The first and last month, "YYYY-MM". */
  startTime: string;
  endTime: string;
}

export interface TaskSheetQuery {
  id: string;
  name: string;
  taskCheckPointStatus: CheckResult | null;
  buildingId: number | null;
  buildingFloorId: number | null;
}

export type MonthPointQuery = MonthQuery & {
  taskCheckPointStatus: CheckResult | null;
  checkPointName?: string;
  checkPointQrNo?: string;
  name?: string;
};

export interface TaskSheetPoint extends TaskCheckPoint {
  imgUrl?: string;
}

export interface MonthCheckPointRow extends TaskSheetPoint {
  createTime?: string;
  taskExecutorsName?: string[];
  taskName?: string;
}

/** Selects the work orders that belong to tasks instead of the tasks themselves. */
const subTasks = 1;

/** Requests for the monthly statistics of inspections, and for the lists behind them. */
@Injectable({ providedIn: 'root' })
export class MonthStatisticsService extends BackendService {
  readonly workStatData = this.operation(
    'baseUrl4',
    '/taskSummary/taskOverview/{projectId}',
    figures<MonthTaskSummary, MonthQuery>('obj'),
    { body: (query) => ({ ...query, typeTask: subTasks }) },
  );
  readonly patrolPointData = this.operation(
    'baseUrl4',
    '/taskSummary/checkOverview/{projectId}',
    figures<MonthCheckPointSummary, MonthQuery>('obj'),
    { body: (query) => ({ ...query, typeTask: subTasks }) },
  );
  readonly equipmentSystemData = this.operation(
    'baseUrl4',
    '/taskSummary/deviceDetails/{projectId}',
    page<DeviceSystemSummary, MonthQuery>(),
    { body: (query) => ({ ...query, typeTask: subTasks }) },
  );
  readonly personnelSituationData = this.operation(
    'baseUrl4',
    '/taskSummary/userOverview/{projectId}',
    page<PersonnelSummary, MonthQuery>(),
  );
  readonly monthWorkTaskData = this.operation(
    'baseUrl4',
    '/task/findMyTaskList/{projectId}',
    page<Task, MonthTaskQuery, TaskList>('object.list'),
  );
  readonly workDetailsData = this.operation(
    'baseUrl4',
    '/task/findTaskLocation/{projectId}',
    page<TaskSheetPoint, TaskSheetQuery, { task?: Task & { checkStartTime?: string } }>('object.list'),
    { inProject: false },
  );
  readonly patrolOverviewData = this.operation(
    'baseUrl4',
    '/taskSummary/findCheckOverviewList/{projectId}',
    page<MonthCheckPointRow, MonthPointQuery>(),
  );
}

import { Injectable } from '@angular/core';
import { BackendService } from './request/backend.service';
import { figures, page } from './request/readers';
import { CheckResult, Task, TaskCheckPoint, TaskStatus } from './task';
import type { TaskList } from './task.service';

/** The work orders of a month; `faultCount` are those that are not over. */
export interface MonthTaskSummary {
  taskNum?: number;
  completedNum?: number;
  faultCount?: number;
}

export interface MonthCheckPointSummary {
  /** All of them, whatever their state. */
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
  /** The check points that the person has inspected. */
  totalCount?: number;
}

/** A month by its first day, "YYYY-MM-01". */
export interface MonthQuery {
  createTime: string;
}

export interface MonthTaskQuery {
  taskName: string;
  taskStatusArr: TaskStatus[];
  typeTask: number;
  /** Both "YYYY-MM". */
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

/** The work orders of a task that are carried out, and not the task itself. */
const subTasks = 1;

/** A month of inspection work in figures, and the lists behind them. */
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

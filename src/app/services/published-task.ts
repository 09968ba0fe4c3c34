import { TaskStatus } from './task';

export interface TaskUser {
  userId: number;
  userName: string;
  orgUserId?: number;
}

export interface RoleUserGroup {
  id: number;
  roleName: string;
  userList?: TaskUser[];
}

/** A device at a check point of a published task. */
export interface TaskDeviceRow {
  id: number;
  checkPointId: number;
  pointName: string;
  qrNo: string;
  deviceName: string;
  deviceQrNo: string;
  buildingName?: string;
  floorName?: string;
  pointLocation?: string;
  location?: string;
}

/** A published task, from which the work orders are created. */
export interface PublishedTask {
  id?: number;
  taskName: string;
  remark?: string;
  taskType: number;
  /** 0 cyclic, 1 daily, 2 custom. */
  periodType: number;
  taskPeriodType?: number | '';
  periodStartTime: string;
  periodEndTime: string;
  /** In minutes. */
  remindTime?: number;
  checkCount?: number;
  checkStartTime?: string;
  checkEndTime?: string;
  /** In hours. */
  intervalTime?: number | '';
  review: number;
  executorUserList?: TaskUser[];
  reviewUserList?: TaskUser[];
  checkPointIds?: number[];
}

/** A task as it is sent: without empty fields, and without those of other types of periods. */
export type SentTask = PublishedTask & Required<Pick<PublishedTask, 'remindTime' | 'executorUserList' | 'checkPointIds'>>;

export interface TaskListRow {
  id: number;
  taskName: string;
  taskStatus: TaskStatus;
  periodStartTimeDesc?: string;
  taskPeriodTypeDesc?: string;
  totalCount?: number;
  completedNum?: number;
  checkedNum?: number;
  checkPointNum?: number;
  normalCount?: number;
  faultNum?: number;
  faultNumDesc?: string;
}

export interface PublishedTaskList {
  taskList?: TaskListRow[];
  totalCount?: number;
  taskCount?: number;
  executing?: number;
  notStarted?: number;
  completed?: number;
  expired?: number;
  toBeAudit?: number;
}

/** Permission to publish, edit and delete tasks. */
export const editTasks = 'task_manage_edit';

/** The screens that show published tasks or their work orders, by their names in `RefreshService`. */
export const taskScreens = ['PublishListPage', 'EditListPage', 'SubtaskListPage'] as const;

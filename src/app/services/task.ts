/** State of a work order. */
export enum TaskStatus {
  NotStarted = 0,
  Executing = 1,
  Expired = 2,
  Completed = 3,
  CheckPending = 4,
}

/** State of a check point within a work order. */
export enum CheckResult {
  Undetected = 0,
  Fault = 1,
  Normal = 2,
}

export enum ReviewStatus {
  Submitted = 1,
  Rejected = 2,
  Passed = 3,
}

/** A work order. */
export interface Task {
  id: number;
  taskName: string;
  /** 0 patrol, 1 check, 2 maintenance. */
  taskType: number;
  taskStatus: TaskStatus;
  periodType?: number;
  title?: string;
  taskTypeDesc?: string;
  taskPeriodTypeDesc?: string;
  periodStartTimeDesc?: string;
  remark?: string;
  checkPointNum?: number;
  checkedCount?: number;
  noCheckedCount?: number;
  normalCount?: number;
  faultCount?: number;
  /** Share of inspected check points in percent, in monthly lists. */
  checkedRate?: number;
  /** In percent. */
  faultRate?: number;
  /** The fault rate as a text, in some responses. */
  faultNumDesc?: string;
  /** 1 if the results are reviewed. */
  review?: number;
  /** 1 if the current user must review it. */
  isReview?: number;
  taskExecutorsName?: string[];
  taskReviewName?: string[];
  /** Why the last upload failed, for downloaded work orders. */
  refusal?: string;
}

/** Whether the executors have submitted a work order, and no reviewer has rejected it. */
export const isSubmitted = ({ taskStatus }: Task): boolean =>
  taskStatus === TaskStatus.CheckPending || taskStatus === TaskStatus.Completed;

/** A check point within a work order. */
export interface TaskCheckPoint {
  id: number;
  checkPointId: number;
  checkPointName: string;
  qrNo: string;
  /** Some responses lack it if it is 0. Screens add it when they receive the check point. */
  taskCheckPointStatus: CheckResult;
  buildingName: string;
  floorName: string;
  pointLocation: string;
  projectId?: number;
  createUserName?: string;
}

export interface CheckItem {
  id?: number;
  checkName: string;
  /** 0 normal or faulty, 1 a measured value, 2 a count, 3 only a fault type. Some responses lack it if it is 0. */
  checkType: number;
  checkSpecification?: string;
  /** In hundredths of the unit. */
  minValue?: number | null;
  maxValue?: number | null;
  unit?: string;

  /** 0 normal, 1 faulty. */
  checkResult?: number;
  checkValue?: string | number;
  resultDescription?: string;
  deviceFaultTypeId?: number | '';
  deviceFaultType?: string;
  /** Name of the fault type, in responses. */
  faultType?: string;
  /** Whether the item is filled in and has no fault. */
  hideTip?: boolean;
  validError?: boolean;
}

/** A device at a check point, with its check results. */
export interface DeviceCheckRecord {
  id?: number;
  deviceName: string;
  deviceTypeId: number;
  qrNo?: string;
  num?: number;
  /** Stored records have the following two fields instead of `qrNo` and `num`. */
  deviceQrNo?: string;
  deviceCount?: number;
  checkItemTaskList?: CheckItem[];

  needHandle?: boolean;
  /** 1 not repaired, 2 repaired on the spot. */
  handleStatus?: number;
  faultDeviceCount?: number | null;
  needDescribe?: boolean;
  faultDescription?: string;
  hideInfo?: boolean;
  createTime?: string;
  imageUrls?: string[];
}

/** The result of inspecting a check point, with all fields of the check point as the backend sent them. */
export interface CheckPointRecord extends TaskCheckPoint {
  taskId: number;
  taskName: string;
  checkRecords: (DeviceCheckRecord & { qrNo: string; num: number })[];
  /** URLs of photos. A photo that is not uploaded yet is a data URL. */
  imageUrls: string[];
  /** Time of submission, "YYYY-MM-DD HH:mm", if the record was not sent immediately. */
  date?: string;
}

/** A device at a check point of a work order. */
export interface TaskDevice {
  id: number;
  checkPointId: number;
  deviceTypeId: number;
  deviceName: string;
  qrNo: string;
  num: number;
  brand?: string;
  spec?: string;
  model?: string;
  memo?: string;
}

/** A template for the check items of a device type. */
export interface CheckItemTemplate extends CheckItem {
  id: number;
  deviceTypeId: number;
  /** If missing, the item applies to all periods. */
  periodType?: number | null;
  /** 1 if the item belongs to inspections. */
  checkAction?: number;
}

/** The decision of a reviewer about work orders. */
export type TaskReview = Acceptance | Rejection;

interface Acceptance {
  reviewStatus: ReviewStatus.Passed;
  taskIds: number[];
  reviewOpinion: string;
}

interface Rejection extends Omit<Acceptance, 'reviewStatus'> {
  reviewStatus: ReviewStatus.Rejected;
  /** The people who inspect the check points again, with all fields that the backend has sent. */
  executorUserList: OrgUserNode[];
  /** "YYYY-MM-DD" */
  periodEndTime: string;
}

/** A work order with all data that are needed offline. */
export interface OfflineTaskPackage<P = OfflineCheckPoint> {
  task: Task;
  tcpList: P[];
}

/** A check point in the list of a work order. */
export interface CheckPointRow extends TaskCheckPoint {
  /** Whether the check point already had a result when the work order was downloaded. */
  checked?: boolean;
  /** Id of the latest record in the outbox, if it is not sent yet. */
  waitingId?: number;
  /** Why the backend has rejected the result. */
  refusal?: string;
}

/** A check point of a downloaded work order, with its devices. */
export interface OfflineCheckPoint extends CheckPointRow {
  createUserName: string;
  checkRecords: (DeviceCheckRecord & { deviceQrNo: string; deviceCount: number })[];
  /** Photos taken offline, as data URLs. */
  imgLists?: string[];
  imageUrls?: string[];
}

/** The result of a check point of a downloaded work order, with the URLs of its photos. */
export type UploadedCheckPoint = Omit<OfflineCheckPoint, 'imgLists'> & { imageUrls: string[]; imgLists?: undefined };

/** The result of a check point that is not uploaded yet. */
export interface WaitingRecord {
  checkPointId: number;
  taskCheckPointStatus: CheckResult;
  photoCount?: number;
  /** Time of sending, if there was no response: the backend may have the record. */
  sentAt?: number;
  /** Why the backend has rejected the record. */
  refusal?: string;
}

/** All other values are departments. */
export enum OrgType {
  Company = 1,
  Person = 3,
}

/** A company, department or person of the project's organisation. */
export interface OrgUserNode {
  id: number;
  parentId: number;
  orgName: string;
  orgType: number;
  userName?: string;
  userId?: number;
  /** Whether the entry is selected, in spite of the name. */
  deleted?: boolean;
  children?: OrgUserNode[];
}

/** Topic of the event that a check point was inspected and its record was saved. */
export const pointInspected = 'pointInspected';

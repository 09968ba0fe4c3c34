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
  /** Percentage. */
  faultRate?: number;
  /** The same as a text, where the backend gives one. */
  faultNumDesc?: string;
  /** 1: its results are reviewed. */
  review?: number;
  /** 1: the signed-in user is to review it. */
  isReview?: number;
  taskExecutorsName?: string[];
  taskReviewName?: string[];
  /** Of one on the phone: why its last upload failed. */
  refusal?: string;
}

/** A check point within a work order. */
export interface TaskCheckPoint {
  id: number;
  checkPointId: number;
  checkPointName: string;
  qrNo: string;
  taskCheckPointStatus: CheckResult;
  projectId?: number;
  buildingName?: string;
  floorName?: string;
  pointLocation?: string;
  createUserName?: string;
}

export interface CheckItem {
  id?: number;
  checkName: string;
  /** 0 normal or faulty, 1 a measured value, 2 a count, 3 only a fault type. */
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
  /** The fault type's name, as read back from the backend. */
  faultType?: string;
  /** Answered, and fine. */
  hideTip?: boolean;
  validError?: boolean;
}

/** A device at a check point, with what was found and done there. */
export interface DeviceCheckRecord {
  id?: number;
  deviceName: string;
  deviceTypeId: number;
  qrNo?: string;
  num?: number;
  /** Stored records name the device's label and number so. */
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

/** What was found at one check point: the point as it was served, and the answers. */
export interface CheckPointRecord extends TaskCheckPoint {
  taskId: number;
  taskName: string;
  checkRecords: DeviceCheckRecord[];
  /** Addresses of photos; a photo that could not be uploaded yet is a data address. */
  imageUrls: string[];
}

/** A device as it is listed with the check points of a work order. */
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

/** An item of a device type's standard, from which check items are made. */
export interface CheckItemTemplate extends CheckItem {
  id: number;
  deviceTypeId: number;
  /** Without one it applies to every period. */
  periodType?: number | null;
  /** 1 for the items of an inspection. */
  checkAction?: number;
}

export interface TaskReview {
  reviewStatus: ReviewStatus;
  taskIds: number[];
  reviewOpinion: string;
  executorUserList?: object[];
  /** "YYYY-MM-DD" */
  periodEndTime?: string;
}

/** A work order with all that is needed to carry it out without a network. */
export interface OfflineTaskPackage {
  task: Task;
  tcpList: OfflineCheckPoint[];
}

export interface OfflineCheckPoint extends TaskCheckPoint {
  checkRecords?: DeviceCheckRecord[];
  /** It had a result before the work order was downloaded. */
  checked?: boolean;
  /** Photos taken without a network, as data addresses. */
  imgLists?: string[];
  imageUrls?: string[];
  /** Its newest record waits on the phone, under this number. */
  waitingId?: number;
}

/** What the phone notes of an inspected check point until its record is uploaded. */
export interface WaitingRecord {
  checkPointId: number;
  taskCheckPointStatus: CheckResult;
  photoCount?: number;
  /** When it was sent, if no answer came: the backend may have it. */
  sentAt?: number;
}

/** Any other type is a department. */
export enum OrgType {
  Company = 1,
  Person = 3,
}

/** A unit or a person of the project's organisation. */
export interface OrgUserNode {
  id: number;
  parentId: number;
  orgName: string;
  orgType: number;
  userName?: string;
  userId?: number;
  /** Chosen. */
  deleted?: boolean;
  children?: OrgUserNode[];
}

/** Topic of a check point whose record the backend or the phone has just taken in. */
export const pointInspected = 'pointInspected';

/** State of a repair order. All other values mean closed without repair. */
export enum FaultOrderStatus {
  Open = 1,
  InRepair = 2,
  InReview = 3,
  Done = 4,
  NotHandled = 5,
}

/** The possible steps of a repair order. */
export enum FaultAction {
  Close = 1,
  Pass = 2,
  Appoint = 3,
  Repair = 4,
  Reject = 5,
}

/** Permission to see and edit the repair orders of all users. */
export const manageRepairs = 'faultrepair_manage_edit';

export const partSeparator = 'qrvgzbx;';

export const partsOf = (text = ''): string[] => text.split(partSeparator);

/** A repair order for one type of device at one check point. */
export interface FaultRepairRecord {
  id: number;
  workOrderNumber: string;
  workOrderStatus: FaultOrderStatus;
  checkPointName?: string;
  checkPointQrNo?: string;
  buildingName?: string;
  floorName?: string;
  deviceLocation?: string;
  deviceName?: string;
  deviceQrNo?: string;
  deviceImgUrl?: string;
  deviceCount?: number;
  /** The faulty parts, and a description of each, joined by `partSeparator`. */
  faultLocation?: string;
  faultDescription?: string;
  imageUrls?: string[];
  afterImageUrls?: string[];
  increaseExplain?: string;
  /** Greater than 0 if the current user may repair the fault. */
  faultHandlerNum?: number;
}

export const placeOf = ({ buildingName, floorName, deviceLocation }: Partial<FaultRepairRecord>): string =>
  `${buildingName ?? ''}${floorName ?? ''}${deviceLocation ?? ''}`;

export interface FaultProgress {
  title: string;
  createTime: string;
  createUserName?: string;
  /** Lines separated by ";". */
  content?: string;
}

/** A repair order with its steps, the latest first. */
export interface RepairDetails {
  faultRepairRecord?: FaultRepairRecord;
  repairProgressList?: FaultProgress[];
}

/** Filters for repair orders. Fields without a value are left out. */
export type FaultFilter = Partial<{
  buildingId: number;
  buildingFloorId: number;
  deviceName: string;
  deviceQrNo: string;
  checkPointName: string;
  checkPointQrNo: string;
  /** "YYYY-MM-DD" */
  startDate: string;
  endDate: string;
  screenCondition: FaultOrderStatus[];
}>;

export interface FaultQuery extends FaultFilter {
  /** 1 to do, 2 completed. */
  optionState: 1 | 2;
  permissionAll: boolean;
}

export interface FaultCounts {
  repairRecords?: { workOrderStatus: FaultOrderStatus; totalCount: number }[];
}

export interface ReportedDevice {
  deviceName: string;
  deviceQrNo: string;
  deviceId: number;
  deviceImageUrl: string | undefined;
  deviceCount: number;
  /** URLs of photos, separated by ";". */
  imageUrl: string;
  fromType: 1;
  workOrderStatus: FaultOrderStatus.Open;
  deviceTypeId: number | undefined;
  projectId: number | '';
  buildingId: number | '';
  buildingFloorId: number | '';
  faultLocation: string;
  faultDescription: string;
}

export interface FaultReport {
  buildingName: string;
  floorName: string;
  checkPointId: number | '';
  checkPointQrNo: string;
  checkPointName: string;
  deviceLocation: string;
  buildingId: number | '';
  buildingFloorId: number | '';
  faultRepairRecordList: ReportedDevice[];
}

/** The repair orders that a step applies to. */
export type RepairOrders = { id: string } | { ids: string[] };

/** The steps of repair orders. `workOrderStatus` is a constant of each step, not the status of the orders. */
export type RepairStep = NotHandling | Appointment | RepairResult | Acceptance | Rejection;

interface NotHandling {
  buttonType: FaultAction.Close;
  workOrderStatus: 1;
  auditOpinion: string;
}

interface Review {
  workOrderStatus: 1;
  auditOpinion: string;
  /** Whether the system runs again, and whether the fault is removed: 1 yes, 2 no. */
  runSystem: number;
  excludeFault: number;
}

interface Acceptance extends Review {
  buttonType: FaultAction.Pass;
}

/** Names are separated by ",". The ids are those of the organisation tree (`…UserIds`) and of the users (`…UserId`). */
interface Repairers {
  repairUser: string;
  repairUserIds: (number | undefined)[];
  repairUserId: (number | undefined)[];
  /** "YYYY-MM-DD" */
  startHandlingTime: string;
  endHandlingTime: string;
}

interface Rejection extends Review, Repairers {
  buttonType: FaultAction.Reject;
}

interface Appointment extends Repairers {
  buttonType: FaultAction.Appoint;
  workOrderStatus: 1;
  /** 1 stopped, 2 running. */
  isStopSystem: 1 | 2;
  stopSystemDate: string;
  examineUser: string;
  examineUsers: (number | undefined)[];
  examineUserId: (number | undefined)[];
  workOrderDescription: string;
}

/** The `Repair` as it is sent, also before it is completed. */
export interface RepairResult extends Omit<Repair, 'afterImageUrls'> {
  buttonType: FaultAction.Repair;
  workOrderStatus: 2;
  /** URLs of photos, separated by ";". */
  afterImageUrl: string;
}

/** How a fault was repaired. */
export interface Repair {
  maintenanceMethod: string;
  securityMeasures: string;
  maintenanceResult: string;
  /** URLs of the photos that were taken after the repair. */
  afterImageUrls: string[];
}

export interface FaultPoint {
  id: number;
  pointName: string;
  qrNo: string;
  pointLocation?: string;
  buildingId?: number;
  buildingName?: string;
  buildingFloorId?: number;
  buildingFloorName?: string;
}

export interface FaultDevice {
  id: number;
  deviceName: string;
  qrNo: string;
  imgUrl?: string;
  deviceTypeId?: number;
  checkPointId?: number;
}

export type PointFilter = Partial<Pick<FaultPoint, 'buildingId' | 'buildingFloorId' | 'pointName' | 'qrNo'>> & {
  projectId?: number | '';
};
export type DeviceFilter = Partial<Pick<FaultDevice, 'checkPointId' | 'deviceName' | 'qrNo'>>;

/** One or several devices of the same type at a check point. */
export interface CheckPointDevice {
  /** Empty until the device is saved for the first time. */
  id: number | '';
  checkPointId?: number;
  deviceTypeId: number | '';
  deviceName: string;
  qrNo: string;
  /** Number of devices, 1 to 999. */
  num: number;
  memo: string;
  brand: string;
  model: string;
  spec: string;
  imgUrl: string;
  /** The following four dates are "YYYY-MM-DD" or empty. */
  expiryDate: string;
  expiryDateEnd: string;
  sendModifyTime: string;
  sendModifyTimeEnd: string;
}

/** The `status` with which a saved device is deleted. */
export const deletedDevice = 99;

export interface SentDevice extends CheckPointDevice {
  checkPointId: number;
  status?: typeof deletedDevice;
}

/** 1 normal, 2 fault. `CheckResult` has the opposite order. */
export type RegistryStatus = 1 | 2;

/** The common fields of check points and devices in lists. */
export interface RegistryRow {
  qrNo: string;
  deviceStatus?: RegistryStatus;
  createTime?: string;
  lastModifyTime?: string;
  buildingName?: string;
  buildingFloorName?: string;
  pointLocation?: string;
}

export type DeviceRow = CheckPointDevice & RegistryRow;

export interface CheckPointListRow extends RegistryRow {
  id: number;
  pointName: string;
}

interface CheckPointFields {
  id: number;
  qrNo: string;
  pointName: string;
  buildingId: number | '';
  buildingFloorId: number | '';
  pointLocation: string;
  orgId: number | '';
  manageRegion: string;
  /** GCJ-02, in 1/100,000 degree like `baiduLng` and `baiduLat`. */
  lng: number | '';
  lat: number | '';
}

interface PlaceOnMap {
  baiduLng: number;
  baiduLat: number;
}

/** A check point in the registry. QR labels that are not registered yet have one, too. */
export interface CheckPointInfo extends CheckPointFields, Partial<PlaceOnMap> {
  buildingName?: string;
  buildingFloorName?: string;
  orgName?: string;
  imgUrl: string;
  projectId?: number;
  projectName?: string;
}

/** A check point as the registration sends it. What is missing is deleted, also the place on the map. */
export interface RegisteredPoint extends CheckPointFields, Partial<PlaceOnMap> {
  imgUrl: string;
  card: SentDevice[];
}

/** A check point with a new location. */
export interface MovedPoint extends CheckPointFields, PlaceOnMap {}

/** Numbers of devices and check points in a project or building. */
export interface CheckPointAndDeviceReport {
  deviceTotalNum: number;
  deviceNormalNum: number;
  deviceExceptionNum: number;
  pointTotalNum: number;
  pointNormalNum: number;
  pointExceptionNum: number;
}

export interface BuildingReportRow extends Partial<CheckPointAndDeviceReport> {
  buildingId: number;
  buildingNameDesc: string;
}

export interface BuildingDetails {
  building: {
    /** In m². The height is in m. */
    acreage?: number;
    upstairsFloor?: number;
    undergroundFloor?: number;
    height?: number;
    address?: string;
    lat?: number;
    province?: string;
    city?: string;
    district?: string;
  };
  buildingFloors: { id: number; floorName: string }[];
}

export interface ProjectStatistics {
  buildingCount: number;
  orgUserCount: number;
  buildingSumAcreage: number;
}

/** A device system (`parentId` 0) or a type that belongs to one. */
export interface DeviceSysTreeRow {
  id: number;
  parentId: number;
  deviceSysName: string;
}

/** Device types whose pinyin begins with the same letter. */
export interface DeviceTypeGroup {
  type: string;
  child: { id: number; deviceSysName: string }[];
}

export interface OrgUnit {
  id: number;
  parentId: number;
  orgName: string;
  /** 2 company, 3 department. */
  orgType: number;
}

/** A possible cause of an alarm. */
export interface ExceptionType {
  id: number;
  faultType: string;
  repairProposal: string;
}

/** One kind of device at one check point. */
export interface CheckPointDevice {
  /** Absent or empty until the device has been saved once. */
  id?: number | '';
  checkPointId?: number;
  deviceTypeId: number | '';
  deviceName: string;
  qrNo: string;
  /** How many of them stand there, 1 to 999. */
  num: number;
  memo: string;
  brand: string;
  model: string;
  spec: string;
  imgUrl: string;
  /** First and last days of periods: "YYYY-MM-DD" or empty. */
  expiryDate: string;
  expiryDateEnd: string;
  sendModifyTime: string;
  sendModifyTimeEnd: string;
  /** `deletedDevice` on one that is to be deleted. */
  status?: number;
}

/** A card as its user fills it in. */
export interface DeviceCard extends CheckPointDevice {
  /** As what it was sent before it had an id: the backend may have it. */
  sentAs?: CheckPointDevice;
}

/** To be sent in a saved device's `status`. */
export const deletedDevice = 99;

/** 1 normal, 2 fault: not the order that check results use. */
export type RegistryStatus = 1 | 2;

/** What lists tell of a check point or a device. */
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

/** A check point as the registry keeps it. A label has one, with an id, before it is registered. */
export interface CheckPointInfo {
  id: number;
  qrNo: string;
  pointName: string;
  buildingId: number | '';
  buildingName?: string;
  buildingFloorId: number | '';
  buildingFloorName?: string;
  pointLocation: string;
  orgId: number | '';
  orgName?: string;
  manageRegion: string;
  imgUrl: string;
  /** In 1/100000 degree, as are those on the Baidu map. */
  lng: number | '';
  lat: number | '';
  baiduLng?: number;
  baiduLat?: number;
  projectId?: number;
  projectName?: string;
  card?: CheckPointDevice[];
}

/** How many there are in a project or a building. */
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
    /** In square metres; the height in metres. */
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

/** The device types whose pinyin begins with one letter. */
export interface DeviceTypeGroup {
  type: string;
  child: { id: number; deviceSysName: string }[];
}

export interface OrgUnit {
  id: number;
  parentId: number;
  orgName: string;
  /** 2 a company, 3 a department. */
  orgType: number;
}

/** What can be found when the alarm of a monitored device is handled. */
export interface ExceptionType {
  id: number;
  faultType: string;
  repairProposal: string;
}

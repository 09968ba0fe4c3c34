import { Injectable } from '@angular/core';
import {
  BuildingDetails,
  BuildingReportRow,
  CheckPointAndDeviceReport,
  CheckPointInfo,
  CheckPointListRow,
  DeviceRow,
  DeviceSysTreeRow,
  DeviceTypeGroup,
  ExceptionType,
  MovedPoint,
  OrgUnit,
  ProjectStatistics,
  RegisteredPoint,
  SentDevice,
} from './device';
import { BackendService } from './request/backend.service';
import { figures, list, page, record, reply } from './request/readers';
import { undefinedToNulls } from './request/reply-envelope';
import { Building, Floor } from './system.service';

/** Ids that come from a URL are strings. */
export type Id = number | string;

/** Filters for check points and devices. Fields without a value are left out. */
export interface RegistryQuery {
  buildingId?: Id | null;
  buildingFloorIds?: number[];
  deviceTypeIds?: number[];
  deviceStatus?: number;
  qrNo?: string;
}

export interface CheckPointListQuery extends RegistryQuery {
  nullQrNo: 0;
  pointName?: string;
  qrNoOrName?: string;
  buildingFloorId?: number | '';
}

export interface DeviceListQuery extends RegistryQuery {
  checkPointId?: number;
  deviceName?: string;
}

/** Requests for the check points of a project and their devices. */
@Injectable({ providedIn: 'root' })
export class DeviceService extends BackendService {
  /** Loads the numbers of check points and devices in one building, or in the whole project. */
  readonly findCheckPoint = this.operation(
    'baseUrl3',
    '/check/point/findCheckPointAndDeviceReport/{projectId}',
    figures<CheckPointAndDeviceReport, { buildingId?: Id }>(),
  );
  readonly findBuildInfo = this.operation(
    'baseUrl3',
    '/check/point/findCheckPointAndDeviceReportGroupBuilding/{projectId}',
    list<BuildingReportRow, void>('object'),
  );
  readonly getBuildDetails = this.operation(
    'baseUrl2',
    '/project/building/findByBuilding/{projectId}',
    record<BuildingDetails, { id: Id }>(),
    { inProject: false },
  );
  /** Like `loadBuildings` of `SystemService`, but without paging parameters. */
  readonly findByProjectList = this.operation(
    'baseUrl2',
    '/project/building/findByProjectList/{projectId}',
    list<Building, void>('object.list'),
  );
  readonly findBuildingFloor = this.operation(
    'baseUrl2',
    '/project/building/findBuildingFloor/{projectId}',
    list<Floor, { id: number }>(),
  );
  readonly findProjectStatistics = this.operation(
    'baseUrl2',
    '/project/findProjectStatistics/',
    figures<ProjectStatistics, void>('obj'),
    { body: () => ({ id: this.state.projectId }) },
  );
  readonly findByDepartmentTree = this.operation(
    'baseUrl2',
    '/project/organization/findByDepartmentTree/{projectId}',
    list<OrgUnit, void>(),
  );

  readonly findCheckPointList = this.operation(
    'baseUrl3',
    '/check/point/findCheckPointList/{projectId}',
    page<CheckPointListRow, CheckPointListQuery>(),
  );
  readonly getFindDeviceList = this.operation(
    'baseUrl3',
    '/device/findDeviceList/{projectId}',
    page<DeviceRow, DeviceListQuery>(),
  );
  /** Loads the devices at one check point. Errors are thrown, because the caller may have a copy on the phone. */
  readonly findDeviceList = this.operation(
    'baseUrl3',
    '/device/findDeviceList/{projectId}',
    list<DeviceRow, { checkPointId: Id }>(),
    { inProject: false, failed: 'throw' },
  );
  readonly findCheckPointDetails = this.operation(
    'baseUrl3',
    '/check/point/findCheckPoint/{projectId}',
    record<CheckPointInfo, { id: Id }>('obj'),
    { inProject: false, failed: 'throw' },
  );
  /** Loads the tasks that include the check point with this QR code. */
  readonly findDeviceTasks = this.operation(
    'baseUrl4',
    '/task/findScanQrNoCheckTaskList',
    list<{ id: number; taskName: string }, string>(),
    { body: (checkPointQrNo) => ({ checkPointQrNo }), inProject: true, failed: 'throw' },
  );

  /** Saves the check point in the current project, even if it contains the id of another project. */
  readonly modifyCheckPoint = this.order<RegisteredPoint | MovedPoint>('baseUrl3', '/check/point/modifyCheckPoint/{projectId}', {
    body: (point) => undefinedToNulls({ ...point, projectId: this.state.projectId }),
  });
  readonly saveDevices = this.order<{ saveDevices: SentDevice[] }>('baseUrl3', '/device/saveDevices/{projectId}', {
    body: undefinedToNulls,
  });

  readonly findDeviceSysTree = this.operation('baseUrl3', '/device/type/findDeviceSysTree', list<DeviceSysTreeRow, void>());
  readonly findDeviceTypeOrderPinYin = this.operation(
    'baseUrl3',
    '/device/type/findDeviceTypeOrderPinYin/',
    list<DeviceTypeGroup, { deviceSysName: string; pinYinInitials: string }>('object'),
  );
  readonly findFireFaultTypeList = this.operation(
    'baseUrl3',
    '/fault/type/findFireFaultTypeList/{projectId}',
    list<ExceptionType, { deviceType: number; faultEventType?: number }>(),
    { inProject: false },
  );

  readonly findDeviceRecordBaseInfo = this.operation('baseUrl3', '/device/findDeviceRecordBaseInfo/{projectId}', reply(), {
    inProject: false,
  });
  readonly findDeviceRecordList = this.operation('baseUrl3', '/device/findDeviceRecordList/{projectId}', reply());
  readonly findDeviceRecordCount = this.operation('baseUrl3', '/device/findDeviceRecordCount/{projectId}', reply());
}

import { Injectable } from '@angular/core';
import {
  BuildingDetails,
  BuildingReportRow,
  CheckPointAndDeviceReport,
  CheckPointDevice,
  CheckPointInfo,
  CheckPointListRow,
  DeviceRow,
  DeviceSysTreeRow,
  DeviceTypeGroup,
  ExceptionType,
  OrgUnit,
  ProjectStatistics,
} from './device';
import { BackendService } from './request/backend.service';
import { figures, list, page, record, reply } from './request/readers';
import { rememberNulls } from './request/reply-envelope';
import { Building, Floor } from './system.service';

/** One that a screen has from its address is a text, and is sent as it is. */
export type Id = number | string;

/** What narrows the lists of the registry; fields that filter nothing are left out. */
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

/** The registry of a project's check points and of the devices that stand at them. */
@Injectable({ providedIn: 'root' })
export class DeviceService extends BackendService {
  /** Counts of the building that is asked for, else of the whole project. */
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
  /** The same as `loadBuildings` of `SystemService`, but asked for without a page. */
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
  /** The devices at one check point. A failure is the caller's: there may be copies on the phone. */
  readonly findDeviceList = this.operation(
    'baseUrl3',
    '/device/findDeviceList/{projectId}',
    list<DeviceRow, { checkPointId: Id }>(),
    { inProject: false, failed: 'throw' },
  );
  /** A failure is the caller's, as is that of the tasks at a check point. */
  readonly findCheckPointDetails = this.operation(
    'baseUrl3',
    '/check/point/findCheckPoint/{projectId}',
    record<CheckPointInfo, { id: Id }>('obj'),
    { inProject: false, failed: 'throw' },
  );
  /** The tasks that include the check point with this code. */
  readonly findDeviceTasks = this.operation(
    'baseUrl4',
    '/task/findScanQrNoCheckTaskList',
    list<{ id: number; taskName: string }, string>(),
    { body: (checkPointQrNo) => ({ checkPointQrNo }), inProject: true, failed: 'throw' },
  );

  /** Into the current project, whatever project the check point names. */
  readonly modifyCheckPoint = this.order<Partial<CheckPointInfo>>('baseUrl3', '/check/point/modifyCheckPoint/{projectId}', {
    body: (point) => rememberNulls({ ...point, projectId: this.state.projectId }),
  });
  readonly saveDevices = this.order<{ saveDevices: CheckPointDevice[] }>('baseUrl3', '/device/saveDevices/{projectId}', {
    body: rememberNulls,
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

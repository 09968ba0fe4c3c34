import { Injectable } from '@angular/core';
import {
  AlarmEvent,
  EventPeriod,
  EventQuery,
  ExceptionTypeCount,
  HandlingQuery,
  HandlingRecord,
  ExceptionHandlingSubmission,
} from './alarm-event';
import { BackendService } from './request/backend.service';
import { figures, list, page, record, zeros } from './request/readers';
import { Building, DeviceQuery, Floor, SystemDeviceType } from './system.service';

/** An event of an acousto-optic alarm. */
export interface LinkageEvent extends AlarmEvent {
  linkageDeviceId: number;
  faultDeviceName?: string;
  checkPointQrNo?: string;
  faultCheckPointQrNo?: string;
  sensorId?: string;
  endHeartbeatTime?: string;
  buildingName?: string;
  floorName?: string;
  pointLocation?: string;
}

/** An alarm that sounds and flashes when a linked device reports an event. */
export interface LinkageDevice {
  id: number;
  /** Id of the device in the registry. */
  deviceId: number;
  deviceName?: string;
  deviceQrNo?: string;
  checkPointQrNo?: string;
  sensorId?: string;
  /** Output of the alarm, 1 to 4. */
  channel?: number;
  /** Signal strength, 0 to 5. */
  signalValue?: number;
  /** 1 online, 2 offline. */
  deviceState?: number;
  /** 1 silent, 2 sounding. */
  sountAction?: number;
  imgUrl?: string;
  buildingName?: string;
  floorName?: string;
  pointLocation?: string;
}

/** A device that triggers an alarm. The names of the fields with QR numbers differ between responses. */
export interface LinkedDevice {
  /** Id of the device in the registry. */
  id: number;
  deviceName?: string;
  imgUrl?: string;
  pointQrNo?: string;
  checkPointQrNo?: string;
  qrNo?: string;
  deviceQrNo?: string;
  sensorNo?: string;
  /** 1 normal, 2 abnormal. */
  iotStatus?: number | '';
  buildingName?: string;
  floorName?: string;
  pointLocation?: string;
}

export interface LinkableDevice extends LinkedDevice {
  deviceType?: number;
  buildingId?: number;
  buildingFloorId?: number;
  buildingFloorName?: string;
}

export interface LinkagePoint {
  checkPointName: string;
  checkPointQrNo: string;
}

export interface LinkageView {
  linkageDevice?: LinkageDevice;
}

/** Identifies an alarm. The id is a string if it comes from a URL. */
type LinkageKey = Partial<Pick<LinkageDevice, 'sensorId' | 'deviceId'>> & { id?: number | string };

export type LinkageCounts = Record<'deviceTotal' | 'failDevice' | 'offLine', number | undefined>;

/** Filters for a list of alarms. */
export type LinkageQuery = Partial<{
  checkPointQrNo: string;
  checkPointName: string;
  sensorId: string;
  /** 1 silent, 2 sounding. */
  eventTypes: number[];
  /** 1 online, 2 offline. */
  deviceStates: number[];
  buildingId: number;
  buildingFloorId: number;
}>;

interface LinkageBinding {
  sensorId: string;
  channel: number;
  linkageDeviceRelationList: { deviceId: number }[];
  buildingId: number | undefined;
  buildingFloorId: number | undefined;
  checkPointId: number;
  deviceId: number;
  deviceTypeId: number;
}

/** Silences one or several alarms. */
type Silencing = ({ id: number } | { ids: number[] }) & { sountAction: 1 };

/** Replaces all links of an alarm. */
interface LinkageUpdate {
  id: number;
  sensorId: string;
  channel: number;
  /** `linkageDeviceId` is the id of the alarm. */
  linkageDeviceRelationList: { linkageDeviceId: number; deviceId: number }[];
}

export interface LinkableQuery {
  deviceTypes: readonly number[];
  linkageType: 1;
  iotRelation: true;
}

/** Requests for alarms that sound and flash when a linked device reports an event. */
@Injectable({ providedIn: 'root' })
export class AcoustoOpticsService extends BackendService {
  readonly allBuildingData = this.operation(
    'baseUrl6',
    '/linkage/device/findLinkageDeviceBuilding/{projectId}',
    list<Building>(),
  );
  readonly allFloorsData = this.operation('baseUrl2', '/project/building/findBuildingFloor/{projectId}', list<Floor, number>(), {
    body: (id) => ({ id }),
  });
  readonly allPointsData = this.operation(
    'baseUrl6',
    '/linkage/device/findLinkageDeviceCheckPoint/{projectId}',
    list<LinkagePoint, LinkageQuery>(),
  );
  readonly deviceItemData = this.operation(
    'baseUrl6',
    '/linkage/device/findLinkageDeviceList/{projectId}',
    page<LinkageDevice, LinkageQuery>(),
  );
  readonly SummaryCountData = this.operation(
    'baseUrl6',
    '/linkage/device/findLinkageDeviceSummary/{projectId}',
    record<LinkageCounts>('obj', zeros as LinkageCounts),
  );
  readonly silencingData = this.order<Silencing>('baseUrl6', '/linkage/device/updateLinkageDevice/{projectId}');
  readonly updateLinkageDevice = this.order<LinkageUpdate>('baseUrl6', '/linkage/device/updateLinkageDevice/{projectId}');
  /** Loads one alarm with its linked devices. */
  readonly findLinkageDeviceView = this.operation(
    'baseUrl6',
    '/linkage/device/findLinkageDeviceView/{projectId}',
    page<LinkedDevice, LinkageKey, LinkageView>('object.linkageDeviceRelationList'),
    { body: ({ id, sensorId, deviceId }) => ({ id, sensorId, deviceId }) },
  );
  readonly saveLinkageDevice = this.order<LinkageBinding>('baseUrl6', '/linkage/device/saveLinkageDevice/{projectId}');
  readonly UnbundDeviceData = this.order<{ ids: number[] }>('baseUrl6', '/linkage/device/deleteLinkageDevice/{projectId}');
  readonly queryDeviceListData = this.operation(
    'baseUrl3',
    '/device/findDeviceList/{projectId}',
    page<LinkableDevice, LinkableQuery>(),
  );
  readonly DeviceNamePullDownData = this.operation(
    'baseUrl3',
    '/device/type/findDeviceTypeListByCheckPoint',
    list<SystemDeviceType, DeviceQuery>(),
    { inProject: true },
  );

  readonly eventItemsData = this.operation(
    'baseUrl6',
    '/linkage/event/findLinkageEventList/{projectId}',
    page<LinkageEvent, EventQuery>(),
  );
  /** Numbers of events in a period, by event type. */
  readonly eventPieChartData = this.operation(
    'baseUrl6',
    '/linkage/event/findLinkageEventSummaryReport/{projectId}',
    figures<Record<string, number>, EventPeriod>('obj'),
  );
  /** Numbers of handled events in a period, by event type and cause. */
  readonly loadEventFaultCount = this.operation(
    'baseUrl6',
    '/linkage/event/handle/findLinkageEventFaultTypeColumnChart/{projectId}',
    list<ExceptionTypeCount[], EventPeriod>('object|listObj'),
  );
  readonly loadEventDetail = this.operation(
    'baseUrl6',
    '/linkage/event/handle/findLinkageEventHandleList/{projectId}',
    page<HandlingRecord, HandlingQuery>('object|listObj'),
  );
  readonly saveEventHandle = this.order<ExceptionHandlingSubmission & { linkageDeviceIds: number[] }>(
    'baseUrl6',
    '/linkage/event/handle/saveLinkageEventHandle/{projectId}',
  );
}

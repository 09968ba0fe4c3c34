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
import { figures, list, page, record } from './request/readers';

/** A camera that detects flames and smoke at a check point. */
export interface FireEyeDevice {
  id: number;
  videoName?: string;
  channelNo?: number | string;
  /** The location that the camera films. */
  videoLocation?: string;
  checkPointId?: number;
  checkPointQrNo?: string;
  buildingId?: number;
  buildingName?: string;
  buildingFloorId?: number;
  floorName?: string;
  /** 1 online, 2 offline. */
  deviceState?: number;
  /** Type of the latest event. `recoverStatus` is 1 if that event is over. */
  eventType?: number;
  recoverStatus?: number;
}

/** An event that a camera has detected. */
export interface FireEyeEvent extends AlarmEvent {
  fireEyeDeviceId: number;
  deviceSysName?: string;
  videoName?: string;
  checkPointQrNo?: string;
  channelNo?: string | number;
  videoLocation?: string;
  endHeartbeatTime?: string;
}

/** Numbers of cameras or events, by type. */
export interface FireEyeEventCounts {
  totalCount?: number;
  flameCount?: number;
  smokeCount?: number;
  occlusionCount?: number;
  faultEventCount?: number;
  [key: string]: number | undefined;
}

export interface CameraBinding {
  buildingId: number | null;
  buildingFloorId: number | null;
  videoName: string;
  checkPointId: number | null;
  checkPointQrNo: string;
  channelNo: number | string;
  videoLocation: string;
}

interface CameraEventsQuery {
  startTime: string;
  endTime: string;
  /** Id of one camera. Without it, the events of all cameras are counted. */
  fireEyeDeviceId?: number;
}

/** Requests for cameras that detect flames and smoke. */
@Injectable({ providedIn: 'root' })
export class FireEyeService extends BackendService {
  readonly getfireDeviceTableData = this.operation(
    'baseUrl6',
    '/fireEyeDevice/findFireEyeDeviceList/{projectId}',
    page<FireEyeDevice, { videoName?: string; eventType?: number }>(),
  );
  /** `totalCount` is the number of cameras. */
  readonly getDeivceMonitorData = this.operation(
    'baseUrl6',
    '/fireEyeDevice/findFireEyeDeviceState/{projectId}',
    figures<FireEyeEventCounts, void>('obj'),
  );
  /** Numbers of cameras, by current state. */
  readonly getAbnormalStateData = this.operation(
    'baseUrl6',
    '/fireEyeDevice/findFireEyeDeviceMonitoringStatus/{projectId}',
    figures<FireEyeEventCounts, void>('obj'),
  );
  readonly getDeviceSingleData = this.operation(
    'baseUrl6',
    '/fireEyeDevice/findFireEyeDevice/{projectId}',
    record<FireEyeDevice, { id: number }>('obj'),
    { inProject: false },
  );
  readonly bindFireeyeDeviceData = this.order<CameraBinding & { channelNo: number }>(
    'baseUrl6',
    '/fireEyeDevice/saveFireEyeDevice/{projectId}',
  );
  readonly editFireeyeDeviceData = this.order<CameraBinding & { id: number }>(
    'baseUrl6',
    '/fireEyeDevice/updFireEyeDevice/{projectId}',
  );
  readonly unbindingFireeyeDeviceData = this.order<{ ids: number[]; deviceType: 6; deleted: true }, number[]>(
    'baseUrl6',
    '/fireEyeDevice/updFireEyeDevice/{projectId}',
    { body: (ids) => ({ ids, deviceType: 6, deleted: true }), inProject: false },
  );
  readonly fireeyeEventListData = this.operation(
    'baseUrl6',
    '/fireEyeEvent/findFireEyeEventList/{projectId}',
    page<FireEyeEvent, EventQuery>(),
  );
  readonly loadFireEventReasonCount = this.operation(
    'baseUrl6',
    '/fireEyeEvent/findFireEyeEventSummary/{projectId}',
    figures<FireEyeEventCounts, CameraEventsQuery>('obj'),
  );
  readonly loadFireEventAbnormalCount = this.operation(
    'baseUrl6',
    '/fire/eye/handle/findFireEyeEventFaultTypeColumnChart/{projectId}',
    list<ExceptionTypeCount[], EventPeriod>('object'),
  );
  readonly getFireeyeRecordQueryData = this.operation(
    'baseUrl6',
    '/fire/eye/handle/findFireEyeEventHandleList/{projectId}',
    page<HandlingRecord, HandlingQuery>(),
    { inProject: false },
  );
  readonly fireeyeExceptionHandData = this.order<ExceptionHandlingSubmission & { fireEyeDeviceIds: number[]; deviceType: 6 }>(
    'baseUrl6',
    '/fire/eye/handle/saveFireEyeEventHandle/{projectId}',
  );
}

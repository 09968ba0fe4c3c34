import { Injectable } from '@angular/core';
import {
  AlarmEvent,
  EventPeriod,
  ExceptionTypeCount,
  EventQuery,
  HandlingQuery,
  HandlingRecord,
  ExceptionHandlingSubmission,
} from './alarm-event';
import { BackendService } from './request/backend.service';
import { figures, list, page } from './request/readers';
import type { DeviceType } from './system.service';

export interface SmokeAlarmEvent extends AlarmEvent {
  smokeDeviceId: number;
  deviceType?: number;
  deviceName?: string;
  deviceQrNo?: string;
  checkPointQrNo?: string;
  sensorId?: string;
  buildingName?: string;
  floorName?: string;
  pointLocation?: string;
  createTimeDesc?: string;
  /** 1 if the detector was online. */
  deviceStatus?: number;
  signalValue?: number | string;
  /** In hundredths of a percent. */
  electricQuantity?: number;
}

/** A smoke detector that is bound to a device. */
export interface SmokeDevice {
  id: number;
  /** Id of the device in the registry. */
  deviceId: number;
  /** Only needed for changing the detector. */
  devId: string | undefined;
  checkPointId: number;
  deviceTypeId: number;
  deviceType?: number;
  deviceName?: string;
  deviceQrNo?: string;
  checkPointQrNo?: string;
  buildingName?: string;
  floorName?: string;
  pointLocationDesc?: string;
  imgUrl?: string;
  sensorId?: string;
  networkType?: NetworkType;
  eventType?: number;
  /** 1 if the latest event is over. */
  recoverStatus?: number;
  /** Signal strength, 0 to 5, or "/". */
  signalValue?: number | string;
  heartbeatTimeDesc?: string;
  /** In hundredths of a percent. */
  electricQuantity?: number;
}

/** The mobile network of a detector. */
export type NetworkType = 'NB_OneNET' | 'NB_CT';

type SentDetector = Required<Pick<SmokeDevice, 'checkPointId' | 'deviceId' | 'deviceTypeId' | 'sensorId' | 'networkType'>>;

/** Binds a detector to a device, whose building and floor are sent, too. */
type SmokeBinding = SentDetector & { buildingId: number | undefined; buildingFloorId: number | undefined };

type SmokeBindingChange = SentDetector & Pick<SmokeDevice, 'id' | 'devId'> & { deviceType: DeviceType.SmokeDetector };

@Injectable({ providedIn: 'root' })
export class SmokeDetectorService extends BackendService {
  readonly getDeviceList = this.operation('baseUrl6', '/smoke/device/findSmokeDeviceList/{projectId}', page<SmokeDevice>());
  /** Numbers of detectors, by state. */
  readonly getCount = this.operation(
    'baseUrl6',
    '/smoke/device/findSomkeDeviceSummaryReport/{projectId}',
    figures<Record<string, number>>('obj'),
  );
  readonly addSmoke = this.order<SmokeBinding>('baseUrl6', '/smoke/device/saveSmokeDevice/{projectId}');
  readonly updateSmoke = this.order<SmokeBindingChange>('baseUrl6', '/smoke/device/updateSmokeDevice/{projectId}');
  readonly deleteSmoke = this.order<{ ids: number[] }, number[]>('baseUrl6', '/smoke/device/deletedSmokeDevice/{projectId}', {
    body: (ids) => ({ ids }),
    inProject: false,
  });
  /** Loads the detectors that are bound with a sensor id. */
  readonly validSensorId = this.operation(
    'baseUrl6',
    '/smoke/device/findSmokeDevice/{projectId}',
    list<SmokeDevice, { sensorId: string }>(),
    { inProject: false },
  );
  readonly getAlarmEvents = this.operation(
    'baseUrl6',
    '/smoke/event/findSmokeEventList/{projectId}',
    page<SmokeAlarmEvent, EventQuery>(),
  );
  /** Numbers of events in a period, by event type. */
  readonly loadEventCount = this.operation(
    'baseUrl6',
    '/smoke/event/findSmokeEventSummaryReport/{projectId}',
    figures<Record<string, number>, EventPeriod & { deviceId?: number }>('obj'),
  );
  /** Numbers of handled events in a period, by event type and cause. */
  readonly loadEventFaultCount = this.operation(
    'baseUrl6',
    '/smoke/handle/event/findSmokeEventFaultTypeColumnChart/{projectId}',
    list<ExceptionTypeCount[], EventPeriod>('object|listObj'),
  );
  readonly loadEventDetail = this.operation(
    'baseUrl6',
    '/smoke/handle/event/findSmokeEventHandleList/{projectId}',
    page<HandlingRecord, HandlingQuery>('object|listObj'),
  );
  readonly saveSmokeEventHandle = this.order<
    ExceptionHandlingSubmission & { smokeDeviceIds: number[]; deviceType: number | undefined }
  >('baseUrl6', '/smoke/handle/event/saveSmokeEventHandle/{projectId}');
}

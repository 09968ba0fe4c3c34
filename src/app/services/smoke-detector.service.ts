import { Injectable } from '@angular/core';
import {
  AlarmEvent,
  EventPeriod,
  ExceptionTypeCount,
  EventQuery,
  HandlingQuery,
  HandlingRecord,
  HandlingSubmission,
} from './alarm-event';
import { BackendService } from './request/backend.service';
import { list, page, record, reply } from './request/readers';

export interface SmokeAlarmEvent extends AlarmEvent {
  /** The record of the sensor. */
  smokeDeviceId: number;
  deviceType?: number;
  deviceName?: string;
  deviceQrNo?: string;
  checkPointQrNo?: string;
  sensorId?: string;
  buildingName?: string;
  floorName?: string;
  pointLocation?: string;
}

@Injectable({ providedIn: 'root' })
export class SmokeDetectorService extends BackendService {
  readonly getAlarmEvents = this.operation(
    'baseUrl6',
    '/smoke/event/findSmokeEventList/{projectId}',
    page<SmokeAlarmEvent, EventQuery>(),
  );
  /** The events of a period by what they tell. */
  readonly loadEventCount = this.operation(
    'baseUrl6',
    '/smoke/event/findSmokeEventSummaryReport/{projectId}',
    record<Record<string, number>, EventPeriod & { deviceId?: number }>(),
  );
  /** The handled events of a period by what they turned out to be, in groups by what they told. */
  readonly loadEventFaultCount = this.operation(
    'baseUrl6',
    '/smoke/handle/event/findSmokeEventFaultTypeColumnChart/{projectId}',
    list<ExceptionTypeCount[], EventPeriod>(),
  );
  readonly loadEventDetail = this.operation(
    'baseUrl6',
    '/smoke/handle/event/findSmokeEventHandleList/{projectId}',
    page<HandlingRecord, HandlingQuery>(),
  );
  readonly saveSmokeEventHandle = this.operation(
    'baseUrl6',
    '/smoke/handle/event/saveSmokeEventHandle/{projectId}',
    reply<HandlingSubmission>(),
    { once: true },
  );
}

import { Injectable } from '@angular/core';
import { AlarmEvent, EventQuery, HandlingQuery, HandlingRecord, HandlingSubmission } from './alarm-event';
import { BackendService } from './request/backend.service';
import { page, reply } from './request/readers';

/** An event of a fire alarm host. */
export interface FireAlarmEvent extends AlarmEvent {
  fireAlarmDeviceId: number;
  transDeviceName?: string;
  alarmDeviceName?: string;
  alarmPosition?: string;
}

/** An event of an early-warning detector. */
export interface VesaEvent extends AlarmEvent {
  vesaDeviceId: number;
  sensorName?: string;
  loopName?: string;
  detector?: string;
  detectorType?: string;
  alarmPositionDesc?: string;
}

/** Fire alarm hosts, and the detectors that warn before a fire. */
@Injectable({ providedIn: 'root' })
export class EarlyWarnService extends BackendService {
  readonly findFireChart = this.operation(
    'baseUrl6',
    '/fireAlarm/info/findFireAlarmListApp/{projectId}',
    page<FireAlarmEvent, EventQuery>('fireAlarmEventList'),
  );
  readonly findEventListApp = this.operation(
    'baseUrl6',
    '/vesa/record/findVesaDeviceEventListApp/{projectId}',
    page<VesaEvent, EventQuery>(),
  );
  readonly loadEventDetail = this.operation(
    'baseUrl6',
    '/fire/alarm/handle/findFireAlarmEventHandleList/{projectId}',
    page<HandlingRecord, HandlingQuery>(),
  );
  readonly loadEarlyEventDetail = this.operation(
    'baseUrl6',
    '/vesa/event/handle/findVesaEventHandleList/{projectId}',
    page<HandlingRecord, HandlingQuery>(),
  );
  readonly saveEventHandle = this.operation(
    'baseUrl6',
    '/fire/alarm/handle/saveFireAlarmEventHandle/{projectId}',
    reply<HandlingSubmission>(),
    { once: true },
  );
  readonly saveEarlyEventHandle = this.operation(
    'baseUrl6',
    '/vesa/event/handle/saveVesaEventHandle/{projectId}',
    reply<HandlingSubmission>(),
    { once: true },
  );
}

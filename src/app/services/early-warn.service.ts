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
import { list, page, record, zeros } from './request/readers';

export interface FireAlarmEvent extends AlarmEvent {
  fireAlarmDeviceId: number;
  transDeviceName?: string;
  alarmDeviceName?: string;
  alarmPosition?: string;
  descripton?: string;
  /** State of a supervisory signal: 1 normal, 2 abnormal. */
  monitorType?: number;
  /** "/" if there are none. */
  remarks?: string;
}

/** Numbers of events on one day, by type. */
export interface FireEventReportRow {
  createTime: string;
  fireEvent?: number;
  faultEvent?: number;
  monitorEvent?: number;
  offLineEvent?: number;
  eventTotal?: number;
}

export interface FireAlarmHost {
  fireAlarmNo: string;
  brand?: string;
  model?: string;
  /** 1 online. */
  deviceStatus?: number;
}

export interface FireAlarmMonitorSums {
  deviceSum: number;
  deviceOnLineCount: number;
  fireSum: number;
  faultSum: number;
  monitorSum: number;
}

interface Days {
  startTime: string;
  endTime: string;
}

/** An event of an early-warning detector. */
export interface VesaEvent extends AlarmEvent {
  vesaDeviceId: number;
  sensorName?: string;
  loopName?: string;
  detector?: string;
  detectorType?: string;
  eventDesc?: string;
  handleMeasure?: string;
  position?: string;
  alarmPositionDesc?: string;
}

/** Numbers of events, by the stage of the fire. */
export interface VesaEventCounts {
  fireAlarm2Total?: number;
  fireAlarm1Total?: number;
  actionTotal?: number;
  alarmTotal?: number;
  faultTotal?: number;
  offlineEventTotal?: number;
}

export interface VesaEventReportRow extends VesaEventCounts {
  /** The day of the events. */
  startTime: string;
}

export interface VesaTransmissionDevice {
  sensorName: string;
  /** 1 online. */
  deviceStatus?: number;
}

export interface VesaDeviceSummary {
  totalCount: number;
  onlineCount: number;
  listObj?: VesaTransmissionDevice[];
  eventItem?: VesaEventCounts;
}

/** Requests for fire alarm hosts and early-warning detectors. */
@Injectable({ providedIn: 'root' })
export class EarlyWarnService extends BackendService {
  readonly findFireChart = this.operation(
    'baseUrl6',
    '/fireAlarm/info/findFireAlarmListApp/{projectId}',
    page<FireAlarmEvent, EventQuery, { fireEventReportList?: FireEventReportRow[] }>('object.fireAlarmEventList'),
  );
  readonly findFireAlarm = this.operation(
    'baseUrl6',
    '/fireAlarm/info/findFireAlarmDeviceInfoApp/{projectId}',
    list<FireAlarmHost, void>('object.listObj'),
  );
  /** Numbers of hosts, and of their events in a period. */
  readonly fireAlarm = this.operation(
    'baseUrl6',
    '/fireAlarm/info/findFireAlarmRealTimeMonitorApp/{projectId}',
    record<FireAlarmMonitorSums, Days>('object', zeros as FireAlarmMonitorSums),
  );
  /** Only supervisory signals have a `monitorType`. */
  readonly updateFiretStatus = this.order<{ id: number | ''; remarks: string; monitorType: number | undefined }>(
    'baseUrl6',
    '/fireAlarm/info/updateFireEventHandleStatus/{projectId}',
  );
  readonly findEventListApp = this.operation(
    'baseUrl6',
    '/vesa/record/findVesaDeviceEventListApp/{projectId}',
    page<VesaEvent, EventQuery>(),
  );
  readonly findVesaEventChart = this.operation(
    'baseUrl6',
    '/vesa/record/findVesaEventReportCountApp/{projectId}',
    list<VesaEventReportRow, Days & { timeType: 'day'; timeStr: string }>(),
  );
  readonly findVesaDeviceListApp = this.operation(
    'baseUrl6',
    '/vesa/device/findVesaDeviceListApp/{projectId}',
    record<VesaDeviceSummary, Partial<Days>>('object', { totalCount: 0, onlineCount: 0, eventItem: zeros }),
  );
  readonly findVesaFaultApp = this.operation(
    'baseUrl6',
    '/vesa/record/findVesaFaultNameCountApp/{projectId}',
    list<{ faultName: string; deviceNum: number }, { timeType: 'day'; timeStr: string; endTime: string }>(),
  );
  readonly loadEventDetail = this.operation(
    'baseUrl6',
    '/fire/alarm/handle/findFireAlarmEventHandleList/{projectId}',
    page<HandlingRecord, HandlingQuery>('object|listObj'),
  );
  readonly loadEarlyEventDetail = this.operation(
    'baseUrl6',
    '/vesa/event/handle/findVesaEventHandleList/{projectId}',
    page<HandlingRecord, HandlingQuery>('object|listObj'),
  );
  readonly saveEventHandle = this.order<ExceptionHandlingSubmission & { fireAlarmDeviceIds: number[] }>(
    'baseUrl6',
    '/fire/alarm/handle/saveFireAlarmEventHandle/{projectId}',
  );
  readonly saveEarlyEventHandle = this.order<ExceptionHandlingSubmission & { vesaDeviceIds: number[] }>(
    'baseUrl6',
    '/vesa/event/handle/saveVesaEventHandle/{projectId}',
  );
  readonly loadFireEventFaultCount = this.operation(
    'baseUrl6',
    '/fire/alarm/handle/findFireAlarmEventFaultTypeColumnChart/{projectId}',
    list<ExceptionTypeCount[], EventPeriod>('object|listObj'),
  );
  readonly loadEarlyEventFaultCount = this.operation(
    'baseUrl6',
    '/vesa/event/handle/findVesaEventFaultTypeColumnChart/{projectId}',
    list<ExceptionTypeCount[], EventPeriod>('object|listObj'),
  );
}

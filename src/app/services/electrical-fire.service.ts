import { Injectable } from '@angular/core';
import { AlarmEvent, EventQuery } from './alarm-event';
import { BackendService } from './request/backend.service';
import { list, page, reply } from './request/readers';
import { ReplyEnvelope } from './request/reply-envelope';

type Channel = 1 | 2 | 3 | 4;
type Phase = 1 | 2 | 3;

/** The limits for alarms in mA, ℃, A and V, as strings. */
export type ThresholdField =
  'leakageAlarmValue' | `tempAlarmValue${Channel}` | `currentAlarmValue${Phase}` | `voltageAlarmValue${'Min' | 'Max'}${Phase}`;
export type ThresholdValues = Record<ThresholdField, string>;

/** Values that a monitor measured at one time, in mA, ℃, A and V. */
export type ElectricalReading = { createTime?: string } & Partial<
  Record<'leakageCurrValue' | `tempValue${Channel}` | `currentValue${Phase}` | `voltageValue${Phase}`, number | string>
>;

/** A monitor that is bound to a device, with its latest values. */
export interface ElectricalFireDevice extends Partial<ThresholdValues>, ElectricalReading {
  id: number;
  /** Id of the device in the registry. */
  deviceId: number;
  checkPointId: number;
  deviceType?: number;
  deviceName?: string;
  deviceQrNo?: string;
  pointQrNo?: string;
  sensorNo?: string;
  imgUrl?: string;
  /** 1 online. */
  workStatus?: number;
  /** 1 normal. */
  deviceStatus?: number;
  buildingName?: string;
  floorName?: string;
  deviceLocation?: string;
  brand?: number | string;
  tempValue?: number | string;
}

type MonitorSettings = ThresholdValues & { sensorNo: string; brand: number | string; tempValue: number | string };

/** A monitor that is bound to a device, or changed. Only when it is changed, the backend expects the ids as strings. */
type MonitorBinding = MonitorSettings &
  (
    | { deviceId: number; checkPointId: number; leakageCurrValue: number | string }
    | { deviceId: string; checkPointId: string; leakageCurrValue?: undefined }
  );

export interface ElectricalAlarmEvent extends AlarmEvent {
  /** In 0.1 mA. The temperature is in 0.1 ℃. */
  leakageAlarmValue?: number;
  tempAlarmValue?: number;
  description?: string;
  handlerName?: string;
  handleTime?: string;
  remarks?: string;
  /** URLs of photos, separated by ";". */
  url?: string;
  deviceName?: string;
  deviceQrNo?: string;
  pointQrNo?: string;
  sensorNo?: string;
  buildingName?: string;
  floorName?: string;
  deviceLocation?: string;
}

/** Numbers of events on one day, by type. */
export type ElectricalEventSummary = { createTime: string } & Partial<Record<string, number | string>>;

interface Period {
  startTime: string;
  endTime: string;
}

@Injectable({ providedIn: 'root' })
export class ElectricalFireService extends BackendService {
  /** The response contains the numbers next to its `status`. */
  readonly findEventCount = this.operation(
    'baseUrl6',
    '/electrical/device/deviceAndEventGeneralView/{projectId}',
    reply<object, ReplyEnvelope & Record<string, unknown>>(),
  );
  readonly findElectricalFireDevice = this.operation(
    'baseUrl6',
    '/electrical/device/findElectricalFireDevice/{projectId}',
    page<ElectricalFireDevice, Record<string, unknown>>('object.listObj'),
  );
  /** Checks whether a sensor id is available. The result is the `object` of the response. */
  readonly verifiSensorNo = this.operation(
    'baseUrl6',
    '/electrical/device/findSameElectricalDevice/{projectId}',
    reply<{ sensorNo: string }>(),
  );
  readonly saveElectricalFire = this.order<MonitorBinding>('baseUrl6', '/electrical/device/saveElectricalFireDevice/{projectId}');
  readonly deleteBindDevice = this.order<{ ids: number[] }>('baseUrl6', '/electrical/device/deleteElectricalDevice/{projectId}');
  readonly electricaEvent = this.operation(
    'baseUrl6',
    '/electrical/event/findElectricalFireEventList/{projectId}',
    page<ElectricalAlarmEvent, EventQuery>('object.listObj'),
  );
  readonly alarmEventChart = this.operation(
    'baseUrl6',
    '/electrical/event/findElectricalFireEventSummaryAnalysis/{projectId}',
    list<ElectricalEventSummary, Period>('object.listObj'),
  );
  readonly saveEventHand = this.order<{ id: string; remarks: string; url: string }>(
    'baseUrl6',
    '/electrical/event/modifyElectricalFireEvent/{projectId}',
  );
  /** `deviceId` is the id of the binding. */
  readonly findDeviceEventRecordList = this.operation(
    'baseUrl6',
    '/electrical/record/findDeviceEventRecordList/{projectId}',
    list<ElectricalReading, Period & { deviceId: string }>(),
  );
}

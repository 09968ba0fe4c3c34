import { Injectable } from '@angular/core';
import { waterGauge } from '@app/kinds/water-gauge';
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
import { Floor } from './system.service';
import { CurvePoint, RangeChange, WaterBinding, WaterBindingChange, WaterDevice, WaterRecord } from './water-device';

/** An event of a water gauge, an immersion sensor or a hydrant. */
export interface WaterAlarmEvent extends AlarmEvent {
  /** Id of the `WaterDevice`. */
  waterId: number;
  deviceType: number;
  presentValueDesc?: string;
  createTimeDesc?: string;
  deviceStatus?: number;
  deviceSysName?: string;
  qrNo?: string;
  pointQrNo?: string;
  pointName?: string;
  faultEventTypeDesc?: string;
  sensorNo?: string;
  sensorNoDesc?: string;
  /** For gauges at both ends of a pipe: 0 for the supply end, greater than 0 for the system end. */
  waterTerminalId?: number;
  buildingNameDesc?: string;
  buildingFloorNameDesc?: string;
  pointLocation?: string;
  pointLocationDesc?: string;
}

/** Device types, as one number or as a list. */
interface Kinds {
  deviceType?: number;
  deviceTypes?: readonly number[];
}

/** Requests for water gauges, immersion sensors and hydrants. */
@Injectable({ providedIn: 'root' })
export class WatergageService extends BackendService {
  readonly getDeviceList = this.operation('baseUrl6', '/water/device/findWaterDeviceList/{projectId}', page<WaterDevice>());
  /** Numbers of devices, by state. */
  readonly getCount = this.operation(
    'baseUrl6',
    '/water/device/findWaterDeviceSummaryReport/{projectId}',
    figures<Record<string, number>, Kinds>(),
  );
  readonly addWatergage = this.order<WaterBinding>('baseUrl6', '/water/device/saveWaterDevice/{projectId}');
  readonly modifyWatergage = this.order<WaterBindingChange>('baseUrl6', '/water/device/modifyWaterDevice/{projectId}');
  readonly deleteWatergage = this.order<{ ids: number[] }, number[]>('baseUrl6', '/water/device/delWaterDevice/{projectId}', {
    body: (ids) => ({ ids }),
    inProject: false,
  });
  /** Loads the current and earlier limits of a sensor, newest first. */
  readonly loadEditList = this.operation(
    'baseUrl6',
    '/water/device/findWaterDeviceEditList/{projectId}',
    page<RangeChange, { id: number }>(),
    { body: ({ id }) => ({ findSysTerminal: true, id }), inProject: false },
  );
  readonly getRecordListUrl = this.operation(
    'baseUrl6',
    '/water/record/findWaterDeviceRecordList/{projectId}',
    page<WaterRecord>(),
  );
  readonly loadDetailChartData = this.operation(
    'baseUrl6',
    '/water/record/findWaterDeviceRecordCurveChart/{projectId}',
    list<CurvePoint>(),
  );
  /** Loads the floors of a building that have water gauges. */
  readonly loadFloors = this.operation(
    'baseUrl3',
    '/check/point/findBuildingFloorBoundIot/{projectId}',
    list<Floor, number>('object|listObj'),
    { body: (buildingId) => ({ buildingId, deviceTypes: waterGauge.deviceTypes }) },
  );
  readonly getAlarmEvents = this.operation(
    'baseUrl6',
    '/water/record/findWaterDeviceEventList/{projectId}',
    page<WaterAlarmEvent, EventQuery>(),
  );
  /** Numbers of events in a period, by event type. */
  readonly loadEventCount = this.operation(
    'baseUrl6',
    '/water/record/findWaterDeviceEventSummaryReport/{projectId}',
    figures<Record<string, number>, EventPeriod & Kinds & { deviceId?: number }>(),
    { body: (query) => ({ ...(!query.deviceType && { deviceTypes: waterGauge.deviceTypes }), ...query }) },
  );
  /** Numbers of handled events in a period, by event type and cause. */
  readonly loadEventFaultCount = this.operation(
    'baseUrl6',
    '/water/event/handle/findWaterEventFaultTypeColumnChart/{projectId}',
    list<ExceptionTypeCount[], EventPeriod & Kinds>('object|listObj'),
  );
  readonly loadEventDetail = this.operation(
    'baseUrl6',
    '/water/event/handle/findWaterEventHandleList/{projectId}',
    page<HandlingRecord, HandlingQuery>('object|listObj'),
  );
  readonly saveWaterEventHandle = this.order<ExceptionHandlingSubmission & { waterIds: number[]; deviceType: number }>(
    'baseUrl6',
    '/water/event/handle/saveWaterEventHandle/{projectId}',
  );
}

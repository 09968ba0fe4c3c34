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
import { CurvePoint, RangeChange, WaterDevice, WaterRecord } from './water-device';

/** An event of a water gauge, an immersion sensor or a hydrant. */
export interface WaterAlarmEvent extends AlarmEvent {
  /** The record of the sensor. */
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
  /** Of a gauge with two ends: 0 the supply's, above that the system's. */
  waterTerminalId?: number;
  buildingNameDesc?: string;
  buildingFloorNameDesc?: string;
  pointLocation?: string;
  pointLocationDesc?: string;
}

/** Kinds of devices, as one number or as a list. */
interface Kinds {
  deviceType?: number;
  deviceTypes?: readonly number[];
}

/** Water gauges, immersion sensors and hydrants: one service of the backend keeps them all. */
@Injectable({ providedIn: 'root' })
export class WatergageService extends BackendService {
  readonly getDeviceList = this.operation('baseUrl6', '/water/device/findWaterDeviceList/{projectId}', page<WaterDevice>());
  /** How many devices of some kinds there are in each state. */
  readonly getCount = this.operation(
    'baseUrl6',
    '/water/device/findWaterDeviceSummaryReport/{projectId}',
    figures<Record<string, number>, Kinds>(),
  );
  readonly addWatergage = this.order('baseUrl6', '/water/device/saveWaterDevice/{projectId}');
  readonly modifyWatergage = this.order('baseUrl6', '/water/device/modifyWaterDevice/{projectId}');
  readonly deleteWatergage = this.order<number[]>('baseUrl6', '/water/device/delWaterDevice/{projectId}', {
    body: (ids) => ({ ids }),
    inProject: false,
  });
  /** The limits that a binding has had, newest first. */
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
  /** The floors of a building that have water gauges. */
  readonly loadFloors = this.operation(
    'baseUrl3',
    '/check/point/findBuildingFloorBoundIot/{projectId}',
    list<Floor, number>('object|listObj'),
    {
      body: (buildingId) => ({ buildingId, deviceTypes: waterGauge.deviceTypes }),
    },
  );
  readonly getAlarmEvents = this.operation(
    'baseUrl6',
    '/water/record/findWaterDeviceEventList/{projectId}',
    page<WaterAlarmEvent, EventQuery>(),
  );
  /** The events of a period by what they tell. */
  readonly loadEventCount = this.operation(
    'baseUrl6',
    '/water/record/findWaterDeviceEventSummaryReport/{projectId}',
    figures<Record<string, number>, EventPeriod & Kinds & { deviceId?: number }>(),
    { body: (query) => ({ ...(!query.deviceType && { deviceTypes: waterGauge.deviceTypes }), ...query }) },
  );
  /** The handled events of a period by what they turned out to be, in groups by what they told. */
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
  readonly saveWaterEventHandle = this.order<ExceptionHandlingSubmission>(
    'baseUrl6',
    '/water/event/handle/saveWaterEventHandle/{projectId}',
  );
}

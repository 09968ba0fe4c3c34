import type { DeviceType } from './system.service';

/**
 * A sensor that is bound to a device. If a gauge measures both ends of a pipe, fields ending in 2 belong to the system
 * end, others to the supply end.
 */
export interface WaterDevice {
  /** Id of the binding. `id2` is the binding of the second end. */
  id: number;
  id2?: number;
  /** Id of the device in the registry. */
  deviceId: number;
  checkPointId: number;
  deviceTypeId: number;
  /** 2 gauge in a pipe, 13 gauge in a tank, 14 gauge at both ends of a pipe, 3 immersion sensor, 8 hydrant. */
  deviceType: number;
  deviceSysName?: string;
  qrNo?: string;
  pointQrNo?: string;
  imgUrl?: string;
  buildingNameDesc?: string;
  buildingFloorNameDesc?: string;
  pointLocation?: string;
  unit?: string;

  sensorNo?: string;
  sensorNo2?: string;
  /** All values, limits and battery levels are in hundredths. */
  minValue?: number;
  minValue2?: number;
  maxValue?: number;
  maxValue2?: number;
  presentValue?: number;
  presentValue2?: number;
  /** In fields ending in `Desc`, "/" means that there is no value. */
  presentValueDesc?: string;
  presentValue2Desc?: string;
  signalIntensityDesc?: string;
  signalIntensity2Desc?: string;
  /** 1 online. */
  deviceStatus?: number;
  deviceStatus2?: number;
  electricQuantity?: number;
  electricQuantity2?: number;
  /** 1 normal, 2 leak, 3 water taken, 4 sensor fault. */
  leakMonitorStatus?: number;
  /** The leak status as a text of the backend, which may have more states. */
  leakMonitorStatusDesc?: string;
  /** For hydrants: 2 hit, 4 sensor fault. */
  strikeMonitorStatus?: number;
  /** For hydrants: 2 open. */
  openCoverStatus?: number;
  /** The following texts describe the state of a hydrant. */
  alarmEventDesc?: string;
  impactDamageDesc?: string;
  faultEventDesc?: string;
}

/** The sensor of a device and its limits in a request. `Empty` stands for what the user has left empty. */
interface SentSensor<Empty> {
  sensorNo: string | Empty;
  minValue: number | Empty;
  maxValue: number | Empty;
}

/** The sensor at the system end. */
interface SentSensor2<Empty> {
  sensorNo2: string | Empty;
  minValue2: number | Empty;
  maxValue2: number | Empty;
}

export type SentSensors<Empty> =
  | (SentSensor<Empty> & (SentSensor2<Empty> | { [Field in keyof SentSensor2<Empty>]?: undefined }))
  | { sensorNo: string; deviceType: DeviceType.waterlogging };

type DeviceIds = Pick<WaterDevice, 'checkPointId' | 'deviceId' | 'deviceTypeId'>;

/** Binds sensors to a device. */
export type WaterBinding = DeviceIds & { pointQrNo: string } & SentSensors<undefined>;

/** Changes the sensors of a device. The backend deletes what is an empty string. */
export type WaterBindingChange = DeviceIds & { id: number; id2: number | undefined } & SentSensors<''>;

/** The values that one end of a device reported at one time. */
export interface WaterRecord {
  id: number;
  createTimeDesc: string;
  deviceType?: number;
  sensorNo?: string;
  /** 0 for the supply end, greater than 0 for the system end. */
  waterTerminalId?: number;
  presentValue?: number;
  presentValueDesc?: string;
  unit?: string;
  minValue?: number;
  maxValue?: number;
  /** 1 normal, 2 too high, 3 too low. */
  monitorStatus?: number;
  leakMonitorStatus?: number;
  strikeMonitorStatus?: number;
  openCoverStatus?: number;
  deviceStatus?: number;
  electricQuantity?: number;
  signalIntensityDesc?: string;
}

export interface CurvePoint {
  timeDesc?: string;
  /** In hundredths. Missing for times without a report. */
  presentValue?: number | null;
}

/** Earlier limits of a sensor. */
export interface RangeChange {
  createUserName?: string;
  createTime: string;
  minValue?: number;
  maxValue?: number;
  minValue2?: number;
  maxValue2?: number;
  unit?: string;
}

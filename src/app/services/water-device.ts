/** A sensor that is bound to a device. Of a gauge with two ends, fields that end in 2 belong to the system's, others to the supply's. */
export interface WaterDevice {
  /** The binding, and that of the second end. */
  id: number;
  id2?: number;
  /** The device in the registry. */
  deviceId: number;
  checkPointId: number;
  deviceTypeId: number;
  /** The kind: 2 gauge in a pipe, 13 in a tank, 14 at both ends of a pipe, 3 immersion, 8 hydrant. */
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
  /** Values, limits and battery levels are in hundredths. */
  minValue?: number;
  minValue2?: number;
  maxValue?: number;
  maxValue2?: number;
  presentValue?: number;
  presentValue2?: number;
  /** Texts of the backend read "/" where there is nothing. */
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
  /** The same in the backend's words, which may know more states. */
  leakMonitorStatusDesc?: string;
  /** Of a hydrant: 2 hit, 4 sensor fault. */
  strikeMonitorStatus?: number;
  /** Of a hydrant: 2 open. */
  openCoverStatus?: number;
  /** The states of a hydrant in words. */
  alarmEventDesc?: string;
  impactDamageDesc?: string;
  faultEventDesc?: string;
}

/** What one end of a device reported at one time. */
export interface WaterRecord {
  id: number;
  createTimeDesc: string;
  deviceType?: number;
  sensorNo?: string;
  /** 0 the supply's end, above that the system's. */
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
  timeDesc: string;
  /** In hundredths; nothing while the sensor was silent. */
  presentValue?: number | null;
}

/** Limits that once held. */
export interface RangeChange {
  createUserName?: string;
  createTime: string;
  minValue?: number;
  maxValue?: number;
  minValue2?: number;
  maxValue2?: number;
  unit?: string;
}

import type { Row } from '../table';
import type { FamilyName } from './families';

/** A sensor that is or was bound to a device. */
export interface Sensor extends Row {
  projectId: number;
  deviceId: number;
  deviceType: number;
  family: FamilyName;
  bound: boolean;
  sensorNo: string;
  /** Second sensor of a double gauge, at the system end of the pipe. */
  sensorNo2?: string;
  /** Limits in 1/100 of the unit. */
  minValue?: number;
  maxValue?: number;
  minValue2?: number;
  maxValue2?: number;
  /** From 0 to 5. */
  signal: number;
  boundTime: string;
  /** Fields that only this kind of device has. */
  settings: Record<string, unknown>;
}

/** An event that a sensor reported. It is active until `recoverTime`. */
export interface SensorEvent extends Row {
  projectId: number;
  sensorId: number;
  deviceId: number;
  deviceType: number;
  family: FamilyName;
  /** Number of the event type within its family, starting at 1. */
  faultEventType: number;
  /** 1 for the system end of a double gauge, else 0. */
  terminal: number;
  createTime: string;
  recoverTime: string;
  /** 0 active, 1 recovered. */
  recoverStatus: number;
  /** Time and exception type of the last handling. */
  eventHandleTime: string;
  exceptionTypeId: number;
  /** The detector that reported the event to a fire alarm host. */
  sourceId?: number;
  /** For supervisory signals of fire alarm hosts: 1 normal, 2 abnormal. */
  monitorType?: number;
  remarks?: string;
}

/** A cause that users can choose when handling an event. */
export interface ExceptionType extends Row {
  family: FamilyName;
  faultEventType: number;
  faultType: string;
  repairProposal: string;
  faultColor: string;
}

export interface Handling extends Row {
  eventId: number;
  createTime: string;
  userId: number;
  deviceFaultTypeId: number;
  description: string;
  imgUrls: string;
}

export interface RangeChange extends Row {
  sensorId: number;
  userId: number;
  createTime: string;
  minValue?: number;
  maxValue?: number;
  minValue2?: number;
  maxValue2?: number;
}

/** Connects an acousto-optic alarm to a device whose alarms make it sound. */
export interface Link extends Row {
  alarmId: number;
  deviceId: number;
}

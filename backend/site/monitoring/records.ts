import type { Row } from '../table';
import type { FamilyName } from './families';

/** A sensor that reports for a device, or did so until it was unbound. */
export interface Sensor extends Row {
  projectId: number;
  deviceId: number;
  deviceType: number;
  family: FamilyName;
  bound: boolean;
  sensorNo: string;
  /** The second sensor of a double gauge: its system end. */
  sensorNo2?: string;
  /** The normal range, in hundredths of the unit. */
  minValue?: number;
  maxValue?: number;
  minValue2?: number;
  maxValue2?: number;
  /** 0 to 5. */
  signal: number;
  boundTime: string;
  /** What only its kind has. */
  settings: Record<string, unknown>;
}

/** Something that a sensor reported. It lasts until `recoverTime`. */
export interface SensorEvent extends Row {
  projectId: number;
  sensorId: number;
  deviceId: number;
  deviceType: number;
  family: FamilyName;
  /** Which of the events of its kind, counted from 1. */
  faultEventType: number;
  /** 1 for the system end of a double gauge. */
  terminal: number;
  createTime: string;
  recoverTime: string;
  /** 0 while it lasts, then 1. */
  recoverStatus: number;
  /** When it was handled last, and what it turned out to be. */
  eventHandleTime: string;
  exceptionTypeId: number;
  /** The device that a fire alarm host reports. */
  sourceId?: number;
  /** Of a fire alarm host's supervisory signals: 1 normal, 2 not. */
  monitorType?: number;
  remarks?: string;
}

/** What an event can turn out to be. */
export interface ExceptionType extends Row {
  family: FamilyName;
  faultEventType: number;
  faultType: string;
  repairProposal: string;
  faultColor: string;
}

/** One handling of one event. */
export interface Handling extends Row {
  eventId: number;
  createTime: string;
  userId: number;
  deviceFaultTypeId: number;
  description: string;
  imgUrls: string;
}

/** A change of a sensor's normal range. */
export interface RangeChange extends Row {
  sensorId: number;
  userId: number;
  createTime: string;
  minValue?: number;
  maxValue?: number;
  minValue2?: number;
  maxValue2?: number;
}

/** An acousto-optic alarm sounds when the linked device reports an alarm. */
export interface Link extends Row {
  alarmId: number;
  deviceId: number;
}

import type { Random } from '../random';
import type { Device } from '../places';
import type { Site } from '../site';

/** A type of event that a kind of device can report. */
export interface EventKind {
  name: string;
  /** Code in event rows. */
  code: number;
  /** Code in filters; by default `code`. */
  filterCode?: number;
  /** Fields of the summary replies that count this event. */
  counters: string[];
  /** Status fields of a device while the event is active. */
  status?: Record<string, number>;
  /** Urgency of the message; 1 is the highest. */
  level: 1 | 2 | 3 | 4;
  /** Relative frequency among the events of this kind. */
  frequency: number;
  /** Average duration. */
  minutes: number;
  /** Exception types for handling the event, each with a recommended action. */
  causes: Record<string, string>;
}

/** Properties of one kind of monitored device. */
export interface Family {
  /** Codes in the device registry. */
  deviceTypes: readonly number[];
  /** Code in requests for exception types. */
  handlingCode: number;
  messageType: number;
  /** Messages contain the ID of the sensor instead of the ID of the event. */
  messageNamesSensor?: boolean;
  /** Average number of events per device in 90 days. */
  eventsPerDevice: number;
  events: EventKind[];
  /** First characters of the sensor IDs. */
  sensorPrefix: string;
  battery?: boolean;
  /** Initial values of the fields that only this kind has. */
  settings?: (site: Site, device: Device, random: Random) => Record<string, unknown>;
}

export const offline = '离线';
export const lowPower = '电量低';

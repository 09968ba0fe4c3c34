import type { Random } from '../random';
import type { Device } from '../places';
import type { Site } from '../site';

/** Something that a kind of device reports. */
export interface EventKind {
  name: string;
  /** Its code in rows. */
  code: number;
  /** Its code in the filters of water devices, which number events their own way. */
  asked?: number;
  /** Where it counts: in the figures above lists, in charts and on the home page. */
  counters: string[];
  /** What the device's row tells while it lasts. */
  shows?: Record<string, number>;
  /** Urgency of its messages, from 1. */
  level: 1 | 2 | 3 | 4;
  /** How often it happens, compared with the others of its kind. */
  share: number;
  /** How long it lasts, roughly. */
  minutes: number;
  /** What it turned out to be, each with what to do about it. */
  causes: Record<string, string>;
}

/** What is special about one kind of monitored device. */
export interface Family {
  /** Kinds of the device registry. */
  deviceTypes: readonly number[];
  /** How the handling forms number it. */
  handlingCode: number;
  messageType: number;
  /** A message names the sensor, not the event. */
  messageNamesSensor?: boolean;
  /** How many events one device has in 90 days. */
  pace: number;
  events: EventKind[];
  /** What its sensor's ID begins with. */
  sensorPrefix: string;
  /** Runs on a battery. */
  battery?: boolean;
  /** What a new record of the kind holds beside the common fields. */
  settings?: (site: Site, device: Device, random: Random) => Record<string, unknown>;
}

export const offline = '离线';
export const lowPower = '电量低';

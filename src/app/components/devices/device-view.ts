/** Colour of a status text. */
export type Tone = 'normal' | 'fault' | 'info' | 'offline';

export interface StateText {
  text: string;
  tone?: Tone;
}

/** Status of one sensor. Fields that the backend did not send are undefined. */
export interface SensorState {
  value?: StateText;
  condition?: StateText;
  /** Signal strength from 0 to 5. */
  signal?: string;
  isOnline?: boolean;
  /** Time of the last report, if known. */
  lastReport?: string;
  /** In percent. */
  battery?: number;
  /** Further problems of the sensor. */
  troubles?: StateText[];
}

/** One of several things that a device monitors, with a name or a picture in front of its status. */
export interface Watched extends StateText {
  name?: string;
  picture?: string;
}

export interface SensorNumber {
  label: string;
  no?: string;
}

/** A monitored device with its sensors, in the same form for all kinds of devices. */
export interface DeviceView<T = unknown> {
  /** Id of the binding between sensor and device. */
  id: number;
  /** Id of the second binding, for devices with two sensors. */
  id2?: number;
  /** Id in the device registry. */
  deviceId: number;
  deviceType: number;
  checkPointId?: number;
  name: string;
  qrNo: string;
  picture: string;
  pointQrNo: string;
  building: string;
  floor: string;
  /** Building, floor and location as one text. */
  place: string;
  sensors: SensorNumber[];
  states: SensorState[];
  watched?: Watched[];
  /** Separator between the labels and values of ids; ":" by default. */
  colon?: string;
  /** Whether lists show the id of the check point instead of the device's own id. */
  isKnownByPoint?: boolean;
  /** Texts with the current settings of the device, for kinds that can be configured. */
  settings?: string[];
  /** Text with the normal range of the values. */
  limits?: string;
  /** Data from the backend. */
  row: T;
}

/** Status that a device reported at one time. */
export interface DeviceRecord {
  id: number;
  time: string;
  sensor?: SensorNumber;
  state: SensorState;
  /** Connection status, if `state.isOnline` does not contain it. */
  isOnline?: boolean;
  /** Whether nothing needs to be handled. */
  isNormal: boolean;
}

/** The backend sends "/" for missing texts. Returns undefined instead. */
export const knownText = (text: string | undefined): string | undefined => (text === '/' ? undefined : text || undefined);

/** Copies fields that a request must return to the backend unchanged. Missing fields stay missing, and null stays null. */
export function copyFields<T extends object, Field extends keyof T>(row: T, ...fields: Field[]): Pick<T, Field> {
  const entries = fields.filter((field) => field in row).map((field) => [field, row[field] ?? null]);
  return Object.fromEntries(entries) as Pick<T, Field>;
}

/** How good a state is, by the colour that tells it. */
export type Tone = 'normal' | 'fault' | 'info' | 'offline';

export interface StateText {
  text: string;
  tone?: Tone;
}

/** What one sensor reported; what it did not tell is missing. */
export interface SensorState {
  value?: StateText;
  condition?: StateText;
  /** 0 to 5. */
  signal?: string;
  isOnline?: boolean;
  /** When it was heard last, for services that tell this. */
  heard?: string;
  /** Percent. */
  battery?: number;
  /** What else is out of order. */
  troubles?: StateText[];
}

/** One of several things that a device watches, with a name or a picture before it. */
export interface Watched extends StateText {
  name?: string;
  picture?: string;
}

export interface SensorNumber {
  label: string;
  no?: string;
}

/** A device with its sensors as the screens show it, whatever its service calls its fields. */
export interface DeviceView<T = unknown> {
  /** The binding. */
  id: number;
  /** That of the second sensor, where a device has two. */
  id2?: number;
  /** The device in the registry. */
  deviceId: number;
  deviceType: number;
  checkPointId?: number;
  name: string;
  qrNo: string;
  picture: string;
  pointQrNo: string;
  building: string;
  floor: string;
  /** Building, floor and spot in one. */
  place: string;
  sensors: SensorNumber[];
  states: SensorState[];
  watched?: Watched[];
  /** Between the names of its IDs and the IDs, where it is another than ":". */
  colon?: string;
  /** Lists call it by the label of its check point instead of its own. */
  isKnownByPoint?: boolean;
  /** How it is set up; told where it can be changed. */
  settings?: string[];
  /** The range in which values are normal, in words. */
  limits?: string;
  /** What the service told. */
  row: T;
}

/** What a device reported at one time. */
export interface DeviceRecord {
  id: number;
  time: string;
  sensor?: SensorNumber;
  state: SensorState;
  /** Where the state does not show it. */
  isOnline?: boolean;
  /** Nothing to look into. */
  isNormal: boolean;
}

/** Texts of the backend read "/" where there is nothing. */
export const told = (text: string | undefined): string | undefined => (text === '/' ? undefined : text || undefined);

/** Fields of a row, for a request that hands them back as they came. One that came as null is there without a value. */
export function asTold<T extends object>(row: T, ...fields: (keyof T)[]): object {
  return Object.fromEntries(fields.filter((field) => field in row).map((field) => [field, row[field] ?? null]));
}

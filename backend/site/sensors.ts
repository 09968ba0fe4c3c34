/*
 * Gives each device with `iotBound` set one sensor and a generated past of events, and some also
 * an event that still lasts. The type of the device selects its list in `eventKinds`, from which
 * `addEvent` draws a kind and copies its codes, text and counter into the event. Times are counted
 * back from the backend's clock. The devices must be in the site before `addSensors` runs.
 */
import { kinds } from './catalogue';
import type { Device } from './places';
import type { Site } from './site';
import type { Row } from './table';
import { ago, day, hour, minute, timeText } from './time';

/** A sensor that reports for a device. */
export interface Sensor extends Row {
  projectId: number;
  deviceId: number;
  deviceType: number;
  sensorNo: string;
  /** 0 to 5. */
  signal: number;
  /** Hundredths of a percent. */
  electricQuantity: number;
}

/** Something that a sensor reported. It lasts until `recoverTime`. */
export interface SensorEvent extends Row {
  projectId: number;
  sensorId: number;
  deviceId: number;
  deviceType: number;
  /**
   * Codes depend on the device type: 1 is a high or low level for a water gauge but an alarm for a
   * smoke detector. For levels, `faultEventType` tells high (2) from low (3).
   */
  eventType: number;
  faultEventType: number;
  eventTypeDesc: string;
  /** The figure of the home page's card in which the event counts while it lasts. */
  counter: string;
  createTime: string;
  /**
   * '' while the event lasts; `recoverStatus` is then 0, otherwise 1.
   */
  recoverTime: string;
  recoverStatus: number;
  eventHandleTime: string;
}

type EventKind = [eventType: number, faultEventType: number, eventTypeDesc: string, counter: string];

const offline: EventKind = [4, 2, '离线', 'offLine'];
const lowPower: EventKind = [3, 2, '电量低', 'faultEvent'];
const waterLevel: EventKind[] = [[1, 2, '超高', 'alarmEvent'], [1, 3, '超低', 'alarmEvent'], offline, lowPower];

/** What each kind of device reports, the likeliest first. */
export const eventKinds: Record<number, EventKind[]> = {
  [kinds.waterGauge]: waterLevel,
  [kinds.waterTank]: waterLevel,
  [kinds.doubleWaterGauge]: waterLevel,
  [kinds.hydrant]: [[1, 3, '超低', 'alarmEvent'], offline, lowPower],
  [kinds.waterLeak]: [[5, 4, '水浸漏水', 'alarmEvent'], offline, lowPower],
  [kinds.smoke]: [
    [1, 1, '报警', 'smokeNum'],
    [21, 2, '离线', 'offLine'],
    [4, 3, '电量低', 'sensorFault'],
    [5, 4, '故障', 'sensorFault'],
  ],
  [kinds.fireAlarmHost]: [
    [7, 2, '故障', 'faultSum'],
    [2, 3, '监视', 'monitorSum'],
    [1, 1, '火警', 'fireSum'],
    [21, 4, '离线', 'offLine'],
  ],
  [kinds.earlyWarning]: [
    [1, 1, '警告', 'alarmTotal'],
    [2, 1, '行动', 'actionTotal'],
    [3, 1, '火警1', 'fireAlarm1Total'],
    [4, 1, '火警2', 'fireAlarm2Total'],
    [0, 2, '故障', 'faultTotal'],
  ],
  [kinds.fireEye]: [
    [16, 3, '遮挡', 'occlusionCount'],
    [2, 1, '烟雾', 'smokeCount'],
    [8, 1, '火焰', 'flameCount'],
    [32, 2, '故障', 'faultEventCount'],
  ],
  [kinds.electricalFire]: [
    [1, 1, '漏电流', 'leakageEventCount'],
    [2, 1, '温度', 'tempEventCount'],
    [3, 2, '故障', 'faultEventCount'],
    [4, 2, '离线', 'offLineCount'],
  ],
  [kinds.acousto]: [
    [2, 1, '报警', 'failDevice'],
    [3, 2, '离线', 'offLine'],
  ],
};

/** How likely a sensor has something to report right now; a site has hundreds of some kinds and a handful of others. */
const busy: Record<number, number> = {
  [kinds.smoke]: 0.02,
  [kinds.fireAlarmHost]: 0.5,
  [kinds.earlyWarning]: 0.6,
  [kinds.hydrant]: 0.4,
  [kinds.fireEye]: 0.3,
};

export function addSensors(site: Site): void {
  const { random } = site;
  for (const device of site.devices.all.filter(({ iotBound }) => iotBound)) {
    // The sensor number derives from the device ID, so it differs per device: 50001 gives
    // "86251850037". The charge is 38 to 100 percent, stored as 3800 to 10000.
    const sensor = site.sensors.add({
      projectId: device.projectId,
      deviceId: device.id,
      deviceType: device.deviceType,
      sensorNo: String(86_250_000_000 + device.id * 37),
      signal: random.between(2, 5),
      electricQuantity: random.between(38, 100) * 100,
    });
    // Smoke detectors get one past event in a quarter of the cases, otherwise none; other sensors
    // get 1 to 4.
    const past = device.deviceType === kinds.smoke ? Number(random.chance(0.25)) : random.between(1, 4);
    for (let count = 0; count < past; count++) addEvent(site, sensor, device, true);
    if (random.chance(busy[device.deviceType] ?? 0.1)) addEvent(site, sensor, device, false);
  }
}

function addEvent(site: Site, sensor: Sensor, device: Device, over: boolean): void {
  const { random } = site;
  // The type of a bound device needs a list in `eventKinds`, or reading `length` throws.
  const known = eventKinds[device.deviceType];
  // Taking the lower of two draws favours the front of the list: with three kinds, the chances are
  // 5, 3 and 1 in 9.
  const [eventType, faultEventType, eventTypeDesc, counter] =
    known[Math.min(random.between(0, known.length - 1), random.between(0, known.length - 1))];
  // A past event begins at least a day ago and lasts at most 20 hours, so its recovery is at least
  // 4 hours in the past.
  const begun = over ? random.between(day, 45 * day) : random.between(5 * minute, 30 * hour);
  site.sensorEvents.add({
    projectId: device.projectId,
    sensorId: sensor.id,
    deviceId: device.id,
    deviceType: device.deviceType,
    eventType,
    faultEventType,
    eventTypeDesc,
    counter,
    createTime: timeText(ago(begun)),
    recoverTime: over ? timeText(ago(begun - random.between(10 * minute, 20 * hour))) : '',
    recoverStatus: over ? 1 : 0,
    eventHandleTime: over && random.chance(0.7) ? timeText(ago(begun - random.between(5 * minute, 10 * hour))) : '',
  });
}

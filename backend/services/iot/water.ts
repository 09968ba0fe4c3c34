/*
 * Answers the requests about water gauges, immersion sensors and hydrants: lists, counts,
 * bindings, the history of limits and events. A list first collects the active events by sensor,
 * derives a status from them for filtering, and then builds rows that add the latest readings of
 * one or both ends. Binding requests pass through bindingOf, and a successful one may add an entry
 * to rangeChanges, from which the history is read. The second end of a device shares one sensor
 * record with the first, so rows give it fields with a 2 or an ID of its own.
 */
import { paged, pick, type Call, type Routes } from '../../routes';
import { kinds } from '../../site/catalogue';
import { eventKind, familyOf, type FamilyName } from '../../site/monitoring/families';
import { Readings, textOf } from '../../site/monitoring/readings';
import type { Sensor, SensorEvent } from '../../site/monitoring/records';
import { bind } from '../../site/monitoring/reports';
import { countDevices, countEvents, activeEventsBySensor, statusFrom, type Status } from '../../site/monitoring/status';
import type { Site } from '../../site/site';
import { now, timeText } from '../../site/time';
import { changeBinding, unbindSensors } from './binding';
import {
  filterValues,
  notifyLive,
  describe,
  describeEvent,
  findEvents,
  findSensors,
  resultReply,
  type EventQuery,
  type Query,
} from './query';

/**
 * Lists and event queries cover these three families together; the summaries use requestedFamily
 * to choose one.
 */
const waterFamilies: FamilyName[] = ['water-gauge', 'immersion', 'hydrant'];

/** Finds the kind of device by the device types in the request. */
function requestedFamily({ deviceType, deviceTypes }: Query): FamilyName {
  // Only the first device type counts. A missing type means the water gauge, and a type without a
  // family also ends up there.
  return familyOf(Number(filterValues(deviceType, deviceTypes)?.[0] ?? kinds.waterGauge)) ?? 'water-gauge';
}

/** Filters by status; each is a single code or a list. */
interface StateQuery extends Query {
  monitorStatuss?: number[];
  leakMonitorStatuss?: number[];
  deviceStatuss?: number[];
  electricQuantityStatus?: number;
  alarmEvents?: number[];
  impactDamages?: number[];
  faultEvents?: number[];
  /** 1 no fault, 2 fault. */
  faultStatus?: number;
}

/**
 * A sensor must pass every filter, and an empty filter passes all. Codes are compared as text, so
 * 2 and "2" are equal. The fault state is checked twice, because requests can send it as
 * faultEvents or as faultStatus.
 */
function isWanted(status: Status, body: StateQuery): boolean {
  const filters: [value: number, filter: unknown][] = [
    [status.monitorStatus, body.monitorStatuss],
    [status.leakMonitorStatus, body.leakMonitorStatuss],
    [status.deviceStatus, body.deviceStatuss],
    [status.electricQuantityStatus, body.electricQuantityStatus],
    [status.alarmEvent, body.alarmEvents],
    [status.impactDamage, body.impactDamages],
    [status.faultEvent, body.faultEvents],
    [status.faultEvent, body.faultStatus],
  ];
  return filters.every(([value, filter]) => filterValues(filter)?.includes(String(value)) ?? true);
}

const deviceFields = `id id2 deviceId checkPointId deviceTypeId deviceType deviceSysName qrNo imgUrl pointQrNo unit
  buildingNameDesc buildingFloorNameDesc pointLocation sensorNo sensorNo2 minValue maxValue minValue2 maxValue2
  presentValue presentValue2 presentValueDesc presentValue2Desc signalIntensityDesc signalIntensity2Desc
  deviceStatus deviceStatus2 electricQuantity electricQuantity2 leakMonitorStatus leakMonitorStatusDesc
  strikeMonitorStatus openCoverStatus alarmEventDesc impactDamageDesc faultEventDesc`;

const eventFields = `id deviceId waterId deviceType faultEventType faultEventTypeDesc eventType eventTypeDesc presentValueDesc
  createTime createTimeDesc recoverStatus recoverStatusDesc recoverTime eventHandleTime deviceStatus deviceSysName qrNo
  pointName pointQrNo sensorNo sensorNoDesc waterTerminalId buildingNameDesc buildingFloorNameDesc pointLocation
  pointLocationDesc`;

/**
 * The index is leakMonitorStatus, so the order must follow its codes 1 to 4.
 */
const leakTexts = ['', '正常', '漏水', '取水', '漏水传感器故障'];

/** Readings of one end of a device. Field names for the system end contain a 2. */
function terminalFields(site: Site, sensor: Sensor, unit: string, terminal: 0 | 1) {
  const readings = new Readings(site, sensor, terminal);
  const time = now();
  // If the device is offline, value and battery are those of its last report, so they stay visible
  // while the signal turns into a slash.
  const lastReport = readings.lastReport(time);
  const isOnline = lastReport === time;
  // An end without an upper limit has no measured value, only battery and signal.
  const presentValue = readings.range[1] ? readings.value(lastReport) : undefined;
  const electricQuantity = readings.battery(lastReport);
  const signal = isOnline ? String(sensor.signal) : '/';
  const deviceStatus = isOnline ? 1 : 2;
  const presentValueDesc = textOf(presentValue, unit);
  return terminal
    ? {
        presentValue2: presentValue,
        presentValue2Desc: presentValueDesc,
        deviceStatus2: deviceStatus,
        electricQuantity2: electricQuantity,
        signalIntensity2Desc: signal,
      }
    : { presentValue, presentValueDesc, deviceStatus, electricQuantity, signalIntensityDesc: signal };
}

function rowOf(site: Site, sensor: Sensor, events: SensorEvent[]) {
  const { id, deviceType, sensorNo2, minValue, maxValue, minValue2, maxValue2 } = sensor;
  const status = statusFrom(events);
  const unit = unitOf(site, sensor);
  // Takes the first active event whose kind counts towards the given counter. If there is none,
  // the row shows the text for normal.
  const findActive = (counter: string) =>
    events.map((event) => eventKind(event.family, event.faultEventType)).find(({ counters }) => counters.includes(counter));
  // The order matters: terminalFields comes after status, so the deviceStatus sent is the one from
  // the readings, not the one derived from events. The fields of the second end appear only if it
  // has a sensor number, but a double gauge gets an id2 in any case: sensor 12 has 5000012.
  return {
    ...describe(site, sensor),
    ...status,
    ...terminalFields(site, sensor, unit, 0),
    ...(sensorNo2 ? { sensorNo2, ...terminalFields(site, sensor, unit, 1) } : {}),
    id,
    id2: deviceType === kinds.doubleWaterGauge ? secondId(id) : undefined,
    unit,
    minValue,
    maxValue,
    minValue2,
    maxValue2,
    leakMonitorStatusDesc: leakTexts[status.leakMonitorStatus],
    alarmEventDesc: findActive('alarmEvent')?.name ?? '正常',
    impactDamageDesc: findActive('impactDamage')?.name ?? '正常',
    faultEventDesc: findActive('faultEvent')?.name ?? '正常',
  };
}

/** ID of the second row that a double gauge has in lists of bindings. */
const secondId = (id: number) => id + 5_000_000;

/**
 * The device must exist, but a type that is missing or has no unit gives an empty text.
 */
const unitOf = (site: Site, { deviceId }: Sensor) => site.deviceTypes.get(site.devices.get(deviceId)!.deviceTypeId)?.unit ?? '';

/**
 * These names drive the Binding type, the cleaning of requests, the check for changes and the
 * columns of the history, so a new limit belongs here first.
 */
const limits = ['minValue', 'maxValue', 'minValue2', 'maxValue2'] as const;

/** Contains all sensors and limits of a device. What is missing or an empty text is deleted. */
interface Binding extends Partial<Record<(typeof limits)[number], number | ''>> {
  id?: number;
  deviceId?: number;
  /** Only for immersion sensors, which have no limits. */
  deviceType?: number;
  sensorNo?: string;
  sensorNo2?: string;
}

function bindingOf({ sensorNo = '', ...body }: Binding) {
  // Every field gets a key, even if its value is undefined, so that applying the result can
  // overwrite an old value. With minValue 20 and maxValue "", the result has minValue 20 and
  // maxValue undefined; a limit of 0 is kept.
  const others = (['sensorNo2', ...limits] as const).map((field) => [field, body[field] === '' ? undefined : body[field]]);
  return { sensorNo, ...(Object.fromEntries(others) as Partial<Sensor>) };
}

const placeFields = 'checkPointId deviceId deviceTypeId';
/**
 * A request that names a deviceType is one for an immersion sensor, so no limits are required.
 */
const sensorFields = ({ deviceType }: Binding) => (deviceType ? 'sensorNo' : 'sensorNo minValue maxValue');

/** A double gauge can be bound with only one of its sensors. */
const fieldsToBind = (body: Binding) => `pointQrNo ${placeFields} ${body.sensorNo2 ? 'minValue2 maxValue2' : sensorFields(body)}`;

/**
 * Here an empty sensorNo2 still asks for the fields of the second end, since only undefined counts
 * as absent. In fieldsToBind, an empty one counts as absent too.
 */
const fieldsToChange = (body: Binding) =>
  `id ${placeFields} ${sensorFields(body)} ${body.sensorNo2 === undefined ? '' : 'id2 minValue2 maxValue2'}`;

function saveRangeChange({ site, user }: Call, { id, minValue, maxValue, minValue2, maxValue2 }: Sensor): void {
  const range = { minValue, maxValue, minValue2, maxValue2 };
  // Sensors without an upper limit at either end, such as immersion sensors, leave no entry in the
  // history.
  if (maxValue || maxValue2) site.rangeChanges.add({ ...range, sensorId: id, userId: user.id, createTime: timeText() });
}

/** Water services use different event codes in filters and in rows. */
const filterCodeOf = ({ family, faultEventType }: SensorEvent) => {
  // Not every kind has a separate filter code; the others are selected by the code that their rows
  // show.
  const { filterCode, code } = eventKind(family, faultEventType);
  return filterCode ?? code;
};

function eventsOf(call: Call<EventQuery & { faultStatus?: number }>): SensorEvent[] {
  const found = findEvents(call, waterFamilies, filterCodeOf);
  // Only 2 narrows the events down to those that count as faults; any other value leaves the
  // result of findEvents as it is.
  if (call.body.faultStatus !== 2) return found;
  return found.filter(({ family, faultEventType }) => eventKind(family, faultEventType).counters.includes('faultEvent'));
}

export const water: Routes = {
  '/water/device/findWaterDeviceList': (call: Call<StateQuery>) => {
    const { site, projectId, body } = call;
    // The IDs come from one table of sensors, so the maps of the three families can be merged
    // without overwriting each other.
    const active = new Map(waterFamilies.flatMap((family) => [...activeEventsBySensor(site, projectId, family)]));
    // The filter runs before paging, so that pages are cut from matching sensors only.
    const found = findSensors(call, waterFamilies, true).filter(({ id }) => isWanted(statusFrom(active.get(id) ?? []), body));
    return paged(found, body, (sensor) => pick(rowOf(site, sensor, active.get(sensor.id) ?? []), deviceFields));
  },

  '/water/device/findWaterDeviceSummaryReport': ({ site, projectId, body }: Call<Query>) => {
    const family = requestedFamily(body);
    const total = site.sensors.where({ family, projectId, bound: true }).length;
    // The map has one entry per sensor, however many events it has: with 10 sensors, 2 of them
    // with active events, 8 are normal.
    const normal = total - activeEventsBySensor(site, projectId, family).size;
    return { object: { ...countDevices(site, projectId, family), waterTotal: total, deviceTotal: total, normal } };
  },

  '/water/device/saveWaterDevice': notifyLive(fieldsToBind, (call: Call<Binding>) => {
    const { site, body } = call;
    const device = site.devices.get(body.deviceId);
    // The device can be undefined here. The next line relies on bind giving a reason in that case,
    // as it reads the device's ID without a check.
    const refused = bind(site, device, familyOf(device?.deviceType ?? 0)!, bindingOf(body));
    // Reads the sensor back because bind returns only a reason. This must come after the binding,
    // or the new limits would not be in the record.
    if (!refused) saveRangeChange(call, site.sensors.where({ deviceId: device!.id, bound: true })[0]);
    return resultReply(refused);
  }),

  '/water/device/modifyWaterDevice': notifyLive(fieldsToChange, (call: Call<Binding>) => {
    const { site, body } = call;
    // A copy, because a change made to the record in place would otherwise alter both sides of the
    // comparison below.
    const before = { ...site.sensors.get(body.id) };
    const refused = changeBinding(call, body.id, bindingOf(body));
    const after = site.sensors.get(body.id);
    // A request that changes only a sensor number adds no entry to the history.
    if (!refused && after && limits.some((limit) => before[limit] !== after[limit])) saveRangeChange(call, after);
    return resultReply(refused);
  }),

  '/water/device/delWaterDevice': unbindSensors,

  /** History of limits. For gauges, the last row is the default; hydrants get it from another request. */
  '/water/device/findWaterDeviceEditList': ({ site, body }: Call<{ id: number }>) => {
    const sensor = site.sensors.get(body.id);
    if (!sensor) return { listObj: [] };
    const unit = unitOf(site, sensor);
    // Entries are added as changes happen, so reversing puts the latest on top.
    const changes = site.rangeChanges.where({ sensorId: sensor.id }).reverse();
    const rows = changes.map((row) => ({ ...row, unit, createUserName: site.users.get(row.userId)?.userName }));
    const type = site.deviceTypes.get(site.devices.get(sensor.deviceId)!.deviceTypeId);
    // The limits of the device type serve as the starting point of the history, dated to when the
    // sensor was bound.
    const standard = { ...type, id: 0, unit, createUserName: '系统', createTime: sensor.boundTime };
    const shown = sensor.family === 'hydrant' ? rows : [...rows, standard];
    return { listObj: shown.map((row) => pick(row, `createUserName createTime unit ${limits.join(' ')}`)) };
  },

  '/water/record/findWaterDeviceEventList': (call: Call<EventQuery>) => {
    const { site, body } = call;
    return paged(eventsOf(call), body, (event) => {
      const sensor = site.sensors.get(event.sensorId)!;
      const { code } = eventKind(event.family, event.faultEventType);
      // Value and battery are read at the time the event was created and at the end that raised
      // it, not as they are now.
      const time = Date.parse(event.createTime);
      const readings = new Readings(site, sensor, event.terminal);
      const measured = readings.range[1] ? readings.value(time) : undefined;
      // Events with code 3 show the battery level in percent instead of the measured value. Code 4
      // shows neither: the row gets a slash and deviceStatus 2.
      const value = code === 3 ? textOf(readings.battery(time), '%') : textOf(measured, unitOf(site, sensor));
      // An event of the second end replaces the sensor number from describeEvent and uses the same
      // offset ID as id2 in the device list. Active events are sent with recoverStatus 0 here.
      const row = {
        ...describeEvent(site, event, 0),
        ...(event.terminal ? { sensorNo: sensor.sensorNo2, sensorNoDesc: sensor.sensorNo2 } : {}),
        waterId: event.terminal ? secondId(sensor.id) : sensor.id,
        waterTerminalId: event.terminal,
        deviceStatus: code === 4 ? 2 : 1,
        presentValueDesc: code === 4 ? '/' : value,
      };
      return pick(row, eventFields);
    });
  },

  '/water/record/findWaterDeviceEventSummaryReport': (call: Call<EventQuery>) => {
    const events = eventsOf(call);
    // The counters are those of the requested device type, or of the water gauge if none is given,
    // while waterTotal counts all events found.
    return { object: { ...countEvents(events, requestedFamily(call.body)), waterTotal: events.length } };
  },
};

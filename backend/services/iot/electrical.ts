/*
 * Answers the requests about electrical-fire monitors: totals, a filtered device list, binding and
 * unbinding, events and their handling, and hourly records. No stored measurement is read:
 * `measure` computes the values from the sensor, its limits, the time and the events at that time.
 * The device list, the event descriptions and the hourly records all go through it, so a reading
 * agrees with the events around it. Online and fault status are likewise derived from the active
 * events on each request. Requests that change data are wrapped in `notifyLive`, which also
 * receives the field list of the request.
 */
import { paged, pick, type Call, type Routes } from '../../routes';
import { eventKind } from '../../site/monitoring/families';
import { offline } from '../../site/monitoring/family';
import { noise, Readings, dailyCurve } from '../../site/monitoring/readings';
import type { Sensor, SensorEvent } from '../../site/monitoring/records';
import { bind, handle, handlingsOf, sensorIdError } from '../../site/monitoring/reports';
import { countByDay, countDevices, activeEventsBySensor } from '../../site/monitoring/status';
import type { Site } from '../../site/site';
import { dateText, day, hour, now, timeText } from '../../site/time';
import { boundSensors, changeBinding, unbindSensors } from './binding';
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

/** Simulates leakage current (mA), temperatures (℃), currents (A) and voltages (V) that match the monitor's events. */
function measure(site: Site, sensor: Sensor, time: number, readings = new Readings(site, sensor)) {
  // Only the names of the events at `time` matter below; they decide which values are lifted above
  // their limits.
  const names = readings.eventsAt(time).map(({ family, faultEventType }) => eventKind(family, faultEventType).name);
  // A limit that is missing or not a number counts as 0, so the sums below never become NaN
  // because of it.
  const limit = (name: string) => Number(sensor.settings[name]) || 0;
  // Gives `middle` when curve plus noise equals 0.5, rounded to one decimal. Each quantity has its
  // own channel (0 leakage, 1 to 4 temperature, 5 to 7 current, 8 to 10 voltage), so they do not
  // move in step. For sensor 3 and channel 2 the noise is drawn for 23.
  const around = (middle: number, swing: number, channel: number) =>
    Math.round((middle + swing * (dailyCurve(time) + noise(sensor.id * 7 + channel, time) - 0.5)) * 10) / 10;
  // During a leakage event the value is built on the sensor's own limit: with a limit of 300 and
  // curve plus noise at 0.5 it is 300 + 60 = 360. Otherwise it lies around 150, whatever the limit
  // is.
  const values: Record<string, number> = {
    leakageCurrValue: names.includes('漏电流') ? limit('leakageAlarmValue') + around(60, 30, 0) : around(150, 60, 0),
  };
  for (let channel = 1; channel <= 4; channel++) values[`tempValue${channel}`] = around(32, 7, channel);
  // Must come after the loop, because it replaces the ordinary value of channel 1. The other three
  // channels keep ordinary values, which matches the event text that names channel 1.
  if (names.includes('温度')) values['tempValue1'] = limit('tempAlarmValue1') + around(8, 4, 1);
  for (let phase = 1; phase <= 3; phase++) {
    values[`currentValue${phase}`] = around(26, 14, phase + 4);
    // The negative swing makes the voltage sag while the current rises. With curve plus noise at
    // 1, the current is 26 + 7 = 33 and the voltage 226 - 2 = 224.
    values[`voltageValue${phase}`] = around(226, -4, phase + 7);
  }
  return values;
}

/**
 * The number of an event type has to be resolved together with its family, so the comparison is
 * made on the resolved name.
 */
const isOffline = ({ family, faultEventType }: SensorEvent) => eventKind(family, faultEventType).name === offline;

/**
 * Shared by three uses: the fields listed for a binding request, the values stored as sensor
 * settings, and the limits sent back in the device list. A field added here takes part in all of
 * them.
 */
const settingFields = `brand leakageAlarmValue tempAlarmValue1 tempAlarmValue2 tempAlarmValue3 tempAlarmValue4 currentAlarmValue1
  currentAlarmValue2 currentAlarmValue3 voltageAlarmValueMin1 voltageAlarmValueMin2 voltageAlarmValueMin3 voltageAlarmValueMax1
  voltageAlarmValueMax2 voltageAlarmValueMax3`;
const deviceFields = `id projectId deviceId deviceName deviceQrNo deviceType imgUrl workStatus deviceStatus checkPointId pointQrNo sensorNo
  buildingId buildingName floorId floorName deviceLocation leakageCurrValue tempValue tempValue1 tempValue2 tempValue3 tempValue4
  currentValue1 currentValue2 currentValue3 ${settingFields}`;
const eventFields = `id eventType leakageAlarmValue tempAlarmValue description createTime recoverStatus recoverTime handleStatus
  handlerName handleTime remarks url deviceName deviceQrNo pointQrNo sensorNo buildingName floorName deviceLocation`;

interface Binding {
  /** A string if an existing binding is changed. */
  deviceId: number | string;
  sensorNo: string;
}

/**
 * The type of `deviceId` tells the two requests apart: 12 is a new binding and lists
 * `leakageCurrValue` as well, while '12' is a change and leaves it out. Converting the ID to a
 * number before this check would lose the distinction.
 */
const bindingFields = ({ deviceId }: Binding) =>
  `deviceId checkPointId sensorNo tempValue ${settingFields} ${typeof deviceId === 'string' ? '' : 'leakageCurrValue'}`;

export const electrical: Routes = {
  '/electrical/device/deviceAndEventGeneralView': (call) => ({
    ...pick(countDevices(call.site, call.projectId, 'electrical'), 'leakageEventCount tempEventCount faultEventCount'),
    deviceTotal: boundSensors(call, 'electrical').length,
  }),

  /** `workStatus`: 1 online, 2 offline. `deviceStatus`: 1 normal, 2 fault. */
  '/electrical/device/findElectricalFireDevice': (call: Call<Query & { workStatus?: number; deviceStatus?: number }>) => {
    const { site, projectId, body } = call;
    const active = activeEventsBySensor(site, projectId, 'electrical');
    // A sensor without active events is missing from the map and counts as online and normal. The
    // two values are independent: an offline event together with a leakage event gives 2 for both.
    const statusOf = ({ id }: Sensor) => {
      const events = active.get(id) ?? [];
      return { workStatus: events.some(isOffline) ? 2 : 1, deviceStatus: events.some((event) => !isOffline(event)) ? 2 : 1 };
    };
    const found = findSensors(call, ['electrical'], true).filter((sensor) => {
      const { workStatus, deviceStatus } = statusOf(sensor);
      // No filter values means that every sensor passes. The status is turned into a string
      // because the filter values are compared as strings.
      const isWanted = (filter: unknown, value: number) => filterValues(filter)?.includes(String(value)) ?? true;
      return isWanted(body.workStatus, workStatus) && isWanted(body.deviceStatus, deviceStatus);
    });
    const object = paged(found, body, (sensor) => {
      const values = measure(site, sensor, now());
      const { buildingFloorId, ...device } = describe(site, sensor);
      // The client gets the floor under the name `floorId`, and `tempValue` repeats the first
      // temperature channel.
      const own = { id: sensor.id, projectId, floorId: buildingFloorId, tempValue: values['tempValue1'] };
      // Later spreads win, so the order matters: `own` comes last to make `id` the sensor's ID,
      // and the settings take precedence over device fields of the same name.
      return pick({ ...device, ...statusOf(sensor), ...sensor.settings, ...values, ...own }, deviceFields);
    });
    return { object };
  },

  /** Returns whether a sensor ID is available. */
  '/electrical/device/findSameElectricalDevice': ({ site, body }: Call<{ sensorNo?: string }>) => ({
    object: Boolean(body.sensorNo) && !sensorIdError(site, { sensorNo: body.sensorNo }),
  }),

  /** Binds a monitor, or changes it if the device already has one. */
  '/electrical/device/saveElectricalFireDevice': notifyLive(bindingFields, (call: Call<Binding>) => {
    const { site, body } = call;
    const { deviceId, sensorNo } = body;
    // Only the listed fields become settings, so nothing else in the request body ends up in the
    // sensor.
    const settings = pick(body, settingFields);
    // Only a bound sensor of this family counts as existing. `known` is undefined if there is
    // none, and the request then becomes a new binding.
    const [known] = site.sensors.where({ deviceId, family: 'electrical', bound: true });
    if (known) return resultReply(changeBinding(call, known.id, { sensorNo, settings }));
    return resultReply(bind(site, site.devices.get(deviceId), 'electrical', { sensorNo, settings }));
  }),

  '/electrical/device/deleteElectricalDevice': unbindSensors,

  '/electrical/event/findElectricalFireEventList': (call: Call<EventQuery>) => {
    const { site, body } = call;
    // The list goes inside `object`, but the total is placed beside it in the reply.
    const { listObj, totalCount } = paged(findEvents(call, ['electrical']), body, (event) =>
      pick(describeElectricalEvent(site, event), eventFields),
    );
    return { object: { listObj }, totalCount };
  },

  '/electrical/event/findElectricalFireEventSummaryAnalysis': (call: Call<EventQuery>) => {
    // Without dates the summary covers today, and with only a start it covers that one day. The
    // second default reads the first, so their order must stay.
    const { startTime = dateText(), endTime = startTime } = call.body;
    const days = countByDay(findEvents(call, ['electrical']), 'electrical', startTime, endTime);
    return { object: { listObj: days.map(({ day: createTime, ...counts }) => ({ createTime, ...counts })) } };
  },

  '/electrical/event/modifyElectricalFireEvent': notifyLive(
    'id remarks url',
    ({ site, user, body }: Call<{ id: string; remarks: string; url: string }>) => {
      const event = site.sensorEvents.get(body.id);
      // The optional chaining lets a missing event and an event of another family end in the same
      // reply.
      if (event?.family !== 'electrical') return resultReply('事件不存在或已被删除');
      // An event can be handled only once here; a second attempt is refused before `handle` adds
      // another record.
      if (event.eventHandleTime) return resultReply('该事件已被处理，请刷新后重试');
      // The request carries no exception type, so 0 is passed in its place.
      handle(site, event, { userId: user.id, deviceFaultTypeId: 0, description: body.remarks, imgUrls: body.url });
      return {};
    },
  ),

  /** Hourly measurements of one monitor. */
  '/electrical/record/findDeviceEventRecordList': ({
    site,
    body,
  }: Call<{ deviceId?: number; startTime?: string; endTime?: string }>) => {
    const sensor = site.sensors.get(body.deviceId);
    if (!sensor) return { listObj: [] };
    const { startTime = dateText(), endTime = startTime } = body;
    // One instance serves the offline check and every measurement, so `measure` does not build a
    // new one for each hour.
    const readings = new Readings(site, sensor);
    // The end is exclusive: midnight after the last day, but no later than now, so no future hours
    // are listed.
    const end = Math.min(Date.parse(`${endTime} 00:00:00`) + day, now());
    // Limits the range to the last 92 days before the end; an earlier start is moved forward
    // rather than refused.
    const from = Math.max(Date.parse(`${startTime} 00:00:00`), end - 92 * day);
    // A started hour counts: from midnight until 10:30 is 10.5 hours, which gives 11 rows, from
    // 00:00 to 10:00. A start after the end gives 0, and unreadable dates also end in an empty
    // list, since a NaN length makes an empty array.
    const count = Math.max(0, Math.ceil((end - from) / hour));
    // Hours in which the monitor was offline are left out instead of being shown with values.
    const times = Array.from({ length: count }, (_, index) => from + index * hour).filter((time) => !readings.isOffline(time));
    return { listObj: times.map((time) => ({ createTime: timeText(new Date(time)), ...measure(site, sensor, time, readings) })) };
  },
};

/** Leakage and temperature are sent in tenths. */
function describeElectricalEvent(site: Site, event: SensorEvent) {
  // The event's sensor must still be in the store, even if it is no longer bound.
  const sensor = site.sensors.get(event.sensorId)!;
  // Measured at the time the event was created, so the same event shows the same alarm value
  // however late it is requested.
  const { leakageCurrValue, tempValue1 } = measure(site, sensor, Date.parse(event.createTime));
  const { name } = eventKind(event.family, event.faultEventType);
  // All texts are built, and the event's name selects one below; a name without an entry gives an
  // undefined description.
  const descriptions: Record<string, string> = {
    漏电流: `剩余电流${leakageCurrValue}mA，超过上限${sensor.settings['leakageAlarmValue']}mA`,
    温度: `1路温度${tempValue1}℃，超过上限${sensor.settings['tempAlarmValue1']}℃`,
    故障: '探测器互感器断线',
    离线: '探测器超过10分钟没有上报数据',
  };
  // If an event has several handlings, the last one supplies the handler, remarks and pictures.
  const handling = event.eventHandleTime ? handlingsOf(site, event).at(-1) : undefined;
  // The fields after the spread replace those of the general description. A leakage of 360.4 mA
  // appears as 360.4 in the text but as 3604 in `leakageAlarmValue`; rounding removes the
  // floating-point remainder of the multiplication.
  return {
    ...describeEvent(site, event, 2),
    leakageAlarmValue: Math.round(leakageCurrValue * 10),
    tempAlarmValue: Math.round(tempValue1 * 10),
    description: descriptions[name],
    handleStatus: handling ? 1 : 2,
    handlerName: site.users.get(handling?.userId)?.userName ?? '',
    handleTime: event.eventHandleTime,
    remarks: handling?.description ?? '',
    url: handling?.imgUrls ?? '',
  };
}

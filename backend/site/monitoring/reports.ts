import { addAlarmMessages } from '../messages';
import type { Device } from '../places';
import type { Site } from '../site';
import { timeText } from '../time';
import { eventKind, type FamilyName } from './families';
import type { Handling, Sensor, SensorEvent } from './records';

/** An event that begins now and is still active. */
export function newEvent(sensor: Sensor, faultEventType: number): Omit<SensorEvent, 'id'> {
  const { id: sensorId, projectId, deviceId, deviceType, family } = sensor;
  const recovery = { recoverTime: '', recoverStatus: 0, eventHandleTime: '', exceptionTypeId: 0 };
  return { projectId, sensorId, deviceId, deviceType, family, faultEventType, terminal: 0, createTime: timeText(), ...recovery };
}

/** Creates an event, sends messages about it and turns on linked acousto-optic alarms. */
export function reportEvent(site: Site, sensor: Sensor, faultEventType: number, more: Partial<SensorEvent> = {}): SensorEvent {
  const event = site.sensorEvents.add({ ...newEvent(sensor, faultEventType), ...more });
  addAlarmMessages(site, event);
  if (eventKind(sensor.family, faultEventType).level < 3) soundAlarms(site, sensor.deviceId);
  return event;
}

function soundAlarms(site: Site, deviceId: number): void {
  for (const { alarmId } of site.links.where({ deviceId })) {
    const alarm = site.sensors.get(alarmId);
    if (alarm?.bound && !activeEvents(site, alarm).length) reportEvent(site, alarm, 1);
  }
}

export function activeEvents(site: Site, { id }: Sensor): SensorEvent[] {
  return site.sensorEvents.where({ sensorId: id }).filter(({ recoverStatus }) => !recoverStatus);
}

export function recover(site: Site, events: SensorEvent[]): void {
  for (const { id } of events) site.sensorEvents.change(id, { recoverStatus: 1, recoverTime: timeText() });
}

/** All handlings of an event, oldest first. For initial data, they are generated on first use. */
export function handlingsOf(site: Site, { id: eventId, projectId, eventHandleTime, exceptionTypeId }: SensorEvent): Handling[] {
  const known = site.handlings.where({ eventId });
  if (known.length || !eventHandleTime) return known;
  const staff = site.members.where({ projectId });
  const { userId } = staff[eventId % staff.length];
  const handling = { eventId, userId, createTime: eventHandleTime, deviceFaultTypeId: exceptionTypeId };
  return [site.handlings.add({ ...handling, description: '已到现场核实并处理。', imgUrls: '' })];
}

export function handle(site: Site, event: SensorEvent, handling: Omit<Handling, 'id' | 'eventId' | 'createTime'>): void {
  handlingsOf(site, event);
  const createTime = timeText();
  site.handlings.add({ ...handling, eventId: event.id, createTime });
  site.sensorEvents.change(event.id, { eventHandleTime: createTime, exceptionTypeId: handling.deviceFaultTypeId });
}

type Binding = Pick<Sensor, 'sensorNo'> & Partial<Sensor>;

/** Binds a sensor to a device. Returns an error message if that is not possible. */
export function bind(site: Site, device: Device | undefined, family: FamilyName, binding: Binding): string | undefined {
  if (!device) return '设备不存在或已被删除';
  if (device.iotBound) return '该设备已绑定传感器，请刷新后重试';
  const taken = sensorIdError(site, binding);
  if (taken) return taken;
  const sensor = site.sensors.add({
    projectId: device.projectId,
    deviceId: device.id,
    deviceType: device.deviceType,
    family,
    bound: true,
    signal: 4,
    boundTime: timeText(),
    settings: {},
    ...binding,
  });
  site.devices.change(device.id, { iotBound: true });
  return sensor && undefined;
}

/** Returns an error message if another sensor already has the same ID. */
export function sensorIdError(site: Site, { id, sensorNo, sensorNo2 }: Partial<Sensor>): string | undefined {
  const wanted = [sensorNo, sensorNo2].filter(Boolean);
  if (sensorNo && sensorNo === sensorNo2) return '两个传感器ID不能相同';
  const taken = site.sensors.all.some(
    (other) => other.bound && other.id !== id && (wanted.includes(other.sensorNo) || wanted.includes(other.sensorNo2)),
  );
  return taken ? '传感器ID已被绑定' : undefined;
}

/** Unbinds sensors and ends their active events. */
export function unbind(site: Site, sensors: Sensor[]): void {
  for (const sensor of sensors) {
    recover(site, activeEvents(site, sensor));
    site.sensors.change(sensor.id, { bound: false });
    site.devices.change(sensor.deviceId, { iotBound: false });
    site.links.remove(
      [...site.links.where({ alarmId: sensor.id }), ...site.links.where({ deviceId: sensor.deviceId })].map(({ id }) => id),
    );
  }
}

/** Removes a device with its sensors, and with the events that it has reported. */
export function removeDevice(site: Site, id: unknown): void {
  if (!site.devices.get(id)) return;
  const sensors = site.sensors.where({ deviceId: id });
  unbind(site, sensors);
  const events = [...site.sensorEvents.where({ deviceId: id }), ...site.sensorEvents.where({ sourceId: id })];
  site.sensorEvents.remove(events.map((event) => event.id));
  site.sensors.remove(sensors.map((sensor) => sensor.id));
  site.devices.remove([id]);
}

/** Detectors and manual call points in the building of a fire alarm host. */
export function detectorsOf(site: Site, hostId: number): Device[] {
  const { buildingId, projectId } = site.devices.get(hostId)!;
  const names = site.deviceTypes.all
    .map(({ deviceName }) => deviceName)
    .filter((name) => /^(点型.*探测器|手动火灾报警按钮)$/.test(name));
  return site.devices.where({ buildingId, projectId, deviceName: names });
}

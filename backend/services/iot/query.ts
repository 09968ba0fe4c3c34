import { includesText, needs, type Call, type Handler, type Paging, type Reply } from '../../routes';
import { eventKind, type FamilyName } from '../../site/monitoring/families';
import { isReading, readingTime } from '../../site/monitoring/readings';
import type { Sensor, SensorEvent } from '../../site/monitoring/records';
import type { Site } from '../../site/site';
import { timeText } from '../../site/time';

type Some = unknown[] | number | string;

/** Filter for sensors and events. The services use different names for the same field. */
export interface Query extends Paging {
  id?: number;
  deviceId?: number;
  deviceType?: number;
  deviceTypes?: number[];
  deviceTypeId?: number;
  buildingId?: number;
  buildingFloorId?: number;
  buildingFloorIds?: number[];
  checkPointId?: number;
  pointName?: string;
  checkPointName?: string;
  pointQrNo?: string;
  checkPointQrNo?: string;
  sensorNo?: string;
  sensorId?: string;
  deviceSysName?: string;
}

export interface EventQuery extends Query {
  /** ID of an event. The ID of a reading selects the events that were active at that time. */
  recordId?: number;
  /** `createTime` or `startTime` is the first day, `endTime` the last. */
  createTime?: string;
  startTime?: string;
  endTime?: string;
  eventType?: Some;
  eventTypes?: Some;
  eventTypeArr?: Some;
  eventTypeArray?: Some;
  leakMonitorStatuss?: Some;
  /** 1 recovered. Events that are still active have 0 or 2, depending on the service. */
  recoverStatus?: Some;
  recoverStatuss?: Some;
  recoverStatusArray?: Some;
  /** 1 handled, 2 not handled. */
  handleStatus?: Some;
  handleStatuss?: Some;
}

/** Values of a filter that can be a single value or a list. Returns undefined if the filter is empty. */
export function filterValues(...filters: unknown[]): string[] | undefined {
  const values = filters.flat().filter((value) => value !== undefined && value !== null && value !== '' && value !== -1);
  return values.length ? values.map(String) : undefined;
}

const matchesFilter = (filter: string[] | undefined, value: unknown) => !filter || filter.includes(String(value));

/** Sensors that match the query. Without `bound`, includes sensors that were unbound. */
export function findSensors({ site, projectId, body }: Call<Query>, family: FamilyName[], bound?: boolean): Sensor[] {
  const devices = site.devices.where({
    id: body.deviceId,
    checkPointId: body.checkPointId,
    projectId,
    buildingId: body.buildingId,
    buildingFloorId: filterValues(body.buildingFloorId, body.buildingFloorIds),
    deviceTypeId: body.deviceTypeId,
    deviceType: filterValues(body.deviceType, body.deviceTypes),
  });
  const ids = new Set(devices.map(({ id }) => id));
  const found = site.sensors.where({ family, projectId, bound }).filter(({ deviceId }) => ids.has(deviceId));
  return found.filter((sensor) => matchesSearch(site, sensor, body));
}

function matchesSearch(site: Site, sensor: Sensor, body: Query): boolean {
  const { pointName = body.checkPointName, pointQrNo = body.checkPointQrNo, sensorNo = body.sensorId, deviceSysName } = body;
  if (!pointName && !pointQrNo && !sensorNo && !deviceSysName) return true;
  const device = site.devices.get(sensor.deviceId)!;
  const point = site.checkPoints.get(device.checkPointId)!;
  return (
    (!pointName || point.pointName === pointName) &&
    includesText(point.qrNo, pointQrNo) &&
    includesText(`${sensor.sensorNo} ${sensor.sensorNo2 ?? ''}`, sensorNo) &&
    includesText(device.deviceName, deviceSysName)
  );
}

const deviceFilters = /^(device|building|checkPoint|point|sensor)/;

/** Events that match the query, newest first. `codeOf` returns the code with which the query selects an event. */
export function findEvents(
  call: Call<EventQuery>,
  family: FamilyName[],
  codeOf = (event: SensorEvent) => eventKind(event.family, event.faultEventType).code,
): SensorEvent[] {
  const { site, projectId, body } = call;
  const { recordId, startTime, createTime: from = startTime, endTime: to } = body;
  const types = filterValues(body.eventType, body.eventTypes, body.eventTypeArr, body.eventTypeArray, body.leakMonitorStatuss);
  const recovered = filterValues(body.recoverStatus, body.recoverStatuss, body.recoverStatusArray);
  const handled = filterValues(body.handleStatus, body.handleStatuss);
  const hasDeviceFilter = Object.entries(body).some(([field, value]) => deviceFilters.test(field) && filterValues(value));
  const sensors = hasDeviceFilter && new Set(findSensors(call, family).map(({ id }) => id));
  // The field for the ID of a sensor has a different name in each service, such as `smokeDeviceId`.
  const named = filterValues(Object.entries(body).flatMap(([field, value]) => (field.endsWith('DeviceId') ? [value] : [])));
  const id = body.id ?? (isReading(recordId) ? undefined : recordId);
  const events = site.sensorEvents
    .where({ id, sensorId: named, family, projectId })
    .filter(
      (event) =>
        (!sensors || sensors.has(event.sensorId)) &&
        (!from || event.createTime.slice(0, 10) >= from) &&
        (!to || event.createTime.slice(0, 10) <= to) &&
        matchesFilter(types, codeOf(event)) &&
        (!recovered || recovered.includes('1') === (event.recoverStatus === 1) || recovered.length > 1) &&
        matchesFilter(handled, event.eventHandleTime ? 1 : 2),
    );
  return (isReading(recordId) ? events.filter((event) => isActiveAt(event, recordId)) : events).reverse();
}

function isActiveAt(event: SensorEvent, reading: number): boolean {
  const { sensorId, terminal, time } = readingTime(reading);
  const at = timeText(time);
  return (
    event.sensorId === sensorId &&
    event.terminal === terminal &&
    event.createTime <= at &&
    (!event.recoverTime || event.recoverTime > at)
  );
}

/** Device and location fields of a sensor, under all names that the services use. */
export function describe(site: Site, { deviceId, deviceType, sensorNo }: Sensor) {
  const device = site.devices.get(deviceId)!;
  const place = site.placeOf(device);
  const pointLocation = device.spot ?? place.pointLocation;
  return {
    ...place,
    deviceId,
    deviceType,
    deviceTypeId: device.deviceTypeId,
    deviceName: device.deviceName,
    deviceSysName: device.deviceName,
    qrNo: device.qrNo,
    deviceQrNo: device.qrNo,
    imgUrl: device.imgUrl,
    buildingId: device.buildingId,
    buildingFloorId: device.buildingFloorId,
    pointLocation,
    pointLocationDesc: place.buildingName + place.floorName + pointLocation,
    deviceLocation: pointLocation,
    checkPointQrNo: place.pointQrNo,
    sensorNo,
    sensorNoDesc: sensorNo,
  };
}

/** Common fields of an event. `open` is the service's `recoverStatus` for active events. */
export function describeEvent(site: Site, event: SensorEvent, open: 0 | 2) {
  const { id, faultEventType, createTime, recoverTime, recoverStatus, eventHandleTime, family } = event;
  const { name, code } = eventKind(family, faultEventType);
  return {
    ...describe(site, site.sensors.get(event.sensorId)!),
    id,
    faultEventType,
    faultEventTypeDesc: name,
    eventType: code,
    eventTypeDesc: name,
    createTime,
    createTimeDesc: createTime,
    recoverTime,
    recoverStatus: recoverStatus || open,
    recoverStatusDesc: recoverStatus ? '已恢复' : '未恢复',
    eventHandleTime,
    confirm: eventHandleTime ? 2 : 1,
  };
}

/** Wraps a route that changes data, so that open live screens reload. For `fields`, see `needs`. */
export const notifyLive = <Body>(fields: string | ((body: Body) => string), handler: Handler<Call<Body>>) =>
  needs(fields, async (call: Call<Body>) => {
    const reply = await handler(call);
    if (!reply.status) call.live.announceChange();
    return reply;
  });

/** Returns an error reply if there is a reason, otherwise a successful reply. */
export const resultReply = (reason: string | undefined): Reply => (reason ? { status: 500, msg: reason } : {});

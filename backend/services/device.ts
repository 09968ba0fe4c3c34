/*
 * Serves the lists used to bind devices to sensors and to link them to alarms, plus lookups for
 * types, faults, check items and scanned codes. The place lists share one device query; its rows
 * are described with place names or reduced to their check points or types, and then paged and cut
 * to named fields. In the lists of unbound points and devices, the device type asked for decides
 * which extra fields are returned.
 */
import { page, paged, pick, type Call, type Paging, type Reply, type Routes } from '../routes';
import { activeEvents } from '../site/monitoring/reports';
import type { CheckPoint, Device } from '../site/places';
import type { Site } from '../site/site';

/** Filter for check points and devices. */
interface PlaceQuery extends Paging {
  buildingId?: number;
  buildingFloorId?: number;
  checkPointId?: number;
  pointName?: string;
  deviceTypeId?: number;
  deviceType?: number;
  deviceTypes?: number[];
  /** ID of a sensor that is bound to the device. */
  iotId?: number;
}

/** Monitored devices that match the query. `iotBound` selects those with or without a sensor. */
function findMonitoredDevices({ site, projectId, body }: Call<PlaceQuery>, iotBound?: boolean): Device[] {
  const { buildingId, buildingFloorId, checkPointId, deviceTypeId, deviceType, deviceTypes, iotId, pointName } = body;
  // A query by sensor becomes one by the ID of its device.
  const id = iotId && site.sensors.get(iotId)?.deviceId;
  // A single type wins over the list, and 0 counts as not given. Type 1 is excluded below,
  // whatever is asked for.
  const kind = deviceType || deviceTypes;
  return site.devices
    .where({
      projectId: projectId || undefined,
      id,
      buildingId,
      buildingFloorId,
      checkPointId,
      deviceTypeId,
      deviceType: kind,
      iotBound,
    })
    .filter((device) => device.deviceType !== 1 && (!pointName || site.placeOf(device).pointName === pointName));
}

/**
 * Goes from devices to their points, so a point without a matching device is absent and one with
 * three matching devices appears once.
 */
function pointsOf(site: Site, devices: Device[]): CheckPoint[] {
  const ids = new Set(devices.map(({ checkPointId }) => checkPointId));
  return [...ids].map((id) => site.checkPoints.get(id)!);
}

const listed = (rows: object[], fields: string, paging: Paging) => paged(rows, paging, (row) => pick(row, fields));

const floorIds = 'buildingId buildingFloorId';
const floorFields = `${floorIds} buildingName buildingFloorName`;
/** Fields that are only in the lists for binding some kinds of devices, by `deviceType`. */
const morePointFields: Record<number, string> = { 6: floorFields, 20: `${floorFields} pointLocation` };
/**
 * Keyed by device type like `morePointFields`. Types that are not listed get just the base fields.
 */
const moreDeviceFields: Record<number, string> = {
  2: 'deviceType',
  8: `deviceTypeId ${floorIds}`,
  19: `deviceTypeId ${floorIds}`,
};
/**
 * For a list the first entry decides: `deviceTypes` [8, 2] is treated as 8. The result is
 * undefined if neither is given, and the lookups then find no extra fields.
 */
const kindOf = ({ deviceType, deviceTypes = [] }: PlaceQuery) => deviceType ?? deviceTypes[0];

const points = (iotBound: boolean) => (call: Call<PlaceQuery>) => {
  const { site, body } = call;
  const found = pointsOf(site, findMonitoredDevices(call, iotBound)).map((point) => ({ ...point, ...site.placeOf(point) }));
  // Bound points get no extra fields. The final fallback keeps the words false and undefined out
  // of the field list.
  return listed(found, `id qrNo pointName ${(!iotBound && morePointFields[kindOf(body)]) || ''}`, body);
};

const boundDevices = (call: Call<PlaceQuery>) => listed(findMonitoredDevices(call, true), 'id qrNo', call.body);

/** A device with the names of its building, floor and check point. */
export const describeDevice = (site: Site, device: Device) => {
  // The device's own `spot` takes precedence over the location of its check point.
  const { pointLocation, ...place } = site.placeOf(device);
  return { ...device, ...place, pointLocation: device.spot ?? pointLocation, deviceSysName: device.deviceName };
};

const freeDevices = (call: Call<PlaceQuery>) => {
  const found = findMonitoredDevices(call, false).map((row) => describeDevice(call.site, row));
  const more = moreDeviceFields[kindOf(call.body)] ?? '';
  return listed(found, `id qrNo buildingName buildingFloorName pointLocation ${more}`, call.body);
};

/**
 * Devices that can trigger an acousto-optic alarm. There can be thousands, so the reply contains only what the app
 * shows.
 */
export function findLinkableDevices(call: Call<PlaceQuery>): Reply {
  const { site } = call;
  const rows = findMonitoredDevices(call, true).map((device) => {
    const { id, deviceName, qrNo, imgUrl, deviceType, buildingId, buildingFloorId } = device;
    const { buildingName, floorName, buildingFloorName, pointLocation, pointQrNo } = describeDevice(site, device);
    // Relies on `iotBound` devices having a bound sensor; without one, reading `sensorNo` would
    // throw. An active event of this sensor turns `iotStatus` from 1 to 2.
    const [sensor] = site.sensors.where({ deviceId: id, bound: true });
    return {
      ...{ id, deviceName, qrNo, imgUrl, deviceType, pointQrNo },
      ...{ buildingId, buildingName, buildingFloorId, floorName, buildingFloorName, pointLocation },
      sensorNo: sensor.sensorNo,
      iotStatus: activeEvents(site, sensor).length ? 2 : 1,
    };
  });
  return paged(rows, call.body);
}

export const device: Routes = {
  '/check/point/findBuildingFloorBoundIot': (call: Call<PlaceQuery>) => {
    const { site, body } = call;
    // The floor filter is cleared so that devices on the building's other floors count too;
    // otherwise just the requested floor could be marked.
    const withDevices = new Set(
      findMonitoredDevices({ ...call, body: { ...body, buildingFloorId: undefined } }).map(
        ({ buildingFloorId }) => buildingFloorId,
      ),
    );
    const floors = site.floors.where({ projectId: call.projectId, buildingId: body.buildingId });
    return { object: floors.map(({ id, floorName }) => ({ id, floorName, iotStatus: withDevices.has(id) })) };
  },

  '/check/point/findCheckPointBoundIot': points(true),
  '/check/point/findCheckPointNotBoundIot': points(false),
  '/device/findDeviceListBoundIot': boundDevices,
  '/device/findDeviceListNotBoundIot': freeDevices,

  '/device/type/findDeviceTypeListByCheckPoint': (call: Call<PlaceQuery>) => {
    const { site, body } = call;
    // A query with nothing but paging fields and `projectId` lists the types that have a parent. A
    // further field, such as `buildingId`, switches to the types of the matching devices.
    const narrowed = Object.keys(body).some((field) => !field.startsWith('page') && field !== 'projectId');
    const types = new Set(findMonitoredDevices(call).map(({ deviceTypeId }) => deviceTypeId));
    const found = site.deviceTypes.all.filter(({ id, parentId }) => (narrowed ? types.has(id) : parentId > 0));
    return listed(found, 'id deviceSysName deviceType minValue maxValue minValue2 maxValue2 unit', body);
  },

  '/device/type/findDeviceTypeListByCheckPointBind': (call: Call<PlaceQuery>) => {
    // The set keeps a type shared by several devices from being listed twice.
    const types = new Set(findMonitoredDevices(call, true).map(({ deviceTypeId }) => deviceTypeId));
    const found = [...types].map((id) => call.site.deviceTypes.get(id)!);
    return listed(found, 'id deviceSysName', call.body);
  },

  '/fault/type/findDeviceFaultTypeList': ({ site, body }: Call<{ deviceTypeId?: number }>) => ({
    listObj: site.faultTypes.where({ deviceTypeId: body.deviceTypeId }).map((type) => pick(type, 'id faultType deviceTypeId')),
  }),

  '/check/item/findCheckItemList': ({ site, body }: Call<Paging & { deviceTypeId?: number }>) => {
    const fields = 'id deviceTypeId periodType checkAction checkName checkType checkSpecification minValue maxValue unit';
    const items = site.checkItems.where({ deviceTypeId: body.deviceTypeId });
    return { listObj: page(items, body).map((item) => pick(item, fields)) };
  },

  /** Looks up a scanned code. `type` is 1 for a check point and 0 for a device; unknown codes get an empty reply. */
  '/qrcode': ({ site, tail: qrNo }) => {
    // Labels come first, so a code found on both a label and a check point is answered with the
    // label.
    const [point] = [...site.labels.where({ qrNo }), ...site.checkPoints.where({ qrNo })];
    const [found] = site.devices.where({ qrNo });
    const fields = 'id qrNo buildingId num projectId';
    if (point) return { obj: { type: 1 }, object: pick(point, fields) };
    // For a device, `id` is the ID of its check point, while the other fields stay those of the
    // device.
    return found ? { obj: { type: 0 }, object: pick({ ...found, id: found.checkPointId }, fields) } : {};
  },
};

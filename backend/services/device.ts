import { paged, type Call, type Paging, type Routes } from '../routes';
import type { CheckPoint, Device } from '../site/places';
import type { Site } from '../site/site';

/** What narrows check points and devices down: a place, a type, and the kinds of monitored device. */
interface PlaceQuery extends Paging {
  buildingId?: number;
  buildingFloorId?: number;
  checkPointId?: number;
  pointName?: string;
  deviceTypeId?: number;
  deviceType?: number;
  deviceTypes?: number[];
  /** A device that is named by its sensor. */
  iotId?: number;
}

/** Devices that can have a sensor, with one or without as `iotBound` says. */
function monitored({ site, projectId, body }: Call<PlaceQuery>, iotBound?: boolean): Device[] {
  const { buildingId, buildingFloorId, checkPointId, deviceTypeId, deviceType, deviceTypes, iotId, pointName } = body;
  const id = iotId && site.sensors.get(iotId)?.deviceId;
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

function pointsOf(site: Site, devices: Device[]): CheckPoint[] {
  const ids = new Set(devices.map(({ checkPointId }) => checkPointId));
  return [...ids].map((id) => site.checkPoints.get(id)!);
}

const points = (iotBound: boolean) => (call: Call<PlaceQuery>) => {
  const { site, body } = call;
  const found = pointsOf(site, monitored(call, iotBound)).map((point) => ({ ...point, ...site.placeOf(point) }));
  return paged(found, body);
};

const devices = (iotBound: boolean) => (call: Call<PlaceQuery>) => {
  const { site, body } = call;
  const found = monitored(call, iotBound).map((device) => ({
    ...device,
    ...site.placeOf(device),
    deviceSysName: device.deviceName,
  }));
  return paged(found, body);
};

export const device: Routes = {
  '/check/point/findBuildingFloorBoundIot': (call: Call<PlaceQuery>) => {
    const { site, body } = call;
    const withSensors = new Set(
      monitored({ ...call, body: { ...body, buildingFloorId: undefined } }, true).map(({ buildingFloorId }) => buildingFloorId),
    );
    const floors = site.floors.where({ projectId: call.projectId, buildingId: body.buildingId });
    return { object: floors.map((floor) => ({ ...floor, iotStatus: withSensors.has(floor.id) })) };
  },

  '/check/point/findCheckPointBoundIot': points(true),
  '/check/point/findCheckPointNotBoundIot': points(false),
  '/device/findDeviceListBoundIot': devices(true),
  '/device/findDeviceListNotBoundIot': devices(false),

  '/device/type/findDeviceTypeListByCheckPoint': (call: Call<PlaceQuery>) => {
    const { site, body } = call;
    const narrowed = Object.keys(body).some((field) => !field.startsWith('page') && field !== 'projectId');
    const types = new Set(monitored(call).map(({ deviceTypeId }) => deviceTypeId));
    return paged(
      site.deviceTypes.all.filter(({ id, parentId }) => (narrowed ? types.has(id) : parentId > 0)),
      body,
    );
  },

  '/device/type/findDeviceTypeListByCheckPointBind': (call: Call<PlaceQuery>) => {
    const types = new Set(monitored(call, true).map(({ deviceTypeId }) => deviceTypeId));
    return paged(
      [...types].map((id) => call.site.deviceTypes.get(id)),
      call.body,
    );
  },

  '/fault/type/findDeviceFaultTypeList': ({ site, body }: Call<{ deviceTypeId?: number }>) => ({
    listObj: site.faultTypes.where({ deviceTypeId: body.deviceTypeId }),
  }),

  '/check/item/findCheckItemList': ({ site, body }: Call<Paging & { deviceTypeId?: number }>) =>
    paged(site.checkItems.where({ deviceTypeId: body.deviceTypeId }), body),

  /** A code on a label: of a check point (`type` 1), of a device (0), or of nothing known. */
  '/qrcode': ({ site, tail: qrNo }) => {
    const [label] = site.labels.where({ qrNo });
    const [point] = site.checkPoints.where({ qrNo });
    const [found] = site.devices.where({ qrNo });
    if (label ?? point) return { obj: { type: 1 }, object: label ?? point };
    return found ? { obj: { type: 0 }, object: { ...found, id: found.checkPointId } } : {};
  },
};

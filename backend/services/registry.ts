/*
 * Keeps the register of check points, their devices and free labels. Searches for points and for
 * devices apply the same place filter, and lists, totals and per-building reports are all built on
 * these two searches. A label is either free, as a row in `labels`, or used by a check point, and
 * saving a point moves it between these states. Devices carry copies of their point's building and
 * floor, while a point's status is derived from its devices, so saving either one also updates the
 * other.
 */
import { inRows, includesText, needs, page, paged, pick, type Call, type Paging, type Reply, type Routes } from '../routes';
import { removeDevice } from '../site/monitoring/reports';
import type { CheckPoint, Device } from '../site/places';
import type { Site } from '../site/site';
import { timeText } from '../site/time';
import { findLinkableDevices, describeDevice } from './device';

/**
 * One query serves both searches, but `qrNo` and `deviceStatus` refer to the check point in
 * `findPoints` and to the device in `findDevices`.
 */
interface Query extends Paging {
  buildingId?: number;
  buildingFloorId?: number;
  buildingFloorIds?: number[];
  deviceTypeIds?: number[];
  deviceStatus?: number;
  checkPointId?: number;
  pointName?: string;
  deviceName?: string;
  qrNo?: string;
  qrNoOrName?: string;
}

/** A device from the edit form. New devices have no ID. */
type DeviceCard = Partial<Omit<Device, 'id'>> & { id?: number | ''; status?: number };

/**
 * The presence of `card` tells the full edit form from a mere change of location.
 */
type SentPoint = Partial<CheckPoint> & { card?: DeviceCard[] };

/**
 * Value of `status` by which the form marks a device for removal.
 */
const deleted = 99;

/** Registry lists reply with status 220 if there are no rows. */
function listReply<T>(rows: T[], query: Paging, describe: (row: T) => object): Reply {
  // Tests the requested page, not the whole result, so a page past the end also gets status 220.
  return page(rows, query).length ? paged(rows, query, describe) : { status: 220, msg: '暂无数据' };
}

/**
 * A non-empty list of floors takes precedence over the single floor. Fields that weren't sent stay
 * undefined and don't restrict the search.
 */
const placeIn = ({ projectId, body }: Call<Query>) => ({
  projectId,
  buildingId: body.buildingId,
  buildingFloorId: body.buildingFloorIds?.length ? body.buildingFloorIds : body.buildingFloorId,
  deviceStatus: body.deviceStatus,
});

function findPoints(call: Call<Query>): CheckPoint[] {
  const { site, body } = call;
  const { deviceTypeIds, pointName, qrNo, qrNoOrName } = body;
  // Check points don't store device types, so they are found through their devices. Undefined
  // means no restriction, whereas an empty Set means that no check point qualifies.
  const withType = deviceTypeIds?.length
    ? new Set(site.devices.where({ projectId: call.projectId, deviceTypeId: deviceTypeIds }).map((device) => device.checkPointId))
    : undefined;
  return site.checkPoints
    .where(placeIn(call))
    .filter(
      (point) =>
        (!withType || withType.has(point.id)) &&
        includesText(point.pointName, pointName) &&
        includesText(point.qrNo, qrNo) &&
        (includesText(point.pointName, qrNoOrName) || includesText(point.qrNo, qrNoOrName)),
    );
}

function findDevices(call: Call<Query>): Device[] {
  const { checkPointId, deviceTypeIds: deviceTypeId, deviceName, qrNo } = call.body;
  return call.site.devices
    .where({ checkPointId, ...placeIn(call), deviceTypeId })
    .filter((device) => includesText(device.deviceName, deviceName) && includesText(device.qrNo, qrNo));
}

function count(points: CheckPoint[], devices: Device[]) {
  // Only status 2 is faulty and everything else counts as normal: 3 faulty of 10 points leave 7
  // normal.
  const faulty = (rows: { deviceStatus: number }[]) => rows.filter(({ deviceStatus }) => deviceStatus === 2).length;
  const [pointExceptionNum, deviceExceptionNum] = [faulty(points), faulty(devices)];
  return {
    pointTotalNum: points.length,
    pointNormalNum: points.length - pointExceptionNum,
    pointExceptionNum,
    deviceTotalNum: devices.length,
    deviceNormalNum: devices.length - deviceExceptionNum,
    deviceExceptionNum,
  };
}

/** Returns why a check point can't use a label, or ''. */
function labelError(site: Site, projectId: number, { id, qrNo }: Partial<CheckPoint>): string {
  if (!qrNo) return '';
  // The ID is converted because the form may send it as text, and a strict comparison with text
  // would make a point conflict with itself.
  if (site.checkPoints.where({ qrNo }).some((point) => point.id !== Number(id))) return '该二维码已被其他巡查点使用';
  // A label in use has no row in `labels`, so a point that keeps its own label passes.
  return site.labels.where({ qrNo }).some((label) => label.projectId !== projectId) ? '该二维码不属于本项目' : '';
}

/** Changes a check point and moves its devices with it. If it gets another label, the previous one becomes free. */
function movePoint(site: Site, former: CheckPoint, changes: Partial<CheckPoint>): void {
  // Read before the change, because the former label is needed after it.
  const { qrNo, projectId } = former;
  const { buildingId, buildingFloorId } = site.checkPoints.change(former.id, changes)!;
  // If a point goes from label A to B, A is returned to the free labels here, and the calling
  // route then takes B out of them.
  if (changes.qrNo && changes.qrNo !== qrNo) site.labels.add({ projectId, qrNo });
  // Devices hold their own copy of the place. Without this step, searches by building or floor
  // would still find them at the old one.
  for (const { id } of site.devices.where({ checkPointId: former.id })) {
    site.devices.change(id, { buildingId, buildingFloorId });
  }
}

function addPoint(site: Site, id: number, projectId: number, values: Partial<CheckPoint>): void {
  const now = timeText();
  const empty = { pointName: '', pointLocation: '', qrNo: '', manageRegion: '', imgUrl: '', buildingId: 0, buildingFloorId: 0 };
  const place = { orgId: 0, lng: 0, lat: 0, baiduLng: 0, baiduLat: 0 };
  // Sent values override the defaults, but `id` and `projectId` come last, so the request can't
  // replace them. The new point takes over the ID of the label.
  site.checkPoints.add({ ...empty, ...place, deviceStatus: 1, createTime: now, lastModifyTime: now, ...values, id, projectId });
}

function saveDevice(site: Site, { id, status, ...card }: DeviceCard): void {
  const lastModifyTime = timeText();
  // Removal is tested first, since a device marked for it usually has an ID as well. An ID of ''
  // counts as none and leads to a new device.
  if (status === deleted) removeDevice(site, id);
  else if (id) site.devices.change(id, { ...card, lastModifyTime });
  else addDevice(site, { ...card, lastModifyTime });
}

function addDevice(site: Site, card: Partial<Omit<Device, 'id'>> & { lastModifyTime: string }): void {
  const point = site.checkPoints.get(card.checkPointId);
  // A device can't exist without a check point, so such a card is skipped silently.
  if (!point) return;
  const { projectId, buildingId, buildingFloorId } = point;
  const type = site.deviceTypes.get(card.deviceTypeId);
  // Undefined for an unknown type. Type names can contain characters that aren't allowed in a URL,
  // hence the encoding.
  const picture = type && `{files}/device/${encodeURIComponent(type.deviceName)}.svg`;
  // Values after the card win: place and project are copied from the check point, the QR number is
  // newly assigned, and the device starts as normal and unbound. A picture in the card is
  // preferred to the one of the type.
  site.devices.add({
    ...(card as Omit<Device, 'id'>),
    ...{ projectId, buildingId, buildingFloorId, checkPointId: point.id },
    deviceType: type?.deviceType ?? 1,
    qrNo: site.nextQrNo(),
    imgUrl: card.imgUrl || (picture ?? ''),
    deviceStatus: 1,
    iotBound: false,
    createTime: card.lastModifyTime,
  });
}

const listedPlace = 'buildingName buildingFloorName pointLocation deviceStatus createTime lastModifyTime';
const listedPoint = `id qrNo pointName buildingId buildingFloorId ${listedPlace}`;
const cardFields = `id checkPointId deviceTypeId deviceName qrNo num memo brand model spec imgUrl expiryDate expiryDateEnd sendModifyTime
  sendModifyTimeEnd`;
const pointFields = 'id qrNo pointName buildingId buildingFloorId pointLocation orgId manageRegion lng lat';
const detailFields = `${pointFields} buildingName buildingFloorName orgName imgUrl baiduLng baiduLat projectId projectName`;

/** A check point that is sent with its devices replaces the stored one. Otherwise, only its location changes. */
const sentFields = (point: object) => `${pointFields} ${'imgUrl' in point ? 'imgUrl card' : 'baiduLng baiduLat'} projectId`;

export const registry: Routes = {
  '/check/point/findCheckPointAndDeviceReport': (call: Call<Query>) => ({ object: count(findPoints(call), findDevices(call)) }),

  '/check/point/findCheckPointAndDeviceReportGroupBuilding': (call: Call<Query>) => ({
    object: call.site.buildings.where({ projectId: call.projectId }).map(({ id: buildingId, buildingName }) => {
      // Replaces the body, so the totals per building ignore any other filters in the request.
      const there = { ...call, body: { buildingId } };
      return { buildingId, buildingNameDesc: buildingName, ...count(findPoints(there), findDevices(there)) };
    }),
  }),

  '/check/point/findCheckPointList': (call: Call<Query>) =>
    listReply(findPoints(call), call.body, (point) => pick({ ...point, ...call.site.placeOf(point) }, listedPoint)),

  '/device/findDeviceList': (call: Call<Query & { linkageType?: number }>) =>
    call.body.linkageType
      ? findLinkableDevices(call)
      : listReply(findDevices(call), call.body, (device) =>
          pick(describeDevice(call.site, device), `${cardFields} ${listedPlace}`),
        ),

  '/check/point/findCheckPoint': ({ site, body }: Call<{ id: number }>) => {
    const point = site.checkPoints.get(body.id);
    if (!point) return { status: 220, msg: '巡查点不存在' };
    const { projectName } = site.projects.get(point.projectId)!;
    const orgName = site.orgUnits.get(point.orgId)?.orgName ?? '';
    return { obj: pick({ ...point, ...site.placeOf(point), orgName, projectName }, detailFields) };
  },

  /** `id` belongs to a check point, or to a free label that becomes a new check point. */
  '/check/point/modifyCheckPoint': needs(sentFields, ({ site, projectId, body }: Call<SentPoint>) => {
    const { id, card, ...sent } = body;
    // The full form resets the map position to 0 unless it sends one. The device cards are split
    // off and not stored with the point.
    const values = card ? { baiduLng: 0, baiduLat: 0, ...sent } : sent;
    const point = site.checkPoints.get(id);
    // An existing check point takes precedence, and the label is looked up only if there is none
    // with this ID.
    if (!point && !site.labels.get(id)) return { status: 500, msg: '巡查点不存在或已被删除' };
    const msg = labelError(site, projectId, body);
    if (msg) return { status: 500, msg };
    if (point) movePoint(site, point, { ...values, lastModifyTime: timeText() });
    else addPoint(site, Number(id), projectId, values);
    // Must run after the point is saved. It takes the label now in use out of the free ones, and
    // also the label whose ID became the check point. Without the test for `qrNo`, the undefined
    // condition would select every label.
    site.labels.remove([...(values.qrNo ? site.labels.where({ qrNo: values.qrNo }) : []), { id }].map((label) => label.id));
    return {};
  }),

  '/device/saveDevices': needs(inRows('saveDevices', cardFields), ({ site, body }: Call<{ saveDevices: DeviceCard[] }>) => {
    // All cards are saved before any status is derived, so the second loop sees the final devices
    // and handles each check point once. Removing the last faulty device thus returns its point to
    // status 1.
    for (const card of body.saveDevices) saveDevice(site, card);
    for (const checkPointId of new Set(body.saveDevices.map((card) => card.checkPointId))) {
      if (!checkPointId) continue;
      const isFaulty = site.devices.where({ checkPointId, deviceStatus: 2 }).length > 0;
      site.checkPoints.change(checkPointId, { deviceStatus: isFaulty ? 2 : 1 });
    }
    return {};
  }),

  '/device/type/findDeviceSysTree': ({ site }) => ({
    listObj: site.deviceTypes.all.map((type) => pick(type, 'id parentId deviceSysName')),
  }),

  /** Device types, grouped by the first letter of their names. */
  '/device/type/findDeviceTypeOrderPinYin': ({ site, body }: Call<{ deviceSysName?: string }>) => {
    // Types without a parent are the systems at the top of the tree and aren't offered here.
    const found = site.deviceTypes.all.filter(
      ({ parentId, deviceSysName }) => parentId && includesText(deviceSysName, body.deviceSysName),
    );
    const letters = [...new Set(found.map(({ pinYinInitials }) => pinYinInitials[0]))].sort();
    // Initials such as 'MH' and 'MJ' both go under 'M'. Each letter came from a type in `found`,
    // so no group is empty.
    const under = (letter: string) => found.filter(({ pinYinInitials }) => pinYinInitials.startsWith(letter));
    return { object: letters.map((type) => ({ type, child: under(type).map((row) => pick(row, 'id deviceSysName')) })) };
  },
};

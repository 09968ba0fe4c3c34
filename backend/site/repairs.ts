import type { CheckedDevice, CheckRecord } from './check-records';
import type { Device } from './places';
import type { Site } from './site';
import type { Row } from './table';
import { ago, day, hour, timeText } from './time';

/** A repair work order for one kind of device at one check point. */
export interface RepairOrder extends Row {
  projectId: number;
  workOrderNumber: string;
  /** 1 to be appointed, 2 in repair, 3 in review, 4 done, 5 closed without repair. */
  workOrderStatus: number;
  checkPointId: number;
  deviceId: number;
  deviceCount: number;
  /** Parts and their descriptions, each joined by the separator below. */
  faultLocation: string;
  faultDescription: string;
  imageUrls: string[];
  afterImageUrls: string[];
  increaseExplain: string;
  reporterId: number;
  repairerIds: number[];
  reviewerIds: number[];
  createTime: string;
}

export const partSeparator = 'qrvgzbx;';

export function addRepairs(site: Site): void {
  const faulty = site.devices.where({ deviceStatus: 2 });
  for (const device of site.random.some(faulty, 70))
    addOrder(site, device, site.random.pick([1, 1, 2, 2, 3]), site.random.between(hour, 8 * day));
  const mended = site.devices.where({ deviceStatus: 1 });
  for (const device of site.random.some(mended, 60))
    addOrder(site, device, site.random.chance(0.9) ? 4 : 5, site.random.between(9 * day, 60 * day));
}

const numberFor = ({ repairOrders }: Site, createTime: string) =>
  `BX${createTime.replace(/\D/g, '')}${String(repairOrders.size + 1).padStart(3, '0')}`;

/** What an inspector found broken and left unrepaired is to be repaired by others. */
export function orderRepairs(site: Site, { devices = [], ...record }: CheckRecord): void {
  for (const device of devices) if (device.needHandle && device.handleStatus === 1) orderRepair(site, record, device);
}

function orderRepair(site: Site, record: Omit<CheckRecord, 'devices'>, device: CheckedDevice): void {
  const { projectId, checkPointId, checkerId: reporterId, createTime, imageUrls } = record;
  const faults = device.checkItemTaskList.filter(({ checkResult }) => checkResult === 1);
  const describe = ({ faultType, resultDescription }: (typeof faults)[number]) =>
    [faultType, resultDescription].filter(Boolean).join('，');
  site.repairOrders.add({
    projectId,
    checkPointId,
    reporterId,
    createTime,
    imageUrls,
    workOrderNumber: numberFor(site, createTime),
    workOrderStatus: 1,
    deviceId: device.id,
    deviceCount: device.faultDeviceCount ?? 1,
    faultLocation: faults.map(({ checkName }) => checkName).join(partSeparator),
    faultDescription: faults.map(describe).join(partSeparator),
    afterImageUrls: [],
    increaseExplain: device.faultDescription ?? '',
    repairerIds: [],
    reviewerIds: [],
  });
}

function addOrder(site: Site, device: Device, workOrderStatus: number, age: number): void {
  const { random } = site;
  const [manager, inspector, reviewer] = site.users.all.map(({ id }) => id);
  const fault = random.pick(site.faultTypes.where({ deviceTypeId: device.deviceTypeId }));
  const parts = random.some(site.checkItems.where({ deviceTypeId: device.deviceTypeId }), random.between(1, 2));
  const createTime = timeText(ago(age));
  site.repairOrders.add({
    projectId: device.projectId,
    workOrderNumber: numberFor(site, createTime),
    workOrderStatus,
    checkPointId: device.checkPointId,
    deviceId: device.id,
    deviceCount: random.between(1, device.num),
    faultLocation: parts.map(({ checkName }) => checkName).join(partSeparator),
    faultDescription: parts.map(() => fault.faultType).join(partSeparator),
    imageUrls: [device.imgUrl],
    afterImageUrls: workOrderStatus === 3 || workOrderStatus === 4 ? [device.imgUrl] : [],
    increaseExplain: '',
    reporterId: random.pick([inspector, manager]),
    repairerIds: workOrderStatus > 1 ? [inspector] : [],
    reviewerIds: workOrderStatus > 1 ? [reviewer] : [],
    createTime,
  });
}

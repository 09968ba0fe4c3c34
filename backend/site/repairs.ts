/*
 * Stores repair orders and decides who is told about them and who sees them. Faulty devices of a
 * check record pass through `createRepairOrder` to `report`, which adds the order with its first
 * step and then notifies. `recipientsOf` maps the current status to users and serves notices and
 * visibility alike, so a status has to be changed before anyone is notified. Orders seeded by
 * `addRepairs` bypass `report` and get a generated history without notifications.
 */
import type { CheckedDevice, CheckRecord } from './check-records';
import { addMessage } from './messages';
import { messageKinds } from './message-kinds';
import { hasPermission } from './people';
import type { Device } from './places';
import { Random } from './random';
import type { Site } from './site';
import type { Row } from './table';
import { ago, day, hour, timeText } from './time';

export interface RepairOrder extends Row {
  projectId: number;
  workOrderNumber: string;
  workOrderStatus: number;
  checkPointId: number;
  deviceId: number;
  deviceCount: number;
  /** Fault locations and their descriptions, each joined by `partSeparator`. */
  faultLocation: string;
  faultDescription: string;
  imageUrls: string[];
  afterImageUrls: string[];
  increaseExplain: string;
  reporterId: number;
  repairerIds: number[];
  reviewerIds: number[];
  createTime: string;
  /** Description of the completed repair. */
  repair: Partial<Repair>;
  /** Newest first. */
  steps: RepairStep[];
}

export interface Repair {
  maintenanceMethod: string;
  securityMeasures: string;
  maintenanceResult: string;
}

export interface RepairStep {
  title: string;
  createTime: string;
  createUserName: string;
  /** Lines joined by ";". */
  content: string;
}

/**
 * The order of the numbers matters: `addOrder` treats everything above 1 as assigned, and
 * `createHistory` uses 2 to 4 as a number of steps.
 */
export const state = { open: 1, inRepair: 2, inReview: 3, done: 4, closed: 5 } as const;
const stateNames = ['', '待指派', '维修中', '审核中', '已完成', '不予处理'];

const manageRepairs = 'faultrepair_manage_edit';

const partSeparator = 'qrvgzbx;';

export function addRepairs(site: Site): void {
  const faulty = site.devices.where({ deviceStatus: 2 });
  for (const device of site.random.some(faulty, 70))
    addOrder(site, device, site.random.pick([1, 1, 2, 2, 3]), site.random.between(hour, 8 * day));
  const mended = site.devices.where({ deviceStatus: 1 });
  for (const device of site.random.some(mended, 60))
    addOrder(site, device, site.random.chance(0.9) ? 4 : 5, site.random.between(9 * day, 60 * day));
}

/**
 * Must run before the order is added, since the row count supplies the running number. The first
 * order, created at "2026-06-17 10:00:00", gets "BX20260617100000001".
 */
const numberFor = ({ repairOrders }: Site, createTime: string) =>
  `BX${createTime.replace(/\D/g, '')}${String(repairOrders.size + 1).padStart(3, '0')}`;

/** Creates repair orders for the devices that an inspector found faulty and didn't repair. */
export function createRepairOrders(site: Site, { devices = [], ...record }: CheckRecord): void {
  for (const device of devices) if (device.needHandle && device.handleStatus === 1) createRepairOrder(site, record, device);
}

function createRepairOrder(site: Site, record: Omit<CheckRecord, 'devices'>, device: CheckedDevice): void {
  const { projectId, checkPointId, checkerId: reporterId, createTime, imageUrls } = record;
  const [found] = site.devices.where({ checkPointId, qrNo: device.deviceQrNo });
  // Locations and descriptions are both mapped from this list, so the second part of one belongs
  // to the second part of the other.
  const faults = device.checkItemTaskList.filter(({ checkResult }) => checkResult === 1);
  const describe = ({ faultType, resultDescription }: (typeof faults)[number]) =>
    [faultType, resultDescription].filter(Boolean).join('，');
  report(site, {
    projectId,
    checkPointId,
    reporterId,
    createTime,
    imageUrls,
    deviceId: found?.id,
    deviceCount: device.faultDeviceCount ?? 1,
    faultLocation: faults.map(({ checkName }) => checkName).join(partSeparator),
    faultDescription: faults.map(describe).join(partSeparator),
    increaseExplain: device.faultDescription ?? '',
  });
}

type Report = Omit<RepairOrder, 'id' | 'workOrderNumber' | 'workOrderStatus' | 'afterImageUrls' | Later>;
type Later = 'repairerIds' | 'reviewerIds' | 'repair' | 'steps';

/** Creates a repair order and notifies the repair managers. */
export function report(site: Site, found: Report): void {
  // The arguments are evaluated before the row is stored, so `numberFor` doesn't count this order,
  // and an unknown reporter makes `step` throw without leaving a row behind.
  const order = site.repairOrders.add({
    ...found,
    workOrderNumber: numberFor(site, found.createTime),
    workOrderStatus: state.open,
    afterImageUrls: [],
    repairerIds: [],
    reviewerIds: [],
    repair: {},
    steps: [step(site, '提交报修', found.createTime, found.reporterId)],
  });
  notifyRecipients(site, order);
}

/**
 * Stores the user's name instead of the ID, so the step keeps the name as it was. `userId` must
 * exist, or the destructuring throws. Without lines, `content` is ''.
 */
export function step(site: Site, title: string, createTime: string, userId: number, ...lines: string[]): RepairStep {
  const { userName: createUserName } = site.users.get(userId)!;
  return { title, createTime, createUserName, content: lines.join(';') };
}

export function mayManage(site: Site, userId: number, projectId: number): boolean {
  return hasPermission(site, userId, projectId, manageRepairs);
}

/** Users who are notified when the status of a repair order changes. */
function recipientsOf(site: Site, { projectId, workOrderStatus, reporterId, repairerIds, reviewerIds }: RepairOrder): number[] {
  if (workOrderStatus === state.inRepair) return repairerIds;
  if (workOrderStatus === state.inReview) return reviewerIds;
  // Done or closed. The set keeps a reporter who also repaired from being notified twice.
  if (workOrderStatus !== state.open) return [...new Set([reporterId, ...repairerIds])];
  const members = site.members.where({ projectId });
  return members.map(({ userId }) => userId).filter((userId) => mayManage(site, userId, projectId));
}

/** Whether a user without management permission sees a repair order. */
export function isSeenBy(site: Site, order: RepairOrder, userId: number): boolean {
  // Visibility follows the status: a repairer sees the order in repair, loses it in review unless
  // also a reviewer or the reporter, and sees it again when it is done.
  return order.reporterId === userId || recipientsOf(site, order).includes(userId);
}

export function repairNotice(site: Site, order: RepairOrder) {
  const { id, projectId, workOrderNumber, workOrderStatus, deviceId, faultDescription, createTime, steps } = order;
  const deviceName = site.devices.get(deviceId)?.deviceName ?? '设备';
  const fault = faultDescription.split(partSeparator)[0];
  return {
    projectId,
    // Evaluated at each call, so it follows later status changes of the order, while title and
    // content stay as they were built.
    isFor: (userId: number) => recipientsOf(site, order).includes(userId),
    messageType: messageKinds.repair,
    title: `报修工单 ${workOrderNumber}`,
    content: `<p>${deviceName}：${fault}，当前<span>${stateNames[workOrderStatus]}</span>。</p>`,
    recordId: id,
    createTime: steps[0]?.createTime ?? createTime,
  };
}

/**
 * Call it after the new status and step are in place: both the text and the recipients are read
 * from the order.
 */
export function notifyRecipients(site: Site, order: RepairOrder): void {
  const notice = repairNotice(site, order);
  for (const userId of recipientsOf(site, order)) addMessage(site, userId, notice);
}

function addOrder(site: Site, device: Device, workOrderStatus: number, age: number): void {
  const { random } = site;
  // Roles go by position, so the first three users have to exist already, in this order.
  const [manager, inspector, reviewer] = site.users.all.map(({ id }) => id);
  const fault = random.pick(site.faultTypes.where({ deviceTypeId: device.deviceTypeId }));
  const parts = random.some(site.checkItems.where({ deviceTypeId: device.deviceTypeId }), random.between(1, 2));
  const createTime = timeText(ago(age));
  const order = site.repairOrders.add({
    projectId: device.projectId,
    workOrderNumber: numberFor(site, createTime),
    workOrderStatus,
    checkPointId: device.checkPointId,
    deviceId: device.id,
    deviceCount: random.between(1, device.num),
    faultLocation: parts.map(({ checkName }) => checkName).join(partSeparator),
    faultDescription: parts.map(() => fault.faultType).join(partSeparator),
    imageUrls: [device.imgUrl],
    afterImageUrls: workOrderStatus === state.inReview || workOrderStatus === state.done ? [device.imgUrl] : [],
    increaseExplain: '',
    reporterId: random.pick([inspector, manager]),
    repairerIds: workOrderStatus > 1 ? [inspector] : [],
    reviewerIds: workOrderStatus > 1 ? [reviewer] : [],
    createTime,
    repair: {},
    steps: [],
  });
  // Set afterwards, because the history is seeded with the ID that `add` assigned.
  order.steps = createHistory(site, order, age, fault.repairProposal);
}

/** Generates the history of an initial repair order. */
function createHistory(
  site: Site,
  { id, reporterId, workOrderStatus, repairerIds, reviewerIds }: RepairOrder,
  age: number,
  proposal: string,
) {
  const [manager, inspector, reviewer] = site.users.all.map((user) => user.id);
  const names = (ids: number[]) => ids.map((userId) => site.users.get(userId)!.userName).join('，');
  // A generator of its own keeps these draws out of the site's shared sequence.
  const random = new Random(id);
  // For an age of 10 days and draws of 0.5, the times are 10, 7.5, 4.5 and 1.5 days ago. A draw
  // takes off at most 0.1 of the age, less than the gap between shares, so the steps stay in
  // order.
  const times = [age, ...[0.8, 0.5, 0.2].map((share) => age * (share - random.next() / 10))].map((length) =>
    timeText(ago(length)),
  );
  const reported = step(site, '提交报修', times[0], reporterId);
  if (workOrderStatus === state.open) return [reported];
  if (workOrderStatus === state.closed) return [step(site, '不予处理', times[1], manager, '审核意见：重复报修'), reported];
  const road = [
    reported,
    step(site, '工单指派', times[1], manager, `维修人：${names(repairerIds)}`, `审核人：${names(reviewerIds)}`),
    step(site, '维修完成', times[2], inspector, '维修方法：维修', `维修描述：${proposal}`),
    step(site, '审核通过', times[3], reviewer, '审核意见：已恢复正常'),
  ];
  // The status is the number of steps taken: 2 (in repair) keeps the report and the assignment, 4
  // keeps all. Reversed, since the newest step comes first.
  return road.slice(0, workOrderStatus).reverse();
}

/*
 * Builds the sheet of devices and check items for one check point of a task, and invents answers
 * for records that have none. devicesOf is the entry point for reading a record: it generates the
 * answers once and keeps them on the record. Generation starts from a blank sheet, marks each item
 * as normal, and then turns one device into a faulty one if the record's result is 1.
 */
import type { CheckItem } from './catalogue';
import type { Device } from './places';
import { Random } from './random';
import type { Site } from './site';
import type { Row } from './table';
import type { Task, TaskPoint } from './tasks';

/** Result of one inspection of a check point. */
export interface CheckRecord extends Row {
  projectId: number;
  taskId: number;
  checkPointId: number;
  checkerId: number;
  createTime: string;
  /** 1 fault, 2 normal. */
  result: number;
  imageUrls: string[];
  /** Generated on first use for records from before the backend was started. */
  devices?: CheckedDevice[];
}

/**
 * Serves as both blank sheet and answered record. sheetOf leaves the optional fields unset.
 */
export interface CheckedDevice {
  deviceTypeId: number;
  deviceName: string;
  deviceQrNo: string;
  deviceCount: number;
  createTime?: string;
  needHandle?: boolean;
  /** 1 not repaired, 2 repaired on site. */
  handleStatus?: number;
  faultDeviceCount?: number;
  faultDescription?: string;
  checkItemTaskList: AnsweredItem[];
}

type AnsweredItem = Pick<
  CheckItem,
  'id' | 'checkName' | 'checkType' | 'checkSpecification' | 'unit' | 'minValue' | 'maxValue'
> & {
  /** 0 normal, 1 fault. */
  checkResult?: number;
  /**
   * A measured value is in the full unit, such as 0.85, while minValue and maxValue beside it stay
   * in hundredths, such as 40 and 120.
   */
  checkValue?: number | string;
  hideTip?: boolean;
  faultType?: string;
  resultDescription?: string;
};

/** The devices at a check point, with their check items for a work order. */
export function sheetOf(site: Site, task: Task, checkPointId: number): CheckedDevice[] {
  return site.devices.where({ checkPointId }).map((device) => ({
    deviceTypeId: device.deviceTypeId,
    deviceName: device.deviceName,
    deviceQrNo: device.qrNo,
    deviceCount: device.num,
    checkItemTaskList: itemsFor(site, task, device),
  }));
}

function itemsFor(site: Site, { taskType, periodType }: Task, { deviceTypeId }: Device): AnsweredItem[] {
  // Task types count from 0 and check actions from 1, so taskType 0 selects patrol items. The
  // mapping creates new objects, which matters because answers are later written into them and
  // must not reach the catalogue.
  return site.checkItems
    .where({ deviceTypeId, checkAction: taskType + 1 })
    .filter((item) => item.periodType === null || item.periodType === periodType)
    .map(({ id, checkName, checkType, checkSpecification, unit, minValue, maxValue }) => ({
      id,
      checkName,
      checkType,
      checkSpecification,
      unit,
      minValue,
      maxValue,
    }));
}

/**
 * Latest means last in the table's result, not highest createTime. Without a record for this task
 * and point, the result is undefined.
 */
export function latestRecord(site: Site, { taskId, checkPointId }: TaskPoint): CheckRecord | undefined {
  return site.checkRecords.where({ taskId, checkPointId }).at(-1);
}

/** Returns the devices of a record, generating them if necessary. */
export function devicesOf(site: Site, record: CheckRecord): CheckedDevice[] {
  // Devices already present are kept, even an empty list, so submitted answers are never replaced
  // by generated ones.
  record.devices ??= generateAnswers(site, record);
  return record.devices;
}

function generateAnswers(site: Site, { id, taskId, checkPointId, createTime, result }: CheckRecord): CheckedDevice[] {
  // Each record has its own Random made from its id, so reading other records first does not shift
  // its draws.
  const random = new Random(id);
  const task = site.tasks.get(taskId);
  // If the task no longer exists, the list is empty, and devicesOf keeps that result.
  const devices = task ? sheetOf(site, task, checkPointId) : [];
  for (const device of devices) {
    device.createTime = createTime;
    for (const item of device.checkItemTaskList) answerItem(item, device, random);
  }
  // Must follow the loop, because answerItem resets checkResult to 0 and would wipe out the fault.
  // The length check avoids picking from an empty list.
  if (result === 1 && devices.length) findFault(site, random.pick(devices), random);
  return devices;
}

function answerItem(item: AnsweredItem, { deviceCount }: CheckedDevice, random: Random): void {
  item.hideTip = item.checkType !== 3;
  item.checkResult = 0;
  if (item.checkType === 1) item.checkValue = random.between(item.minValue ?? 0, item.maxValue ?? 100) / 100;
  if (item.checkType === 2) item.checkValue = deviceCount;
  if (item.checkType === 3) item.faultType = '无其他问题';
}

function findFault(site: Site, device: CheckedDevice, random: Random): void {
  const [item] = device.checkItemTaskList;
  const [fault] = site.faultTypes.where({ deviceTypeId: device.deviceTypeId });
  const handleStatus = random.between(1, 2);
  const faultDescription = handleStatus === 2 ? '已现场处理，复测正常' : '需更换配件，已上报';
  Object.assign(device, { needHandle: true, handleStatus, faultDeviceCount: 1, faultDescription });
  // A device without check items still counts as faulty, but has no item to mark. Without a known
  // fault type, faultType becomes undefined.
  if (item)
    Object.assign(item, { checkResult: 1, hideTip: false, faultType: fault?.faultType, resultDescription: '现场检查发现' });
}

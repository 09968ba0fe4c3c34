import { CheckItem, CheckResult, DeviceCheckRecord, TaskCheckPoint } from '@app/services/task';

export enum CheckType {
  /** Normal or faulty. */
  Judged = 0,
  /** A number that must be within a range. */
  Measured = 1,
  Counted = 2,
  /** Only a fault type is selected. */
  Described = 3,
}

export enum HandleStatus {
  Unrepaired = 1,
  Repaired = 2,
}

/** A reason why the sheet can't be submitted yet. */
export interface Finding {
  message: string;
  device: DeviceCheckRecord;
  /** The incomplete check item. Undefined if the handling of the device is incomplete. */
  item?: CheckItem;
}

const isFilled = (value: string | number | null | undefined) => value !== undefined && value !== null && value !== '';

/** Limits are stored in hundredths. Returns "/" for a missing limit. */
export function getValue(bound: number | null | undefined): number | '/' {
  return isFilled(bound) ? Number(bound) / 100 : '/';
}

/** The backend and the records stored on the phone use different field names for the label and the number of devices. */
export const deviceLabel = (device: DeviceCheckRecord): string => device.qrNo ?? device.deviceQrNo ?? '';
export const deviceUnits = (device: DeviceCheckRecord): number => device.num ?? device.deviceCount ?? 0;

/** The form for inspecting one check point. User input is written directly to `devices`, which are then saved. */
export class CheckSheet {
  submitText = '提交';
  /** The problem that `validData` returned last. */
  unfinished?: Finding;

  constructor(
    readonly devices: DeviceCheckRecord[],
    /** Returns the error message for an incomplete check item. */
    private readonly incomplete: (item: CheckItem) => string,
  ) {
    for (const item of devices.flatMap((device) => device.checkItemTaskList ?? [])) {
      item.checkType ??= CheckType.Judged;
      if (item.checkType === CheckType.Judged) Object.assign(item, { checkResult: 0, hideTip: true });
    }
  }

  /** Restores earlier input for devices that still belong to the check point. */
  restore(answered: DeviceCheckRecord[]): void {
    const left = [...answered];
    for (const device of this.devices) {
      const isSame = (earlier: DeviceCheckRecord) =>
        deviceLabel(earlier) === deviceLabel(device) && earlier.deviceTypeId === device.deviceTypeId;
      const index = left.findIndex(isSame);
      if (index >= 0) Object.assign(device, left.splice(index, 1)[0]);
    }
    this.setSubmitText();
  }

  setCheckResult(item: CheckItem, device: DeviceCheckRecord, result: number): void {
    item.checkResult = result;
    item.hideTip = result === 0;
    this.answered(item, device);
  }

  /** A measured value is normal if it is within its limits. A missing limit allows any value. */
  validValue(item: CheckItem, device: DeviceCheckRecord, text: string): void {
    const value = Number(text);
    const [min, max] = [getValue(item.minValue), getValue(item.maxValue)];
    item.checkValue = text;
    item.hideTip = isFilled(text) && (min === '/' || value >= min) && (max === '/' || value <= max);
    item.checkResult = item.hideTip ? 0 : 1;
    this.answered(item, device);
  }

  setHideTip(item: CheckItem, text: string): void {
    item.checkValue = text === '' ? '' : Number(text);
    item.hideTip = isFilled(text);
    this.clearError(item);
  }

  checkStatus(device: DeviceCheckRecord, status: HandleStatus): void {
    device.handleStatus = status;
    device.faultDeviceCount ||= deviceUnits(device);
    this.setSubmitText();
  }

  increment(device: DeviceCheckRecord): void {
    device.faultDeviceCount = Math.min(Number(device.faultDeviceCount ?? 0) + 1, deviceUnits(device));
  }

  decrement(device: DeviceCheckRecord): void {
    device.faultDeviceCount = Math.max(Number(device.faultDeviceCount ?? 0) - 1, 1);
  }

  clearError(item: CheckItem): void {
    if (isComplete(item)) item.validError = false;
  }

  /**
   * Returns the message of the last problem that prevents submitting, or an empty string. Unfolds all devices with problems.
   */
  validData(): string {
    const findings = this.devices.flatMap((device) => this.check(device) ?? []);
    for (const { device } of findings) device.hideInfo = false;
    this.unfinished = findings.at(-1);
    return this.unfinished?.message ?? '';
  }

  /** For records that wait to be sent: the check point is faulty if any check item is. */
  setPointStatus(point: Pick<TaskCheckPoint, 'taskCheckPointStatus'>): void {
    const items = this.devices.flatMap((device) => device.checkItemTaskList ?? []);
    point.taskCheckPointStatus = items.every((item) => item.hideTip) ? CheckResult.Normal : CheckResult.Fault;
  }

  /** For offline inspections: the check point is faulty if any device needs handling. */
  setTaskCheckPointStatus(point: Pick<TaskCheckPoint, 'taskCheckPointStatus'>, createTime: string): void {
    for (const device of this.devices) device.createTime = createTime;
    point.taskCheckPointStatus = this.devices.some((device) => device.needHandle) ? CheckResult.Fault : CheckResult.Normal;
  }

  private check(device: DeviceCheckRecord): Finding | undefined {
    const items = (device.checkItemTaskList ?? []).filter((item) => !isComplete(item));
    for (const item of items) item.validError = true;
    const item = items.at(-1);
    if (item) return { message: this.incomplete(item), device, item };
    if (device.needDescribe && !device.faultDescription) return { message: '请输入补充说明', device };
    if (device.needHandle && !device.handleStatus) return { message: '请选择处理情况', device };
    return undefined;
  }

  private answered(item: CheckItem, device: DeviceCheckRecord): void {
    this.clearError(item);
    device.needHandle = (device.checkItemTaskList ?? []).some(needsHandling);
    this.setSubmitText();
  }

  private setSubmitText(): void {
    const reportsFault = this.devices.some((device) => device.needHandle && device.handleStatus === HandleStatus.Unrepaired);
    this.submitText = reportsFault ? '提交并报修故障' : '提交';
  }
}

function isComplete(item: CheckItem): boolean {
  return !!item.deviceFaultTypeId || (item.checkType !== CheckType.Described && !!item.hideTip);
}

function needsHandling({ checkType, checkResult, checkValue, hideTip }: CheckItem): boolean {
  if (hideTip || checkType === CheckType.Described) return false;
  return isFilled(checkValue) || (checkType === CheckType.Judged && checkResult !== undefined);
}

/*
 * Tests how `CheckSheet` turns input into item flags, device state and the status of the check
 * point, and how limits and values are worded. The sheet writes to the very objects it is given,
 * so the tests keep references to items and devices and read the results from them.
 */
import { CheckItem, CheckResult, DeviceCheckRecord } from '@app/services/task';
import { itemTip, measuredValue, recordTip } from './check-item-tips';
import { CheckSheet, HandleStatus } from './check-sheet';

const incomplete = ({ checkName }: CheckItem) => `请完善 ${checkName} 信息`;
const item = (checkType: number, fields: Partial<CheckItem> = {}): CheckItem => ({
  checkName: `项${checkType}`,
  checkType,
  ...fields,
});

/**
 * The device has 3 units, which is the upper bound for its number of faulty ones. The constructor
 * already marks judged items as normal.
 */
function sheetOf(...items: CheckItem[]) {
  const device: DeviceCheckRecord = { deviceName: '消火栓', deviceTypeId: 1, num: 3, checkItemTaskList: items };
  return { device, sheet: new CheckSheet([device], incomplete) };
}

/** Returns the status of the check point for a queued record and for an offline inspection. */
function statuses(sheet: CheckSheet) {
  // The two statuses have different sources: `hideTip` of the items for the queued record,
  // `needHandle` of the devices for the offline one. Both points start alike, so a difference can
  // only come from the sheet.
  const [queued, offline] = [{ taskCheckPointStatus: 0 }, { taskCheckPointStatus: 0 }];
  sheet.setPointStatus(queued);
  sheet.setTaskCheckPointStatus(offline, '');
  return [queued, offline].map(({ taskCheckPointStatus }) => taskCheckPointStatus);
}

describe('CheckSheet', () => {
  it('accepts measured values within the limits, including the limits', () => {
    // Limits are in hundredths, so values from 1 to 5 are accepted.
    const measured = item(1, { minValue: 100, maxValue: 500 });
    const { device, sheet } = sheetOf(measured);
    const outcomes = ['1', '3.5', '5', '0.99', '5.01', '0', ''].map((text) => {
      sheet.validValue(measured, device, text);
      return [text, measured.hideTip, device.needHandle];
    });
    // Empty text differs from a wrong value: the item is incomplete, but the device needs no
    // handling because nothing was measured.
    expect(outcomes).toEqual([
      ['1', true, false],
      ['3.5', true, false],
      ['5', true, false],
      ['0.99', false, true],
      ['5.01', false, true],
      ['0', false, true],
      ['', false, false],
    ]);
  });

  it('marks all incomplete items, and returns the message of the last one', () => {
    const [judged, measured, described] = [item(0), item(1), item(3)];
    const { device, sheet } = sheetOf(judged, measured, described);
    sheet.setCheckResult(judged, device, 1);
    // A fault type completes a faulty item, so only the other two are reported below.
    judged.deviceFaultTypeId = 7;
    device.hideInfo = true;
    expect(sheet.validData()).toBe('请完善 项3 信息');
    expect([device.hideInfo, sheet.unfinished?.item]).toEqual([false, described]);
    expect([judged, measured, described].map((each) => !!each.validError)).toEqual([false, true, true]);

    // A fault type is enough even for the measured item, which still has no value.
    measured.deviceFaultTypeId = described.deviceFaultTypeId = 7;
    [measured, described].forEach((each) => sheet.clearError(each));
    expect(sheet.validData()).toBe('请选择处理情况');
    expect(measured.validError).toBe(false);

    // The supplementary description is checked before the handling, so its message would also come
    // first if both were missing.
    sheet.checkStatus(device, HandleStatus.Unrepaired);
    device.needDescribe = true;
    expect(sheet.validData()).toBe('请输入补充说明');
    device.faultDescription = '已上报';
    expect(sheet.validData()).toBe('');
  });

  it('reports a fault if a device is not repaired, until all of its items are normal', () => {
    const judged = item(0);
    // The counted item starts with `hideTip` set. Otherwise it would keep the queued record faulty
    // after the judged item returns to normal.
    const { device, sheet } = sheetOf(judged, item(2, { hideTip: true }));
    sheet.setCheckResult(judged, device, 1);
    sheet.checkStatus(device, HandleStatus.Unrepaired);
    expect([sheet.submitText, device.faultDeviceCount, statuses(sheet)]).toEqual([
      '提交并报修故障',
      3,
      [CheckResult.Fault, CheckResult.Fault],
    ]);

    sheet.increment(device);
    expect(device.faultDeviceCount).toBe(3);
    // Five taps would lead from 3 to -2, but the count stops at 1.
    for (let taps = 0; taps < 5; taps++) sheet.decrement(device);
    expect(device.faultDeviceCount).toBe(1);

    sheet.setCheckResult(judged, device, 0);
    expect([sheet.submitText, statuses(sheet)]).toEqual(['提交', [CheckResult.Normal, CheckResult.Normal]]);
    // The earlier choice is kept. It no longer affects the submit text, which also requires
    // `needHandle`.
    expect(device.handleStatus).toBe(HandleStatus.Unrepaired);
  });

  it('accepts a count of 0', () => {
    const counted = item(2);
    const { sheet } = sheetOf(counted);
    // The text "0" is stored as the number 0 and counts as filled in, whereas an empty text makes
    // the item incomplete again.
    sheet.setHideTip(counted, '0');
    expect([counted.checkValue, sheet.validData()]).toEqual([0, '']);
    sheet.setHideTip(counted, '');
    expect(sheet.validData()).not.toBe('');
  });
});

it('restores the input for each device, even if other devices were removed', () => {
  // Devices are matched by label and type, not by position: A3 has no earlier input, A2 gets its
  // own although its index changed, and A1 is ignored.
  const [gone, left, added] = ['A1', 'A2', 'A3'].map((qrNo) => ({ deviceName: '', deviceTypeId: 1, qrNo }));
  const sheet = new CheckSheet([{ ...added }, { ...left }], incomplete);
  sheet.restore([gone, { ...left, faultDescription: '锈蚀' }]);
  expect(sheet.devices.map(({ faultDescription }) => faultDescription)).toEqual([undefined, '锈蚀']);
});

it('shows the limits of a measured value, including 0, and a dash for missing ones', () => {
  const measured = item(1, { checkName: '水压', minValue: 0, unit: 'MPa' });
  expect(itemTip('巡查', measured)).toBe('巡查任务项：水压\n最小值：0，最大值：/，单位：MPa');
  expect(recordTip('巡查', measured)).toBe('巡查任务项：水压\n最小标准值：0，最大标准值：/，单位：MPa');
  expect(['', 0].map((checkValue) => measuredValue('巡查', { ...measured, checkValue }))).toEqual([
    '巡查任务项：水压\n实测值：暂无数据',
    '巡查任务项：水压\n实测值：0',
  ]);
});

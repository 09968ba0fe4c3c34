/*
 * Checks how raw device and record rows become the texts, tones and states on screen. Small
 * factories fill in the required fields, so that a test names just the fields that matter to it.
 * Numbers such as 130 or 8500 are hundredths, and the expected texts show them divided by 100.
 */
import { WaterDevice, WaterRecord } from '@app/services/water-device';
import { gaugeRecord, immersionDetail, immersionRecord, waterDetail, waterView } from './water-view';

/**
 * The default type 2 is labelled as a plain pressure gauge. Tests override it with 3 for immersion
 * sensors, 13 for tanks and 14 for double-ended gauges.
 */
const device = (fields: Partial<WaterDevice>): WaterDevice => ({
  id: 1,
  deviceId: 2,
  checkPointId: 3,
  deviceTypeId: 4,
  deviceType: 2,
  ...fields,
});

describe('waterView', () => {
  it('shows both ends of a gauge, the system end first, and marks values out of range', () => {
    const { sensors, states, limits } = waterView(
      device({
        deviceType: 14,
        unit: 'MPa',
        sensorNo: 'S1',
        presentValue: 130,
        presentValueDesc: '1.3MPa',
        minValue: 0,
        maxValue: 120,
        deviceStatus: 1,
        electricQuantity: 0,
        signalIntensityDesc: '/',
        presentValue2Desc: '0.4MPa',
      }),
    );
    // The system end has no ID here, so it is missing from the sensors but still has a state
    // below.
    expect(sensors).toEqual([{ label: '供水端传感器ID', no: 'S1' }]);
    // The system end shows its value alone, because signal, connection and battery need an ID at
    // that end. The supply end is marked because 130 is above its maximum of 120.
    expect(states).toEqual([
      { value: { text: '系统端0.4MPa' } },
      { value: { text: '供水端1.3MPa', tone: 'fault' }, signal: undefined, isOnline: true, battery: 0 },
    ]);
    expect(limits).toBe('系统端压力：/~/(MPa)\n供水端压力：0~1.2(MPa)');
  });

  // The last two rows yield no value for different reasons: '/' stands for an unknown text, and
  // type 3 has an empty label.
  it.each([
    [{ deviceType: 13, presentValueDesc: '2.1m' }, '液位2.1m'],
    [{ deviceType: 2, presentValueDesc: '0.3MPa' }, '压力值0.3MPa'],
    [{ deviceType: 2, presentValueDesc: '/' }, undefined],
    [{ deviceType: 3, presentValueDesc: '00' }, undefined],
  ])('shows the value of %j as %s', (fields, text) => expect(waterView(device(fields)).states[0].value?.text).toBe(text));

  // Code 4 keeps the app's own text although the backend sent another. Code 5 has none, so the
  // backend's words are used. Both lack a tone because they are above 2.
  it.each([
    [{ leakMonitorStatus: 1 }, { text: '正常', tone: 'normal' }],
    [{ leakMonitorStatus: 2 }, { text: '漏水', tone: 'fault' }],
    [{ leakMonitorStatus: 4, leakMonitorStatusDesc: '漏水' }, { text: '漏水传感器故障' }],
    [{ leakMonitorStatus: 5, leakMonitorStatusDesc: '探头脱落' }, { text: '探头脱落' }],
  ])('shows the status of an immersion sensor, even if the app does not know its code: %j', (fields, condition) =>
    expect(waterView(device({ deviceType: 3, ...fields })).states[0].condition).toEqual(condition),
  );

  // Type 3 also reports its connection without an ID, which type 2 does not. On the detail screen
  // both are reduced to a value, which is undefined here.
  it.each([
    [2, { battery: 85 }],
    [3, { battery: 85, isOnline: true }],
  ])('shows the battery of a sensor without an ID in lists only: type %s', (deviceType, state) => {
    const unnamed = device({ deviceType, deviceStatus: 1, electricQuantity: 8500 });
    expect([waterView(unnamed).states, waterDetail(unnamed).states]).toEqual([[state], [{}]]);
  });
});

// Code 4 is a fault here, whereas the list leaves it without a tone.
it.each([
  [
    { leakMonitorStatus: 1, leakMonitorStatusDesc: '无漏水' },
    { text: '无漏水', tone: 'normal' },
  ],
  [
    { leakMonitorStatus: 4, leakMonitorStatusDesc: '传感器故障' },
    { text: '传感器故障', tone: 'fault' },
  ],
])("the screen of an immersion sensor shows its state in the backend's words: %j", (fields, condition) =>
  expect(immersionDetail(device({ deviceType: 3, ...fields })).states[0].condition).toEqual(condition),
);

describe('records', () => {
  const record = (fields: Partial<WaterRecord>): WaterRecord => ({ id: 1, createTimeDesc: '', ...fields });

  // A reading of 0 is a real value and counts as low. Without limits a reading is normal, and
  // without a terminal ID it is labelled as the system end.
  it.each([
    [{ presentValue: 0, minValue: 10, maxValue: 90, unit: 'MPa' }, '压力：0MPa', 'info'],
    [{ presentValue: 91, minValue: 10, maxValue: 90, unit: 'MPa' }, '压力：0.91MPa', 'fault'],
    [{ presentValue: 35, deviceType: 13 }, '液位：0.35', 'normal'],
    [{ presentValue: 35, deviceType: 14, waterTerminalId: 0 }, '供水端：0.35', 'normal'],
    [{ presentValue: 35, deviceType: 14 }, '系统端：0.35', 'normal'],
  ])('of %j read %s', (fields, text, tone) => expect(gaugeRecord(record(fields)).state.value).toEqual({ text, tone }));

  // The leak comes first and the sensor status follows, unless both have the same text, as with
  // codes 1 and 1.
  it('of an immersion sensor show the leak and the status of the sensor', () => {
    const textsOf = (leakMonitorStatus: number, monitorStatus: number) => {
      const { condition, troubles = [] } = immersionRecord(record({ leakMonitorStatus, monitorStatus })).state;
      return [condition, ...troubles].map((state) => `${state?.text} ${state?.tone}`);
    };
    expect(textsOf(3, 1)).toEqual(['取水 fault', '正常 normal']);
    expect(textsOf(1, 3)).toEqual(['正常 normal', '超低 info']);
    expect(textsOf(1, 1)).toEqual(['正常 normal']);
  });

  // 9_999 is 99.99 percent, which already counts as not full.
  it('are normal if there is no problem and the battery is full', () => {
    const full = { monitorStatus: 1, leakMonitorStatus: 1, electricQuantity: 10_000 };
    expect([gaugeRecord, immersionRecord].map((read) => read(record(full)).isNormal)).toEqual([true, true]);
    expect(gaugeRecord(record({ ...full, electricQuantity: 9_999 })).isNormal).toBe(false);
    expect(immersionRecord(record({ ...full, leakMonitorStatus: 2 })).isNormal).toBe(false);
  });
});

/*
 * Describes the electrical fire family: fixed alarm limits that go into the settings of each
 * sensor, and the events for leakage, temperature, fault and offline.
 */
import { kinds } from '../../catalogue';
import { messageKinds } from '../../message-kinds';
import type { Family } from '../family';
import { offlineEvent } from './common';

/**
 * Builds 14 flat keys: one for leakage, four for temperature channels and three for each of three
 * phases. Phase 2, for example, yields `currentAlarmValue2`, `voltageAlarmValueMin2` and
 * `voltageAlarmValueMax2`. The values are strings, so convert them before doing arithmetic.
 */
const thresholds = {
  leakageAlarmValue: '500',
  ...Object.fromEntries([1, 2, 3, 4].map((channel) => [`tempAlarmValue${channel}`, '80'])),
  ...Object.fromEntries(
    [1, 2, 3].flatMap((phase) => [
      [`currentAlarmValue${phase}`, '63'],
      [`voltageAlarmValueMin${phase}`, '187'],
      [`voltageAlarmValueMax${phase}`, '256'],
    ]),
  ),
};

export const electrical: Family = {
  deviceTypes: [kinds.electricalFire],
  handlingCode: 10,
  messageType: messageKinds.electricalFire,
  eventsPerDevice: 8,
  sensorPrefix: '9024',
  // Only `brand` varies by sensor. The limits are spread into a new object each time, so changing
  // one sensor's settings leaves the shared constant alone.
  settings: (_site, _device, random) => ({ brand: random.between(1, 2), ...thresholds }),
  events: [
    {
      name: '漏电流',
      code: 1,
      counters: ['leakageEventCount'],
      level: 1,
      frequency: 4,
      minutes: 60,
      causes: { 线路老化: '更换老化线路', 设备漏电: '逐路断电排查漏电设备' },
    },
    {
      name: '温度',
      code: 2,
      counters: ['tempEventCount'],
      level: 1,
      frequency: 3,
      minutes: 80,
      causes: { 接头松动: '紧固接线端子', 负荷过大: '调整负荷分配' },
    },
    {
      name: '故障',
      code: 3,
      counters: ['faultEventCount'],
      level: 3,
      frequency: 2,
      minutes: 1200,
      causes: { 互感器断线: '更换互感器并复测' },
    },
    { ...offlineEvent, counters: ['offLineCount'], status: undefined },
  ],
};

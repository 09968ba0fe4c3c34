/*
 * Describes the smoke detector family: battery-powered sensors with alarm, offline, low-battery
 * and fault events, two of them adapted from the common ones.
 */
import { kinds } from '../../catalogue';
import { messageKinds } from '../../message-kinds';
import type { Family } from '../family';
import { lowBatteryEvent, offlineEvent } from './common';

/**
 * With `battery` set, `Readings.battery` simulates a draining charge instead of returning a
 * constant 10000. The low-battery copy replaces the whole `counters` array, so it no longer counts
 * as a `faultEvent` here.
 */
export const smoke: Family = {
  deviceTypes: [kinds.smoke],
  handlingCode: 11,
  messageType: messageKinds.smoke,
  messageNamesSensor: true,
  eventsPerDevice: 2.9,
  sensorPrefix: '8617',
  battery: true,
  // `devId` is drawn as a nine-digit number and stored as text. Nothing here checks that it is
  // unique.
  settings: (_site, _device, random) => ({
    networkType: random.chance(0.6) ? 'NB_OneNET' : 'NB_CT',
    devId: String(random.between(100_000_000, 999_999_999)),
  }),
  events: [
    {
      name: '报警',
      code: 1,
      counters: ['smokeNum'],
      level: 1,
      frequency: 5,
      minutes: 15,
      causes: {
        厨房油烟: '通风后复位，提醒住户开启油烟机',
        吸烟: '劝阻并张贴禁烟标识',
        水蒸气: '调整探测器位置，远离浴室门口',
        真实火情: '组织扑救和疏散，上报消防部门',
      },
    },
    { ...offlineEvent, code: 21 },
    { ...lowBatteryEvent, code: 4, counters: ['lowPower'] },
    {
      name: '故障',
      code: 5,
      counters: ['sensorFault'],
      level: 3,
      frequency: 1,
      minutes: 1500,
      causes: { 探测器污染: '清洁迷宫，污染严重时更换', 探测器拆除: '重新安装并测试' },
    },
  ],
};

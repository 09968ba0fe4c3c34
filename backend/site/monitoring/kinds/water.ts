/*
 * Describes three battery-powered water families: gauges, leak sensors and hydrants. They share
 * the pressure and leak events defined first, and the hydrant renames its copies and gives them
 * other counters. Event names also steer the simulation, since `Readings.value` matches them to
 * decide when a reading leaves its limits.
 */
import { kinds } from '../../catalogue';
import { messageKinds } from '../../message-kinds';
import type { EventKind, Family } from '../family';
import { lowBatteryEvent, offlineEvent } from './common';

const pressureCauses = {
  水泵启停: '核对水泵运行记录，确认为正常启停后观察',
  阀门误关: '恢复阀门至常开位置并加锁',
  管网渗漏: '排查管网渗漏点，修复后复测压力',
  误报: '与现场压力表核对，校准传感器',
};

/**
 * While this event is active, `Readings.value` returns a value above the maximum. With limits 20
 * and 100 the span is 80, so readings lie between 103 and 111.
 */
const tooHigh: EventKind = {
  name: '超高',
  code: 1,
  filterCode: 2,
  counters: ['superHigh', 'alarmEvent'],
  status: { monitorStatus: 2, alarmEvent: 2 },
  level: 2,
  frequency: 3,
  minutes: 90,
  causes: pressureCauses,
};
/**
 * Inherits `code` 1, the level and the causes from `tooHigh`, so only `filterCode`, the name and
 * the status values tell the two apart. Readings fall to 50 to 90 percent of the minimum.
 */
const tooLow: EventKind = {
  ...tooHigh,
  name: '超低',
  filterCode: 3,
  counters: ['ultralow', 'alarmEvent'],
  status: { monitorStatus: 3, alarmEvent: 3 },
  frequency: 4,
};

const leak: EventKind = {
  name: '水浸漏水',
  code: 5,
  filterCode: 5,
  counters: ['leak', 'alarmEvent'],
  status: { leakMonitorStatus: 2, alarmEvent: 4 },
  level: 1,
  frequency: 4,
  minutes: 120,
  causes: {
    管道漏水: '关闭上游阀门，抢修漏水管道并排干积水',
    地面清洗: '确认为保洁用水，擦干探头后复位',
    集水坑溢出: '检查排污泵，恢复自动排水',
  },
};

/**
 * The position in `events` is the event type that sensor events store, so reordering the list
 * would change the meaning of existing events.
 */
export const waterGauge: Family = {
  deviceTypes: [kinds.waterGauge, kinds.waterTank, kinds.doubleWaterGauge],
  handlingCode: 2,
  messageType: messageKinds.water,
  eventsPerDevice: 9,
  sensorPrefix: '8625',
  battery: true,
  events: [tooHigh, tooLow, offlineEvent, lowBatteryEvent],
};

export const immersion: Family = {
  deviceTypes: [kinds.waterLeak],
  handlingCode: 3,
  messageType: messageKinds.waterLeak,
  eventsPerDevice: 8,
  sensorPrefix: '8631',
  battery: true,
  events: [leak, offlineEvent, lowBatteryEvent],
};

/**
 * 低压 and 高压 are names that `Readings.value` recognises, just like 超低 and 超高. Any other name would
 * leave the simulated pressure within its limits during the event. Here low pressure is event type
 * 1, whereas for gauges type 1 is high pressure.
 */
export const hydrant: Family = {
  deviceTypes: [kinds.hydrant],
  handlingCode: 8,
  messageType: messageKinds.hydrant,
  eventsPerDevice: 12,
  sensorPrefix: 'C86',
  battery: true,
  events: [
    { ...tooLow, name: '低压', counters: ['alarmEvent'] },
    { ...tooHigh, name: '高压', counters: ['alarmEvent'] },
    { ...leak, name: '漏水', counters: ['alarmEvent'], frequency: 2 },
    {
      name: '撞击',
      code: 6,
      counters: ['impactDamage'],
      status: { strikeMonitorStatus: 2, impactDamage: 2 },
      level: 2,
      frequency: 2,
      minutes: 600,
      causes: { 车辆碰撞: '检查栓体有无变形渗漏，加装防撞栏', 人为碰触: '确认栓体完好后复位' },
    },
    {
      name: '漏水传感器故障',
      code: 7,
      counters: ['faultEvent'],
      status: { leakMonitorStatus: 4, faultEvent: 2 },
      level: 3,
      frequency: 2,
      minutes: 2000,
      causes: { 探头损坏: '更换漏水探头', 线路松动: '紧固接线后复测' },
    },
    offlineEvent,
    { ...lowBatteryEvent, counters: ['lowPower'] },
  ],
};

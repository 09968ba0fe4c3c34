/*
 * Base event kinds that the family tables use as they are or spread into copies with some fields
 * replaced.
 */
import { lowPower, offline, type EventKind } from '../family';

/** Events that several kinds of devices have in common. */
export const offlineEvent: EventKind = {
  name: offline,
  code: 4,
  filterCode: 4,
  counters: ['offLine'],
  status: { deviceStatus: 2 },
  level: 3,
  frequency: 3,
  minutes: 900,
  causes: {
    信号中断: '检查现场信号强度，必要时加装信号放大器',
    设备断电: '检查供电或电池，恢复后确认设备上线',
    传感器损坏: '更换传感器，重新绑定后观察24小时',
  },
};

/**
 * `Readings.battery` finds this event by its name, so copies must keep it. The simulated charge
 * reaches 2000 (20 percent) when the event starts and 10000 when it ends.
 */
export const lowBatteryEvent: EventKind = {
  name: lowPower,
  code: 3,
  filterCode: 1,
  counters: ['lowPower', 'faultEvent'],
  status: { electricQuantityStatus: 2 },
  level: 4,
  frequency: 2,
  minutes: 4000,
  causes: { 电池耗尽: '更换同型号电池，确认电量恢复', 电池接触不良: '清洁电池触点后重新安装' },
};

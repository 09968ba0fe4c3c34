/*
 * Describes the acousto-optic alarm family as data: the settings of its sensors and the events
 * they can have.
 */
import { kinds } from '../../catalogue';
import { messageKinds } from '../../message-kinds';
import type { Family } from '../family';
import { offlineEvent } from './common';

/**
 * `soundAlarms` reports event type 1 when a linked device raises an alarm, so 报警 must stay first
 * in `events`.
 */
export const acousto: Family = {
  deviceTypes: [kinds.acousto],
  handlingCode: 7,
  messageType: messageKinds.acousto,
  messageNamesSensor: true,
  eventsPerDevice: 8,
  sensorPrefix: 'sgbj',
  settings: (_site, _device, random) => ({ channel: random.between(1, 4) }),
  events: [
    {
      name: '报警',
      code: 2,
      counters: ['failDevice'],
      level: 1,
      frequency: 4,
      minutes: 12,
      causes: { 联动报警: '到场确认关联设备的报警，处理后消音', 误动作: '检查联动关系，复位后测试' },
    },
    { ...offlineEvent, code: 3 },
  ],
};

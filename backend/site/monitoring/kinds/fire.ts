/*
 * Describes the fire alarm host family, whose single sensor stands for many detectors. An event
 * can name the reporting detector in `sourceId`.
 */
import { kinds } from '../../catalogue';
import { messageKinds } from '../../message-kinds';
import type { Family } from '../family';
import { offlineEvent } from './common';

/**
 * Keep 火警 first, because `prepareFire` reports event type 1 with a detector as its source. Of
 * these events, only 火警 has a level below 3 and so sounds linked alarms.
 */
export const fire: Family = {
  deviceTypes: [kinds.fireAlarmHost],
  handlingCode: 4,
  messageType: messageKinds.fireAlarm,
  eventsPerDevice: 360,
  sensorPrefix: 'FAS',
  // The number joins the brand and the last three digits of the device ID, padded with zeros: ID
  // 2007 gives 2007 % 1000 = 7, hence `007`. Hosts of one brand whose IDs differ by 1000 get the
  // same number.
  settings: (_site, device) => ({ fireAlarmNo: `${device.brand}-${String(device.id % 1000).padStart(3, '0')}` }),
  events: [
    {
      name: '火警',
      code: 1,
      counters: ['fireSum', 'fireEvent'],
      level: 1,
      frequency: 2,
      minutes: 15,
      causes: {
        误报: '现场确认无火情后复位',
        施工扬尘: '施工区域探测器加防尘罩并临时隔离',
        真实火情: '启动应急预案，组织扑救和疏散',
      },
    },
    {
      name: '故障',
      code: 7,
      counters: ['faultSum', 'faultEvent'],
      level: 3,
      frequency: 5,
      minutes: 400,
      causes: { 探测器丢失: '检查底座和回路接线', 回路短路: '分段排查回路，更换隔离模块' },
    },
    {
      name: '监视',
      code: 2,
      counters: ['monitorSum', 'monitorEvent'],
      level: 4,
      frequency: 4,
      minutes: 30,
      causes: { 正常联动: '核对联动设备动作，复位', 阀门状态变化: '现场确认阀门位置' },
    },
    { ...offlineEvent, code: 21, counters: ['offLineEvent'], frequency: 0.3, minutes: 60 },
  ],
};

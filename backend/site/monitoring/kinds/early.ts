/*
 * Describes the early-warning family: four alarm stages built by one helper, a fault and an
 * adapted offline event. The settings combine the place of the device with random values.
 */
import { kinds } from '../../catalogue';
import { messageKinds } from '../../message-kinds';
import type { EventKind, Family } from '../family';
import { offlineEvent } from './common';

/**
 * Severity follows from the code: 3 and 4 give level 1, while 1 and 2 give level 2. Both are below
 * 3, so `reportEvent` also sounds linked alarms for each stage.
 */
const stage = (name: string, code: number, counter: string, frequency: number): EventKind => ({
  name,
  code,
  counters: [counter],
  level: code > 2 ? 1 : 2,
  frequency,
  minutes: 40,
  causes: {
    设备过热: '检查机柜温度，降低负载',
    施工烟尘: '暂停施工并清洁采样管网',
    气流扰动: '检查空调出风口，调整灵敏度',
  },
});

export const early: Family = {
  deviceTypes: [kinds.earlyWarning],
  handlingCode: 5,
  messageType: messageKinds.earlyWarning,
  eventsPerDevice: 40,
  sensorPrefix: 'VESA',
  // The detector number comes from the device ID and stays within 1 to 60: ID 125 gives 125 % 60 +
  // 1 = 6. IDs that differ by 60 share a number.
  settings: (site, device, random) => {
    const { buildingName, floorName } = site.placeOf(device);
    return {
      sensorName: `${buildingName}${floorName}传输装置`,
      loopName: `${random.between(1, 4)}号回路`,
      detector: `${(device.id % 60) + 1}号探测器`,
      detectorType: random.pick(['单管采样', '四管采样']),
    };
  },
  events: [
    stage('火警2', 4, 'fireAlarm2Total', 0.5),
    stage('火警1', 3, 'fireAlarm1Total', 1),
    stage('行动', 2, 'actionTotal', 2),
    stage('警告', 1, 'alarmTotal', 5),
    {
      name: '故障',
      code: 0,
      counters: ['faultTotal'],
      level: 3,
      frequency: 3,
      minutes: 500,
      causes: { 气流过低: '清洁采样孔和滤芯', 滤芯堵塞: '更换滤芯并复位' },
    },
    { ...offlineEvent, code: 5, counters: ['offlineEventTotal'], frequency: 1, minutes: 200 },
  ],
};

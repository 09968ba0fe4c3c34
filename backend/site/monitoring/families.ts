import { kinds } from '../catalogue';
import { messageKinds } from '../message-kinds';
import { lowPower, offline, type EventKind, type Family } from './family';

const lost: EventKind = {
  name: offline,
  code: 4,
  asked: 4,
  counters: ['offLine'],
  shows: { deviceStatus: 2 },
  level: 3,
  share: 3,
  minutes: 900,
  causes: {
    信号中断: '检查现场信号强度，必要时加装信号放大器',
    设备断电: '检查供电或电池，恢复后确认设备上线',
    传感器损坏: '更换传感器，重新绑定后观察24小时',
  },
};

const flat: EventKind = {
  name: lowPower,
  code: 3,
  asked: 1,
  counters: ['lowPower', 'faultEvent'],
  shows: { electricQuantityStatus: 2 },
  level: 4,
  share: 2,
  minutes: 4000,
  causes: { 电池耗尽: '更换同型号电池，确认电量恢复', 电池接触不良: '清洁电池触点后重新安装' },
};

const pressureCauses = {
  水泵启停: '核对水泵运行记录，确认为正常启停后观察',
  阀门误关: '恢复阀门至常开位置并加锁',
  管网渗漏: '排查管网渗漏点，修复后复测压力',
  误报: '与现场压力表核对，校准传感器',
};

const tooHigh: EventKind = {
  name: '超高',
  code: 1,
  asked: 2,
  counters: ['superHigh', 'alarmEvent'],
  shows: { monitorStatus: 2, alarmEvent: 2 },
  level: 2,
  share: 3,
  minutes: 90,
  causes: pressureCauses,
};
const tooLow: EventKind = {
  ...tooHigh,
  name: '超低',
  asked: 3,
  counters: ['ultralow', 'alarmEvent'],
  shows: { monitorStatus: 3, alarmEvent: 3 },
  share: 4,
};

const leak: EventKind = {
  name: '水浸漏水',
  code: 5,
  asked: 5,
  counters: ['leak', 'alarmEvent'],
  shows: { leakMonitorStatus: 2, alarmEvent: 4 },
  level: 1,
  share: 4,
  minutes: 120,
  causes: {
    管道漏水: '关闭上游阀门，抢修漏水管道并排干积水',
    地面清洗: '确认为保洁用水，擦干探头后复位',
    集水坑溢出: '检查排污泵，恢复自动排水',
  },
};

const waterGauge: Family = {
  deviceTypes: [kinds.waterGauge, kinds.waterTank, kinds.doubleWaterGauge],
  handlingCode: 2,
  messageType: messageKinds.water,
  pace: 9,
  sensorPrefix: '8625',
  battery: true,
  events: [tooHigh, tooLow, lost, flat],
};

const immersion: Family = {
  deviceTypes: [kinds.waterLeak],
  handlingCode: 3,
  messageType: messageKinds.waterLeak,
  pace: 8,
  sensorPrefix: '8631',
  battery: true,
  events: [leak, lost, flat],
};

const hydrant: Family = {
  deviceTypes: [kinds.hydrant],
  handlingCode: 8,
  messageType: messageKinds.hydrant,
  pace: 12,
  sensorPrefix: 'C86',
  battery: true,
  events: [
    { ...tooLow, name: '低压', counters: ['alarmEvent'] },
    { ...tooHigh, name: '高压', counters: ['alarmEvent'] },
    { ...leak, name: '漏水', counters: ['alarmEvent'], share: 2 },
    {
      name: '撞击',
      code: 6,
      counters: ['impactDamage'],
      shows: { strikeMonitorStatus: 2, impactDamage: 2 },
      level: 2,
      share: 2,
      minutes: 600,
      causes: { 车辆碰撞: '检查栓体有无变形渗漏，加装防撞栏', 人为碰触: '确认栓体完好后复位' },
    },
    {
      name: '漏水传感器故障',
      code: 7,
      counters: ['faultEvent'],
      shows: { leakMonitorStatus: 4, faultEvent: 2 },
      level: 3,
      share: 2,
      minutes: 2000,
      causes: { 探头损坏: '更换漏水探头', 线路松动: '紧固接线后复测' },
    },
    lost,
    { ...flat, counters: ['lowPower'] },
  ],
};

const smoke: Family = {
  deviceTypes: [kinds.smoke],
  handlingCode: 11,
  messageType: messageKinds.smoke,
  messageNamesSensor: true,
  pace: 2.9,
  sensorPrefix: '8617',
  battery: true,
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
      share: 5,
      minutes: 15,
      causes: {
        厨房油烟: '通风后复位，提醒住户开启油烟机',
        吸烟: '劝阻并张贴禁烟标识',
        水蒸气: '调整探测器位置，远离浴室门口',
        真实火情: '组织扑救和疏散，上报消防部门',
      },
    },
    { ...lost, code: 21 },
    { ...flat, code: 4, counters: ['lowPower'] },
    {
      name: '故障',
      code: 5,
      counters: ['sensorFault'],
      level: 3,
      share: 1,
      minutes: 1500,
      causes: { 探测器污染: '清洁迷宫，污染严重时更换', 探测器拆除: '重新安装并测试' },
    },
  ],
};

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

const electrical: Family = {
  deviceTypes: [kinds.electricalFire],
  handlingCode: 10,
  messageType: messageKinds.electricalFire,
  pace: 8,
  sensorPrefix: '9024',
  settings: (_site, _device, random) => ({ brand: random.between(1, 2), ...thresholds }),
  events: [
    {
      name: '漏电流',
      code: 1,
      counters: ['leakageEventCount'],
      level: 1,
      share: 4,
      minutes: 60,
      causes: { 线路老化: '更换老化线路', 设备漏电: '逐路断电排查漏电设备' },
    },
    {
      name: '温度',
      code: 2,
      counters: ['tempEventCount'],
      level: 1,
      share: 3,
      minutes: 80,
      causes: { 接头松动: '紧固接线端子', 负荷过大: '调整负荷分配' },
    },
    {
      name: '故障',
      code: 3,
      counters: ['faultEventCount'],
      level: 3,
      share: 2,
      minutes: 1200,
      causes: { 互感器断线: '更换互感器并复测' },
    },
    { ...lost, counters: ['offLineCount'], shows: undefined },
  ],
};

const acousto: Family = {
  deviceTypes: [kinds.acousto],
  handlingCode: 7,
  messageType: messageKinds.acousto,
  messageNamesSensor: true,
  pace: 8,
  sensorPrefix: 'sgbj',
  settings: (_site, _device, random) => ({ channel: random.between(1, 4) }),
  events: [
    {
      name: '报警',
      code: 2,
      counters: ['failDevice'],
      level: 1,
      share: 4,
      minutes: 12,
      causes: { 联动报警: '到场确认关联设备的报警，处理后消音', 误动作: '检查联动关系，复位后测试' },
    },
    { ...lost, code: 3 },
  ],
};

const fire: Family = {
  deviceTypes: [kinds.fireAlarmHost],
  handlingCode: 4,
  messageType: messageKinds.fireAlarm,
  pace: 360,
  sensorPrefix: 'FAS',
  settings: (_site, device) => ({ fireAlarmNo: `${device.brand}-${String(device.id % 1000).padStart(3, '0')}` }),
  events: [
    {
      name: '火警',
      code: 1,
      counters: ['fireSum', 'fireEvent'],
      level: 1,
      share: 2,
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
      share: 5,
      minutes: 400,
      causes: { 探测器丢失: '检查底座和回路接线', 回路短路: '分段排查回路，更换隔离模块' },
    },
    {
      name: '监视',
      code: 2,
      counters: ['monitorSum', 'monitorEvent'],
      level: 4,
      share: 4,
      minutes: 30,
      causes: { 正常联动: '核对联动设备动作，复位', 阀门状态变化: '现场确认阀门位置' },
    },
    { ...lost, code: 21, counters: ['offLineEvent'], share: 0.3, minutes: 60 },
  ],
};

const stage = (name: string, code: number, counter: string, share: number): EventKind => ({
  name,
  code,
  counters: [counter],
  level: code > 2 ? 1 : 2,
  share,
  minutes: 40,
  causes: {
    设备过热: '检查机柜温度，降低负载',
    施工烟尘: '暂停施工并清洁采样管网',
    气流扰动: '检查空调出风口，调整灵敏度',
  },
});

const early: Family = {
  deviceTypes: [kinds.earlyWarning],
  handlingCode: 5,
  messageType: messageKinds.earlyWarning,
  pace: 40,
  sensorPrefix: 'VESA',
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
      share: 3,
      minutes: 500,
      causes: { 气流过低: '清洁采样孔和滤芯', 滤芯堵塞: '更换滤芯并复位' },
    },
    { ...lost, code: 5, counters: ['offlineEventTotal'], share: 1, minutes: 200 },
  ],
};

const seen = (name: string, code: number, counters: string[], share: number, causes: Record<string, string>): EventKind => ({
  name,
  code,
  counters,
  level: code > 8 ? 3 : 1,
  share,
  minutes: code > 8 ? 600 : 10,
  causes,
});
const sightings = { 误报: '回看录像确认无火情后复位', 动火作业: '核对动火证，安排专人看护', 真实火情: '组织扑救和疏散' };

const eye: Family = {
  deviceTypes: [kinds.fireEye],
  handlingCode: 6,
  messageType: messageKinds.fireEye,
  pace: 14,
  sensorPrefix: 'EYE',
  settings: (site, device, random) => {
    const { pointName, pointLocation } = site.placeOf(device);
    return { videoName: `${pointName}摄像机`, channelNo: random.between(1, 64), videoLocation: `${pointLocation}及周边通道` };
  },
  events: [
    seen('火焰', 8, ['flameCount'], 1, sightings),
    seen('烟雾', 2, ['smokeCount'], 3, sightings),
    seen('遮挡', 16, ['occlusionCount'], 4, { 货物遮挡: '移开遮挡物', 镜头污染: '清洁镜头' }),
    seen('故障', 32, ['faultEventCount'], 2, { 视频丢失: '检查网络和供电', 镜头损坏: '更换摄像机' }),
  ],
};

/** Every kind of monitored device, by the name under which its events are raised. */
export const families = {
  'water-gauge': waterGauge,
  immersion,
  smoke,
  hydrant,
  electrical,
  acousto,
  fire,
  early,
  eye,
} satisfies Record<string, Family>;

export type FamilyName = keyof typeof families;
export const familyNames = Object.keys(families) as FamilyName[];

export const familyOf = (deviceType: number): FamilyName | undefined =>
  familyNames.find((name) => (families[name].deviceTypes as readonly number[]).includes(deviceType));

/** An event's kind, by the number that handling forms know it by. */
export const eventKind = (family: FamilyName, faultEventType: number): EventKind =>
  (families[family] as Family).events[faultEventType - 1];

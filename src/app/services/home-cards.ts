export interface HomeCount {
  text: string;
  /** The field of the home data that holds this count. */
  key: string;
  count: number;
  color?: string;
}

/** One feature's figures on the home page. */
export interface HomeCard {
  /** The feature's id in the app catalogue. */
  id: number;
  name: string;
  counts: HomeCount[];
  /** The latest home data has this card. */
  show: boolean;
  /** A monitoring card with anything to report. */
  fault?: boolean;
}

export interface HomeCards {
  topCounts: HomeCard[];
  fireAlarm: HomeCard;
  iotCounts: HomeCard[];
  veryEarly: HomeCard;
  eyeAndElectricalCounts: HomeCard[];
}

const orange = '#fd5a1c';
const green = 'var(--color-normal)';
const alarm = '#e60001';
const fault = '#FFA347';
const offline = 'rgb(131,131,131)';
const supervisory = 'rgb(85, 187, 251)';

function card(id: number, name: string, ...counts: [text: string, key: string, color?: string][]): HomeCard {
  return { id, name, show: false, counts: counts.map(([text, key, color]) => ({ text, key, color, count: 0 })) };
}

export function createHomeCards(): HomeCards {
  return {
    topCounts: [
      card(29, '任务管理', ['执行中', 'executing', orange], ['未开始', 'notStarted', '#353535']),
      card(15, '故障报修', ['待指派', 'toBeAssigned', orange], ['审核中', 'audit']),
      card(1, '巡查工单', ['执行中', 'executing', orange], ['审核中', 'toBeAudit']),
      card(14, '维保记录', ['总数', 'deviceCount'], ['正常', 'normalDeviceCount', green], ['故障', 'faultDeviceCount', orange]),
      card(
        13,
        '设备管理',
        ['总数', 'deviceTotalNum'],
        ['正常', 'deviceNormalNum', green],
        ['异常', 'deviceExceptionNum', orange],
      ),
      card(16, '值班记录', ['合计', 'totalCount'], ['隔离', 'isolateCount'], ['故障', 'faultCount', orange]),
      card(21, '月度工单', ['总任务', 'taskNum'], ['已完成', 'completedNum'], ['未完成', 'checkCompletedNumDesc', orange]),
    ],
    fireAlarm: card(4, '火警主机', ['火警', 'fireSum', alarm], ['故障', 'faultSum', fault], ['监视', 'monitorSum', supervisory]),
    iotCounts: [
      card(10, '水压监测', ['报警', 'alarmEvent', alarm], ['离线', 'offLine', offline], ['异常', 'faultEvent', fault]),
      card(11, '智能水浸', ['报警', 'alarmEvent', alarm], ['离线', 'offLine', offline], ['异常', 'faultEvent', fault]),
      card(9, '智能消火栓', ['报警', 'alarmEvent', alarm], ['离线', 'offLine', offline], ['异常', 'faultEvent', fault]),
      card(8, '智能烟感', ['报警', 'smokeNum', alarm], ['离线', 'offLine', offline], ['异常', 'sensorFault', fault]),
      card(28, '声光报警', ['报警', 'failDevice', alarm], ['离线', 'offLine', offline]),
    ],
    veryEarly: card(
      20,
      '极早期预警',
      ['火警2', 'fireAlarm2Total'],
      ['火警1', 'fireAlarm1Total'],
      ['行动', 'actionTotal'],
      ['警告', 'alarmTotal'],
      ['故障', 'faultTotal'],
    ),
    eyeAndElectricalCounts: [
      card(
        31,
        'Nerolux',
        ['火焰', 'flameCount'],
        ['烟雾', 'smokeCount'],
        ['遮挡', 'occlusionCount'],
        ['故障', 'faultEventCount'],
      ),
    ],
  };
}

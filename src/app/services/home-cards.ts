import { deviceKinds } from '@app/kinds';
import { DeviceKind, KindCount } from '@app/kinds/device-kind';
import { earlyWarning } from '@app/kinds/early-warning';
import { fireAlarm } from '@app/kinds/fire-alarm';
import { fireEye } from '@app/kinds/fire-eye';

/** `count` is "-" when the backend left out all figures of the card. */
export type HomeCount = KindCount & { count: number | '-' };

/** A feature on the home page, with its numbers. */
export interface HomeCard {
  /** Id of the feature in the app catalogue. */
  id: number;
  name: string;
  counts: HomeCount[];
  /** Whether the latest data contain this card. */
  show: boolean;
  /** Whether a monitoring card has anything to report. */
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
function card(id: number, name: string, ...counts: [text: string, key: string, color?: string][]): HomeCard {
  return { id, name, show: false, counts: counts.map(([text, key, color]) => ({ text, key, color, count: 0 })) };
}

function cardsOf(...kinds: DeviceKind[]): HomeCard[] {
  return kinds.flatMap(({ app, card }) =>
    card ? [{ id: app.id, name: card.name, show: false, counts: card.counts.map((count) => ({ ...count, count: 0 })) }] : [],
  );
}

export function createHomeCards(): HomeCards {
  // These cards have their own positions on the home page.
  const apart = [fireAlarm, earlyWarning, fireEye];
  const [fireCard, earlyCard, ...eyeCards] = cardsOf(...apart);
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
    fireAlarm: fireCard,
    iotCounts: cardsOf(...deviceKinds.filter((kind) => !apart.includes(kind))),
    veryEarly: earlyCard,
    eyeAndElectricalCounts: eyeCards,
  };
}

import type { Site } from './site';
import type { Row } from './table';
import { ago, day, timeText } from './time';

const causes = ['isolate', 'noResponse', 'errorResponse', 'dirty', 'other'] as const;
type Cause = (typeof causes)[number];

type Causes = Record<`${Cause}Count`, number> & Record<`${Cause}Description`, string>;

/** What the control room still had to clear at the end of a day, by cause. */
export type DutyRecord = Row & Causes & { projectId: number; fillTime: string; fillUserId: number; imageUrls: string[] };

const descriptions: Record<Cause, string> = {
  isolate: '装修施工区域探测器临时隔离',
  noResponse: '回路通信中断，已通知维保',
  errorResponse: '地址编码错误，待重新登记',
  dirty: '探测器污染，已列入清洗计划',
  other: '备用电源电量偏低',
};

const nothingLeft: Causes = {
  isolateCount: 0,
  isolateDescription: '',
  noResponseCount: 0,
  noResponseDescription: '',
  errorResponseCount: 0,
  errorResponseDescription: '',
  dirtyCount: 0,
  dirtyDescription: '',
  otherCount: 0,
  otherDescription: '',
};

export function addDutyRecords(site: Site): void {
  for (const { id: projectId } of site.projects.all) {
    for (let age = 75; age >= 0; age--) site.dutyRecords.add(recordOf(site, projectId, age));
  }
}

function recordOf({ random, members }: Site, projectId: number, age: number): Omit<DutyRecord, 'id'> {
  const record: Omit<DutyRecord, 'id'> = {
    projectId,
    fillTime: timeText(ago(age * day)),
    fillUserId: random.pick(members.where({ projectId })).userId,
    imageUrls: [],
    ...nothingLeft,
  };
  for (const cause of random.some(causes, random.between(0, 3))) {
    record[`${cause}Count`] = random.between(1, 6);
    record[`${cause}Description`] = descriptions[cause];
  }
  return record;
}

/** Signals left in a record, whatever their cause. */
export function dutyTotal(record: DutyRecord): number {
  return causes.reduce((total, cause) => total + record[`${cause}Count`], 0);
}

/*
 * Generates daily fault records and turns them into star ratings. addDutyRecords stores the star
 * limits and the records of each project; faultLevelOf later reads those limits back and compares
 * them with the faults that remain without isolated devices. Members must exist first, since each
 * record takes its fillUserId from them.
 */
import type { Site } from './site';
import type { Row } from './table';
import { ago, day, timeText } from './time';

/**
 * These names are also the prefixes of the record fields, so a new cause needs entries in
 * descriptions and noFaults too.
 */
const causes = ['isolate', 'noResponse', 'errorResponse', 'dirty', 'other'] as const;
type Cause = (typeof causes)[number];

type Causes = Record<`${Cause}Count`, number> & Record<`${Cause}Description`, string>;

/** Number of unresolved faults at the end of a day, by cause. */
export type DutyRecord = Row & Causes & { projectId: number; fillTime: string; fillUserId: number; imageUrls: string[] };

const descriptions: Record<Cause, string> = {
  isolate: '装修施工区域探测器临时隔离',
  noResponse: '回路通信中断，已通知维保',
  errorResponse: '地址编码错误，待重新登记',
  dirty: '探测器污染，已列入清洗计划',
  other: '备用电源电量偏低',
};

const photos = ['消防控制室', '湿式报警阀间'].map((spot) => `{files}/spot/${encodeURIComponent(spot)}.svg`);

const noFaults: Causes = {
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

/** Highest number of faults for each number of stars. Days with more faults get one star. */
export interface FaultLevels extends Row {
  projectId: number;
  level5: number;
  level4: number;
  level3: number;
  level2: number;
}

export function addDutyRecords(site: Site): void {
  for (const { id: projectId } of site.projects.all) {
    site.faultLevels.add({ projectId, level5: 2, level4: 5, level3: 9, level2: 14 });
    for (let age = 75; age >= 0; age--) site.dutyRecords.add(recordOf(site, projectId, age));
  }
}

function recordOf({ random, members, projects }: Site, projectId: number, age: number): Omit<DutyRecord, 'id'> {
  // An even age gives both photos and an odd age only the second. noFaults covers the causes that
  // the loop below doesn't draw.
  const record: Omit<DutyRecord, 'id'> = {
    projectId,
    fillTime: timeText(ago(age * day)),
    fillUserId: random.pick(members.where({ projectId })).userId,
    imageUrls: projects.get(projectId)?.photosOff ? [] : photos.slice(age % 2),
    ...noFaults,
  };
  for (const cause of random.some(causes, random.between(0, 3))) {
    record[`${cause}Count`] = random.between(1, 6);
    record[`${cause}Description`] = descriptions[cause];
  }
  return record;
}

/** Number of faults of all causes. */
export function dutyTotal(record: DutyRecord): number {
  return causes.reduce((total, cause) => total + record[`${cause}Count`], 0);
}

/** Isolated devices don't count as faults. */
export function faultsIn(record: DutyRecord): number {
  return dutyTotal(record) - record.isolateCount;
}

/** Rates a day with one to five stars. */
export function faultLevelOf(site: Site, record: DutyRecord): number {
  // The project needs a row of limits; without one, the search below throws.
  const [bands] = site.faultLevels.where({ projectId: record.projectId });
  const faults = faultsIn(record);
  // Limits rise as stars fall, so the search starts at five. With limits of 2, 5, 9 and 14, 7
  // faults exceed 2 and 5 but fit 9, which gives 3 stars; 15 faults give 1.
  return [5, 4, 3, 2].find((stars) => faults <= bands[`level${stars}` as 'level5']) ?? 1;
}

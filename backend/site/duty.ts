import type { Site } from './site';
import type { Row } from './table';
import { ago, day, timeText } from './time';

const causes = ['isolate', 'noResponse', 'errorResponse', 'dirty', 'other'] as const;
type Cause = (typeof causes)[number];

/** What the control room still had to clear at the end of a day, by cause. */
export type DutyRecord = Row &
  Record<`${Cause}Count`, number> &
  Record<`${Cause}Description`, string> & { projectId: number; fillTime: string; fillUserId: number; imageUrls: string[] };

const descriptions: Record<Cause, string> = {
  isolate: '装修施工区域探测器临时隔离',
  noResponse: '回路通信中断，已通知维保',
  errorResponse: '地址编码错误，待重新登记',
  dirty: '探测器污染，已列入清洗计划',
  other: '备用电源电量偏低',
};

export function addDutyRecords(site: Site): void {
  const { random } = site;
  for (const { id: projectId } of site.projects.all) {
    for (let age = 75; age >= 0; age--) {
      const counts = causes.map((cause) => [cause, random.chance(0.5) ? random.between(1, 6) : 0] as const);
      const entries = counts.flatMap(([cause, count]) => [
        [`${cause}Count`, count],
        [`${cause}Description`, count ? descriptions[cause] : ''],
      ]);
      site.dutyRecords.add({
        ...(Object.fromEntries(entries) as Omit<DutyRecord, 'id' | 'projectId' | 'fillTime' | 'fillUserId' | 'imageUrls'>),
        projectId,
        fillTime: timeText(ago(age * day)),
        fillUserId: random.pick(site.members.where({ projectId })).userId,
        imageUrls: [],
      });
    }
  }
}

/** Signals left in a record, whatever their cause. */
export function dutyTotal(record: DutyRecord): number {
  return causes.reduce((total, cause) => total + record[`${cause}Count`], 0);
}

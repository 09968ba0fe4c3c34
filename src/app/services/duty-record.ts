/** Why signals of devices are still to be cleared, in the order of all duty screens. */
export const dutyCauses = [
  { name: '隔离', count: 'isolateCount', description: 'isolateDescription', missing: '请填写隔离描述情况!' },
  { name: '无应答', count: 'noResponseCount', description: 'noResponseDescription', missing: '请填写无应答描述情况!' },
  { name: '错误应答', count: 'errorResponseCount', description: 'errorResponseDescription', missing: '请填写错误应答描述情况!' },
  { name: '脏', count: 'dirtyCount', description: 'dirtyDescription', missing: '请填写脏描述情况!' },
  { name: '其他故障', count: 'otherCount', description: 'otherDescription', missing: '请填写其他描述情况!' },
] as const;

type Cause = (typeof dutyCauses)[number];

/** What the staff on duty write down: how many signals are left, and why. */
export type DutyForm = Record<Cause['count'], number | ''> & Record<Cause['description'], string> & { imageUrls: string[] };

/** A project's account of one day. */
export interface DutyRecord extends Partial<DutyForm> {
  id: number;
  fillTime?: string;
  fillOrgUserName?: string;
  /** Stars, from 1 to 5. */
  faultLevel?: number;
  /** Signals that are left but for those that are isolated. */
  faultCount?: number;
}

/** The highest number of faults that still earns a day so many stars. */
export interface FaultLevelSettings {
  level5: number;
  level4: number;
  level3: number;
  level2: number;
}

/** Day by day. */
export interface DutyChart {
  timeList: string[];
  faultList: (number | null)[];
  isolateList: (number | null)[];
}

/** Both "YYYY-MM". */
export interface Months {
  startTime: string;
  endTime: string;
}

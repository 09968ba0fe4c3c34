/** Reasons why device signals are not cleared yet, in the order in which all screens show them. */
export const dutyCauses = [
  { name: '隔离', count: 'isolateCount', description: 'isolateDescription', missing: '请填写隔离描述情况!' },
  { name: '无应答', count: 'noResponseCount', description: 'noResponseDescription', missing: '请填写无应答描述情况!' },
  { name: '错误应答', count: 'errorResponseCount', description: 'errorResponseDescription', missing: '请填写错误应答描述情况!' },
  { name: '脏', count: 'dirtyCount', description: 'dirtyDescription', missing: '请填写脏描述情况!' },
  { name: '其他故障', count: 'otherCount', description: 'otherDescription', missing: '请填写其他描述情况!' },
] as const;

type Cause = (typeof dutyCauses)[number];

/** The number of remaining device signals and a description for each reason. */
export type DutyForm = Record<Cause['count'], number> & Record<Cause['description'], string> & { imageUrls: string[] };

/** How many device signals remained at the end of a day, with the photos and the author of the record. */
export interface DutyRecord extends Partial<DutyForm> {
  id: number;
  fillTime?: string;
  fillOrgUserName?: string;
  /** 1 to 5 stars. */
  faultLevel?: number;
  /** Number of remaining signals, without isolated ones. */
  faultCount?: number;
}

/** The maximum number of faults for each star rating. */
export interface FaultLevelSettings {
  level5: number;
  level4: number;
  level3: number;
  level2: number;
}

/** Values by day. */
export interface DutyChart {
  timeList: string[];
  faultList: (number | null)[];
  isolateList: (number | null)[];
}

/** The first and last month, "YYYY-MM". */
export interface Months {
  startTime: string;
  endTime: string;
}

import { CheckResult } from '@app/services/task';

/** What the check points of a month can be filtered by. */
export const inspectType = [
  { text: '未检', value: CheckResult.Undetected },
  { text: '故障', value: CheckResult.Fault },
  { text: '正常', value: CheckResult.Normal },
];

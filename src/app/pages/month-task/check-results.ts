import { CheckResult } from '@app/services/task';

/** Inspection results by which check points can be filtered. */
export const inspectType = [
  { text: '未检', value: CheckResult.Undetected },
  { text: '故障', value: CheckResult.Fault },
  { text: '正常', value: CheckResult.Normal },
];

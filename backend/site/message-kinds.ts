/** Codes of the message categories. */
export const messageKinds = {
  projectAudit: -4,
  water: -3,
  fireEye: -2,
  fireAlarm: -1,
  work: 2,
  audit: 3,
  repair: 4,
  waterLeak: 7,
  hydrant: 8,
  smoke: 9,
  electricalFire: 10,
  earlyWarning: 13,
  bigScreen: 14,
  acousto: 15,
  report: 16,
} as const;

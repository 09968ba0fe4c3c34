import type { ThresholdField, ThresholdValues } from '@app/services/electrical-fire.service';

interface ThresholdRow {
  label: string;
  /** One field, or two for the limits of a range. */
  fields: readonly ThresholdField[];
}

export interface ThresholdGroup {
  title: string;
  /** Title in forms, which show all values of the group in one row. */
  summary: string;
  usual: readonly string[];
  rows: readonly ThresholdRow[];
}

const rowsOf = <N extends number>(numbers: readonly N[], label: string, fields: (number: N) => ThresholdField[]) =>
  numbers.map((number) => ({ label: label + number, fields: fields(number) }));

/** All alarm thresholds of an electrical-fire monitor. */
export const thresholdGroups: readonly ThresholdGroup[] = [
  {
    title: '漏电值上限(mA)',
    summary: '漏电值上限(mA)',
    usual: ['500'],
    rows: [{ label: '漏电值', fields: ['leakageAlarmValue'] }],
  },
  {
    title: '温度值上限(℃)',
    summary: '温度值上限(℃)',
    usual: ['80'],
    rows: rowsOf([1, 2, 3, 4] as const, '温度', (channel) => [`tempAlarmValue${channel}`]),
  },
  {
    title: '电流值上限(A)',
    summary: '电流值上限(A)',
    usual: ['63'],
    rows: rowsOf([1, 2, 3] as const, '电流', (phase) => [`currentAlarmValue${phase}`]),
  },
  {
    title: '电压值上限(V)',
    summary: '电压值范围(V)',
    usual: ['187', '256'],
    rows: rowsOf([1, 2, 3] as const, '电压值', (phase) => [`voltageAlarmValueMin${phase}`, `voltageAlarmValueMax${phase}`]),
  },
];

const fields = thresholdGroups.flatMap(({ rows, usual }) =>
  rows.flatMap((row) => row.fields.map((field, index) => [field, usual[index]] as const)),
);

export const usualThresholds = (): ThresholdValues => Object.fromEntries(fields);

/** Returns only the thresholds of a record. Missing ones become empty strings. */
const thresholdsOf = (record: ThresholdValues): ThresholdValues =>
  Object.fromEntries(fields.map(([field]) => [field, `${record[field] ?? ''}`]));

/** Returns all values of a group as one text. */
export const summaryOf = ({ rows }: ThresholdGroup, values: ThresholdValues): string =>
  rows.map((row) => row.fields.map((field) => values[field]).join('~')).join(',');

/** Thresholds of one monitor in a form. New monitors have the default values. */
export class Thresholds {
  values: ThresholdValues;

  constructor(stored?: ThresholdValues) {
    this.values = stored ? thresholdsOf(stored) : usualThresholds();
  }
}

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
  rows: readonly ThresholdRow[];
}

const rowsOf = <N extends number>(numbers: readonly N[], label: string, fields: (number: N) => ThresholdField[]) =>
  numbers.map((number) => ({ label: label + number, fields: fields(number) }));

/** All alarm thresholds of an electrical-fire monitor. */
export const thresholdGroups: readonly ThresholdGroup[] = [
  {
    title: '漏电值上限(mA)',
    summary: '漏电值上限(mA)',
    rows: [{ label: '漏电值', fields: ['leakageAlarmValue'] }],
  },
  {
    title: '温度值上限(℃)',
    summary: '温度值上限(℃)',
    rows: rowsOf([1, 2, 3, 4] as const, '温度', (channel) => [`tempAlarmValue${channel}`]),
  },
  {
    title: '电流值上限(A)',
    summary: '电流值上限(A)',
    rows: rowsOf([1, 2, 3] as const, '电流', (phase) => [`currentAlarmValue${phase}`]),
  },
  {
    title: '电压值上限(V)',
    summary: '电压值范围(V)',
    rows: rowsOf([1, 2, 3] as const, '电压值', (phase) => [`voltageAlarmValueMin${phase}`, `voltageAlarmValueMax${phase}`]),
  },
];

export const usualThresholds = (): ThresholdValues => ({
  leakageAlarmValue: '500',
  tempAlarmValue1: '80',
  tempAlarmValue2: '80',
  tempAlarmValue3: '80',
  tempAlarmValue4: '80',
  currentAlarmValue1: '63',
  currentAlarmValue2: '63',
  currentAlarmValue3: '63',
  voltageAlarmValueMin1: '187',
  voltageAlarmValueMax1: '256',
  voltageAlarmValueMin2: '187',
  voltageAlarmValueMax2: '256',
  voltageAlarmValueMin3: '187',
  voltageAlarmValueMax3: '256',
});

/** Returns only the thresholds of a record. Missing ones become empty strings. */
function thresholdsOf(record: Partial<ThresholdValues>): ThresholdValues {
  const values = usualThresholds();
  const fields = thresholdGroups.flatMap(({ rows }) => rows.flatMap((row) => row.fields));
  for (const field of fields) values[field] = `${record[field] ?? ''}`;
  return values;
}

/** Returns all values of a group as one text. */
export const summaryOf = ({ rows }: ThresholdGroup, values: Partial<ThresholdValues>): string =>
  rows.map((row) => row.fields.map((field) => values[field]).join('~')).join(',');

/** Thresholds of one monitor in a form. New monitors have the default values. */
export class Thresholds {
  values: ThresholdValues;

  constructor(stored?: Partial<ThresholdValues>) {
    this.values = stored ? thresholdsOf(stored) : usualThresholds();
  }
}

import { Day, toDay } from './days';

export interface RangeCalendarOptions {
  title: string;
  pickMode: 'range';
  /** Whether days before today can be selected. */
  canBackwardsSelected: boolean;
  /** Initial selection; today by default. */
  defaultDateRange: { from?: Date | string | null; to?: Date | string | null };
  /** First and last day that can be selected. */
  from?: Date | string;
  to?: Date | string;
  monthFormat: string;
  /** Names of the months in the month picker. */
  monthPickerFormat?: readonly string[];
  weekdays: readonly string[];
  closeLabel: string;
  doneLabel: string;
}

/** Default options for `pickRange`. */
export const rangeCalendarOptions: Readonly<RangeCalendarOptions> = {
  title: '选择时间',
  pickMode: 'range',
  canBackwardsSelected: true,
  defaultDateRange: {},
  monthFormat: 'YYYY 年 MM 月 ',
  weekdays: ['日', '一', '二', '三', '四', '五', '六'],
  closeLabel: '取消',
  doneLabel: '确定',
};

const firstDay = '2000-01-01';
const lastDay = '2070-12-31';

export function limitsOf({
  from,
  to,
  canBackwardsSelected,
}: Pick<RangeCalendarOptions, 'from' | 'to' | 'canBackwardsSelected'>): {
  first: Day;
  last: Day;
} {
  const first = toDay(from) ?? firstDay;
  const today = toDay(new Date()) ?? first;
  return { first: canBackwardsSelected || first > today ? first : today, last: toDay(to) ?? lastDay };
}

import { Day, toDay } from './days';

export interface RangeCalendarOptions {
  title: string;
  pickMode: 'range';
  /** Days before today can be picked. */
  canBackwardsSelected: boolean;
  /** What is shown as chosen at first: today, unless something else is told. */
  defaultDateRange: { from?: Date | string | null; to?: Date | string | null };
  /** The first and the last day that can be picked. */
  from?: Date | string;
  to?: Date | string;
  monthFormat: string;
  /** The months' names where the user jumps to one. */
  monthPickerFormat?: readonly string[];
  weekdays: readonly string[];
  closeLabel: string;
  doneLabel: string;
}

/** How the range calendar looks and works everywhere; a screen adds to it what it needs. */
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

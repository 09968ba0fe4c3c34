import { EventPeriod } from './alarm-event';
import { formatDate } from './utilities';

export const today = (): string => formatDate(new Date());

function yesterday(): string {
  const date = new Date();
  date.setDate(date.getDate() - 1);
  return formatDate(date);
}

/**
 * Returns the first and last day of a list or chart. If the period ends today, its `endTime` is always the current day,
 * even if the screen stays open past midnight.
 */
export function periodOf(createTime: string, endTime = today()): EventPeriod {
  const endsToday = endTime === today();
  return {
    createTime,
    get endTime() {
      return endsToday ? today() : endTime;
    },
  };
}

/**
 * The default period for lists of current events. It includes yesterday, because a fire may have started shortly before
 * midnight.
 */
export const sinceYesterday = (): EventPeriod => periodOf(yesterday());

/** The current month until today. On the first day of a month, yesterday is included. */
export function monthToDate(): EventPeriod {
  const firstDay = formatDate(new Date(), 'YYYY-MM-01');
  return firstDay === today() ? sinceYesterday() : periodOf(firstDay);
}

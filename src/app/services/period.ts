import { EventPeriod } from './alarm-event';
import { formatDate } from './utilities';

export const today = (): string => formatDate(new Date());

function yesterday(): string {
  const date = new Date();
  date.setDate(date.getDate() - 1);
  return formatDate(date);
}

/**
 * The first and last day of a list or chart. The `endTime` of a period that ends today is always the current day, even if the
 * screen stays open past midnight.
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

/** The default for current events: shortly after midnight, a fire that began before midnight must still be listed. */
export const sinceYesterday = (): EventPeriod => periodOf(yesterday());

/** From the first day of this month until today. On the first day of a month it begins yesterday. */
export function monthToDate(): EventPeriod {
  const firstDay = formatDate(new Date(), 'YYYY-MM-01');
  return firstDay === today() ? sinceYesterday() : periodOf(firstDay);
}

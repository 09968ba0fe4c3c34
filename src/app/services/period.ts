import { EventPeriod } from './alarm-event';
import { formatDate } from './utilities';

export const today = (): string => formatDate(new Date());

function yesterday(): string {
  const date = new Date();
  date.setDate(date.getDate() - 1);
  return formatDate(date);
}

/**
 * The days that a list or a chart is about. A period that ends today is meant to last until now: its `endTime` is always the
 * current day, also when the screen is left open past midnight.
 */
export function periodOf(createTime: string, endTime = today()): EventPeriod {
  const lastsUntilNow = endTime === today();
  return {
    createTime,
    get endTime() {
      return lastsUntilNow ? today() : endTime;
    },
  };
}

/** For what is watched now: shortly after midnight a fire that began before it must still be shown. */
export const sinceYesterday = (): EventPeriod => periodOf(yesterday());

/** From the first day of this month until today; on the first day itself from yesterday. */
export function monthToDate(): EventPeriod {
  const firstDay = formatDate(new Date(), 'YYYY-MM-01');
  return firstDay === today() ? sinceYesterday() : periodOf(firstDay);
}

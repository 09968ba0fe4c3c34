import { EventPeriod } from './alarm-event';
import { formatDate } from './utilities';

function dayAfter(days: number): string {
  const date = new Date();
  date.setDate(date.getDate() + days);
  return formatDate(date);
}

export const today = (): string => dayAfter(0);
export const tomorrow = (): string => dayAfter(1);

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
export const sinceYesterday = (): EventPeriod => periodOf(dayAfter(-1));

/** The current month until today. On the first day of a month, yesterday is included. */
export function monthToDate(): EventPeriod {
  const firstDay = formatDate(new Date(), 'YYYY-MM-01');
  return firstDay === today() ? sinceYesterday() : periodOf(firstDay);
}

/**
 * Extends the period of a query by a day if it ends today. The phone's date may be behind the backend's, because of its clock or
 * time zone, and then the newest events have tomorrow's date.
 */
export function withNewest<Q extends object>(query: Q): Q {
  const ends = Object.entries(query).filter(([field, value]) => /^end(Time|Date)$/.test(field) && value === today());
  return ends.length ? { ...query, ...Object.fromEntries(ends.map(([field]) => [field, tomorrow()])) } : query;
}

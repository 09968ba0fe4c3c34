import { formatDate } from '@app/services/utilities';

/** A day as "YYYY-MM-DD": texts sort as the days do, and know no time zone. */
export type Day = string;

export interface DayRange {
  from?: Day;
  to?: Day;
}

/** A month's place in the scrolled calendar. */
export interface MonthPlace {
  year: number;
  month: number;
  top: number;
  height: number;
}

export const headingHeight = 48;
export const weekHeight = 48;

export const toDay = (value?: Date | string | null): Day | undefined =>
  (typeof value === 'string' ? value.slice(0, 10) : formatDate(value)) || undefined;

export function toDate(day: Day): Date {
  const [year, month, date] = day.split('-').map(Number);
  return new Date(year, month - 1, date);
}

/** The first tap begins a range, the second ends it; a day before the beginning begins anew. */
export function chooseDay({ from, to }: DayRange, day: Day): DayRange {
  return from && !to && day >= from ? { from, to: day } : { from: day };
}

/** The weekday on which a month begins, Sunday first. */
export const firstWeekday = (year: number, month: number): number => new Date(year, month - 1, 1).getDay();

export function daysOf({ year, month }: Pick<MonthPlace, 'year' | 'month'>): Day[] {
  const prefix = formatDate(new Date(year, month - 1, 1), 'YYYY-MM');
  return Array.from(
    { length: new Date(year, month, 0).getDate() },
    (_, index) => `${prefix}-${String(index + 1).padStart(2, '0')}`,
  );
}

/** All months from the first to the last day, one below the other. */
export function layOutMonths(first: Day, last: Day): MonthPlace[] {
  const places: MonthPlace[] = [];
  let top = 0;
  for (
    let day = toDate(`${first.slice(0, 7)}-01`);
    formatDate(day) <= last;
    day = new Date(day.getFullYear(), day.getMonth() + 1, 1)
  ) {
    const place = { year: day.getFullYear(), month: day.getMonth() + 1 };
    const weeks = Math.ceil((firstWeekday(place.year, place.month) + daysOf(place).length) / 7);
    places.push({ ...place, top, height: headingHeight + weeks * weekHeight });
    top += headingHeight + weeks * weekHeight;
  }
  return places;
}

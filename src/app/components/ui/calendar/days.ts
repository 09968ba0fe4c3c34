import { formatDate } from '@app/services/utilities';

/** A day as "YYYY-MM-DD", which can be compared as text and has no time zone. */
export type Day = string;

export interface DayRange {
  from?: Day;
  to?: Day;
}

/** Position of a month in the scrolled calendar, in pixels. */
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

/** The first tap sets the start and the second tap the end. A day before the start becomes the new start. */
export function chooseDay({ from, to }: DayRange, day: Day): DayRange {
  return from && !to && day >= from ? { from, to: day } : { from: day };
}

/** Weekday of the first day of a month; 0 is Sunday. */
export const firstWeekday = (year: number, month: number): number => new Date(year, month - 1, 1).getDay();

export function daysOf({ year, month }: Pick<MonthPlace, 'year' | 'month'>): Day[] {
  const prefix = formatDate(new Date(year, month - 1, 1), 'YYYY-MM');
  return Array.from(
    { length: new Date(year, month, 0).getDate() },
    (_, index) => `${prefix}-${String(index + 1).padStart(2, '0')}`,
  );
}

/** Calculates the positions of all months from `first` to `last`. */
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

import { dateText, minute } from './time';

/** Repetition of a published task. Dates have the form "YYYY-MM-DD", optionally followed by a time. */
export interface Schedule {
  /** 0 repeated, 1 daily, 2 once. */
  periodType: number;
  /** From 7 (weekly) to 0 (every two years). */
  taskPeriodType: number;
  periodStartTime: string;
  periodEndTime: string;
  /** For daily tasks: 1 repeats the task every `intervalTime` hours between `checkStartTime` and `checkEndTime`. */
  checkCount?: number;
  checkStartTime?: string;
  checkEndTime?: string;
  intervalTime?: number;
}

/** Period of a work order. `checkStartTime` and `checkEndTime` are set only if there are several per day. */
interface Period {
  periodStartTime: string;
  periodEndTime: string;
  checkStartTime: string;
  checkEndTime: string;
}

const week = 7;
const halfMonth = 6;
const monthsOfCycle = [24, 12, 6, 3, 2, 1];

export const dayOf = (text: string): string => text.slice(0, 10);

function partsOf(day: string): [year: number, month: number, date: number] {
  const [year, month, date] = day.split('-').map(Number);
  return [year, month - 1, date];
}

function addDays(day: string, days: number): string {
  const [year, month, date] = partsOf(day);
  return dateText(new Date(year, month, date + days));
}

/** Returns the last day of the month if the month is too short. */
function addMonths(day: string, months: number): string {
  const [year, month, date] = partsOf(day);
  const last = new Date(year, month + months + 1, 0).getDate();
  return dateText(new Date(year, month + months, Math.min(date, last)));
}

/**
 * First day of period `number`. It is computed from the task's first day, so that a task starting on the 31st returns
 * to the 31st after a short month.
 */
function startOf({ periodType, taskPeriodType }: Schedule, first: string, number: number): string {
  if (periodType === 1) return addDays(first, number);
  if (taskPeriodType === week) return addDays(first, number * 7);
  if (taskPeriodType === halfMonth) return addDays(addMonths(first, number >> 1), (number % 2) * 15);
  return addMonths(first, number * monthsOfCycle[taskPeriodType]);
}

/** Splits a task into consecutive periods. The last one ends with the task. */
export function periodsOf(schedule: Schedule): Period[] {
  const first = dayOf(schedule.periodStartTime);
  const last = dayOf(schedule.periodEndTime);
  const wholeDays = { checkStartTime: '', checkEndTime: '' };
  if (schedule.periodType === 2) return [{ periodStartTime: first, periodEndTime: last, ...wholeDays }];
  const periods: Period[] = [];
  for (let start = first; start <= last;) {
    const next = startOf(schedule, first, periods.length + 1);
    const end = addDays(next, -1);
    periods.push({ periodStartTime: start, periodEndTime: end < last ? end : last, ...wholeDays });
    start = next;
  }
  return schedule.periodType === 1 && schedule.checkCount === 1 ? periods.flatMap((day) => roundsOf(schedule, day)) : periods;
}

const minutesOf = (text = ''): number => {
  const [, hours, minutes] = /(\d\d):(\d\d)/.exec(text) ?? [];
  return Number(hours) * 60 + Number(minutes);
};

/** Splits a day into several periods. Without an interval, there is only one. */
function roundsOf({ checkStartTime, checkEndTime, intervalTime }: Schedule, day: Period): Period[] {
  const end = minutesOf(checkEndTime);
  const length = intervalTime ? intervalTime * 60 : end;
  const at = (minutes: number) => {
    const two = (value: number) => String(value).padStart(2, '0');
    return `${day.periodStartTime} ${two(Math.floor(minutes / 60))}:${two(minutes % 60)}:00`;
  };
  const rounds: Period[] = [];
  for (let begin = minutesOf(checkStartTime); begin < end; begin += length) {
    rounds.push({ ...day, checkStartTime: at(begin), checkEndTime: at(Math.min(begin + length, end)) });
  }
  return rounds;
}

export const beginOf = ({ periodStartTime, checkStartTime }: Partial<Period>): string =>
  checkStartTime || `${dayOf(periodStartTime ?? '')} 00:00:00`;

export const endOf = ({ periodEndTime, checkEndTime }: Partial<Period>): string =>
  checkEndTime || `${dayOf(periodEndTime ?? '')} 23:59:59`;

export function reminderOf(period: Partial<Period>, minutes: number): Date {
  return new Date(new Date(beginOf(period).replace(' ', 'T')).getTime() - minutes * minute);
}

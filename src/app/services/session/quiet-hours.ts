import { QuietHours } from '@app/platform/push';

/** Quiet hours without push notifications, as in the notification settings. */
export interface DoNotDisturb {
  userId?: number;
  notDisturb: boolean;
  /** "HH:mm" */
  fdStartTime?: string;
  fdEndTime?: string;
}

export const usualHours: QuietHours = { start: '23:00', end: '08:00' };

export const hoursOf = ({ fdStartTime, fdEndTime }: DoNotDisturb): QuietHours => ({
  start: fdStartTime || usualHours.start,
  end: fdEndTime || usualHours.end,
});

/**
 * Returns whether it is quiet now, and when this changes. Returns undefined if the times are invalid or there are no
 * quiet hours.
 */
export function quietHours(now: Date, settings: DoNotDisturb): { now: boolean; change: Date } | undefined {
  const hours = hoursOf(settings);
  const start = timeOn(now, hours.start);
  const end = timeOn(now, hours.end);
  if (!start || !end) return undefined;
  const passesMidnight = start.getHours() > end.getHours();
  if (start >= end && !passesMidnight) return undefined;
  const quiet = passesMidnight ? now >= start || now < end : now >= start && now < end;
  const next = quiet ? end : start;
  return { now: quiet, change: next > now ? next : nextDay(next) };
}

function timeOn(day: Date, time: string): Date | undefined {
  const [, hours, minutes] = /^(\d{1,2}):(\d{2})$/.exec(time) ?? [];
  return hours ? new Date(day.getFullYear(), day.getMonth(), day.getDate(), Number(hours), Number(minutes)) : undefined;
}

function nextDay(date: Date): Date {
  const next = new Date(date);
  next.setDate(next.getDate() + 1);
  return next;
}

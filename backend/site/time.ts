const two = (value: number) => String(value).padStart(2, '0');

export const minute = 60_000;
export const hour = 60 * minute;
export const day = 24 * hour;

/** A moment before now; a negative length lies ahead. */
export function ago(length: number): Date {
  return new Date(Date.now() - length);
}

export function dateText(date: Date): string {
  return `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())}`;
}

export function timeText(date: Date): string {
  return `${dateText(date)} ${two(date.getHours())}:${two(date.getMinutes())}:${two(date.getSeconds())}`;
}

const two = (value: number) => String(value).padStart(2, '0');

export const minute = 60_000;
export const hour = 60 * minute;
export const day = 24 * hour;

/** When tests, pictures and measurements take place, so that they mean the same at every hour. The setting CLOCK names another time. */
export const workday = process.env['CLOCK'] ?? '2026-06-17 10:00:00';

/** How far the site's clock is ahead of the machine's. */
let ahead = 0;

/** Sets the site's clock, which then goes on. Without a time it is the machine's. */
export function setClock(time?: string): void {
  ahead = time ? Date.parse(time) - Date.now() : 0;
}

export const now = (): number => Date.now() + ahead;

/** A moment before now; a negative length lies ahead. */
export const ago = (length: number): Date => new Date(now() - length);

export function dateText(date = ago(0)): string {
  return `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())}`;
}

export function timeText(date = ago(0)): string {
  return `${dateText(date)} ${two(date.getHours())}:${two(date.getMinutes())}:${two(date.getSeconds())}`;
}

/** A script that lets a page live in the site's time, where that isn't the machine's. */
export function clockOfPage(): string {
  if (!ahead) return '';
  return `{
  const ahead = ${now()} - Date.now();
  window.Date = new Proxy(Date, {
    construct: (real, values, made) => Reflect.construct(real, values.length ? values : [real.now() + ahead], made),
    get: (real, name) => (name === 'now' ? () => real.now() + ahead : Reflect.get(real, name)),
  });
}
`;
}

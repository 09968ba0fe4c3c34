const two = (value: number) => String(value).padStart(2, '0');

export const minute = 60_000;
export const hour = 60 * minute;
export const day = 24 * hour;

/** Fixed time for tests, screenshots and benchmarks. Can be changed with the environment variable CLOCK. */
export const testTime = process.env['CLOCK'] ?? '2026-06-17 10:00:00';

/** Difference between the backend's clock and the machine's clock in ms. */
let offset = 0;

/** Sets the backend's clock, or resets it to the machine's clock. */
export function setClock(time?: string): void {
  offset = time ? Date.parse(time) - Date.now() : 0;
}

export const now = (): number => Date.now() + offset;

/** Date `length` ms before now. Negative values are in the future. */
export const ago = (length: number): Date => new Date(now() - length);

export function dateText(date = ago(0)): string {
  return `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())}`;
}

export function timeText(date = ago(0)): string {
  return `${dateText(date)} ${two(date.getHours())}:${two(date.getMinutes())}:${two(date.getSeconds())}`;
}

/** JavaScript that sets the clock of a web page to the backend's clock. */
export function clockScript(): string {
  if (!offset) return '';
  return `{
  const ahead = ${now()} - Date.now();
  window.Date = new Proxy(Date, {
    construct: (real, values, made) => Reflect.construct(real, values.length ? values : [real.now() + ahead], made),
    get: (real, name) => (name === 'now' ? () => real.now() + ahead : Reflect.get(real, name)),
  });
}
`;
}

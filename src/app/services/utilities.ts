const isEmpty = (value: unknown): boolean =>
  value === '' ||
  value === null ||
  value === undefined ||
  value === -1 ||
  Number.isNaN(value) ||
  (Array.isArray(value) && !value.length);

/** Returns the query without empty fields. */
export function buildParams<T extends object>(query: T): Partial<T> {
  return Object.fromEntries(Object.entries(query).filter(([, value]) => !isEmpty(value))) as Partial<T>;
}

/** Converts a value from the backend to a number. Returns undefined if it is missing or invalid. */
export function numberOf(received: unknown): number | undefined {
  const value = received === '' || received === null ? NaN : Number(received);
  return Number.isFinite(value) ? value : undefined;
}

/** Returns the sum of the known numbers, or undefined if there are none. */
export function sumOf(counts: readonly unknown[]): number | undefined {
  const known = counts.flatMap((count) => numberOf(count) ?? []);
  return known.length ? known.reduce((sum, count) => sum + count, 0) : undefined;
}

/** Returns undefined if one of the numbers is missing. */
export const difference = (whole?: number, part?: number): number | undefined =>
  whole == null || part == null ? undefined : whole - part;

export function formatDate(date: Date | null | undefined, pattern = 'YYYY-MM-DD'): string {
  if (!date) return '';
  const values: [RegExp, number][] = [
    [/M+/, date.getMonth() + 1],
    [/D+/, date.getDate()],
    [/H+/, date.getHours()],
    [/m+/, date.getMinutes()],
    [/s+/, date.getSeconds()],
    [/q+/, Math.floor(date.getMonth() / 3) + 1],
    [/S/, date.getMilliseconds()],
  ];
  const year = String(date.getFullYear()).padStart(4, '0');
  return values.reduce(
    (text, [run, value]) => text.replace(run, (letters) => (letters.length === 1 ? `${value}` : `${value}`.padStart(2, '0'))),
    pattern.replace(/Y+/, (letters) => year.slice(-Math.min(letters.length, 4))),
  );
}

/**
 * Returns the day before a time. Searches for a new record start there, because the backend's clock may be behind the
 * phone's.
 */
export function dayBefore(time: string): string {
  const day = new Date(time.slice(0, 10));
  day.setUTCDate(day.getUTCDate() - 1);
  return day.toISOString().slice(0, 10);
}

export function getYearAndMonth(date: Date | string | number): string {
  return formatDate(new Date(date), 'YYYY-MM');
}

export function getMonthLastDay(date: Date): Date {
  return new Date(Date.UTC(date.getFullYear(), date.getMonth() + 1, 0));
}

export function percentageNum(part: number, whole: number): number {
  return whole === 0 ? 0 : Math.floor((part / whole) * 10000) / 100;
}

export function percentageStr(part: number, whole: number): string {
  return `${percentageNum(part, whole)}%`;
}

/** Returns the query parameters of a URL. */
export function getRequest(address: string): Record<string, string> {
  const start = address.indexOf('?');
  if (start < 0) return {};
  const pieces = address.slice(start + 1).split('&');
  return Object.fromEntries(
    pieces.map((piece) => {
      const [name, value = ''] = piece.split('=');
      const decode = (_: string, code: string) => String.fromCharCode(parseInt(code.replace('u', ''), 16));
      return [name, value.replace(/%(u[\da-fA-F]{4}|[\da-fA-F]{2})/g, decode)];
    }),
  );
}

export function getBlobFromBase64(dataAddress: string): Blob {
  const [head, data] = dataAddress.split(',');
  const type = head.slice(head.indexOf(':') + 1, head.indexOf(';'));
  return new Blob([Uint8Array.from(atob(data), (character) => character.charCodeAt(0))], { type });
}

export function deepCopy<T>(value: T): T {
  if (Array.isArray(value)) return value.map((item: unknown) => deepCopy(item)) as T;
  if (value === null || typeof value !== 'object' || Object.getPrototypeOf(value) !== Object.prototype) return value;
  return Object.fromEntries(Object.entries(value).map(([key, item]) => [key, deepCopy(item as unknown)])) as T;
}

import { formatDate } from '@app/services/utilities';
import type { WheelColumn } from './wheel.component';

export type DateFormat = 'YYYY-MM-DD' | 'YYYY-MM' | 'YYYY' | 'HH:mm';

export interface DateWheelOptions {
  format: DateFormat;
  /** Initial value; the current date or time by default. */
  value?: string;
  /** First and last allowed value. May be shorter than `format`, such as only a year. */
  min?: string;
  max?: string;
  monthNames?: readonly string[];
}

const labels: Record<string, string> = { YYYY: '年', MM: '月', DD: '日', HH: '时', mm: '分' };
const firstYear = 2000;
const lastYear = 2070;

const numbersOf = (text = ''): number[] => (text.match(/\d+/g) ?? []).map(Number);
const tokensOf = (format: DateFormat): string[] => format.split(/\W/);

function naturalRange(token: string, [year, month]: number[]): [number, number] {
  switch (token) {
    case 'YYYY':
      return [firstYear, lastYear];
    case 'MM':
      return [1, 12];
    case 'DD':
      return [1, new Date(year, month, 0).getDate()];
    default:
      return [0, token === 'HH' ? 23 : 59];
  }
}

/** Returns the picker columns for the selected numbers. Each column only offers values between `min` and `max`. */
export function dateColumns(chosen: number[], { format, min, max, monthNames }: DateWheelOptions): WheelColumn[] {
  const lowest = numbersOf(min);
  const highest = numbersOf(max);
  const settled: number[] = [];
  return tokensOf(format).map((token, index) => {
    const [naturalFirst, naturalLast] = naturalRange(token, settled);
    const isAtEdge = (limit: number[]) => index < limit.length && settled.every((value, place) => value === limit[place]);
    const first = isAtEdge(lowest) ? lowest[index] : naturalFirst;
    const last = Math.max(isAtEdge(highest) ? highest[index] : naturalLast, first);
    settled.push(Math.min(Math.max(chosen[index], first), last));
    const options = Array.from({ length: last - first + 1 }, (_, offset) => first + offset).map((value) => ({
      value,
      text: (token === 'MM' && monthNames?.[value - 1]) || (format === 'HH:mm' ? pad(value) : `${value}`),
    }));
    return { label: labels[token], options };
  });
}

/** Splits a date into the numbers of its picker columns. */
export function partsOf(value: string | Date, format: DateFormat): number[] {
  return numbersOf(typeof value === 'string' ? value : formatDate(value, format)).slice(0, tokensOf(format).length);
}

export function formatParts(parts: number[], format: DateFormat): string {
  return parts.map(pad).join(format === 'HH:mm' ? ':' : '-');
}

const pad = (value: number): string => String(value).padStart(2, '0');

import { numberOf } from './utilities';

/** Converts a measured value, limit or battery level from the backend, which stores all of them in hundredths. */
export function fromHundredths(stored: number | string | null | undefined): number | undefined {
  const value = numberOf(stored);
  return value === undefined ? undefined : value / 100;
}

const decimal = /^[+-]?(\d+\.?\d*|\.\d+)$/;

/** Converts typed text to hundredths. Returns undefined if it is not a number. */
export function toHundredths(typed: string): number | undefined {
  const text = typed.trim();
  // Adding 0 turns -0 into 0.
  return decimal.test(text) ? Math.round(Number(text) * 100) + 0 : undefined;
}

/** Formats a stored value for a form field. The result is empty if there is no value. */
export const toFieldText = (stored: number | string | null | undefined): string => `${fromHundredths(stored) ?? ''}`;

import { numberOf } from './utilities';

/**
 * Measured values, limits and battery levels travel as whole hundredths. Whoever shows, charts or types one goes through
 * here, so that all of them agree.
 */
export function fromHundredths(stored: number | string | null | undefined): number | undefined {
  const value = numberOf(stored);
  return value === undefined ? undefined : value / 100;
}

const decimal = /^[+-]?(\d+\.?\d*|\.\d+)$/;

/** What a typed number is stored as; nothing for a text that is none. */
export function toHundredths(typed: string): number | undefined {
  const text = typed.trim();
  // Adding 0 keeps a rounded -0.001 from being -0.
  return decimal.test(text) ? Math.round(Number(text) * 100) + 0 : undefined;
}

/** A stored value as a form field shows it: empty where there is none. */
export const asTyped = (stored: number | string | null | undefined): string => `${fromHundredths(stored) ?? ''}`;

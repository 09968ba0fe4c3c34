/*
 * Checks the conversions between typed text, stored hundredths and shown text in both directions.
 */
import { toFieldText, fromHundredths, toHundredths } from './hundredths';

describe('hundredths', () => {
  it.each([
    ['0', 0, '0'],
    ['0.35', 35, '0.35'],
    ['1.15', 115, '1.15'],
    ['8.20', 820, '8.2'],
    ['.5', 50, '0.5'],
    [' 1. ', 100, '1'],
    ['-0.07', -7, '-0.07'],
    ['-0.001', 0, '0'],
    ['0.125', 13, '0.13'],
    ['1.005', 100, '1'],
    ['4503599627.29', 450359962729, '4503599627.29'],
  ])('stores the text %j as %d and shows it as %j again', (typed, stored, shown) => {
    // toBe tells -0 from 0, so "-0.001" also checks that no -0 is stored.
    expect(toHundredths(typed)).toBe(stored);
    expect(toFieldText(stored)).toBe(shown);
    expect(`${fromHundredths(stored)}`).toBe(shown);
    expect(toHundredths(shown)).toBe(stored);
  });

  // Number alone would accept some of these, such as "" as 0, "1e3" as 1000 and "0x10" as 16.
  it.each(['', ' ', '-', '.', '1.2.3', '1,5', '1e3', '0x10', 'Infinity', '高'])('does not accept %j as a number', (typed) =>
    expect(toHundredths(typed)).toBeUndefined(),
  );

  it.each([undefined, null, '', '/', NaN])('has no value for %j', (stored) => {
    expect(fromHundredths(stored)).toBeUndefined();
    expect(toFieldText(stored)).toBe('');
  });
});

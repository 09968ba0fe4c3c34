/*
 * Tests which values the date wheel offers and how dates are split and joined. The table compares
 * the first and last text of each column, which is enough because the columns are consecutive
 * numbers.
 */
import { DateWheelOptions, dateColumns, formatParts, partsOf } from './date-columns';

const edges = (chosen: number[], options: DateWheelOptions) =>
  dateColumns(chosen, options).map((column) => [column.options[0].text, column.options.at(-1)?.text]);

describe('date wheel', () => {
  // A limit applies to a column only while all columns before it sit on that limit, after
  // correction. With the minimum 2026-05-07, the selected month 1 is first raised to 5, and only
  // then do the days start at 7. With the maximum 2026-05-07, month 4 is below the limit and keeps
  // its 30 days.
  it.each<[string, number[], DateWheelOptions, (string | undefined)[][]]>([
    [
      'the days of a leap month',
      [2024, 2, 31],
      { format: 'YYYY-MM-DD' },
      [
        ['2000', '2070'],
        ['1', '12'],
        ['1', '29'],
      ],
    ],
    [
      'nothing after the last day',
      [2026, 5, 7],
      { format: 'YYYY-MM-DD', max: '2026-05-07' },
      [
        ['2000', '2026'],
        ['1', '5'],
        ['1', '7'],
      ],
    ],
    [
      'whole months before the last one',
      [2026, 4, 7],
      { format: 'YYYY-MM-DD', max: '2026-05-07' },
      [
        ['2000', '2026'],
        ['1', '5'],
        ['1', '30'],
      ],
    ],
    [
      'nothing before the first day',
      [2026, 1, 1],
      { format: 'YYYY-MM-DD', min: '2026-05-07' },
      [
        ['2026', '2070'],
        ['5', '12'],
        ['7', '31'],
      ],
    ],
    [
      'a year as a limit',
      [2008, 1],
      { format: 'YYYY-MM', min: '2008', max: '2040' },
      [
        ['2008', '2040'],
        ['1', '12'],
      ],
    ],
    [
      'times',
      [8, 5],
      { format: 'HH:mm' },
      [
        ['00', '23'],
        ['00', '59'],
      ],
    ],
  ])('offers %s', (_, chosen, options, expected) => {
    expect(edges(chosen, options)).toEqual(expected);
  });

  it('starts at the given value, and returns the result in the same format', () => {
    // The format has two parts, so the day and the time are cut off.
    expect(partsOf('2026-05-07 08:30:00', 'YYYY-MM')).toEqual([2026, 5]);
    expect(formatParts([2026, 5, 7], 'YYYY-MM-DD')).toBe('2026-05-07');
    expect(formatParts([8, 5], 'HH:mm')).toBe('08:05');
  });
});

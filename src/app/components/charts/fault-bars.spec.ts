/*
 * Checks the room above the tallest fault bar and the escaping of backend texts in the tooltip.
 */
import { axisEnd, faultBarOption } from './fault-bars';

describe('The bars of exception types', () => {
  // For 100, the step 400 / 15 is rounded to 26.7, and five steps, 133.5, are rounded up to 134.
  it.each([
    [0, 27],
    [1, 2],
    [3, 4],
    [7, 10],
    [10, 14],
    [15, 20],
    [100, 134],
  ])('leave room above the tallest of %i: up to %i', (tallest, end) => expect(axisEnd(tallest)).toBe(end));

  it('tell what the backend calls things without taking it for HTML', () => {
    const rows = [{ eventTypeDesc: '<img src=x>', faultType: 'A&B', faultCount: 2, faultColor: 'fb4142' }];
    const { tooltip } = faultBarOption([rows]);
    const { formatter } = tooltip as { formatter: (touched: { dataIndex: number }[]) => string };
    expect(formatter([{ dataIndex: 0 }])).toBe('&lt;img src=x&gt;<br>A&amp;B：2');
  });
});

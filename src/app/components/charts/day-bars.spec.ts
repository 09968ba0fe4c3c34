/*
 * Checks the numbers behind the daily bars without drawing them: the end of the axis, the data of
 * the series, the zoom and the tooltip.
 */
import { barChart, changeZoom, formatter, maxNum } from './day-bars';

describe('The bars of days', () => {
  // 7 is odd and ends at the next multiple of 5, which is 10. 6 is even and ends one multiple
  // later, at 15.
  it('leave room above the busiest day, more above an even number', () => {
    const ends = [5, 5, 10, 5, 10, 10, 15, 10, 15, 10, 15, 15, 20, 15, 20, 20, 25, 20, 25, 20, 25];
    expect(ends.map((_, total) => maxNum(total))).toEqual(ends);
  });

  it('are all as high as the axis in grey, also without any day', () => {
    const fires = { name: '火警', color: 'red', values: [1, undefined] };
    const faults = { name: '故障', color: 'orange', values: [11, 2] };
    const { series, yAxis } = barChart(['01', '02'], [fires, faults]);
    // The first day has 1 + 11 = 12 events, an even total, so the axis ends at 5 * (3 + 1) = 20.
    expect(yAxis).toMatchObject({ max: 20 });
    expect(series).toMatchObject([{ data: [20, 20] }, { data: [1, 0] }, { data: [11, 2] }]);
    expect(barChart([], [fires]).yAxis).toMatchObject({ max: 5 });
  });

  it('can be moved when there are more than 18', () =>
    expect([18, 19].map((days) => [changeZoom(Array(days).fill(''))].flat().length)).toEqual([0, 2]));

  it('tell a day without its shadow, and texts of the backend as text', () => {
    const touched = ['最大值', '火警', '故障<b>'].map((seriesName, value) => ({ seriesName, name: '03-04', value }));
    expect(formatter(touched)).toBe('时间：03-04<br>火警：1<br>故障&lt;b&gt;：2<br>事件总数：3');
  });
});

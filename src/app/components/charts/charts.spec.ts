/*
 * Checks the options of the charts in two ways. Where the look matters, `drawn` renders an option
 * to SVG, and the tests count the shapes of a colour or search the texts. Elsewhere they read the
 * end of the axis from the option or call its tooltip formatter themselves. Small builders turn
 * bare numbers into options, some with tags in the names to show that these are escaped.
 */
import type { EChartsOption } from 'echarts';
import { drawn } from '../../../testing/drawn';
import { ExceptionTypeCount } from '@app/services/alarm-event';
import { barChart, changeZoom, maxNum } from './day-bars';
import { faultBarOption } from './fault-bars';
import { escapeHtml } from './house';
import { linesOption } from './lines';
import { ringOption } from './ring';
import { valueCurveOption } from './value-curve';

/**
 * `drawn` selects paths by the exact text of their colour, so these must equal what the charts
 * write.
 */
const [blue, red, grey] = ['#10aeff', '#fe5741', '#e0e0e0'];
const missing = undefined;

/**
 * Passes a list, as the library does for a tooltip triggered by the axis. The day and fault charts
 * read only the `dataIndex` of its first entry.
 */
function tooltipOf({ tooltip }: EChartsOption, dataIndex: number, series: object[] = [{}]): string {
  const { formatter } = tooltip as { formatter: (touched: object[]) => string };
  return formatter(series.map((one) => ({ ...one, dataIndex })));
}

const axisOf = ({ yAxis }: EChartsOption) => (yAxis as { max: number }).max;

describe('valueCurveOption', () => {
  const curve = (values: (number | undefined)[], limits: number[] = [0.2, 1]) =>
    valueCurveOption({
      name: '水压',
      unit: '<i>',
      limits,
      points: values.map((value, at) => ({ label: `<b>${at}</b>`, value })),
    });

  // `pieces` counts blue lines and `dots` blue filled shapes. A value between two gaps has no
  // neighbour to be joined to: in the year, the runs 0 to 3999 and 4500 to 8499 are two pieces,
  // and index 4200 is the dot.
  it.each([
    { of: 'a day', values: [0.5, 0.6, 0.7], pieces: 1, dots: 0 },
    { of: 'zeros', values: [0, 0, 0], pieces: 1, dots: 0 },
    { of: 'values with a gap, and one alone', values: [0.5, 0.6, missing, 0.7, missing, 0.5, 0.4], pieces: 2, dots: 1 },
    { of: 'one value', values: [0.5], pieces: 0, dots: 1 },
    {
      of: 'a year with a value alone',
      values: Array.from({ length: 9000 }, (_, at) => (at % 4500 < 4000 || at === 4200 ? 0.5 : missing)),
      pieces: 2,
      dots: 1,
    },
    { of: 'no value', values: [missing], pieces: 0, dots: 0 },
  ])('shows $of, with the limits', ({ values, pieces, dots }) => {
    const { lines, areas, texts } = drawn(curve(values));
    expect([lines(blue).length, areas(blue).length, lines(red).length]).toEqual([pieces, dots, 2]);
    expect(texts.includes('暂无数据')).toBe(!pieces && !dots);
  });

  // A row without a limit passes an empty list, since undefined would bring back the default
  // limits 0.2 and 1.
  it.each([
    { values: [1.3, 0.2], limit: 1, maximum: 1.5 },
    { values: [], limit: 1, maximum: 1.5 },
    { values: [0.4], limit: 1, maximum: 1 },
    { values: [0.56], limit: 0.5, maximum: 0.56 },
    { values: [0, -2], limit: undefined, maximum: 2.5 },
  ])('for $values and the limit $limit, has an axis up to $maximum', ({ values, limit, maximum }) =>
    expect(axisOf(curve(values, limit === undefined ? [] : [limit]))).toBe(maximum),
  );

  it('escapes texts of the backend in the tooltip, and shows no tooltip for a gap', () => {
    const option = curve([-0.5, missing]);
    expect([tooltipOf(option, 0), tooltipOf(option, 1)]).toEqual(['&lt;b&gt;0&lt;/b&gt;<br>水压-0.5&lt;i&gt;', '']);
    expect(escapeHtml(`<a b="c">&'`)).toBe('&lt;a b=&quot;c&quot;&gt;&amp;&#39;');
  });
});

it('linesOption shows gaps, not zeros, for missing values', () => {
  const times = ['10:00', '10:30', '11:00', '11:30', '12:00'];
  // 220 and 221 form one piece, and the 220 between null and '' stands alone. Number('') is 0, so
  // an empty text must be told apart from a measured zero.
  const { lines, areas } = drawn(
    linesOption(times, [
      { name: '电压1', values: ['220', 221, null, 220, ''] },
      { name: '电压2', values: [missing, null, '', missing, null] },
    ]),
  );
  // The legend of each series also contains a line.
  expect([lines('#7CD23B').length, areas('#7CD23B').length, lines('#F2359D').length]).toEqual([2, 1, 1]);
});

describe('ringOption', () => {
  const names = ['离线', '故障', '火警'];
  const ring = (values: (number | null | undefined)[], value?: number) =>
    ringOption({
      slices: values.map((count, at) => ({ name: names[at], value: count, color: [grey, 'orange', red][at] })),
      centre: { text: '总告警', value },
      radius: [32, 60],
      hasLegend: true,
    });

  // Missing counts differ from zeros: three zeros have the total 0, no known count gives a dash.
  // In both cases something grey is still drawn.
  it.each([
    { of: 'counts', values: [3, 2, 1], total: '6', slices: [1, 1, 1], label: '火警  1  16.67%' },
    { of: 'one fire among thousands', values: [9000, 0, 1], total: '9001', slices: [1, 0, 1], label: '火警  1  0.01%' },
    { of: 'nothing', values: [0, 0, 0], total: '0', slices: [1, 0, 0] },
    { of: 'counts that are missing', values: [null, missing, 2], total: '2', slices: [0, 0, 1], label: '火警  2  100%' },
    { of: 'no known count', values: [null, missing], total: '-', slices: [1, 0, 0] },
  ])('for $of, shows the total $total', ({ values, total, slices, label }) => {
    const { areas, texts } = drawn(ring(values));
    // Keeps shapes with an arc of radius 54, which is 60 percent of half the height of 180, so
    // that marks in the legend are not counted.
    const visible = [grey, 'orange', red].map((color) => areas(color).filter((path) => /A54/.test(path)).length);
    expect(visible).toEqual(slices);
    expect(texts).toContain(total);
    if (label) expect(texts).toContain(label);
    expect(texts.filter((text) => text?.includes('  0  '))).toEqual([]);
  });

  it('does not count slices that are hidden in the legend', () => {
    // The given total 80 loses the hidden 70, which leaves 10. The percentages are shares of the
    // visible slices, 2 and 1 of 3.
    const hidden = drawn(ring([70, 2, 1], 80), { 离线: false });
    expect(hidden.texts).toEqual(expect.arrayContaining(['10', '故障  2  66.67%', '火警  1  33.33%']));
    expect(drawn(ring([70]), { 离线: false }).texts).toContain('0');
  });
});

describe('barChart', () => {
  const day = (at: number) => new Date(Date.UTC(2026, 0, 1 + at)).toISOString().slice(0, 10);
  const bars = (length: number, fires: (at: number) => number | null | undefined, others = 40) =>
    barChart(
      Array.from({ length }, (_, at) => day(at)),
      [
        { name: '火警', color: red, values: Array.from({ length }, (_, at) => fires(at)) },
        { name: '离线<b>', color: grey, values: Array<number>(length).fill(others) },
      ],
    );

  // Up to 36 days get a bar each, but more than 18 bars are zoomed to half, so 31 days show 16. 92
  // days become 14 weeks. 365 days would need 53 weeks, so they become 12 months.
  it.each([
    { days: 7, shown: 7, first: day(0) },
    { days: 31, shown: 16, first: day(0) },
    { days: 92, shown: 14, first: day(0) },
    { days: 365, shown: 12, first: '2026-01' },
  ])('for $days days, shows separate bars and a single fire', ({ days, shown, first }) => {
    const { areas, texts } = drawn(bars(days, (at) => (at === 5 ? 1 : 0)));
    const others = areas(grey).map((path) => /M([\d.]+) [\d.]+l([\d.]+) 0/.exec(path)!.slice(1).map(Number));
    expect(others).toHaveLength(shown);
    expect(others.every(([left, width], at) => !at || left >= others[at - 1][0] + width)).toBe(true);
    expect(areas(red)).toHaveLength(1);
    // In the longest row, the fire is 1 of 31 * 40 + 1 = 1241 events in its month, less than a
    // pixel if drawn to scale. `barMinHeight` keeps it visible.
    expect(Math.abs(Number(/l0 (-?[\d.]+)/.exec(areas(red)[0])![1]))).toBeGreaterThan(4);
    expect(texts).toContain(first);
  });

  it('shows the date or month and the known counts in the tooltip', () => {
    expect(
      tooltipOf(
        bars(2, (at) => (at ? null : 1)),
        1,
      ),
    ).toBe(`时间：${day(1)}<br>火警：暂无<br>离线&lt;b&gt;：40<br>事件总数：40`);
    expect(
      tooltipOf(
        bars(365, () => 1),
        1,
      ),
    ).toContain('时间：2026-02-01 - 2026-02-28<br>火警：28');
    expect(drawn(bars(0, () => 1)).texts).toContain('暂无数据');
  });

  it('has an axis that leaves room above the largest total', () => {
    const ends = [5, 5, 10, 5, 10, 10, 15, 10, 15, 10, 15, 15, 20, 15, 20, 20, 25, 20, 25, 20, 25];
    expect(ends.map((_, total) => maxNum(total))).toEqual(ends);
  });

  it('can be scrolled if there are more than 18 bars', () =>
    expect([18, 19].map((days) => [changeZoom(Array(days).fill(''))].flat().length)).toEqual([0, 2]));
});

describe('faultBarOption', () => {
  // The colours lack the # that `faultBarOption` adds. The first count of a group is red, the
  // second blue.
  const group = (eventTypeDesc: string, ...counts: (number | null)[]) =>
    counts.map((faultCount, at): ExceptionTypeCount => ({
      eventTypeDesc,
      faultCount,
      faultType: `A&${at}`,
      faultColor: ['fe5741', '10aeff'][at],
    }));

  it('stacks the known counts', () => {
    const { areas, texts } = drawn(faultBarOption([group('超高', 1, 2), group('超低', null, 3)]));
    expect([areas(red).length, areas(blue).length]).toEqual([1, 2]);
    // The bars have no labels. The 3 stands on the axis, which ends at 4 for a total of 3 and
    // hides its last label.
    expect(texts).toEqual(expect.arrayContaining(['超高', '超低', '3']));
    expect(drawn(faultBarOption([])).texts).toContain('暂无数据');
  });

  it('breaks the names of the bars so that they fit side by side', () => {
    const names = ['漏水传感器故障', '撞击传感器故障', '撞击报警', '开盖报警', '电池电量低', '水压超高', '离线'];
    // Seven bars allow floor(24 / 7) - 1 = 2 characters per line, and each line is a text of its
    // own in the SVG.
    const { texts } = drawn(faultBarOption(names.map((name) => group(name, 1))));
    expect(texts).toEqual(expect.arrayContaining(['漏水', '传感', '离线']));
  });

  // Without events, the axis is scaled for 20: the step 80 / 15 is rounded to 5.3, and five steps,
  // 26.5, are rounded up to 27.
  it.each([
    [0, 27],
    [1, 2],
    [3, 4],
    [7, 10],
    [10, 14],
    [15, 20],
    [100, 134],
  ])('for a largest bar of %i, has an axis up to %i', (tallest, end) =>
    expect(axisOf(faultBarOption([group('火警', tallest)]))).toBe(end),
  );

  it('escapes texts of the backend in the tooltip', () =>
    expect(tooltipOf(faultBarOption([group('<img src=x>', 2)]), 0)).toBe('&lt;img src=x&gt;<br>A&amp;0：2'));
});

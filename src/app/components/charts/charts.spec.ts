import { escapeHtml } from './house';
import { ringOption } from './ring';
import { axisMaximum, valueCurveOption } from './value-curve';

describe('charts', () => {
  it.each([
    { values: [1.3, 0.2], limit: 1, maximum: 1.5 },
    { values: [], limit: 1, maximum: 1.5 },
    { values: [0.4], limit: 1, maximum: 1 },
    { values: [0.56], limit: 0.5, maximum: 0.56 },
    { values: [0, -2], limit: undefined, maximum: 2.5 },
  ])('ends the axis for $values and the limit $limit at $maximum', ({ values, limit, maximum }) =>
    expect(axisMaximum(values, limit)).toBe(maximum),
  );

  it('leaves gaps in a curve, shows values below 0, and tells texts of the backend as text', () => {
    const points = [{ label: '<b>1</b>', value: -0.5 }, { label: '2' }];
    const option = valueCurveOption({ name: '水压', unit: '<i>', points, limits: [undefined, 1] });
    expect(option.dataset).toMatchObject({ source: new Float64Array([0, -0.5, 1, NaN]) });
    expect(option.series).toMatchObject({ markLine: { data: [{ yAxis: 1 }] } });
    expect(option.yAxis).toMatchObject({ min: -0.5 });
    const { formatter } = option.tooltip as { formatter: (touched: object[]) => string };
    expect(formatter([{ dataIndex: 0 }])).toBe('&lt;b&gt;1&lt;/b&gt;<br>水压-0.5&lt;i&gt;');
    expect(formatter([{ dataIndex: 1 }])).toBe('');
  });

  it('counts what is missing in a ring as 0, and draws a grey one when there is nothing', () => {
    const slices = [
      { name: '离线', color: 'grey' },
      { name: '漏水', value: 2, color: 'blue' },
    ];
    const seriesOf = (shown: typeof slices) =>
      ringOption({ slices: shown, centre: { text: '总数' }, radius: [26, 62] }).series as { data: { value: number }[] }[];
    expect(seriesOf(slices).map(({ data }) => data.map(({ value }) => value))).toEqual([[0, 2]]);
    expect(seriesOf(slices.slice(0, 1))).toHaveLength(2);
  });

  it('escapes every sign that HTML knows', () => expect(escapeHtml(`<a b="c">&'`)).toBe('&lt;a b=&quot;c&quot;&gt;&amp;&#39;'));
});

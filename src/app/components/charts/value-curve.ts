import type { EChartsOption } from 'echarts';
import { chartColors, escapeHtml, labelsInside, nothingToShow, smallText } from './house';
import { isShortSeries, lineSeries, timeAxis } from './lines';

export interface CurveLook {
  /** Name of the value, shown in the tooltip. */
  name: string;
  unit?: string;
  /** In chronological order. Points without a value make a gap in the curve. */
  points: { label: string; value?: number }[];
  /** Limits of the normal range, drawn as lines. */
  limits: (number | undefined)[];
}

/** Returns the end of the vertical axis, which leaves room above the highest value and is never below the upper limit. */
function axisMaximum(values: number[], upperLimit = 0): number {
  const highest = values.reduce((high, value) => Math.max(high, value), 0);
  const spacious = (Math.round(((4 * (highest || upperLimit)) / 15) * 10) / 10) * 5;
  return Math.max(spacious, highest, upperLimit) || 2.5;
}

/** Chart of a sensor's values over time, with their limits. Users zoom with two fingers or with the slider below. */
export function valueCurveOption({ name, unit = '', points, limits }: CurveLook): EChartsOption {
  const values = points.flatMap(({ value }) => value ?? []);
  const known = limits.filter((limit) => limit !== undefined);
  const lowest = [...values, ...known].reduce((low, value) => Math.min(low, value), 0);

  return {
    title: nothingToShow(!values.length),
    animation: isShortSeries(points),
    grid: { top: '10%', left: '3%', right: '9%', bottom: '20%', ...labelsInside },
    tooltip: {
      trigger: 'axis',
      confine: true,
      formatter: (touched) => {
        const { dataIndex } = [touched].flat()[0];
        const { label, value } = points[dataIndex];
        return value === undefined ? '' : `${escapeHtml(label)}<br>${escapeHtml(name)}${value}${escapeHtml(unit)}`;
      },
    },
    xAxis: timeAxis(points.map(({ label }) => label)),
    yAxis: {
      type: 'value',
      min: lowest,
      max: axisMaximum(values, known.at(-1)),
      axisLabel: smallText,
      splitLine: { lineStyle: { color: chartColors.line } },
    },
    dataZoom: [
      { type: 'inside', start: 0, end: 100 },
      { type: 'slider', start: 0, end: 100, height: 20, bottom: 8, showDetail: false, brushSelect: false },
    ],
    series: lineSeries(
      { name, values: points.map(({ value }) => value) },
      {
        smooth: isShortSeries(points),
        lineStyle: { color: '#10aeff', width: 2 },
        itemStyle: { color: '#10aeff' },
        areaStyle: {
          color: {
            type: 'linear',
            x: 0,
            y: 0,
            x2: 0,
            y2: 1,
            colorStops: [
              { offset: 0, color: 'rgb(26,197,255)' },
              { offset: 1, color: '#fff' },
            ],
          },
        },
        markLine: {
          silent: true,
          symbol: 'none',
          label: { show: false },
          lineStyle: { color: chartColors.red, type: 'solid' },
          data: known.map((yAxis) => ({ yAxis })),
        },
      },
    ),
  };
}

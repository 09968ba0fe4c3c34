import type { EChartsOption } from 'echarts';
import type { LineSeriesOption } from 'echarts/charts';
import { numberOf, sumOf } from '@app/services/utilities';
import { chartColors, escapeHtml, labelsInside, nothingToShow, smallText } from './house';

export interface Line {
  name: string;
  /** One for each time. */
  values: (number | string | null | undefined)[];
}

/** Few enough to be animated and smoothed: among more the eye sees no difference, but a slow phone does. */
export const areFew = (times: readonly unknown[]): boolean => times.length < 1000;

/** Where the values between two gaps are too few to be seen as a line, the first of them. */
function loneValues(values: (number | null)[]): (number | null)[] {
  const lone: (number | null)[] = values.map(() => null);
  for (let start = 0, end = 0; end <= values.length; end++) {
    if ((values[end] ?? null) !== null) continue;
    if (end > start && end - start <= Math.max(1, values.length / 300)) lone[start] = values[start];
    start = end + 1;
  }
  return lone;
}

/** A line with a gap where a value is missing, and a dot for what stands alone. All values are drawn: samples hide gaps, or make some. */
export function lineSeries({ name, values }: Line, look: LineSeriesOption = {}): LineSeriesOption[] {
  const data = values.map((value) => numberOf(value) ?? null);
  const lone = loneValues(data);
  const line = { type: 'line' as const, name, showSymbol: false, data, ...look };
  if (lone.every((value) => value === null)) return [line];
  const dots = { symbol: 'circle', symbolSize: 5, showAllSymbol: true, silent: true, tooltip: { show: false } };
  return [line, { type: 'line', name, ...dots, itemStyle: look.itemStyle, data: lone }];
}

/** Labels have day and time one below the other; the tooltip tells all. */
export function timeAxis(times: string[], shortened = (time: string) => time): EChartsOption['xAxis'] {
  return {
    type: 'category',
    boundaryGap: false,
    data: times,
    axisLabel: { ...smallText, hideOverlap: true, formatter: (time: string) => shortened(time).replace(' ', '\n') },
    axisLine: { lineStyle: { color: chartColors.line } },
    axisTick: { show: false },
  };
}

/** Several values through the same times. The picture can be saved. */
export function linesOption(times: string[], lines: readonly Line[]): EChartsOption {
  return {
    color: ['#7CD23B', '#F2359D', '#0BB1AD', '#FEC824', '#5D1683', '#0DACFD', '#F34E4A', '#922928'],
    title: nothingToShow(sumOf(lines.flatMap(({ values }) => values)) === undefined),
    animation: areFew(times),
    grid: { top: 36, left: '3%', right: '6%', bottom: 36, ...labelsInside },
    tooltip: {
      trigger: 'axis',
      confine: true,
      formatter: (touched) => {
        const points = [touched].flat();
        const told = points.map(({ seriesName, value }) => `${seriesName}：${(value as number | null) ?? '-'}`);
        return [points[0].name, ...told].map(escapeHtml).join('<br>');
      },
    },
    legend: { bottom: 0, left: 'center', itemWidth: 16, itemHeight: 8, textStyle: smallText },
    toolbox: { right: 8, top: 0, itemSize: 14, feature: { saveAsImage: { title: '保存为图片', pixelRatio: 2 } } },
    xAxis: timeAxis(times, (time) => time.slice(5, 16)),
    yAxis: { type: 'value', axisLabel: smallText, splitLine: { lineStyle: { color: chartColors.line } } },
    series: lines.flatMap((line) => lineSeries(line)),
  };
}

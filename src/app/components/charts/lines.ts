import type { EChartsOption } from 'echarts';
import type { LineSeriesOption } from 'echarts/charts';
import { numberOf, sumOf } from '@app/services/utilities';
import { chartColors, escapeHtml, labelsInside, nothingToShow, smallText } from './house';

export interface Line {
  name: string;
  /** One value per time. */
  values: (number | string | null | undefined)[];
}

/** Whether a line has few enough points to be animated and smoothed without slowing down the phone. */
export const isShortSeries = (times: readonly unknown[]): boolean => times.length < 1000;

/** Returns the first value of each run between two gaps that is too short to be visible as a line. */
function loneValues(values: (number | null)[]): (number | null)[] {
  const lone: (number | null)[] = values.map(() => null);
  for (let start = 0, end = 0; end <= values.length; end++) {
    if ((values[end] ?? null) !== null) continue;
    if (end > start && end - start <= Math.max(1, values.length / 300)) lone[start] = values[start];
    start = end + 1;
  }
  return lone;
}

/** A line with gaps where values are missing, and a dot for each isolated value. No sampling, because it would hide gaps. */
export function lineSeries({ name, values }: Line, look: LineSeriesOption = {}): LineSeriesOption[] {
  const data = values.map((value) => numberOf(value) ?? null);
  const lone = loneValues(data);
  const line = { type: 'line' as const, name, showSymbol: false, data, ...look };
  if (lone.every((value) => value === null)) return [line];
  const dots = { symbol: 'circle', symbolSize: 5, showAllSymbol: true, silent: true, tooltip: { show: false } };
  return [line, { type: 'line', name, ...dots, itemStyle: look.itemStyle, data: lone }];
}

/** Time axis with labels that show date and time on two lines. `shortened` shortens the labels, not the tooltip. */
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

/** Line chart of several values over the same times, with a button that saves it as a picture. */
export function linesOption(times: string[], lines: readonly Line[]): EChartsOption {
  return {
    color: ['#7CD23B', '#F2359D', '#0BB1AD', '#FEC824', '#5D1683', '#0DACFD', '#F34E4A', '#922928'],
    title: nothingToShow(sumOf(lines.flatMap(({ values }) => values)) === undefined),
    animation: isShortSeries(times),
    grid: { top: 36, left: '3%', right: '6%', bottom: 36, ...labelsInside },
    tooltip: {
      trigger: 'axis',
      confine: true,
      formatter: (touched) => {
        const points = [touched].flat();
        const labels = points.map(({ seriesName, value }) => `${seriesName}：${(value as number | null) ?? '-'}`);
        return [points[0].name, ...labels].map(escapeHtml).join('<br>');
      },
    },
    legend: { bottom: 0, left: 'center', itemWidth: 16, itemHeight: 8, textStyle: smallText },
    toolbox: {
      right: 8,
      top: 0,
      itemSize: 14,
      iconStyle: { borderColor: chartColors.muted },
      feature: { saveAsImage: { title: '保存为图片', pixelRatio: 2 } },
    },
    xAxis: timeAxis(times, (time) => time.slice(5, 16)),
    yAxis: { type: 'value', axisLabel: smallText, splitLine: { lineStyle: { color: chartColors.line } } },
    series: lines.flatMap((line) => lineSeries(line)),
  };
}

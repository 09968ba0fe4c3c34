import type { EChartsOption } from 'echarts';
import { ExceptionTypeCount } from '@app/services/alarm-event';
import { sumOf } from '@app/services/utilities';
import { chartColors, escapeHtml, labelsInside, nothingToShow, smallText } from './house';

/** Returns the end of the vertical axis: a whole number that leaves room above the tallest bar. */
function axisEnd(tallest: number): number {
  const step = Math.round((4 * (tallest || 20) * 10) / 15) / 10;
  return Math.ceil(5 * step) || 20;
}

export const handledIn = (rows: ExceptionTypeCount[]): number => sumOf(rows.map(({ faultCount }) => faultCount)) ?? 0;

/** Breaks the name of a bar into lines. 24 characters fit side by side on a small phone, so more bars need shorter lines. */
function broken(name: string, bars: number): string {
  const length = Math.max(2, Math.floor(24 / bars) - 1);
  return name.replace(new RegExp(`(.{${length}})(?=.)`, 'g'), '$1\n');
}

/** One stacked bar per group of events, split by the result of their handling. */
export function faultBarOption(groups: ExceptionTypeCount[][]): EChartsOption {
  return {
    title: nothingToShow(!groups.length),
    grid: { top: 16, left: 12, right: 12, bottom: 8, ...labelsInside },
    tooltip: {
      trigger: 'axis',
      confine: true,
      axisPointer: { type: 'none' },
      formatter: (touched) => {
        const { dataIndex } = [touched].flat()[0];
        const rows = groups[dataIndex];
        const lines = rows.map(({ faultType, faultCount }) => `${faultType}：${faultCount ?? '-'}`);
        return [rows[0].eventTypeDesc, ...lines].map(escapeHtml).join('<br>');
      },
    },
    xAxis: {
      type: 'category',
      data: groups.map(([first]) => first.eventTypeDesc ?? ''),
      axisLabel: { ...smallText, interval: 0, formatter: (name: string) => broken(name, groups.length) },
      axisLine: { lineStyle: { color: chartColors.line } },
      axisTick: { show: false },
    },
    yAxis: {
      type: 'value',
      minInterval: 1,
      max: axisEnd(Math.max(0, ...groups.map(handledIn))),
      axisLabel: { ...smallText, showMaxLabel: false },
      splitLine: { showMaxLine: false, lineStyle: { color: chartColors.line } },
    },
    series: groups.flatMap((rows, index) =>
      rows.map(({ faultType, faultCount, faultColor }) => ({
        type: 'bar' as const,
        name: faultType,
        stack: '总量',
        barMaxWidth: 26,
        data: groups.map((_, at) => (at === index ? faultCount : null)),
        itemStyle: { color: `#${faultColor}` },
      })),
    ),
  };
}

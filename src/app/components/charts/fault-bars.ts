import { ExceptionTypeCount } from '@app/services/alarm-event';
import type { ChartOption } from './chart.component';
import { chartColors, escapeHtml, labelsInside, smallText } from './house';

/** Where the axis ends above the tallest bar: on a whole number that leaves some room. */
export function axisEnd(tallest: number): number {
  const step = Math.round((4 * (tallest || 20) * 10) / 15) / 10;
  return Math.ceil(5 * step) || 20;
}

const sumOf = (rows: ExceptionTypeCount[]) => rows.reduce((sum, { faultCount }) => sum + faultCount, 0);

/** Names in lines of four characters, which have room side by side on a small phone too. */
const broken = (name: string) => name.replace(/(.{4})(?=.)/g, '$1\n');

/** A bar for each group, put together from what its events turned out to be. */
export function faultBarOption(groups: ExceptionTypeCount[][]): ChartOption {
  return {
    grid: { top: 16, left: 12, right: 12, bottom: 8, ...labelsInside },
    tooltip: {
      trigger: 'axis',
      confine: true,
      axisPointer: { type: 'none' },
      formatter: (touched) => {
        const { dataIndex } = [touched].flat()[0];
        const rows = groups[dataIndex];
        const lines = rows.map(({ faultType, faultCount }) => `${faultType}：${faultCount}`);
        return [rows[0].eventTypeDesc, ...lines].map(escapeHtml).join('<br>');
      },
    },
    xAxis: {
      type: 'category',
      data: groups.map(([first]) => first.eventTypeDesc ?? ''),
      axisLabel: { ...smallText, interval: 0, formatter: broken },
      axisLine: { lineStyle: { color: chartColors.line } },
      axisTick: { show: false },
    },
    yAxis: {
      type: 'value',
      minInterval: 1,
      max: axisEnd(Math.max(0, ...groups.map(sumOf))),
      axisLabel: smallText,
      splitLine: { lineStyle: { color: chartColors.line } },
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

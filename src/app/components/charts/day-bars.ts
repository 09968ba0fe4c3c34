import type { EChartsOption } from 'echarts';
import { sumOf } from '@app/services/utilities';
import { escapeHtml, labelsInside, nothingToShow } from './house';

/** Daily counts that are drawn in one colour. */
export interface DaySeries {
  name: string;
  color: string;
  /** One value per day. */
  values: (number | null | undefined)[];
}

/** Optional settings of `barChart`. */
export interface DayLook {
  /** Value that the vertical axis must have room for; the largest daily total by default. */
  most?: number;
  /** Labels of the date and of the total in the tooltip. Without `sum`, the total is not shown. */
  words?: [time: string, sum?: string];
  dataZoom?: EChartsOption['dataZoom'];
}

const axisColor = '#C9C9C9';
const axis = { axisLine: { show: true, lineStyle: { color: axisColor } }, axisLabel: { color: axisColor, fontSize: 9 } };
const barWidth = 10;
/** Maximum number of bars that fit beside each other. */
const shownAtOnce = 18;

/** Returns the end of the vertical axis for the largest total: a higher multiple of 5, so that there is room above the bar. */
export function maxNum(total: number): number {
  if (total % 5 === 0) return total + 5;
  return 5 * (total % 2 ? Math.floor(total / 5) + 1 : Math.ceil(total / 5) + 1);
}

/**
 * For more than `most` bars, returns a zoom that shows half of them, from `start` percent. Users can move it, not resize it.
 */
export function changeZoom({ length }: readonly unknown[], most = shownAtOnce, start = 0): EChartsOption['dataZoom'] {
  if (length <= most) return [];
  const half = { start, end: start + 50, zoomLock: true };
  return [
    { type: 'slider', ...half, bottom: 13, height: 9, showDetail: false, brushSelect: false },
    { type: 'inside', ...half },
  ];
}

/** Returns for each day the name of its bar. If days need more than two screens of bars, each bar covers a week or a month. */
function barsOf(days: string[]): string[] {
  const byDay = days;
  const byWeek = days.map((_, day) => days[day - (day % 7)]);
  const byMonth = days.map((day) => day.slice(0, 7));
  return [byDay, byWeek].find((names) => new Set(names).size <= 2 * shownAtOnce) ?? byMonth;
}

/** Stacked bars with the events of each day, in front of a grey bar as high as the axis. */
export function barChart(days: string[], series: readonly DaySeries[], look: DayLook = {}): EChartsOption {
  const { words: [time, sum] = ['时间', '事件总数'] } = look;
  const barOf = barsOf(days);
  const bars = [...new Set(barOf)];
  const counted = series.map(({ name, color, values }) => ({
    name,
    color,
    counts: bars.map((bar) => sumOf(values.filter((_, day) => barOf[day] === bar))),
  }));
  const totals = bars.map((_, bar) => sumOf(counted.map(({ counts }) => counts[bar])));
  const end = maxNum(look.most ?? Math.max(0, ...totals.map((total) => total ?? 0)));

  /** Returns the HTML of the tooltip. */
  const formatter = (bar: number): string => {
    const [first, last] = [barOf.indexOf(bars[bar]), barOf.lastIndexOf(bars[bar])].map((day) => days[day]);
    const counts = counted.map(({ name, counts }) => [name, counts[bar]]);
    const lines = [[time, first === last ? first : `${first} - ${last}`], ...counts, ...(sum ? [[sum, totals[bar]]] : [])];
    return lines.map(([name, value]) => escapeHtml(`${name}：${value ?? '暂无'}`)).join('<br>');
  };

  return {
    // Otherwise, all bars would grow from zero again at each live update.
    animation: false,
    title: nothingToShow(!days.length),
    tooltip: {
      trigger: 'axis',
      confine: true,
      axisPointer: { type: 'shadow' },
      formatter: (touched) => formatter([touched].flat()[0].dataIndex),
    },
    grid: { top: '3%', left: '3%', right: '4%', bottom: '16%', ...labelsInside },
    xAxis: { type: 'category', data: bars, ...axis },
    yAxis: { type: 'value', min: 0, max: end, interval: end / 5, ...axis, splitLine: { show: false }, axisTick: { show: false } },
    dataZoom: look.dataZoom ?? changeZoom(bars),
    series: [
      {
        type: 'bar',
        name: '最大值',
        barWidth,
        barGap: '-100%',
        barCategoryGap: '40%',
        itemStyle: { color: 'rgba(0,0,0,0.05)' },
        data: bars.map(() => end),
      },
      ...counted.map(({ name, color, counts }, index) => ({
        type: 'bar' as const,
        name,
        stack: '事件',
        barWidth,
        // Minimum height, so that a single fire is visible among hundreds of other events.
        barMinHeight: 5,
        z: 2 + counted.length - index,
        itemStyle: { color },
        data: counts.map((count) => count || null),
      })),
    ],
  };
}

import type { EChartsOption } from 'echarts';
import { sumOf } from '@app/services/utilities';
import { escapeHtml, labelsInside, nothingToShow } from './house';

/** What is counted day by day in one colour. */
export interface DaySeries {
  name: string;
  color: string;
  /** One for each day. */
  values: (number | null | undefined)[];
}

/** What a chart of days may have of its own. */
export interface DayLook {
  /** The most that the axis has room for; without it that is the busiest day. */
  most?: number;
  /** What a touched bar calls its day and the sum of its counts; without a name it leaves the sum out. */
  words?: [time: string, sum?: string];
  dataZoom?: EChartsOption['dataZoom'];
}

const axisColor = '#C9C9C9';
const axis = { axisLine: { show: true, lineStyle: { color: axisColor } }, axisLabel: { color: axisColor, fontSize: 9 } };
const barWidth = 10;
/** More bars than this don't fit beside each other. */
const shownAtOnce = 18;

/** Where the axis ends above a day with so many events: on a multiple of 5 that leaves some room. */
export function maxNum(total: number): number {
  if (total % 5 === 0) return total + 5;
  return 5 * (total % 2 ? Math.floor(total / 5) + 1 : Math.ceil(total / 5) + 1);
}

/** Of a long range half is shown at a time, from `start` percent on; the window can be moved, not stretched. */
export function changeZoom({ length }: readonly unknown[], most = shownAtOnce, start = 0): EChartsOption['dataZoom'] {
  if (length <= most) return [];
  const half = { start, end: start + 50, zoomLock: true };
  return [
    { type: 'slider', ...half, bottom: 13, height: 9, showDetail: false, brushSelect: false },
    { type: 'inside', ...half },
  ];
}

/** For each day the name of its bar. It holds one day, or a week or a month where there would be more than twice as many as fit. */
function barsOf(days: string[]): string[] {
  const byDay = days;
  const byWeek = days.map((_, day) => days[day - (day % 7)]);
  const byMonth = days.map((day) => day.slice(0, 7));
  return [byDay, byWeek].find((names) => new Set(names).size <= 2 * shownAtOnce) ?? byMonth;
}

/** The events of each day, one kind upon the other, before a grey bar up to the end of the axis. */
export function barChart(days: string[], series: readonly DaySeries[], look: DayLook = {}): EChartsOption {
  const { words: [time, sum] = ['时间', '事件总数'] } = look;
  const barOf = barsOf(days);
  const bars = [...new Set(barOf)];
  const counted = series.map(({ name, color, values }) => ({
    name,
    color,
    counts: bars.map((bar) => sumOf(values.filter((_, day) => barOf[day] === bar)) ?? 0),
  }));
  const totals = bars.map((_, bar) => counted.reduce((sum, { counts }) => sum + counts[bar], 0));
  const end = maxNum(look.most ?? Math.max(0, ...totals));

  /** What is told of a touched bar. */
  const formatter = (bar: number): string => {
    const [first, last] = [barOf.indexOf(bars[bar]), barOf.lastIndexOf(bars[bar])].map((day) => days[day]);
    const counts = counted.map(({ name, counts }) => [name, counts[bar]]);
    const told = [[time, first === last ? first : `${first} - ${last}`], ...counts, ...(sum ? [[sum, totals[bar]]] : [])];
    return told.map(([name, value]) => escapeHtml(`${name}：${value}`)).join('<br>');
  };

  return {
    // Drawn anew with each change that is heard of live, the bars must not rise from the ground each time.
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
        // A single fire is seen among hundreds of other events, over which it then reaches.
        barMinHeight: 5,
        z: 2 + counted.length - index,
        itemStyle: { color },
        data: counts.map((count) => count || null),
      })),
    ],
  };
}

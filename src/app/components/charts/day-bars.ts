import type { ChartOption } from './chart.component';
import { escapeHtml, labelsInside } from './house';

/** What is counted day by day in one colour. */
export interface DaySeries {
  name: string;
  color: string;
  /** One for each day; missing counts as 0. */
  values: (number | undefined)[];
}

interface TouchedBar {
  seriesName?: string;
  name?: string;
  value?: unknown;
}

const axisColor = '#C9C9C9';
const axis = { axisLine: { show: true, lineStyle: { color: axisColor } }, axisLabel: { color: axisColor, fontSize: 9 } };
const barWidth = 10;
/** More days than this don't fit beside each other. */
const shownAtOnce = 18;

/** Where the axis ends above a day with so many events: on a multiple of 5 that leaves some room. */
export function maxNum(total: number): number {
  if (total % 5 === 0) return total + 5;
  return 5 * (total % 2 ? Math.floor(total / 5) + 1 : Math.ceil(total / 5) + 1);
}

/** Of a long range half is shown at a time, from `start` percent on; the window can be moved, not stretched. */
export function changeZoom({ length }: readonly string[], most = shownAtOnce, start = 0): ChartOption['dataZoom'] {
  if (length <= most) return [];
  const half = { start, end: start + 50, zoomLock: true };
  return [
    { type: 'slider', ...half, bottom: 13, height: 9, showDetail: false, brushSelect: false },
    { type: 'inside', ...half },
  ];
}

/** What one day had, without the shadow, which comes first. */
export function formatter([shadow, ...bars]: TouchedBar[]): string {
  const isUnknown = bars[0]?.value === '暂无';
  const total = isUnknown ? '暂无' : bars.reduce((sum, { value }) => sum + Number(value), 0);
  const counts = bars.map(({ seriesName, value }) => `${seriesName}：${value}`);
  return [`时间：${shadow.name}`, ...counts, `事件总数：${total}`].map(escapeHtml).join('<br>');
}

/** What a chart of days may have of its own. */
export interface DayLook {
  /** The most that the axis has room for; without it that is the busiest day. */
  most?: number;
  /** What is told of a touched day. */
  tell?: (day: number) => string;
  dataZoom?: ChartOption['dataZoom'];
}

/** The events of each day, one kind upon the other, before a grey bar up to the end of the axis. */
export function barChart(days: string[], series: readonly DaySeries[], look: DayLook = {}): ChartOption {
  const counted = series.map(({ name, color, values }) => ({
    name,
    color,
    data: days.map((_, day) => Number(values[day] ?? 0)),
  }));
  const totals = days.map((_, day) => counted.reduce((sum, { data }) => sum + data[day], 0));
  const end = maxNum(look.most ?? Math.max(0, ...totals));
  return {
    // Drawn anew with each change that is heard of live, the bars must not rise from the ground each time.
    animation: false,
    tooltip: {
      trigger: 'axis',
      confine: true,
      axisPointer: { type: 'shadow' },
      formatter: (touched) => {
        const bars = [touched].flat();
        return look.tell?.(bars[0].dataIndex) ?? formatter(bars);
      },
    },
    grid: { top: '3%', left: '3%', right: '4%', bottom: '16%', ...labelsInside },
    xAxis: { type: 'category', data: days, ...axis },
    yAxis: { type: 'value', min: 0, max: end, ...axis, splitLine: { show: false }, axisTick: { show: false } },
    dataZoom: look.dataZoom ?? changeZoom(days),
    series: [
      {
        type: 'bar',
        name: '最大值',
        barWidth,
        barGap: '-100%',
        barCategoryGap: '40%',
        itemStyle: { color: 'rgba(0,0,0,0.05)' },
        data: days.map(() => end),
      },
      ...counted.map(({ name, color, data }) => ({
        type: 'bar' as const,
        name,
        stack: '事件',
        barWidth,
        itemStyle: { color },
        data,
      })),
    ],
  };
}

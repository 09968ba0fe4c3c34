import { numberOf, sumOf } from '@app/services/utilities';
import type { ChartOption, Selected } from './chart.component';
import { chartColors, legendOf, smallText } from './house';

export interface RingSlice {
  name: string;
  value?: number | null;
  color: string;
}

export interface RingLook {
  /** Of the series; only screen readers tell it. */
  name?: string;
  slices: RingSlice[];
  /** The two lines in the hole; without a value of its own, that of all slices. */
  centre: { text: string; value?: number | null };
  /** Inner and outer radius in percent of the room. */
  radius: [inner: number, outer: number];
  /** Where the first slice begins, in degrees; 90 is the top, 180 the left. */
  startAngle?: number;
  hasLegend?: boolean;
  /** What stands beside a slice, parts of it as `{dark|…}`; without this the name, the count and the share. */
  tell?: (name: string, count: number, share: string) => string;
}

/** A single fire among thousands of events is still seen: no slice is smaller than three degrees. */
const smallest = 3 / 360;
/** Of a hundred, with no more than two decimals. */
const shareOf = (part: number, whole: number) => `${whole ? Number(((part / whole) * 100).toFixed(2)) : 0}%`;

/**
 * A ring around a text and a number, whose slices tell outside what they are. What the user hides in the legend is not counted,
 * and without any count the ring is grey.
 */
export function ringOption(look: RingLook): ChartOption {
  const { name, slices, centre, radius, startAngle = 90, hasLegend = false } = look;
  const { tell = (slice, count, share) => `${slice}  ${count}  ${share}` } = look;
  /** Labels of empty slices would overlap. The legend names these slices. */
  const isLabelled = (count?: number) => Boolean(count) || !hasLegend;
  const counts = slices.map(({ value }) => numberOf(value));
  // A legend takes its room below.
  const middle = hasLegend ? '45%' : '50%';
  const total = numberOf(centre.value) ?? sumOf(counts);

  return (selected: Selected) => {
    const isShown = (_: unknown, index: number) => selected[slices[index].name] ?? true;
    const shown = sumOf(counts.filter(isShown)) ?? 0;
    const hidden = (sumOf(counts) ?? 0) - shown;
    const data = slices.map(({ name, color }, index) => {
      const count = counts[index];
      const isTold = count !== undefined && shown > 0;
      return {
        name,
        value: isTold ? count && Math.max(count, shown * smallest) : ('-' as const),
        itemStyle: { color },
        label: { formatter: tell(name, count ?? 0, shareOf(count ?? 0, shown)), show: isLabelled(count) },
        labelLine: { show: isLabelled(count) },
      };
    });
    const nothing = { value: 1, itemStyle: { color: chartColors.grey }, label: { show: false } };
    return {
      title: {
        text: `{text|${centre.text}}\n{value|${total === undefined ? '-' : total - hidden}}`,
        left: 'center',
        top: middle,
        textVerticalAlign: 'middle',
        textStyle: {
          rich: {
            text: { fontSize: 10, color: chartColors.muted, lineHeight: 15 },
            value: { fontSize: 15, fontWeight: 'bold', color: chartColors.ink, lineHeight: 18 },
          },
        },
      },
      legend: {
        show: hasLegend,
        selected,
        ...legendOf(slices.map(({ name }) => name)),
      },
      series: {
        type: 'pie',
        name,
        radius: radius.map((part) => `${part}%`),
        center: ['50%', middle],
        startAngle,
        data: shown ? data : [...data, nothing],
        label: { ...smallText, overflow: 'break', bleedMargin: 0, rich: { dark: { ...smallText, color: chartColors.ink } } },
        labelLine: { length: 12, length2: 2 },
      },
    };
  };
}

import { numberOf, sumOf } from '@app/services/utilities';
import type { ChartOption, Selected } from './chart.component';
import { chartColors, legendOf, smallText } from './house';

export interface RingSlice {
  name: string;
  value?: number | null;
  color: string;
}

export interface RingLook {
  /** Name of the series, for screen readers. */
  name?: string;
  slices: RingSlice[];
  /** Text and number in the centre. By default, the number is the sum of all slices. */
  centre: { text: string; value?: number | null };
  /** Inner and outer radius in percent of the available space. */
  radius: [inner: number, outer: number];
  /** Start angle of the first slice in degrees: 90 is the top, 180 the left. */
  startAngle?: number;
  hasLegend?: boolean;
  /**
   * Returns the label of a slice; parts of it can be styled as `{dark|…}`. By default, the name, the count and the percentage.
   */
  labelOf?: (name: string, count: number, share: string) => string;
}

/** Minimum size of a slice as a share of the ring (3 degrees), so that a single fire is visible among thousands of events. */
const smallest = 3 / 360;
/** Returns the percentage, with up to two decimals. */
const shareOf = (part: number, whole: number) => `${whole ? Number(((part / whole) * 100).toFixed(2)) : 0}%`;

/**
 * Ring chart with a text and the total in its centre, and a label beside each slice. Slices that the user hides in the legend
 * are not counted. Grey if there are no counts.
 */
export function ringOption(look: RingLook): ChartOption {
  const { name, slices, centre, radius, startAngle = 90, hasLegend = false } = look;
  const { labelOf: tell = (slice, count, share) => `${slice}  ${count}  ${share}` } = look;
  /** Labels of empty slices would overlap. The legend names these slices. */
  const isLabelled = (count?: number) => Boolean(count) || !hasLegend;
  const counts = slices.map(({ value }) => numberOf(value));
  // Leaves room for the legend below.
  const middle = hasLegend ? '45%' : '50%';
  const total = numberOf(centre.value) ?? sumOf(counts);

  return (selected: Selected) => {
    const isShown = (_: unknown, index: number) => selected[slices[index].name] ?? true;
    const shown = sumOf(counts.filter(isShown)) ?? 0;
    const hidden = (sumOf(counts) ?? 0) - shown;
    const data = slices.map(({ name, color }, index) => {
      const count = counts[index];
      const isKnown = count !== undefined && shown > 0;
      return {
        name,
        value: isKnown ? count && Math.max(count, shown * smallest) : ('-' as const),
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
        label: {
          ...smallText,
          lineHeight: 14,
          overflow: 'break',
          bleedMargin: 0,
          rich: { dark: { ...smallText, color: chartColors.ink } },
        },
        labelLine: { length: 12, length2: 2 },
      },
    };
  };
}

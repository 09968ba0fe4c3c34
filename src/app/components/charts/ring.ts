import type { ChartOption } from './chart.component';
import { chartColors, smallText } from './house';

export interface RingSlice {
  name: string;
  /** Missing counts as 0. */
  value?: number;
  color: string;
}

export interface RingLook {
  /** Of the series; only screen readers and tooltips tell it. */
  name?: string;
  slices: RingSlice[];
  /** The two lines in the hole. */
  centre: { text: string; value?: number };
  /** Inner and outer radius in percent of the room. */
  radius: [inner: number, outer: number];
  /** Where the first slice begins, in degrees; 90 is the top, 180 the left. */
  startAngle?: number;
  hasLegend?: boolean;
}

/** A ring whose slices tell their name, count and share outside, around a text and a number. Without any count it is grey. */
export function ringOption({ name, slices, centre, radius, startAngle = 90, hasLegend }: RingLook): ChartOption {
  const place = { radius: radius.map((part) => `${part}%`), center: ['50%', '45%'], startAngle };
  const data = slices.map(({ value = 0, color, ...slice }) => ({ ...slice, value, itemStyle: { color } }));
  const isEmpty = data.every(({ value }) => !value);
  const nothing = { type: 'pie' as const, ...place, silent: true, label: { show: false }, data: [] };

  return {
    title: {
      text: `{text|${centre.text}}\n{value|${centre.value ?? 0}}`,
      left: 'center',
      top: '45%',
      textVerticalAlign: 'middle',
      textStyle: {
        rich: {
          text: { fontSize: 10, color: chartColors.muted, lineHeight: 15 },
          value: { fontSize: 15, fontWeight: 'bold', color: chartColors.ink, lineHeight: 18 },
        },
      },
    },
    legend: { show: hasLegend ?? false, bottom: 0, itemWidth: 10, itemHeight: 10, textStyle: smallText },
    series: [
      ...(isEmpty ? [{ ...nothing, emptyCircleStyle: { color: chartColors.grey } }] : []),
      {
        type: 'pie',
        name,
        ...place,
        data,
        stillShowZeroSum: false,
        label: { formatter: '{b}  {c}  {d}%', ...smallText, show: !isEmpty, overflow: 'break', bleedMargin: 0 },
        labelLine: { length: 6, length2: 4, show: !isEmpty },
      },
    ],
  };
}

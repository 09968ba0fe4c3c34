/*
 * Turns counts by day into a bar chart with one series for each event type of the device kind.
 */
import type { ChartOption } from '@app/components/charts/chart.component';
import { barChart } from '@app/components/charts/day-bars';
import { legendOf } from '@app/components/charts/house';
import { DeviceKind } from '@app/kinds/device-kind';
import { tomorrow } from '@app/services/period';
import { sumOf } from '@app/services/utilities';
import type { EventDay } from './watched-events';

/** Chart of the daily counts. Tomorrow is included only if the backend's date is ahead of the phone's. */
export function dayBarsOf({ events }: DeviceKind, counted: readonly EventDay[]): ChartOption {
  // `endsWith` also matches days without a year: '05-02' is found at the end of '2030-05-02'. Rows
  // without a day are dropped.
  const days = counted.filter(({ day, counts }) => day && (!tomorrow().endsWith(day) || sumOf(Object.values(counts))));
  // Labels and values both come from the filtered `days`, and a missing count becomes 0, so the
  // bars stay aligned with their days.
  const series = events.types.map(({ name, chartName = name, key, color }) => ({
    name: chartName,
    color,
    values: days.map(({ counts }) => counts[key] ?? 0),
  }));
  const bars = barChart(
    days.map(({ day }) => day),
    series,
  );
  return { ...bars, legend: legendOf(series.map(({ name }) => name)) };
}

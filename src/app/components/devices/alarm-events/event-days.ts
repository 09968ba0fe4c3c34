import type { ChartOption } from '@app/components/charts/chart.component';
import { barChart } from '@app/components/charts/day-bars';
import { legendOf } from '@app/components/charts/house';
import { DeviceKind } from '@app/kinds/device-kind';
import type { EventDay } from './watched-events';

export function dayBarsOf({ events }: DeviceKind, counted: readonly EventDay[]): ChartOption {
  const days = counted.filter(({ day }) => day);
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

import type { ChartOption } from '@app/components/charts/chart.component';
import { barChart } from '@app/components/charts/day-bars';
import { DutyChart } from '@app/services/duty-record';

/** The faults of each day, and on top of them what was isolated. */
export function dutyChart({ timeList, faultList, isolateList }: DutyChart): ChartOption {
  const known = (counts: (number | null)[]) => counts.map((count) => count ?? undefined);
  return barChart(timeList, [
    { name: '故障数量', color: '#ff5c2a', values: known(faultList) },
    { name: '隔离数量', color: '#10aeff', values: known(isolateList) },
  ]);
}

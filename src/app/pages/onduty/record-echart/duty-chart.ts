import type { ChartOption } from '@app/components/charts/chart.component';
import { barChart, changeZoom } from '@app/components/charts/day-bars';
import { DutyChart } from '@app/services/duty-record';

const highest = (counts: (number | null)[]) => Math.max(0, ...counts.map((count) => count ?? 0));

/** Stacked bar chart of the faults and isolations on each day. If it does not fit, the latest days are shown. */
export function dutyChart({ timeList = [], faultList = [], isolateList = [] }: Partial<DutyChart>): ChartOption {
  const series = [
    { name: '故障数量', color: '#ff5c2a', values: faultList },
    { name: '隔离数量', color: '#10aeff', values: isolateList },
  ];
  return barChart(timeList, series, {
    most: highest(faultList) + highest(isolateList) || 10,
    words: ['日期'],
    dataZoom: changeZoom(timeList, 14, 50),
  });
}

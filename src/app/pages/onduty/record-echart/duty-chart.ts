import type { ChartOption } from '@app/components/charts/chart.component';
import { barChart, changeZoom } from '@app/components/charts/day-bars';
import { escapeHtml } from '@app/components/charts/house';
import { DutyChart } from '@app/services/duty-record';

type Counts = (number | null)[];

const highest = (counts: Counts) => Math.max(0, ...counts.map((count) => count ?? 0));
const known = (counts: Counts) => counts.map((count) => count ?? undefined);

/** The faults of each day, and on top of them what was isolated. Of a whole month the latest days are shown first. */
export function dutyChart({ timeList = [], faultList = [], isolateList = [] }: Partial<DutyChart>): ChartOption {
  const series = [
    { name: '故障数量', color: '#ff5c2a', values: known(faultList) },
    { name: '隔离数量', color: '#10aeff', values: known(isolateList) },
  ];
  return barChart(timeList, series, {
    most: highest(faultList) + highest(isolateList) || 10,
    dataZoom: changeZoom(timeList, 14, 50),
    tell: (day) => {
      const counts = series.map(({ name, values }) => `${name}：${values[day] ?? '暂无'}`);
      return [`日期：${timeList[day]}`, ...counts].map(escapeHtml).join('<br>');
    },
  });
}

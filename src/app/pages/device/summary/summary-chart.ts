import type { ChartOption } from '@app/components/charts/chart.component';
import { CheckPointAndDeviceReport } from '@app/services/device';
import { deviceSide, pointSide } from '../registry-side';

/** 1 counts devices, 2 check points. */
export type SummaryTab = 1 | 2;

/** How many of a hundred: a whole number, or a text with two decimals. */
export function getPercent(part: unknown, total: unknown): number | string {
  const [some, all] = [parseFloat(String(part)), parseFloat(String(total))];
  if (Number.isNaN(some) || Number.isNaN(all)) return 0;
  if (all <= 0) return '0';
  const percent = Math.round((some / all) * 10_000) / 100;
  return Number.isInteger(percent) ? percent : percent.toFixed(2);
}

export const getChartLabelName = (label: string, count?: number): string => label + (count || '');

const colors = ['#fe5741', '#29ab91'];
const idleColors = ['#e76959', '#349985'];

/** A ring of what is in order and what is not, around their sum. */
export function getCharts(tab: SummaryTab, report: Partial<CheckPointAndDeviceReport>): ChartOption {
  const { word, ...counts } = tab === 1 ? deviceSide : pointSide;
  const total = report[counts.total];
  const slice = (state: string, count?: number) => ({
    name: getChartLabelName(state + word, count),
    percent: getPercent(count, total),
  });
  const slices = [slice('异常', report[counts.exception]), slice('正常', report[counts.normal])];
  return {
    color: slices.every(({ percent }) => percent === 0) ? idleColors : colors,
    title: {
      text: `总${word}\n\n${total ?? 0}`,
      left: 'center',
      top: 'center',
      textStyle: { fontSize: 12, fontWeight: 'normal', lineHeight: 12, color: '#1f2329' },
    },
    series: {
      type: 'pie',
      radius: ['30%', '60%'],
      minAngle: 3,
      data: slices.map(({ name, percent }) => ({ name, value: Number(percent) })),
      label: {
        formatter: ({ name, dataIndex }) => `{value|${slices[dataIndex].percent}%}\n${name}`,
        fontSize: 10,
        lineHeight: 14,
        color: '#1f2329',
        rich: { value: { fontSize: 10, lineHeight: 14, color: '#6b7280' } },
      },
      labelLine: { length: 14, length2: 16 },
    },
  };
}

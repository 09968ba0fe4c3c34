import type { ChartOption } from '@app/components/charts/chart.component';
import { ringOption } from '@app/components/charts/ring';
import { CheckPointAndDeviceReport } from '@app/services/device';
import { numberOf } from '@app/services/utilities';
import { deviceSide, pointSide } from '../registry-side';

/** 1 devices, 2 check points. */
export type SummaryTab = 1 | 2;

/** Returns a whole number, a string with two decimals, or "-" if a count is missing. */
export function getPercent(part: unknown, total: unknown): number | string {
  const [some, all] = [parseFloat(String(part)), parseFloat(String(total))];
  if (Number.isNaN(some) || Number.isNaN(all)) return '-';
  if (all <= 0) return '0';
  const percent = Math.round((some / all) * 10_000) / 100;
  return Number.isInteger(percent) ? percent : percent.toFixed(2);
}

const getChartLabelName = (label: string, count?: number): string => label + (count || '');

/** Ring chart of the normal and the faulty devices or check points, with the total in the middle. */
export function getCharts(tab: SummaryTab, report: Partial<CheckPointAndDeviceReport>): ChartOption {
  const { noun, ...counts } = tab === 1 ? deviceSide : pointSide;
  const { [counts.total]: total, [counts.exception]: faulty } = report;
  const all = numberOf(total);
  const rest = all && all - (numberOf(faulty) ?? 0);
  return ringOption({
    slices: [
      { name: `异常${noun}`, value: faulty, color: '#fe5741' },
      { name: `正常${noun}`, value: report[counts.normal] ?? rest, color: '#29ab91' },
    ],
    centre: { text: `总${noun}`, value: total },
    radius: [30, 60],
    // Faults are centred at the top and the rest at the bottom, where long names have room.
    startAngle: 90 + 1.8 * (Number(getPercent(faulty, total)) || 0),
    labelOf: (name, count) => `${getPercent(count, total)}%\n{dark|${getChartLabelName(name, count)}}`,
  });
}

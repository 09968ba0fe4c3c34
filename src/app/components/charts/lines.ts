import type { ChartOption } from './chart.component';
import { chartColors, escapeHtml, labelsInside, smallText } from './house';

export interface Line {
  name: string;
  /** One for each time; missing counts as 0. */
  values: (number | string | undefined)[];
}

/** Day and minute, one below the other; the tooltip tells the whole time. */
const briefly = (time: string) => time.slice(5, 16).replace(' ', '\n');

/** Several values through the same times. The picture can be saved. */
export function linesOption(times: string[], lines: readonly Line[]): ChartOption {
  return {
    color: ['#7CD23B', '#F2359D', '#0BB1AD', '#FEC824', '#5D1683', '#0DACFD', '#F34E4A', '#922928'],
    animation: times.length < 1000,
    grid: { top: 36, left: '3%', right: '6%', bottom: 36, ...labelsInside },
    tooltip: {
      trigger: 'axis',
      confine: true,
      formatter: (touched) => {
        const points = [touched].flat();
        const told = points.map(({ seriesName, value }) => `${seriesName}：${value as number}`);
        return [points[0].name, ...told].map(escapeHtml).join('<br>');
      },
    },
    legend: { bottom: 0, left: 'center', itemWidth: 16, itemHeight: 8, textStyle: smallText },
    toolbox: { right: 8, top: 0, itemSize: 14, feature: { saveAsImage: { title: '保存为图片', pixelRatio: 2 } } },
    xAxis: {
      type: 'category',
      boundaryGap: false,
      data: times,
      axisLabel: { ...smallText, hideOverlap: true, formatter: briefly },
      axisLine: { lineStyle: { color: chartColors.line } },
      axisTick: { show: false },
    },
    yAxis: { type: 'value', axisLabel: smallText, splitLine: { lineStyle: { color: chartColors.line } } },
    series: lines.map(({ name, values }) => ({
      type: 'line',
      name,
      showSymbol: values.length < 2,
      sampling: 'minmax',
      data: values.map((value) => Number(value) || 0),
    })),
  };
}

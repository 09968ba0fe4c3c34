import { setPlatformAPI, use } from 'echarts/core';
import { SVGRenderer } from 'echarts/renderers';
import type { ChartOption, Selected } from '@app/components/charts/chart.component';
import { init } from '@app/components/charts/echarts';

/**
 * For tests: renders a chart as on a small phone and returns its texts and shapes. Throws if it contains "NaN" or "undefined".
 */
export function drawn(option: ChartOption, selected: Selected = {}) {
  use(SVGRenderer);
  // Without a canvas, which the test DOM lacks, the library measures texts by a table.
  setPlatformAPI({ createCanvas: () => undefined as unknown as HTMLCanvasElement });
  const chart = init(null, null, { renderer: 'svg', ssr: true, width: 272, height: 180 });
  chart.setOption({ ...(typeof option === 'function' ? option(selected) : option), animation: false });
  const page = document.createElement('div');
  page.innerHTML = chart.renderToSVGString();
  chart.dispose();
  const mistake = /[^<]*(NaN|undefined|null)[^>]*/.exec(page.innerHTML);
  if (mistake) throw new Error(`Drawn was ${mistake[0]}`);
  const paths = (look: 'stroke' | 'fill', color: string) =>
    [...page.querySelectorAll(`path[${look}="${color}"]`)].map((path) => path.getAttribute('d') ?? '');
  return {
    texts: [...page.querySelectorAll('text')].map(({ textContent }) => textContent),
    /** Paths of the line segments in this colour. */
    lines: (color: string) => paths('stroke', color).flatMap((path) => path.match(/M[^M]*[LC][^M]*/g) ?? []),
    /** Paths of the bars, slices, dots and legend symbols in this colour. */
    areas: (color: string) => paths('fill', color).filter((path) => /[AClh]|L.*L/.test(path)),
  };
}

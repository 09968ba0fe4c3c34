import { setPlatformAPI, use } from 'echarts/core';
import { SVGRenderer } from 'echarts/renderers';
import type { ChartOption, Selected } from './chart.component';
import { init } from './echarts';

/** For tests: what a chart of the app really shows on a small phone. Nothing of it may be drawn at "NaN", or say so. */
export function drawn(option: ChartOption, selected: Selected = {}) {
  use(SVGRenderer);
  // Texts are measured by a table: the tests' document draws on no canvas.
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
    /** The pieces of lines in this colour. */
    lines: (color: string) => paths('stroke', color).flatMap((path) => path.match(/M[^M]*[LC][^M]*/g) ?? []),
    /** The bars, slices, dots and legend's marks in this colour. */
    areas: (color: string) => paths('fill', color).filter((path) => /[AClh]|L.*L/.test(path)),
  };
}

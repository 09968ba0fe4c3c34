import { expect, type Locator } from '@playwright/test';

/**
 * Searches the pixels of a chart for a colour. Returns the share of columns that contain it, in percent, and the lowest
 * match.
 */
export const colorIn = (chart: Locator, color: string) =>
  chart.locator('canvas').evaluate((canvas: HTMLCanvasElement, color) => {
    const { width, height } = canvas;
    const { data } = canvas.getContext('2d')!.getImageData(0, 0, width, height);
    const wanted = color.match(/[\da-f]{2}/g)!.map((part) => parseInt(part, 16));
    const columns = new Set<number>();
    let lowest = { x: 0, y: 0 };
    for (let at = 0; at < width * height; at++) {
      if (wanted.some((part, index) => Math.abs(part - data[4 * at + index]) > 3)) continue;
      columns.add(at % width);
      lowest = { x: (at % width) / devicePixelRatio, y: Math.floor(at / width) / devicePixelRatio };
    }
    return { share: (100 * columns.size) / width, lowest };
  }, color);

/** Waits until a chart contains the colour in more than `share` percent of its columns. */
export const expectDrawn = (chart: Locator, color: string, share: number) =>
  expect.poll(async () => (await colorIn(chart, color)).share, `${color} in the chart`).toBeGreaterThan(share);

/*
 * Checks how `createWatermark` breaks the place into lines and sets the height, with a fixed time
 * for the first line.
 */
import { createWatermark } from './watermark';

describe('createWatermark', () => {
  const time = new Date(2024, 2, 5, 8, 7, 9);
  // Each of these characters counts twice: `wide(24)` measures 48, and a 25th would reach the
  // limit of 50 and move to the next line.
  const wide = (length: number) => '消'.repeat(length);

  it.each([
    { place: ['', ''], height: 70, lines: [''] },
    { place: ['阳光大厦', 'A座3层'], height: 70, lines: ['阳光大厦\nA座3层'] },
    { place: [wide(24), wide(10)], height: 100, lines: [wide(24), wide(10)] },
    { place: [wide(20), wide(40)], height: 130, lines: [`${wide(20)}\n${wide(4)}`, wide(24), wide(12)] },
    { place: [wide(30), wide(60)], height: 130, lines: [wide(24), `${wide(6)}\n${wide(18)}`, `${wide(24)}…`] },
  ])('writes $lines', ({ place: [project, address], height, lines }) => {
    const watermark = createWatermark(project, address, time);
    expect(watermark.height).toBe(height);
    expect(watermark.lines.map(({ text }) => text)).toEqual(['2024年3月5日 08:07:09', ...lines]);
    // Lines are 28 apart, starting at 35.
    expect(watermark.lines.map(({ y }) => y)).toEqual([35, 63, 91, 119].slice(0, lines.length + 1));
  });
});

import { writeFile } from 'node:fs/promises';
import sharp from 'sharp';
import { renderSVG } from 'uqr';

const width = 1080;
const height = 1920;
const framesPerSecond = 30;

export interface Sight {
  /** What the label says. */
  text: string;
  /** How much of the picture's width the label takes. */
  size?: number;
  /** Degrees. */
  turn?: number;
  /** 1 is full daylight. */
  light?: number;
}

/** The wall, with a label on it or without, as a dim and slightly noisy camera sees it. */
async function picture({ text, size = 0.5, turn = 0, light = 1 }: Partial<Sight>): Promise<Buffer> {
  const noise = { type: 'gaussian', mean: 150, sigma: 6 } as const;
  const wall = sharp({ create: { width, height, channels: 3, background: '#a9a6a0', noise } });
  const label = text && sharp(Buffer.from(renderSVG(text, { ecc: 'M', border: 3 })), { density: 1200 });
  const input = await (label || undefined)
    ?.resize(Math.round(width * size))
    .rotate(turn, { background: '#00000000' })
    .png()
    .toBuffer();
  const scene = await wall
    .composite(input ? [{ input }] : [])
    .removeAlpha()
    .raw()
    .toBuffer();
  return sharp(scene, { raw: { width, height, channels: 3 } })
    .linear(light, 6)
    .blur(0.8)
    .jpeg({ quality: 80 })
    .toBuffer();
}

/** A film for Chromium's camera: after `before` seconds of bare wall the label is held still. */
export async function makeFilm(file: string, sight: Sight, before = 1, seconds = 10): Promise<void> {
  const [bare, held] = await Promise.all([picture({ light: sight.light }), picture(sight)]);
  const frames = Array.from({ length: seconds * framesPerSecond }, (_, index) => (index < before * framesPerSecond ? bare : held));
  await writeFile(file, Buffer.concat(frames));
}

import { writeFile } from 'node:fs/promises';
import sharp from 'sharp';
import { withCamera } from './phone';

const width = 1080;
const height = 1920;
const framesPerSecond = 30;

interface Sight {
  /** An SVG of the label. */
  label: string;
  /** Width of the label as a share of the picture's width. */
  size?: number;
  /** Rotation in degrees. */
  turn?: number;
  /** 1 is daylight. */
  light?: number;
}

/** A picture of a label on a wall, slightly blurred and noisy. */
async function takeFrame({ label, size = 0.5, turn = 0, light = 1 }: Sight): Promise<Buffer> {
  const input = await sharp(Buffer.from(label), { density: 1200 })
    .resize(Math.round(width * size))
    .rotate(turn, { background: '#00000000' })
    .png()
    .toBuffer();
  const noise = { type: 'gaussian', mean: 150, sigma: 6 } as const;
  const scene = await sharp({ create: { width, height, channels: 3, background: 'grey', noise } })
    .composite([{ input }])
    .removeAlpha()
    .raw()
    .toBuffer();
  return sharp(scene, { raw: { width, height, channels: 3 } })
    .linear(light, 6)
    .blur(0.8)
    .jpeg()
    .toBuffer();
}

/** Creates a video that shows each sight for some seconds, and returns launch options that use it as the camera. */
export async function playAsCamera(file: string, sights: Sight[], seconds = 1) {
  const frames = await Promise.all(sights.map(takeFrame));
  await writeFile(file, Buffer.concat(frames.flatMap((frame) => Array<Buffer>(seconds * framesPerSecond).fill(frame))));
  return withCamera(file);
}

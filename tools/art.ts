// Generates all pictures of the app from the sources in `art`. An SVG file in `art/pictures` is converted to the format
// in its name: `img/update/update.png.svg` becomes `src/assets/img/update/update.png`.
import { mkdir, readdir, readFile, writeFile } from 'node:fs/promises';
import { dirname, extname, join } from 'node:path';
import sharp from 'sharp';
import { brand } from '../art/brand';
import { icons } from '../art/icons';
import { manual } from '../art/manual';
import { plans } from '../art/plans';
import { document } from '../art/shapes';
import { skins } from '../art/skins';

/**
 * Both paths are relative, so the script must run in the root folder of the project.
 */
const assets = 'src/assets';
const pictures = 'art/pictures';

for (const [path, drawing] of Object.entries(icons)) {
  // Units, not pixels: an icon of 48 units becomes 144 pixels wide as a PNG, and one of 240 units
  // becomes 720.
  const width = path.includes('/dailyfailure/start') ? 240 : 48;
  // High-resolution screens need three pixels per unit.
  await save(join(assets, path), document(drawing, width, 48, extname(path) === '.svg' ? 1 : 3));
}

// These paths are used as they are, without `assets` in front. If two sources have the same path,
// the later one in this list wins.
for (const [path, svg] of Object.entries({ ...brand, ...skins, ...plans, ...manual })) await save(path, svg);

for (const file of await readdir(pictures, { recursive: true })) {
  // The recursive listing also contains folders, which this skips.
  if (!file.endsWith('.svg')) continue;
  await save(join(assets, file.slice(0, -'.svg'.length)), await readFile(join(pictures, file), 'utf8'));
}

/**
 * The extension of the target path alone decides the format. Missing folders are created first,
 * because writing a file doesn't create them.
 */
async function save(path: string, svg: string): Promise<void> {
  await mkdir(dirname(path), { recursive: true });
  await writeFile(path, await encode(svg, extname(path)));
}

async function encode(svg: string, format: string): Promise<string | Buffer> {
  const image = sharp(Buffer.from(svg));
  switch (format) {
    case '.svg':
      return svg;
    case '.png':
      return image.png({ palette: true, compressionLevel: 9, effort: 10 }).toBuffer();
    case '.webp':
      return image.webp({ quality: 82 }).toBuffer();
    default:
      // Every other extension gives a JPEG. This format has no transparency, so transparent areas
      // become white.
      return image.flatten({ background: '#ffffff' }).jpeg({ quality: 86, mozjpeg: true }).toBuffer();
  }
}

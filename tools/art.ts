// Draws the app's pictures: the icons that art/icons.ts describes, and every art/pictures/PATH.svg,
// which becomes src/assets/PATH (as "img/update/update.png.svg" becomes "img/update/update.png").
import { mkdir, readdir, readFile, writeFile } from 'node:fs/promises';
import { dirname, extname, join } from 'node:path';
import sharp from 'sharp';
import { icons } from '../art/icons';

const assets = 'src/assets';
const pictures = 'art/pictures';
/** Pixels to one unit of an icon's 48 units high drawing: sharp on the densest phones. */
const iconScale = 3;

for (const [path, drawing] of Object.entries(icons)) {
  const width = path.includes('/dailyfailure/start') ? 240 : 48;
  const scale = extname(path) === '.svg' ? 1 : iconScale;
  await save(
    path,
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width * scale}" height="${48 * scale}" viewBox="0 0 ${width} 48">${drawing}</svg>\n`,
  );
}

for (const file of await readdir(pictures, { recursive: true })) {
  if (file.endsWith('.svg')) await save(file.slice(0, -'.svg'.length), await readFile(join(pictures, file), 'utf8'));
}

async function save(path: string, svg: string): Promise<void> {
  const target = join(assets, path);
  await mkdir(dirname(target), { recursive: true });
  await writeFile(target, await encode(svg, extname(path)));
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
      return image.flatten({ background: '#ffffff' }).jpeg({ quality: 86, mozjpeg: true }).toBuffer();
  }
}

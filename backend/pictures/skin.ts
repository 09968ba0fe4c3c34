/*
 * Draws the parts of an app skin: tab icons, bars, the header of the user page and a preview.
 * `drawSkinPart` splits the requested name, finds the colours of the skin and chooses the drawing
 * by the part. The tab shapes serve twice, as single icons and in small size within the preview.
 */
import { box, circle, palettes, picture, skyline, text, type Palette } from './drawing';

/**
 * On a 48 × 48 grid. The shapes set no fill, so they take the colour of the group around them.
 */
const shapes: Record<string, string> = {
  home: '<path d="M8 22L24 8l16 14v18a2 2 0 0 1-2 2H28V30h-8v12H10a2 2 0 0 1-2-2z"/>',
  message: '<path d="M10 8h28a4 4 0 0 1 4 4v18a4 4 0 0 1-4 4H24l-10 8v-8h-4a4 4 0 0 1-4-4V12a4 4 0 0 1 4-4z"/>',
  me: '<circle cx="24" cy="16" r="9"/><path d="M6 42c1-10 8-14 18-14s17 4 18 14z"/>',
  apps: '<path d="M8 8h13v13H8zM27 8h13v13H27zM8 27h13v13H8zM27 27h13v13H27z"/>',
  scan: '<path d="M6 22h36v4H6zM8 8h10v4h-6v6H8zM30 8h10v10h-4v-6h-6zM8 30h4v6h6v4H8zM36 30h4v10H30v-4h6z"/>',
  nfc: '<path d="M12 10h5l14 19V10h5v28h-5L17 19v19h-5z"/>',
};

/**
 * The additional skins stay out of `palettes`, because `paletteOf` counts its entries and would
 * assign other colours to existing names.
 */
const looks: Record<string, Palette> = {
  ...palettes,
  spring: ['#8fdca0', '#2f9e5b'],
  amber: ['#ffd68a', '#d98a00'],
  pink: ['#ffb3cb', '#d13d70'],
};

/** Draws one picture of a skin. `name` has the form "skin-part", with "-on" at the end for selected tabs. */
export function drawSkinPart(name: string): string | undefined {
  const [look, part, state] = name.split('-');
  const palette = looks[look ?? ''];
  if (!palette || !part) return undefined;
  // `hasOwn` ignores inherited members, so a part named "constructor" isn't taken for a shape.
  // "blue-home-on" gets the dark blue, "blue-home" the grey.
  if (Object.hasOwn(shapes, part)) return drawTab(shapes[part], part, state === 'on' ? palette[1] : '#9aa5b4', palette);
  if (part === 'bar')
    return picture(1080, 200, [palette[0], palette[1]], circle(900, 20, 180, 0.1) + circle(140, 190, 120, 0.08));
  if (part === 'tabs') return picture(1080, 150, ['#ffffff', '#f4f8f6'], '');
  if (part === 'user') return picture(1080, 640, palette, circle(900, 120, 260, 0.1) + skyline(1080, 640, 1.2));
  // Any other part name leads to the preview.
  return drawPreview(palette);
}

function drawTab(shape: string, part: string, fill: string, palette: Palette): string {
  // These two are white on a coloured disc, whether selected or not. Scaled by .58, the grid is
  // 27.84 wide; shifted by 10, its centre is at 23.92, almost the middle of the disc.
  const round = part === 'scan' || part === 'nfc';
  const ground = round ? `<circle cx="24" cy="24" r="24" fill="${palette[1]}"/>` : '';
  const place = round ? 'transform="translate(10 10) scale(.58)" fill="#fff"' : `fill="${fill}"`;
  return `<svg xmlns="http://www.w3.org/2000/svg" width="96" height="96" viewBox="0 0 48 48">${ground}<g ${place}>${shape}</g></svg>`;
}

/** Preview of the home page in a skin. */
function drawPreview(palette: Palette): string {
  // Two cards per row: index 3 is at x = 60 + 330 and y = 560 + 230.
  const cards = [0, 1, 2, 3].map((index) => {
    const x = 60 + (index % 2) * 330;
    const y = 560 + Math.floor(index / 2) * 230;
    return (
      box(x, y, 300, 200, 1, 22, '#fff') +
      box(x + 28, y + 34, 120, 20, 0.8, 10, palette[1]) +
      box(x + 28, y + 96, 70, 44, 0.25, 8, palette[1]) +
      box(x + 160, y + 96, 70, 44, 0.14, 8, '#7d8795')
    );
  });
  const tabs = ['home', 'apps', 'scan', 'message', 'me'].map((part, index) => {
    // The preview shows the home tab as selected; the scan tab is coloured too.
    const fill = index === 0 || part === 'scan' ? palette[1] : '#9aa5b4';
    return `<g transform="translate(${46 + index * 144} 1304) scale(1.35)" fill="${fill}">${shapes[part]}</g>`;
  });
  return picture(
    750,
    1400,
    ['#f3f6fa', '#eef1f6'],
    `<rect width="750" height="470" fill="${palette[1]}"/>` +
      circle(620, 90, 190, 0.12) +
      skyline(750, 470, 0.9) +
      text('首页', 375, 90, { size: 36, weight: 600, anchor: 'middle' }) +
      cards.join('') +
      box(0, 1280, 750, 120, 1, 0, '#fff') +
      tabs.join(''),
  );
}

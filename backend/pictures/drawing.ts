/**
 * Builds SVG pictures as strings. The shape helpers return fragments, which callers join and hand
 * to `picture`; it puts them as markup on a gradient made from a palette. Later fragments cover
 * earlier ones, so the order of joining decides what is in front. Coordinates are pixels of the
 * picture, with y growing downwards.
 */
export type Palette = readonly [light: string, dark: string];

export const palettes: Record<string, Palette> = {
  blue: ['#6ea8ff', '#2b63e3'],
  teal: ['#4fd3bd', '#12857a'],
  orange: ['#ffc074', '#ee7424'],
  violet: ['#a49cf8', '#5a50d0'],
  sky: ['#79d0f7', '#2580c8'],
  red: ['#ff9a86', '#d9432f'],
};

/** Selects a palette by name, so that a picture always has the same colours. */
export function paletteOf(name: string): Palette {
  // The sum depends only on the letters: "ab" gives 97 + 98 = 195, and 195 % 6 = 3 selects violet.
  // An empty name gives 0, blue. Adding or reordering palettes therefore recolours existing
  // pictures.
  const sum = [...name].reduce((total, letter) => total + letter.charCodeAt(0), 0);
  const all = Object.values(palettes);
  return all[sum % all.length];
}

export function picture(width: number, height: number, [light, dark]: Palette, content: string): string {
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">` +
    `<defs><linearGradient id="sky" x2=".5" y2="1"><stop stop-color="${light}"/><stop offset="1" stop-color="${dark}"/></linearGradient></defs>` +
    `<rect width="${width}" height="${height}" fill="url(#sky)"/>${content}</svg>`
  );
}

export function circle(x: number, y: number, radius: number, opacity = 1, fill = '#fff'): string {
  return `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}" opacity="${opacity}"/>`;
}

export function box(x: number, y: number, width: number, height: number, opacity = 1, radius = 0, fill = '#fff'): string {
  return `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" fill="${fill}" opacity="${opacity}"/>`;
}

interface TextStyle {
  size: number;
  weight?: number;
  opacity?: number;
  fill?: string;
  anchor?: 'start' | 'middle' | 'end';
}

export function text(
  words: string,
  x: number,
  y: number,
  { size, weight = 400, opacity = 1, fill = '#fff', anchor = 'start' }: TextStyle,
): string {
  // A single pass, so the `&` of a reference just written, such as `&#60;` for `<`, is not escaped
  // again.
  const safe = words.replace(/[&<>]/g, (letter) => `&#${letter.charCodeAt(0)};`);
  const font = 'PingFang SC,Microsoft YaHei,Noto Sans CJK SC,WenQuanYi Zen Hei,sans-serif';
  return `<text x="${x}" y="${y}" font-family="${font}" font-size="${size}" font-weight="${weight}" fill="${fill}" opacity="${opacity}" text-anchor="${anchor}">${safe}</text>`;
}

/** Two rows of buildings above the line `ground`. */
export function skyline(width: number, ground: number, scale = 1): string {
  const heights = [90, 150, 110, 210, 130, 180, 250, 120, 170, 100, 200, 140];
  const house = 74 * scale;
  // One house more than fits, because a row shifted by 2 starts two thirds of a house left of the
  // picture and would leave a gap on the right.
  const count = Math.ceil(width / house) + 1;
  const row = (opacity: number, factor: number, shift: number) =>
    Array.from({ length: count }, (_, index) => {
      // 5 and 12 have no common factor, so all twelve heights occur before one repeats.
      const height = heights[(index * 5 + shift) % heights.length] * scale * factor;
      const x = index * house - (shift * house) / 3;
      return (
        box(x, ground - height, house * 0.86, height, opacity, 4 * scale) +
        windows(x, ground - height, house * 0.86, height, scale)
      );
    }).join('');
  return row(0.12, 1.35, 2) + row(0.2, 0.85, 0);
}

function windows(x: number, y: number, width: number, height: number, scale: number): string {
  const size = 7 * scale;
  const rows = Math.floor((height - 14 * scale) / (20 * scale));
  // Every fifth window, where `index * 7` is divisible by 5, is brighter. With three columns,
  // these windows don't line up.
  return Array.from({ length: rows * 3 }, (_, index) => {
    const column = index % 3;
    const line = Math.floor(index / 3);
    return box(
      x + width * (0.2 + column * 0.27),
      y + (14 + line * 20) * scale,
      size,
      size * 1.2,
      (index * 7) % 5 ? 0.16 : 0.5,
      1,
    );
  }).join('');
}

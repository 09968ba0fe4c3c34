/*
 * Supplies the building blocks for the other drawings: the SVG wrapper, recoloured icons,
 * background shapes and colour mixing. `glyph` looks an icon up in the local table or the Phosphor
 * set and scales it from its 256-unit grid, while `plate` fills one of the `outlines`, which are
 * made for a 48-unit square. The functions return text and keep no state, so the caller decides by
 * the order of joining what lies on top.
 */
import phosphor from '@iconify-json/ph/icons.json' with { type: 'json' };

/** Icons that the icon set doesn't have, on the same 256 × 256 grid. */
const customIcons: Record<string, string> = {
  hydrant:
    '<path fill="currentColor" fill-rule="evenodd" d="M114 20h28a6 6 0 0 1 6 6v14a48 48 0 0 1 28 40H80a48 48 0 0 1 28-40V26a6 6 0 0 1 6-6M70 88h116a8 8 0 0 1 8 8v6a8 8 0 0 1-8 8H70a8 8 0 0 1-8-8v-6a8 8 0 0 1 8-8m10 30h96v78H80Zm48 14a24 24 0 1 0 0 48a24 24 0 0 0 0-48m0 14a10 10 0 1 1 0 20a10 10 0 0 1 0-20M54 128h18v44H54a10 10 0 0 1-10-10v-24a10 10 0 0 1 10-10m130 0h18a10 10 0 0 1 10 10v24a10 10 0 0 1-10 10h-18ZM66 204h124a10 10 0 0 1 10 10v12a10 10 0 0 1-10 10H66a10 10 0 0 1-10-10v-12a10 10 0 0 1 10-10"/>',
  detector:
    '<path fill="currentColor" d="M44 32h168a12 12 0 0 1 0 24H44a12 12 0 0 1 0-24m12 34h144l-10 34a28 28 0 0 1-27 20H93a28 28 0 0 1-27-20Z"/><path fill="none" stroke="currentColor" stroke-width="16" stroke-linecap="round" d="M80 150c-16 18 16 30 0 50s0 24 0 24m48-74c-16 18 16 30 0 50s0 24 0 24m48-74c-16 18 16 30 0 50s0 24 0 24"/>',
  nfc: '<g fill="none" stroke="currentColor" stroke-width="20" stroke-linecap="round"><rect x="34" y="30" width="104" height="196" rx="20"/><path d="M72 192h28M166 92a52 52 0 0 1 0 72m32-104a98 98 0 0 1 0 136"/></g>',
};

/**
 * The type admits `undefined` for unknown names, which makes the compiler insist on the check in
 * `glyph`.
 */
const iconSet = phosphor.icons as Record<string, { body: string } | undefined>;

/** Wraps drawings in an SVG element. `scale` is the number of pixels per unit. */
export function document(drawing: string, width: number, height: number, scale = 1): string {
  // Only the pixel size is scaled and rounded. The view box stays in drawing units, so coordinates
  // don't depend on `scale`.
  const size = `width="${Math.round(width * scale)}" height="${Math.round(height * scale)}"`;
  return `<svg xmlns="http://www.w3.org/2000/svg" ${size} viewBox="0 0 ${width} ${height}">${drawing}</svg>\n`;
}

/** Draws an icon in one colour, by default in the middle of a 48 × 48 square. */
export function glyph(name: string, colour: string, size = 48, x = 24, y = 24): string {
  // Local icons take precedence, so an entry there hides an icon of the same name in the set.
  const body = customIcons[name] ?? iconSet[name]?.body;
  if (!body) throw new Error(`No icon "${name}"`);
  // `x` and `y` name the centre, so half the size is subtracted. Size 28 at 24 gives an offset of
  // 10 and a scale of 28 / 256, rounded to 0.109.
  const place = `translate(${round(x - size / 2)} ${round(y - size / 2)}) scale(${round(size / 256)})`;
  // A picture used as a file of its own inherits no text colour, so the actual colour must be
  // written in.
  return `<g transform="${place}">${body.replaceAll('currentColor', colour)}</g>`;
}

/** Background shape for an icon, with a gradient. */
export function plate(outline: string, colour: string, light = 0.28): string {
  // The gradient runs from top to bottom, lighter above. Its id is fixed, so a drawing may hold
  // only one plate and no other element with the id `a`.
  return (
    `<linearGradient id="a" x2="0" y2="1"><stop stop-color="${mix(colour, light)}"/><stop offset="1" stop-color="${colour}"/></linearGradient>` +
    `<path fill="url(#a)" d="${outline}"/>`
  );
}

/**
 * `petals` can be called here only because function declarations are hoisted; as a `const` further
 * down it would fail on loading.
 */
export const outlines = {
  square: 'M15 1h18a14 14 0 0 1 14 14v18a14 14 0 0 1-14 14H15A14 14 0 0 1 1 33V15A14 14 0 0 1 15 1',
  disc: 'M24 1a23 23 0 1 1 0 46a23 23 0 0 1 0-46',
  hexagon:
    'M20.5 2.5a7 7 0 0 1 7 0l13.500 7.800a7 7 0 0 1 3.500 6v15.400a7 7 0 0 1-3.500 6l-13.500 7.800a7 7 0 0 1-7 0L7 37.700a7 7 0 0 1-3.500-6V16.300a7 7 0 0 1 3.500-6Z',
  diamond: 'M20.500 2.500a5 5 0 0 1 7 0l18 18a5 5 0 0 1 0 7l-18 18a5 5 0 0 1-7 0l-18-18a5 5 0 0 1 0-7Z',
  lantern: 'M19 1h10v4c10 1 18 9 18 19s-8 18-18 19v4H19v-4C9 42 1 34 1 24S9 6 19 5Z',
  blossom: petals(5, 24, 14, 9.5),
  star: petals(8, 24, 17.5, 6.5),
};

export type Outline = keyof typeof outlines;

/** Mixes a colour with white; 0 leaves it unchanged. */
export function mix(colour: string, white: number): string {
  // Expects `#rrggbb` and a share from 0 to 1. Padding keeps small channels at two digits: 13
  // would otherwise become `d` instead of `0d` and shift the rest of the colour.
  const channel = (at: number) => {
    const value = parseInt(colour.slice(at, at + 2), 16);
    return Math.round(value + (255 - value) * white)
      .toString(16)
      .padStart(2, '0');
  };
  return `#${channel(1)}${channel(3)}${channel(5)}`;
}

/** A disc surrounded by smaller discs, as one path. */
function petals(count: number, centre: number, distance: number, radius: number): string {
  // Two half circles, because an arc that ends where it starts draws nothing. All discs turn the
  // same way, so overlaps stay filled.
  const disc = (x: number, y: number, r: number) =>
    `M${round(x - r)} ${round(y)}a${r} ${r} 0 1 1 ${2 * r} 0a${r} ${r} 0 1 1 ${-2 * r} 0`;
  // Subtracting a quarter turn puts the first petal at the top; with five, the others follow at
  // steps of 72°.
  const turns = Array.from({ length: count }, (_, index) => (index / count) * 2 * Math.PI - Math.PI / 2);
  return (
    disc(centre, centre, distance) +
    turns.map((turn) => disc(centre + distance * Math.cos(turn), centre + distance * Math.sin(turn), radius)).join('')
  );
}

function round(value: number): number {
  return Math.round(value * 1000) / 1000;
}

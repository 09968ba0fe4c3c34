/*
 * Draws wide background pictures for the skins as SVG text. A `Scene` holds the colours and
 * outlines of a landscape, and `draw` fits it to any height by hanging the silhouettes on the
 * lower edge. The same scene thus serves several pictures: the tall one with its sky drawings, the
 * low ones without. The exported map starts with two entries, and the loop at the end adds three
 * for each remaining scene.
 */
import { document, outlines } from './shapes';

/** A landscape, 750 units wide. */
interface Scene {
  sky: [top: string, bottom: string];
  /** From back to front. Outlines start at the lower left corner. */
  silhouettes: [colour: string, outline: string][];
  /** Drawings in the sky, for tall pictures only. */
  above: string;
}

/**
 * Heights are negative, since the origin is the lower left corner and `y` grows downwards; `draw`
 * moves the outline to the bottom of the picture.
 */
const skyline =
  'M0 0v-46h34v-22h40v30h28v-52h10v-12h18v12h10v40h36v-24h44v38h26v-58h44v46h30v-30l22-14 22 14v40h38v-50h48v34h30v-62h12v-10h14v10h12v46h40v-26h36v40h28v-54h44v36h40v-20h42V0Z';
/**
 * Each `t` mirrors the previous control point, so crests and troughs alternate. The steps add up
 * to 750: seven of 94 and one of 92.
 */
const waves = 'M0 0v-44q47-34 94 0t94 0 94 0 94 0 94 0 94 0 94 0 92 0V0Z';
const hills = 'M0 0v-34q110-90 250-14t240-30 260 20V0Z';

const cloud = (x: number, y: number, scale: number) =>
  `<path fill="#fff" fill-opacity=".85" transform="translate(${x} ${y}) scale(${scale})" d="M30 60a22 22 0 0 1 0-44 34 34 0 0 1 64-4 26 26 0 0 1 36 24 12 12 0 0 1-4 24Z"/>`;
/**
 * `x` and `y` are the upper left corner of the scaled 48-unit square, not its centre.
 */
const ornament = (outline: keyof typeof outlines, colour: string, x: number, y: number, scale: number) =>
  `<path fill="${colour}" transform="translate(${x} ${y}) scale(${scale})" d="${outlines[outline]}"/>`;
/**
 * The cord hangs from the upper edge to the lantern at its middle, 24 × `scale` from `x`. The
 * lantern shape ends at 47 units, which is where the tassel begins. Both lines lie outside the
 * scaled element and stay 3 wide.
 */
const lantern = (x: number, y: number, scale: number) =>
  `<path stroke="#e9a23b" stroke-width="3" d="M${x + 24 * scale} 0V${y}"/>${ornament('lantern', '#ee7565', x, y, scale)}` +
  `<path stroke="#e9a23b" stroke-width="3" d="M${x + 24 * scale} ${y + 47 * scale}v${20 * scale}"/>`;

const dawn: Scene = {
  sky: ['#fff6ef', '#ffe0d0'],
  silhouettes: [
    ['#ffd2bf', `${skyline}`],
    ['#ffc4ad', 'M0 0v-20h60v-14h50v20h70v-26h46v18h80v-12h60v20h70v-32h40v22h84v-16h50v20h60v-24h80V0Z'],
  ],
  above: '<circle cx="590" cy="150" r="74" fill="#ffc9a8"/><circle cx="590" cy="150" r="104" fill="#ffc9a8" fill-opacity=".3"/>',
};
const lake: Scene = {
  sky: ['#f0fbfb', '#d3f0f0'],
  silhouettes: [
    ['#bfe8e8', `${waves}`],
    ['#a5dddf', 'M0 0v-22q60 26 120 0t120 0 120 0 120 0 120 0 150 0V0Z'],
  ],
  above: cloud(70, 90, 1) + cloud(540, 60, 1.3),
};
const sky: Scene = {
  sky: ['#e6ebff', '#f6f4ff'],
  silhouettes: [
    ['#d0d8fb', `${hills}`],
    ['#bcc7f8', 'M0 0v-12q150-50 320-8t430-18V0Z'],
  ],
  above: cloud(60, 70, 1.4) + cloud(500, 110, 1.1) + cloud(330, 30, 0.7),
};
/**
 * With a single silhouette this scene can't go through the loop below, which reads a second one.
 */
const festival: Scene = {
  sky: ['#ffeede', '#ffdcd2'],
  silhouettes: [['#ffc6b6', `${skyline}`]],
  above: lantern(50, 70, 1.8) + lantern(160, 40, 1.2) + lantern(520, 36, 1.2) + lantern(610, 80, 1.9),
};

const flowers = [
  [10, 20, 1.1],
  [84, 66, 0.6],
  [220, 6, 0.5],
  [330, 70, 0.7],
  [455, 14, 0.6],
  [600, 58, 0.8],
  [676, 8, 1.2],
];
const blossoms =
  '<path fill="#fff5f8" d="M0 0h750v120H0z"/>' +
  flowers.map(([x, y, scale]) => ornament('blossom', '#ffdbe6', x, y, scale)).join('');

/**
 * Sky, then `above`, then the silhouettes from back to front, so the ground covers whatever hangs
 * low. The sun of `dawn` reaches down to 254 and would be cut off in a picture 180 high, hence the
 * limit of 300.
 */
function draw({ sky: [top, bottom], silhouettes, above }: Scene, height: number): string {
  const fill = `<linearGradient id="a" x2="0" y2="1"><stop stop-color="${top}"/><stop offset="1" stop-color="${bottom}"/></linearGradient>`;
  const ground = silhouettes.map(
    ([colour, outline]) => `<path fill="${colour}" transform="translate(0 ${height})" d="${outline}"/>`,
  );
  return document(
    `${fill}<path fill="url(#a)" d="M0 0h750v${height}H0z"/>${height > 300 ? above : ''}${ground.join('')}`,
    750,
    height,
  );
}

const theme = 'src/assets/img/theme';

/** Backgrounds of the skins for the user's page, the tab bar and the top bar. */
export const skins: Record<string, string> = {
  [`${theme}/11/userbg.png`]: draw(festival, 480),
  [`${theme}/13/tabbg.png`]: document(blossoms, 750, 120),
};
// The keys are the theme folders and arrive as strings, which suits the path.
for (const [folder, scene] of Object.entries({ 5: dawn, 6: lake, 7: sky })) {
  // Takes the outline of the second silhouette, the front one, and drops its colour. The tab bar
  // redraws it in the lower sky colour: for `dawn`, `#ffe0d0` on a sky from white to `#fff6ef`.
  const [, [, front]] = scene.silhouettes;
  skins[`${theme}/${folder}/userbg.png`] = draw(scene, 480);
  skins[`${theme}/${folder}/topbg.png`] = draw(scene, 180);
  // The tab bar needs a calm background, so that its labels stay readable.
  skins[`${theme}/${folder}/tabbg.png`] = draw(
    { ...scene, silhouettes: [[scene.sky[1], front]], sky: ['#ffffff', scene.sky[0]] },
    120,
  );
}

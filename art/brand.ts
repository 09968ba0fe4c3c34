/*
 * Composes the logo pictures as SVG text, stored under the path that each one belongs to. Two
 * string drawings, the emblem and the lettering, are placed side by side in one wide drawing, and
 * `document` then wraps either the emblem or that pair at the needed pixel size. The values are
 * SVG markup even where the path ends in `.png`.
 */
import { document } from './shapes';

/** The logo, 100 units wide: a building inside a flame inside a shield. */
const mark =
  '<linearGradient id="b" x2=".3" y2="1"><stop stop-color="#ff7a45"/><stop offset="1" stop-color="#d5301c"/></linearGradient>' +
  '<path fill="url(#b)" d="M50 3c12 9 26 13 40 14v33c0 25-17 40-40 47C27 90 10 75 10 50V17C24 16 38 12 50 3"/>' +
  '<path fill="#fff" d="M53 20c2 15 22 21 22 42a25 25 0 0 1-50 0c0-11 7-16 10-25 3 3 5 6 6 10 6-7 10-16 12-27"/>' +
  '<path fill="#e2452b" d="M40 85.800V62l10-8 10 8v23.800a26 26 0 0 1-20 0"/><path fill="#fff" d="M46.500 66h7v6h-7zm0 10h7v6h-7z"/>';

/** The name as line art, 300 units wide and 62 high. */
const word =
  '<g fill="none" stroke="#1f2329" stroke-width="8" stroke-linecap="round" stroke-linejoin="round"><circle cx="30" cy="31" r="24"/>' +
  '<circle cx="80" cy="39" r="16"/><path d="M110 55V23m0 14c1-9 7-14 15-14m9 0 13 32 13-32"/><circle cx="184" cy="39" r="16"/>' +
  '<path d="M200 23v32m16 0V23m0 14a13 13 0 0 1 26 0v18m16-16h31a16 16 0 1 0-5 12"/><path stroke="#e2452b" d="m34 38 18 18"/></g>';

/**
 * The translation stands before the scaling, so `x` and `y` count in units of the surrounding
 * drawing and aren't scaled themselves.
 */
const place = (drawing: string, x: number, y: number, scale: number) =>
  `<g transform="translate(${x} ${y}) scale(${scale})">${drawing}</g>`;

/**
 * The lettering shrinks to 300 × 0.72 = 216 units and so ends at 104 + 216 = 320, the width given
 * to `document` for this drawing.
 */
const lockup = place(mark, 0, 0, 1) + place(word, 104, 28, 0.72);

/**
 * The last argument sets pixels per unit: 100 × 10.24 gives 1024 for the icon, 1000 × 2.732 gives
 * 2732 for the splash screen. Offsets centre the content: 14 + 72 + 14 = 100, and (1000 - 320) / 2
 * = 340.
 */
export const brand: Record<string, string> = {
  'src/assets/img/logo.svg': document(lockup, 320, 100),
  'src/assets/img/logo.png': document(mark, 100, 100, 2.4),
  'src/assets/img/user/logo.png': document(mark, 100, 100, 2.4),
  'src/assets/img/user/logo-big.png': document(lockup, 320, 100, 2),
  'src/assets/icon/favicon.svg': document(mark, 100, 100),
  'resources/icon.png': document(`<path fill="#fff" d="M0 0h100v100H0z"/>${place(mark, 14, 14, 0.72)}`, 100, 100, 10.24),
  'resources/splash.png': document(`<path fill="#fff" d="M0 0h1000v1000H0z"/>${place(lockup, 340, 450, 1)}`, 1000, 1000, 2.732),
};

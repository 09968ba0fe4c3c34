/*
 * Builds the numbered pictures of the manual as SVG text on a canvas of 600 × 290 units. Small
 * helpers return fragments for text, pointers, dimension lines and pipes, and three constants hold
 * the views of the device in their own coordinates. Each entry of `pictures` joins such fragments,
 * and as SVG paints in text order, later parts cover earlier ones. The last statement adds a white
 * ground, the size and the path. The constants are evaluated while the module loads, so the
 * helpers they call must stand above them.
 */
import { document } from './shapes';

// Pictures for the instruction manual of the wireless terminal. `terminal`, `side` and `back` are views of it.

const ink = '#3d4a66';
const accent = '#fe5741';

/**
 * `y` is the base line of the text, not its middle. The text goes into the markup unescaped, so it
 * must not contain `<` or `&`.
 */
const label = (text: string, x: number, y: number, anchor = 'middle', size = 17) =>
  `<text x="${x}" y="${y}" font-family="Noto Sans CJK SC, sans-serif" font-size="${size}" fill="${ink}" text-anchor="${anchor}">${text}</text>`;
const digits = (text: string, x: number, y: number, size: number) =>
  `<text x="${x}" y="${y}" font-family="DejaVu Sans Mono, monospace" font-weight="700" font-size="${size}" fill="#22303a" text-anchor="middle">${text}</text>`;
/**
 * Scales around the upper left corner of the drawing, which ends up at (`x`, `y`). Pointers aren't
 * scaled along: for a detail at (84, 124), placed at (220, 22) with scale 1.3, the canvas position
 * is about (329, 183).
 */
const at = (drawing: string, x: number, y: number, scale = 1) =>
  `<g transform="translate(${x} ${y}) scale(${scale})">${drawing}</g>`;

/**
 * The view is 120 units wide and 190 high including the connector. The aerial comes first so that
 * the case, which starts at 30, covers its lower end.
 */
const terminal =
  '<rect x="86" y="0" width="12" height="44" rx="6" fill="#3d4a66"/><rect y="30" width="120" height="124" rx="16" fill="#f4f6f9" stroke="#a9b3c3" stroke-width="3"/>' +
  '<rect x="14" y="46" width="92" height="50" rx="6" fill="#c9d8c5" stroke="#8fa08b" stroke-width="2"/>' +
  digits('0.45', 54, 78, 23) +
  digits('MPa', 92, 90, 8) +
  `<circle cx="36" cy="124" r="11" fill="none" stroke="${accent}" stroke-width="3"/><path stroke="${accent}" stroke-width="3" d="M36 118v12m-6-6h12"/>` +
  '<circle cx="84" cy="124" r="5" fill="#1fa971"/>' +
  '<path fill="#c3cbd8" stroke="#8e99ab" stroke-width="2" d="M38 154h44v14H38zm8 14h28v22H46z"/><path stroke="#8e99ab" stroke-width="2" d="M46 174h28m-28 6h28m-28 6h28"/>';

/**
 * Uses the same heights as the front view, so both line up when placed with equal `y` and scale.
 */
const side =
  '<rect x="18" y="0" width="12" height="44" rx="6" fill="#3d4a66"/><rect y="30" width="64" height="124" rx="12" fill="#f4f6f9" stroke="#a9b3c3" stroke-width="3"/>' +
  '<path fill="#c9d8c5" d="M58 46h6v50h-6z"/><path fill="#c3cbd8" stroke="#8e99ab" stroke-width="2" d="M14 154h36v14H14zm6 14h24v22H20z"/>';

/**
 * There is no aerial in this view, so its drawing begins at 30. The picture that shows it uses a
 * negative `y` to make up for that.
 */
const back =
  '<rect y="30" width="120" height="124" rx="16" fill="#e6eaf0" stroke="#a9b3c3" stroke-width="3"/><rect x="16" y="46" width="88" height="92" rx="8" fill="#f4f6f9" stroke="#c3cbd8" stroke-width="2"/>' +
  '<circle cx="60" cy="62" r="6" fill="#fff" stroke="#3d4a66" stroke-width="2.500"/><circle cx="60" cy="122" r="6" fill="#fff" stroke="#3d4a66" stroke-width="2.500"/>' +
  '<path fill="#c3cbd8" stroke="#8e99ab" stroke-width="2" d="M38 154h44v14H38zm8 14h28v22H46z"/>';

/** A line from a detail to its name beside the drawing. */
function callout(text: string, fromX: number, fromY: number, toX: number): string {
  // The direction of the line decides the side of the text. From 340 to 420 the text starts at
  // 428; from 250 to 180 it ends at 172. The 6 units added to `fromY` lower the base line, so that
  // the text is level with the line.
  const right = toX > fromX;
  return (
    `<circle cx="${fromX}" cy="${fromY}" r="4" fill="${accent}"/><path stroke="${accent}" stroke-width="1.800" d="M${fromX} ${fromY}H${toX}"/>` +
    label(text, toX + (right ? 8 : -8), fromY + 6, right ? 'start' : 'end')
  );
}

/** A dimension line with its length. */
function measure(text: string, x: number, y: number, length: number, upright = false): string {
  // Drawn horizontally from the origin and turned afterwards, so an upright line runs down from
  // (`x`, `y`). `length` is in canvas units and `text` is printed as given; nothing ties the two
  // together. A view 120 wide at scale 1.25 needs 150, whatever number is printed.
  const line = `<path fill="none" stroke="${ink}" stroke-width="1.500" d="M0-8V8M${length}-8V8M0 0h${length}M8-4 0 0l8 4M${length - 8}-4l8 4-8 4"/>`;
  return upright
    ? `<g transform="translate(${x} ${y}) rotate(90)">${line}</g>${label(text, x + 14, y + length / 2 + 6, 'start')}`
    : at(line, x, y) + label(text, x + length / 2, y + 24);
}

/**
 * `content` uses canvas coordinates and is not moved into the frame.
 */
const screen = (content: string) =>
  `<rect x="150" y="60" width="300" height="170" rx="16" fill="#c9d8c5" stroke="#8fa08b" stroke-width="5"/>${content}`;
/**
 * After `z` the pen is back at the upper left corner of the bar, so each `m10-6` starts the next
 * one 10 further right and 6 higher. With heights of 8, 14, 20 and 26 they all end at 104.
 */
const signal = '<path fill="#22303a" d="M172 96h6v8h-6zm10-6h6v14h-6zm10-6h6v20h-6zm10-6h6v26h-6z"/>';
const battery =
  '<path fill="none" stroke="#22303a" stroke-width="3" d="M388 82h36v20h-36z"/><path fill="#22303a" d="M392 86h20v12h-20zm33 2h4v8h-4z"/>';

const wallAndFloor = '<path fill="#eef1f5" d="M0 0h600v290H0z"/><path fill="#dbe1ea" d="M0 250h600v40H0z"/>';
/**
 * The same path is drawn twice, 30 and then 22 wide, which leaves a dark edge of 4 units on both
 * sides, also around bends.
 */
const pipe = (path: string) =>
  `<path fill="none" stroke="#b3301e" stroke-width="30" d="${path}"/><path fill="none" stroke="#e5543e" stroke-width="22" d="${path}"/>`;

/**
 * The position determines the file number, so a picture inserted in between renumbers those after
 * it. In the mounting scenes the device follows pipes and cables in order to cover their ends.
 */
const pictures: string[] = [
  // The front of the terminal
  at(terminal, 220, 22, 1.3) +
    callout('天线', 340, 40, 420) +
    callout('显示屏', 250, 112, 180) +
    callout('磁感应点', 267, 183, 180) +
    callout('运行指示灯', 329, 183, 420) +
    callout('传感器接口', 300, 252, 420),
  // The display with a measured value, and with a fault
  screen(signal + battery + digits('0.45', 288, 180, 72) + digits('MPa', 416, 214, 20)) +
    callout('信号强度', 190, 92, 130) +
    callout('测量值', 196, 160, 130) +
    callout('电池电量', 406, 92, 470) +
    callout('单位', 416, 207, 470),
  screen(signal + battery + digits('E-03', 296, 180, 72)) +
    callout('故障代码', 196, 160, 130) +
    callout('电池电量', 406, 92, 470),
  // Dimensions: front, side, back
  at(terminal, 220, 6, 1.25) + measure('96', 220, 252, 150) + measure('132', 396, 6, 237, true),
  at(side, 250, 6, 1.25) + measure('52', 250, 252, 80) + measure('100', 356, 44, 155, true),
  at(back, 220, -20, 1.25) +
    measure('48', 396, 57.5, 75, true) +
    callout('2 × Φ5 安装孔', 295, 57.5, 190) +
    callout('M20 × 1.5', 295, 205, 190),
  // Mounting: on a pipe, in a pool, on the floor
  wallAndFloor +
    pipe('M0 214h600') +
    '<path fill="#8e99ab" d="M282 176h36v24h-36z"/><path fill="#3d4a66" d="M90 196h12v36H90zm450 0h12v36h-12z"/>' +
    at(terminal, 246, 4, 0.92) +
    callout('安装在末端试水管路', 318, 188, 372),
  wallAndFloor +
    '<path fill="#c3cbd8" d="M250 110h320v150H250z"/><path fill="#7cc4f2" d="M262 150h296v98H262z"/><path fill="#a9daf8" d="M262 150h296v8H262z"/>' +
    '<path fill="none" stroke="#3d4a66" stroke-width="4" d="M130 166v18q0 20 20 20h60q20 0 20-20V84q0-16 16-16h88q16 0 16 16v138"/><rect x="342" y="206" width="16" height="32" rx="5" fill="#3d4a66"/>' +
    at(terminal, 82, 18, 0.8) +
    callout('液位探头投入池底', 350, 222, 392),
  wallAndFloor +
    '<path fill="#5c6b88" d="M360 176h110v54H360zm110 14h30v26h-30z"/><path fill="#3d4a66" d="M350 230h160v20H350z"/>' +
    pipe('M540 0v203h-40') +
    '<ellipse cx="270" cy="262" rx="96" ry="13" fill="#8fd0f7"/><path fill="none" stroke="#3d4a66" stroke-width="4" d="M130 166v62q0 26 26 26h64"/>' +
    `<rect x="216" y="244" width="46" height="18" rx="6" fill="${accent}"/>` +
    at(terminal, 82, 18, 0.8) +
    `<path stroke="${accent}" stroke-width="1.800" d="M238 244v-20"/>` +
    label('水浸探头贴地安装', 246, 216),
];

/**
 * JPEG has no transparency, so a white ground lies under every picture. At 1.8 pixels per unit the
 * size is 1080 × 522.
 */
export const manual: Record<string, string> = Object.fromEntries(
  pictures.map((drawing, index) => [
    `src/assets/img/instruction-use/inst-${index + 1}.jpg`,
    document(`<path fill="#fff" d="M0 0h600v290H0z"/>${drawing}`, 600, 290, 1.8),
  ]),
);

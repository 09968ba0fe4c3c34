/** White icons of fire-fighting equipment, on a 48 × 48 grid. */
const glyphs = {
  extinguisher:
    '<path d="M17 20h14a3 3 0 0 1 3 3v17a4 4 0 0 1-4 4H18a4 4 0 0 1-4-4V23a3 3 0 0 1 3-3z"/><path d="M20 13h8v6h-8zM22 7h10v3H22z"/><path d="M21 11c-7 0-11 3-11 11" fill="none" stroke="#fff" stroke-width="2.6" stroke-linecap="round"/><path d="M18 27h12v7H18z" fill="#000" opacity=".18"/>',
  hydrant:
    '<path d="M17 17a7 7 0 0 1 14 0v2H17zM15 20h18v3H15zM17 24h14v16H17zM13 40h22v4H13z"/><path d="M10 27h5v7h-5zM33 27h5v7h-5z"/><circle cx="24" cy="31" r="4" fill="#000" opacity=".2"/><path d="M22 6h4v5h-4z"/>',
  detector:
    '<path d="M8 13h32v5H8z"/><path d="M12 19h24c0 7-5 11-12 11s-12-4-12-11z"/><circle cx="24" cy="24" r="2.4" fill="#000" opacity=".25"/><path d="M15 35c3 2 3 4 0 6M24 35c3 2 3 4 0 6M33 35c3 2 3 4 0 6" fill="none" stroke="#fff" stroke-width="2.4" stroke-linecap="round"/>',
  lamp: '<path d="M10 25h28v9H10z"/><path d="M14 13l7 2-3 8h-7zM34 13l-7 2 3 8h7z"/><circle cx="15" cy="29.500" r="1.600" fill="#000" opacity=".25"/><path d="M21 36h6v5h-6z"/>',
  exit: '<path d="M6 13h36v22H6z"/><g fill="#000" opacity=".28"><circle cx="22" cy="18" r="2.200"/><path d="M20 21l5 1 4 3-1 2-4-2-1 3 4 5-2 2-5-6-4 4-2-2 5-5 1-4-3 2-2-2z"/><path d="M32 22l5 3-5 3z"/></g>',
  door: '<path d="M12 6h24v37H12z"/><path d="M16 10h16v12H16zM16 26h16v13H16z" fill="#000" opacity=".15"/><circle cx="31" cy="25" r="1.800" fill="#000" opacity=".35"/>',
  pump: '<path d="M6 20h17v16H6z"/><circle cx="31" cy="28" r="10"/><circle cx="31" cy="28" r="4.500" fill="#000" opacity=".2"/><path d="M28 9h6v10h-6zM8 37h32v4H8z"/>',
  gauge:
    '<circle cx="24" cy="21" r="15"/><path d="M20 36h8v7h-8z"/><path d="M24 21l7-7" stroke="#000" opacity=".4" stroke-width="2.800" stroke-linecap="round"/><path d="M13.500 23a10.500 10.500 0 0 1 21 0" fill="none" stroke="#000" opacity=".22" stroke-width="2.400"/>',
  drop: '<path d="M24 6c7 9 11 14 11 20a11 11 0 0 1-22 0c0-6 4-11 11-20z"/><path d="M18 27a6 6 0 0 0 5 6" fill="none" stroke="#000" opacity=".25" stroke-width="2.400" stroke-linecap="round"/>',
  bolt: '<path d="M27 5L11 27h11l-2 16 17-23H26z"/>',
  camera:
    '<path d="M8 13h27a4 4 0 0 1 4 4v9H8z"/><path d="M14 27h16c0 6-3 9-8 9s-8-3-8-9z"/><circle cx="22" cy="28" r="3.400" fill="#000" opacity=".3"/><path d="M39 10h4v20h-4z"/>',
  bell: '<path d="M24 6c8 0 11 6 11 13 0 9 4 10 4 14H9c0-4 4-5 4-14 0-7 3-13 11-13z"/><path d="M19 36h10a5 5 0 0 1-10 0z"/>',
  sprinkler:
    '<path d="M21 5h6v9h-6zM17 14h14v4H17zM20 18h8l-2 8h-4zM14 26h20v3H14z"/><path d="M16 33l-4 9M24 33v10M32 33l4 9" stroke="#fff" stroke-width="2.600" stroke-linecap="round"/>',
  fan: '<path d="M24 22c-6-4-6-15 2-15 6 0 5 9 0 15zM26 24c4-6 15-6 15 2 0 6-9 5-15 0zM24 26c6 4 6 15-2 15-6 0-5-9 0-15zM22 24c-4 6-15 6-15-2 0-6 9-5 15 0z"/><circle cx="24" cy="24" r="3" fill="#000" opacity=".3"/>',
  panel:
    '<path d="M9 6h30v36H9z"/><path d="M13 10h22v11H13z" fill="#000" opacity=".22"/><g fill="#000" opacity=".3"><circle cx="16" cy="27" r="2"/><circle cx="24" cy="27" r="2"/><circle cx="32" cy="27" r="2"/><path d="M13 33h22v3H13z"/></g>',
  check:
    '<path d="M24 4l16 6v12c0 11-7 18-16 22C15 40 8 33 8 22V10z"/><path d="M16 23l6 6 11-12" fill="none" stroke="#000" opacity=".4" stroke-width="3.600" stroke-linecap="round" stroke-linejoin="round"/>',
  phone:
    '<path d="M14 4h20a3 3 0 0 1 3 3v34a3 3 0 0 1-3 3H14a3 3 0 0 1-3-3V7a3 3 0 0 1 3-3z"/><path d="M14.500 9h19v27h-19z" fill="#000" opacity=".2"/>',
  chart: '<path d="M8 26h7v16H8zM20 16h7v26h-7zM32 8h7v34h-7z"/>',
  people:
    '<circle cx="17" cy="15" r="7"/><circle cx="33" cy="18" r="5.500"/><path d="M4 41c0-10 5-16 13-16s13 6 13 16zM32 41h12c0-9-4-14-11-14-1 0-2 0-3 .5 2 4 2 8 2 13.500z"/>',
};

/**
 * Derived from the keys of `glyphs`, so a new icon extends the type by itself, and a misspelt icon
 * in a typed table such as `byName` doesn't compile. Renaming a key also changes the names that
 * news pictures are requested with, because `drawNews` uses the first part of its file name as a
 * key.
 */
export type Glyph = keyof typeof glyphs;

/** Draws an icon with its centre at x, y. */
export function sign(glyph: Glyph, x: number, y: number, size: number): string {
  // The scale applies before the shift, so half the size is subtracted in pixels of the picture.
  // For a centre of 120 and a size of 124, the shift is 58 and the middle of the grid lands at 58
  // + 24 × 124 / 48 = 120. Strokes grow by the same factor. Shapes without a fill of their own
  // inherit the white of the group, while the dark details set theirs.
  return `<g fill="#fff" transform="translate(${x - size / 2} ${y - size / 2}) scale(${size / 48})">${glyphs[glyph]}</g>`;
}

/**
 * The first match wins, and many names contain several of these words, so the order is part of the
 * meaning. 消火栓泵 has to reach the pump before 消火栓 would make it a hydrant, and 疏散照明 becomes a lamp
 * because 照明 stands above 疏散. The broad words 控制, 机房 and 按钮 come last: 消火栓按钮 stays a hydrant, and
 * only names without an earlier match get the panel. Put a new pattern above any broader one that
 * also matches its names.
 */
const byName: [RegExp, Glyph][] = [
  [/灭火器/, 'extinguisher'],
  [/消火栓泵|喷淋泵|水泵/, 'pump'],
  [/消火栓|软管|接合器/, 'hydrant'],
  [/水压|压力|液位|水池/, 'gauge'],
  [/水浸/, 'drop'],
  [/电气|强电|配电|充电|电池/, 'bolt'],
  [/火眼|摄像/, 'camera'],
  [/声光|电话|警报/, 'bell'],
  [/感烟|感温|烟感|采样/, 'detector'],
  [/喷头|喷淋|末端|报警阀|停车/, 'sprinkler'],
  [/风机|风口|防火阀|排烟|七氟丙烷/, 'fan'],
  [/照明/, 'lamp'],
  [/出口|疏散|楼梯/, 'exit'],
  [/门|卷帘|前室/, 'door'],
  [/控制|机房|按钮/, 'panel'],
];

/** Finds an icon for the name of a device or place. */
export function glyphFor(name: string): Glyph {
  // Falls back to the check mark when nothing matches, also for an empty name, so callers can
  // always draw the result. The patterns have no `g` flag; `test` therefore keeps no position
  // between calls, and the shared table gives the same answer each time.
  return byName.find(([pattern]) => pattern.test(name))?.[1] ?? 'check';
}

/*
 * Composes the pictures that are requested by folder and name. The `pictures` table leads to a
 * function for each folder; some look up fixed content in `posters` or `scenes`, others derive
 * colours and icon from the name itself. All results are SVG strings, or undefined where a name
 * has no picture. Nothing is stored between requests, so the same name gives the same picture
 * again.
 */
import { box, circle, palettes, paletteOf, picture, skyline, text, type Palette } from './drawing';
import { drawFloor } from './floor';
import { glyphFor, sign, type Glyph } from './glyphs';
import { drawSkinPart } from './skin';

/**
 * Content shared by the tall posters and the wide carousel scenes. The first glyph is the large
 * one in the middle of the group, the second the small one to its left, the third the small one to
 * its right.
 */
interface Poster {
  palette: Palette;
  glyphs: [Glyph, Glyph, Glyph];
  title: string;
  line: string;
}

const posters: Record<string, Poster> = {
  'guide-1': {
    palette: palettes['blue'],
    glyphs: ['phone', 'check', 'extinguisher'],
    title: '巡查，一部手机就够',
    line: '扫码即检，问题现场处理',
  },
  'guide-2': {
    palette: palettes['teal'],
    glyphs: ['gauge', 'detector', 'drop'],
    title: '设备状态，随时看得见',
    line: '水压、烟感、水浸实时告警',
  },
  'guide-3': {
    palette: palettes['violet'],
    glyphs: ['chart', 'people', 'check'],
    title: '团队协作，井然有序',
    line: '任务、报修、值班一目了然',
  },
  advert: {
    palette: palettes['red'],
    glyphs: ['bell', 'extinguisher', 'hydrant'],
    title: '消防安全，人人有责',
    line: '会检查隐患  会扑救初起火灾  会组织疏散',
  },
};

const scenes: Record<string, Poster> = {
  towers: {
    palette: palettes['blue'],
    glyphs: ['check', 'detector', 'hydrant'],
    title: '澜湾国际中心',
    line: '六栋建筑 · 全天守护',
  },
  patrol: {
    palette: palettes['teal'],
    glyphs: ['phone', 'extinguisher', 'exit'],
    title: '每一次巡查都算数',
    line: '逐点检查 · 问题闭环',
  },
  control: { palette: palettes['violet'], glyphs: ['panel', 'bell', 'camera'], title: '消防控制室', line: '实时监测 · 快速响应' },
  campus: { palette: palettes['sky'], glyphs: ['chart', 'gauge', 'check'], title: '云麓科技园', line: '智慧消防示范园区' },
  solutions: {
    palette: palettes['blue'],
    glyphs: ['gauge', 'detector', 'bolt'],
    title: '物联网解决方案',
    line: '让每一台消防设备在线',
  },
};

/** Draws pictures on request. The keys are the folders below /files/, the argument is the file name. */
export const pictures: Record<string, (name: string) => string | undefined> = {
  portrait: (name) =>
    picture(
      200,
      200,
      paletteOf(name),
      circle(100, 78, 34, 0.94) + '<path d="M30 200c4-54 34-78 70-78s66 24 70 78z" fill="#fff" opacity=".94"/>',
    ),
  // The name selects both the colours and the icon, so devices with the same name look alike.
  device: (name) => picture(240, 240, paletteOf(name), circle(120, 120, 84, 0.16) + sign(glyphFor(name), 120, 120, 124)),
  spot: drawSpot,
  floor: drawFloor,
  // A name without an entry gives undefined instead of a picture.
  poster: (name) => posters[name] && drawPoster(posters[name]),
  carousel: (name) => scenes[name] && drawScene(scenes[name]),
  news: drawNews,
  skin: drawSkinPart,
};

/** Picture for a full phone screen. */
function drawPoster({ palette, glyphs, title, line }: Poster): string {
  const [main, left, right] = glyphs;
  // The fragments are painted in this order, so each disc must precede its icon. The tallest tower
  // is 250 × 1.7 × 1.35 = 574 high and reaches up to about 1586, just below the baseline of `line`
  // at 1576.
  return picture(
    1080,
    2160,
    palette,
    circle(900, 260, 340, 0.08) +
      circle(120, 700, 220, 0.07) +
      circle(540, 900, 330, 0.14) +
      circle(540, 900, 250, 0.16) +
      sign(main, 540, 900, 330) +
      circle(250, 1180, 96, 0.22) +
      sign(left, 250, 1180, 112) +
      circle(838, 640, 96, 0.22) +
      sign(right, 838, 640, 112) +
      skyline(1080, 2160, 1.7) +
      text(title, 540, 1480, { size: 76, weight: 600, anchor: 'middle' }) +
      text(line, 540, 1576, { size: 40, opacity: 0.86, anchor: 'middle' }),
  );
}

/** Wide picture with a headline, for the carousel. */
function drawScene({ palette, glyphs, title, line }: Poster): string {
  const [main, left, right] = glyphs;
  return picture(
    1200,
    648,
    palette,
    circle(960, 290, 250, 0.1) +
      skyline(1200, 648, 0.8) +
      circle(930, 300, 150, 0.2) +
      sign(main, 930, 300, 180) +
      circle(730, 200, 56, 0.2) +
      sign(left, 730, 200, 66) +
      circle(1110, 160, 56, 0.2) +
      sign(right, 1110, 160, 66) +
      text(title, 80, 276, { size: 62, weight: 600 }) +
      text(line, 80, 340, { size: 32, opacity: 0.88 }),
  );
}

/** Picture of a check point: a corridor with an icon. */
function drawSpot(name: string): string {
  // Only the dark colour is used, for the plate behind the white icon; the corridor looks the same
  // for all names. The plate's centre, 172 + 68 = 240 and 98 + 68 = 166, is also the icon's.
  const [, dark] = paletteOf(name);
  return picture(
    480,
    360,
    ['#eef2f7', '#d5dde8'],
    '<path d="M0 360L150 250h180l150 110z" fill="#b8c4d4"/><path d="M0 0l150 70h180L480 0z" fill="#f8fafc"/>' +
      box(150, 70, 180, 180, 1, 0, '#e6ecf4') +
      box(195, 74, 90, 7, 1, 3, '#fff') +
      box(172, 98, 136, 136, 1, 14, dark) +
      sign(glyphFor(name), 240, 166, 100),
  );
}

/** Draws the picture of a news article. `name` has the form "icon-number"; the number selects the colours. */
function drawNews(name: string): string {
  const [glyph, number = ''] = name.split('-');
  // The 6 must not exceed the number of palettes. "door-7" gives 7 % 6 = 1, teal; without a
  // number, the empty text counts as 0, blue.
  const palette = Object.values(palettes)[Number(number) % 6];
  return picture(
    640,
    400,
    palette,
    skyline(640, 400, 0.8) + circle(320, 178, 128, 0.12) + circle(320, 178, 96, 0.18) + sign(glyph as Glyph, 320, 178, 122),
  );
}

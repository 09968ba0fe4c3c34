/*
 * Fills one map from picture path to SVG drawing while the module loads. Tables pair paths or file
 * names with a glyph name and a colour, and the loops after them turn each entry into a bare
 * glyph, a white glyph on a coloured shape or a coloured glyph on a pale shape. The values are
 * fragments without an `svg` element, so whoever uses the map has to wrap them. A glyph name that
 * can't be found makes `glyph` throw, which stops the import, and a path assigned twice keeps the
 * later drawing.
 */
import { glyph, mix, plate, outlines, type Outline } from './shapes';

/** SVG drawings by path below `src/assets`. They are 48 units high. */
export const icons: Record<string, string> = {};

/**
 * Colours that reach `tile`, `pale` or `plate` must be written as `#rrggbb`, because `mix` cuts
 * the channels out at fixed positions.
 */
const ink = '#1f2329';
const grey = '#8a92a0';
/**
 * The manual and the floor plans write out the same value themselves, so changing it here doesn't
 * recolour them.
 */
const brand = '#fe5741';

const red = '#ef3e2e';
const rose = '#e8447a';
const orange = '#fb7a1e';
const amber = '#f2a100';
const green = '#1fa971';
const teal = '#0fa3a8';
const sky = '#1f9fe8';
const blue = '#3a6cf0';
const indigo = '#6757e6';
const purple = '#a052e0';
const slate = '#5c6b88';

/** A white icon on a coloured background. */
function tile(name: string, colour: string, outline: Outline = 'square', size = 28): string {
  // The plate has to come first, since SVG paints later elements over earlier ones. A glyph of 28
  // units in the 48-unit square leaves 10 units free on each side.
  return plate(outlines[outline], colour) + glyph(name, '#ffffff', size);
}

/** A coloured icon on a light background of the same colour. */
function pale(name: string, colour: string, outline: Outline = 'square', size = 28): string {
  // 0.87 moves each channel 87 % of the way to white: `#3a6cf0` becomes `#e5ecfd`. The background
  // is flat here, without the gradient that `plate` adds.
  return `<path fill="${mix(colour, 0.87)}" d="${outlines[outline]}"/>${glyph(name, colour, size)}`;
}

/** Icon and colour of each feature, also used for its messages and its introduction. */
const subjects = {
  patrol: ['shield-check-fill', blue],
  maintain: ['wrench-fill', teal],
  check: ['list-magnifying-glass-fill', green],
  fireAlarm: ['siren-fill', red],
  fireEye: ['security-camera-fill', orange],
  electrical: ['lightning-fill', amber],
  gas: ['gas-can-fill', purple],
  smoke: ['detector', slate],
  hydrant: ['hydrant', rose],
  waterGage: ['gauge-fill', sky],
  waterImmersion: ['waves-bold', teal],
  earlyWarning: ['broadcast-fill', indigo],
  sounder: ['megaphone-fill', amber],
  label: ['seal-check-fill', indigo],
  device: ['fire-extinguisher-fill', red],
  record: ['notebook-fill', purple],
  repair: ['toolbox-fill', orange],
  duty: ['clock-user-fill', green],
  offline: ['cloud-arrow-down-fill', sky],
  monthWork: ['calendar-check-fill', rose],
  plan: ['map-trifold-fill', green],
  daily: ['newspaper-fill', blue],
  register: ['qr-code-fill', slate],
  audit: ['stamp-fill', green],
  report: ['chart-bar-fill', blue],
  scan: ['scan-bold', brand],
  nfc: ['nfc', indigo],
  more: ['dots-three-outline-fill', slate],
  project: ['buildings-fill', slate],
  notice: ['briefcase-fill', blue],
  task: ['kanban-fill', indigo],
  pictures: ['images-fill', purple],
} satisfies Record<string, [string, string]>;

/**
 * `satisfies` keeps the literal keys of `subjects`, so a misspelt subject in this table is a type
 * error. Several paths may share a subject, and a change to its entry then recolours them
 * together.
 */
const functions: Record<string, keyof typeof subjects> = {
  'svg/homebar/check.svg': 'patrol',
  'svg/homebar/maintain.svg': 'maintain',
  'svg/homebar/testing.svg': 'check',
  'svg/homebar/fire-alarm.svg': 'fireAlarm',
  'svg/homebar/eye-of-fire.svg': 'fireEye',
  'svg/homebar/electrical-fire.svg': 'electrical',
  'svg/homebar/gas.svg': 'gas',
  'svg/homebar/smoke.svg': 'smoke',
  'svg/homebar/hydrant.svg': 'hydrant',
  'svg/homebar/water-gage.svg': 'waterGage',
  'svg/homebar/water-immersion.svg': 'waterImmersion',
  'svg/homebar/device.svg': 'device',
  'svg/homebar/record.svg': 'record',
  'svg/homebar/fault.svg': 'repair',
  'svg/homebar/be-on-duty.svg': 'duty',
  'svg/homebar/offline.svg': 'offline',
  'svg/homebar/very-early.svg': 'earlyWarning',
  'svg/homebar/work_order.svg': 'monthWork',
  'svg/homebar/daily.svg': 'daily',
  'svg/homebar/more.svg': 'more',
  'svg/homebar/project-setup.svg': 'project',
  'svg/homebar/notice.svg': 'sounder',
  'svg/homebar/img-setup.svg': 'pictures',
  'svg/homebar/task.svg': 'task',
  'img/solveMethod/cccf_icon.png': 'label',
  'img/solveMethod/inspect_icon.png': 'patrol',
  'img/solveMethod/maintenance_icon.png': 'maintain',
  'img/solveMethod/detection_icon.png': 'check',
  'img/solveMethod/fire_icon.png': 'fireAlarm',
  'img/solveMethod/fireAlarm_icon.png': 'fireEye',
  'img/solveMethod/electricFire_icon.png': 'electrical',
  'img/messages/gas.png': 'gas',
  'img/smoke.png': 'smoke',
  'img/solveMethod/hydrant.png': 'hydrant',
  'img/solveMethod/watergage_icon.png': 'waterGage',
  'img/icons/waterLogging.png': 'waterImmersion',
  'img/solveMethod/scan_icon.png': 'register',
  'img/solveMethod/device.png': 'device',
  'img/solveMethod/checklist_icon.png': 'record',
  'img/solveMethod/repair.png': 'repair',
  'img/solveMethod/offline_icon.png': 'offline',
  'img/solveMethod/audit_icon.png': 'audit',
  'img/solveMethod/report_icon.png': 'report',
  'img/solveMethod/veryEarly_icon.png': 'earlyWarning',
  'img/solveMethod/work_order.png': 'monthWork',
  'img/solveMethod/plan.png': 'plan',
  'img/solveMethod/maint_daily.png': 'daily',
  'img/solveMethod/scan.png': 'scan',
  'img/solveMethod/nfc.png': 'nfc',
};
// The tuple spreads into `name` and `colour`, which leaves outline and size at their defaults, a
// square and 28 units.
for (const [path, subject] of Object.entries(functions)) icons[path] = tile(...subjects[subject]);

/**
 * The keys are bare file names; the loop below adds folder and extension.
 */
const messages: Record<string, keyof typeof subjects> = {
  'news-a1': 'fireAlarm',
  'news-a2': 'repair',
  'news-a3': 'notice',
  'news-a5': 'waterImmersion',
  'news-a6': 'audit',
  'news-a7': 'waterGage',
  'news-a8': 'earlyWarning',
  'news-a9': 'smoke',
  'news-a10': 'sounder',
  'news-a11': 'hydrant',
  'news-eye-fire': 'fireEye',
};
for (const [name, subject] of Object.entries(messages)) {
  // Icon and colour come from the same subject as the feature's tile, so only the round shape and
  // the slightly smaller glyph tell the two apart.
  icons[`img/messages/${name}.png`] = tile(...subjects[subject], 'disc', 27);
}

// Introductions of monitoring systems. The keys are the `keyword` values that the backend sends.
const solutions: Record<string, keyof typeof subjects> = {
  'fire-alarm': 'fireAlarm',
  'water-gage': 'waterGage',
  'water-immersion': 'waterImmersion',
  smoke: 'smoke',
  hydrant: 'hydrant',
  'electrical-fire': 'electrical',
  'very-early': 'earlyWarning',
  'acousto-optic': 'sounder',
  'eye-of-fire': 'fireEye',
};
// Each keyword yields two pictures: `smoke` gives `img/iot/smoke.png` with a pale background and
// `svg/smoke.svg` as a glyph alone. The keyword becomes the file name unchanged, so renaming a key
// renames both files.
for (const [keyword, subject] of Object.entries(solutions)) {
  icons[`img/iot/${keyword}.png`] = pale(...subjects[subject]);
  // Without a size the glyph takes the full 48 units, as nothing surrounds it.
  icons[`svg/${keyword}.svg`] = glyph(...subjects[subject]);
}

// Events of fire-eye cameras, most urgent first.
const eyeEvents: [string, string][] = [
  ['fire-fill', '#ff0102'],
  ['fire-simple-fill', '#ff5d5e'],
  ['cloud-fog-fill', '#ff7100'],
  ['cloud-warning-fill', '#ffa96a'],
  ['eye-slash-fill', '#51bafc'],
  ['wrench-fill', '#ffba01'],
];
// The position in the list is the file name: `fire-fill` becomes `1.png` and `wrench-fill` becomes
// `6.png`. Inserting or reordering entries therefore gives existing numbers another picture.
eyeEvents.forEach(([name, colour], index) => {
  icons[`img/eye/${index + 1}.png`] = tile(name, colour);
});

/**
 * The order counts here too, as the entries are numbered from `user01.png` to `user07.png`.
 */
const menu = [
  ['info-fill', blue],
  ['question-fill', teal],
  ['phone-fill', green],
  ['chat-teardrop-text-fill', amber],
  ['gear-six-fill', slate],
  ['shield-check-fill', indigo],
  ['sign-out-fill', red],
];
menu.forEach(([name, colour], index) => {
  // The zero is fixed text and not padding, so the two-digit pattern holds for up to nine entries.
  icons[`img/new-user/user0${index + 1}.png`] = pale(name, colour);
});

/**
 * Glyphs without a background, each with its own colour, so changes to `subjects` don't reach
 * them. The tab icons come in pairs: the grey outline for the idle state and the `-fill` variant
 * in `brand` for the selected one. `menu.svg` is white and shows only on a darker surface.
 */
const plain: Record<string, [name: string, colour: string]> = {
  'icon/common/menu.svg': ['list-bold', '#ffffff'],
  'icon/login/eye.svg': ['eye', grey],
  'icon/login/eye-off.svg': ['eye-closed', grey],
  'icon/login/note.svg': ['chat-centered-dots', brand],
  'icon/login/unlock.svg': ['lock-key', brand],
  'icon/login/user.svg': ['user', brand],
  'img/hydrant-hit.png': ['hammer-fill', orange],
  'img/water.png': ['drop-fill', sky],
  'img/instruction-use/explain.svg': ['book-open-text-fill', blue],
  'img/instruction-use/qrcode.svg': ['qr-code-fill', brand],
  'img/month-work/drop-down.svg': ['caret-down-bold', grey],
  'img/month-work/question-mark.svg': ['question-fill', grey],
  'svg/building.svg': ['buildings', grey],
  'svg/date.svg': ['calendar-dots', grey],
  'svg/double-arrow.svg': ['caret-double-up-bold', grey],
  'svg/down.svg': ['caret-down-bold', ink],
  'svg/fault-mark.svg': ['x-circle-fill', '#c81e2c'],
  'svg/normal-mark.svg': ['check-circle-fill', '#0f7b5f'],
  'svg/question-mark.svg': ['question-fill', '#5f6673'],
  'svg/filter.svg': ['funnel', ink],
  'svg/fire-hydrant.svg': ['hydrant', rose],
  'svg/framework.svg': ['tree-structure-fill', blue],
  'svg/history.svg': ['clock-counter-clockwise', ink],
  'svg/mess-del.svg': ['trash', ink],
  'svg/mess-notice.svg': ['bell-slash', grey],
  'svg/more.svg': ['dots-three-bold', ink],
  'svg/nfc.svg': ['contactless-payment', ink],
  'svg/limit.svg': ['gauge', grey],
  'svg/position.svg': ['map-pin', grey],
  'svg/qrno.svg': ['qr-code', grey],
  'svg/scan.svg': ['scan', ink],
  'svg/state.svg': ['pulse', grey],
  'svg/sensor.svg': ['cell-tower', grey],
  'svg/silencing-all.svg': ['speaker-slash', ink],
  'svg/task.svg': ['list-checks', ink],
  'svg/theme.svg': ['t-shirt', ink],
  'svg/tabs/home.svg': ['house', grey],
  'svg/tabs/home_selected.svg': ['house-fill', brand],
  'svg/tabs/app.svg': ['squares-four', grey],
  'svg/tabs/app_selected.svg': ['squares-four-fill', brand],
  'svg/tabs/message.svg': ['chat-circle-dots', grey],
  'svg/tabs/message_selected.svg': ['chat-circle-dots-fill', brand],
  'svg/tabs/user.svg': ['user', grey],
  'svg/tabs/user_selected.svg': ['user-fill', brand],
};
for (const [path, [name, colour]] of Object.entries(plain)) icons[path] = glyph(name, colour);

/** Icon for a floating button: a white disc with a thin border. */
function floating(name: string, colour: string): string {
  // Half of the one-unit border lies outside the radius, so the disc reaches 23.5 units from the
  // centre and still fits into the 48-unit square.
  return `<circle cx="24" cy="24" r="23" fill="#fff" stroke="#e1e4ea"/>${glyph(name, colour, 26)}`;
}
icons['svg/map.svg'] = floating('gps-fix', ink);
icons['svg/to-top.svg'] = floating('arrow-line-up', ink);
icons['svg/refresher.svg'] = floating('arrow-clockwise-bold', brand);

// The frame starts at 1 and is 46 wide for the same reason: its border then ends at 47.5 and isn't
// cut off.
icons['svg/camera.svg'] =
  '<rect x="1" y="1" width="46" height="46" rx="6" fill="#f5f6f8" stroke="#c9cdd6" stroke-dasharray="3 2"/>' +
  glyph('camera-plus', grey, 24);
// The disc is partly transparent, so whatever lies beneath the button shines through.
icons['svg/delete.svg'] = `<circle cx="24" cy="24" r="22" fill="#1f2329" fill-opacity=".7"/>${glyph('x-bold', '#ffffff', 24)}`;

/** Map marker with a hydrant; the tip is at its position. */
function marker(colour: string): string {
  // The tip lies at (24, 46.5), so the picture must be anchored at the middle of its lower edge.
  // The round part is centred at (24, 19) with a radius of 18, which is why the glyph gets that
  // centre instead of the default (24, 24).
  return `<path fill="${colour}" stroke="#fff" stroke-width="1.500" d="M24 46.500C15 37 6 29.500 6 19a18 18 0 0 1 36 0c0 10.500-9 18-18 27.500"/>${glyph('hydrant', '#ffffff', 23, 24, 19)}`;
}
icons['svg/hydrant-blue.svg'] = marker(blue);
icons['svg/hydrant-red.svg'] = marker(red);

// Level 0 is a picture of its own, with all five bars grey, so the loop makes six files.
for (let level = 0; level <= 5; level++) {
  // One colour serves all lit bars of a picture: level 2 shows two amber bars, level 3 shows three
  // green ones.
  const colour = level < 3 ? amber : green;
  const bars = [0, 1, 2, 3, 4].map((bar) => {
    // The bars are 10, 17, 24, 31 and 38 units high. Subtracting the height from 43 for `y` puts
    // them on a common base line, because SVG counts `y` downwards.
    const height = 10 + bar * 7;
    const fill = bar < level ? colour : '#d5d9e0';
    return `<rect x="${3 + bar * 9}" y="${43 - height}" width="6" height="${height}" rx="1.500" fill="${fill}"/>`;
  });
  icons[`svg/sign${level}.svg`] = bars.join('');
}

// Star ratings of duty records.
for (let level = 1; level <= 5; level++) {
  // The centres lie at 24, 72, 120, 168 and 216, so the row is 240 units wide and needs a wider
  // view box than the other icons. For level 3 the stars 0 to 2 are golden and the other two grey.
  const stars = [0, 1, 2, 3, 4].map((star) => glyph('star-fill', star < level ? '#f5a623' : '#dfe2e8', 48, 24 + star * 48));
  icons[`img/dailyfailure/start0${level}.png`] = stars.join('');
}
icons['img/dailyfailure/smile.png'] = glyph('smiley-fill', '#f5a623');

/** Icon for the middle button of the tab bar. */
function centreButton(name: string, colour: string, outline: Outline = 'disc'): string {
  // 0.3 makes the upper end of the gradient a little lighter than the default of `plate`.
  return plate(outlines[outline], colour, 0.3) + glyph(name, '#ffffff', 26);
}
icons['img/scan.png'] = centreButton('scan-bold', brand);
icons['img/nfc.png'] = centreButton('nfc', brand);

/**
 * `folder` is below `img/theme`, `names` selects the file names of the tab icons, and `outline` is the shape behind
 * them.
 */
interface Skin {
  folder: number;
  /**
   * The part before the dot selects a list in `tabNames`, the part after it is the file extension.
   */
  names: 'words.svg' | 'words.png' | 'numbers.png';
  idle: string;
  /**
   * Also colours the scan and NFC buttons of the skin.
   */
  selected: string;
  /**
   * Without an outline the tab icons are bare glyphs, and the two middle buttons fall back to a
   * disc.
   */
  outline?: Outline;
}
const skins: Skin[] = [
  { folder: 5, names: 'words.svg', idle: '#a08478', selected: '#f0592f' },
  { folder: 6, names: 'words.svg', idle: '#7196a0', selected: '#0d94a3' },
  { folder: 7, names: 'words.svg', idle: '#8490bd', selected: '#4a5be0' },
  { folder: 8, names: 'words.png', idle: '#3f9fdc', selected: '#1f86cf', outline: 'star' },
  { folder: 9, names: 'words.png', idle: '#d99512', selected: '#d98a00', outline: 'disc' },
  { folder: 10, names: 'words.png', idle: '#3f9a6a', selected: '#17834d', outline: 'hexagon' },
  { folder: 11, names: 'numbers.png', idle: '#d8412f', selected: '#d42a1c', outline: 'lantern' },
  { folder: 12, names: 'numbers.png', idle: '#cf7a1c', selected: '#c8321d', outline: 'diamond' },
  { folder: 13, names: 'numbers.png', idle: '#d95f88', selected: '#d13d70', outline: 'blossom' },
];
/**
 * Idle and selected names alternate, and the pairs follow the order of `tabGlyphs`: house, chat,
 * user, squares. That is why `numbers` runs 1, 3, 4, 2. A new tab needs a pair in both lists and a
 * glyph at the same position.
 */
const tabNames = {
  words: ['home', 'home_selected', 'msg', 'msg_selected', 'me', 'me_selected', 'app', 'app_selected'],
  numbers: ['1', '11', '3', '33', '4', '44', '2', '22'],
};
const tabGlyphs = ['house', 'chat-circle-dots', 'user', 'squares-four'];

// Each skin gets ten pictures: eight tab icons and two middle buttons.
for (const { folder, names, idle, selected, outline } of skins) {
  // `split` is typed as a plain string array; the cast holds because `names` allows only the three
  // listed values.
  const [kind, format] = names.split('.') as ['words' | 'numbers', string];
  tabNames[kind].forEach((name, index) => {
    // Shifting right by one halves the index and drops the remainder, so both names of a pair get
    // the same glyph. Index 3, `msg_selected`, gives 1, the chat bubble, and being odd it counts
    // as selected.
    const shape = tabGlyphs[index >> 1];
    const isSelected = index % 2 === 1;
    // A diamond narrows towards its corners, so its glyph is a little smaller.
    const size = outline === 'diamond' ? 26 : 28;
    const path = `img/theme/${folder}/${name}.${format}`;
    // Bare glyphs differ in style as well as colour, duotone against filled. With an outline the
    // glyph is filled in both states, and the background shows the selection: pale when idle,
    // strong when selected.
    if (!outline) icons[path] = isSelected ? glyph(`${shape}-fill`, selected) : glyph(`${shape}-duotone`, idle);
    else icons[path] = isSelected ? tile(`${shape}-fill`, selected, outline, size) : pale(`${shape}-fill`, idle, outline, size);
  });
  // An undefined `outline` triggers the default parameter of `centreButton`, so skins without a
  // shape get a disc.
  icons[`img/theme/${folder}/scan.png`] = centreButton('scan-bold', selected, outline);
  icons[`img/theme/${folder}/nfc.png`] = centreButton('nfc', selected, outline);
}

// Buttons for sharing the monthly report.
icons['svg/share-chat.svg'] = tile('wechat-logo-fill', green, 'disc');
icons['svg/share-timeline.svg'] = tile('aperture-fill', green, 'disc');
icons['svg/share-qq.svg'] = tile('chat-circle-dots-fill', sky, 'disc');

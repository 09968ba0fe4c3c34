/*
 * Draws a floor plan as one SVG string from the rooms and corridors that `layoutOf` returns. The
 * outline of the building comes first, then each room with its ground, furniture, door and name,
 * then the exit arrows and the title. The room's name selects ground and furniture through two
 * tables of patterns in which the first match wins, so the order of their entries matters.
 * Furniture functions get the whole room and keep their own distance from its walls.
 */
import { layoutOf, type BuildingUse, type Space } from '../site/floor-layout';
import { text } from './drawing';

const wall = '#4a5362';
const line = '#c3cad4';

/** Background colour of a room, by its name. */
const grounds: [RegExp, string][] = [
  [/楼梯|前室/, '#e4f3ea'],
  [/泵房|水池|报警阀/, '#e2f0fa'],
  [/配电|强电|电池|空压|机房|控制室/, '#fdeedd'],
  [/走道/, '#f6f7f9'],
  [/卫生间|茶水间|布草间|员工/, '#eef0f4'],
];

const path = (d: string, stroke: string, width: number, fill = 'none') =>
  `<path fill="${fill}" stroke="${stroke}" stroke-width="${width}" d="${d}"/>`;

/** Furniture of a room, by its name. It leaves room for the name and the door. */
const furniture: [RegExp, (room: Space) => string][] = [
  [/楼梯/, steps],
  [/前室/, lifts],
  [/停车|充电/, parkingLots],
  [/办公|装配|实验室|包装|质检/, (room) => boxes(room, 150, 62, 96)],
  [/客房/, (room) => boxes({ ...room, width: Math.min(room.width, 260) }, 130, 150, 400)],
  [/机房|电池|配电|库/, (room) => boxes(room, 84, 120, 70)],
];

/** Draws a floor plan. `name` has the form "use-mirrored-title". */
export function drawFloor(name: string): string | undefined {
  const [use, mirrored, title] = name.split('-');
  const { width, height, rooms, corridors } = layoutOf(use as BuildingUse, mirrored === 'true');
  // The first corridor gives the outline its width, and its `x` serves as the margin on all sides,
  // also at the top and bottom.
  const outline = corridors[0];
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">` +
    `<path fill="#fff" d="M0 0h${width}v${height}H0z"/>` +
    path(`M${outline.x} ${outline.x}h${outline.width}v${height - 2 * outline.x}h${-outline.width}z`, wall, 26, '#f6f7f9') +
    rooms.map(drawRoom).join('') +
    corridors.map(drawExits).join('') +
    text(title, width - outline.x, height - 18, { size: 40, fill: '#6b7280', anchor: 'end' }) +
    '</svg>'
  );
}

function drawRoom(room: Space): string {
  const { name, x, y, width, height, door } = room;
  const ground = grounds.find(([pattern]) => pattern.test(name))?.[1] ?? '#fffdf8';
  const content = furniture.find(([pattern]) => pattern.test(name))?.[1](room) ?? '';
  // Chinese characters are about as wide as the font size, so this keeps the name inside the
  // walls: four characters in a room 150 wide get (150 - 24) / 4 = 31.5.
  const size = Math.min(46, (width - 24) / name.length);
  // The name stands at the wall opposite the door, clear of the door's arc.
  const base = door === 'top' ? y + height - 36 : y + 76;
  return (
    path(`M${x} ${y}h${width}v${height}h${-width}z`, wall, 14, ground) +
    content +
    drawDoor(room) +
    text(name, x + width / 2, base, { size, weight: 500, fill: '#4a505b', anchor: 'middle' })
  );
}

/** An open door, with the arc in which it swings. */
function drawDoor({ x, y, width, height, door }: Space): string {
  const leaf = Math.min(96, width / 3);
  const side = door === 'top' ? y : y + height;
  const inwards = door === 'top' ? leaf : -leaf;
  // Centres the door at 62% of the wall. In a room 300 wide, the leaf is 96 and the hinge is at
  // 186 - 48 = 138.
  const hinge = x + width * 0.62 - leaf / 2;
  // The first stroke, 18 wide, covers the wall's stroke of 14 and so opens a gap in it. The wall
  // must already be drawn.
  return (
    path(`M${hinge} ${side}h${leaf}`, '#f6f7f9', 18) +
    path(`M${hinge} ${side}v${inwards}a${leaf} ${leaf} 0 0 ${door === 'top' ? 0 : 1} ${leaf} ${-inwards}`, '#8b94a3', 5)
  );
}

function steps({ x, y, width, height }: Space): string {
  // Reserves 250 for the name, the door and the margins; a height of 590 leaves 340, which is ten
  // treads.
  const count = Math.floor((height - 250) / 34);
  const treads = Array.from({ length: count }, (_, index) => `M${x + 34} ${y + 130 + index * 34}h${width - 68}`).join('');
  return path(treads, line, 5) + path(`M${x + width / 2} ${y + 120}v${count * 34}`, line, 12);
}

function lifts({ x, y, width }: Space): string {
  // Three cabins with gaps of 10 leave 40 free on both sides: a width of 400 gives 100 each,
  // ending at 40 + 320 = 360.
  const size = Math.min(150, (width - 100) / 3);
  // Relative steps draw a square, return to its start and add both diagonals, so the same string
  // serves every cabin.
  const cabin = `v${size}h${size}v${-size}zl${size} ${size}m0 ${-size}l${-size} ${size}`;
  return [0, 1, 2].map((index) => path(`M${x + 40 + index * (size + 10)} ${y + 130}${cabin}`, '#a9b2bf', 5, '#fff')).join('');
}

function parkingLots({ x, y, width, height }: Space): string {
  const count = Math.floor((width - 80) / 110);
  const start = x + (width - count * 110) / 2;
  const row = (top: number) =>
    Array.from({ length: count + 1 }, (_, index) => `M${start + index * 110} ${top}v170`).join('') +
    `M${start} ${top}h${count * 110}`;
  // The first row ends at 280 and the second starts at `height - 190`. They would overlap in rooms
  // lower than 470.
  return path(row(y + 110) + (height > 470 ? row(y + height - 190) : ''), line, 5);
}

/** Rows of tables, shelves or machines. */
function boxes({ x, y, width, height }: Space, across: number, down: number, gap: number): string {
  // At least one column and one row, so small rooms aren't empty. A guest room limited to a width
  // of 260 gets floor(200 / 170) = 1 column.
  const columns = Math.max(1, Math.floor((width - 60) / (across + 40)));
  const rows = Math.max(1, Math.floor((height - 230) / (down + gap)));
  const left = x + (width - columns * (across + 40) + 40) / 2;
  const box = (index: number) =>
    `M${left + (index % columns) * (across + 40)} ${y + 120 + Math.floor(index / columns) * (down + gap)}h${across}v${down}h${-across}z`;
  return path(Array.from({ length: columns * rows }, (_, index) => box(index)).join(''), line, 5, '#fff');
}

/** Arrows that point to the stairs at both ends of the corridor. */
function drawExits({ x, y, width, height }: Space): string {
  const middle = y + height / 2;
  const arrow = (at: number, step: number) => `M${at} ${middle}h${step * 130}m${step * -34} -26l${step * 34} 26l${step * -34} 26`;
  // Arrows at 20% and 40% of the corridor point left, their mirror images at 80% and 60% point
  // right.
  return path([0.2, 0.4].map((share) => arrow(x + width * share, -1) + arrow(x + width * (1 - share), 1)).join(''), '#35a877', 9);
}

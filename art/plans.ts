/*
 * Draws floor plans as SVG text, 750 units wide and as high as requested. `floor` works out how
 * many rows of rooms fit, centres them and adds stairs, hydrants and exit arrows around them; the
 * other functions return the fragments for one such part at a given position. Fragments that come
 * later cover earlier ones, which the door openings rely on.
 */
import { document } from './shapes';

const wall = '#8c8271';
/**
 * The rooms are 260 wide and end at 310 and 700, so the corridor lies between 310 and 440 with its
 * middle at 375. `door` is the wall on the corridor side.
 */
const columns = [
  { left: 50, door: 310 },
  { left: 440, door: 440 },
];

/** Two rooms at the sides of a corridor, with open doors. */
function rooms(top: number, index: number): string {
  return columns
    .map(({ left, door }, side) => {
      // Mirrors the door: the left one opens to the left, the right one to the right, each into
      // its room.
      const swing = side ? 1 : -1;
      // The tint follows the same remainder as `furniture`, so the darker rooms are those with two
      // horizontal pieces.
      const tint = (index + side) % 3 ? '#fffdf8' : '#f7efdd';
      // Traces the open leaf, 44 units long, and the quarter circle back to the lower end of the
      // opening. The sweep flag changes with the side so that the arc bulges away from the hinge.
      const leaf = `M${door} ${top + 70}h${44 * swing}a44 44 0 0 ${side ? 1 : 0} ${-44 * swing} 44`;
      return (
        `<path fill="${tint}" stroke="${wall}" stroke-width="7" d="M${left} ${top}h260v190h-260Z"/>` +
        `<path stroke="#f7f1e3" stroke-width="9" d="M${door} ${top + 70}v44"/><path fill="none" stroke="#b9ad97" stroke-width="2.500" d="${leaf}"/>` +
        furniture(left + (side ? 130 : 40), top + 50, index + side)
      );
    })
    .join('');
}

/**
 * The pieces take up about 90 units from `x`, which together with the offsets in `rooms` keeps
 * them clear of the swinging doors.
 */
function furniture(x: number, y: number, kind: number): string {
  const line = 'fill="none" stroke="#cfc4ad" stroke-width="3"';
  if (kind % 3 === 0) return `<path ${line} d="M${x} ${y}h90v34h-90ZM${x} ${y + 56}h90v34h-90Z"/>`;
  if (kind % 3 === 1) return `<ellipse ${line} cx="${x + 45}" cy="${y + 45}" rx="46" ry="30"/>`;
  return `<path ${line} d="M${x} ${y}h36v90h-36Zm54 0h36v90h-36Z"/>`;
}

function stairs(x: number, y: number): string {
  const steps = Array.from({ length: 9 }, (_, step) => `M${x + 14 + step * 18} ${y}v76`).join('');
  return `<path fill="#efe6d2" stroke="${wall}" stroke-width="5" d="M${x} ${y}h180v76h-180Z"/><path stroke="#cfc4ad" stroke-width="3" d="${steps}"/>`;
}

function hydrant(x: number, y: number): string {
  return `<rect x="${x - 15}" y="${y - 15}" width="30" height="30" rx="5" fill="#fe5741"/><path fill="#fff" d="M${x - 9} ${y + 9}V${y - 9}h18Z"/>`;
}

function exit(x: number, y: number, down: boolean): string {
  // Both arrowheads start relative to the middle of the shaft and have their tip 20 units away, at
  // its end.
  const arrow = down ? 'm-11 8 11 12 11-12' : 'm-11-8 11-12 11 12';
  return `<path fill="none" stroke="#1fa971" stroke-width="6" stroke-linecap="round" stroke-linejoin="round" d="M${x} ${y - 20}v40M${x} ${y}${arrow}"/>`;
}

/** Floor plan with as many rooms as fit into the height. */
function floor(height: number): string {
  // 260 covers the two end zones of 90 plus at least 40 of margin above and below. A height of
  // 1240 gives 980 / 190, so 5 rows, with `top` 145 and `bottom` 1095.
  const count = Math.floor((height - 260) / 190);
  const top = Math.round((height - count * 190) / 2);
  const bottom = top + count * 190;
  const rows = Array.from({ length: count }, (_, index) => index);
  return document(
    `<path fill="#f3ebd9" d="M0 0h750v${height}H0Z"/>` +
      `<path fill="#f7f1e3" stroke="${wall}" stroke-width="11" d="M50 ${top - 90}h650v${count * 190 + 180}H50Z"/>` +
      rows.map((index) => rooms(top + index * 190, index)).join('') +
      stairs(66, top - 83) +
      stairs(504, bottom + 7) +
      rows
        .filter((index) => index % 2 === 1)
        .map((index) => hydrant(index % 4 === 1 ? 332 : 418, top + index * 190 + 14))
        .join('') +
      exit(375, top + 60, false) +
      exit(375, bottom - 60, true),
    750,
    height,
    1.44,
  );
}

export const plans: Record<string, string> = {
  'src/assets/img/plan/map1.webp': floor(1240),
  'src/assets/img/plan/map2.webp': floor(1540),
};

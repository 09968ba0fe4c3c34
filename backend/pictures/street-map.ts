/*
 * Draws map tiles of an imagined town around each project. `drawTile` checks the requested name,
 * finds the nearest project and lets a `Tile` paint its layers from the ground up to the names.
 * Streets, parks, houses and river are computed from grid numbers relative to the project, without
 * random values or stored state, so neighbouring tiles of the same project fit together. Positions
 * are in 1/100000 degree, and `at` alone turns them into pixels.
 */
import type { Site } from '../site/site';
import { crossStreets, streets } from '../site/streets';
import { text } from './drawing';

const edge = 256;
/** Main streets form a grid, and each project lies inside one of its cells. Unit: 1/100000 degree. */
const cell = { width: 1000, height: 700, left: -140, bottom: -300 };
/** Side streets divide each cell into this number of rows and columns. */
const lanes = 3;
/**
 * `lat` is relative to the project. -650 is the middle of cell row -1, which spans -1000 to -300,
 * so the river stays inside that row even where it sways.
 */
const river = { lat: -650, width: 250, name: '澜江' };

interface Place {
  lng: number;
  lat: number;
}

interface Town extends Place {
  name: string;
  buildings: (Place & { name: string })[];
}

/**
 * The first building gives the position of the whole town, so each project needs at least one
 * building.
 */
function towns({ projects, buildings }: Site): Town[] {
  return projects.all.map(({ id, projectName }) => {
    const own = buildings.where({ projectId: id });
    const named = own.map(({ buildingName, lng, lat }) => ({ name: buildingName, lng, lat }));
    return { name: projectName, lng: own[0].lng, lat: own[0].lat, buildings: named };
  });
}

/**
 * Whole numbers from `from` to `to`, both included: 0.4 to 3.2 gives 1, 2, 3. The lower limit of 0
 * gives an empty list where no whole number lies between them.
 */
const range = (from: number, to: number) =>
  Array.from({ length: Math.max(0, Math.floor(to) - Math.ceil(from) + 1) }, (_, index) => Math.ceil(from) + index);

/**
 * Wraps around in both directions. In JavaScript -1 % 5 is -1, so adding the length first turns
 * index -1 into 4, the last of five.
 */
const pick = <T>(all: readonly T[], index: number) => all[((index % all.length) + all.length) % all.length];

/** One tile of the street map, with the usual z/x/y numbering. */
class Tile {
  private readonly count: number;
  /**
   * The four bounds are relative to the town's position and include the margin.
   */
  private readonly west: number;
  private readonly east: number;
  private readonly north: number;
  private readonly south: number;
  /** Pixels per 1/100000 degree. */
  private readonly scale: number;

  constructor(
    private readonly town: Town,
    private readonly z: number,
    private readonly x: number,
    private readonly y: number,
  ) {
    this.count = 2 ** z;
    // 360 degrees span all tiles of a zoom level; at level 16, that is 256 × 65536 / 36000000 =
    // 0.47 pixels. This is exact for longitude only, since the projection stretches latitude away
    // from the equator.
    this.scale = (edge * this.count) / 36_000_000;
    // Streets and buildings near the tile's edge can extend into it.
    const margin = 90 / this.scale;
    const { lng, lat } = town;
    this.west = lngAt(x, this.count) - lng - margin;
    this.east = lngAt(x + 1, this.count) - lng + margin;
    this.north = latAt(y, this.count) - lat + margin;
    this.south = latAt(y + 1, this.count) - lat - margin;
  }

  draw(): string {
    // The order of the layers matters: main streets follow the river and so cross it like bridges,
    // the project's ground covers the invented houses in its cell, and names come last.
    const isNear = this.z >= 14;
    return (
      `<svg xmlns="http://www.w3.org/2000/svg" width="${edge}" height="${edge}" viewBox="0 0 ${edge} ${edge}">` +
      `<path fill="#f3f1ec" d="M0 0h${edge}v${edge}H0z"/>` +
      (isNear ? this.parks() + this.streets(lanes, 7, '#ffffff', '#e6e1d6') : '') +
      (this.z >= 16 ? this.houses() : '') +
      this.water() +
      this.streets(1, 20, '#ffe9ab', '#e9cd84') +
      (isNear ? this.project() : '') +
      this.names() +
      '</svg>'
    );
  }

  /**
   * Converts a position relative to the town into pixels of this tile. Results outside 0 to 256
   * are normal for shapes that cross the edge; the view box cuts them off.
   */
  private at(lng: number, lat: number): [x: number, y: number] {
    const place = { lng: this.town.lng + lng, lat: this.town.lat + lat };
    const across = (place.lng / 36_000_000 + 0.5) * this.count - this.x;
    const down = rowOf(place.lat, this.count) - this.y;
    return [Math.round(across * edge * 10) / 10, Math.round(down * edge * 10) / 10];
  }

  private box(lng: number, lat: number, width: number, height: number, look: string): string {
    // Latitude grows northwards but pixels grow downwards, so `lat` is the bottom edge.
    const [[left, bottom], [right, top]] = [this.at(lng, lat), this.at(lng + width, lat + height)];
    return `<path ${look} d="M${left} ${top}H${right}V${bottom}H${left}z"/>`;
  }

  /** Cells of the street grid that the tile shows. The project's cell is [0, 0]. */
  private cells(): [column: number, row: number][] {
    // The -1 includes the cell that begins west of the tile and reaches into it. With `west` at
    // 500, the range starts at -0.36, so column 0, from -140 to 860, is included.
    const columns = range((this.west - cell.left) / cell.width - 1, (this.east - cell.left) / cell.width);
    const rows = range((this.south - cell.bottom) / cell.height - 1, (this.north - cell.bottom) / cell.height);
    return columns.flatMap((column) => rows.map((row): [number, number] => [column, row]));
  }

  private parks(): string {
    // Leaves out the project's own cell. Elsewhere the rule depends only on the cell's numbers,
    // such as [2, -1] with 10 - 3 = 7, so all tiles agree on it.
    const green = this.cells().filter(([column, row]) => (column || row) && (column * 5 + row * 3) % 7 === 0);
    return green
      .map(([column, row]) => this.box(lngOf(column) + 40, latOf(row) + 40, cell.width - 80, cell.height - 80, 'fill="#d4ebc9"'))
      .join('');
  }

  /**
   * `each` is the number of streets per cell, `width` is in map units. With `lanes`, the side
   * streets also run along the main ones, which are painted over them later.
   */
  private streets(each: number, width: number, color: string, border: string): string {
    // When zoomed out, the map shows only every second, fourth or eighth street.
    const stride = 2 ** Math.max(0, Math.ceil(Math.log2(50 / ((cell.height / each) * this.scale))));
    // Numbers count streets, not cells. At level 12, main streets are 20.4 pixels apart; 50 / 20.4
    // = 2.45 rounds up to a stride of 4. As strides are powers of two, zooming in only adds
    // streets.
    const seen = (from: number, to: number) => range(from * each, to * each).filter((number) => number % stride === 0);
    const down = seen((this.west - cell.left) / cell.width, (this.east - cell.left) / cell.width).map((number) => {
      const lng = lngOf(number / each);
      return [this.at(lng, this.north), this.at(lng, this.south)];
    });
    const across = seen((this.south - cell.bottom) / cell.height, (this.north - cell.bottom) / cell.height).map((number) => {
      const lat = latOf(number / each);
      return [this.at(this.west, lat), this.at(this.east, lat)];
    });
    const lines = [...down, ...across].map(([from, to]) => `M${from.join(' ')}L${to.join(' ')}`).join('');
    const pixels = Math.max(1.6, width * this.scale);
    // All borders are painted before all surfaces, so no border cuts through a crossing.
    return (
      `<path stroke="${border}" stroke-width="${pixels + 1.5}" d="${lines}"/>` +
      `<path stroke="${color}" stroke-width="${pixels}" d="${lines}"/>`
    );
  }

  private houses(): string {
    const [width, height] = [cell.width / lanes, cell.height / lanes];
    const lots = this.cells().flatMap(([column, row]) =>
      range(0, lanes * lanes - 1).map((lot) => ({
        lng: lngOf(column) + (lot % lanes) * width,
        lat: latOf(row) + Math.floor(lot / lanes) * height,
        seed: column * 7 + row * 11 + lot * 5,
      })),
    );
    return lots
      .filter(({ seed }) => seed % 4)
      .map(({ lng, lat, seed }) => {
        // Seeds can be negative, hence `abs`. Seed 5 gives 40 + 2 × 22 = 84, and the neighbouring
        // house gets the remaining 190 - 84 = 106.
        const depth = 40 + (Math.abs(seed) % 3) * 22;
        const look = 'fill="#e8e3d9" stroke="#dcd6ca" stroke-width=".7"';
        return (
          this.box(lng + 30, lat + 35, 110, depth, look) +
          this.box(lng + 180, lat + 35, 90, 190 - depth, look) +
          this.box(lng + 30, lat + 150, 110, 50, look)
        );
      })
      .join('');
  }

  private water(): string {
    const steps = range(0, 8).map((step) => this.west + ((this.east - this.west) * step) / 8);
    const line = steps.map((lng) => this.at(lng, riverAt(lng)).join(' ')).join('L');
    return `<path fill="none" stroke="#b5daf6" stroke-width="${Math.max(2, river.width * this.scale)}" stroke-linejoin="round" d="M${line}"/>`;
  }

  private project(): string {
    const ground = this.box(lngOf(0) + 30, latOf(0) + 30, cell.width - 60, cell.height - 60, 'fill="#eef3ea" stroke="#d5e0cc"');
    // Buildings have absolute positions, while `box` expects relative ones. Subtracting 32 and 25
    // centres the 64 × 50 shape.
    const houses = this.town.buildings.map(({ lng, lat }) =>
      this.box(lng - this.town.lng - 32, lat - this.town.lat - 25, 64, 50, 'fill="#dbe5f7" stroke="#a3b8de"'),
    );
    return ground + houses.join('');
  }

  private names(): string {
    // Levels 13 to 15 show the project's name, level 16 every second building, higher levels all
    // of them. Street names start at level 15.
    if (this.z < 13) return '';
    const { town } = this;
    const own =
      this.z < 16
        ? [this.name(town.name, lngOf(0) + cell.width / 2, latOf(0) + cell.height / 2, '#3b5b92', 13)]
        : town.buildings
            .filter((_, index) => this.z > 16 || index % 2 === 0)
            .map(({ name, lng, lat }) => this.name(name, lng - town.lng, lat - town.lat, '#3b5b92', 11));
    if (this.z < 15) return own.join('');
    const along = this.cells().flatMap(([column, row]) => [
      this.name(pick(streets, row), lngOf(column) + cell.width / 2, latOf(row), '#8a6d2b', 11),
      this.name(pick(crossStreets, column), lngOf(column), latOf(row) + cell.height / 2, '#8a6d2b', 11, true),
      row === -1 ? this.name(river.name, lngOf(column) + 300, riverAt(lngOf(column) + 300), '#4a86b8', 13) : '',
    ]);
    return [...own, ...along].join('');
  }

  private name(words: string, lng: number, lat: number, fill: string, size: number, isUpright = false): string {
    const [x, y] = this.at(lng, lat);
    // `y` is the baseline, so a third of the font size moves horizontal text to about the middle.
    const written = text(words, x, isUpright ? y : y + size / 3, { size, fill, weight: 500, anchor: 'middle' });
    const direction = isUpright ? ' style="writing-mode:vertical-rl"' : '';
    return `<g paint-order="stroke" stroke="#fff" stroke-width="2.5" stroke-linejoin="round"${direction}>${written}</g>`;
  }
}

/**
 * Also takes fractions: `lngOf(1 / 3)` is 193.3, the first side street east of column 0's edge.
 */
const lngOf = (column: number) => cell.left + column * cell.width;
const latOf = (row: number) => cell.bottom + row * cell.height;
const riverAt = (lng: number) => river.lat + 50 * Math.sin(lng / 900);

const lngAt = (column: number, count: number) => (column / count - 0.5) * 36_000_000;
/**
 * Inverse of `rowOf`, in the Web Mercator projection: row 0 is about 85.05 degrees north, and half
 * of `count` is the equator. Change both together, or tile bounds and drawn positions no longer
 * match.
 */
const latAt = (row: number, count: number) => (Math.atan(Math.sinh(Math.PI * (1 - (2 * row) / count))) * 18_000_000) / Math.PI;
const rowOf = (lat: number, count: number) => ((1 - Math.asinh(Math.tan((lat * Math.PI) / 18_000_000)) / Math.PI) / 2) * count;

/** Draws the map tile "z/x/y". Places without a project look like the surroundings of the nearest project. */
export function drawTile(site: Site, name: string): string | undefined {
  const [, z, x, y] = /^(\d{1,2})\/(\d+)\/(\d+)$/.exec(name)?.map(Number) ?? [];
  // Without a match, `y` is undefined. Level z has 2 ** z tiles per side, so level 1 accepts only
  // 0 and 1.
  if (y === undefined || Math.max(x, y) >= 2 ** z) return undefined;
  const [lng, lat] = [lngAt(x + 0.5, 2 ** z), latAt(y + 0.5, 2 ** z)];
  const distance = (town: Town) => Math.hypot(town.lng - lng, town.lat - lat);
  // `towns` builds a new array, so sorting it leaves the site's data in order.
  const [nearest] = towns(site).sort((one, other) => distance(one) - distance(other));
  return new Tile(nearest, z, x, y).draw();
}

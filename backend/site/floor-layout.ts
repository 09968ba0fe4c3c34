/** A room or corridor on a floor plan, in pixels. */
export interface Space {
  name: string;
  x: number;
  y: number;
  width: number;
  height: number;
  /** Wall with the door. */
  door?: 'top' | 'bottom';
}

interface FloorLayout {
  width: number;
  height: number;
  rooms: Space[];
  corridors: Space[];
}

/** Rows of rooms from top to bottom, with corridors between them. The numbers are relative widths, and "-" is a gap. */
const buildings = {
  office: {
    width: 3200,
    height: 1640,
    rows: [
      '开放办公区:4 会议室:2 资料室:1.4 开放办公区:4 会议室:2',
      '-:1.2 疏散楼梯间:1.3 卫生间:1.2 新风机房:1.3 电梯前室:2.6 强电井:1 茶水间:1.2 疏散楼梯间:1.3 -:1.2',
      '会议室:2 开放办公区:4 经理室:1.2 经理室:1.2 开放办公区:3 会议室:2',
    ],
  },
  hotel: {
    width: 3200,
    height: 1640,
    rows: [
      '客房区:1 客房区:1 客房区:1 客房区:1 客房区:1 客房区:1 客房区:1 客房区:1 客房区:1',
      '-:1 疏散楼梯间:1 布草间:1 电梯前室:2 强电井:.8 员工休息室:1.4 疏散楼梯间:1 -:1',
      '客房区:1 客房区:1 客房区:1 行政酒廊:2.4 客房区:1 客房区:1 客房区:1 客房区:1',
    ],
  },
  mall: {
    width: 3600,
    height: 2200,
    rows: [
      '主力店入口:4 商铺:1.4 商铺:1.4 商铺:1.4 餐饮后厨:2.4',
      '-:1 商铺:1.6 商铺:1.6 中庭:4 商铺:1.6 疏散楼梯间:1.2 -:1',
      '-:1 商铺:1.6 电梯前室:1.6 中庭:4 强电井:.9 商铺:1.6 -:1',
      '餐饮后厨:2.4 商铺:1.4 疏散楼梯间:1.2 商铺:1.4 商铺:1.4 主力店入口:3',
    ],
  },
  parking: {
    width: 3400,
    height: 1900,
    rows: [
      '停车区:6 充电桩区:3 疏散楼梯间:1',
      '停车区:5 消防水泵房:1.6 湿式报警阀间:1.5 停车区:4',
      '疏散楼梯间:1 停车区:5 消防水池:2 排烟机房:1.6 消防控制室:1.4',
    ],
  },
  lab: {
    width: 3000,
    height: 1500,
    rows: [
      '实验室:3 实验室:3 样品库:1.4 试剂间:1.2 疏散楼梯间:1',
      '-:1 强电井:.8 电梯前室:2 消防控制室:1.4 研发办公区:3 -:1',
      '疏散楼梯间:1 研发办公区:4 实验室:3 样品库:1.6',
    ],
  },
  machines: {
    width: 3000,
    height: 1500,
    rows: [
      '主机房:4 主机房:4 疏散楼梯间:1',
      '电池间:2 配电室:2 消防控制室:1.4 电池间:2 配电室:2',
      '疏散楼梯间:1 主机房:4 主机房:4',
    ],
  },
  workshop: {
    width: 4000,
    height: 3000,
    rows: [
      '原料库:3 原料库:3 配电室:1 疏散楼梯间:1',
      '装配线:1 装配线:1',
      '质检区:2 包装区:3 质检区:2',
      '疏散楼梯间:1 成品库:3 成品库:3 空压机房:1.2',
    ],
  },
} satisfies Record<string, { width: number; height: number; rows: string[] }>;

export type BuildingUse = keyof typeof buildings;

const hall = '走道';
const margin = 70;
const corridor = 190;

/** Computes the rooms and corridors of a floor plan. `mirrored` swaps left and right. */
export function layoutOf(use: BuildingUse, mirrored: boolean): FloorLayout {
  const { width, height, rows } = buildings[use];
  const inner = width - 2 * margin;
  const rowHeight = (height - 2 * margin - (rows.length - 1) * corridor) / rows.length;
  const top = (row: number) => margin + row * (rowHeight + corridor);
  return {
    width,
    height,
    rooms: rows.flatMap((row, index) => {
      const door = index === rows.length - 1 ? ('top' as const) : ('bottom' as const);
      return splitRow(row, inner, mirrored).map((room) => ({ ...room, y: top(index), height: rowHeight, door }));
    }),
    corridors: rows.slice(1).map((_, index) => ({
      name: hall,
      x: margin,
      y: top(index) + rowHeight,
      width: inner,
      height: corridor,
    })),
  };
}

function splitRow(row: string, width: number, mirrored: boolean): Pick<Space, 'name' | 'x' | 'width'>[] {
  const parts = row.split(' ').map((part) => part.split(':'));
  if (mirrored) parts.reverse();
  const unit = width / parts.reduce((total, [, share]) => total + Number(share), 0);
  let x = margin;
  const rooms = parts.map(([name, share]) => {
    const room = { name, x, width: Number(share) * unit };
    x += room.width;
    return room;
  });
  return rooms.filter(({ name }) => name !== '-');
}

export interface Spot {
  x: number;
  y: number;
}

/** Part of the floor for each direction in the names of check points, as shares of its width and height. */
const zones: [side: string, left: number, top: number, right: number, bottom: number][] = [
  ['东侧', 0.65, 0, 1, 1],
  ['西侧', 0, 0, 0.35, 1],
  ['南侧', 0.15, 0.6, 0.85, 1],
  ['北侧', 0.15, 0, 0.85, 0.4],
  ['中部', 0.3, 0.2, 0.7, 0.8],
];
const distanceApart = 110;

/** Finds a position for each check point, in a room that matches its name or else in a corridor. */
export function placeOn(layout: FloorLayout, names: string[]): Spot[] {
  const free = [...layout.rooms, ...layout.corridors].flatMap(spotsIn);
  return names.map((name, index) => {
    const { x, y } = aim(layout, name, index);
    const distance = (spot: Spot) => (spot.x - x) ** 2 + (spot.y - y) ** 2;
    const inRooms = free.filter((spot) => name.endsWith(spot.room));
    const choices = inRooms.length ? inRooms : free.filter(({ room }) => room === hall);
    const nearest = (choices.length ? choices : free).reduce((best, spot) => (distance(spot) < distance(best) ? spot : best));
    free.splice(free.indexOf(nearest), 1);
    return { x: nearest.x, y: nearest.y };
  });
}

/** Distributes positions evenly over the part of the floor that the name mentions. */
function aim({ width, height }: FloorLayout, name: string, index: number): Spot {
  const [, left, top, right, bottom] = zones.find(([side]) => name.includes(side)) ?? ['', 0, 0, 1, 1];
  const across = (index * 0.6180339887) % 1;
  const down = (index * 0.7548776662) % 1;
  return { x: width * (left + (right - left) * across), y: height * (top + (bottom - top) * down) };
}

/** Positions in a room. The wall across from the door is left free for the room's name. */
function spotsIn({ name: room, x, y, width, height, door }: Space): (Spot & { room: string })[] {
  const named = door ? 110 : 0;
  const top = door === 'bottom' ? y + named : y;
  const columns = Math.max(1, Math.floor((width - 40) / distanceApart));
  const rows = Math.max(1, Math.floor((height - named - 20) / distanceApart));
  return Array.from({ length: columns * rows }, (_, index) => ({
    room,
    x: Math.round(x + (width / columns) * ((index % columns) + 0.5)),
    y: Math.round(top + ((height - named) / rows) * (Math.floor(index / columns) + 0.5)),
  }));
}

/** On the canvas in CSS pixels, in the scene in those of the screen, on the picture in its own. */
export interface Spot {
  x: number;
  y: number;
}

export interface Size {
  width: number;
  height: number;
}

/** In the scene. */
export const iconSize = 30;
const cardHeight = 230;
const smallestScale = 0.5;
const largestScale = 4;

const between = (value: number, one: number, other: number) =>
  Math.min(Math.max(value, Math.min(one, other)), Math.max(one, other));
const toHundredths = (value: number) => Math.round(value * 100) / 100;

export const distanceOf = (one: Spot, other: Spot) => Math.hypot(one.x - other.x, one.y - other.y);

/** A picture's size that would hold the spots, where there is no picture. */
export function extentOf(spots: Spot[]): Size {
  const margin = 1.05;
  return {
    width: Math.max(1, ...spots.map(({ x }) => x)) * margin,
    height: Math.max(1, ...spots.map(({ y }) => y)) * margin,
  };
}

/** The corners of a line as the backend stores it; none where the text is no such line. */
export function readLine(text = ''): Spot[] {
  try {
    const corners = JSON.parse(text || '[]') as Partial<Spot>[];
    return corners.every(({ x, y }) => Number.isFinite(x) && Number.isFinite(y)) ? (corners as Spot[]) : [];
  } catch {
    return [];
  }
}

/**
 * Where things lie. The picture is turned a quarter to the right and as wide as the canvas is high; its top edge lies along
 * the right edge of the scene. The fingers move and scale the scene on the canvas.
 */
export class PlanView {
  /** CSS pixels to a unit of the scene. */
  scale: number;
  /** Of the scene on the canvas. */
  readonly offset: Spot = { x: 0, y: 0 };
  /** Pixels of the picture to a unit of the scene. */
  imgScale = 1;
  private readonly scene: Size;
  private picture: Size = { width: 0, height: 0 };
  private pinchRatio = 1;
  private grasped: Spot = this.offset;
  private offsetThen: Spot = this.offset;

  constructor(
    private readonly canvas: Size,
    density: number,
  ) {
    this.scale = 1 / density;
    this.scene = { width: canvas.width * density, height: canvas.height * density };
  }

  fit(picture: Size): void {
    this.picture = picture;
    this.imgScale = picture.width / this.scene.height;
    this.move(this.offset);
  }

  /** From the picture into the scene. */
  place({ x, y }: Spot): Spot {
    return { x: this.scene.width - y / this.imgScale, y: x / this.imgScale };
  }

  /** From the picture onto the canvas. */
  project(spot: Spot): Spot {
    const { x, y } = this.place(spot);
    return { x: this.offset.x + x * this.scale, y: this.offset.y + y * this.scale };
  }

  /** Whether the picture lies there on the canvas. */
  isOnPicture({ x, y }: Spot): boolean {
    const start = this.project({ x: 0, y: 0 });
    const end = this.project({ x: this.picture.width, y: this.picture.height });
    return x <= start.x && x >= end.x && y >= start.y && y <= end.y;
  }

  /** Where a card begins that shall not hide the point: below it, or above where that is too low. */
  cardTop(point: Spot): number {
    const { y } = this.project(point);
    const gap = (iconSize / 2) * this.scale;
    const below = y + gap;
    return below + cardHeight < this.canvas.height ? Math.max(0, below) : Math.max(0, y - gap - cardHeight);
  }

  startDrag(finger: Spot): void {
    this.grasped = finger;
    this.offsetThen = { ...this.offset };
  }

  drag({ x, y }: Spot): void {
    this.move({ x: this.offsetThen.x + x - this.grasped.x, y: this.offsetThen.y + y - this.grasped.y });
  }

  startPinch(one: Spot, other: Spot): void {
    this.pinchRatio = this.scale / distanceOf(one, other);
    this.grasped = { x: (one.x + other.x) / 2, y: (one.y + other.y) / 2 };
  }

  /** Keeps in its place what lay between the fingers at the start. */
  pinch(one: Spot, other: Spot): void {
    const wanted = this.pinchRatio * distanceOf(one, other);
    if (!(wanted > smallestScale && wanted < largestScale)) return;
    const scale = toHundredths(wanted);
    const growth = scale / this.scale;
    this.scale = scale;
    this.move({
      x: this.grasped.x - (this.grasped.x - this.offset.x) * growth,
      y: this.grasped.y - (this.grasped.y - this.offset.y) * growth,
    });
  }

  /** Bares no background beside the scene, and lets all of a picture be seen that is higher than the scene is wide. */
  private move({ x, y }: Spot): void {
    const overhang = Math.max(0, this.picture.height / this.imgScale - this.scene.width);
    this.offset.x = between(x, this.canvas.width - this.scene.width * this.scale, overhang * this.scale);
    this.offset.y = between(y, this.canvas.height - this.scene.height * this.scale, 0);
  }
}

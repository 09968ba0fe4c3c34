/** On the canvas in CSS pixels, in the scene in those of the screen, on the picture in its own. */
export interface Spot {
  x: number;
  y: number;
}

export interface Size {
  width: number;
  height: number;
}

/** The side of a device's icon, in pixels of the floor's picture. */
export const iconSize = 30;
/** The height of a card with long names, in pixels of the screen. */
const cardHeight = 290;
const largestScale = 4;

/** The nearest value that the limits allow, or their middle where they have crossed. */
const between = (value: number, low: number, high: number) =>
  low > high ? (low + high) / 2 : Math.min(Math.max(value, low), high);
const toHundredths = (value: number) => Math.round(value * 100) / 100;

/** The edge of a card that lies at a point, in pixels from that edge of the canvas. */
export type CardPlace = { top: number; bottom?: undefined } | { bottom: number; top?: undefined };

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
  private picture?: Size;
  /** Shows the whole picture. */
  private smallestScale: number;
  private pinchRatio = 1;
  private grasped: Spot = this.offset;
  private offsetThen: Spot = this.offset;

  constructor(
    private readonly canvas: Size,
    density: number,
  ) {
    this.scale = this.smallestScale = 1 / density;
    this.scene = { width: canvas.width * density, height: canvas.height * density };
  }

  /** Shows a picture whole. One of the same size takes the place of the former, as the fingers left that. */
  fit(picture: Size): void {
    if (picture.width === this.picture?.width && picture.height === this.picture.height) return;
    this.picture = picture;
    this.imgScale = picture.width / this.scene.height;
    this.smallestScale = this.canvas.width / (this.scene.width + this.overhang);
    this.scale = this.smallestScale;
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

  /** Where a card lies that shall not hide the point: below it, or above where that is too low. */
  cardPlace(point: Spot): CardPlace {
    const { y } = this.project(point);
    const gap = (iconSize / 2) * this.scale;
    return y + gap + cardHeight < this.canvas.height
      ? { top: Math.max(0, y + gap) }
      : { bottom: Math.max(0, this.canvas.height - y + gap) };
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
    if (!(wanted < largestScale)) return;
    const scale = Math.max(toHundredths(wanted), this.smallestScale);
    const growth = scale / this.scale;
    this.scale = scale;
    this.move({
      x: this.grasped.x - (this.grasped.x - this.offset.x) * growth,
      y: this.grasped.y - (this.grasped.y - this.offset.y) * growth,
    });
  }

  /** How much higher the picture is than the scene is wide. */
  private get overhang(): number {
    return Math.max(0, (this.picture?.height ?? 0) / this.imgScale - this.scene.width);
  }

  /** Bares no background beside what is larger than the canvas, and keeps in the middle what is smaller. */
  private move({ x, y }: Spot): void {
    const { canvas, scene, scale } = this;
    this.offset.x = between(x, canvas.width - scene.width * scale, this.overhang * scale);
    this.offset.y = between(y, canvas.height - scene.height * scale, 0);
  }
}

/** A position on the canvas (in CSS pixels), in the scene (in device pixels) or on the picture (in its own pixels). */
export interface Spot {
  x: number;
  y: number;
}

export interface Size {
  width: number;
  height: number;
}

/** Width and height of a device icon, in units of the scene. */
export const iconSize = 30;
/** Height of a card with long names, in CSS pixels. */
const cardHeight = 290;
const largestScale = 4;

/** Limits a value to a range. If `low` is greater than `high`, returns the value halfway between them. */
const clamp = (value: number, low: number, high: number) =>
  low > high ? (low + high) / 2 : Math.min(Math.max(value, low), high);
const toHundredths = (value: number) => Math.round(value * 100) / 100;

/** Distance of a card from the top or the bottom of the canvas, in pixels. */
export type CardPlace = { top: number; bottom?: undefined } | { bottom: number; top?: undefined };

export const distanceOf = (one: Spot, other: Spot) => Math.hypot(one.x - other.x, one.y - other.y);

/** Returns the size of an area that contains all positions, for floors without a picture. */
export function extentOf(spots: Spot[]): Size {
  const margin = 1.05;
  return {
    width: Math.max(1, ...spots.map(({ x }) => x)) * margin,
    height: Math.max(1, ...spots.map(({ y }) => y)) * margin,
  };
}

/** Parses the corners of a line as stored by the backend. Returns [] if the text is invalid. */
export function readLine(text = ''): Spot[] {
  try {
    const corners = JSON.parse(text || '[]') as Partial<Spot>[];
    return corners.every(({ x, y }) => Number.isFinite(x) && Number.isFinite(y)) ? (corners as Spot[]) : [];
  } catch {
    return [];
  }
}

/**
 * Calculates positions on a floor plan. The picture lies in a scene, rotated by 90° clockwise and as wide as the canvas is high.
 * Gestures move and scale the scene on the canvas.
 */
export class PlanView {
  /** CSS pixels per unit of the scene. */
  scale: number;
  /** Position of the scene on the canvas. */
  readonly offset: Spot = { x: 0, y: 0 };
  /** Pixels of the picture per unit of the scene. */
  imgScale = 1;
  private readonly scene: Size;
  private picture?: Size;
  /** The scale at which the whole picture is visible. */
  private smallestScale: number;
  private pinchRatio = 1;
  private gestureStart: Spot = this.offset;
  private offsetAtStart: Spot = this.offset;

  constructor(
    private readonly canvas: Size,
    density: number,
  ) {
    this.scale = this.smallestScale = 1 / density;
    this.scene = { width: canvas.width * density, height: canvas.height * density };
  }

  /** Shows the whole picture. If it has the same size as the previous one, the position and scale stay. */
  fit(picture: Size): void {
    if (picture.width === this.picture?.width && picture.height === this.picture.height) return;
    this.picture = picture;
    this.imgScale = picture.width / this.scene.height;
    this.smallestScale = this.canvas.width / (this.scene.width + this.overhang);
    this.scale = this.smallestScale;
    this.move(this.offset);
  }

  /** Converts a position on the picture to a position in the scene. */
  toScene({ x, y }: Spot): Spot {
    return { x: this.scene.width - y / this.imgScale, y: x / this.imgScale };
  }

  /** Converts a position on the picture to a position on the canvas. */
  toCanvas(spot: Spot): Spot {
    const { x, y } = this.toScene(spot);
    return { x: this.offset.x + x * this.scale, y: this.offset.y + y * this.scale };
  }

  /** Places a card below a point, or above it if there is not enough room below. */
  cardPlace(point: Spot): CardPlace {
    const { y } = this.toCanvas(point);
    const gap = (iconSize / 2) * this.scale;
    return y + gap + cardHeight < this.canvas.height
      ? { top: Math.max(0, y + gap) }
      : { bottom: Math.max(0, this.canvas.height - y + gap) };
  }

  startDrag(finger: Spot): void {
    this.gestureStart = finger;
    this.offsetAtStart = { ...this.offset };
  }

  drag({ x, y }: Spot): void {
    this.move({ x: this.offsetAtStart.x + x - this.gestureStart.x, y: this.offsetAtStart.y + y - this.gestureStart.y });
  }

  startPinch(one: Spot, other: Spot): void {
    this.pinchRatio = this.scale / distanceOf(one, other);
    this.gestureStart = { x: (one.x + other.x) / 2, y: (one.y + other.y) / 2 };
  }

  /** Zooms the floor. The point between the fingers keeps its position. */
  pinch(one: Spot, other: Spot): void {
    const wanted = this.pinchRatio * distanceOf(one, other);
    if (!(wanted < largestScale)) return;
    const scale = Math.max(toHundredths(wanted), this.smallestScale);
    const growth = scale / this.scale;
    this.scale = scale;
    this.move({
      x: this.gestureStart.x - (this.gestureStart.x - this.offset.x) * growth,
      y: this.gestureStart.y - (this.gestureStart.y - this.offset.y) * growth,
    });
  }

  /** How much the height of the picture exceeds the width of the scene. */
  private get overhang(): number {
    return Math.max(0, (this.picture?.height ?? 0) / this.imgScale - this.scene.width);
  }

  /**
   * Moves the scene, but never so far that the background becomes visible. Centres the scene if it is smaller than the canvas.
   */
  private move({ x, y }: Spot): void {
    const { canvas, scene, scale } = this;
    this.offset.x = clamp(x, canvas.width - scene.width * scale, this.overhang * scale);
    this.offset.y = clamp(y, canvas.height - scene.height * scale, 0);
  }
}

import { CircleMarker, type LatLngExpression, type Point } from 'leaflet/dist/leaflet-src.esm.js';

/** What the library tells its own marks and no one else. */
interface Drawing {
  _renderer: { _drawing: boolean; _ctx: CanvasRenderingContext2D };
  _point: Point;
  _empty(): boolean;
}

const size = 30;
/** As a finger needs it. */
const reach = 20;
/** Marks that are nearer to each other can't be told apart by a finger. */
const apart = 10;

/** Drawn once in the size in which it is shown: drawing it anew for each of hundreds of marks takes too long. */
export async function loadPicture(address: string): Promise<HTMLCanvasElement> {
  const image = new Image();
  image.src = address;
  await image.decode();
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = 2 * size * devicePixelRatio;
  canvas.getContext('2d')!.drawImage(image, 0, 0, canvas.width, canvas.height);
  return canvas;
}

/** A picture whose lower end stands on a place. All are drawn on one canvas, which moves as one with the map. */
export class PictureMark extends CircleMarker {
  private isLarge = false;

  constructor(
    place: LatLngExpression,
    private readonly picture: HTMLCanvasElement,
  ) {
    super(place, { radius: 2 * size, bubblingMouseEvents: false });
  }

  /** Stands out from those around it. */
  stress(isLarge: boolean): void {
    if (this.isLarge === isLarge) return;
    this.isLarge = isLarge;
    this.redraw();
  }

  /** How far a finger is from the middle of the picture. */
  distanceTo({ x, y }: Point): number {
    const { _point } = this as unknown as Drawing;
    return Math.hypot(x - _point.x, y - _point.y + size / 2);
  }

  standsWith(other: PictureMark): boolean {
    return (this as unknown as Drawing)._point.distanceTo((other as unknown as Drawing)._point) < apart;
  }

  /** Called by the library. */
  _updatePath(): void {
    const { _renderer, _point } = this as unknown as Drawing;
    if (!_renderer._drawing || (this as unknown as Drawing)._empty()) return;
    const width = this.isLarge ? 1.5 * size : size;
    _renderer._ctx.drawImage(this.picture, _point.x - width / 2, _point.y - width, width, width);
  }

  /** Called by the library: whether a tap there means this mark. */
  _containsPoint({ x, y }: Point): boolean {
    const { _point } = this as unknown as Drawing;
    return Math.abs(x - _point.x) < reach && Math.abs(y - _point.y + size / 2) < reach;
  }
}

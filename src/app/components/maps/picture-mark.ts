import { CircleMarker, type LatLngExpression, type Point } from 'leaflet/dist/leaflet-src.esm.js';

/** Private members of Leaflet that a custom marker needs. */
interface Drawing {
  _renderer: { _drawing: boolean; _ctx: CanvasRenderingContext2D };
  _point: Point;
  _empty(): boolean;
}

const size = 30;
/** Maximum distance between a tap and the marker, in pixels. */
const reach = 20;
/** Markers closer than this are too close to tap one of them, in pixels. */
const apart = 10;

/** Loads a picture into a canvas of its final size, because scaling it for each of hundreds of markers is slow. */
export async function loadPicture(url: string): Promise<HTMLCanvasElement> {
  const image = new Image();
  image.src = url;
  await image.decode();
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = 2 * size * devicePixelRatio;
  canvas.getContext('2d')!.drawImage(image, 0, 0, canvas.width, canvas.height);
  return canvas;
}

/** Marker with a picture whose lower edge is at `place`. All markers share one canvas, so that the map moves smoothly. */
export class PictureMark extends CircleMarker {
  private isLarge = false;

  constructor(
    place: LatLngExpression,
    private readonly picture: HTMLCanvasElement,
  ) {
    super(place, { radius: 2 * size, bubblingMouseEvents: false });
  }

  setLarge(isLarge: boolean): void {
    if (this.isLarge === isLarge) return;
    this.isLarge = isLarge;
    this.redraw();
  }

  /** Distance from a point on the screen to the centre of the picture. */
  distanceTo({ x, y }: Point): number {
    const { _point } = this as unknown as Drawing;
    return Math.hypot(x - _point.x, y - _point.y + size / 2);
  }

  isNear(other: PictureMark): boolean {
    return (this as unknown as Drawing)._point.distanceTo((other as unknown as Drawing)._point) < apart;
  }

  /** Called by Leaflet to draw the marker. */
  _updatePath(): void {
    const { _renderer, _point } = this as unknown as Drawing;
    if (!_renderer._drawing || (this as unknown as Drawing)._empty()) return;
    const width = this.isLarge ? 1.5 * size : size;
    _renderer._ctx.drawImage(this.picture, _point.x - width / 2, _point.y - width, width, width);
  }

  /** Called by Leaflet to find the marker at the point of a tap. */
  _containsPoint({ x, y }: Point): boolean {
    const { _point } = this as unknown as Drawing;
    return Math.abs(x - _point.x) < reach && Math.abs(y - _point.y + size / 2) < reach;
  }
}

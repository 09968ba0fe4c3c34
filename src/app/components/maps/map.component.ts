import {
  Component,
  DestroyRef,
  ElementRef,
  EventEmitter,
  Input,
  NgModule,
  NgZone,
  OnChanges,
  Output,
  SimpleChanges,
  ViewEncapsulation,
  inject,
} from '@angular/core';
import {
  FitBoundsOptions,
  Point,
  canvas,
  map as createMap,
  divIcon,
  latLngBounds,
  layerGroup,
  marker,
  tileLayer,
} from 'leaflet/dist/leaflet-src.esm.js';
import { MapPoint, fromMap, toMap } from '@app/services/coordinates';
import { environment } from '../../../environments/environment';
import { PictureMark, loadPicture } from './picture-mark';

/** A marker on the map, shown as a picture. */
export interface MapMark {
  point: MapPoint;
  picture: string;
}

const place = (point: MapPoint) => fromMap(point, environment.mapSystem);
const usualZoom = 15;
/** Highest zoom level for which the server has tiles. Above it, they are enlarged. */
const finestTiles = 18;

/** A street map that fills its parent element. */
@Component({
  selector: 'app-street-map',
  template: '',
  styleUrl: 'map.component.scss',
  encapsulation: ViewEncapsulation.None,
  standalone: false,
})
export class MapComponent<M extends MapMark = MapMark> implements OnChanges {
  /** Later markers are drawn on top of earlier ones. */
  @Input() marks: readonly M[] = [];
  /** The selected marker, which is enlarged. */
  @Input() chosen?: M;
  /** Position of the user. */
  @Input() here?: MapPoint;
  /** Position that the user has marked. */
  @Input() pin?: MapPoint;
  /** Emits the marker nearest to the tap, together with all markers at the same position; the topmost comes first. */
  @Output() readonly markTap = new EventEmitter<M[]>();
  /** Emits the position of a tap that hits no marker. */
  @Output() readonly placeTap = new EventEmitter<MapPoint>();
  isTouched = false;
  private isShown = false;

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly zone = inject(NgZone);
  private readonly map = this.zone.runOutsideAngular(() =>
    // `tapHold: false` turns off long presses, and `zoomSnap: 0` keeps the exact zoom level after a pinch.
    createMap(this.host, {
      zoomControl: false,
      tapHold: false,
      zoomSnap: 0,
      minZoom: 4,
      maxZoom: 20,
      renderer: canvas({ padding: 0.1 }),
    }),
  );
  private readonly pictures = new Map<string, Promise<HTMLCanvasElement>>();
  private drawn = new Map<M, PictureMark>();
  private readonly markLayer = layerGroup().addTo(this.map);
  private readonly placeLayer = layerGroup().addTo(this.map);

  constructor() {
    this.map.attributionControl.setPrefix(false);
    const tiles = { attribution: environment.mapCredit, maxNativeZoom: finestTiles, maxZoom: 20, updateWhenZooming: false };
    this.zone.runOutsideAngular(() => tileLayer(environment.mapTiles, tiles).addTo(this.map));
    this.map.on('click', ({ latlng }) => this.zone.run(() => this.placeTap.emit(toMap(latlng, environment.mapSystem))));
    const sizes = new ResizeObserver(() => this.host.clientWidth && this.map.invalidateSize({ animate: false }));
    const touched = () => (this.isTouched = true);
    this.zone.runOutsideAngular(() => {
      sizes.observe(this.host);
      this.host.addEventListener('pointerdown', touched);
    });
    inject(DestroyRef).onDestroy(() => {
      sizes.disconnect();
      this.map.remove();
    });
  }

  /** Whether the app may still move the map, because the user has not touched it yet. */
  get isFree(): boolean {
    return !this.isTouched || !this.isShown;
  }

  ngOnChanges({ marks, chosen, here, pin }: SimpleChanges): void {
    this.zone.runOutsideAngular(() => {
      if (marks) void this.drawMarks();
      if (chosen) this.highlightChosen();
      if (here || pin) this.drawPlaces();
    });
  }

  show(point: MapPoint): void {
    this.isShown = true;
    this.map.setView(place(point), usualZoom, { animate: false });
  }

  /** Zooms and moves the map so that all points are visible. */
  showAll(points: readonly MapPoint[]): void {
    this.isShown = true;
    const edges: FitBoundsOptions = { paddingTopLeft: [90, 90], paddingBottomRight: [30, 30] };
    this.map.fitBounds(latLngBounds(points.map(place)), { ...edges, maxZoom: 17, animate: false });
  }

  /** Whether a point is visible and not too close to the edge of the map. */
  isInView(point: MapPoint): boolean {
    return this.map.getBounds().pad(-0.1).contains(place(point));
  }

  panTo(point: MapPoint): void {
    this.map.panTo(place(point));
  }

  /**
   * Moves the map only if the point is covered by the elements at the top or bottom edge. `top` and `bottom` are their heights.
   */
  uncover(point: MapPoint, top: number, bottom: number): void {
    this.map.panInside(place(point), { paddingTopLeft: [90, top], paddingBottomRight: [40, bottom] });
  }

  private async drawMarks(): Promise<void> {
    const { marks } = this;
    const pictures = await Promise.all(marks.map(({ picture }) => this.pictureAt(picture)));
    if (marks !== this.marks) return;
    this.markLayer.clearLayers();
    this.drawn = new Map(marks.map((mark, index) => [mark, new PictureMark(place(mark.point), pictures[index])]));
    for (const shown of this.drawn.values()) {
      shown.on('click', ({ layerPoint }) => this.zone.run(() => this.markTap.emit(this.marksAt(layerPoint))));
      this.markLayer.addLayer(shown);
    }
    this.highlightChosen();
  }

  private marksAt(finger: Point): M[] {
    const shown = [...this.drawn.values()];
    const nearest = shown.reduce((near, other) => (other.distanceTo(finger) < near.distanceTo(finger) ? other : near));
    return [...this.drawn].flatMap(([mark, other]) => (other.isNear(nearest) ? mark : [])).reverse();
  }

  private pictureAt(url: string): Promise<HTMLCanvasElement> {
    const known = this.pictures.get(url) ?? loadPicture(url);
    this.pictures.set(url, known);
    return known;
  }

  private highlightChosen(): void {
    const { drawn, chosen } = this;
    for (const [mark, shown] of drawn) {
      shown.setLarge(mark === chosen);
      // Moves all markers to the front one after the other, which restores their order. The selected one comes last.
      shown.bringToFront();
    }
    if (chosen) drawn.get(chosen)?.bringToFront();
  }

  private drawPlaces(): void {
    this.placeLayer.clearLayers();
    const draw = (point: MapPoint | undefined, className: string) =>
      point &&
      marker(place(point), { icon: divIcon({ className, iconSize: [0, 0] }), interactive: false, keyboard: false }).addTo(
        this.placeLayer,
      );
    draw(this.here, 'map-here');
    draw(this.pin, 'map-pin');
  }
}

@NgModule({ declarations: [MapComponent], exports: [MapComponent] })
export class MapModule {}

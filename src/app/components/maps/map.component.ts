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

/** Something that stands on the map under a picture. */
export interface MapMark {
  point: MapPoint;
  picture: string;
}

const place = (point: MapPoint) => fromMap(point, environment.mapSystem);
const usualZoom = 15;
/** Tiles are drawn larger above this. */
const finestTiles = 18;

/** A street map that fills its host. It works on without its tiles. */
@Component({
  selector: 'app-street-map',
  template: '',
  styleUrl: 'map.component.scss',
  encapsulation: ViewEncapsulation.None,
  standalone: false,
})
export class MapComponent<M extends MapMark = MapMark> implements OnChanges {
  /** The last ones stand in front. */
  @Input() marks: readonly M[] = [];
  /** One of the marks. */
  @Input() chosen?: M;
  /** Where the user is. */
  @Input() here?: MapPoint;
  /** A place that the user marked. */
  @Input() pin?: MapPoint;
  /** The mark nearest to the finger, with all that stand in the same place: the foremost first. */
  @Output() readonly markTap = new EventEmitter<M[]>();
  /** Beside all marks. */
  @Output() readonly placeTap = new EventEmitter<MapPoint>();
  /** The user has begun to use the map. */
  isTouched = false;
  private isShown = false;

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly zone = inject(NgZone);
  private readonly map = this.zone.runOutsideAngular(() =>
    // A finger that rests is no second button, and the scale stays where two fingers leave it.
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

  /** It may still be decided for the user what the map shows. */
  get isFree(): boolean {
    return !this.isTouched || !this.isShown;
  }

  ngOnChanges({ marks, chosen, here, pin }: SimpleChanges): void {
    this.zone.runOutsideAngular(() => {
      if (marks) void this.drawMarks();
      if (chosen) this.stressChosen();
      if (here || pin) this.drawPlaces();
    });
  }

  show(point: MapPoint): void {
    this.isShown = true;
    this.map.setView(place(point), usualZoom, { animate: false });
  }

  /** Shows all of some places, none of them nearer than usual. */
  showAll(points: readonly MapPoint[]): void {
    this.isShown = true;
    const edges: FitBoundsOptions = { paddingTopLeft: [90, 90], paddingBottomRight: [30, 30] };
    this.map.fitBounds(latLngBounds(points.map(place)), { ...edges, maxZoom: 17, animate: false });
  }

  /** Whether a place is shown, and not at the very edge of the map. */
  isInView(point: MapPoint): boolean {
    return this.map.getBounds().pad(-0.1).contains(place(point));
  }

  panTo(point: MapPoint): void {
    this.map.panTo(place(point));
  }

  /** Moves the map only if the place is covered by what lies over the map's edges. */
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
    this.stressChosen();
  }

  private marksAt(finger: Point): M[] {
    const shown = [...this.drawn.values()];
    const nearest = shown.reduce((near, other) => (other.distanceTo(finger) < near.distanceTo(finger) ? other : near));
    return [...this.drawn].flatMap(([mark, other]) => (other.standsWith(nearest) ? mark : [])).reverse();
  }

  private pictureAt(address: string): Promise<HTMLCanvasElement> {
    const known = this.pictures.get(address) ?? loadPicture(address);
    this.pictures.set(address, known);
    return known;
  }

  private stressChosen(): void {
    const { drawn, chosen } = this;
    for (const [mark, shown] of drawn) {
      shown.stress(mark === chosen);
      // The one that stood out before goes back to its place among the others.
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

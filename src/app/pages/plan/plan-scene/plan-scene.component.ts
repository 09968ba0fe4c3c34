import { AfterViewInit, Component, ElementRef, NgModule, NgZone, OnDestroy, inject, output } from '@angular/core';
import { Application, Container, Graphics, Sprite, Texture } from 'pixi.js';
import 'pixi.js/graphics';
import 'pixi.js/unsafe-eval';
import { hasGraphicsChip } from '@app/platform/graphics';
import { PlanFloor, PlanPoint } from '@app/services/plan.service';
import { FloorPictures, Picture, load } from './floor-pictures';
import { CardPlace, PlanView, Spot, distanceOf, extentOf, iconSize, readLine } from './plan-view';

/** Tolerance in pixels: how far a tap may miss a small icon, and how far the finger may move during a tap. */
const tolerance = 10;
const tints: Record<number, string> = { 1: '#FC5205', 2: '#1C8B3C' };
const uninspected = '#065DFB';
const spotOf = ({ axisX = 0, axisY = 0 }: PlanPoint): Spot => ({ x: axisX, y: axisY });

/**
 * Canvas that shows a floor with its check points, and can be dragged and zoomed. It has the class "moving" during the gesture.
 */
@Component({
  selector: 'app-plan-scene',
  template: '<ng-content />',
  styles: ':host { display: block; position: relative; height: 100%; overflow: hidden; touch-action: none; }',
  host: { id: 'canvas' },
  standalone: false,
})
export class PlanSceneComponent implements AfterViewInit, OnDestroy {
  /** Emits the tapped check point, or undefined if there is none at this position. */
  readonly tapped = output<PlanPoint | undefined>();
  /** Emits at the end of a drag or zoom gesture. */
  readonly moved = output<void>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly zone = inject(NgZone);
  private readonly app = new Application();
  private readonly pictures = new FloorPictures();
  private readonly resizes = new ResizeObserver(() => this.fitCanvas());
  private readonly hasGpu = hasGraphicsChip();
  private ready!: Promise<void>;
  private view?: PlanView;
  private icon = Texture.EMPTY;
  private picture?: Picture;
  private plan = new Container();
  private snapshot?: Sprite;
  private devices: PlanPoint[] = [];
  private floor: Partial<PlanFloor> = {};
  /** Positions of the fingers by pointer id, in the order in which they touched the screen. */
  private readonly fingers = new Map<number, Spot>();
  private gesture?: 'drag' | 'pinch';
  /** Where the finger touched the screen, as long as the gesture can still be a tap. */
  private tap?: Spot;
  private frame = 0;

  /** Runs outside the zone, because the renderer's timer would trigger change detection. */
  ngAfterViewInit(): void {
    this.ready = this.zone.runOutsideAngular(() => this.init());
  }

  ngOnDestroy(): void {
    void this.ready.then(() => {
      this.resizes.disconnect();
      cancelAnimationFrame(this.frame);
      this.snapshot?.texture.destroy(true);
      this.app.destroy({ removeView: true, releaseGlobalResources: true }, { children: true });
      this.icon.destroy(true);
      this.pictures.clear();
    });
  }

  /** Rejects if the picture can't be loaded. */
  loadPicture(address: string): Promise<Picture> {
    return this.pictures.get(address);
  }

  /** Shows the picture of another floor. `showAllDevice` adds the check points. */
  setBg(picture?: Picture): void {
    this.picture = picture;
    this.devices = [];
    if (this.view) this.openView();
  }

  showAllDevice(devices: PlanPoint[], floor: Partial<PlanFloor> = {}): void {
    this.devices = devices;
    this.floor = floor;
    this.layOut();
  }

  cardPlace(point: PlanPoint): CardPlace | undefined {
    return this.view?.cardPlace(spotOf(point));
  }

  private async init(): Promise<void> {
    await this.app.init({
      background: '#F3EBD9',
      antialias: true,
      autoDensity: true,
      resolution: devicePixelRatio,
      autoStart: false,
      preference: this.hasGpu ? ['webgl', 'canvas'] : 'canvas',
      skipExtensionImports: true,
    });
    this.icon = (await load('assets/img/plan/device.svg')).texture;
    this.host.append(this.app.canvas);
    // The phone may discard the canvas content while another app is active.
    this.app.canvas.addEventListener('webglcontextrestored', () => this.draw());
    this.zoomAndDragEvent();
    this.fitCanvas();
    this.resizes.observe(this.host);
  }

  private fitCanvas(): void {
    const { clientWidth: width, clientHeight: height } = this.host;
    const { screen } = this.app;
    // The width is 0 while another screen covers this one.
    if (!width || (this.view && width === screen.width && height === screen.height)) return;
    this.app.renderer.resize(width, height);
    this.openView();
  }

  private openView(): void {
    const { width, height } = this.app.screen;
    this.view = new PlanView({ width, height }, devicePixelRatio);
    this.gesture = undefined;
    this.layOut();
  }

  private layOut(): void {
    if (!this.view) return;
    this.view.fit(this.picture ?? extentOf(this.devices.map(spotOf)));
    this.snapshot?.texture.destroy(true);
    const { stage } = this.app;
    for (const layer of stage.removeChildren()) layer.destroy({ children: true });
    this.plan = stage.addChild(new Container());
    if (this.picture) this.plan.addChild(this.drawPicture(this.picture, this.view));
    this.plan.addChild(this.drawDevices(this.view));
    if (!this.hasGpu) this.snapshot = stage.addChild(this.takeSnapshot(this.plan));
    this.draw();
  }

  private drawPicture({ texture, width }: Picture, view: PlanView): Sprite {
    const sprite = new Sprite({ texture, position: view.toScene({ x: 0, y: 0 }), rotation: Math.PI / 2 });
    sprite.scale.set(width / view.imgScale / texture.width);
    return sprite;
  }

  private drawDevices(view: PlanView): Container {
    const layer = new Container({ isRenderGroup: true });
    for (const device of this.devices) {
      const tint = tints[device.taskCheckPointStatus ?? 0] ?? uninspected;
      const icon = new Sprite({ texture: this.icon, anchor: 0.5, position: view.toScene(spotOf(device)), tint });
      icon.setSize(iconSize);
      layer.addChild(icon);
      const line = readLine(device.points).map((spot) => view.toScene(spot));
      if (line.length > 1) layer.addChild(this.drawLine(line));
    }
    return layer;
  }

  private drawLine([start, ...others]: Spot[]): Graphics {
    const { lineSize, lineColor } = this.floor;
    const line = new Graphics().moveTo(start.x, start.y);
    for (const { x, y } of others) line.lineTo(x, y);
    return line.stroke({ width: Number(lineSize) || 1, color: lineColor || '#FFFFFF', join: 'round' });
  }

  private draw(): void {
    if (this.frame) return;
    this.frame = this.zone.runOutsideAngular(() => requestAnimationFrame(() => this.render()));
  }

  private render(): void {
    this.frame = 0;
    const { scale, offset } = this.view!;
    if (this.snapshot) this.showSnapshot(this.snapshot, !!this.gesture);
    this.app.stage.scale.set(scale);
    this.app.stage.position.copyFrom(offset);
    this.app.render();
  }

  /** Without a GPU, a low-resolution snapshot is shown during gestures, because it can be moved faster. */
  private showSnapshot(snapshot: Sprite, isMoving: boolean): void {
    const { renderer } = this.app;
    const resolution = isMoving ? 1 : devicePixelRatio;
    if (renderer.resolution !== resolution) renderer.resolution = resolution;
    snapshot.visible = isMoving;
    this.plan.visible = !isMoving;
  }

  private takeSnapshot(target: Container): Sprite {
    const { x, y } = target.getLocalBounds();
    return new Sprite({ texture: this.app.renderer.generateTexture({ target, resolution: 1 }), x, y });
  }

  private zoomAndDragEvent(): void {
    const listen = (type: 'pointerdown' | 'pointermove' | 'pointerup' | 'pointercancel', react: (event: PointerEvent) => void) =>
      this.host.addEventListener(type, react);
    listen('pointerdown', (event) => this.startGesture(event));
    listen('pointermove', (event) => this.move(event));
    listen('pointerup', (event) => this.endGesture(event));
    listen('pointercancel', (event) => this.endGesture(event));
  }

  /** Two fingers always zoom the floor. One finger drags it only if it does not touch an element above the floor. */
  private startGesture(event: PointerEvent): void {
    const finger = this.windowToCanvas(event);
    const isOnFloor = event.target === this.app.canvas;
    if (isOnFloor) this.host.setPointerCapture(event.pointerId);
    this.fingers.set(event.pointerId, finger);
    const [first, second] = this.fingers.values();
    this.tap = isOnFloor && !second ? finger : undefined;
    this.gesture = second ? 'pinch' : isOnFloor ? 'drag' : undefined;
    if (second) this.view?.startPinch(first, second);
    else this.view?.startDrag(first);
  }

  private move(event: PointerEvent): void {
    if (!this.view || !this.gesture || !this.fingers.has(event.pointerId)) return;
    const finger = this.windowToCanvas(event);
    this.fingers.set(event.pointerId, finger);
    if (this.tap) {
      if (distanceOf(this.tap, finger) < tolerance) return;
      this.tap = undefined;
      this.view.startDrag(finger);
    }
    this.host.classList.add('moving');
    const [first, second] = this.fingers.values();
    if (this.gesture === 'pinch') this.view.pinch(first, second);
    else this.view.drag(first);
    this.draw();
  }

  /** Ends the gesture, even if another finger still touches the screen. */
  private endGesture({ pointerId, type }: PointerEvent): void {
    if (!this.fingers.delete(pointerId)) return;
    const { tap } = this;
    this.tap = this.gesture = undefined;
    this.host.classList.remove('moving');
    this.draw();
    this.zone.run(() => (tap && type === 'pointerup' ? this.tapped.emit(this.findDevice(tap)) : this.moved.emit()));
  }

  private findDevice(finger: Spot): PlanPoint | undefined {
    const { view } = this;
    if (!view) return undefined;
    const distances = this.devices.map((device) => distanceOf(view.toCanvas(spotOf(device)), finger));
    const nearest = Math.min(...distances);
    return nearest <= Math.max(tolerance, (iconSize / 2) * view.scale) ? this.devices[distances.indexOf(nearest)] : undefined;
  }

  private windowToCanvas({ clientX, clientY }: PointerEvent): Spot {
    const { left, top } = this.host.getBoundingClientRect();
    return { x: clientX - left, y: clientY - top };
  }
}

@NgModule({ declarations: [PlanSceneComponent], exports: [PlanSceneComponent] })
export class PlanSceneModule {}

import { Component, DestroyRef, ViewChild, inject } from '@angular/core';
import { NavController, ViewWillEnter } from '@ionic/angular';
import { Subscription } from 'rxjs';
import { MapComponent, MapMark } from '@app/components/maps/map.component';
import { OwnPlace } from '@app/components/maps/own-place';
import { hydrant } from '@app/kinds/hydrant';
import { MapPoint, fromStored } from '@app/services/coordinates';
import { FireHydrantService, HydrantCheckPoint } from '@app/services/fire-hydrant.service';
import { appReturn } from '@app/services/app-return';
import { isMissing } from '@app/services/request/readers';
import { Stay } from '@app/services/stay';
import { buildParams } from '@app/services/utilities';

interface HydrantMark extends MapMark {
  checkPoint: HydrantCheckPoint;
}

const defaultCentre = { lng: 113.971297, lat: 22.594718 };

const isSound = ({ deviceStatus }: HydrantCheckPoint) => deviceStatus === 1;

function markOf(checkPoint: HydrantCheckPoint): HydrantMark[] {
  const point = fromStored(checkPoint);
  const picture = `assets/svg/hydrant-${isSound(checkPoint) ? 'blue' : 'red'}.svg`;
  return point ? [{ point, picture, checkPoint }] : [];
}

@Component({
  selector: 'app-fire-hydrantn-map',
  templateUrl: 'fire-hydrantn-map.page.html',
  styleUrl: 'fire-hydrantn-map.page.scss',
  host: { class: 'own-swipes' },
  standalone: false,
})
export class FireHydrantnMapPage implements ViewWillEnter {
  /** `count` is undefined while loading. */
  readonly tabList: { text: string; id: number; name: string; count?: number }[] = [
    { text: '故障', id: 2, name: 'fault' },
    { text: '正常', id: 1, name: 'normal' },
    { text: '全部', id: 0, name: 'all' },
  ];
  activeIndex = 0;
  pointQrNo = '';
  marks: HydrantMark[] = [];
  /** Hydrants at the tapped place, or search results that have no place. The user selects one of them. */
  offered: HydrantCheckPoint[] = [];
  /** The hydrant whose card is shown. */
  chosen?: HydrantCheckPoint;
  here?: MapPoint;
  isLocating = false;
  /** Message if hydrants are missing on the map, for example because they have no position. */
  problem = '';
  /** Error message if the hydrants could not be loaded. */
  trouble = '';

  @ViewChild(MapComponent, { static: true }) private readonly map!: MapComponent<HydrantMark>;
  private loading?: Subscription;
  private isOpened = false;
  private readonly stay = new Stay();
  private readonly ownPlace = inject(OwnPlace);
  private readonly fireHydrantService = inject(FireHydrantService);
  private readonly navigation = inject(NavController);

  constructor() {
    inject(DestroyRef).onDestroy(() => this.loading?.unsubscribe());
    appReturn().subscribe(() => this.setMarkerData());
  }

  /** Reloads the hydrants. The map keeps its position when the user returns from another screen. */
  ionViewWillEnter(): void {
    this.setMarkerData();
    if (!this.isOpened) void this.locate();
    this.isOpened = true;
  }

  selectTab(id: number): void {
    this.activeIndex = id;
    this.reloadMarks();
  }

  search(event: Event): void {
    this.pointQrNo = (event.target as HTMLInputElement).value ?? '';
    this.reloadMarks();
  }

  get isLoading(): boolean {
    return this.loading?.closed === false;
  }

  get chosenMark(): HydrantMark | undefined {
    return this.marks.find(({ checkPoint }) => checkPoint === this.chosen);
  }

  offer(marks: readonly { checkPoint: HydrantCheckPoint }[] = []): void {
    this.offered = marks.map(({ checkPoint }) => checkPoint);
    this.choose(this.offered.length === 1 ? this.offered[0] : undefined);
  }

  choose(checkPoint?: HydrantCheckPoint): void {
    this.chosen = checkPoint;
    const { chosenMark } = this;
    if (chosenMark) this.map.uncover(chosenMark.point, 120, 230);
  }

  async locate(isAsked = false): Promise<void> {
    if (this.isLocating) return;
    this.isLocating = true;
    this.here = (await this.ownPlace.find(this.stay)) ?? this.here;
    this.isLocating = false;
    if (!this.here) return;
    if (isAsked) this.map.show(this.here);
    else this.centreMap();
  }

  showList(): void {
    void this.navigation.navigateForward(hydrant.devices.screens.list);
  }

  showDetail({ deviceId }: HydrantCheckPoint): void {
    void this.navigation.navigateForward([hydrant.devices.screens.detail, deviceId]);
  }

  setMarkerData(): void {
    this.loading?.unsubscribe();
    this.problem = this.trouble = '';
    const filter = buildParams({ deviceStatus: this.activeIndex || undefined, pointQrNo: this.pointQrNo });
    this.loading = this.fireHydrantService.findChenckPoint(filter).subscribe((found) => {
      if (!isMissing(found)) return this.showHydrants(found?.checkPointList ?? [], found?.hydrantDeviceNum);
      this.trouble = found.why;
      this.showCounts();
      this.centreMap();
    });
  }

  private reloadMarks(): void {
    this.map.isTouched = true;
    this.marks = [];
    this.offer();
    this.setMarkerData();
  }

  private showCounts(sums?: { failDevice?: number; deviceTotal?: number }): void {
    const { failDevice = 0, deviceTotal } = sums ?? {};
    const counts = sums ? [failDevice, deviceTotal && deviceTotal - failDevice, deviceTotal] : [];
    this.tabList.forEach((tab, index) => (tab.count = counts[index]));
  }

  private showHydrants(checkPoints: HydrantCheckPoint[], sums?: { failDevice?: number; deviceTotal?: number }): void {
    this.showCounts(sums);
    // Faulty hydrants come last, so that their markers are on top.
    this.marks = checkPoints
      .flatMap(markOf)
      .sort((one, other) => Number(isSound(other.checkPoint)) - Number(isSound(one.checkPoint)));
    this.offered = this.offered.flatMap(({ deviceId }) => checkPoints.find((found) => found.deviceId === deviceId) ?? []);
    this.chosen = this.offered.find(({ deviceId }) => deviceId === this.chosen?.deviceId);
    const unplaced = checkPoints.length - this.marks.length;
    if (!checkPoints.length) this.problem = this.pointQrNo ? '没有搜索结果' : '暂无数据';
    else if (!this.marks.length) {
      this.problem = '找到的消火栓没有设置地图位置';
      if (!this.offered.length) this.offer(checkPoints.map((checkPoint) => ({ checkPoint })));
    } else if (unplaced) this.problem = `${unplaced}个消火栓未标注位置`;
    if (this.map.isFree) this.centreMap();
    else if (checkPoints.length === 1 && this.marks.length) this.map.panTo(this.marks[0].point);
  }

  /** Shows the surroundings of the user if they contain a hydrant, otherwise all hydrants. */
  private centreMap(): void {
    if (!this.map.isFree) return;
    const { here } = this;
    const points = this.marks.map(({ point }) => point);
    this.map.show(here ?? defaultCentre);
    if (points.length && !(here && points.some((point) => this.map.isInView(point)))) this.map.showAll(points);
  }
}

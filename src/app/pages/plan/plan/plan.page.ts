import { Component, ViewChild } from '@angular/core';
import { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { EMPTY, Observable, Subscription, catchError, concat, from, of, switchMap, tap } from 'rxjs';
import { connectionError } from '@app/services/request/reasons';
import { PlanFloor, PlanPoint, PlanSelection } from '@app/services/plan.service';
import { Picture } from '@app/pages/plan/plan-scene/floor-pictures';
import { PlanSceneComponent } from '@app/pages/plan/plan-scene/plan-scene.component';
import { CardPlace } from '@app/pages/plan/plan-scene/plan-view';
import { TaskFloorsPage } from '@app/pages/plan/task-floors-page';

/** If a check point has no position on the picture, the backend sends null or 0. */
const hasPlace = ({ axisX, axisY }: PlanPoint) => axisX != null && axisY != null && axisX + axisY > 0;

/** Floor plan with the check points of a patrol. */
@Component({
  selector: 'app-plan',
  templateUrl: 'plan.page.html',
  styleUrl: 'plan.page.scss',
  host: { class: 'own-swipes' },
  standalone: false,
})
export class PlanPage extends TaskFloorsPage implements ViewWillEnter, ViewWillLeave {
  floor: Partial<PlanFloor> = {};
  floorId = 0;
  devices: PlanPoint[] = [];
  /** Number of check points without a position on the picture. */
  unplaced = 0;
  /** The check point whose card is shown. */
  currentDevice: Partial<PlanPoint> = {};
  currentPosition: CardPlace = { top: 300 };
  protected readonly noTasks = '您暂无任务，请联系管理员指派';

  @ViewChild(PlanSceneComponent) private readonly scene!: PlanSceneComponent;
  /** The floor whose picture is shown. */
  private shownFloor?: PlanFloor;
  private drawing?: Subscription;

  ionViewWillEnter(): void {
    this.reload();
  }

  /** Cancels the requests. Otherwise, the dialog to select a patrol could open above another screen. */
  ionViewWillLeave(): void {
    this.load(EMPTY);
    this.drawing?.unsubscribe();
  }

  reload(): void {
    this.load(this.loadTasks());
  }

  changeTask(): void {
    this.drawing?.unsubscribe();
    this.clear();
    this.floor = {};
    this.buildings = [];
    this.updatePlanSelect();
    this.load(this.loadBuildings());
  }

  selectFloor(floor: PlanFloor): void {
    this.menu.closeMenu();
    this.addBg(floor);
    this.updatePlanSelect();
  }

  /** Shows the card of a check point, or closes it if the user taps beside the check points. */
  clickEvent(point: Partial<PlanPoint> = {}): void {
    this.currentDevice = point;
    this.placeCard();
  }

  placeCard(): void {
    const { axisX } = this.currentDevice;
    if (axisX !== undefined) this.currentPosition = this.scene.cardPlace(this.currentDevice as PlanPoint) ?? this.currentPosition;
  }

  goInsDetail(): void {
    const { statusUpdateTime, checkPointId } = this.currentDevice;
    if (statusUpdateTime) void this.navigation.navigateForward(['/patrol-record', this.taskId, checkPointId, 0, 0]);
    else void this.basePageService.toast({ message: '暂无巡查记录' });
  }

  /** Loads the patrols. The selected patrol stays the same when the user returns to the screen. */
  private loadTasks(): Observable<unknown> {
    return this.getTasks().pipe(
      switchMap((tasks) => {
        if (!this.taskId && tasks.length > 1) return this.loadUserSelect();
        this.taskId ??= tasks[0]?.id;
        return this.taskId ? this.loadBuildings() : EMPTY;
      }),
    );
  }

  /**
   * Restores the patrol and the floor that the user viewed last. If there are none, opens the dialog to select a
   * patrol.
   */
  private loadUserSelect(): Observable<unknown> {
    return this.planService.loadUserSelect({ userId: this.commonService.user.id }).pipe(
      catchError(() => of<PlanSelection | undefined>(undefined)),
      switchMap((selection) => {
        const { taskId, appTaskId, appBuildingFloorId = 0 } = selection ?? {};
        if (!taskId) {
          this.selectTask();
          return EMPTY;
        }
        this.taskId = appTaskId;
        this.floorId = appBuildingFloorId;
        return this.loadBuildings();
      }),
    );
  }

  private loadBuildings(): Observable<unknown> {
    return this.getBuildings().pipe(
      switchMap((buildings) => concat(...buildings.map((building) => this.loadFloors(building)))),
      tap({ complete: () => this.chooseFloor() }),
    );
  }

  /** Shows the floor that the user viewed last, also in another patrol, or the one with the most check points left to inspect. */
  private chooseFloor(): void {
    const floors = this.buildings.flatMap((building) => building.floors ?? []);
    const last = floors.find(({ buildingFloorId }) => buildingFloorId === this.floorId);
    // The last floor may be missing because a request has failed.
    if (!last && this.floorId && this.areFloorsLost) return;
    const floor = last ?? floors.sort((one, other) => other.undetectedNum - one.undetectedNum)[0];
    if (floor) this.addBg(floor);
  }

  /** Shows a floor: first its picture, then its check points. If the picture is already shown, only the check points reload. */
  private addBg(floor: PlanFloor): void {
    const { shownFloor } = this;
    const isShown = shownFloor?.buildingFloorId === floor.buildingFloorId && shownFloor.imageUrl === floor.imageUrl;
    this.floor = floor;
    this.floorId = floor.buildingFloorId;
    this.drawing?.unsubscribe();
    this.isLost = false;
    if (!isShown) this.clear();
    this.drawing = (isShown ? of(floor) : this.draw(floor)).pipe(switchMap(() => this.loadPoint(floor))).subscribe();
  }

  private clear(): void {
    this.shownFloor = undefined;
    this.currentDevice = {};
    this.devices = [];
    this.unplaced = 0;
    this.scene.setBg();
  }

  private draw(floor: PlanFloor): Observable<unknown> {
    return from(this.loadPicture(floor)).pipe(
      tap((picture) => {
        this.scene.setBg(picture);
        if (picture || !floor.imageUrl) this.shownFloor = floor;
      }),
    );
  }

  /** Resolves to undefined if the picture can't be loaded. The check points are shown nevertheless. */
  private async loadPicture({ imageUrl }: PlanFloor): Promise<Picture | undefined> {
    try {
      return imageUrl ? await this.scene.loadPicture(imageUrl) : undefined;
    } catch {
      void this.basePageService.toast({ message: connectionError });
      return undefined;
    }
  }

  private loadPoint({ buildingFloorId }: PlanFloor): Observable<unknown> {
    return this.planService.loadPoints(buildingFloorId, this.taskId ?? 0).pipe(
      catchError(() => {
        this.isLost = true;
        return EMPTY;
      }),
      tap((devices) => this.showAllDevice(devices)),
    );
  }

  private showAllDevice(devices: PlanPoint[]): void {
    this.devices = devices;
    this.currentDevice = devices.find(({ id }) => id === this.currentDevice.id) ?? {};
    const placed = devices.filter(hasPlace);
    this.unplaced = devices.length - placed.length;
    this.scene.showAllDevice(placed, this.floor);
  }

  /** Stores the selected patrol and floor in the backend, to restore them on any phone. */
  private updatePlanSelect(): void {
    const { id } = this.commonService.user;
    const { taskId } = this;
    this.planService
      .updateUserProject({ id, appTaskId: taskId, appTaskParentId: taskId, appBuildingFloorId: this.floorId || undefined })
      .subscribe();
  }
}

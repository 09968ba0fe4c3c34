import { Component, ViewChild } from '@angular/core';
import { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { EMPTY, Observable, catchError, concat, defer, from, of, switchMap, tap } from 'rxjs';
import { connectionError } from '@app/services/request/http-error-handler';
import { PlanFloor, PlanPoint, PlanSelection } from '@app/services/plan.service';
import { Picture } from '@app/pages/plan/plan-scene/floor-pictures';
import { PlanSceneComponent, PlanTouch } from '@app/pages/plan/plan-scene/plan-scene.component';
import { TaskFloorsPage } from '@app/pages/plan/task-floors-page';

/** The check points of a patrol on the picture of the floor where they are. */
@Component({ selector: 'app-plan', templateUrl: 'plan.page.html', styleUrl: 'plan.page.scss', standalone: false })
export class PlanPage extends TaskFloorsPage implements ViewWillEnter, ViewWillLeave {
  floor: Partial<PlanFloor> = {};
  floorId = 0;
  devices: PlanPoint[] = [];
  /** The one whose card is shown. */
  currentDevice: Partial<PlanPoint> = {};
  /** Top of the card. */
  currentPosition = '300px';
  protected readonly noTasks = '您暂无任务，请联系管理员指派';

  @ViewChild(PlanSceneComponent) private readonly scene!: PlanSceneComponent;

  ionViewWillEnter(): void {
    this.load(this.loadTasks());
  }

  /** The picker must not open over another screen. */
  ionViewWillLeave(): void {
    this.load(EMPTY);
  }

  changeTask(): void {
    this.currentDevice = {};
    this.updatePlanSelect();
    this.load(this.loadBuildings());
  }

  selectFloor(floor: PlanFloor): void {
    this.currentDevice = {};
    this.floorId = floor.buildingFloorId;
    this.menu.closeMenu();
    this.load(this.addBg(floor));
    this.updatePlanSelect();
  }

  clickEvent({ point, top }: PlanTouch): void {
    this.currentDevice = point ?? {};
    if (top !== undefined) this.currentPosition = `${top}px`;
  }

  goInsDetail(): void {
    const { statusUpdateTime, checkPointId } = this.currentDevice;
    if (statusUpdateTime) void this.navigation.navigateForward(['/patrol-record', this.taskId, checkPointId, 0, 0]);
    else void this.basePageService.toast({ message: '暂无巡查记录' });
  }

  private loadTasks(): Observable<unknown> {
    return this.getTasks().pipe(
      switchMap((tasks) => {
        if (!tasks.length) return EMPTY;
        if (tasks.length > 1) return this.loadUserSelect();
        this.taskId = tasks[0].id;
        return this.loadBuildings();
      }),
    );
  }

  /** Of several patrols the one that the user looked at last, or the one that he picks now. */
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
      switchMap((buildings) =>
        concat(
          ...buildings.map((building) => this.loadFloors(building)),
          defer(() => (this.floorId ? this.findFloorById() : this.findMaximumFloor())),
        ),
      ),
    );
  }

  private get floors(): PlanFloor[] {
    return this.buildings.flatMap(({ floors = [] }) => floors);
  }

  /** Where the task has no such floor, the scene keeps what it shows. */
  private findFloorById(): Observable<unknown> {
    const floor = this.floors.find(({ buildingFloorId }) => buildingFloorId === this.floorId);
    if (floor) return this.addBg(floor);
    this.floor = {};
    return EMPTY;
  }

  /** The floor with the most points left to inspect, the first of several. */
  private findMaximumFloor(): Observable<unknown> {
    const [floor] = this.floors.sort((one, other) => other.undetectedNum - one.undetectedNum);
    if (!floor) return EMPTY;
    this.floorId = floor.buildingFloorId;
    return this.addBg(floor);
  }

  /** The points follow the picture, whose size tells where they go. */
  private addBg(floor: PlanFloor): Observable<unknown> {
    if (floor.buildingFloorId !== this.floor.buildingFloorId) this.showAllDevice([]);
    this.floor = floor;
    this.scene.setBg();
    return from(this.loadPicture(floor)).pipe(
      tap((picture) => this.scene.setBg(picture)),
      switchMap(() => this.loadPoint(floor)),
    );
  }

  /** A floor without its picture still shows its points. */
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
      catchError(() => of([])),
      tap((devices) => this.showAllDevice(devices)),
    );
  }

  private showAllDevice(devices: PlanPoint[]): void {
    this.devices = devices;
    this.scene.showAllDevice(devices, this.floor);
  }

  /** Remembers the choice for the user's next visit, on whatever phone. */
  private updatePlanSelect(): void {
    const { id } = this.commonService.user;
    const { taskId } = this;
    this.planService
      .updateUserProject({ id, appTaskId: taskId, appTaskParentId: taskId, appBuildingFloorId: this.floor.buildingFloorId })
      .subscribe();
  }
}

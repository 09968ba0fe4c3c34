import { Directive, OnDestroy, ViewChild, inject } from '@angular/core';
import { NavController } from '@ionic/angular';
import { Observable, Subscription, catchError, map, of, tap, throwError } from 'rxjs';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { PlanBuilding, PlanService } from '@app/services/plan.service';
import { isMissing } from '@app/services/request/readers';
import { Task, TaskStatus } from '@app/services/task';
import { TaskService } from '@app/services/task.service';
import { numberOf } from '@app/services/utilities';
import { FloorMenuComponent } from './floor-menu/floor-menu.component';

/** Base class of the screens that show the floors of an active patrol. */
@Directive()
export abstract class TaskFloorsPage implements OnDestroy {
  tasks: Task[] = [];
  taskId?: number;
  buildings: PlanBuilding[] = [];
  /** Whether the data of the patrol could not be loaded. */
  isLost = false;

  protected readonly commonService = inject(CommonService);
  protected readonly basePageService = inject(BasePageService);
  protected readonly taskService = inject(TaskService);
  protected readonly planService = inject(PlanService);
  protected readonly navigation = inject(NavController);
  @ViewChild(FloorMenuComponent) protected readonly menu!: FloorMenuComponent;
  /** Message for users without an active patrol. */
  protected abstract readonly noTasks: string;
  private loading?: Subscription;

  get areFloorsLost(): boolean {
    return this.buildings.some(({ floors }) => isMissing(floors));
  }

  /** Whether all data were loaded, so that missing numbers are zero. */
  get isLoaded(): boolean {
    return this.loading?.closed === true && !this.isLost && !this.areFloorsLost;
  }

  ngOnDestroy(): void {
    this.loading?.unsubscribe();
  }

  /** Shows the buildings and floors of the selected patrol. */
  abstract changeTask(): void;

  /** Loads all data again, but keeps the user's selection. */
  abstract reload(): void;

  selectTask(): void {
    if (!this.tasks.length) return void this.basePageService.toast({ message: this.noTasks });
    void this.basePageService.alert({
      header: '选择任务',
      inputs: this.tasks.map(({ id, taskName }) => ({
        type: 'radio',
        label: taskName,
        value: id,
        checked: id === this.taskId,
      })),
      buttons: [
        { text: '取消', role: 'cancel' },
        { text: '确定', handler: (id?: number) => this.confirmTask(id) },
      ],
    });
  }

  selectScan(): void {
    void this.navigation.navigateForward('/scan');
  }

  /** Cancels the previous requests, and starts the new ones. */
  protected load(steps: Observable<unknown>): void {
    this.loading?.unsubscribe();
    this.isLost = false;
    this.loading = steps.subscribe({ error: () => (this.isLost = true) });
  }

  protected getTasks(): Observable<Task[]> {
    return this.taskService
      .getTaskList({ pageSize: 0, pageIndex: 1, taskType: 0, taskStatusArr: [TaskStatus.Executing], typeTask: 1, delete: 0 })
      .pipe(map(({ rows }) => (this.tasks = rows)));
  }

  protected getBuildings(): Observable<PlanBuilding[]> {
    return this.planService.loadBuildings(this.taskId ?? 0).pipe(tap((buildings) => (this.buildings = buildings)));
  }

  protected loadFloors(building: PlanBuilding): Observable<unknown> {
    return this.planService.loadFloorCount({ buildingId: building.buildingId, id: this.taskId ?? 0 }).pipe(
      // An error for one building must not stop the others from loading.
      catchError((failure: unknown) => (isMissing(failure) ? of(failure) : throwError(() => failure))),
      tap((floors) => {
        building.floors = floors;
        if (isMissing(floors)) return;
        // If a floor lacks a number, the sum is unknown.
        building.checkPointNum = numberOf(floors.reduce((sum, { checkPointNum }) => sum + checkPointNum, 0));
        building.undetectedNum = numberOf(floors.reduce((sum, { undetectedNum }) => sum + undetectedNum, 0));
      }),
    );
  }

  /** Returns false if nothing is selected, which keeps the dialog open. */
  private confirmTask(id?: number): boolean {
    if (id && id !== this.taskId) {
      this.taskId = id;
      this.changeTask();
    }
    return !!id;
  }
}

import { Directive, OnDestroy, ViewChild, inject } from '@angular/core';
import { NavController } from '@ionic/angular';
import { Observable, Subscription, catchError, map, of, tap, throwError } from 'rxjs';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { PlanBuilding, PlanService } from '@app/services/plan.service';
import { isMissing } from '@app/services/request/readers';
import { Task, TaskStatus } from '@app/services/task';
import { TaskService } from '@app/services/task.service';
import { FloorMenuComponent } from './floor-menu/floor-menu.component';

/** A screen for the floors of one of the user's patrols that are under way. */
@Directive()
export abstract class TaskFloorsPage implements OnDestroy {
  tasks: Task[] = [];
  taskId?: number;
  buildings: PlanBuilding[] = [];
  /** Something that belongs on the screen could not be had. */
  isLost = false;

  protected readonly commonService = inject(CommonService);
  protected readonly basePageService = inject(BasePageService);
  protected readonly taskService = inject(TaskService);
  protected readonly planService = inject(PlanService);
  protected readonly navigation = inject(NavController);
  @ViewChild(FloorMenuComponent) protected readonly menu!: FloorMenuComponent;
  /** What a user without a patrol is told. */
  protected abstract readonly noTasks: string;
  private loading?: Subscription;

  ngOnDestroy(): void {
    this.loading?.unsubscribe();
  }

  /** Shows the buildings and floors of the task that was chosen. */
  abstract changeTask(): void;

  /** Asks for everything again, and leaves what the user has chosen. */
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

  /** Drops whatever was still being loaded. */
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
      // One building that is refused does not keep the others away.
      catchError((failure: unknown) => (isMissing(failure) ? of(failure) : throwError(() => failure))),
      tap((floors) => {
        building.floors = floors;
        if (isMissing(floors)) return;
        building.checkPointNum = floors.reduce((sum, { checkPointNum }) => sum + checkPointNum, 0);
        building.undetectedNum = floors.reduce((sum, { undetectedNum }) => sum + undetectedNum, 0);
      }),
    );
  }

  /** Without a choice the picker stays open. */
  private confirmTask(id?: number): boolean {
    if (id && id !== this.taskId) {
      this.taskId = id;
      this.changeTask();
    }
    return !!id;
  }
}

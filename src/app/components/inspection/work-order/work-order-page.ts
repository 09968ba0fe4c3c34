import { Directive, ViewChild, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { OverlayService } from '@app/services/overlay.service';
import { Page } from '@app/services/request/readers';
import { CheckPointRow, CheckResult, Task, TaskStatus } from '@app/services/task';
import { CheckPointQuery } from '@app/services/task.service';
import { FilterMenuComponent } from '@app/components/lists/filter-menu/filter-menu.component';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { MoreButton, MorePopoverComponent } from '@app/components/ui/popovers/more-popover.component';

/** Filter value for all results. */
export const anyResult = -1;

/** Button in the footer for the next step of the work order. */
export interface Step {
  text: string;
  icon?: string;
  color?: 'light';
  run: () => unknown;
}

/** Filter by location; -1 means all. */
export interface Place {
  buildingId: number;
  floorId: number;
}

export type PointQuery = Partial<CheckPointQuery>;

/**
 * Base class of screens that show a work order with its check points. Subclasses load the check points and define the
 * available actions.
 */
@Directive()
export abstract class WorkOrderPage extends PagedListPage<CheckPointRow, PointQuery, { task?: Partial<Task> }> {
  protected override readonly loadsOnEntry = true;
  readonly id = Number(inject(ActivatedRoute).snapshot.paramMap.get('id'));
  task: Partial<Task> = {};
  completionRate = '';
  taskCheckPointStatus?: CheckResult | typeof anyResult;
  /** Undefined if the list has no filter by location. */
  place?: Place;
  readonly statusArr = [
    { name: '全部', value: anyResult },
    { name: '正常', value: CheckResult.Normal },
    { name: '故障', value: CheckResult.Fault },
    { name: '未检', value: CheckResult.Undetected },
  ] as const;
  /** Route that the back button opens; by default, the previous screen. */
  readonly backTo?: string;
  /** Button that scans the code of a check point and opens it. */
  readonly codeReader?: Step;
  override scrollConfig = { itemHeight: 0, bottom: '5rem' };

  abstract readonly title: string;
  /** Entries of the menu in the header. */
  abstract readonly btns: MoreButton[];

  protected readonly commonService = inject(CommonService);
  protected readonly basePageService = inject(BasePageService);
  protected readonly navigation = inject(NavController);
  protected readonly overlays = inject(OverlayService);
  @ViewChild(FilterMenuComponent) private readonly menu?: FilterMenuComponent;

  abstract get showsRate(): boolean;
  abstract get nextSteps(): Step[];
  abstract choose(choice: string): void;
  abstract goView(point: CheckPointRow): void;

  setTaskStatus(value: CheckResult | typeof anyResult): void {
    this.taskCheckPointStatus = value;
    this.filter();
  }

  filter(): void {
    void this.pages.renew('filter');
  }

  reset(): void {
    if (this.place) this.place = { buildingId: -1, floorId: -1 };
    this.setTaskStatus(anyResult);
  }

  openMenu(): void {
    this.menu?.open();
  }

  async showMore(event: Event): Promise<void> {
    const { btns } = this;
    const choice = await this.overlays.popover<string, MorePopoverComponent>(MorePopoverComponent, event, { btns });
    if (choice === 'filter') this.openMenu();
    else if (choice) this.choose(choice);
  }

  protected get isExecuting(): boolean {
    return this.task.taskStatus === TaskStatus.Executing;
  }

  protected override criteria(): PointQuery {
    const { id, query: name, taskCheckPointStatus, place } = this;
    const asked = { id, name, taskCheckPointStatus, buildingId: place?.buildingId, buildingFloorId: place?.floorId };
    return this.commonService.buildParams(asked);
  }

  protected override taken({ rows, more }: Page<CheckPointRow, { task?: Partial<Task> }>, pageIndex: number): void {
    for (const point of rows) point.taskCheckPointStatus ??= CheckResult.Undetected;
    if (pageIndex === 1) this.showTask(more?.task);
  }

  private showTask(task: Partial<Task> = {}): void {
    this.task = task;
    this.completionRate = this.commonService.percentageStr(task.checkedCount ?? 0, task.checkPointNum ?? 0);
  }
}

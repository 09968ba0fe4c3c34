import { Component, ViewChild, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { FilterMenuComponent } from '@app/components/lists/filter-menu/filter-menu.component';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { BuildingPage, PlaceChoice } from '@app/components/ui/pickers/building.page';
import { FloorPage } from '@app/components/ui/pickers/floor.page';
import { BasePageService } from '@app/services/base-page.service';
import { MonthStatisticsService, TaskSheetPoint, TaskSheetQuery } from '@app/services/month-statistics.service';
import { OverlayService } from '@app/services/overlay.service';
import { Page } from '@app/services/request/readers';
import { Building, Floor } from '@app/services/system.service';
import { CheckResult, Task } from '@app/services/task';
import { inspectType } from '../check-results';

/** A work order of the month with the results of its check points, to be read only. */
@Component({ selector: 'app-sheet-inspect', templateUrl: 'sheet-inspect.page.html', standalone: false })
export class SheetInspectPage extends PagedListPage<TaskSheetPoint, TaskSheetQuery, { task?: Task }> {
  override readonly pageSize = 10;
  protected override readonly loadsOnEntry = true;
  protected override readonly searchesAsTyped = true;
  readonly inspectType = inspectType;
  /** Absent until it is there. */
  cardTables?: Task;
  /** The filters, in force from the next load on. */
  inspectTypeChecked: CheckResult | null = null;
  building?: Building;
  floor?: Floor;
  protected readonly fetch = inject(MonthStatisticsService).workDetailsData;
  private readonly routeId = inject(ActivatedRoute).snapshot.queryParamMap.get('id') ?? '';
  private readonly basePageService = inject(BasePageService);
  private readonly overlays = inject(OverlayService);
  @ViewChild(FilterMenuComponent) private readonly menu?: FilterMenuComponent;

  openMenu(): void {
    this.menu?.open();
  }

  reset(): void {
    this.inspectTypeChecked = null;
    this.building = undefined;
    this.floor = undefined;
  }

  async selectBuilding(): Promise<void> {
    const choice = await this.overlays.modal<PlaceChoice>(BuildingPage);
    if (choice?.dismissed.type !== 'build' || !choice.dismissed.data) return;
    this.building = choice.dismissed.data;
    this.floor = undefined;
  }

  async selectFloor(): Promise<void> {
    if (!this.building) return this.basePageService.toast({ message: '请先选择建筑物!' });
    const choice = await this.overlays.modal<PlaceChoice, FloorPage>(FloorPage, { data: this.building });
    if (choice?.dismissed.type === 'floor' && choice.dismissed.data) this.floor = choice.dismissed.data;
  }

  protected override criteria(): TaskSheetQuery {
    return {
      id: this.routeId,
      name: this.query,
      taskCheckPointStatus: this.inspectTypeChecked,
      buildingId: this.building?.id ?? null,
      buildingFloorId: this.floor?.id ?? null,
    };
  }

  protected override taken({ more }: Page<TaskSheetPoint, { task?: Task }>): void {
    this.cardTables = more?.task ?? this.cardTables;
  }
}

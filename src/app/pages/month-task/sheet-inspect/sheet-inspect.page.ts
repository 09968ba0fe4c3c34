/*
 * Shows one work order and a paged list of its check points, which can be searched by name and
 * filtered by result, building and floor. The order's id comes from the query parameter `id`.
 * `criteria` turns the current filters into a request, and `taken` picks the order itself out of
 * the responses, as both arrive together.
 */
import { Component, ViewChild, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { FilterMenuComponent } from '@app/components/lists/filter-menu/filter-menu.component';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { Place } from '@app/components/ui/pickers/place-boxes.component';
import { MonthStatisticsService, TaskSheetPoint, TaskSheetQuery } from '@app/services/month-statistics.service';
import { Page } from '@app/services/request/readers';
import { CheckResult, Task } from '@app/services/task';
import { inspectType } from '../check-results';

/** Read-only details of a work order, with the inspection results of its check points. */
@Component({ selector: 'app-sheet-inspect', templateUrl: 'sheet-inspect.page.html', standalone: false })
export class SheetInspectPage extends PagedListPage<TaskSheetPoint, TaskSheetQuery, { task?: Task }> {
  override readonly pageSize = 10;
  protected override readonly loadsOnEntry = true;
  protected override readonly searchesAsTyped = true;
  readonly inspectType = inspectType;
  /** Undefined while loading. */
  cardTables?: Task;
  /** The filters, which apply to the next request. */
  inspectTypeChecked: CheckResult | null = null;
  place: Place = {};
  protected readonly fetch = inject(MonthStatisticsService).workDetailsData;
  private readonly routeId = inject(ActivatedRoute).snapshot.queryParamMap.get('id') ?? '';
  @ViewChild(FilterMenuComponent) private readonly menu?: FilterMenuComponent;

  openMenu(): void {
    this.menu?.open();
  }

  /**
   * Only clears the fields and sends no request; the rows stay as they are until the list is
   * loaded again.
   */
  reset(): void {
    this.inspectTypeChecked = null;
    this.place = {};
  }

  /**
   * Filters that aren't set are sent as null. With a building but no floor chosen, `buildingId`
   * has a value and `buildingFloorId` is null.
   */
  protected override criteria(): TaskSheetQuery {
    return {
      id: this.routeId,
      name: this.query,
      taskCheckPointStatus: this.inspectTypeChecked,
      buildingId: this.place.building?.id ?? null,
      buildingFloorId: this.place.floor?.id ?? null,
    };
  }

  /**
   * A response without the work order keeps the one already shown, so the card doesn't fall back
   * to its loading state.
   */
  protected override taken({ more }: Page<TaskSheetPoint, { task?: Task }>): void {
    this.cardTables = more?.task ?? this.cardTables;
  }
}

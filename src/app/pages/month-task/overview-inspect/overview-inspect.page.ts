/*
 * Lists the check points of one month and lets the user narrow them by inspection result and by
 * one search field at a time. The month comes from the `creatTime` query parameter, read once when
 * the page is created. `criteria` combines the month, the chosen result and the last search into
 * the query for `fetch`.
 */
import { Component, ViewChild, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { FilterMenuComponent } from '@app/components/lists/filter-menu/filter-menu.component';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { SearchKind } from '@app/kinds/device-kind';
import { MonthCheckPointRow, MonthPointQuery, MonthStatisticsService } from '@app/services/month-statistics.service';
import { CheckResult } from '@app/services/task';
import { inspectType } from '../check-results';

/** Check points of all work orders of a month. */
@Component({ selector: 'app-overview-inspect', templateUrl: 'overview-inspect.page.html', standalone: false })
export class OverviewInspectPage extends PagedListPage<MonthCheckPointRow, MonthPointQuery> {
  override readonly pageSize = 10;
  protected override readonly loadsOnEntry = true;
  /** A check point has one row for each of its work orders. */
  protected override readonly idOf = ({ qrNo, taskName, createTime }: MonthCheckPointRow) => [qrNo, taskName, createTime].join();
  readonly inspectType = inspectType;
  inspectTypeChecked: CheckResult | null = null;
  readonly searches: SearchKind[] = [
    { name: '巡查点名称', eve: 'patrolName', field: 'checkPointName' },
    { name: '巡查点ID', eve: 'patrolId', field: 'checkPointQrNo' },
    { name: '执行人', eve: 'executor', field: 'name' },
  ];
  activeSeachType = this.searches[0];
  /**
   * The function is taken off the service, so it has to work without being called as a method of
   * it.
   */
  protected readonly fetch = inject(MonthStatisticsService).patrolOverviewData;
  private readonly creatTime = inject(ActivatedRoute).snapshot.queryParamMap.get('creatTime') ?? '';
  /** Last search text, by the field that was searched. Selecting another field has no effect until the next search. */
  private searched: Partial<MonthPointQuery> = {};
  @ViewChild(FilterMenuComponent) private readonly menu?: FilterMenuComponent;

  searchCon(event: Event): void {
    const text = (event.target as HTMLInputElement).value;
    // Holds one field at most, so a search by executor replaces an earlier one by name. It is set
    // before the list is renewed because `criteria` reads it. Empty text removes the condition.
    this.searched = text ? { [this.activeSeachType.field]: text } : {};
    void this.pages.renew(text ? 'search' : '');
  }

  openMenu(): void {
    this.menu?.open();
  }

  protected override criteria(): MonthPointQuery {
    // The month is sent as its first day: `2024-05` becomes `2024-05-01`.
    return { createTime: `${this.creatTime}-01`, taskCheckPointStatus: this.inspectTypeChecked, ...this.searched };
  }
}

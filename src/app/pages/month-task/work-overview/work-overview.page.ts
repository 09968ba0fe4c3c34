/*
 * Lists the work orders of one month under two tabs, finished and unfinished, with a search by
 * name. The active tab decides which statuses `criteria` asks for, and `taken` reads the numbers
 * for both tabs from the report that comes with the rows.
 */
import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { MonthStatisticsService, MonthTaskQuery } from '@app/services/month-statistics.service';
import { Page } from '@app/services/request/readers';
import { Task, TaskStatus } from '@app/services/task';
import { TaskList } from '@app/services/task.service';

/** Completed and unfinished work orders of a month. */
@Component({ selector: 'app-work-overview', templateUrl: 'work-overview.page.html', standalone: false })
export class WorkOverviewPage extends PagedListPage<Task, MonthTaskQuery, TaskList> {
  override readonly pageSize = 10;
  protected override readonly loadsOnEntry = true;
  protected override readonly searchesAsTyped = true;
  readonly tpTabs: { name: string; taskStatusArr: TaskStatus[]; count?: number }[] = [
    { name: '已完成', taskStatusArr: [TaskStatus.Expired, TaskStatus.Completed] },
    { name: '未完成', taskStatusArr: [TaskStatus.Executing, TaskStatus.CheckPending] },
  ];
  activeIndex = 0;
  protected readonly fetch = inject(MonthStatisticsService).monthWorkTaskData;
  /** "YYYY-MM" */
  private readonly month = inject(ActivatedRoute).snapshot.queryParamMap.get('creatTime') ?? '';

  /**
   * The index has to change before the list is replaced, because `criteria` reads the statuses
   * from the active tab.
   */
  tabsChange(index: number): void {
    this.activeIndex = index;
    void this.pages.replace();
  }

  protected override criteria(): MonthTaskQuery {
    const { taskStatusArr } = this.tpTabs[this.activeIndex];
    // The same month as start and end limits the list to that one month.
    return { taskName: this.query, taskStatusArr, typeTask: 1, startTime: this.month, endTime: this.month };
  }

  protected override taken({ more }: Page<Task, TaskList>, pageIndex: number): void {
    // Later pages leave the counts of the first one in place.
    if (pageIndex > 1) return;
    // Without extra data both counts become 0; with extra data but no report they stay empty. A
    // report with 4 completed and 1 expired gives 5 on the first tab.
    const report = more ? more.taskStatusReport : {};
    const { completed = 0, expired = 0, executing = 0, toBeAudit = 0 } = report ?? {};
    this.tpTabs[0].count = report && completed + expired;
    this.tpTabs[1].count = report && executing + toBeAudit;
  }
}

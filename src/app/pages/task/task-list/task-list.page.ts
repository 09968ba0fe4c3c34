/*
 * Lists the work orders of one type in the tabs remain and complete, and for patrols also the
 * check records waiting on the phone. The tab, the state filter and the month are fields from
 * which criteria builds the query, so a handler must set them before it asks the pages to reload.
 * The offline tab bypasses this path and shows the rows of RecordQueue. Once that queue runs
 * empty, the page returns to the remaining work orders.
 */
import { Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { getTaskName } from '@app/components/inspection/check-sheet/check-item-tips';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { MorePopoverComponent } from '@app/components/ui/popovers/more-popover.component';
import { CommonService } from '@app/services/common.service';
import { SheetDrafts } from '@app/services/kept/sheet-drafts';
import { OverlayService } from '@app/services/overlay.service';
import { Page } from '@app/services/request/readers';
import { Task, TaskStatus } from '@app/services/task';
import { TaskList, TaskQuery, TaskService } from '@app/services/task.service';
import { RecordQueue } from './record-queue';

type ListType = 'remain' | 'complete' | 'offline';

/**
 * These arrays are shared between uses. The page assigns a new array when it filters, and must not
 * change one in place.
 */
const statuses = {
  remain: [TaskStatus.Executing, TaskStatus.CheckPending],
  complete: [TaskStatus.Expired, TaskStatus.Completed],
};

@Component({
  selector: 'app-task-list',
  templateUrl: 'task-list.page.html',
  styleUrl: 'task-list.page.scss',
  providers: [RecordQueue],
  standalone: false,
})
export class TaskListPage extends PagedListPage<Task, TaskQuery, TaskList> {
  /**
   * The same text stands in the shownBy lists of DeviceListPage and RejectJobPage, so they have to
   * be changed together.
   */
  protected override readonly constructorName = 'TaskListPage';
  /** 0 patrol, 1 check, 2 maintenance. */
  readonly taskType = Number(inject(ActivatedRoute).snapshot.paramMap.get('taskType')) || 0;
  readonly title = `${getTaskName(this.taskType)}工单`;
  readonly queue = inject(RecordQueue);
  listType: ListType = 'remain';
  taskStatusArr = statuses.remain;
  /** The state by which the list is filtered, or -1 for all states. */
  status = -1;
  /** Undefined while loading. */
  taskCount?: NonNullable<TaskList['taskStatusReport']>;
  /**
   * Month in the form "YYYY-MM", initially the current one.
   */
  taskDate: string;

  protected readonly fetch = inject(TaskService).getTaskList;
  private readonly commonService = inject(CommonService);
  private readonly overlays = inject(OverlayService);

  constructor() {
    super();
    this.taskDate = this.commonService.formatDate(new Date(), 'YYYY-MM');
    if (this.taskType === 0) void this.loadQueue();
    void inject(SheetDrafts).removeDone();
    this.queue.emptied.pipe(takeUntilDestroyed()).subscribe(() => {
      if (this.listType === 'offline') this.changeList('remain');
    });
  }

  /** Only patrols show the waiting records. */
  get hasQueue(): boolean {
    return this.taskType === 0 && this.queue.haveOfflineData;
  }

  get counters() {
    // The defaults make the counters show 0 while the counts are still loading or when the backend
    // leaves one out.
    const { executing = 0, toBeAudit = 0, completed = 0, expired = 0 } = this.taskCount ?? {};
    return this.listType === 'remain'
      ? [
          { name: '执行中', count: executing, status: TaskStatus.Executing },
          { name: '审核中', count: toBeAudit, status: TaskStatus.CheckPending },
        ]
      : [
          { name: '已完成', count: completed, status: TaskStatus.Completed },
          { name: '已过期', count: expired, status: TaskStatus.Expired },
        ];
  }

  changeList(listType: ListType): void {
    if (listType === this.listType) return;
    this.listType = listType;
    // The waiting records are already in memory, so no request is needed. Going back to another
    // tab passes through showAll, which drops an earlier state filter.
    if (listType === 'offline') return;
    this.showAll(listType);
  }

  /** Clears the filter by state if the user taps the current tab again. */
  tapList(listType: ListType): void {
    // A tap on another tab is left to changeList, and with status -1 there is no filter to clear,
    // so neither causes a request here.
    if (listType === this.listType && listType !== 'offline' && this.status !== -1) this.showAll(listType);
  }

  changeStatus(status: TaskStatus): void {
    this.status = status;
    // Narrows the query to a single state, while the tab stays the same.
    this.taskStatusArr = [status];
    void this.pages.renew('filter');
  }

  changeDate(month: string): void {
    this.taskDate = month;
    void this.pages.renew('filter');
  }

  async showMore(event: Event): Promise<void> {
    const btns = [
      { name: '删除', eve: 'delete' },
      { name: '上传', eve: 'upload' },
    ];
    // The compared strings have to match the eve values above. Closing the popover without a
    // choice does nothing.
    const choice = await this.overlays.popover<string, MorePopoverComponent>(MorePopoverComponent, event, { btns });
    if (choice === 'delete') await this.queue.deleteAll();
    else if (choice === 'upload') await this.queue.upload();
  }

  protected override criteria(): TaskQuery {
    const { taskStatusArr, taskType, taskDate, query: taskName } = this;
    // Only finished work orders are limited to a month, so that open ones from earlier months stay
    // visible. Start and end are the same month: "2024-05" for both covers May. On the other tabs
    // the value is false, and spreading it adds nothing.
    const month = this.listType === 'complete' && ({ dateType: 'month', startTime: taskDate, endTime: taskDate } as const);
    return { taskStatusArr, taskType, taskName, ...month };
  }

  protected override taken({ more }: Page<Task, TaskList>): void {
    // A page without the extra data sets an empty object, which ends the loading state and gives
    // counters of 0.
    this.taskCount = more ? more.taskStatusReport : {};
  }

  private showAll(listType: 'remain' | 'complete'): void {
    this.taskStatusArr = statuses[listType];
    this.status = -1;
    void this.pages.replace();
  }

  private async loadQueue(): Promise<void> {
    await this.queue.load();
    // Opens the page on the waiting records if there are any. This is known only after the queue
    // has loaded, so the page starts on the remain tab and switches later.
    if (this.queue.haveOfflineData) this.listType = 'offline';
  }
}

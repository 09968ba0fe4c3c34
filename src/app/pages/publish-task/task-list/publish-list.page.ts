/*
 * Shows published tasks in two tabs, unfinished and finished, with counters by state and a menu
 * for users who may edit. The tab, the state filter and the period are kept in fields; `criteria`
 * turns them into a query, `fetch` sends it and `taken` copies the counters from the reply.
 * Whatever changes one of these fields must do so before it asks the list to load again, because
 * the query is built from their current values.
 */
import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular';
import { Observable } from 'rxjs';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { RangeCalendarService } from '@app/components/ui/calendar/range-calendar.component';
import { MoreButton, MorePopoverComponent } from '@app/components/ui/popovers/more-popover.component';
import { CommonService } from '@app/services/common.service';
import { OverlayService } from '@app/services/overlay.service';
import { PublishedTaskList, TaskListRow, editTasks } from '@app/services/published-task';
import { ScreenName } from '@app/services/refresh.service';
import { Page, PageReply, Paging } from '@app/services/request/readers';
import { TaskStatus } from '@app/services/task';
import { PublishedTaskQuery, TaskService } from '@app/services/task.service';

export type ListType = 'remain' | 'complete';

/**
 * Derived from the reply type, so a counter can't name a field that the backend's summary lacks.
 */
type CountField = keyof Omit<PublishedTaskList, 'taskList'>;

/** A segment of the list: the states of its tasks, and the counters above it. */
export interface TaskSegment {
  /**
   * All of these are requested together while no single state is selected.
   */
  statuses: TaskStatus[];
  /**
   * `field` is the key under which the count is found in the reply and stored in `taskCount`.
   */
  counters: { name: string; status: TaskStatus; field: CountField }[];
}

const { NotStarted, Executing, Expired, Completed } = TaskStatus;

export const completeSegment: TaskSegment = {
  statuses: [Expired, Completed],
  counters: [
    { name: '已完成', status: Completed, field: 'completed' },
    { name: '已过期', status: Expired, field: 'expired' },
  ],
};

const entries = [
  { name: '新增', eve: 'add', path: '/publish-task' },
  { name: '编辑', eve: 'edit', path: '/edit-list' },
  { name: '删除', eve: 'delete', path: '/del-task' },
];

/** List of the project's published tasks by state. Similar lists extend this class. */
@Component({
  selector: 'app-publish-list',
  templateUrl: 'publish-list.page.html',
  standalone: false,
})
export class PublishListPage extends PagedListPage<TaskListRow, PublishedTaskQuery, PublishedTaskList> {
  protected override readonly constructorName: ScreenName = 'PublishListPage';
  readonly title: string = '任务管理';
  readonly hasSegments: boolean = true;
  /** Whether the rows are work orders. */
  readonly showsOrders: boolean = false;
  /** Entries of the menu in the header. */
  btns: MoreButton[] = [];
  /**
   * Also the key into `segments`, so it decides both the states requested and the counters filled.
   */
  listType: ListType = 'remain';
  /** The state by which the list is filtered, or -1 for all states. */
  status: TaskStatus | -1 = -1;
  /** Each count is undefined while loading. */
  taskCount: Partial<Record<CountField, number>> = {};
  protected readonly segments: Record<ListType, TaskSegment> = {
    remain: {
      statuses: [Executing, NotStarted],
      counters: [
        { name: '执行中', status: Executing, field: 'executing' },
        { name: '未开始', status: NotStarted, field: 'notStarted' },
      ],
    },
    complete: completeSegment,
  };
  /** The period for which finished tasks are listed. */
  timeParams: { periodStartTime: string; periodEndTime: string };

  protected readonly navigation = inject(NavController);
  private readonly taskService = inject(TaskService);
  private readonly commonService = inject(CommonService);
  private readonly overlays = inject(OverlayService);
  private readonly calendar = inject(RangeCalendarService);

  constructor() {
    super();
    // The period starts as the current month, from its first day to its last, so the finished tab
    // can send a query before the user has opened the calendar.
    const today = new Date();
    this.timeParams = {
      periodStartTime: `${this.commonService.getYearAndMonth(today)}-01`,
      periodEndTime: this.commonService.formatDate(this.commonService.getMonthLastDay(today)),
    };
  }

  get hasMenu(): boolean {
    return this.btns.length > 0;
  }

  get segment(): TaskSegment {
    return this.segments[this.listType];
  }

  /**
   * With the first tab open, -1 gives [Executing, NotStarted], while a filter by NotStarted gives
   * just [NotStarted]. The comparison must be with -1, since a state may be 0 and would count as
   * false.
   */
  get taskStatusArr(): TaskStatus[] {
    return this.status === -1 ? this.segment.statuses : [this.status];
  }

  override ngOnInit(): void {
    super.ngOnInit();
    this.loadPermission();
  }

  /**
   * The permission is loaded again with the rows, so a refresh also updates the menu if the user's
   * rights have changed.
   */
  override doRefresh(event?: GestureEvent): void {
    super.doRefresh(event);
    this.loadPermission();
  }

  goView({ taskName: name, id }: TaskListRow): void {
    void this.navigation.navigateForward('/subtask-list', { queryParams: { name, id } });
  }

  /**
   * Does nothing for the tab that is already open; a second tap on it is handled by
   * `segmentClick`. A real change drops the filter too, since a state of one tab doesn't occur in
   * the other.
   */
  segmentChanged(listType: ListType): void {
    if (listType === this.listType) return;
    this.listType = listType;
    this.showAll();
  }

  /** Clears the filter by state if the user taps the current tab again. */
  segmentClick(listType: ListType): void {
    if (listType === this.listType && this.status !== -1) this.showAll();
  }

  setTaskStatus(status: TaskStatus): void {
    this.status = status;
    void this.pages.renew('filter');
  }

  /**
   * Offers the current period as the default. If no range is returned, the period stays as it is
   * and nothing is loaded.
   */
  async openCalendar(): Promise<void> {
    const { periodStartTime: from, periodEndTime: to } = this.timeParams;
    const range = await this.calendar.pickRange({ defaultDateRange: { from, to } });
    if (!range) return;
    this.timeParams = { periodStartTime: range.from.string, periodEndTime: range.to.string };
    this.filterRefresh();
  }

  async showMore(event: Event): Promise<void> {
    const inputs = { btns: this.btns };
    const choice = await this.overlays.popover<string, MorePopoverComponent>(MorePopoverComponent, event, inputs);
    // Closing the popover without a choice matches no entry, so no screen is opened.
    const entry = entries.find(({ eve }) => eve === choice);
    if (entry) await this.navigation.navigateForward(entry.path);
  }

  protected fetch(query: PublishedTaskQuery & Paging): Observable<PageReply<TaskListRow, PublishedTaskList>> {
    return this.taskService.allTaskList(query);
  }

  protected override criteria(): PublishedTaskQuery {
    // Is `false` on the first tab, and spreading `false` adds nothing, so the query then has no
    // period at all.
    const period = this.listType === 'complete' && this.timeParams;
    return { taskStatusArr: this.taskStatusArr, typeTask: 0, taskName: this.query, delete: 0, ...period };
  }

  /** Updates the counters, unless the list is filtered by state. */
  protected override taken({ more }: Page<TaskListRow, PublishedTaskList>): void {
    // A filtered query need not count the other states, so the counts from the last unfiltered
    // reply are kept.
    if (this.status !== -1) return;
    // Fills just the counters of the open tab. A count that the reply leaves out becomes 0, which
    // ends its loading state.
    for (const { field } of this.segment.counters) this.taskCount[field] = more?.[field] ?? 0;
  }

  /** Shows the menu if the user may edit tasks, which all its entries require. */
  protected loadPermission(): void {
    this.commonService.holds(editTasks).subscribe((may) => (this.btns = may ? entries : []));
  }

  /**
   * The filter must be cleared before the list is replaced, or the new query would still ask for
   * one state.
   */
  private showAll(): void {
    this.status = -1;
    void this.pages.replace();
  }
}

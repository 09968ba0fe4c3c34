/*
 * Lists published tasks page by page, narrowed by status, period and search text, and deletes the
 * ticked ones after a confirmation. The ticks are kept as ids apart from the rows, so a refresh
 * can replace the rows without losing them. The filters meet in criteria(), which the check after
 * a deletion uses too. A successful deletion leaves the page, and a refused one refreshes the list
 * for another attempt.
 */
import { Component, ViewChild, inject } from '@angular/core';
import { FilterMenuComponent } from '@app/components/lists/filter-menu/filter-menu.component';
import { PagedListPage } from '@app/components/lists/paged-list-page';
import { Selection } from '@app/components/lists/selection';
import { RangeCalendarService } from '@app/components/ui/calendar/range-calendar.component';
import { BasePageService } from '@app/services/base-page.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { Orders } from '@app/services/orders';
import { PublishedTaskList, TaskListRow, taskScreens } from '@app/services/published-task';
import { TaskStatus } from '@app/services/task';
import { PublishedTaskQuery, TaskService } from '@app/services/task.service';

/**
 * Shared constant, so a new period has to replace this object instead of changing its fields.
 */
const noPeriod = { periodStartTime: '', periodEndTime: '' };

/** List to select and delete published tasks. */
@Component({
  selector: 'app-delete-task',
  templateUrl: 'delete-task.page.html',
  standalone: false,
})
export class DelTaskPage extends PagedListPage<TaskListRow, PublishedTaskQuery, PublishedTaskList> {
  /**
   * Without a status filter, criteria() sends all of these values, so a status that is missing
   * here, such as CheckPending, is not asked for.
   */
  readonly statusArr = [
    { label: '执行中', value: TaskStatus.Executing },
    { label: '未开始', value: TaskStatus.NotStarted },
    { label: '已完成', value: TaskStatus.Completed },
    { label: '已过期', value: TaskStatus.Expired },
  ];
  /**
   * The value -1 means that no status is selected.
   */
  filterStatus: TaskStatus | -1 = -1;
  period = noPeriod;
  readonly checked = new Set<number>();
  readonly deleting = new OneAtATime();

  @ViewChild(FilterMenuComponent) private readonly menu?: FilterMenuComponent;
  private readonly taskService = inject(TaskService);
  private readonly basePageService = inject(BasePageService);
  private readonly orders = inject(Orders);
  private readonly calendar = inject(RangeCalendarService);
  /**
   * Has to stay below taskService, because field initialisers run in the order in which they are
   * written.
   */
  protected readonly fetch = this.taskService.allTaskList;

  constructor() {
    super();
    this.pages.renewed.subscribe(() => this.checked.clear());
  }

  /** Names of all selected filters. */
  get filterInfo(): string {
    // A period from 2024-05-01 to 2024-05-31 with the status Executing gives
    // "2024-05-01至2024-05-31/执行中". A filter that is not set is dropped together with its slash.
    const { periodStartTime: from, periodEndTime: to } = this.period;
    const state = this.statusArr.find(({ value }) => value === this.filterStatus)?.label;
    return [from && `${from}至${to}`, state].filter(Boolean).join('/');
  }

  tick({ id }: TaskListRow): void {
    // Set.delete returns true if the id was present, so one call both removes the tick and tells
    // whether to add it.
    if (!this.checked.delete(id)) this.checked.add(id);
  }

  selectAll(): void {
    // Covers the rows listed at this moment. Rows that are loaded later stay unticked.
    for (const { id } of this.list) this.checked.add(id);
  }

  openMenu(): void {
    this.menu?.open();
  }

  async openCalendar(): Promise<void> {
    const { periodStartTime: from, periodEndTime: to } = this.period;
    const range = await this.calendar.pickRange({ defaultDateRange: { from, to } });
    // Without a range, the previous period and the list stay as they are.
    if (!range) return;
    this.period = { periodStartTime: range.from.string, periodEndTime: range.to.string };
    this.filterRefresh();
  }

  setStatus(status: TaskStatus): void {
    this.filterStatus = status;
    this.filterRefresh();
  }

  reset(): void {
    this.filterStatus = -1;
    this.period = noPeriod;
    void this.pages.renew('');
  }

  alertDeleteTip(): Promise<void> {
    return this.deleting.run(async () => {
      // Starts from the list and not from the set, so a ticked id that is no longer listed is not
      // sent. With the rows 4, 5, 6 and the ticks 6, 4, 9, the result is [4, 6].
      const ids = this.list.map(({ id }) => id).filter((id) => this.checked.has(id));
      if (!ids.length) return void this.basePageService.toast({ message: '请选择任务' });
      // One missing id stops the whole batch, so [12, undefined] deletes nothing.
      if (!ids.every(Boolean)) return void this.basePageService.toast({ message: '任务数据不完整，无法删除', duration: 2000 });
      if (await this.basePageService.confirm({ header: '删除', message: '确定删除吗？' })) await this.deleteTask(ids);
    });
  }

  cancel(): void {
    this.basePageService.back();
  }

  protected override criteria(): PublishedTaskQuery {
    const taskStatusArr = this.filterStatus === -1 ? this.statusArr.map(({ value }) => value) : [this.filterStatus];
    return { taskStatusArr, typeTask: 0, taskName: this.query, ...this.period, delete: 0 };
  }

  private async deleteTask(ids: number[]): Promise<void> {
    // Taken before the request and called only once the deletion has succeeded.
    const back = this.basePageService.wayBack();
    // Reads the list with the filters that are set when this function runs, not those at the time
    // of sending.
    const arrived = () => new Selection().deselectDeleted((page) => this.fetch({ ...this.criteria(), ...page }), ids);
    const outcome = { done: '删除成功', refused: '删除失败', shownBy: taskScreens, isRepeatable: true, arrived };
    // After a refusal the ticks stay, so the user can try again at once.
    if (await this.orders.send(this.taskService.deleteTasks(ids), outcome)) back();
    else void this.pages.refresh();
  }
}

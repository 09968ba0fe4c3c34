/*
 * Reuses the page for published tasks to list the work orders of a single task, whose name and id
 * come from the query parameters. Each page of rows passes through fetch(), which adds the field
 * names of a work order and takes the total from another part of the reply. The segments decide
 * which statuses are requested.
 */
import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { map } from 'rxjs';
import { TaskListRow } from '@app/services/published-task';
import { Paging, isMissing } from '@app/services/request/readers';
import { Task, TaskStatus } from '@app/services/task';
import { difference } from '@app/services/utilities';
import { PublishedTaskQuery } from '@app/services/task.service';
import { ListType, PublishListPage, TaskSegment, completeSegment } from '../task-list/publish-list.page';

const { NotStarted, Executing, CheckPending } = TaskStatus;

/** Adds the fields of a work order, which have other names in this list. */
function toOrder(row: TaskListRow): TaskListRow & Task {
  const { checkedNum: checkedCount, checkPointNum, faultNum: faultCount } = row;
  // The order matters: a taskType or faultNumDesc in the row replaces the defaults above the
  // spread, while the counts below it replace fields of the same name in the row.
  return {
    taskType: 0,
    faultNumDesc: '',
    ...row,
    checkedCount,
    noCheckedCount: difference(checkPointNum, checkedCount),
    faultCount,
  };
}

/** Past, current and future work orders of a published task. */
@Component({
  selector: 'app-subtask-list',
  templateUrl: '../task-list/publish-list.page.html',
  standalone: false,
})
export class SubtaskListPage extends PublishListPage {
  protected override readonly constructorName = 'SubtaskListPage';
  /**
   * Has to stay above title and taskId, whose initialisers read it.
   */
  private readonly params = inject(ActivatedRoute).snapshot.queryParamMap;
  override readonly title = this.params.get('name') ?? '';
  readonly taskId = this.params.get('id') ?? '';
  override readonly loadingText = 'Loading more data...';
  override readonly showsOrders = true;
  /**
   * Work orders that have not started are requested along with the others, but have no counter of
   * their own.
   */
  protected override readonly segments: Record<ListType, TaskSegment> = {
    remain: {
      statuses: [NotStarted, Executing, CheckPending],
      counters: [
        { name: '执行中', status: Executing, field: 'executing' },
        { name: '审核中', status: CheckPending, field: 'toBeAudit' },
      ],
    },
    complete: completeSegment,
  };

  override goView({ id }: TaskListRow): void {
    this.openTask('/edit-task', { id });
  }

  protected override fetch(query: PublishedTaskQuery & Paging) {
    return super.fetch(query).pipe(
      map((reply) => {
        // A Missing reply has no rows to convert, so it is handed on unchanged.
        if (isMissing(reply)) return reply;
        // Without a taskCount the total is Infinity, which no number of loaded rows can reach. A
        // count of 0 is kept.
        return { ...reply, rows: reply.rows.map(toOrder), total: reply.more?.taskCount ?? Infinity };
      }),
    );
  }

  protected override criteria(): PublishedTaskQuery {
    // The parentId restricts the list to the orders of this task.
    return { taskStatusArr: this.taskStatusArr, typeTask: 1, taskName: this.query, parentId: this.taskId, delete: 0 };
  }

  /** Does nothing, because this list has no menu. */
  protected override loadPermission(): void {
    return;
  }
}

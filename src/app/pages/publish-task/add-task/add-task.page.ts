/*
 * Adds to the shared task form what is special about publishing: the messages, and a check whether
 * a sent task has arrived. The check finds a task by its exact name, loads its details, and
 * compares the period and the check points.
 */
import { Component } from '@angular/core';
import { Observable, map, of, switchMap } from 'rxjs';
import { isEqual } from '@app/services/kept/merge-changes';
import { Missing, isMissing, rowsOf } from '@app/services/request/readers';
import { TaskForm, dayOf, fromStored } from '../task-form/task-form';
import { TaskFormPage } from '../task-form/task-form-page';

/** Form to publish a new task. */
@Component({
  selector: 'app-add-task',
  templateUrl: '../task-form/task-form-page.html',
  styleUrl: '../task-form/task-form-page.scss',
  standalone: false,
})
export class AddTaskPage extends TaskFormPage {
  readonly title = '发布任务';
  protected readonly order = {
    done: '新增成功',
    refused: '新增失败',
    arrived: (task: TaskForm) => this.isPublished(task),
  };

  /** Whether the list has this task, and not just an older one or a colleague's with the same name. */
  isPublished(sent: TaskForm): Observable<boolean | Missing> {
    const { taskName } = sent;
    return this.taskService.allTaskList({ typeTask: 0, delete: 0, taskName, pageIndex: 1, pageSize: 15 }).pipe(
      switchMap((reply) => {
        const rows = rowsOf(reply);
        const id = rows.find((row) => row.taskName === taskName)?.id;
        // If the list couldn't be read, the result stays `Missing`, that is, unknown. Without a
        // matching name, undefined becomes false below.
        return id ? this.taskService.findTaskList({ id }) : of(isMissing(rows) ? rows : undefined);
      }),
      map((found) => {
        if (isMissing(found)) return found;
        return !!found?.task && isEqual(scopeOf(fromStored(found.task, found.deviceList)), scopeOf(sent));
      }),
    );
  }
}

/**
 * The order of the ids doesn't matter: [3, 1] equals [1, 3]. Sorting a copy leaves the form's own
 * list unchanged.
 */
const scopeOf = ({ periodStartTime, periodEndTime, checkPointIds }: TaskForm) => [
  dayOf(periodStartTime),
  dayOf(periodEndTime),
  [...checkPointIds].sort(),
];

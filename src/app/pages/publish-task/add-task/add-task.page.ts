import { Component } from '@angular/core';
import { Observable, map } from 'rxjs';
import { Missing, hasRow } from '@app/services/request/readers';
import { TaskForm } from '../task-form/task-form';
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
    arrived: ({ taskName }: TaskForm) => this.isPublished(taskName),
  };

  /** Task names are unique, so the name identifies the new task. */
  private isPublished(taskName: string): Observable<boolean | Missing> {
    const tasks = this.taskService.allTaskList({ typeTask: 0, delete: 0, taskName, pageIndex: 1, pageSize: 15 });
    return tasks.pipe(map((page) => hasRow(page, (task) => task.taskName === taskName)));
  }
}

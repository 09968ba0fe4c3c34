import { Component } from '@angular/core';
import { TaskFormPage } from '../task-form/task-form-page';

/** Publishes a new task. */
@Component({
  selector: 'app-add-task',
  templateUrl: '../task-form/task-form-page.html',
  styleUrl: '../task-form/task-form-page.scss',
  standalone: false,
})
export class AddTaskPage extends TaskFormPage {
  readonly title = '发布任务';
  protected readonly outcome = { done: '新增成功', refused: '新增失败' };

  override ngOnInit(): void {
    super.ngOnInit();
    void this.work.resume();
  }
}

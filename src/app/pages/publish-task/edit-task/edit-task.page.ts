/*
 * Opens the shared task form for a stored task, whose id comes from the query parameters. The base
 * class calls readTask(), which turns the reply into form values and remembers the devices that
 * came with it.
 */
import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Observable, map } from 'rxjs';
import { CommonService } from '@app/services/common.service';
import { editTasks } from '@app/services/published-task';
import { Missing, isMissing } from '@app/services/request/readers';
import { TaskFormPage } from '../task-form/task-form-page';
import { TaskForm, fromStored } from '../task-form/task-form';

/** Form to edit a published task or one of its work orders. Read-only without the permission. */
@Component({
  selector: 'app-edit-task',
  templateUrl: '../task-form/task-form-page.html',
  styleUrl: '../task-form/task-form-page.scss',
  standalone: false,
})
export class EditTaskPage extends TaskFormPage {
  readonly title = '编辑任务';
  protected readonly order = { done: '编辑成功', refused: '编辑失败' };
  /**
   * Starts as false, so the form stays read-only until the permission check has answered.
   */
  override permission = false;
  override readonly picksRange = true;
  /**
   * A missing or non-numeric id gives 0 or NaN, which load() treats like no id.
   */
  override readonly taskId = Number(inject(ActivatedRoute).snapshot.queryParamMap.get('id'));
  private readonly commonService = inject(CommonService);

  override ngOnInit(): void {
    super.ngOnInit();
    this.commonService.holds(editTasks).subscribe((may) => (this.permission = may));
  }

  protected override readTask(): Observable<TaskForm | Missing> {
    return this.taskService.findTaskList({ id: this.taskId }).pipe(
      map((found) => {
        if (isMissing(found)) return found;
        if (!found?.task) return Missing.gone('该任务已不存在');
        // Has to be set before the form value is returned, because showDevices() then compares the
        // check points of the two.
        this.storedDevices = found.deviceList ?? [];
        return fromStored({ ...found.task, id: this.taskId }, this.storedDevices);
      }),
    );
  }
}

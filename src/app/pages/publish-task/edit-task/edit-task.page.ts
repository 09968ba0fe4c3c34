import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { CommonService } from '@app/services/common.service';
import { editTasks } from '@app/services/published-task';
import { isMissing } from '@app/services/request/readers';
import { TaskFormPage } from '../task-form/task-form-page';
import { fromStored } from '../task-form/task-form';

/** Changes a published task, or one of its work orders; who may not change it can read it here. */
@Component({
  selector: 'app-edit-task',
  templateUrl: '../task-form/task-form-page.html',
  styleUrl: '../task-form/task-form-page.scss',
  standalone: false,
})
export class EditTaskPage extends TaskFormPage {
  readonly title = '编辑任务';
  protected readonly outcome = { done: '编辑成功', refused: '编辑失败' };
  override permission = false;
  override readonly picksRange = true;
  readonly taskId = Number(inject(ActivatedRoute).snapshot.queryParamMap.get('id'));
  private readonly commonService = inject(CommonService);

  override ngOnInit(): void {
    super.ngOnInit();
    void this.loadTask();
  }

  /** Until the task is there, nothing can be changed: a form that was never filled would overwrite it. */
  override async loadTask(): Promise<void> {
    this.isLoading = true;
    this.commonService.holds(editTasks).subscribe((may) => (this.permission = may));
    const found = await firstValueFrom(this.taskService.findTaskList({ id: this.taskId }));
    const { task, deviceList = [] } = (!isMissing(found) && found) || {};
    this.isLoading = false;
    this.none = isMissing(found) ? found : task ? undefined : [];
    if (!task) return;
    this.currentTask = fromStored({ ...task, id: this.taskId });
    this.currentDevices = deviceList;
    this.reset();
    await this.work.resume(this.taskId);
  }
}

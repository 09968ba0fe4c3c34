import { Component, inject } from '@angular/core';
import { filter, firstValueFrom, merge } from 'rxjs';
import { BasePageService } from '@app/services/base-page.service';
import { Progress, TaskUploadService, photoProgress, uploadMessage } from '@app/services/offline/task-upload.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { ReplyEnvelope, isSuccess } from '@app/services/request/reply-envelope';
import { Task } from '@app/services/task';
import { StoredTasksPage } from '@app/pages/offline-task/stored-tasks-page';

type TickedTask = Task & { isChecked?: boolean };

@Component({
  selector: 'app-delete-task',
  templateUrl: 'delete-task.page.html',
  standalone: false,
})
export class OfflineDeleteTaskPage extends StoredTasksPage<TickedTask> {
  private readonly basePageService = inject(BasePageService);
  private readonly uploads = inject(TaskUploadService);
  private readonly uploading = new OneAtATime();

  selectAll(): void {
    for (const task of this.list) task.isChecked = true;
  }

  alertDeleteTip(): Promise<void> {
    return this.basePageService.alertCancel({ header: '删除', message: '确定删除吗？' }, () => void this.deleteTask());
  }

  async deleteTask(): Promise<void> {
    const chosen = this.chosen;
    if (!chosen.length) return this.tell('请选择工单');
    await this.tasks.remove(chosen.map(({ id }) => id));
    this.takeOff(chosen);
    this.tell('删除成功');
  }

  submitTask(): Promise<void> {
    return this.uploading.run(async () => {
      const chosen = this.chosen;
      if (!chosen.length) return this.tell('未选择任务');
      if (chosen.some(({ checkedCount }) => !checkedCount)) return this.tell('存在任务未检');
      const loading = await this.basePageService.loading({ message: uploadMessage, duration: 0 });
      const progressOf = photoProgress(loading);
      const uploads = chosen.map((task) => this.uploadTask(task, progressOf(task.id)));
      // The first refusal ends the waiting; the other uploads go on.
      const refused = await firstValueFrom(merge(...uploads).pipe(filter((reply) => !isSuccess(reply))), {
        defaultValue: undefined,
      });
      await loading.dismiss();
      this.refreshService.addPage('OfflineTaskListPage');
      if (refused) return void this.basePageService.accepted(refused);
      await this.tasks.removeUploaded(chosen.map(({ id }) => id));
      this.takeOff(chosen);
      this.tell('提交成功');
    });
  }

  private get chosen(): TickedTask[] {
    return this.list.filter(({ isChecked }) => isChecked);
  }

  /** The row tells the reason of a refusal at once. */
  private async uploadTask(task: Task, progress: Progress): Promise<ReplyEnvelope> {
    const reply = await this.uploads.uploadTask(task.id, this.tasks, progress);
    task.refusal = reply.msg;
    return reply;
  }

  private takeOff(tasks: TickedTask[]): void {
    this.pages.remove((task) => tasks.includes(task));
    this.refreshService.addPage('OfflineTaskListPage');
  }

  private tell(message: string): void {
    void this.basePageService.toast({ message });
  }
}

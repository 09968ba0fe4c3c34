/*
 * Lets the user tick stored work orders, and then delete them from the phone or upload them
 * together. Both actions take the ticked rows from the same getter, and after success both drop
 * them from the list and announce the change for the offline task list. An upload removes the
 * orders from the store only if none of them was refused.
 */
import { Component, inject } from '@angular/core';
import { filter, firstValueFrom, merge } from 'rxjs';
import { BasePageService } from '@app/services/base-page.service';
import { Progress, TaskUploadService, photoProgress, uploadMessage } from '@app/services/offline/task-upload.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { ReplyEnvelope, isSuccess } from '@app/services/request/reply-envelope';
import { Task } from '@app/services/task';
import { StoredTasksPage } from '@app/pages/offline-task/stored-tasks-page';

/**
 * The tick is optional, so a row that was never ticked counts as not chosen.
 */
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
    // The ticked rows are captured once, so a tick that changes during the removal does not alter
    // which rows leave the list.
    const chosen = this.chosen;
    if (!chosen.length) return this.showToast('请选择工单');
    await this.tasks.remove(chosen.map(({ id }) => id));
    this.removeFromList(chosen);
    this.showToast('删除成功');
  }

  submitTask(): Promise<void> {
    return this.uploading.run(async () => {
      const chosen = this.chosen;
      if (!chosen.length) return this.showToast('未选择任务');
      // One order without any checked point stops the whole batch: with counts of 3 and 0, nothing
      // is uploaded. A missing count is treated like 0.
      if (chosen.some(({ checkedCount }) => !checkedCount)) return this.showToast('存在任务未检');
      const loading = await this.basePageService.loading({ message: uploadMessage, duration: 0 });
      const progressOf = photoProgress(loading);
      // All uploads start here at the same time, each with a progress callback for its own id.
      const uploads = chosen.map((task) => this.uploadTask(task, progressOf(task.id)));
      // The first rejection ends the loading indicator, but the other uploads continue.
      const refused = await firstValueFrom(merge(...uploads).pipe(filter((reply) => !isSuccess(reply))), {
        defaultValue: undefined,
      });
      await loading.dismiss();
      // Announced before the replies are judged, because some orders may have been uploaded even
      // if another was refused.
      this.refreshService.addPage('OfflineTaskListPage');
      // Without a refusal the stream ends empty and the default value undefined is used. With one,
      // no chosen row is removed, not even those that succeeded.
      if (refused) return void this.basePageService.accepted(refused);
      await this.tasks.removeUploaded(chosen.map(({ id }) => id));
      this.removeFromList(chosen);
      this.showToast('提交成功');
    });
  }

  private get chosen(): TickedTask[] {
    return this.list.filter(({ isChecked }) => isChecked);
  }

  /** Uploads a work order, and shows the reason in its row if the backend refuses it. */
  private async uploadTask(task: Task, progress: Progress): Promise<ReplyEnvelope> {
    const reply = await this.uploads.uploadTask(task.id, this.tasks, progress);
    // Changes the row object in place, so each new reply replaces the reason left by an earlier
    // attempt.
    task.refusal = reply.msg;
    return reply;
  }

  private removeFromList(tasks: TickedTask[]): void {
    // Compares object identity, so the rows passed in must come from the list itself and not be
    // copies.
    this.pages.remove((task) => tasks.includes(task));
    this.refreshService.addPage('OfflineTaskListPage');
  }

  private showToast(message: string): void {
    void this.basePageService.toast({ message });
  }
}

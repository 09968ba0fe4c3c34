import { Component, inject } from '@angular/core';
import { BasePageService } from '@app/services/base-page.service';
import { OfflineUploadService, Progress, photoProgress } from '@app/services/offline/offline-upload.service';
import { OneAtATime } from '@app/services/one-at-a-time';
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
  private readonly uploads = inject(OfflineUploadService);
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
    await this.tell('删除成功');
  }

  submitTask(): Promise<void> {
    return this.uploading.run(async () => {
      const chosen = this.chosen;
      if (!chosen.length) return this.tell('未选择任务');
      if (chosen.some(({ checkedCount }) => !checkedCount)) return this.tell('存在任务未检');
      const loading = await this.basePageService.loading({ duration: 0 });
      try {
        const progressOf = photoProgress(loading);
        await Promise.all(chosen.map(({ id }) => this.uploadTask(id, progressOf(id))));
        await this.tasks.removeUploaded(chosen.map(({ id }) => id));
        this.takeOff(chosen);
        void this.tell('提交成功');
      } catch {
        void this.tell('提交失败');
      } finally {
        await loading.dismiss();
      }
    });
  }

  private get chosen(): TickedTask[] {
    return this.list.filter(({ isChecked }) => isChecked);
  }

  /** Fails with the upload. Nothing to send is as good as sent: an earlier try may have got through. */
  private async uploadTask(id: number, progress: Progress): Promise<void> {
    const outcome = await this.uploads.uploadTask(id, this.tasks, progress);
    if (outcome === 'refused') await this.tell('上传失败');
    if (outcome === 'refused' || outcome === 'failed') throw new Error(outcome);
  }

  private takeOff(tasks: TickedTask[]): void {
    this.pages.remove((task) => tasks.includes(task));
    this.refreshService.addPage('OfflineTaskListPage');
  }

  private tell(message: string): Promise<void> {
    return this.basePageService.toast({ message });
  }
}

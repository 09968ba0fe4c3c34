import { Component, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { CheckSheetTexts } from '../../../components/check-sheet/check-sheet';
import { InspectFormPage } from '../../../components/inspect-form/inspect-form-page';
import { GestureEvent } from '../../../components/pages/refreshable-page';
import { PhotoComponent } from '../../../components/photo/photo.component';
import { ReplyEnvelope, isSuccess } from '../../../services/backend/reply-envelope';
import { StorageService } from '../../../services/storage.service';
import { CheckPointRecord, DeviceCheckRecord, Task } from '../../../services/task';
import { TaskService } from '../../../services/task.service';

@Component({
  selector: 'app-inspect',
  templateUrl: '../../../components/inspect-form/inspect-form-page.html',
  styleUrl: '../../../components/inspect-form/inspect-form-page.scss',
  standalone: false,
})
export class InspectPage extends InspectFormPage {
  protected readonly texts: CheckSheetTexts = { incomplete: ({ checkName }) => `请完善 ${checkName} 信息`, marks: true };
  private readonly taskService = inject(TaskService);
  private readonly storageService = inject(StorageService);

  get executors(): string {
    return this.task?.taskExecutorsName?.join(',') ?? '';
  }

  async loadData(event?: GestureEvent): Promise<void> {
    const { taskId, checkPointId } = this;
    try {
      const { projectId } = this.commonService;
      const { checkPoint, task, devices } = await firstValueFrom(
        this.taskService.loadInspectData({ projectId, taskId, checkPointId }),
      );
      this.show(checkPoint, task, devices ?? []);
    } catch {
      await this.loadDataFromStorage().catch((error: unknown) => console.warn('The point is not on the phone', error));
    } finally {
      event?.target.complete();
    }
  }

  /** Answers stay: only a sheet that is still empty is loaded again. */
  doRefresh(event: GestureEvent): void {
    if (this.sheet.devices.length) event.target.complete();
    else void this.loadData(event);
  }

  protected async save(photos: PhotoComponent): Promise<void> {
    await this.showIndicator(10_000);
    const record = await this.buildRecord(photos);
    let reply: ReplyEnvelope;
    try {
      reply = await firstValueFrom(this.taskService.saveCheckRecord(record));
    } catch {
      return this.saveCheckRecord(record);
    }
    if (isSuccess(reply)) {
      this.refreshService.addPage('DeviceListPage');
      this.leave();
    } else if (reply.msg) {
      void this.basePageService.toast({ message: reply.msg });
    }
  }

  private async buildRecord(photos: PhotoComponent): Promise<CheckPointRecord> {
    // Photos that can't be uploaded now travel in the record itself.
    const imageUrls = await photos.startUpload().catch(() => photos.saveFormData().catch(() => []));
    const { id, taskName } = this.task as Task;
    return { ...this.checkPoint!, taskId: id, taskName, checkRecords: [...this.sheet.devices], imageUrls };
  }

  /** Puts a record that could not be sent into the queue, in place of an earlier one of the same point. */
  private async saveCheckRecord(record: CheckPointRecord): Promise<void> {
    const queued = {
      ...record,
      date: this.commonService.formatDate(new Date(), 'YYYY-MM-DD HH:mm'),
      taskCheckPointStatus: this.sheet.statusByItems,
    };
    try {
      await this.storageService
        .add('prepareSubmissions', queued)
        .catch(() => this.storageService.update('prepareSubmissions', queued));
      this.leave();
    } catch {
      void this.basePageService.toast({ message: '保存下载数据失败' });
    }
  }

  private leave(): void {
    void this.basePageService.toast({ message: '提交成功' });
    this.basePageService.back();
  }

  /** Fills the sheet from the copy that the home page keeps of the user's work orders. */
  private async loadDataFromStorage(): Promise<void> {
    this.isOffline = true;
    const points = await this.storageService.readByIndex('checkPoints', this.checkPointId, 'checkPointId');
    const checkPoint = points.find(({ taskId }) => taskId.includes(this.taskId));
    const task = await this.storageService.read('tasks', this.taskId);
    const stored = await this.storageService.readByIndex('devices', this.checkPointId, 'checkPointId');
    const devices = stored.map(async (device): Promise<DeviceCheckRecord> => {
      const items = await this.storageService.readByIndex('checkItems', device.deviceTypeId, 'deviceTypeId');
      const checkItemTaskList = items.filter(
        ({ periodType, checkAction }) => checkAction === 1 && (!periodType || periodType === task.periodType),
      );
      return { ...device, checkItemTaskList };
    });
    this.show(checkPoint, task, await Promise.all(devices));
  }
}

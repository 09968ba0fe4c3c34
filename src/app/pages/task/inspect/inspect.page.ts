import { Component, inject } from '@angular/core';
import { Subscription, catchError, finalize, firstValueFrom } from 'rxjs';
import { CheckSheetTexts } from '@app/components/inspection/check-sheet/check-sheet';
import { InspectFormPage } from '@app/components/inspection/inspect-form/inspect-form-page';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { PhotoComponent } from '@app/components/ui/photo/photo.component';
import { ReplyEnvelope, isSuccess } from '@app/services/request/reply-envelope';
import { StorageService } from '@app/services/offline/storage.service';
import { CheckPointRecord, DeviceCheckRecord } from '@app/services/task';
import { InspectData, TaskService } from '@app/services/task.service';

@Component({
  selector: 'app-inspect',
  templateUrl: '../../../components/inspection/inspect-form/inspect-form-page.html',
  styleUrl: '../../../components/inspection/check-sheet/point-page.scss',
  standalone: false,
})
export class InspectPage extends InspectFormPage {
  protected readonly texts: CheckSheetTexts = { incomplete: ({ checkName }) => `请完善 ${checkName} 信息`, marks: true };
  private readonly taskService = inject(TaskService);
  private readonly storageService = inject(StorageService);
  private load?: Subscription;

  get executors(): string {
    return this.task?.taskExecutorsName?.join(',') ?? '';
  }

  get isLoading(): boolean {
    return this.load?.closed === false;
  }

  /** A load that is still under way is dropped: its late reply would wipe out answers. */
  loadData(event?: GestureEvent): void {
    const { taskId, checkPointId } = this;
    this.load?.unsubscribe();
    this.load = this.taskService
      .loadInspectData({ taskId, checkPointId })
      .pipe(
        catchError(() => this.loadDataFromStorage()),
        finalize(() => event?.target.complete()),
      )
      .subscribe({
        next: (data) => this.show(data?.checkPoint, data?.task, data?.devices ?? []),
        error: (error: unknown) => console.warn('The point is not on the phone', error),
      });
  }

  /** Answers stay: only a sheet that is still empty is loaded again. */
  doRefresh(event: GestureEvent): void {
    if (this.sheet.devices.length) event.target.complete();
    else this.loadData(event);
  }

  protected async save(photos: PhotoComponent): Promise<string | undefined> {
    await this.showIndicator(10_000);
    const record = await this.buildRecord(photos);
    let reply: ReplyEnvelope;
    try {
      reply = await firstValueFrom(this.taskService.saveCheckRecord(record));
    } catch {
      return this.saveCheckRecord(record);
    }
    if (!isSuccess(reply)) return undefined;
    this.refreshService.addPage('DeviceListPage');
    return '提交成功';
  }

  private async buildRecord(photos: PhotoComponent): Promise<CheckPointRecord> {
    const imageUrls = await this.uploadPhotoTwo(photos);
    const taskName = this.task?.taskName ?? '';
    return { ...this.checkPoint!, taskId: this.taskId, taskName, checkRecords: [...this.sheet.devices], imageUrls };
  }

  /** Photos that can't be uploaded now travel in the record itself. */
  private uploadPhotoTwo(photos: PhotoComponent): Promise<string[]> {
    return photos.startUpload().catch(() => this.savePhoto(photos));
  }

  private savePhoto(photos: PhotoComponent): Promise<string[]> {
    return photos.saveFormData().catch(() => []);
  }

  /** Puts a record that could not be sent into the queue, in place of an earlier one of the same point. */
  private async saveCheckRecord(record: CheckPointRecord): Promise<string | undefined> {
    const queued = { ...record, date: this.commonService.formatDate(new Date(), 'YYYY-MM-DD HH:mm') };
    this.sheet.setPointStatus(queued);
    try {
      await this.storageService
        .add('prepareSubmissions', queued)
        .catch(() => this.storageService.update('prepareSubmissions', queued));
      return '提交成功';
    } catch {
      this.notSaved();
      return undefined;
    }
  }

  /** Fills the sheet from the copy that the home page keeps of the user's work orders. */
  private async loadDataFromStorage(): Promise<InspectData> {
    this.isOffline = true;
    const { storageService, taskId, checkPointId } = this;
    const points = await storageService.readByIndex('checkPoints', checkPointId, 'checkPointId');
    const task = await storageService.read('tasks', taskId);
    const stored = await storageService.readByIndex('devices', checkPointId, 'checkPointId');
    const devices = stored.map(async (device): Promise<DeviceCheckRecord> => {
      const items = await storageService.readByIndex('checkItems', device.deviceTypeId, 'deviceTypeId');
      const checkItemTaskList = items.filter(
        ({ periodType, checkAction }) => checkAction === 1 && (periodType ?? task.periodType) === task.periodType,
      );
      return { ...device, checkItemTaskList };
    });
    return { checkPoint: points.find((point) => point.taskId.includes(taskId)), task, devices: await Promise.all(devices) };
  }
}

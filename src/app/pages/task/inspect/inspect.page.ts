import { Component, inject } from '@angular/core';
import { Subscription, catchError, finalize } from 'rxjs';
import { InspectFormPage } from '@app/components/inspection/inspect-form/inspect-form-page';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { PhotoComponent } from '@app/components/ui/photo/photo.component';
import { isSuccess } from '@app/services/request/reply-envelope';
import { EventsService } from '@app/services/events.service';
import { CheckRecordQueue } from '@app/services/offline/check-record-queue';
import { StorageService } from '@app/services/offline/storage.service';
import { CheckItem, DeviceCheckRecord, QueuedRecord, pointInspected } from '@app/services/task';
import { InspectData, TaskService } from '@app/services/task.service';

@Component({
  selector: 'app-inspect',
  templateUrl: '../../../components/inspection/inspect-form/inspect-form-page.html',
  styleUrl: '../../../components/inspection/check-sheet/point-page.scss',
  standalone: false,
})
export class InspectPage extends InspectFormPage {
  private readonly taskService = inject(TaskService);
  private readonly storageService = inject(StorageService);
  private readonly queue = inject(CheckRecordQueue);
  private readonly eventsService = inject(EventsService);
  private readonly projectId = this.commonService.projectId || undefined;
  private load?: Subscription;

  get executors(): string {
    return this.task?.taskExecutorsName?.join(',') ?? '';
  }

  get isLoading(): boolean {
    return this.load?.closed === false;
  }

  /** A load that is still under way is dropped: its late reply would wipe out answers. */
  loadData(event?: GestureEvent): void {
    const { taskId, checkPointId, projectId } = this;
    this.load?.unsubscribe();
    this.load = this.taskService
      .loadInspectData({ taskId, checkPointId, projectId })
      .pipe(
        catchError(() => this.loadDataFromStorage()),
        finalize(() => event?.target.complete()),
      )
      .subscribe({
        next: (data) => void this.show(data?.checkPoint, data?.task, data?.devices ?? []),
        error: (error: unknown) => console.warn('The point is not on the phone', error),
      });
  }

  /** Answers stay: only a sheet that is still empty is loaded again. */
  doRefresh(event: GestureEvent): void {
    if (this.sheet.devices.length) event.target.complete();
    else this.loadData(event);
  }

  protected incomplete({ checkName }: CheckItem): string {
    return `请完善 ${checkName} 信息`;
  }

  protected async save(photos: PhotoComponent): Promise<string | undefined> {
    await this.showIndicator(10_000);
    try {
      const record = await this.buildRecord(photos);
      const reply = await this.queue.submit(record);
      if (reply && !isSuccess(reply)) {
        if (reply.msg) void this.basePageService.toast({ message: reply.msg });
        return undefined;
      }
      // Both tell how far the work order is.
      if (reply) ['DeviceListPage', 'TaskListPage'].forEach((page) => this.refreshService.addPage(page));
      this.eventsService.publish(pointInspected, record);
      return '提交成功';
    } catch {
      this.notSaved();
      return undefined;
    }
  }

  /** The record belongs to the project in which the sheet was opened, wherever the user goes meanwhile. */
  private async buildRecord(photos: PhotoComponent): Promise<QueuedRecord> {
    const { taskId, projectId } = this;
    const now = new Date();
    const createTime = this.commonService.formatDate(now, 'YYYY-MM-DD HH:mm:ss');
    const record = {
      ...this.checkPoint!,
      projectId: this.checkPoint!.projectId ?? projectId,
      taskId,
      taskName: this.task?.taskName ?? '',
      checkRecords: this.sheet.devices.map((device) => ({ ...device, createTime })),
      // There may be none, where photos are switched off.
      imageUrls: await photos.saveFormData().catch(() => []),
      date: this.commonService.formatDate(now, 'YYYY-MM-DD HH:mm'),
    };
    this.sheet.setPointStatus(record);
    return record;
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

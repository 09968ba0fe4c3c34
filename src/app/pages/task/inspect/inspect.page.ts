/*
 * Fills the inspection form for one check point of a work order and hands in the result. Data
 * comes from the backend or, through orCopy, from the work orders stored on the phone, and both
 * sources deliver the same shape, so one handler passes either to the base class. The load
 * subscription is the shared state: it tells whether a request is running and lets a new load
 * cancel it.
 */
import { Component, inject } from '@angular/core';
import { Subscription, finalize } from 'rxjs';
import { InspectFormPage } from '@app/components/inspection/inspect-form/inspect-form-page';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { orCopy } from '@app/services/offline/or-copy';
import { StorageService } from '@app/services/offline/storage.service';
import { missingBy } from '@app/services/request/readers';
import { CheckItem, DeviceCheckRecord } from '@app/services/task';
import { InspectData, TaskService } from '@app/services/task.service';

/**
 * The isCopy flag is set only by loadDataFromStorage, so its absence means that the backend served
 * the data.
 */
type Loaded = InspectData & { isCopy?: boolean };

@Component({
  selector: 'app-inspect',
  templateUrl: '../../../components/inspection/inspect-form/inspect-form-page.html',
  styleUrl: '../../../components/inspection/check-sheet/point-page.scss',
  standalone: false,
})
export class InspectPage extends InspectFormPage {
  private readonly taskService = inject(TaskService);
  private readonly storageService = inject(StorageService);
  private load?: Subscription;

  get executors(): string {
    return this.task?.taskExecutorsName?.join(',') ?? '';
  }

  get isLoading(): boolean {
    // A subscription closes on completion, on an error and on unsubscribe, so this is false after
    // each of them. Before the first load there is no subscription, and the comparison with false
    // also yields false.
    return this.load?.closed === false;
  }

  /** Cancels the previous request, because a late response would overwrite the user's entries. */
  loadData(event?: GestureEvent): void {
    const { taskId, checkPointId, projectId } = this;
    this.load?.unsubscribe();
    const served = this.taskService.loadInspectData({ taskId, checkPointId, projectId });
    // The finalize callback also runs on unsubscribe, so a pull gesture whose request gets
    // cancelled by a newer load still ends its spinner.
    this.load = orCopy<Loaded | undefined>(served, () => this.loadDataFromStorage())
      .pipe(finalize(() => event?.target.complete()))
      .subscribe({
        next: (data) => {
          // Data can be undefined when the phone has no matching check point. The form then gets
          // no check point, no task and an empty device list, and isOffline stays false.
          this.isOffline = !!data?.isCopy;
          const devices = data ? data.devices : [];
          this.show(data?.checkPoint, data?.task, devices).catch((failure) => (this.none = missingBy(failure)));
        },
        // There is no copy on the phone either.
        error: (failure) => (this.none = missingBy(failure)),
      });
  }

  protected incomplete({ checkName }: CheckItem): string {
    return `请完善 ${checkName} 信息`;
  }

  protected async save(): Promise<string | undefined> {
    await this.showIndicator(10_000);
    return this.handIn();
  }

  /** Loads the data from the work orders that are copied to the phone. */
  private async loadDataFromStorage(): Promise<Loaded | undefined> {
    const { storageService, taskId, checkPointId } = this;
    const points = await storageService.readByIndex('checkPoints', checkPointId, 'checkPointId');
    // A check point can belong to several work orders, so the index lookup by check point alone is
    // not enough.
    const checkPoint = points.find((point) => point.taskId.includes(taskId));
    if (!checkPoint) return undefined;
    const task = await storageService.read('tasks', taskId);
    const stored = await storageService.readByIndex('devices', checkPointId, 'checkPointId');
    const devices = stored.map(async (device): Promise<DeviceCheckRecord> => {
      const items = await storageService.readByIndex('checkItems', device.deviceTypeId, 'deviceTypeId');
      // An item without its own periodType takes that of the work order and therefore passes. With
      // a work order of period 2, items with 2 or no period stay and an item with 1 drops out, as
      // does one whose checkAction isn't 1.
      const checkItemTaskList = items.filter(
        ({ periodType, checkAction }) => checkAction === 1 && (periodType ?? task.periodType) === task.periodType,
      );
      return { ...device, checkItemTaskList };
    });
    return { checkPoint, task, devices: await Promise.all(devices), isCopy: true };
  }
}

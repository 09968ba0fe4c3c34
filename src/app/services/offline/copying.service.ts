import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { FaultService } from '@app/services/fault.service';
import { isMissing } from '@app/services/request/readers';
import { ignoreRejection } from '@app/services/request/ignore-rejection';
import { SignedInState } from '@app/services/session/signed-in-state';
import { TaskCheckPoint, TaskDevice, TaskStatus } from '@app/services/task';
import { TaskService } from '@app/services/task.service';
import { FaultTypeCache } from './fault-type-cache';
import { Copy, StorageService } from './storage.service';

const allRows = { pageIndex: 1, pageSize: 0 };
const patrol = 0;

interface CopiedOrder {
  taskCheckPointList?: TaskCheckPoint[];
  deviceList?: TaskDevice[];
}

/** Copies the data for inspections to the phone in the background, so that they are available offline. */
@Injectable({ providedIn: 'root' })
export class CopyingService {
  private readonly state = inject(SignedInState);
  private readonly faultTypes = inject(FaultTypeCache);
  private readonly faultService = inject(FaultService);
  private readonly taskService = inject(TaskService);
  private readonly storageService = inject(StorageService);
  /** The user and project whose data are being copied. */
  private running = '';

  /** Starts copying, unless the data of this user and project are already being copied. */
  getOfflineData(): void {
    const scope = this.scope;
    if (this.running === scope) return;
    this.running = scope;
    void this.load(scope);
  }

  private get scope(): string {
    return `${this.state.user.id} ${this.state.projectId}`;
  }

  private async load(scope: string): Promise<void> {
    const results = await Promise.allSettled([this.faultTypes.refresh(), this.getDeviceItem(), this.loadExecutingTasks(scope)]);
    if (this.running === scope) this.running = '';
    // Rejections are ignored, because the user has not started these requests.
    const failure = results.find((result) => result.status === 'rejected' && !isMissing(result.reason));
    if (failure?.status === 'rejected') throw failure.reason;
  }

  private async getDeviceItem(): Promise<void> {
    const items = await firstValueFrom(this.faultService.findCheckItemList(allRows));
    await this.storageService.updateAll('checkItems', items);
    const types = new Set(items.map(({ deviceTypeId }) => deviceTypeId));
    await this.dropGone('checkItems', items, ({ deviceTypeId }) => types.has(deviceTypeId));
  }

  /** Loads one work order after another, so that requests by the user stay fast. */
  private async loadExecutingTasks(scope: string): Promise<void> {
    const query = { ...allRows, taskStatusArr: [TaskStatus.Executing], taskType: patrol };
    const list = await firstValueFrom(this.taskService.getTaskList(query));
    if (scope !== this.scope) return;
    // If the response does not contain all rows, missing work orders may still exist.
    if (list.rows.length >= list.total) await this.dropOthers(new Set(list.rows.map(({ id }) => id)));
    const devices: TaskDevice[] = [];
    const points = new Set<number>();
    for (const { id } of list.rows) {
      if (scope !== this.scope) return;
      const { taskCheckPointList = [], deviceList } = (await this.loadCheckPoints(id, scope)) ?? {};
      if (!deviceList) continue;
      devices.push(...deviceList);
      for (const { checkPointId } of taskCheckPointList) points.add(checkPointId);
    }
    if (scope === this.scope) await this.dropGone('devices', devices, ({ checkPointId }) => points.has(checkPointId));
  }

  /**
   * Deletes copies of rows that no longer exist. `isListed` selects the copies that `rows` would contain if they
   * existed.
   */
  private async dropGone<S extends 'devices' | 'checkItems'>(
    store: S,
    rows: { id: number }[],
    isListed: (copy: Copy<S>) => boolean,
  ): Promise<void> {
    const left = new Set(rows.map(({ id }) => id));
    const gone = (await this.storageService.readAll(store)).filter((copy) => isListed(copy) && !left.has(copy.id));
    await this.storageService.removeAll(
      store,
      gone.map(({ id }) => id),
    );
  }

  /** Deletes copies of work orders in this project that are no longer active. */
  private async dropOthers(executing: Set<number>): Promise<void> {
    const project = this.state.projectId;
    const copies = (await this.storageService.readAll('checkPoints')).filter(({ projectId }) => projectId === project);
    const ended = new Set(copies.flatMap(({ taskId }) => taskId).filter((id) => !executing.has(id)));
    const changed = copies
      .filter(({ taskId }) => taskId.some((id) => ended.has(id)))
      .map((point) => ({ ...point, taskId: point.taskId.filter((id) => executing.has(id)) }));
    await this.storageService.removeAll('tasks', [...ended]);
    await this.storageService.updateAll('checkPoints', changed);
    await this.storageService.removeAll(
      'checkPoints',
      changed.filter(({ taskId }) => !taskId.length).map(({ id }) => id),
    );
  }

  private async loadCheckPoints(taskId: number, scope: string): Promise<CopiedOrder | undefined> {
    const request = this.taskService.loadCheckPointList({ id: taskId, ...allRows }).pipe(ignoreRejection);
    const order = await firstValueFrom(request, { defaultValue: undefined });
    const { task, taskCheckPointList, deviceList } = order ?? {};
    if (!task || scope !== this.scope) return undefined;
    try {
      await this.storageService.updateAll('tasks', [task]);
      // The devices come first: if the app closes in between, a check point without devices would look empty.
      const devices = (deviceList ?? []).map((device) => ({ ...device, deviceCount: device.num, deviceId: device.id }));
      await this.storageService.updateAll('devices', devices);
      const points = (taskCheckPointList ?? []).map((point) => ({ ...point, taskId: [taskId] }));
      await this.storageService.updateAll('checkPoints', points, (point, stored) => ({
        ...point,
        taskId: [...new Set([...stored.taskId, taskId])],
      }));
      return order;
    } catch (error) {
      console.warn(`Work order ${taskId} could not be copied`, error);
      return undefined;
    }
  }
}

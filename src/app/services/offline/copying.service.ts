import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { FaultService } from '@app/services/fault.service';
import { isMissing } from '@app/services/request/readers';
import { withoutRefusals } from '@app/services/request/without-refusals';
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

/** Copies what inspections need onto the phone, behind the screen, for when the network fails later. */
@Injectable({ providedIn: 'root' })
export class CopyingService {
  private readonly state = inject(SignedInState);
  private readonly faultTypes = inject(FaultTypeCache);
  private readonly faultService = inject(FaultService);
  private readonly taskService = inject(TaskService);
  private readonly storageService = inject(StorageService);
  /** Whose data is on its way. */
  private running = '';

  /** While the data of this user and project is still on its way, a further call changes nothing. */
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
    // Nobody has asked for what was refused.
    const failure = results.find((result) => result.status === 'rejected' && !isMissing(result.reason));
    if (failure?.status === 'rejected') throw failure.reason;
  }

  private async getDeviceItem(): Promise<void> {
    const items = await firstValueFrom(this.faultService.findCheckItemList(allRows));
    await this.storageService.updateAll('checkItems', items);
    const types = new Set(items.map(({ deviceTypeId }) => deviceTypeId));
    await this.dropGone('checkItems', items, ({ deviceTypeId }) => types.has(deviceTypeId));
  }

  /** One task after the other: whatever the user asks for meanwhile finds the network and the processor free. */
  private async loadExecutingTasks(scope: string): Promise<void> {
    const query = { ...allRows, taskStatusArr: [TaskStatus.Executing], taskType: patrol };
    const list = await firstValueFrom(this.taskService.getTaskList(query));
    if (scope !== this.scope) return;
    // A backend may cap its pages: what it leaves out is not gone.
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

  /** Removes copies of what is gone from the registry. `isListed` selects the copies that would be among the rows otherwise. */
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

  /** Work orders of this project that are done or gone need no copy any more. */
  private async dropOthers(executing: Set<number>): Promise<void> {
    const project = this.state.projectId;
    const points = (await this.storageService.readAll('checkPoints')).filter(
      ({ projectId, taskId }) => projectId === project && !taskId.some((id) => executing.has(id)),
    );
    const tasks = new Set(points.flatMap(({ taskId }) => taskId));
    await this.storageService.removeAll('tasks', [...tasks]);
    await this.storageService.removeAll(
      'checkPoints',
      points.map(({ id }) => id),
    );
  }

  private async loadCheckPoints(taskId: number, scope: string): Promise<CopiedOrder | undefined> {
    const request = this.taskService.loadCheckPointList({ id: taskId, ...allRows }).pipe(withoutRefusals);
    const order = await firstValueFrom(request, { defaultValue: undefined });
    const { task, taskCheckPointList, deviceList } = order ?? {};
    if (!task || scope !== this.scope) return undefined;
    try {
      await this.storageService.updateAll('tasks', [task]);
      // Before the points: the app may end at any time, and a point without them would look empty.
      const devices = (deviceList ?? []).map((device) => ({ ...device, deviceCount: device.num, deviceId: device.id }));
      await this.storageService.updateAll('devices', devices);
      const points = (taskCheckPointList ?? []).map((point) => ({ ...point, taskId: [taskId] }));
      await this.storageService.updateAll('checkPoints', points, (point, stored) => ({
        ...point,
        taskId: [...new Set([...stored.taskId, taskId])],
      }));
      return order;
    } catch (error) {
      console.warn(`Task ${taskId} is not on the phone`, error);
      return undefined;
    }
  }
}

/*
 * Shows one check point with its devices and leads to its work orders, using copies on the phone
 * where the backend cannot be reached. Navigation and refresh both go through `show`, which
 * replaces `view` and starts `init`; the loaders fill the object they were given, not `this.view`.
 * The tasks depend on the `qrNo` from the details, so `taskList` waits for `view.loaded` before
 * `view.tasks`. The actions pass the id or the loaded data on to other screens as route or query
 * parameters.
 */
import { Component, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { NavController } from '@ionic/angular';
import { firstValueFrom } from 'rxjs';
import { RefreshablePage } from '@app/components/lists/refreshable-page';
import { queryChanges } from '@app/screen';
import { BasePageService } from '@app/services/base-page.service';
import { CommonService } from '@app/services/common.service';
import { CheckPointInfo, DeviceRow } from '@app/services/device';
import { DeviceService } from '@app/services/device.service';
import { recordsAt } from '@app/services/kept/check-record-delivery';
import { Outbox } from '@app/services/kept/outbox';
import { OneAtATime } from '@app/services/one-at-a-time';
import { orCopy } from '@app/services/offline/or-copy';
import { StorageService } from '@app/services/offline/storage.service';
import { isMissing, missingBy } from '@app/services/request/readers';
import { undefinedToNulls } from '@app/services/request/reply-envelope';
import { registerCodes } from '@app/services/scan.service';
import { Stay } from '@app/services/stay';
import { Task } from '@app/services/task';
import { toDeviceRow, toPointInfo } from './local-copies';

type TaskChoice = Pick<Task, 'id' | 'taskName'>;

/** Data of one check point. Each navigation creates a new object, so that late responses change only the old one. */
class PointView {
  /** Undefined while loading, like `devList`. */
  pointData?: Partial<CheckPointInfo>;
  devList?: DeviceRow[];
  /** Work orders that include the check point. */
  tasks: Promise<TaskChoice[]> = Promise.resolve([]);
  /**
   * Undefined until `show` starts `init`; `taskList` waits for it.
   */
  loaded?: Promise<void>;
  loading = true;
  /** Whether some data could be loaded neither from the backend nor from the phone. */
  isMissing = false;

  constructor(readonly id: string) {}
}

/** Details of a registered check point, with its devices and the available actions. */
@Component({
  selector: 'app-point-info',
  templateUrl: 'point-info.page.html',
  styleUrl: 'point-info.page.scss',
  standalone: false,
})
export class PointInfoPage extends RefreshablePage {
  protected override readonly constructorName = 'PointInfoPage';
  /**
   * A placeholder without an id, until the route's parameters reach `show`.
   */
  view = new PointView('');
  private mayRegister = false;
  /** Whether the scanner or the registration form opened this screen. Going back skips them. */
  readonly isScanned = this.wasOpenedFrom('/scan');
  readonly isNew = this.wasOpenedFrom('/point-register');
  readonly opening = new OneAtATime();

  private readonly deviceService = inject(DeviceService);
  private readonly commonService = inject(CommonService);
  private readonly storageService = inject(StorageService);
  private readonly outbox = inject(Outbox);
  private readonly basePageService = inject(BasePageService);
  private readonly navigation = inject(NavController);
  private readonly stay = new Stay();

  constructor() {
    super();
    queryChanges(inject(ActivatedRoute)).subscribe(({ id = '' }) => this.show(id));
  }

  get isOtherProject(): boolean {
    const { pointData } = this.view;
    // False while the details load. `Number` lets a project id given as text match: '12' equals
    // 12.
    return !!pointData && Number(pointData.projectId) !== this.commonService.projectId;
  }

  get canRegister(): boolean {
    return !this.isOtherProject && this.mayRegister;
  }

  doRefresh(): void {
    this.show(this.view.id);
  }

  taskList(): Promise<void> {
    return this.opening.run(async () => {
      const { view } = this;
      await view.loaded;
      const tasks = await view.tasks;
      // During the wait, the user may have left the screen or moved to another check point, whose
      // tasks would be different ones.
      if (this.stay.over || view !== this.view) return;
      // A failed request yields a marked value instead of an exception. It must be checked before
      // the length, or a failure could be reported as having no tasks.
      if (isMissing(tasks)) void this.basePageService.toast({ message: tasks.why });
      else if (!tasks.length) void this.basePageService.toast({ message: '暂无巡查任务' });
      else if (tasks.length === 1) await this.selectTask(tasks[0].id);
      else await this.chooseTask(tasks);
    });
  }

  /** Opens the inspection form, or the existing record if it is still waiting to be sent. */
  async selectTask(taskId?: number): Promise<void> {
    // The radio alert passes undefined if the user confirms without a selection.
    if (!taskId) return;
    const { id } = this.view;
    // An outbox that cannot be read counts as empty, so the inspection form still opens.
    const records = await this.outbox.list('checkRecord').catch(() => []);
    if (this.stay.over) return;
    // Refused records do not count. For task 3 and check point 7, a waiting record with id 9 opens
    // /patrol-record/3/7/-1/9; without one, /inspect/3/7 opens.
    const sent = recordsAt(records, taskId, Number(id)).find(({ refusal }) => !refusal);
    void this.navigation.navigateForward(sent ? ['/patrol-record', taskId, id, -1, sent.id] : ['/inspect', taskId, id]);
  }

  toEdit(): void {
    const { id, pointData, devList } = this.view;
    // `JSON.stringify` leaves out undefined fields, so they are turned into nulls first. Devices
    // that are not loaded are passed as an empty list.
    const info = JSON.stringify(undefinedToNulls({ ...pointData, card: devList ?? [] }));
    void this.navigation.navigateForward('/point-register', { queryParams: { id, info, type: 1 } });
  }

  toPath(path: string): void {
    const { id, pointData } = this.view;
    void this.navigation.navigateForward(path, { queryParams: { id, params: JSON.stringify(pointData) } });
  }

  toTask(): void {
    void this.navigation.navigateForward(['/patrol-record', 0, this.view.id, 0, 0]);
  }

  private show(id: string): void {
    this.takeChange();
    this.view = new PointView(id);
    // Asked again with each new view, but stored on the page, because the permission does not
    // depend on the check point.
    this.commonService.holds(...registerCodes).subscribe((may) => (this.mayRegister = may));
    this.view.loaded = this.init(this.view);
  }

  private async init(view: PointView): Promise<void> {
    // Both loaders catch their own errors, so `loading` ends and `loaded` resolves even if
    // requests fail.
    await Promise.all([this.getFindDeviceList(view), this.findCheckPointDetails(view)]);
    view.loading = false;
  }

  private async getFindDeviceList(view: PointView): Promise<void> {
    const copies = async () => {
      const rows = await this.storageService.readByIndex('devices', Number(view.id), 'checkPointId');
      // Undefined means that there is no copy. An empty list would look like a check point without
      // devices.
      return rows.length ? rows.map(toDeviceRow) : undefined;
    };
    try {
      view.devList = await firstValueFrom(orCopy(this.deviceService.findDeviceList({ checkPointId: view.id }), copies));
    } catch {
      view.isMissing = true;
    }
  }

  private async findCheckPointDetails(view: PointView): Promise<void> {
    const copy = async () => {
      // Several stored rows can match the check point; the first one is used.
      const [row] = await this.storageService.readByIndex('checkPoints', Number(view.id), 'checkPointId');
      return row && toPointInfo(row);
    };
    try {
      const details = this.deviceService.findCheckPointDetails({ id: view.id });
      const point = await firstValueFrom(orCopy<Partial<CheckPointInfo> | undefined>(details, copy));
      // Without a `qrNo` there is nothing to look up tasks by: `pointData` stays undefined and
      // `tasks` stays an empty list.
      if (!point?.qrNo) return;
      view.pointData = point;
      // Not awaited, so that the details do not wait for the tasks.
      view.tasks = this.loadTasks(point.qrNo);
    } catch {
      view.isMissing = true;
    }
  }

  private loadTasks(qrNo: string): Promise<TaskChoice[]> {
    const copies = async () => {
      const points = await this.storageService.readByIndex('checkPoints', qrNo, 'qrNo');
      // The copies of a check point can name the same order: `taskId` lists [1, 2] and [2, 3] give
      // 1, 2 and 3, and each is read once.
      const ids = new Set(points.flatMap(({ taskId }) => taskId));
      // With `allSettled`, an order that cannot be read is skipped and does not discard the
      // others.
      const tasks = await Promise.allSettled([...ids].map((id) => this.storageService.read('tasks', Number(id))));
      const found = tasks.flatMap((task) => (task.status === 'fulfilled' ? [task.value] : []));
      return found.length ? found : undefined;
    };
    return firstValueFrom(orCopy<TaskChoice[]>(this.deviceService.findDeviceTasks(qrNo), copies)).catch(missingBy);
  }

  private chooseTask(tasks: TaskChoice[]): Promise<void> {
    return this.basePageService.alert({
      header: '选择任务',
      inputs: tasks.map(({ id, taskName }) => ({ type: 'radio', label: taskName, value: id })),
      buttons: [
        { text: '取消', role: 'cancel' },
        { text: '确定', handler: (id?: number) => void this.selectTask(id) },
      ],
    });
  }

  /**
   * Must run while the page is constructed, as the field initializers do: `inject` needs that
   * context, and `currentNavigation()` returns null once the navigation has ended.
   */
  private wasOpenedFrom(path: string): boolean {
    const before = inject(Router).currentNavigation()?.previousNavigation?.finalUrl;
    // Compares the path without its parameters: '/scan;a=1?b=2' becomes '/scan', while
    // '/scan-cccf' does not match it.
    return before?.toString().split(/[?;]/)[0] === path;
  }
}

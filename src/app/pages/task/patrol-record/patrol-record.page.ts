/*
 * Shows the record of an inspected check point, either from the backend or from the outbox on the
 * phone. The route's status decides: -1 reads the waiting record, other values request it through
 * loadData. In the first case the route's id is an outbox id, in the second a record id, so the
 * two must not be mixed. If the waiting record has left the outbox in the meantime, the page falls
 * back to the backend.
 */
import { Component, inject } from '@angular/core';
import { Subscription, finalize } from 'rxjs';
import { CheckRecordPage } from '@app/components/inspection/check-record/check-record-page';
import { recordTip } from '@app/components/inspection/check-sheet/check-item-tips';
import { GestureEvent } from '@app/components/lists/refreshable-page';
import { SubmittedRecord } from '@app/services/kept/check-record-delivery';
import { Outbox } from '@app/services/kept/outbox';
import { StorageService } from '@app/services/offline/storage.service';
import { isMissing } from '@app/services/request/readers';
import { PatrolRecord, TaskService } from '@app/services/task.service';

/** Value of the route's status parameter for a record that is still waiting on the phone. */
const queued = -1;

@Component({
  selector: 'app-patrol-record',
  templateUrl: '../../../components/inspection/check-record/check-record-page.html',
  styleUrls: [
    '../../../components/inspection/check-sheet/point-page.scss',
    '../../../components/inspection/check-record/check-record-page.scss',
  ],
  standalone: false,
})
export class PatrolRecordPage extends CheckRecordPage {
  /** Id of the record to load, or 0 if the backend selects one. */
  id = this.taskStatus === queued ? 0 : Number(this.route.get('id'));
  /**
   * Replaced by each loaded record, and the source of the entries in the chooser.
   */
  oldCheckRecord: { id: number; createTime: string }[] = [];
  /** Without a work order, the user can select any record of the check point. */
  override readonly chooseRecord = this.taskId === 0 ? () => this.openChooser() : undefined;
  /**
   * Assigned as a function reference, so the base class can call it for the items it shows.
   */
  override readonly tip = recordTip;
  protected override readonly constructorName = 'PatrolRecordPage';

  private readonly taskService = inject(TaskService);
  private readonly storageService = inject(StorageService);
  private readonly outbox = inject(Outbox);
  private load?: Subscription;

  get executors(): string {
    return this.task?.taskExecutorsName?.join(',') ?? '';
  }

  override ngOnInit(): void {
    if (this.taskStatus === queued) void this.loadDataFromStorage();
    else this.loadData();
  }

  loadData(event?: GestureEvent, id = this.id): void {
    const { checkPointId, taskId } = this;
    this.load?.unsubscribe();
    this.none = undefined;
    // Spreading 0 adds no property, so a taskId or id of 0 is left out of the request instead of
    // being sent as a real id.
    this.load = this.taskService
      .loadPatroRecord({ checkPointId, ...(taskId && { taskId }), ...(id && { id }) })
      .pipe(finalize(() => event?.target.complete()))
      .subscribe((record) => {
        // A failed load must not wipe a record that is already on the screen. The reason is shown
        // only while there is no check point yet.
        if (isMissing(record)) {
          if (!this.checkPoint) this.none = record;
          return;
        }
        // Set only after a successful load, so that the chooser keeps marking the record that is
        // actually shown if switching to another one fails.
        this.id = id;
        this.showRecord(record ?? {});
      });
  }

  checkChange(id?: number): void {
    // Confirming without a selection gives no id, and the current record needs no second request.
    if (id && id !== this.id) this.loadData(undefined, id);
  }

  private showRecord(record: PatrolRecord): void {
    // An empty reply arrives here as an object without keys and is shown as an empty result rather
    // than as a blank record.
    this.none = Object.keys(record).length ? undefined : [];
    this.oldCheckRecord = record.oldCheckRecord ?? [];
    this.show(record.TaskCheckPoint, record.task, record.checkRecords, record.imageUrls);
  }

  private async loadDataFromStorage(): Promise<void> {
    try {
      const record = (await this.outbox.read<SubmittedRecord>(Number(this.route.get('id'))))?.value;
      // The record was sent after the list was loaded.
      if (!record) return this.loadData();
      // The work order may not be copied to the phone. The record is then shown with just the task
      // name that it carries itself.
      const task = await this.storageService.read('tasks', this.taskId).catch(() => undefined);
      this.show(record, { ...task, taskName: record.taskName }, record.checkRecords, record.imageUrls);
    } catch {
      this.none = [];
      void this.basePageService.toast({ message: '获取数据错误' });
    }
  }

  private openChooser(): void {
    void this.basePageService.alert({
      header: '选择时间',
      inputs: this.oldCheckRecord.map(({ id, createTime }) => ({
        type: 'radio',
        label: createTime,
        value: id,
        checked: id === this.id,
      })),
      buttons: [
        { text: '取消', role: 'cancel' },
        { text: '确定', handler: (id?: number) => this.checkChange(id) },
      ],
    });
  }
}

/*
 * Keeps the list of check records that wait in the outbox, filters it by a search text and offers
 * to send or delete them. Sending and deleting change only the outbox; the rows here follow when
 * the offlineUploaded event triggers a new load. Both load and search end in show, which is the
 * one place that sets the two lists and reports when the queue has run empty.
 */
import { DestroyRef, Injectable, inject } from '@angular/core';
import { Subject } from 'rxjs';
import { NetworkService } from '@app/platform/network';
import { BasePageService } from '@app/services/base-page.service';
import { EventsService } from '@app/services/events.service';
import { OneAtATime } from '@app/services/one-at-a-time';
import { SubmittedRecord } from '@app/services/kept/check-record-delivery';
import { Outbox, WaitingItem } from '@app/services/kept/outbox';
import { StorageService } from '@app/services/offline/storage.service';
import { Task } from '@app/services/task';

/** `waitingId` identifies the record, because a check point may have several. */
export type RecordRow = SubmittedRecord & { waitingId: number; refusal?: string; sentAt?: number; task?: Task };

/**
 * The outbox fields come after the spread, so they win over fields of the same name in the record.
 */
const toRow = ({ id: waitingId, value, refusal, sentAt }: WaitingItem<SubmittedRecord>): RecordRow => ({
  ...value,
  waitingId,
  refusal,
  sentAt,
});

/** Check records that are waiting on the phone, for the list of work orders. */
@Injectable()
export class RecordQueue {
  /**
   * Holds the rows regardless of the search. The emptiness check and deleteAll rely on it, so
   * deleteAll also removes rows that the search hides.
   */
  allOfflineData: RecordRow[] = [];
  /** The records that match the search. */
  offlineList: RecordRow[] = [];
  /** Emits when the last record has been sent or deleted. */
  readonly emptied = new Subject<void>();

  private query = '';
  private readonly storageService = inject(StorageService);
  private readonly outbox = inject(Outbox);
  private readonly basePageService = inject(BasePageService);
  private readonly network = inject(NetworkService);
  private readonly uploading = new OneAtATime();

  constructor() {
    // Updates the list each time records have been sent or deleted.
    const uploaded = inject(EventsService).subscribe('offlineUploaded', () => void this.load());
    // TaskListPage provides this class itself, so the queue ends with the page. Without this, the
    // handler would go on loading for a discarded queue.
    inject(DestroyRef).onDestroy(() => uploaded.unsubscribe());
  }

  get haveOfflineData(): boolean {
    return this.allOfflineData.length > 0;
  }

  async load(): Promise<void> {
    const records = (await this.outbox.list('checkRecord')).map(toRow);
    this.show(records);
    // The rows are shown first and get their work orders afterwards. This works because addTask
    // changes the same objects that the lists already hold.
    await Promise.all(records.map((record) => this.addTask(record)));
  }

  search(event: Event): void {
    this.query = ((event.target as HTMLInputElement).value ?? '').toLowerCase();
    this.show(this.allOfflineData);
  }

  upload(): Promise<void> {
    if (!this.network.connected) return this.basePageService.toast({ message: '请连接网络' });
    return this.uploading.run(async () => {
      const loading = await this.basePageService.loading({ message: '上传中，请稍等...', duration: 10_000 });
      // The indicator closes even if sending fails. It also closes by itself after 10 seconds,
      // while the sending may still go on.
      await this.outbox.sendAll().finally(() => loading.dismiss());
    });
  }

  deleteAll(): Promise<void> {
    return this.basePageService.alertCancel({ message: '确定删除吗?' }, async () => {
      for (const { waitingId } of this.allOfflineData) await this.outbox.remove(waitingId);
      void this.basePageService.toast({ message: '删除成功' });
    });
  }

  async delete({ waitingId }: RecordRow): Promise<void> {
    await this.outbox.remove(waitingId);
    void this.basePageService.toast({ message: '删除成功' });
  }

  private show(records: RecordRow[]): void {
    const holds = (text?: string) => text?.toLowerCase().includes(this.query);
    // Must be computed before the list is replaced, since it compares old and new. Going from 2
    // records to 0 emits, while loading an empty queue twice does not.
    const isEmptied = this.haveOfflineData && !records.length;
    this.allOfflineData = records;
    this.offlineList = records.filter(({ checkPointName, qrNo }) => !this.query || holds(checkPointName) || holds(qrNo));
    if (isEmptied) this.emptied.next();
  }

  private async addTask(record: RecordRow): Promise<void> {
    // A work order that can't be read leaves the row without a task, so one failure doesn't reject
    // the whole load.
    record.task = await this.storageService.read('tasks', record.taskId).catch(() => undefined);
  }
}

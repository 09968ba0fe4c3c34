import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { NetworkService } from '@app/platform/network';
import { EventsService } from '@app/services/events.service';
import { PhotoService } from '@app/services/photo/photo.service';
import { ReplyEnvelope, isSuccess } from '@app/services/request/reply-envelope';
import { SignedInState } from '@app/services/session/signed-in-state';
import { Delivery, QueuedRecord } from '@app/services/task';
import { TaskService } from '@app/services/task.service';
import { StorageService, queueKey } from './storage.service';

/** Brings one photo to the backend, and gives its address there. */
type Upload = (photo: string) => Promise<string>;

/**
 * The one road of a check record to the backend: it is stored on the phone first, then sent, and removed once the backend
 * has it. So it outlives a lost network, the end of the app and that of the session, and arrives once.
 */
@Injectable({ providedIn: 'root' })
export class CheckRecordQueue {
  private readonly state = inject(SignedInState);
  private readonly network = inject(NetworkService);
  private readonly storageService = inject(StorageService);
  private readonly taskService = inject(TaskService);
  private readonly photoService = inject(PhotoService);
  private readonly eventsService = inject(EventsService);
  /** The records under way: whoever wants to send one that is gets the same answer. */
  private readonly sending = new Map<string, Promise<ReplyEnvelope>>();
  private readonly uploadWaiting: Upload = async (photo) => (await this.taskService.uploadOfflineImage([photo]))[0];
  /** The run of the queue that was started last. */
  private run: Promise<void> = Promise.resolve();
  /** One that was asked for and has not begun. */
  private nextRun?: Promise<void>;

  /**
   * Sends a new record, in place of one that waits of the same point. Gives the backend's answer, or nothing when there was
   * none and the record waits on the phone; fails when there was no room for it either.
   */
  async submit(record: QueuedRecord): Promise<ReplyEnvelope | undefined> {
    const userId = this.state.user.id!;
    const queued = { ...record, delivery: { id: Date.now(), imageUrls: [] } };
    const stored = await this.storageService.update('prepareSubmissions', queued).then(
      () => true,
      () => false,
    );
    try {
      const upload = (photo: string) => this.photoService.storeImage(photo, 'checkrecord');
      const reply = await this.send(queued, userId, upload, stored);
      // The user still has it before him, and is told.
      if (!isSuccess(reply)) await this.storageService.replaceQueued(queued, undefined, userId);
      // Where one got through, those that wait may too.
      else this.sendAll().catch(() => undefined);
      return reply;
    } catch (failure) {
      if (stored) return undefined;
      throw failure;
    }
  }

  /**
   * Sends what waits on the phone, and publishes "offlineUploaded" once the backend has answered; what it did not take is
   * still stored then. There is one run at a time: whoever asks during one gets the next, since what failed may go through
   * now.
   */
  sendAll(): Promise<void> {
    this.nextRun ??= this.run.then(() => {
      this.nextRun = undefined;
      return this.sendQueue();
    });
    this.run = this.nextRun.catch(() => undefined);
    return this.nextRun;
  }

  /** As long as some get through, the others are tried again. Fails at its end with the last failure. */
  private async sendQueue(): Promise<void> {
    const userId = this.state.user.id;
    if (!userId) return;
    let failure: unknown;
    let sent: number;
    do {
      [sent, failure] = [0, undefined];
      let record = await this.storageService.readNextQueued();
      while (record && this.network.connected) {
        const reply = await this.send(record, userId).catch((error: unknown) => void (failure = error));
        if (isSuccess(reply ?? undefined)) sent++;
        // The queue of whoever signed in meanwhile has a run of its own.
        if (this.state.user.id !== userId) return;
        record = await this.storageService.readNextQueued(record);
      }
    } while (sent);
    this.eventsService.publish('offlineUploaded');
    if (failure) throw failure;
  }

  private send(record: QueuedRecord, userId: number, upload = this.uploadWaiting, stored = true): Promise<ReplyEnvelope> {
    const key = [userId, ...queueKey(record), record.delivery?.id].join('/');
    const sending = this.sending.get(key) ?? this.deliver(record, userId, upload, stored).finally(() => this.sending.delete(key));
    this.sending.set(key, sending);
    return sending;
  }

  private async deliver(queued: QueuedRecord, userId: number, upload: Upload, stored: boolean): Promise<ReplyEnvelope> {
    const { delivery = { id: Date.now(), imageUrls: [] }, ...record } = queued;
    let current = queued;
    const note = async (news: Partial<Delivery>) => {
      const next = { ...record, delivery: Object.assign(delivery, news) };
      // A full phone takes no note, but must be able to send what fills it.
      const waits = !stored || (await this.storageService.replaceQueued(current, next, userId).catch(() => true));
      if (!waits || this.state.user.id !== userId) throw new Error('The record is not to be sent any more');
      current = next;
    };

    if (delivery.sent && (await this.taskService.hasArrived({ ...record, imageUrls: delivery.imageUrls }))) {
      await this.storageService.replaceQueued(current, undefined, userId);
      return { status: 200 };
    }
    for (const photo of record.imageUrls.slice(delivery.imageUrls.length)) {
      await note({ imageUrls: [...delivery.imageUrls, await upload(photo)] });
    }
    await note({ sent: true });
    const reply = await firstValueFrom(this.taskService.saveCheckRecord({ ...record, imageUrls: delivery.imageUrls }));
    if (isSuccess(reply)) await this.storageService.replaceQueued(current, undefined, userId);
    return reply;
  }
}

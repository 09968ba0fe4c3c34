import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { InspectionService } from '@app/services/inspection.service';
import { PhotoService, RefusedPhoto } from '@app/services/photo/photo.service';
import { pollUntilExpired, bulkTimeout } from '@app/services/request/http-options';
import { Unanswered } from '@app/services/request/readers';
import { ReplyEnvelope, isSuccess } from '@app/services/request/reply-envelope';
import { SharedWork } from '@app/services/shared-work';
import { OfflineCheckPoint } from '@app/services/task';
import { TaskService } from '@app/services/task.service';
import { DownloadStore } from './download-store';
import { DownloadedTasks } from './downloaded-tasks';

/** Called with the number of uploaded photos and the number of all photos. */
export type Progress = (uploaded: number, all: number) => void;

/** Loading message until the first photo is uploaded. */
export const uploadMessage = '上传中，请稍等...';

/** Shows the total progress of several uploads on a loading indicator. */
export function photoProgress(indicator: HTMLIonLoadingElement): (taskId: number) => Progress {
  const counts = new Map<number, { uploaded: number; all: number }>();
  const sum = (name: 'uploaded' | 'all') => [...counts.values()].reduce((total, count) => total + count[name], 0);
  return (taskId) => (uploaded, all) => {
    counts.set(taskId, { uploaded, all });
    indicator.message = `已上传照片 ${sum('uploaded')}/${sum('all')}`;
  };
}

const sent: ReplyEnvelope = { status: 200 };

const keyOf = ({ owner }: DownloadedTasks, ...ids: number[]) => [owner, ...ids].join('/');

/** Uploads the results of downloaded work orders. */
@Injectable({ providedIn: 'root' })
export class TaskUploadService {
  private readonly store = inject(DownloadStore);
  private readonly taskService = inject(TaskService);
  private readonly inspectionService = inject(InspectionService);
  private readonly photoService = inject(PhotoService);
  private readonly uploads = new SharedWork<ReplyEnvelope>();
  /** Time when the record of each check point was sent. */
  private readonly sentTimes = new Map<string, number>();

  /**
   * Uploads the photos of a work order, then all its records in one request. The records stay on the phone until the
   * backend accepts them. A call during an upload returns the same promise, so that nothing is sent twice.
   */
  uploadTask(taskId: number, tasks: DownloadedTasks, progress?: Progress): Promise<ReplyEnvelope> {
    // The key contains the user, because two users of one phone may have the same work order.
    return this.uploads.run(keyOf(tasks, taskId), () => this.uploadAndNote(taskId, tasks, progress));
  }

  private async uploadAndNote(taskId: number, tasks: DownloadedTasks, progress?: Progress): Promise<ReplyEnvelope> {
    const reply = await this.upload(taskId, tasks, progress);
    const refusal = isSuccess(reply) ? undefined : reply.msg || '提交失败';
    // On a full phone, the reason can't be stored.
    await tasks.update(taskId, { refusal }).catch(() => undefined);
    return { ...reply, msg: refusal };
  }

  private async upload(taskId: number, tasks: DownloadedTasks, progress?: Progress): Promise<ReplyEnvelope> {
    try {
      const waiting = await tasks.records(taskId);
      const records: OfflineCheckPoint[] = [];
      const photoCount = waiting.reduce((sum, record) => sum + (record.photoCount ?? 0), 0);
      let uploaded = 0;
      for (const { checkPointId, sentAt } of waiting) {
        const { imgLists = [], ...record } = (await tasks.point(taskId, checkPointId))!;
        const addresses = await tasks.photoUrls(taskId, checkPointId);
        const hasRecord = () => this.inspectionService.hasRecord({ ...record, taskId, imageUrls: addresses });
        const lastSent = sentAt ?? this.sentTimes.get(keyOf(tasks, taskId, checkPointId));
        if (lastSent !== undefined && (await pollUntilExpired(lastSent, hasRecord, bulkTimeout(waiting.length)))) continue;
        for (const photo of imgLists.slice(addresses.length)) {
          addresses.push(await this.storeImage(photo));
          await tasks.storePhotoUrls(taskId, checkPointId, addresses);
          progress?.(uploaded + addresses.length, photoCount);
        }
        uploaded += imgLists.length;
        records.push({ ...record, imageUrls: [...(record.imageUrls ?? []), ...addresses] });
      }
      const reply = records.length ? await this.post(taskId, tasks, records) : sent;
      if (isSuccess(reply) && waiting.length) await tasks.removeRecords(taskId, waiting);
      return reply;
    } catch {
      return {};
    }
  }

  private async post(taskId: number, tasks: DownloadedTasks, records: OfflineCheckPoint[]): Promise<ReplyEnvelope> {
    // If another user has logged in, the records must not be sent in that user's name.
    if (this.store.current().owner !== tasks.owner) return {};
    await this.markSent(taskId, tasks, records, Date.now());
    const reply = await firstValueFrom(this.taskService.saveOfflineTask(records));
    if (reply instanceof Unanswered) {
      const isSaved = await this.inspectionService.hasRecord({ ...records[0], taskId });
      return isSaved ? this.upload(taskId, tasks) : {};
    }
    if (!isSuccess(reply)) await this.markSent(taskId, tasks, records);
    return reply;
  }

  /** Stores the time also in memory, in case the phone is full. */
  private async markSent(taskId: number, tasks: DownloadedTasks, records: OfflineCheckPoint[], sentAt?: number): Promise<void> {
    for (const { checkPointId } of records) {
      const key = keyOf(tasks, taskId, checkPointId);
      if (sentAt === undefined) this.sentTimes.delete(key);
      else this.sentTimes.set(key, sentAt);
    }
    await tasks.markSent(taskId, sentAt).catch(() => undefined);
  }

  /** If the file server rejects a photo, the photo itself is returned and sent inside the record. */
  private async storeImage(photo: string): Promise<string> {
    try {
      return await this.photoService.storeImage(photo, 'offlinetask');
    } catch (failure) {
      if (failure instanceof RefusedPhoto) return photo;
      throw failure;
    }
  }
}

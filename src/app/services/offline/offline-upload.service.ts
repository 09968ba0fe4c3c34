import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { isSuccess } from '@app/services/request/reply-envelope';
import { OfflineStoreService } from './offline-store.service';
import { OfflineTasks } from './offline-tasks';
import { PhotoService } from '@app/services/photo/photo.service';
import { OfflineCheckPoint } from '@app/services/task';
import { TaskService } from '@app/services/task.service';

/** `refused` is the end of an upload whose photo the backend did not take. */
export type UploadOutcome = 'sent' | 'nothing' | 'failed' | 'refused';

class RefusedPhoto extends Error {}

/** Brings what was found without a network to the backend. */
@Injectable({ providedIn: 'root' })
export class OfflineUploadService {
  private readonly store = inject(OfflineStoreService);
  private readonly taskService = inject(TaskService);
  private readonly photoService = inject(PhotoService);
  private readonly running = new Map<string, Promise<UploadOutcome>>();

  /**
   * Uploads the photos of a work order's records, then all its records at once. They stay on the phone unless everything
   * was taken. Whoever asks while it goes on gets the same upload: a second would send everything twice.
   */
  uploadTask(taskId: number, tasks = this.store.current()): Promise<UploadOutcome> {
    // Two users of one phone may have the same work order.
    const key = `${tasks.owner}/${taskId}`;
    const running = this.running.get(key) ?? this.upload(taskId, tasks).finally(() => this.running.delete(key));
    this.running.set(key, running);
    return running;
  }

  private async upload(taskId: number, tasks: OfflineTasks): Promise<UploadOutcome> {
    const waiting = await tasks.records(taskId);
    if (!waiting.length) return 'nothing';
    try {
      const records: OfflineCheckPoint[] = [];
      for (const { checkPointId, sent } of waiting) {
        const { imgLists = [], ...record } = (await tasks.point(taskId, checkPointId))!;
        if (sent && (await this.hasArrived(taskId, record))) continue;
        records.push({ ...record, imageUrls: [...(record.imageUrls ?? []), ...(await this.uploadPhotos(imgLists))] });
      }
      if (records.length && !(await this.post(taskId, tasks, records))) return 'failed';
    } catch (error) {
      return error instanceof RefusedPhoto ? 'refused' : 'failed';
    }
    await tasks.removeRecords(taskId, waiting);
    return 'sent';
  }

  private async post(taskId: number, tasks: OfflineTasks, records: OfflineCheckPoint[]): Promise<boolean> {
    // Whoever signed in meanwhile does not send them in his name.
    if (this.store.current().owner !== tasks.owner) return false;
    // A full phone takes no note, but must be able to send what fills it.
    await tasks.markSent(taskId).catch(() => undefined);
    return isSuccess(await firstValueFrom(this.taskService.saveOfflineTask(records)));
  }

  /** Whether the backend took a record in an earlier upload whose answer was lost. */
  private async hasArrived(taskId: number, { checkPointId, checkRecords }: OfflineCheckPoint): Promise<boolean> {
    const known = await firstValueFrom(this.taskService.loadPatroRecord({ taskId, checkPointId }));
    const time = checkRecords?.[0]?.createTime;
    return !!time && known?.checkRecords?.[0]?.createTime === time;
  }

  private async uploadPhotos(photos: string[]): Promise<string[]> {
    const addresses: string[] = [];
    for (const photo of photos) {
      const reply = await firstValueFrom(this.photoService.uploadImg(this.photoService.buildFormData(photo, 'offlinetask')));
      if (!isSuccess(reply) || !reply.object) throw new RefusedPhoto();
      addresses.push(reply.object);
    }
    return addresses;
  }
}

import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { InspectionService } from '@app/services/inspection.service';
import { PhotoService, RefusedPhoto } from '@app/services/photo/photo.service';
import { orderExpired } from '@app/services/request/http-options';
import { ReplyEnvelope, isSuccess } from '@app/services/request/reply-envelope';
import { SharedWork } from '@app/services/shared-work';
import { OfflineCheckPoint } from '@app/services/task';
import { TaskService } from '@app/services/task.service';
import { DownloadStore } from './download-store';
import { DownloadedTasks } from './downloaded-tasks';

/** Told how many photos of a work order the backend has. */
export type Progress = (uploaded: number, all: number) => void;

/** Shows on an indicator how far the uploads are that it covers the screen for. */
export function photoProgress(indicator: HTMLIonLoadingElement): (taskId: number) => Progress {
  const counts = new Map<number, { uploaded: number; all: number }>();
  const sum = (name: 'uploaded' | 'all') => [...counts.values()].reduce((total, count) => total + count[name], 0);
  return (taskId) => (uploaded, all) => {
    counts.set(taskId, { uploaded, all });
    indicator.message = `已上传照片 ${sum('uploaded')}/${sum('all')}`;
  };
}

const sent: ReplyEnvelope = { status: 200 };

/** Brings what was found without a network to the backend. */
@Injectable({ providedIn: 'root' })
export class TaskUploadService {
  private readonly store = inject(DownloadStore);
  private readonly taskService = inject(TaskService);
  private readonly inspectionService = inject(InspectionService);
  private readonly photoService = inject(PhotoService);
  private readonly uploads = new SharedWork<ReplyEnvelope>();

  /**
   * Uploads the photos of a work order's records, then all its records at once. They stay on the phone unless everything
   * was taken, with the reason of a refusal. Whoever asks while it goes on gets the same upload: a second would send everything
   * twice.
   */
  uploadTask(taskId: number, tasks: DownloadedTasks, progress?: Progress): Promise<ReplyEnvelope> {
    // Two users of one phone may have the same work order.
    const key = `${tasks.owner}/${taskId}`;
    return this.uploads.run(key, () => this.uploadAndNote(taskId, tasks, progress));
  }

  private async uploadAndNote(taskId: number, tasks: DownloadedTasks, progress?: Progress): Promise<ReplyEnvelope> {
    const reply = await this.upload(taskId, tasks, progress);
    const refusal = isSuccess(reply) ? undefined : reply.msg || '提交失败';
    // A full phone takes no note.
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
        const addresses = await tasks.photoAddresses(taskId, checkPointId);
        if (sentAt !== undefined) {
          await orderExpired(sentAt);
          if (await this.inspectionService.hasRecord({ ...record, taskId, imageUrls: addresses })) continue;
        }
        for (const photo of imgLists.slice(addresses.length)) {
          addresses.push(await this.photoService.storeImage(photo, 'offlinetask'));
          await tasks.keepPhotoAddresses(taskId, checkPointId, addresses);
          progress?.(uploaded + addresses.length, photoCount);
        }
        uploaded += imgLists.length;
        records.push({ ...record, imageUrls: [...(record.imageUrls ?? []), ...addresses] });
      }
      const reply = records.length ? await this.post(taskId, tasks, records) : sent;
      if (isSuccess(reply) && waiting.length) await tasks.removeRecords(taskId, waiting);
      return reply;
    } catch (error) {
      return error instanceof RefusedPhoto ? { msg: '图片上传失败' } : {};
    }
  }

  private async post(taskId: number, tasks: DownloadedTasks, records: OfflineCheckPoint[]): Promise<ReplyEnvelope> {
    // Whoever signed in meanwhile does not send them in his name.
    if (this.store.current().owner !== tasks.owner) return {};
    // A full phone takes no note, but must be able to send what fills it.
    await tasks.markSent(taskId, Date.now()).catch(() => undefined);
    const reply = await firstValueFrom(this.taskService.saveOfflineTask(records));
    if (!isSuccess(reply) && reply.status !== undefined) await tasks.markSent(taskId).catch(() => undefined);
    return reply;
  }
}

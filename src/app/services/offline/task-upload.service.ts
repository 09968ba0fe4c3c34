import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { InspectionService } from '@app/services/inspection.service';
import { PhotoService, RefusedPhoto } from '@app/services/photo/photo.service';
import { pollUntilExpired, bulkTimeout } from '@app/services/request/http-options';
import { Unanswered } from '@app/services/request/readers';
import { ReplyEnvelope, isSuccess } from '@app/services/request/reply-envelope';
import { SharedWork } from '@app/services/shared-work';
import { SignedInState } from '@app/services/session/signed-in-state';
import { UploadedCheckPoint } from '@app/services/task';
import { TaskService } from '@app/services/task.service';
import { DownloadStore } from './download-store';
import { Attempt, DownloadedTasks } from './downloaded-tasks';

/**
 * Called with the number of uploaded photos and the number of all photos, or without numbers while the result of an earlier
 * attempt is checked.
 */
export type Progress = (uploaded?: number, all?: number) => void;

const checkMessage = '正在确认上次提交的结果...';

/** Loading message until the first photo is uploaded. */
export const uploadMessage = '上传中，请稍等...';

/** Shows the total progress of several uploads on a loading indicator. */
export function photoProgress(indicator: HTMLIonLoadingElement): (taskId: number) => Progress {
  const counts = new Map<number, { uploaded: number; all: number }>();
  const sum = (name: 'uploaded' | 'all') => [...counts.values()].reduce((total, count) => total + count[name], 0);
  return (taskId) => (uploaded, all) => {
    if (uploaded !== undefined && all !== undefined) counts.set(taskId, { uploaded, all });
    indicator.message = all === undefined ? checkMessage : `已上传照片 ${sum('uploaded')}/${sum('all')}`;
  };
}

const sent: ReplyEnvelope = { status: 200 };
const failed = '提交失败';

const idsOf = (records: UploadedCheckPoint[]) => records.map(({ checkPointId }) => checkPointId);
const keyOf = ({ owner }: DownloadedTasks, ...ids: number[]) => [owner, ...ids].join('/');

/** One upload of a work order. */
interface Upload {
  taskId: number;
  tasks: DownloadedTasks;
  progress?: Progress;
  session?: number;
}

/** A record that the backend has rejected, with the reason. */
interface Refused {
  checkPointName: string;
  refusal: string;
}

/** Uploads the results of downloaded work orders. */
@Injectable({ providedIn: 'root' })
export class TaskUploadService {
  private readonly state = inject(SignedInState);
  private readonly store = inject(DownloadStore);
  private readonly taskService = inject(TaskService);
  private readonly inspectionService = inject(InspectionService);
  private readonly photoService = inject(PhotoService);
  private readonly uploads = new SharedWork<ReplyEnvelope>();
  /** Time when the record of each check point was sent. Also kept in memory, in case the phone is full. */
  private readonly sentTimes = new Map<string, number | undefined>();

  /**
   * Uploads the photos of a work order, then its records. Each record stays on the phone until the backend accepts it. A
   * call during an upload returns the same promise, so that nothing is sent twice.
   */
  uploadTask(taskId: number, tasks: DownloadedTasks, progress?: Progress): Promise<ReplyEnvelope> {
    const upload = { taskId, tasks, progress, session: this.state.session };
    // The key contains the user, because two users of one phone may have the same work order.
    return this.uploads.run(keyOf(tasks, taskId), () => this.uploadAndNote(upload));
  }

  private async uploadAndNote(upload: Upload): Promise<ReplyEnvelope> {
    const refusal = await this.upload(upload).then(summaryOf, () => failed);
    // On a full phone, the reason can't be stored.
    await upload.tasks.update(upload.taskId, { refusal }).catch(() => undefined);
    return refusal ? { msg: refusal } : sent;
  }

  /** Resolves to the records that the backend has rejected. Rejects if the upload was interrupted. */
  private async upload(upload: Upload): Promise<Refused[]> {
    const { taskId, tasks, progress } = upload;
    const waiting = await tasks.records(taskId);
    const records: UploadedCheckPoint[] = [];
    const photoCount = waiting.reduce((sum, record) => sum + (record.photoCount ?? 0), 0);
    let uploaded = 0;
    for (const { checkPointId, sentAt } of waiting) {
      const { imgLists = [], ...record } = (await tasks.point(taskId, checkPointId))!;
      const addresses = await tasks.photoUrls(taskId, checkPointId);
      const lastSent = sentAt ?? this.sentTimes.get(keyOf(tasks, taskId, checkPointId));
      if (lastSent !== undefined) {
        const timeout = bulkTimeout(waiting.length);
        if (await this.hasArrived(upload, { ...record, imageUrls: addresses }, lastSent, timeout)) continue;
      }
      for (const photo of imgLists.slice(addresses.length)) {
        this.checkSession(upload);
        addresses.push(await this.storeImage(photo));
        await tasks.storePhotoUrls(taskId, checkPointId, addresses);
        progress?.(uploaded + addresses.length, photoCount);
      }
      uploaded += imgLists.length;
      records.push({ ...record, imageUrls: [...(record.imageUrls ?? []), ...addresses] });
    }
    return records.length > 1 ? this.sendTogether(upload, records) : this.sendSingly(upload, records);
  }

  /**
   * Sends all records in one request. If the backend rejects it, continues one by one, because it may have rejected all records
   * for a single invalid one.
   */
  private async sendTogether(upload: Upload, records: UploadedCheckPoint[]): Promise<Refused[]> {
    const reply = await this.post(upload, records);
    if (isSuccess(reply)) return [];
    if (!(reply instanceof Unanswered)) return this.sendSingly(upload, records);
    if (await this.hasArrived(upload, records[0])) return this.sendSingly(upload, records, reply.sentAt);
    throw new Error('No response');
  }

  /** Sends the records that the backend does not have yet. `sentAt` is the time of an earlier request without a response. */
  private async sendSingly(upload: Upload, records: UploadedCheckPoint[], sentAt?: number): Promise<Refused[]> {
    const refused: Refused[] = [];
    for (const record of records) {
      if (await this.hasArrived(upload, record, sentAt, bulkTimeout(records.length))) continue;
      const reply = await this.post(upload, [record]);
      const isLost = reply instanceof Unanswered;
      if (isSuccess(reply) || (isLost && (await this.hasArrived(upload, record)))) continue;
      const refusal = (!isLost && reply.msg) || failed;
      if (!isLost) await this.note(upload, [record], { refusal });
      refused.push({ ...record, refusal });
    }
    return refused;
  }

  private async post(upload: Upload, records: UploadedCheckPoint[]): Promise<ReplyEnvelope> {
    this.checkSession(upload);
    await this.note(upload, records, { sentAt: Date.now() });
    const reply = await firstValueFrom(this.taskService.saveOfflineTask(records));
    if (isSuccess(reply)) await upload.tasks.removeRecords(upload.taskId, idsOf(records));
    // Otherwise, the next upload would wait for the result of this one.
    else if (!(reply instanceof Unanswered)) await this.note(upload, records, {});
    return reply;
  }

  /** Whether the backend has a record, which is then deleted here. Waits as long as the backend may still be saving it. */
  private async hasArrived(upload: Upload, record: UploadedCheckPoint, sentAt = 0, timeout?: number): Promise<boolean> {
    const { taskId, tasks, progress } = upload;
    if (sentAt) progress?.();
    const ask = async () => {
      this.checkSession(upload);
      return this.inspectionService.hasRecord({ ...record, taskId });
    };
    const isSaved = await pollUntilExpired(sentAt, ask, timeout);
    if (isSaved) await tasks.removeRecords(taskId, [record.checkPointId]);
    return isSaved;
  }

  /** Ends the upload if the user has logged out or changed the project, because the rest would be sent in the wrong name. */
  private checkSession({ session, tasks }: Upload): void {
    if (this.state.session !== session || this.store.current().owner !== tasks.owner) throw new Error('The session has ended');
  }

  private async note({ taskId, tasks }: Upload, records: UploadedCheckPoint[], news: Attempt): Promise<void> {
    const ids = idsOf(records);
    for (const id of ids) this.sentTimes.set(keyOf(tasks, taskId, id), news.sentAt);
    await tasks.note(taskId, ids, news).catch(() => undefined);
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

/** Returns each reason with the check points to which it applies. */
function summaryOf(refused: Refused[]): string | undefined {
  const reasons = [...new Set(refused.map(({ refusal }) => refusal))].map((reason) => {
    const [{ checkPointName }, ...others] = refused.filter(({ refusal }) => refusal === reason);
    return `${checkPointName}${others.length ? `等${others.length + 1}个巡查点` : ''}：${reason}`;
  });
  return reasons.join('；') || undefined;
}

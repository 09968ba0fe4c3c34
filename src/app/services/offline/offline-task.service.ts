import { HttpEvent, HttpResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, lastValueFrom } from 'rxjs';
import { BasePageService } from '@app/services/base-page.service';
import { RefreshService } from '@app/services/refresh.service';
import { ObjectReply, isSuccess } from '@app/services/request/reply-envelope';
import { OfflineTaskPackage, Task } from '@app/services/task';
import { TaskService } from '@app/services/task.service';
import { DownloadedTasks } from './downloaded-tasks';

export interface Download {
  task: Task;
  /** The project and user, as in `DownloadedTasks`. */
  owner: string;
  /** The progress events of the request. A new subscriber only receives later ones. */
  events: Observable<HttpEvent<ObjectReply<OfflineTaskPackage>>>;
  /** Resolves to whether the work order was stored on the phone. */
  stored: Promise<boolean>;
  running: boolean;
}

/** Downloads work orders, also while the user opens other screens. */
@Injectable({ providedIn: 'root' })
export class OfflineTaskService {
  /** All downloads since the app was started. */
  readonly downloadTasks: Download[] = [];
  private readonly taskService = inject(TaskService);
  private readonly refreshService = inject(RefreshService);
  private readonly basePageService = inject(BasePageService);

  /** Returns the downloads of one user in one project. */
  downloadsOf({ owner }: DownloadedTasks): Download[] {
    return this.downloadTasks.filter((download) => download.owner === owner);
  }

  /** Starts a download, or returns the running download of the same work order. */
  download(task: Task, tasks: DownloadedTasks): Download {
    const same = this.downloadsOf(tasks).find((other) => other.running && other.task.id === task.id);
    if (same) return same;
    const events = this.taskService.downloadOfflineTask(task.id, tasks.projectId);
    const download: Download = {
      task,
      owner: tasks.owner,
      events,
      stored: this.store(task, tasks, events).finally(() => (download.running = false)),
      running: true,
    };
    this.downloadTasks.push(download);
    return download;
  }

  private async store(task: Task, tasks: DownloadedTasks, events: Download['events']): Promise<boolean> {
    const { body } = (await lastValueFrom(events)) as HttpResponse<ObjectReply<OfflineTaskPackage>>;
    if (!body?.object || !isSuccess(body)) return false;
    try {
      await tasks.add(task, body.object);
    } catch (error) {
      console.warn('A download could not be stored', error);
      void this.basePageService.toast({ message: '手机存储空间不足，工单未保存' });
      return false;
    }
    this.refreshService.addPage('OfflineTaskListPage');
    return true;
  }
}

import { HttpErrorResponse, HttpEvent, HttpRequest, HttpResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, catchError, firstValueFrom, share } from 'rxjs';
import { environment } from '../../environments/environment';
import { NetworkService } from '@app/platform/network';
import { BackendService } from './request/backend.service';
import { formHttpOptions } from './request/http-options';
import { Paging, list, page, record, reply } from './request/readers';
import { ListReply, ObjectReply, ReplyEnvelope, isSuccess } from './request/reply-envelope';
import { CheckPointTreeRow } from './check-point-tree';
import { EventsService } from './events.service';
import { PhotoService } from './photo/photo.service';
import { PublishedTask, PublishedTaskList, RoleUserGroup, TaskDeviceRow } from './published-task';
import { StorageService } from './offline/storage.service';
import {
  CheckPointRecord,
  CheckResult,
  DeviceCheckRecord,
  OfflineCheckPoint,
  OfflineTaskPackage,
  OrgUserNode,
  QueuedRecord,
  ReviewStatus,
  Task,
  TaskCheckPoint,
  TaskDevice,
  TaskReview,
  TaskStatus,
} from './task';

export interface TaskQuery {
  taskStatusArr: TaskStatus[];
  taskType: number;
  taskName?: string;
  dateType?: 'month';
  /** "YYYY-MM" */
  startTime?: string;
  endTime?: string;
  typeTask?: number;
  delete?: number;
}

export interface TaskList {
  list?: Task[];
  totalCount?: number;
  taskStatusReport?: { executing?: number; completed?: number; toBeAudit?: number; expired?: number };
}

export type CheckPointQuery = Partial<{
  id: number;
  name: string;
  taskCheckPointStatus: CheckResult | -1;
  buildingId: number;
  buildingFloorId: number;
}>;

export interface InspectData {
  checkPoint?: TaskCheckPoint;
  task?: Task;
  devices?: DeviceCheckRecord[];
}

export interface PatrolRecord {
  TaskCheckPoint?: TaskCheckPoint;
  task?: Task;
  checkRecords?: DeviceCheckRecord[];
  imageUrls?: string[];
  oldCheckRecord?: { id: number; createTime: string }[];
}

export interface PublishedTaskQuery {
  taskStatusArr?: TaskStatus[];
  typeTask: number;
  delete: number;
  taskName?: string;
  parentId?: number;
  dateType?: 'month';
  startTime?: string;
  endTime?: string;
  periodStartTime?: string;
  periodEndTime?: string;
}

/** Work orders, from their publication to their review, and the records of what was found at their check points. */
@Injectable({ providedIn: 'root' })
export class TaskService extends BackendService {
  readonly getTaskList = this.operation('baseUrl4', '/task/findMyTaskList/{projectId}', page<Task, TaskQuery, TaskList>());
  readonly getDeviceList = this.operation(
    'baseUrl4',
    '/task/findTaskLocation/{projectId}',
    page<TaskCheckPoint, CheckPointQuery, { task?: Task }>(),
  );
  readonly loadCheckPointList = this.operation(
    'baseUrl4',
    '/task/findTaskLocations/{projectId}',
    record<{ task?: Task; taskCheckPointList?: TaskCheckPoint[]; deviceList?: TaskDevice[] }, { id: number } & Paging>(),
  );

  readonly loadInspectData = this.operation(
    'baseUrl4',
    '/checkRecord/findCheckPointDeviceCheckItem/{projectId}',
    record<InspectData, { taskId: number; checkPointId: number }>(),
    { failed: 'throw' },
  );
  /** A record may have waited while the user went on in another project: it names its own. */
  readonly saveCheckRecord = this.operation('baseUrl4', '/checkRecord/saveCheckRecord/{projectId}', reply<CheckPointRecord>(), {
    failed: 'throw',
  });
  readonly loadPatroRecord = this.operation(
    'baseUrl4',
    '/checkRecord/findTaskCheckPointCheckRecord/{projectId}',
    record<PatrolRecord, { checkPointId: number; taskId?: number; id?: number }>(),
  );

  readonly submitTask = this.operation('baseUrl4', '/task/saveTaskReview/{projectId}', reply<number[]>(), {
    body: (taskIds) => ({ reviewStatus: ReviewStatus.Submitted, taskIds }),
  });
  readonly reviewTask = this.operation('baseUrl4', '/task/saveTaskReview/{projectId}', reply<TaskReview>());
  readonly loadUserTree = this.operation(
    'baseUrl2',
    '/project/orgUser/findOrgUserTree/{projectId}',
    reply<string, ListReply<OrgUserNode>>(),
    { body: (name) => ({ name }), always: true },
  );

  readonly getOfflineTaskList = this.operation(
    'baseUrl4',
    '/task/findMyExecuteTaskList/{projectId}',
    page<Task, Partial<TaskQuery>>(),
  );
  readonly saveOfflineTask = this.operation(
    'baseUrl4',
    '/checkRecord/saveOfficeCheckRecord/{projectId}',
    reply<OfflineCheckPoint[]>(),
    { once: true, within: 0 },
  );

  readonly allTaskList = this.operation(
    'baseUrl4',
    '/task/app/findTaskList/{projectId}',
    page<PublishedTask, PublishedTaskQuery, PublishedTaskList>(),
  );
  readonly findTaskList = this.operation(
    'baseUrl4',
    '/task/app/findTaskById/{projectId}',
    record<{ task?: PublishedTask; deviceList?: TaskDeviceRow[] }, { id: number }>(),
  );
  readonly checkpointList = this.operation(
    'baseUrl4',
    '/task/app/findCheckPointListBuildingAndSys/{projectId}',
    list<CheckPointTreeRow, void>(),
  );
  readonly taskDevices = this.operation('baseUrl4', '/task/app/findDeviceList/{projectId}', list<TaskDeviceRow, number[]>(), {
    body: (checkPointIds) => ({ checkPointIds }),
  });
  readonly roleList = this.operation(
    'baseUrl4',
    '/task/app/findRole/{projectId}',
    reply<string, ObjectReply<RoleUserGroup[]>>(),
    {
      body: (userName) => ({ userName }),
      always: true,
    },
  );
  readonly addTask = this.operation('baseUrl4', '/task/app/saveTask/{projectId}', reply<Partial<PublishedTask>>());
  private readonly postDeletion = this.operation('baseUrl4', '/task/app/deletedTask/{projectId}', reply<number[]>(), {
    body: (ids) => ({ deleted: 1, ids }),
  });

  private readonly storageService = inject(StorageService);
  private readonly photoService = inject(PhotoService);
  private readonly eventsService = inject(EventsService);
  private readonly network = inject(NetworkService);
  /** The run of the queue that was started last. */
  private run: Promise<void> = Promise.resolve();
  /** One that was asked for and has not begun. */
  private nextRun?: Promise<void>;

  /**
   * The events of one download, the reply last; after a failure that is an empty one. Whoever looks on gets the further
   * events of the same request.
   */
  downloadOfflineTask(id: number): Observable<HttpEvent<ObjectReply<OfflineTaskPackage>>> {
    const url = `${environment.baseUrl4}/task/downloadOfflineTask/${this.state.projectId}`;
    const request = new HttpRequest('POST', url, { id }, { ...formHttpOptions, reportProgress: true });
    return this.http.request<ObjectReply<OfflineTaskPackage>>(request).pipe(
      catchError((failure: HttpErrorResponse) =>
        this.handleError('downloadOfflineTask', new HttpResponse({ body: {} }))(failure),
      ),
      share({ resetOnComplete: false, resetOnRefCountZero: false }),
    );
  }

  deleteTasks(ids: number[]): Observable<ReplyEnvelope> {
    return this.postDeletion(ids.length ? ids : undefined);
  }

  /** The addresses of photos, uploaded one after the other where they are not yet. */
  async uploadOfflineImage(photos: string[]): Promise<string[]> {
    const addresses: string[] = [];
    for (const photo of photos) {
      addresses.push(photo.startsWith('data:') ? await this.photoService.uploadOfflineImage(photo) : photo);
    }
    return addresses;
  }

  /**
   * Sends the check records that wait on the phone, and publishes "offlineUploaded" once the backend has answered; what
   * it did not take is still stored then. There is one run at a time: whoever asks during one gets the next, since what
   * failed may go through now.
   */
  submitCheckPointByStorage(): Promise<void> {
    this.nextRun ??= this.run.then(() => {
      this.nextRun = undefined;
      return this.sendQueue();
    });
    this.run = this.nextRun.catch(() => undefined);
    return this.nextRun;
  }

  /** Fails at its end when a record failed: one that cannot be sent does not keep back those behind it. */
  private async sendQueue(): Promise<void> {
    const userId = this.state.user.id;
    if (!userId) return;
    const failures: unknown[] = [];
    let record = await this.storageService.readNext('prepareSubmissions');
    while (record && this.network.connected) {
      await this.sendRecord(record, userId).catch((failure: unknown) => failures.push(failure));
      // The queue of whoever signed in meanwhile has a run of its own.
      if (this.state.user.id !== userId) break;
      record = await this.storageService.readNext('prepareSubmissions', record.id);
    }
    this.eventsService.publish('offlineUploaded');
    if (failures.length) throw failures[0];
  }

  private async sendRecord(record: QueuedRecord, userId: number): Promise<void> {
    const imageUrls = await this.uploadOfflineImage(record.imageUrls);
    if (this.state.user.id !== userId) return;
    const reply = await firstValueFrom(this.saveCheckRecord({ ...record, imageUrls }));
    if (isSuccess(reply)) await this.storageService.removeSent(record, userId);
  }
}

import { HttpErrorResponse, HttpEvent, HttpRequest, HttpResponse } from '@angular/common/http';
import { Injectable, Injector, inject } from '@angular/core';
import { Observable, catchError, firstValueFrom, share } from 'rxjs';
import { environment } from '../../environments/environment';
import { BackendService, Operation } from './request/backend.service';
import { formHttpOptions } from './request/http-options';
import { ListReply, ObjectReply, ReplyEnvelope, isSuccess } from './request/reply-envelope';
import { CheckPointTreeRow } from './check-point-tree';
import { PhotoService } from './photo/photo.service';
import { PublishedTask, PublishedTaskList, RoleUserGroup, TaskDeviceRow } from './published-task';
import { CheckRecordQueue } from './offline/check-record-queue';
import {
  CheckPointRecord,
  CheckResult,
  DeviceCheckRecord,
  OfflineCheckPoint,
  OfflineTaskPackage,
  OrgUserNode,
  ReviewStatus,
  Task,
  TaskCheckPoint,
  TaskDevice,
  TaskReview,
  TaskStatus,
} from './task';

export interface TaskQuery {
  projectId: number | '';
  pageIndex: number;
  pageSize: number;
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
  pageIndex: number;
  pageSize: number;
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
  projectId: number | '';
  pageIndex: number;
  pageSize: number;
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

/** What tells a record from others at its point. */
export type ArrivingRecord = Pick<CheckPointRecord, 'taskId' | 'checkPointId' | 'projectId'> &
  Partial<Pick<CheckPointRecord, 'checkRecords' | 'imageUrls'>>;

const object = <T extends object>() => ({ pick: (reply: ObjectReply<T>) => reply.object ?? ({} as T) });
const list = <T>() => ({ pick: (reply: ObjectReply<T[]>) => reply.object ?? [], refused: [] as T[] });

/** Work orders, from their publication to their review, and the records of what was found at their check points. */
@Injectable({ providedIn: 'root' })
export class TaskService extends BackendService {
  readonly getTaskList: Operation<TaskQuery, TaskList> = this.operation('baseUrl4', '/task/findMyTaskList/{projectId}', {
    ...object<TaskList>(),
    failed: 'throw',
  });
  readonly getDeviceList: Operation<CheckPointQuery, { list?: TaskCheckPoint[]; task?: Task; totalCount?: number }> =
    this.operation('baseUrl4', '/task/findTaskLocation/{projectId}', object());
  readonly loadCheckPointList: Operation<
    { id: number; pageIndex: number; pageSize: number },
    { task?: Task; taskCheckPointList?: TaskCheckPoint[]; deviceList?: TaskDevice[] }
  > = this.operation('baseUrl4', '/task/findTaskLocations/{projectId}', object());

  readonly loadInspectData: Operation<{ projectId: number | ''; taskId: number; checkPointId: number }, InspectData> =
    this.operation('baseUrl4', '/checkRecord/findCheckPointDeviceCheckItem/{projectId}', {
      ...object<InspectData>(),
      failed: 'throw',
    });
  /** A record may have waited while the user went on in another project: it goes to its own. */
  readonly saveCheckRecord: Operation<CheckPointRecord, ReplyEnvelope> = this.operation(
    'baseUrl4',
    '/checkRecord/saveCheckRecord/{projectId}',
    { projectId: (record) => record.projectId, failed: 'throw', once: true },
  );
  readonly loadPatroRecord: Operation<{ checkPointId: number; taskId?: number; id?: number }, PatrolRecord> = this.operation(
    'baseUrl4',
    '/checkRecord/findTaskCheckPointCheckRecord/{projectId}',
    object(),
  );

  readonly submitTask: Operation<number[], ReplyEnvelope> = this.operation('baseUrl4', '/task/saveTaskReview/{projectId}', {
    body: (taskIds) => ({ projectId: this.state.projectId, reviewStatus: ReviewStatus.Submitted, taskIds }),
  });
  readonly reviewTask: Operation<TaskReview, ReplyEnvelope> = this.operation('baseUrl4', '/task/saveTaskReview/{projectId}', {
    body: (review) => ({ projectId: this.state.projectId, ...review }),
  });
  readonly loadUserTree: Operation<string, ListReply<OrgUserNode>> = this.operation(
    'baseUrl2',
    '/project/orgUser/findOrgUserTree/{projectId}',
    { body: (name) => ({ projectId: this.state.projectId, name }), always: true },
  );

  readonly getOfflineTaskList: Operation<Partial<TaskQuery>, TaskList> = this.operation(
    'baseUrl4',
    '/task/findMyExecuteTaskList/{projectId}',
    { ...object<TaskList>(), always: true },
  );
  readonly saveOfflineTask: Operation<OfflineCheckPoint[], ReplyEnvelope> = this.operation(
    'baseUrl4',
    '/checkRecord/saveOfficeCheckRecord/{projectId}',
    { once: true },
  );

  readonly allTaskList: Operation<PublishedTaskQuery, PublishedTaskList> = this.operation(
    'baseUrl4',
    '/task/app/findTaskList/{projectId}',
    object(),
  );
  readonly findTaskList: Operation<{ id: number }, { task?: PublishedTask; deviceList?: TaskDeviceRow[] }> = this.operation(
    'baseUrl4',
    '/task/app/findTaskById/{projectId}',
    object(),
  );
  readonly checkpointList: Operation<{ projectId: number | '' }, CheckPointTreeRow[]> = this.operation(
    'baseUrl4',
    '/task/app/findCheckPointListBuildingAndSys/{projectId}',
    list<CheckPointTreeRow>(),
  );
  readonly taskDevices: Operation<number[], TaskDeviceRow[]> = this.operation(
    'baseUrl4',
    '/task/app/findDeviceList/{projectId}',
    {
      body: (checkPointIds) => ({ projectId: this.state.projectId, checkPointIds }),
      ...list<TaskDeviceRow>(),
    },
  );
  readonly roleList: Operation<string, ObjectReply<RoleUserGroup[]>> = this.operation(
    'baseUrl4',
    '/task/app/findRole/{projectId}',
    {
      body: (userName) => ({ projectId: this.state.projectId, userName }),
      always: true,
    },
  );
  readonly addTask: Operation<Partial<PublishedTask>, ReplyEnvelope> = this.operation(
    'baseUrl4',
    '/task/app/saveTask/{projectId}',
    {
      body: (task) => ({ projectId: this.state.projectId, ...task }),
    },
  );
  private readonly postDeletion: Operation<number[], ReplyEnvelope> = this.operation(
    'baseUrl4',
    '/task/app/deletedTask/{projectId}',
    {
      body: (ids) => ({ projectId: this.state.projectId, deleted: 1, ids }),
    },
  );

  private readonly findRecord: Operation<ArrivingRecord, ObjectReply<PatrolRecord>> = this.operation(
    'baseUrl4',
    '/checkRecord/findTaskCheckPointCheckRecord/{projectId}',
    {
      projectId: (record) => record.projectId,
      body: ({ taskId, checkPointId }) => ({ taskId, checkPointId }),
      failed: 'throw',
    },
  );

  private readonly photoService = inject(PhotoService);
  private readonly injector = inject(Injector);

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

  /** Sends the check records that wait on the phone. */
  submitCheckPointByStorage(): Promise<void> {
    return this.injector.get(CheckRecordQueue).sendAll();
  }

  /**
   * Whether the backend has a record already whose answer was lost. It is known by its photos, whose addresses are its own, or
   * by its time. Fails when the backend does not say.
   */
  async hasArrived(record: ArrivingRecord): Promise<boolean> {
    const reply = await firstValueFrom(this.findRecord(record));
    if (!isSuccess(reply)) throw new Error('The backend does not say what it has');
    const { imageUrls = [], checkRecords = [] } = reply.object ?? {};
    const time = record.checkRecords?.[0]?.createTime;
    return imageUrls.some((address) => record.imageUrls?.includes(address)) || (!!time && checkRecords[0]?.createTime === time);
  }
}

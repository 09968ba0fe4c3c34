/*
 * Describes the requests for work orders and check records as fields built by `operation` and
 * `order`, and adds methods for what a single field cannot do. These download a work order with
 * progress, look at the state of one work order, and send a review only if nobody has reviewed it
 * yet. `checkTask` reads the work order through `getDeviceList`, and `prepareReview` runs that
 * check before and after `reviewTask`. What a review has found is kept in the object returned by
 * `prepareReview`, so `send` and `arrived` must be called on the same one.
 */
import { HttpContext, HttpErrorResponse, HttpEvent, HttpRequest, HttpResponse } from '@angular/common/http';
import { Injectable } from '@angular/core';
import { Observable, catchError, map, of, share, switchMap } from 'rxjs';
import { environment } from '../../environments/environment';
import { BackendService } from './request/backend.service';
import { bulkTimeout, formHttpOptions, timeLimit } from './request/http-options';
import { Missing, Paging, isMissing, list, page, record, reply } from './request/readers';
import { ListReply, ObjectReply, ReplyEnvelope, undefinedToNulls } from './request/reply-envelope';
import { CheckPointTreeRow } from './check-point-tree';
import { PublishedTask, PublishedTaskList, RoleUserGroup, SentTask, TaskDeviceRow, TaskListRow } from './published-task';
import {
  CheckPointRecord,
  CheckResult,
  DeviceCheckRecord,
  OfflineTaskPackage,
  OrgUserNode,
  ReviewStatus,
  Task,
  TaskCheckPoint,
  TaskDevice,
  TaskReview,
  TaskStatus,
  UploadedCheckPoint,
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
  /**
   * Id of the work order, not of a check point: `checkTask` passes its own `id` here.
   */
  id: number;
  name: string;
  taskCheckPointStatus: CheckResult | -1;
  buildingId: number;
  buildingFloorId: number;
}>;

export interface InspectData {
  checkPoint?: TaskCheckPoint;
  task?: Task;
  devices: DeviceCheckRecord[];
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
  parentId?: string;
  /** "YYYY-MM-DD" */
  periodStartTime?: string;
  periodEndTime?: string;
}

/** Long, because the backend prepares a large work order before it sends the first byte. */
const downloadTimeout = 300_000;

/** Requests for work orders, and for the records of their check points. */
@Injectable({ providedIn: 'root' })
export class TaskService extends BackendService {
  readonly getTaskList = this.operation(
    'baseUrl4',
    '/task/findMyTaskList/{projectId}',
    page<Task, TaskQuery, TaskList>('object.list'),
    { failed: 'throw' },
  );
  /**
   * Yields check points, not devices. The work order comes along in `more`, where `checkTask`
   * reads it.
   */
  readonly getDeviceList = this.operation(
    'baseUrl4',
    '/task/findTaskLocation/{projectId}',
    page<TaskCheckPoint, CheckPointQuery, { task?: Task }>('object.list'),
    { inProject: false },
  );
  /**
   * The address differs from that of `getDeviceList` by one letter, but the reply is a record that
   * holds the work order, its check points and its devices side by side.
   */
  readonly loadCheckPointList = this.operation(
    'baseUrl4',
    '/task/findTaskLocations/{projectId}',
    record<{ task?: Task; taskCheckPointList?: TaskCheckPoint[]; deviceList?: TaskDevice[] }, { id: number } & Paging>(),
    { inProject: false, failed: 'throw' },
  );

  readonly loadInspectData = this.operation(
    'baseUrl4',
    '/checkRecord/findCheckPointDeviceCheckItem/{projectId}',
    record<InspectData, { taskId: number; checkPointId: number; projectId?: number }>(),
    { failed: 'throw' },
  );
  /** The record contains its own project id, because the user may change the project before it is sent. */
  readonly saveCheckRecord = this.order<CheckPointRecord>('baseUrl4', '/checkRecord/saveCheckRecord/{projectId}', {
    body: undefinedToNulls,
    inProject: false,
    failed: 'throw',
  });
  readonly loadPatroRecord = this.operation(
    'baseUrl4',
    '/checkRecord/findTaskCheckPointCheckRecord/{projectId}',
    record<PatrolRecord, { checkPointId: number; taskId?: number; id?: number }>(),
    { inProject: false },
  );

  /**
   * Shares its address with `reviewTask`, and the status tells the two apart. The caller passes
   * only ids: `[7, 9]` is sent as `taskIds` together with the status `Submitted`.
   */
  readonly submitTask = this.order<{ reviewStatus: ReviewStatus.Submitted; taskIds: number[] }, number[]>(
    'baseUrl4',
    '/task/saveTaskReview/{projectId}',
    { body: (taskIds) => ({ reviewStatus: ReviewStatus.Submitted, taskIds }) },
  );
  /**
   * JSON drops fields that are `undefined`, so the body goes through `undefinedToNulls` first.
   */
  readonly reviewTask = this.order<TaskReview>('baseUrl4', '/task/saveTaskReview/{projectId}', {
    body: undefinedToNulls,
  });
  readonly loadUserTree = this.operation(
    'baseUrl2',
    '/project/orgUser/findOrgUserTree/{projectId}',
    reply<string, ListReply<OrgUserNode>>(),
    { body: (name) => ({ name }), always: true },
  );

  readonly getOfflineTaskList = this.operation(
    'baseUrl4',
    '/task/findMyExecuteTaskList/{projectId}',
    page<Task, Partial<TaskQuery>>('object.list'),
  );
  readonly saveOfflineTask = this.order<UploadedCheckPoint[]>('baseUrl4', '/checkRecord/saveOfficeCheckRecord/{projectId}', {
    body: undefinedToNulls,
    // All records travel in one request, so the time limit is computed from their number.
    timeout: (records) => bulkTimeout(records.length),
  });

  readonly allTaskList = this.operation(
    'baseUrl4',
    '/task/app/findTaskList/{projectId}',
    page<TaskListRow, PublishedTaskQuery, PublishedTaskList>('object.taskList'),
  );
  /**
   * Loads one work order by its id, together with its device rows, and not a list of work orders.
   */
  readonly findTaskList = this.operation(
    'baseUrl4',
    '/task/app/findTaskById/{projectId}',
    record<{ task?: PublishedTask; deviceList?: TaskDeviceRow[] }, { id: number }>(),
    { inProject: false },
  );
  readonly checkpointList = this.operation(
    'baseUrl4',
    '/task/app/findCheckPointListBuildingAndSys/{projectId}',
    list<CheckPointTreeRow, void>('object'),
  );
  readonly taskDevices = this.operation(
    'baseUrl4',
    '/task/app/findDeviceList/{projectId}',
    list<TaskDeviceRow, number[]>('object'),
    { body: (checkPointIds) => ({ checkPointIds }) },
  );
  readonly roleList = this.operation(
    'baseUrl4',
    '/task/app/findRole/{projectId}',
    reply<string, ObjectReply<RoleUserGroup[]>>(),
    { body: (userName) => ({ userName }), always: true },
  );
  readonly addTask = this.order<SentTask>('baseUrl4', '/task/app/saveTask/{projectId}', {
    body: undefinedToNulls,
  });
  /**
   * Private, so that callers go through `deleteTasks`, which deals with an empty list.
   */
  private readonly postDeletion = this.order<{ deleted: 1; ids: number[] }, number[]>(
    'baseUrl4',
    '/task/app/deletedTask/{projectId}',
    { body: (ids) => ({ deleted: 1, ids }) },
  );

  /**
   * Emits the progress of a download, then the response, which is empty after an error. All subscribers share one
   * request. The work order may belong to another project than the current one.
   */
  downloadOfflineTask(id: number, projectId = this.state.projectId): Observable<HttpEvent<ObjectReply<OfflineTaskPackage>>> {
    const url = `${environment.baseUrl4}/task/downloadOfflineTask/${projectId}`;
    const context = new HttpContext().set(timeLimit, downloadTimeout);
    const request = new HttpRequest('POST', url, { id }, { ...formHttpOptions, reportProgress: true, context });
    // The download goes on when the last subscriber leaves, and a later one joins it. Past events
    // are not repeated: whoever subscribes after the end sees only the completion, so the response
    // must be picked up by a subscriber that was there in time.
    return this.http.request<ObjectReply<OfflineTaskPackage>>(request).pipe(
      catchError((failure: HttpErrorResponse) =>
        this.handleError('downloadOfflineTask', new HttpResponse({ body: {} }))(failure),
      ),
      share({ resetOnComplete: false, resetOnRefCountZero: false }),
    );
  }

  /** Whether a work order exists and `check` returns true for it. */
  checkTask(id: number, check: (task: Task) => boolean): Observable<boolean | Missing> {
    // One check point is enough, because the work order is sent with any page. A `Missing` is
    // passed on with its reason, so callers can tell it from `false`, which means that the reply
    // had no work order or that `check` turned it down.
    return this.getDeviceList({ id, pageIndex: 1, pageSize: 1 }).pipe(
      map((reply) => (isMissing(reply) ? reply : !!reply.more?.task && check(reply.more.task))),
    );
  }

  /**
   * Prepares the review of a work order. The backend does not tell who has reviewed it, so the status is checked right
   * before and after the request: if it has changed at another time, a colleague may have done it.
   */
  prepareReview(id: number, isReviewed: (task: Task) => boolean) {
    // Subscribed to in `send` and again in `arrived`, so it has to ask the backend anew for each
    // subscription. A remembered answer would hide the change that `arrived` looks for.
    const check = this.checkTask(id, isReviewed);
    const unclear = Missing.gone('工单已由您或他人审核，填写的内容仍保留');
    // True from the moment `send` finds the work order not yet reviewed until `arrived` is called.
    // A review found in that time counts as the user's own.
    let wasOpen = false;
    return {
      send: (review: TaskReview): Observable<ReplyEnvelope> =>
        check.pipe(
          switchMap((found) => {
            // Compared with `false` because a `Missing` is an object and therefore truthy. The
            // flag is set before the review is sent, so it also holds if the response gets lost.
            // In the other cases nothing is sent, and the reply consists only of a message.
            wasOpen = found === false;
            return found === false ? this.reviewTask(review) : of({ msg: found === true ? unclear.why : found.why });
          }),
        ),
      arrived: (): Observable<boolean | Missing> => {
        // Read and cleared at the call, not at the subscription, so one `send` vouches for one
        // `arrived`. A second call without a new `send` no longer takes a review for the user's
        // own.
        const isOwn = wasOpen;
        wasOpen = false;
        // If `send` found `false` and the check now gives `true`, the result is `true`: the review
        // has arrived. If `send` already found `true`, the flag is unset and the result is
        // `unclear`. `false` and other reasons pass through unchanged.
        return check.pipe(map((found) => (found === true && !isOwn ? unclear : found)));
      },
    };
  }

  deleteTasks(ids: number[]): Observable<ReplyEnvelope> {
    // An empty list is turned into `undefined`, so a deletion with an empty `ids` array is never
    // put together.
    return this.postDeletion(ids.length ? ids : undefined);
  }
}

/*
 * Runs the upload service and the download store beneath it against an in-memory key-value store
 * and fake photo, task and inspection services. Before each test, work order 9 with three check
 * points is put on the phone, and results are saved for points 3 and 1. The tests steer the fakes
 * through shared variables such as `rejected` and `arrived`, then compare what was recorded in
 * `photos` and `posted`. Changing these variables between two uploads lets a retry meet a backend
 * or phone in a different condition.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { KeyValueStore } from '@app/platform/key-value-store';
import { InspectionService } from '@app/services/inspection.service';
import { PhotoService, RefusedPhoto } from '@app/services/photo/photo.service';
import { orderTimeout } from '@app/services/request/http-options';
import { Unanswered } from '@app/services/request/readers';
import { ReplyEnvelope } from '@app/services/request/reply-envelope';
import { SignedInState } from '@app/services/session/signed-in-state';
import { CheckResult, OfflineCheckPoint, Task } from '@app/services/task';
import { TaskService } from '@app/services/task.service';
import { DownloadStore } from './download-store';
import { DownloadedTasks } from './downloaded-tasks';
import { TaskUploadService } from './task-upload.service';

const point = (checkPointId: number, more: Partial<OfflineCheckPoint> = {}) =>
  ({
    checkPointId,
    checkPointName: `点${checkPointId}`,
    taskCheckPointStatus: CheckResult.Undetected,
    ...more,
  }) as OfflineCheckPoint;

describe('TaskUploadService', () => {
  let tasks: DownloadedTasks;
  // Gets an entry for each attempt to store a photo, even a failed one, so a repeated name shows
  // that a photo was tried again.
  let photos: string[];
  let lostPhoto: string | undefined;
  let refusedPhoto: string | undefined;
  let isFull: boolean;
  let replies: ReplyEnvelope[];
  let posted: OfflineCheckPoint[][];
  /** The records that the backend has received; undefined if it does not respond to requests for them. */
  let arrived: OfflineCheckPoint[] | undefined;
  /** Ids of the check points whose records the backend rejects, and whether it then saves the others. */
  let rejected: number[];
  let savesOthers: boolean;

  /** Returns the error message if the upload fails. */
  const upload = async () => (await TestBed.inject(TaskUploadService).uploadTask(9, tasks)).msg;
  /** Uploads after all earlier requests have timed out. */
  const uploadLater = async () => {
    // The upload must be started but not awaited before the clock moves: while it waits for the
    // result of an earlier request, only the advancing fake timers let it go on.
    const outcome = upload();
    await vi.advanceTimersByTimeAsync(2 * orderTimeout);
    return outcome;
  };

  beforeEach(async () => {
    [photos, replies, posted, arrived, rejected] = [[], [], [], [], []];
    [lostPhoto, refusedPhoto, isFull, savesOthers] = [undefined, undefined, false, false];
    const values = new Map<string, unknown>();
    const write = async (changes: Record<string, unknown>) => {
      // A full phone refuses the whole write, so none of the changes is kept, but values stored
      // earlier can still be read.
      if (isFull) throw new DOMException('full', 'QuotaExceededError');
      Object.entries(changes).forEach((entry) => values.set(...entry));
    };
    const store = {
      get: async (key: string) => values.get(key),
      set: (key: string, value: unknown) => write({ [key]: value }),
      write,
    };
    const photoService = {
      storeImage: async (photo: string) => {
        photos.push(photo);
        if (photo === refusedPhoto) throw new RefusedPhoto();
        if (photo === lostPhoto) throw new Error();
        return `/${photo}`;
      },
    };
    const taskService = {
      saveOfflineTask: (records: OfflineCheckPoint[]) => {
        posted.push(records);
        // A queued reply is used up first and skips the code below, so its records do not get into
        // `arrived`. With an empty queue, `reply` is undefined and the outcome depends on
        // `rejected`.
        const [reply] = replies.splice(0, 1);
        if (reply) return of(reply);
        const valid = records.filter(({ checkPointId }) => !rejected.includes(checkPointId));
        const isValid = valid.length === records.length;
        // With `rejected = [3]`, a request for 3, 1 and 2 saves nothing by default, but saves 1
        // and 2 if `savesOthers` is set. The reply is the same 500 in both cases, so the service
        // can't tell them apart without asking.
        if (isValid || savesOthers) arrived?.push(...valid);
        return of(isValid ? { status: 200 } : { status: 500, msg: '巡查点不在工单中' });
      },
    };
    const inspectionService = {
      hasRecord: async ({ checkPointId }: OfflineCheckPoint) => {
        // Stands for a broken connection: the question itself fails, which is different from the
        // answer that the record is missing.
        if (!arrived) throw new Error('No answer');
        return arrived.some((record) => record.checkPointId === checkPointId);
      },
    };
    TestBed.configureTestingModule({
      providers: [
        { provide: KeyValueStore, useValue: store },
        { provide: PhotoService, useValue: photoService },
        { provide: TaskService, useValue: taskService },
        { provide: InspectionService, useValue: inspectionService },
      ],
    });
    tasks = TestBed.inject(DownloadStore).current();
    await tasks.add({ id: 9 } as Task, { task: { id: 9 } as Task, tcpList: [point(1), point(2), point(3)] });
    // Point 3 is saved before point 1, and the expected requests and messages list them in this
    // order. `/old` is a photo URL that the record already has, so new URLs must be appended to
    // it.
    await tasks.save(9, point(3, { taskCheckPointStatus: 1, imgLists: ['a', 'b', 'c'], imageUrls: ['/old'] }));
    await tasks.save(9, point(1, { taskCheckPointStatus: 2 }));
  });

  afterEach(() => vi.useRealTimers());

  it('sends all records in one request with the URLs of their photos, even if called twice', async () => {
    expect(await Promise.all([upload(), upload()])).toEqual([undefined, undefined]);
    expect(posted).toEqual([
      [
        point(3, { taskCheckPointStatus: 1, imageUrls: ['/old', '/a', '/b', '/c'] }),
        point(1, { taskCheckPointStatus: 2, imageUrls: [] }),
      ],
    ]);
    expect(await upload()).toBeUndefined();
    // Only the unsent records are removed after an upload. The downloaded package still shows the
    // results, with 0 for point 2, which was not checked.
    expect((await tasks.package(9))?.tcpList.map(({ taskCheckPointStatus }) => taskCheckPointStatus)).toEqual([2, 0, 1]);
  });

  it('sends nothing if a photo fails, and keeps the records until the backend accepts them', async () => {
    lostPhoto = 'b';
    expect(await upload()).toBe('提交失败');
    expect([photos, posted]).toEqual([['a', 'b'], []]);
    lostPhoto = undefined;
    rejected = [1, 3];
    const refusal = '点3等2个巡查点：巡查点不在工单中';
    expect(await upload()).toBe(refusal);
    expect(await tasks.list()).toMatchObject([{ id: 9, refusal }]);
    rejected = [];
    expect(await upload()).toBeUndefined();
    expect((await tasks.list())[0].refusal).toBeUndefined();
    // The URL of `a` was stored before `b` failed, so the second attempt starts at `b`. The third
    // attempt uploads no photo at all.
    expect(photos).toEqual(['a', 'b', 'b', 'c']);
    expect(posted.at(-1)).toEqual(posted[0]);
  });

  it.each([
    ['all records', false],
    ['only this one', true],
  ])('keeps only the record that the backend rejects, if it rejects %s', async (_, saves) => {
    [rejected, savesOthers] = [[3], saves];
    await tasks.save(9, point(2, { taskCheckPointStatus: 2 }));
    expect(await upload()).toBe('点3：巡查点不在工单中');
    // If the backend had saved 1 and 2 from the joint request, they are found by `hasRecord` and
    // not posted again. Otherwise they are sent one by one. Either way, each appears once.
    expect(arrived?.map(({ checkPointId }) => checkPointId)).toEqual([1, 2]);
    expect(await tasks.records(9)).toMatchObject([{ checkPointId: 3, refusal: '巡查点不在工单中' }]);
    expect((await tasks.package(9))?.tcpList.map(({ refusal }) => !!refusal)).toEqual([false, false, true]);
    expect(await tasks.point(9, 3)).toMatchObject({ imgLists: ['a', 'b', 'c'] });

    rejected = [];
    expect(await upload()).toBeUndefined();
    expect(arrived?.map(({ checkPointId }) => checkPointId)).toEqual([1, 2, 3]);
    expect((await tasks.package(9))?.tcpList.some(({ refusal }) => refusal)).toBe(false);
  });

  it('does not wait for the result of a rejected request if the connection breaks afterwards', async () => {
    // The joint request is rejected, then asking for the first record fails. The rejection has
    // already cleared the sending time, so the next upload needs no wait and can run on the real
    // clock.
    [arrived, rejected] = [undefined, [3]];
    expect(await upload()).toBe('提交失败');
    arrived = [];
    expect(await upload()).toBe('点3：巡查点不在工单中');
  });

  it('sends nothing after the session has ended', async () => {
    const state = TestBed.inject(SignedInState);
    state.set('token', 'first');
    const outcome = upload();
    // `uploadTask` notes the session synchronously, so the change happens before the first photo
    // is stored. The service compares sessions, not just whether a token exists, so the second
    // token does not revive the upload.
    state.clear('token');
    state.set('token', 'second');
    expect(await outcome).toBe('提交失败');
    expect([photos, posted]).toEqual([[], []]);
    expect(await upload()).toBeUndefined();
  });

  it('does not send records again that the backend saved although the response got lost', async () => {
    vi.useFakeTimers();
    const checkRecords = [{ createTime: '2024-06-07 10:00:00' }] as OfflineCheckPoint['checkRecords'];
    await tasks.save(9, point(3, { taskCheckPointStatus: 1, imgLists: ['a'], checkRecords }));
    replies = [new Unanswered(0)];
    expect(await upload()).toBe('提交失败');
    // Now it is unknown whether the first request was saved. The upload must fail without posting,
    // which is why `posted[1]` below belongs to the third attempt.
    arrived = undefined;
    expect(await uploadLater()).toBe('提交失败');
    arrived = [posted[0][0]];
    await tasks.save(9, point(2, { taskCheckPointStatus: 2, checkRecords }));
    expect(await uploadLater()).toBeUndefined();
    // Point 3 is found at the backend and skipped. Point 1 was sent in the lost request but is not
    // found, so it is sent again together with the new point 2.
    expect(posted[1].map(({ checkPointId }) => checkPointId)).toEqual([1, 2]);
    expect(photos).toEqual(['a']);
  });

  it('succeeds if the backend has the records although the response got lost', async () => {
    // Finding the first record does not prove that the others were saved, so the service asks for
    // each one. Records that are found are deleted from the phone without another request.
    [replies, arrived] = [[new Unanswered(0)], [point(1), point(3)]];
    expect(await upload()).toBeUndefined();
    expect(posted).toHaveLength(1);
    expect(await tasks.records(9)).toEqual([]);
  });

  it('sends nothing twice from a full phone, and sends rejected photos inside their record', async () => {
    vi.useFakeTimers();
    [isFull, refusedPhoto, replies] = [true, 'b', [new Unanswered(0)]];
    expect(await upload()).toBe('提交失败');
    expect(posted[0][0].imageUrls).toEqual(['/old', '/a', 'b', '/c']);
    // The sending times could not be stored while the phone was full, so the second upload relies
    // on those in the memory of the service. It finds both records at the backend and posts
    // nothing.
    [isFull, arrived] = [false, posted[0]];
    expect(await upload()).toBeUndefined();
    expect(posted).toHaveLength(1);
  });

  it('uploads the same work order separately for each user of a phone', async () => {
    // This call has already received the first user's `tasks`, so reassigning the variable below
    // does not affect it. It fails at its next session check, while the second user's upload has
    // its own key and is not merged with it.
    const first = upload();
    TestBed.inject(SignedInState).set('user', JSON.stringify({ id: 5 }));
    tasks = TestBed.inject(DownloadStore).current();
    await tasks.add({ id: 9 } as Task, { task: { id: 9 } as Task, tcpList: [point(2)] });
    await tasks.save(9, point(2, { taskCheckPointStatus: 2 }));
    expect(await Promise.all([first, upload()])).toEqual(['提交失败', undefined]);
    expect(posted.map((records) => records.map(({ checkPointId }) => checkPointId))).toEqual([[2]]);
  });

  it('keeps a work order that got new results during its upload', async () => {
    expect(await upload()).toBeUndefined();
    await tasks.save(9, point(2, { taskCheckPointStatus: 2 }));
    // The result of point 2 is still unsent, so the work order stays although it was uploaded
    // before. After the next upload, the same call removes it.
    await tasks.removeUploaded([9]);
    expect(await tasks.list()).toHaveLength(1);
    expect(await upload()).toBeUndefined();
    await tasks.removeUploaded([9]);
    expect(await tasks.list()).toEqual([]);
  });
});

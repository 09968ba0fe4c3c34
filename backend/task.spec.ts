/*
 * Plays one work order through its life cycle against a running test backend, with three users who
 * act in turn. `user` binds a token to a set of request functions, and the single test passes the
 * order's id from step to step. The steps depend on each other: each review changes who sees the
 * order and in which state, so they can't be reordered. Counts are compared with a snapshot taken
 * before the inspection.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { TestBackend } from './testing';

interface Person {
  id: number;
  orgName: string;
  orgType: number;
}

interface Row {
  id: number;
  checkPointId: number;
  taskCheckPointStatus: number;
  taskStatus: number;
  checkedCount: number;
  faultCount: number;
  noCheckedCount: number;
  taskName: string;
}

const projectId = 11;
const backend = new TestBackend();

/** Signs a user in and returns functions that send requests for this user. */
async function user(loginName: string) {
  // The token is kept per user and passed to each call. TestBackend itself remembers just the last
  // sign-in, which is arbitrary here because three users sign in concurrently.
  const { access_token } = await backend.signIn(loginName);
  const ask = async <T>(path: string, body: object) => {
    const { status, object, listObj } = await backend.call<T>(`${path}/${projectId}`, body, access_token);
    // The path is the assertion message, so a failure tells which request was refused.
    assert.equal(status, 200, path);
    // Routes put their data in one of two fields; `findOrgUserTree`, for example, is read as a
    // plain array.
    return object ?? listObj;
  };
  return {
    ask,
    tasks: async (taskStatusArr: number[]) => (await ask<{ list: Row[] }>('/task/task/findMyTaskList', { taskStatusArr })).list,
    points: (id: number) => ask<{ list: Row[]; task: Row }>('/task/task/findTaskLocation', { id }),
    review: (body: object) => ask('/task/task/saveTaskReview', { projectId, ...body }),
  };
}

test('a work order goes through inspection, review, rejection, a second round and acceptance', async () => {
  const [inspector, reviewer, colleague] = await Promise.all(['inspector', 'reviewer', 'staff2'].map(user));
  const mine = await inspector.tasks([1]);
  const { id } = mine.find(({ taskName }) => taskName.endsWith('每周防火巡查'))!;
  const before = await inspector.points(id);
  // Takes a point with status 0. Saving the record below must turn it into 1 and lower
  // `noCheckedCount` by one.
  const point = before.list.find(({ taskCheckPointStatus }) => taskCheckPointStatus === 0)!;
  const place = { taskId: id, taskName: before.task.taskName, checkPointId: point.checkPointId };

  const sheet = await inspector.ask<{ devices: { needHandle?: boolean }[] }>(
    '/task/checkRecord/findCheckPointDeviceCheckItem',
    place,
  );
  // Marks one device as needing repair, which is why `faultCount` is expected to rise by one.
  sheet.devices[0].needHandle = true;
  const imageUrls = ['http://backend/photo.jpeg'];
  // `place` is spread after `point`, so its `taskId` and `taskName` win over fields of the same
  // name in the row.
  await inspector.ask('/task/checkRecord/saveCheckRecord', { ...point, ...place, checkRecords: sheet.devices, imageUrls });
  const saved = await inspector.points(id);
  assert.equal(saved.list.find((row) => row.id === point.id)!.taskCheckPointStatus, 1);
  assert.equal(saved.task.noCheckedCount, before.task.noCheckedCount - 1);
  assert.equal(saved.task.faultCount, before.task.faultCount + 1);
  // The reviewer reads the record, which shows that it was stored and is not tied to the
  // inspector's session.
  const record = await reviewer.ask<{ imageUrls: string[] }>('/task/checkRecord/findTaskCheckPointCheckRecord', place);
  assert.deepEqual(record.imageUrls, imageUrls);
  const records = await reviewer.ask<{ checkRecordList: Row[] }>('/task/checkRecord/findCheckRecordList', { checkResults: [1] });
  assert.equal(records.checkRecordList[0].checkPointId, point.checkPointId);

  await inspector.review({ reviewStatus: 1, taskIds: [id] });
  assert.ok((await reviewer.tasks([4])).some((row) => row.id === id));

  const people = await reviewer.ask<Person[]>('/project/project/orgUser/findOrgUserTree', {});
  const chosen = people.find(({ orgName, orgType }) => orgType === 3 && orgName === '刘志刚');
  const rejection = { reviewStatus: 2, taskIds: [id], reviewOpinion: '重检', periodEndTime: '2099-01-01' };
  // The person is sent with `deleted: true`. Afterwards the order has left the inspector's list
  // and still is in the colleague's.
  await reviewer.review({ ...rejection, executorUserList: [{ ...chosen, deleted: true }] });
  assert.ok(!(await inspector.tasks([1])).some((row) => row.id === id));
  assert.ok((await colleague.tasks([1])).some((row) => row.id === id));
  // The rejection starts a new round, so the point checked before no longer counts.
  assert.equal((await colleague.points(id)).task.checkedCount, 0);
  const messages = await colleague.ask<{ list: { recordId: number }[] }>('/message/message/findMessageList', {
    content: '被驳回',
  });
  // Exactly one message matches, and its `recordId` leads to the rejected order.
  assert.deepEqual(
    messages.list.map(({ recordId }) => recordId),
    [id],
  );

  // The second round is submitted by the colleague, as the inspector no longer has the order.
  await colleague.review({ reviewStatus: 1, taskIds: [id] });
  await reviewer.review({ reviewStatus: 3, taskIds: [id], reviewOpinion: '合格' });
  assert.equal((await colleague.points(id)).task.taskStatus, 3);
});

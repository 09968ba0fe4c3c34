import assert from 'node:assert/strict';
import { after, before, test } from 'node:test';
import { startBackend } from './server';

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

type Reply = Record<string, never> & { status: number };

const projectId = 11;
let origin: string;
let backend: Awaited<ReturnType<typeof startBackend>>;

before(async () => {
  backend = await startBackend({ log: () => undefined });
  origin = `http://127.0.0.1:${backend.port}`;
});

after(() => backend.close());

async function call(path: string, body: object, token = ''): Promise<Reply> {
  const form = new URLSearchParams({ json: JSON.stringify(body) });
  const response = await fetch(`${origin}${path}?access_token=${token}`, { method: 'POST', body: form });
  return (await response.json()) as Reply;
}

/** Calls of the task service by one user, giving what the reply holds. */
async function user(loginName: string) {
  const token = (await call('/system/login', { loginName, password: 'qorvane1' }))['object']['access_token'] as string;
  const ask = async (path: string, body: object) => {
    const { status, object, listObj } = await call(`${path}/${projectId}`, body, token);
    assert.equal(status, 200, path);
    return object ?? listObj;
  };
  return {
    ask,
    tasks: async (taskStatusArr: number[]) =>
      ((await ask('/task/task/findMyTaskList', { taskStatusArr })) as { list: Row[] }).list,
    points: async (id: number) => (await ask('/task/task/findTaskLocation', { id })) as { list: Row[]; task: Row },
    review: (body: object) => ask('/task/task/saveTaskReview', { projectId, ...body }),
  };
}

test('a work order goes through inspection, review, rejection, a second round and acceptance', async () => {
  const [inspector, reviewer, colleague] = await Promise.all(['inspector', 'reviewer', 'staff2'].map(user));
  const mine = await inspector.tasks([1]);
  const { id } = mine.find(({ taskName }) => taskName.endsWith('每周防火巡查'))!;
  const before = await inspector.points(id);
  const point = before.list.find(({ taskCheckPointStatus }) => taskCheckPointStatus === 0)!;
  const place = { taskId: id, checkPointId: point.checkPointId };

  const sheet = (await inspector.ask('/task/checkRecord/findCheckPointDeviceCheckItem', place)) as {
    devices: { needHandle?: boolean }[];
  };
  sheet.devices[0].needHandle = true;
  const imageUrls = ['http://backend/photo.jpeg'];
  await inspector.ask('/task/checkRecord/saveCheckRecord', { ...point, ...place, checkRecords: sheet.devices, imageUrls });
  const saved = await inspector.points(id);
  assert.equal(saved.list.find((row) => row.id === point.id)!.taskCheckPointStatus, 1);
  assert.equal(saved.task.noCheckedCount, before.task.noCheckedCount - 1);
  assert.equal(saved.task.faultCount, before.task.faultCount + 1);
  const record = (await reviewer.ask('/task/checkRecord/findTaskCheckPointCheckRecord', place)) as { imageUrls: string[] };
  assert.deepEqual(record.imageUrls, imageUrls);
  const records = (await reviewer.ask('/task/checkRecord/findCheckRecordList', { checkResults: [1] })) as {
    checkRecordList: Row[];
  };
  assert.equal(records.checkRecordList[0].checkPointId, point.checkPointId);

  await inspector.review({ reviewStatus: 1, taskIds: [id] });
  assert.ok((await reviewer.tasks([4])).some((row) => row.id === id));

  const people = (await reviewer.ask('/project/project/orgUser/findOrgUserTree', {})) as unknown as Person[];
  const chosen = people.find(({ orgName, orgType }) => orgType === 3 && orgName === '刘志刚');
  await reviewer.review({ reviewStatus: 2, taskIds: [id], executorUserList: [chosen], periodEndTime: '2099-01-01' });
  assert.ok(!(await inspector.tasks([1])).some((row) => row.id === id));
  assert.ok((await colleague.tasks([1])).some((row) => row.id === id));
  assert.equal((await colleague.points(id)).task.checkedCount, 0);
  const told = (await colleague.ask('/message/message/findMessageList', { content: '被驳回' })) as {
    list: { recordId: number }[];
  };
  assert.deepEqual(
    told.list.map(({ recordId }) => recordId),
    [id],
  );

  await colleague.review({ reviewStatus: 1, taskIds: [id] });
  await reviewer.review({ reviewStatus: 3, taskIds: [id], reviewOpinion: '合格' });
  assert.equal((await colleague.points(id)).task.taskStatus, 3);
});

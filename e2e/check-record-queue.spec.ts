import { setTimeout as wait } from 'node:timers/promises';
import type { BrowserContext, Page, Route } from '@playwright/test';
import type { BackendControl } from './support/backend';
import { findNetwork } from './support/network';
import { expect, test } from './support/test';

interface Row {
  id: number;
  /** The code of its label. */
  qrNo?: string;
  taskId: number;
  checkPointId: number;
}

interface SavedRecord extends Row {
  checkerId: number;
  projectId: number;
  imageUrls: string[];
}

const users = { inspector: 502, manager: 501 };
type LoginName = keyof typeof users;

/** `RECORDS=100 npm test -- e2e queue` takes the long way, with answers that come too late. */
const recordCount = Number(process.env['RECORDS'] ?? 8);
const isLong = recordCount > 8;

const photosOf = ({ id }: Row) => ['front', 'back'].map((side) => `${side} of ${id}`);

/** What the app stores for a point that was inspected without a network. */
const queued = (point: Row, projectId: number) => ({
  ...point,
  projectId,
  taskName: '联合巡查',
  taskCheckPointStatus: 2,
  date: '2024-06-07 10:00',
  checkRecords: [{ deviceName: '灭火器', deviceTypeId: 1 }],
  imageUrls: photosOf(point).map((photo) => `data:image/jpeg;base64,${Buffer.from(photo).toString('base64')}`),
});

/** Leaves a queue on the phone as the first version of its database kept it. The app must not be open. */
function storeFormerly(page: Page, userId: number, records: object[]) {
  return page.evaluate(
    ([name, waiting]) =>
      new Promise((resolve, reject) => {
        const opening = indexedDB.open(name, 1);
        opening.onupgradeneeded = () => {
          for (const store of ['tasks', 'checkPoints', 'devices', 'checkItems']) {
            opening.result.createObjectStore(store, { keyPath: 'id' });
          }
          const queue = opening.result.createObjectStore('prepareSubmissions', { keyPath: 'id' });
          queue.createIndex('checkPointId', 'checkPointId', { unique: true });
          for (const record of waiting) queue.add(record);
        };
        opening.onsuccess = () => resolve(opening.result.close());
        opening.onerror = () => reject(opening.error);
      }),
    [`task${userId}`, records] as const,
  );
}

/** How much waits on the phone of a user, in the app's own store or in that of its first version. */
function countQueue(page: Page, userId: number): Promise<number> {
  return page.evaluate(async (id) => {
    const databases = (await indexedDB.databases()).map(({ name }) => name);
    // One that is opened too early would lack its stores for good.
    if (!databases.includes('qorvane-values') || !databases.includes(`task${id}`)) return Infinity;
    const count = (name: string, store: string, range?: IDBKeyRange) =>
      new Promise<number>((resolve) => {
        const opening = indexedDB.open(name);
        opening.onsuccess = () => {
          const records = opening.result.transaction(store).objectStore(store);
          records.count(range).onsuccess = ({ target }) => resolve((target as IDBRequest<number>).result);
          opening.result.close();
        };
      });
    const range = IDBKeyRange.bound(`outbox/${id}/`, `outbox/${id}/\uffff`);
    return (await count('qorvane-values', 'values', range)) + (await count(`task${id}`, 'prepareSubmissions'));
  }, userId);
}

const headers = { 'access-control-allow-origin': '*' };

/** Each takes its turn with every third call. */
const troubles: ((route: Route) => Promise<void>)[] = [
  (route) => route.fulfill({ headers, status: 502 }),
  (route) => route.abort(),
  // The backend has it, but the answer comes late, or never.
  async (route) => {
    const response = await route.fetch();
    await wait(isLong ? 20_000 : 200);
    await route.fulfill({ response });
  },
  async (route) => {
    await route.fetch();
    await route.abort();
  },
];

async function disturb(context: BrowserContext) {
  let calls = 0;
  await context.route(/uploadFtpFile|saveCheckRecord|findTaskCheckPointCheckRecord/, async (route) => {
    calls++;
    const answer = calls % 3 ? route.continue() : troubles[(calls / 3) % troubles.length](route);
    // The app may have been closed meanwhile.
    await answer.catch(() => undefined);
  });
}

/** Finds networks until no more than so many records wait. */
async function sendUntil(page: Page, user: LoginName, left: number) {
  const remaining = () => findNetwork(page).then(() => countQueue(page, users[user]));
  await expect.poll(remaining, { intervals: [500], timeout: isLong ? 1_800_000 : 60_000 }).toBeLessThanOrEqual(left);
}

async function signInAs(page: Page, loginName: string) {
  await expect(async () => {
    await page.getByPlaceholder('请输入手机号或用户名').fill(loginName);
    await page.getByPlaceholder('请输入密码').fill('qorvane1');
    await page.getByRole('button', { name: '登 录' }).click({ timeout: 1000 });
  }).toPass();
  await expect.poll(() => page.evaluate(() => localStorage.getItem('user'))).toContain(loginName);
}

/** Open check points of a project's largest work order, an equal part for each user. */
async function shareOut(backend: BackendControl, projectId: number, taskName: string) {
  const [task] = await backend.records<Row>('tasks', { taskName, typeTask: 1 });
  const points = await backend.records<Row>('taskPoints', { taskId: task.id, taskCheckPointStatus: 0 });
  const labels = await backend.records<{ id: number; qrNo: string }>('checkPoints', { projectId });
  const qrNoOf = ({ checkPointId }: Row) => labels.find(({ id }) => id === checkPointId)?.qrNo;
  const part = recordCount / 4;
  return Object.values(users).flatMap((userId, index) =>
    points
      .slice(index * part, (index + 1) * part)
      .map((point) => ({ userId, projectId, point: { ...point, qrNo: qrNoOf(point) } })),
  );
}

test.use({ actionTimeout: 10_000 });

test('every check record arrives once, with its photos, under its user and in its project', async ({
  page,
  context,
  addresses,
  backend,
  signIn,
}) => {
  test.setTimeout(isLong ? 3_600_000 : 120_000);
  const written = [
    ...(await shareOut(backend, 11, '全区域年度联合巡查')),
    ...(await shareOut(backend, 12, '中试厂房月度全面巡查')),
  ];
  await page.goto(`${addresses.appUrl}/settings.js`);
  for (const userId of Object.values(users)) {
    const own = written.filter((record) => record.userId === userId);
    await storeFormerly(
      page,
      userId,
      own.map(({ point, projectId }) => queued(point, projectId)),
    );
  }
  await disturb(context);

  const half = recordCount / 2;
  await signIn(page, 'inspector');
  await page.goto('/news-list');
  await sendUntil(page, 'inspector', half - 1);
  await page.close();
  const reopened = await context.newPage();
  await reopened.goto('/news-list');
  await sendUntil(reopened, 'inspector', half - 2);
  // Heard only by a phone whose live channel is open, which the found network may just have opened anew.
  await expect(async () => {
    await backend.signOut('inspector');
    await reopened.getByRole('button', { name: '确定' }).click({ timeout: 2000 });
  }).toPass();
  await signInAs(reopened, 'manager');
  await sendUntil(reopened, 'manager', half / 2);
  await signIn(reopened, 'inspector');
  await reopened.goto('/news-list');
  await sendUntil(reopened, 'inspector', 0);
  await signIn(reopened, 'manager');
  await reopened.goto('/news-list');
  await sendUntil(reopened, 'manager', 0);

  for (const { userId, projectId, point } of written) {
    const { taskId, checkPointId } = point;
    const records = await backend.records<SavedRecord>('checkRecords', { taskId, checkPointId });
    expect(records).toMatchObject([{ checkerId: userId, projectId }]);
    const photos = await Promise.all(records[0].imageUrls.map(async (address) => (await fetch(address)).text()));
    expect(photos).toEqual(photosOf(point));
  }
});

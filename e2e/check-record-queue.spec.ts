import type { BrowserContext, Page, Route } from '@playwright/test';
import type { BackendControl } from './support/backend';
import { expect, test } from './support/test';

interface Row {
  id: number;
  taskId: number;
  checkPointId: number;
}

interface SavedRecord extends Row {
  checkerId: number;
  imageUrls: string[];
}

const inspectorId = 502;
const managerId = 501;
const photoOf = ({ id }: Row) => `photo of ${id}`;

/** What the app stores for a point that was inspected without a network. */
const queued = (point: Row) => ({
  ...point,
  projectId: 11,
  qrNo: String(point.id),
  taskName: '全区域年度联合巡查',
  taskCheckPointStatus: 2,
  date: '2024-06-07 10:00',
  checkRecords: [],
  imageUrls: [`data:image/jpeg;base64,${Buffer.from(photoOf(point)).toString('base64')}`],
});

/** Adds or replaces records in a user's queue, and counts what is in it. */
async function inQueue(page: Page, userId: number, records: object[] = []): Promise<number> {
  const name = `task${userId}`;
  const databases = () => page.evaluate(() => indexedDB.databases().then((all) => all.map((database) => database.name)));
  await expect.poll(databases).toContain(name);
  return page.evaluate(
    ([opened, added]) =>
      new Promise<number>((resolve) => {
        const opening = indexedDB.open(opened);
        opening.onsuccess = () => {
          const store = opening.result.transaction('prepareSubmissions', 'readwrite').objectStore('prepareSubmissions');
          for (const record of added) store.put(record);
          store.count().onsuccess = ({ target }) => resolve((target as IDBRequest<number>).result);
          opening.result.close();
        };
      }),
    [name, records] as const,
  );
}

/** Refuses every third call, lets it fail or breaks it off. */
async function disturb(context: BrowserContext) {
  const headers = { 'access-control-allow-origin': '*' };
  const refuse = (route: Route) => route.fulfill({ headers, json: { status: 500, msg: 'refused' } });
  const fail = (route: Route) => route.fulfill({ headers, status: 502 });
  const troubles = [refuse, refuse, fail, refuse, refuse, (route: Route) => route.abort()];
  let calls = 0;
  await context.route(/uploadFtpFile|saveCheckRecord/, (route) => {
    calls++;
    return calls % 3 ? route.continue() : troubles[(calls / 3) % troubles.length](route);
  });
}

/** The phone finds a network again; calls under way go on. */
function findNetwork(page: Page) {
  return page.evaluate(() => {
    for (const onLine of [false, true]) {
      Object.defineProperty(navigator, 'onLine', { value: onLine, configurable: true });
      window.dispatchEvent(new Event(onLine ? 'online' : 'offline'));
    }
  });
}

/** Finds networks until the whole queue is sent. */
async function sendAll(page: Page, userId: number) {
  const remaining = () => findNetwork(page).then(() => inQueue(page, userId));
  await expect.poll(remaining, { intervals: [1000], timeout: 120_000 }).toBe(0);
}

async function signInAs(page: Page, loginName: string) {
  await expect(async () => {
    await page.getByPlaceholder('请输入手机号或用户名').fill(loginName);
    await page.getByPlaceholder('请输入密码').fill('qorvane1');
    await page.getByRole('button', { name: '登 录' }).click({ timeout: 1000 });
  }).toPass();
  await expect.poll(() => page.evaluate(() => localStorage.getItem('user'))).toContain(loginName);
}

async function savedRecords(backend: BackendControl, points: Row[]) {
  const checkPointId = points.map((point) => point.checkPointId);
  return backend.records<SavedRecord>('checkRecords', { taskId: points[0].taskId, checkPointId });
}

test.use({ actionTimeout: 10_000 });

test('no queued check record is lost or sent by another user, whatever happens on the way', async ({
  page,
  context,
  backend,
  signIn,
}) => {
  test.setTimeout(240_000);
  const [task] = await backend.records<Row>('tasks', { taskName: '全区域年度联合巡查', typeTask: 1 });
  const points = await backend.records<Row>('taskPoints', { taskId: task.id, taskCheckPointStatus: 0 });
  const [mine, managers] = [points.slice(0, 40), points.slice(40, 43)];
  const saved = () => savedRecords(backend, mine).then((records) => records.length);

  await signIn(page, 'inspector');
  await page.goto('/news-list');
  await disturb(context);
  await inQueue(page, inspectorId, mine.map(queued));
  await Promise.all([findNetwork(page), findNetwork(page)]);

  await expect.poll(saved, { timeout: 60_000 }).toBeGreaterThan(8);
  await page.close();
  const reopened = await context.newPage();
  await reopened.goto('/news-list');
  await expect.poll(saved, { timeout: 60_000 }).toBeGreaterThan(16);

  await backend.signOut('inspector');
  await reopened.getByRole('button', { name: '确定' }).click();
  await signInAs(reopened, 'manager');
  await findNetwork(reopened);
  await inQueue(reopened, managerId, managers.map(queued));
  await sendAll(reopened, managerId);
  expect(await saved()).toBeLessThan(40);

  await signIn(reopened, 'inspector');
  await reopened.goto('/news-list');
  await sendAll(reopened, inspectorId);

  const records = await savedRecords(backend, mine);
  expect(new Set(records.map(({ checkPointId }) => checkPointId)).size).toBe(40);
  expect(records.every(({ checkerId }) => checkerId === inspectorId)).toBe(true);
  // Only the one that was under way when the app was closed may have gone out twice.
  expect(records.length).toBeLessThanOrEqual(41);
  for (const { checkPointId, imageUrls } of records) {
    const point = mine.find((row) => row.checkPointId === checkPointId)!;
    expect(await (await fetch(imageUrls[0])).text()).toBe(photoOf(point));
  }
  expect((await savedRecords(backend, managers)).map(({ checkerId }) => checkerId)).toEqual([managerId, managerId, managerId]);
});

test('a record that is replaced while it is being sent goes out anew', async ({ page, context, backend, signIn }) => {
  const [task] = await backend.records<Row>('tasks', { taskName: '全区域年度联合巡查', typeTask: 1 });
  const [point] = await backend.records<Row>('taskPoints', { taskId: task.id, taskCheckPointStatus: 0 });
  const record = { ...queued(point), imageUrls: [] };
  const marks: string[] = [];
  await context.route(/saveCheckRecord/, async (route) => {
    const sent = JSON.parse(new URLSearchParams(route.request().postData() ?? '').get('json') ?? '') as { date: string };
    if (!marks.length) await inQueue(page, inspectorId, [{ ...record, date: 'later' }]);
    marks.push(sent.date);
    await route.continue();
  });

  await signIn(page, 'inspector');
  await page.goto('/news-list');
  await inQueue(page, inspectorId, [record]);
  await sendAll(page, inspectorId);
  expect(marks).toEqual([record.date, 'later']);
});

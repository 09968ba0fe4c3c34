import { setTimeout as wait } from 'node:timers/promises';
import type { BrowserContext, Page, Route } from '@playwright/test';
import type { CheckPoint, Device } from '../backend/site/places';
import type { BackendControl } from './support/backend';
import { fillCounts } from './support/check-sheet';
import { storedReport } from './support/fault-report';
import { findNetwork, loseAnswer } from './support/network';
import { withCamera } from './support/phone';
import { takePhoto } from './support/photo';
import { endSession, signInAs } from './support/session';
import { closePage, put, read } from './support/stores';
import { expect, test } from './support/test';

interface Row {
  id: number;
  /** Code on the check point's label. */
  qrNo?: string;
  taskId: number;
  checkPointId: number;
}

interface RepairOrder {
  reporterId: number;
  projectId: number;
  imageUrls: string[];
}

interface SavedRecord extends Row {
  checkerId: number;
  projectId: number;
  imageUrls: string[];
}

const users = { inspector: 502, manager: 501 };
type LoginName = keyof typeof users;

/**
 * `RECORDS=100 npm test -- e2e queue` runs a long version, and `SEED` changes the random errors. There are half as many
 * fault reports as check records.
 */
const recordCount = Number(process.env['RECORDS'] ?? 8);
const isLong = recordCount > 8;
let seed = Number(process.env['SEED'] ?? 1);
const random = () => (seed = (seed * 48_271) % 2_147_483_647) / 2_147_483_647;

/** Time after which the app repeats a request that got no response. */
const patience = 20_000;

const photosOf = ({ id }: Row) => ['front', 'back'].map((side) => `${side} of ${id}`);

/** A check record as older versions of the app stored it. */
const queued = (point: Row, projectId: number) => ({
  ...point,
  projectId,
  checkPointName: '',
  buildingName: '',
  floorName: '',
  pointLocation: '',
  taskName: '联合巡查',
  taskCheckPointStatus: 2,
  date: '2024-06-07 10:00',
  // Identical times, so that records can't be distinguished by them.
  checkRecords: [
    { deviceName: '灭火器', deviceTypeId: 1, qrNo: '', num: 1, checkItemTaskList: [], createTime: '2024-06-07 10:00:00' },
  ],
  imageUrls: photosOf(point).map(pictureOf),
});

const pictureOf = (text: string) => `data:image/jpeg;base64,${Buffer.from(text).toString('base64')}`;

/** A fault report as the app stores it offline, with its photo in a separate entry. */
function waitingReport(userId: number, point: CheckPoint, device: Device, id: number) {
  const key = `outbox/${userId}/${id}`;
  const photo = `photo/${key}/one`;
  const value = storedReport(point, device, [photo], `故障${id}`);
  return [
    [JSON.stringify({ id, kind: 'faultReport', value }), key],
    [pictureOf(`photo of ${id}`), photo],
  ] as const;
}

/** Creates the database of the app's first version with these records. Must be called while the app is closed. */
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

/** Number of records and reports waiting on the phone, including those in the first version's database. */
async function countQueue(page: Page, userId: number): Promise<number> {
  // Reads the old database first, so that a record that is being moved is counted twice rather than missed.
  const former = await read(page, `task${userId}`, 'prepareSubmissions');
  const { keys } = await read(page, 'qorvane-values', 'values');
  return former.keys.length + keys.filter((key) => key.startsWith(`outbox/${userId}/`)).length;
}

const headers = { 'access-control-allow-origin': '*' };

let skipping: Promise<unknown> = Promise.resolve();

/** Fast-forwards the clock. Runs one call at a time, because parallel calls can hang. */
function skipPatience(page: Page) {
  const skip = () => Promise.race([page.clock.fastForward(patience).catch(() => undefined), wait(5000)]);
  return (skipping = skipping.then(skip));
}

/** Random errors; one in three requests gets one. */
const troubles: ((route: Route) => Promise<void>)[] = [
  (route) => route.fulfill({ headers, json: { status: 500, msg: '系统繁忙' } }),
  (route) => route.fulfill({ headers, status: 502 }),
  (route) => route.abort(),
  async (route) => {
    const response = await route.fetch();
    await skipPatience(route.request().frame().page());
    await route.fulfill({ response });
  },
  loseAnswer,
];

const roads = /uploadFtpFile|saveCheckRecord|findCheckRecordList|findTaskCheckPoint|FaultRepairRecord/;

/**
 * Adds random errors to requests. The returned function checks whether requests are running or ended within the last
 * second.
 */
async function disturb(context: BrowserContext) {
  let underWay = 0;
  let ended = 0;
  let lost = 0;
  await context.route(roads, async (route) => {
    underWay++;
    const trouble = random() < 1 / 3 ? troubles[Math.floor(random() * troubles.length)] : undefined;
    const answer = lost ? loseAnswer : (trouble ?? (async () => route.fulfill({ response: await route.fetch() })));
    // After a lost response, the next two are lost, too.
    if (lost) lost--;
    else if (answer === loseAnswer) lost = 2;
    // The page may already be closed.
    await answer(route).catch(() => undefined);
    underWay--;
    ended = Date.now();
  });
  return () => underWay > 0 || Date.now() - ended < 1000;
}

/** Simulates network changes until at most `left` records are waiting. Skips time while no requests are running. */
async function sendUntil(page: Page, user: LoginName, left: number, isBusy: () => boolean) {
  const remaining = async () => {
    if (isBusy()) await findNetwork(page);
    else await skipPatience(page);
    return countQueue(page, users[user]);
  };
  await expect.poll(remaining, { intervals: [500], timeout: isLong ? 1_800_000 : 60_000 }).toBeLessThanOrEqual(left);
}

/** Selects unchecked check points of a large work order for each user. Both users get one of the check points. */
async function shareOut(backend: BackendControl, projectId: number, taskName: string) {
  const [task] = await backend.records<Row>('tasks', { taskName, typeTask: 1 });
  const points = await backend.records<Row>('taskPoints', { taskId: task.id, taskCheckPointStatus: 0 });
  const places = await backend.records<CheckPoint>('checkPoints', { projectId });
  const placeOf = ({ checkPointId }: Row) => places.find(({ id }) => id === checkPointId)!;
  const part = recordCount / 4;
  return Object.values(users).flatMap((userId, index) =>
    points
      .slice(index * (part - 1), index * (part - 1) + part)
      .map((point) => ({ userId, projectId, place: placeOf(point), point: { ...point, qrNo: placeOf(point).qrNo } })),
  );
}

const textsOf = (addresses: string[]) => Promise.all(addresses.map(async (address) => (await fetch(address)).text()));

test.use({ actionTimeout: 10_000, launchOptions: withCamera() });

test('queued records are saved exactly once, with their photos, user and project', async ({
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
  const faults = written.filter((_record, index) => index % 2).map((record, index) => ({ ...record, id: 1000 + index }));
  await context.clock.install();
  await page.goto(`${addresses.appUrl}/settings.js`);
  for (const userId of Object.values(users)) {
    const own = written.filter((record) => record.userId === userId);
    await storeFormerly(
      page,
      userId,
      own.map(({ point, projectId }) => queued(point, projectId)),
    );
  }
  await signIn(page, 'inspector');
  await context.route(`${addresses.backendUrl}/**`, (route) => route.abort());
  await page.goto('/news-list');
  for (const { userId, place, id } of faults) {
    const [device] = await backend.records<Device>('devices', { checkPointId: place.id });
    await put(page, 'qorvane-values', 'values', [...waitingReport(userId, place, device, id)]);
  }
  await context.unrouteAll();
  await backend.strict();
  const isBusy = await disturb(context);

  // Half of the records and reports belong to each user.
  const all = recordCount / 2 + faults.length / 2;
  await page.reload();
  await sendUntil(page, 'inspector', all - 1, isBusy);
  // Closing the page would continue the delayed requests, which the backend may already have received. Navigating away
  // cancels them.
  await page.goto('about:blank');
  await closePage(page);
  const reopened = await context.newPage();
  await reopened.goto('/news-list');
  await sendUntil(reopened, 'inspector', all - 2, isBusy);
  await endSession(reopened, backend, 'inspector');
  await signInAs(reopened, 'manager');
  await sendUntil(reopened, 'manager', Math.floor(all / 2), isBusy);
  for (const user of ['inspector', 'manager'] as const) {
    await signIn(reopened, user);
    await reopened.goto('/news-list');
    await sendUntil(reopened, user, 0, isBusy);
  }

  for (const { userId, projectId, point } of written) {
    const { taskId, checkPointId } = point;
    const records = await backend.records<SavedRecord>('checkRecords', { taskId, checkPointId, checkerId: userId });
    expect(records).toMatchObject([{ projectId }]);
    expect(await textsOf(records[0].imageUrls)).toEqual(photosOf(point));
  }
  const places = new Set(written.map(({ point }) => point.checkPointId));
  const checkPointId = [...places];
  const taskId = written.map(({ point }) => point.taskId);
  expect(await backend.records('checkRecords', { checkPointId, taskId })).toHaveLength(written.length);
  for (const { userId, projectId, id } of faults) {
    const orders = await backend.records<RepairOrder>('repairOrders', { faultDescription: `故障${id}` });
    expect(orders).toMatchObject([{ reporterId: userId, projectId }]);
    expect(await textsOf(orders[0].imageUrls)).toEqual([`photo of ${id}`]);
  }
});

test('a submitted record is saved exactly once, even if the app is closed or the user is signed out', async ({
  page,
  context,
  backend,
  signIn,
}) => {
  const rounds = isLong ? 20 : 2;
  test.setTimeout(rounds * 60_000);
  const [task] = await backend.records<Row>('tasks', { taskName: 'A座写字楼每周防火巡查', typeTask: 1, taskStatus: 1 });
  const points = await backend.records<Row>('taskPoints', { taskId: task.id, taskCheckPointStatus: 0 });
  const recordsOf = ({ taskId, checkPointId }: Row) => backend.records<SavedRecord>('checkRecords', { taskId, checkPointId });
  // Opens the check point from the list, because submitting returns to it.
  const open = async (app: Page, { taskId, checkPointId }: Row) => {
    const [{ qrNo }] = await backend.records<CheckPoint>('checkPoints', { id: checkPointId });
    await app.goto(`/check-point/${taskId}/1`);
    await app.getByRole('searchbox').fill(qrNo);
    await app.locator('.point').getByText(qrNo).tap();
  };
  const submit = (sheet: Page) => sheet.locator('app-inspect ion-footer').getByRole('button').tap();
  await closePage(page);
  for (const [round, point] of points.slice(0, rounds).entries()) {
    const app = await context.newPage();
    await signIn(app, 'inspector');
    await open(app, point);
    await takePhoto(app);
    await fillCounts(app);
    await submit(app);
    await wait(random() * 1000);
    if (round % 2) {
      await endSession(app, backend, 'inspector');
      await signInAs(app, 'manager');
    }
    await closePage(app);

    const reopened = await context.newPage();
    await signIn(reopened, 'inspector');
    await reopened.goto('/news-list');
    await expect.poll(() => countQueue(reopened, users.inspector), { timeout: 2 * patience }).toBe(0);
    if (!(await recordsOf(point)).length) {
      // The app was closed before the record was queued, so the draft is still there.
      await open(reopened, point);
      await expect(reopened.getByLabel('查看图片')).toHaveCount(1);
      await submit(reopened);
      await expect.poll(() => recordsOf(point)).toHaveLength(1);
    }
    await closePage(reopened);
  }
  for (const point of points.slice(0, rounds)) {
    expect(await recordsOf(point)).toMatchObject([{ checkerId: users.inspector, imageUrls: [expect.stringMatching(/^http/)] }]);
  }
});

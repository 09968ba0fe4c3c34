/*
 * Plays through inspections that are done without a network and uploaded later, and compares the
 * records that reach the backend. A test picks unchecked points with openPoints, downloads their
 * work orders and goes offline in goDownstairs, fills sheets with inspect, and sends them with
 * upload once the network is back. recordsOf then reads the outcome from the backend, so a lost or
 * doubled record shows up as a list of the wrong length. Work orders and records live in the
 * browser context's storage, which is why a new page in the same context can continue where a
 * closed one stopped.
 */
import { randomBytes, randomUUID } from 'node:crypto';
import type { Page, Route } from '@playwright/test';
import { answerLeaving } from './support/alert';
import { fillCounts, reportFault } from './support/check-sheet';
import { holdLabel, standInCamera } from './support/label-camera';
import { cutNetwork, loseAnswer, loseReply, restoreNetwork } from './support/network';
import { holdTag, standInPhone } from './support/phone';
import { takePhoto } from './support/photo';
import { closePage, endApp, put } from './support/stores';
import { expect, test } from './support/test';
import type { BackendControl } from './support/backend';

interface Point {
  taskId: number;
  checkPointId: number;
}

interface StoredRecord extends Point {
  result: number;
  imageUrls: string[];
}

const names = ['A座写字楼每周防火巡查', 'B座写字楼每周防火巡查', '购物中心每周防火巡查'];

/**
 * Ionic keeps screens that were left in the DOM, so hidden rows are filtered out. For the same
 * reason, toBeHidden on this locator means that no visible row has the text.
 */
const row = (page: Page, text: string) => page.locator('app-task-row, app-download-row').filter({ hasText: text, visible: true });

/** The first two unchecked check points of a work order. */
async function openPoints(backend: BackendControl, taskName: string) {
  // Takes the first match and fails on the destructured id if there is none, so the test data must
  // hold an open work order of this name.
  const [task] = await backend.records<{ id: number }>('tasks', { taskName, typeTask: 1, taskStatus: 1 });
  const points = await backend.records<Point>('taskPoints', { taskId: task.id, taskCheckPointStatus: 0 });
  return Promise.all(
    points.slice(0, 2).map(async ({ taskId, checkPointId }) => {
      // The code on the label belongs to the check point itself, so it is looked up there and
      // added to the point of the work order.
      const [{ qrNo }] = await backend.records<{ qrNo: string }>('checkPoints', { id: checkPointId });
      return { taskId, checkPointId, qrNo };
    }),
  );
}

/** Results and photo types of a check point's records in the backend. */
async function recordsOf(backend: BackendControl, { taskId, checkPointId }: Point) {
  const records = await backend.records<StoredRecord>('checkRecords', { taskId, checkPointId });
  return Promise.all(
    records.map(async ({ result, imageUrls }) => {
      // Fetching the photos proves that the stored addresses really deliver an image, not just
      // that a record mentions them.
      const photos = await Promise.all(imageUrls.map(async (address) => (await fetch(address)).headers.get('content-type')));
      // Two photos with one shared address give a set of size 1 against a length of 2, so the
      // result is 'repeated' and no comparison with a list of types can pass.
      return { result, photos: new Set(imageUrls).size === photos.length ? photos : 'repeated' };
    }),
  );
}

/** Downloads work orders for the inspector, then disconnects the network. */
async function goDownstairs(page: Page, appUrl: string, taskNames: string[]) {
  // The user must be signed in already, because localStorage can only be written on a page of the
  // app. The setting is stored before the list opens, so that screen starts with scanning of
  // labels.
  await standInCamera(page);
  await page.evaluate(() => localStorage.setItem('isNfcCheck', '0'));
  await page.goto('/offline-list');
  await page.getByText('下载', { exact: true }).tap();
  for (const name of taskNames) await row(page, name).tap();
  // A downloaded work order leaves this list. Waiting for all of them, and for their rows in the
  // offline list further down, keeps the network from being cut in the middle of a download.
  for (const name of taskNames) await expect(row(page, name)).toBeHidden();
  await page.locator('app-download-list').getByLabel('返回').tap();
  for (const name of taskNames) await expect(row(page, name)).toBeVisible();
  await cutNetwork(page.context(), appUrl);
}

async function scan(page: Page, qrNo: string) {
  await page.getByRole('button', { name: '扫码巡检' }).last().tap();
  await holdLabel(page, `http://label.example/qrcode/${qrNo}?from=label`);
  await expect(page.locator('app-inspect')).toContainText(qrNo);
  await holdLabel(page);
}

async function takePhotos(page: Page, count: number) {
  // Photos are taken one after another, since they share one camera and one sheet.
  for (let taken = 0; taken < count; taken++) await takePhoto(page);
}

/**
 * Carries out a whole check from the scan to the saved sheet. It returns after the sheet has left
 * the DOM, so the next scan can't find the old one.
 */
async function inspect(page: Page, qrNo: string, { photos = 1, faulty = false } = {}) {
  await scan(page, qrNo);
  await fillCounts(page);
  if (faulty) await reportFault(page);
  await takePhotos(page, photos);
  await page.locator('app-inspect ion-footer ion-button').tap();
  await expect(page.getByText('保存成功')).toBeVisible();
  await expect(page.locator('app-inspect')).toHaveCount(0);
}

/**
 * Expects an open work order. It waits until the toast has come and gone, because a later upload
 * with the same message would otherwise be satisfied by the old toast.
 */
async function upload(page: Page, message: string) {
  await page.locator('app-device-list').getByRole('button', { name: '更多' }).tap();
  await page.locator('app-more').getByText('上传工单').tap();
  // The text is matched as a part, so a message such as '：巡查点不在工单中' is found after whatever
  // precedes it.
  const toast = page.locator('ion-toast', { hasText: message });
  await expect(toast).toBeVisible();
  await expect(toast).toHaveCount(0);
}

/** Fills the phone's storage to the last kilobyte. */
async function fillPhone(page: Page) {
  // Writes entries of one size until one is refused, then goes on with a tenth of the size. In the
  // end not even 1000 bytes fit, which are 1336 characters in base64.
  for (const size of [1_000_000, 100_000, 10_000, 1000]) {
    // Random bytes hardly compress, and a fresh UUID as the key makes each write a new entry
    // instead of replacing an earlier one.
    const fits = () => put(page, 'qorvane-values', 'values', [[randomBytes(size).toString('base64'), randomUUID()]]);
    // The loop has no body: a successful write repeats it, and a rejected one ends it.
    while (
      await fits().then(
        () => true,
        () => false,
      )
    );
  }
}

const normal = 2;
const faulty = 1;
const jpeg = 'image/jpeg';

test.describe.configure({ timeout: 120_000 });

test('three work orders are carried out without a network, and uploaded once', async ({ page, addresses, backend, signIn }) => {
  // The points are read before anything is inspected, while they still count as unchecked. Each
  // name gives up to two points.
  const [first, second, third] = await Promise.all(names.map((name) => openPoints(backend, name)));
  await signIn(page, 'inspector');
  await goDownstairs(page, addresses.appUrl, names);
  await row(page, names[0]).tap();
  await inspect(page, first[0].qrNo, { photos: 2 });
  await inspect(page, first[1].qrNo, { faulty: true });
  await page.locator('app-device-list').getByLabel('返回').tap();
  await row(page, names[1]).tap();
  await inspect(page, second[0].qrNo);

  const context = page.context();
  // Two work orders are filled in at this moment. The new page shares the context and therefore
  // the storage, but nothing that was only in memory.
  await closePage(page);
  const reopened = await context.newPage();
  await standInCamera(reopened);
  await reopened.goto('/offline-list');
  await row(reopened, names[2]).tap();
  await inspect(reopened, third[0].qrNo, { faulty: true });

  await restoreNetwork(context);
  await upload(reopened, '提交成功');
  // The third work order was uploaded from its own screen and leaves the list. The other two are
  // then selected together and uploaded from the list.
  await expect(row(reopened, names[2])).toBeHidden();
  await reopened.getByRole('button', { name: '更多' }).tap();
  await reopened.locator('app-more').getByText('编辑').tap();
  await reopened.getByText('全选').tap();
  await reopened.getByRole('button', { name: '上传' }).tap();
  await expect(reopened.getByText('提交成功')).toBeVisible();
  await expect(reopened.getByText('暂无数据')).toBeVisible();

  // The order of the points matches the expected results below. One record in each list proves
  // that nothing was sent twice.
  const found = await Promise.all([...first, second[0], third[0]].map((point) => recordsOf(backend, point)));
  expect(found).toEqual([
    [{ result: normal, photos: [jpeg, jpeg] }],
    [{ result: faulty, photos: [jpeg] }],
    [{ result: normal, photos: [jpeg] }],
    [{ result: faulty, photos: [jpeg] }],
  ]);
});

test('an upload that fails, is interrupted or gets no response creates no duplicate records', async ({
  page,
  addresses,
  backend,
  signIn,
}) => {
  const points = await openPoints(backend, names[0]);
  await signIn(page, 'inspector');
  await goDownstairs(page, addresses.appUrl, [names[0]]);
  await row(page, names[0]).tap();
  await inspect(page, points[0].qrNo, { photos: 2 });
  await restoreNetwork(page.context());

  let photos = 0;
  // The first photo passes and the second is cut off, as is every further attempt while this route
  // exists.
  await page.route('**/uploadFtpFile', (route) => (++photos === 1 ? route.continue() : route.abort()));
  await upload(page, '提交失败');
  // A record may only be sent when all its photos have arrived, so the backend must not have one
  // yet.
  expect(await recordsOf(backend, points[0])).toEqual([]);
  await page.unrouteAll();

  // The refusal travels in the body of a reply with HTTP status 200, the default of fulfill, so
  // the app has to look at the status inside.
  const refusal = { status: 500, msg: '该工单已关闭' };
  await page.route('**/saveOfficeCheckRecord/**', (route) => route.fulfill({ json: refusal }));
  await upload(page, refusal.msg);
  await page.locator('app-device-list').getByLabel('返回').tap();
  // The reason must outlast the toast and also show up at the work order in the list.
  await expect(row(page, names[0])).toContainText(refusal.msg);
  await row(page, names[0]).tap();
  await page.unrouteAll();

  // This time the reply is lost instead of the request. The final comparison demands a single
  // record for this point even though it is submitted again afterwards.
  await loseReply(page, 'saveOfficeCheckRecord', 1000);
  await upload(page, '提交失败');
  await page.unrouteAll();

  // Another point is added after the failures, so the last upload has to deal with an old record
  // and a new one together.
  await inspect(page, points[1].qrNo, { faulty: true });
  await upload(page, '提交成功');
  expect(await Promise.all(points.map((point) => recordsOf(backend, point)))).toEqual([
    [{ result: normal, photos: [jpeg, jpeg] }],
    [{ result: faulty, photos: [jpeg] }],
  ]);
});

for (const savesOthers of [false, true]) {
  test(`a check point that was removed from its work order does not block the others, which the backend ${savesOthers ? 'saves' : 'rejects'} at first`, async ({
    page,
    addresses,
    backend,
    signIn,
  }) => {
    const [removed, other] = await openPoints(backend, names[0]);
    await signIn(page, 'inspector');
    await goDownstairs(page, addresses.appUrl, [names[0]]);
    await row(page, names[0]).tap();
    await inspect(page, removed.qrNo, { faulty: true });
    await inspect(page, other.qrNo, { photos: 2 });
    // Moves the point to work order 0 in the backend. The phone still holds it from the download
    // and only learns of the change during the upload.
    await backend.change('taskPoints', { taskId: removed.taskId, checkPointId: removed.checkPointId }, { taskId: 0 });
    await backend.strict(savesOthers);
    await restoreNetwork(page.context());

    // The count runs on through both uploads. If the others are rejected at first, requests 1 and
    // 2 pass, the third loses its answer, and later ones pass again; otherwise all pass.
    let requests = 0;
    // The response for the other record gets lost when it is sent alone.
    const answer = (route: Route) => (++requests === 3 && !savesOthers ? loseAnswer(route) : route.continue());
    await page.route('**/saveOfficeCheckRecord/**', answer);
    await upload(page, '：巡查点不在工单中');
    expect(await Promise.all([removed, other].map((point) => recordsOf(backend, point)))).toEqual([
      [],
      [{ result: normal, photos: [jpeg, jpeg] }],
    ]);

    const rejected = page.locator('app-device-list .point', { hasText: '未提交：巡查点不在工单中' });
    // The rejected record stays on the phone with its reason. Opening it must bring back its photo
    // and the reported fault, which the label of the submit button shows.
    await expect(rejected).toContainText(removed.qrNo);
    await rejected.tap();
    await expect(page.locator('app-inspect').getByLabel('查看图片')).toHaveCount(1);
    await expect(page.getByRole('button', { name: '提交并报修故障' })).toBeVisible();
    await page.locator('app-inspect').getByLabel('返回').tap();
    await upload(page, '：巡查点不在工单中');
    // The second upload tries the rejected record again, but must not add another copy of the one
    // that was saved.
    expect(await recordsOf(backend, other)).toHaveLength(1);
  });
}

test('a phone with full storage shows an error, and can still upload its records', async ({
  page,
  addresses,
  backend,
  signIn,
}) => {
  const points = await openPoints(backend, names[0]);
  await signIn(page, 'inspector');
  // The quota can only be lowered through the DevTools protocol, which ties this test to Chromium.
  const browser = await page.context().newCDPSession(page);
  // With 5,000,000 bytes at most three of the largest entries fit, as each takes about 1.33
  // million characters.
  await browser.send('Storage.overrideQuotaForOrigin', { origin: addresses.appUrl, quotaSize: 5_000_000 });
  await goDownstairs(page, addresses.appUrl, [names[0]]);
  await row(page, names[0]).tap();
  await inspect(page, points[0].qrNo);

  await fillPhone(page);
  await scan(page, points[1].qrNo);
  await fillCounts(page);
  await takePhotos(page, 1);
  await page.locator('app-inspect ion-footer ion-button').tap();
  // The sheet can't be saved and stays open, so leaving it asks for confirmation. This is why the
  // second point has no record at the end.
  await expect(page.getByText('保存下载数据失败')).toBeVisible();
  await page.locator('app-inspect').getByLabel('返回').tap();
  await answerLeaving(page, '确定');

  // Storage is still full here, so the failed upload and its repetition must both work without
  // room for new data.
  await restoreNetwork(page.context());
  await loseReply(page, 'saveOfficeCheckRecord', 1000);
  await upload(page, '提交失败');
  await page.unrouteAll();
  await upload(page, '提交成功');
  await expect(row(page, names[0])).toBeHidden();
  // The finished upload may have freed space, so the storage is filled again before the next
  // download is tried.
  await fillPhone(page);
  await page.getByText('下载', { exact: true }).tap();
  await row(page, names[1]).tap();
  await expect(page.getByText('手机存储空间不足，工单未保存')).toBeVisible();
  await expect(row(page, names[1])).toContainText('下载失败');
  // The lost reply led to no second record, and the sheet that could not be saved left none.
  expect(await Promise.all(points.map((point) => recordsOf(backend, point)))).toEqual([[{ result: normal, photos: [jpeg] }], []]);
});

test('two users of the same phone have separate work orders', async ({ page, addresses, backend, signIn }) => {
  const points = await openPoints(backend, names[0]);
  await signIn(page, 'inspector');
  await goDownstairs(page, addresses.appUrl, [names[0]]);
  await row(page, names[0]).tap();
  await inspect(page, points[0].qrNo);
  await restoreNetwork(page.context());

  // The same page and storage now serve another user, who must see neither the work orders nor the
  // records of the first.
  await signIn(page, 'manager');
  // These are the steps of goDownstairs without the loss of the network, which the uploads below
  // need.
  await page.evaluate(() => localStorage.setItem('isNfcCheck', '0'));
  await page.goto('/offline-list');
  await expect(page.getByText('您暂时还没有离线任务')).toBeVisible();
  await page.getByText('下载', { exact: true }).tap();
  await row(page, names[0]).tap();
  await expect(row(page, names[0])).toBeHidden();
  await page.locator('app-download-list').getByLabel('返回').tap();
  await row(page, names[0]).tap();
  // Both users have now downloaded the same work order, yet the inspector's record must not be
  // offered to the manager.
  await upload(page, '没有记录需要提交');

  await signIn(page, 'inspector');
  await page.goto('/offline-list');
  await row(page, names[0]).tap();
  // The inspector's record has survived the change of users and is uploaded only now.
  await upload(page, '提交成功');
  expect(await recordsOf(backend, points[0])).toEqual([{ result: normal, photos: [jpeg] }]);
});

test('NFC tags open check points, and a draft survives when the app is closed', async ({ page, addresses, backend, signIn }) => {
  const [first, second] = await openPoints(backend, names[0]);
  const tagOf = ({ qrNo }: typeof first) => `http://label.example/qrcode/${qrNo}`;
  await signIn(page, 'inspector');
  await standInPhone(page);
  await goDownstairs(page, addresses.appUrl, [names[0]]);
  // Overrides the '0' that goDownstairs has stored. The reload that applies it already happens
  // without a network.
  await page.evaluate(() => localStorage.setItem('isNfcCheck', '1'));
  await page.reload();
  await row(page, names[0]).tap();
  await page.locator('ion-footer').getByText('NFC巡检').tap();
  // The tag is held only after the alert is open. The alert must then close by itself when the
  // check point appears.
  await expect(page.locator('ion-alert')).toBeVisible();
  await holdTag(page, tagOf(first));
  await expect(page.locator('app-inspect')).toContainText(first.qrNo);
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await fillCounts(page);
  await reportFault(page, '指针在红区');
  await takePhotos(page, 1);
  // The app ends with the sheet filled in but not submitted, so whatever returns later comes from
  // a stored draft.
  await endApp(page);

  const reopened = await page.context().newPage();
  await standInCamera(reopened);
  await standInPhone(reopened);
  await reopened.goto('/offline-list');
  await row(reopened, names[0]).tap();
  await expect(reopened.getByText('工单详情')).toBeVisible();
  // Here the tag opens the point straight from the work order, without the NFC button being tapped
  // first.
  await holdTag(reopened, tagOf(first));
  await expect(reopened.getByLabel('查看图片')).toHaveCount(1);
  await reopened.getByRole('button', { name: '提交并报修故障' }).tap();
  await expect(reopened.getByText('保存成功')).toBeVisible();
  await expect(reopened.locator('app-inspect')).toHaveCount(0);

  // The browser's back button closes the alert first, and doesn't return to the submitted sheet.
  await reopened.locator('ion-footer').getByText('NFC巡检').tap();
  await expect(reopened.locator('ion-alert')).toBeVisible();
  await reopened.goBack();
  await expect(reopened.locator('ion-alert')).toHaveCount(0);
  await expect(reopened.getByText('工单详情')).toBeVisible();
  await reopened.goBack();
  await expect(reopened.getByText('离线工单')).toBeVisible();
  await row(reopened, names[0]).tap();
  await expect(reopened.getByText('工单详情')).toBeVisible();
  await holdTag(reopened, tagOf(second));
  await expect(reopened.locator('app-inspect')).toContainText(second.qrNo);
  // The second point must start empty, without the photo from the first point's draft.
  await expect(reopened.getByLabel('查看图片')).toHaveCount(0);
});

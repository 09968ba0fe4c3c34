/*
 * Follows a work order through inspection, submission and review, and checks what happens to a
 * record when the network or the backend fails. The helpers at the top each play one step of a
 * user, and the tests combine them for an inspector and a reviewer. Results are checked twice: on
 * the screen, and through `savedRecords` in the backend, which tells a sent record from one that
 * is still queued on the phone. Most tests use the same work order and check point, and expect
 * that the point has no records at the start.
 */
import type { Locator, Page } from '@playwright/test';
import { chooseInAlert } from './support/alert';
import type { BackendControl } from './support/backend';
import { reportFault } from './support/check-sheet';
import { download } from './support/download';
import { cutNetwork, findNetwork, loseAnswer, restoreNetwork } from './support/network';
import { holdTag, standInPhone, withCamera } from './support/phone';
import { takePhoto } from './support/photo';
import { shown } from './support/screen';
import { expect, test } from './support/test';

// Launch options belong to the browser and not to a page, so they are set for all tests of the
// file.
test.use({ launchOptions: withCamera() });

/** A work order in progress that needs a review, with an unchecked check point. */
const taskId = 7009;
const taskName = 'A座写字楼每周防火巡查';
const checkPointId = 20079;
const pointName = '3层东侧茶水间';

interface SavedRecord {
  id: number;
  result: number;
  imageUrls: string[];
}

/**
 * Asks the backend directly, so the answer does not depend on what the app shows. An empty list
 * means that nothing has arrived yet.
 */
const savedRecords = (backend: BackendControl) => backend.records<SavedRecord>('checkRecords', { taskId, checkPointId });
const submit = (page: Page) => page.locator('app-inspect ion-footer').getByRole('button').tap();
const point = (page: Page) => page.locator('app-device-list .point', { hasText: pointName });

async function openTaskList(page: Page) {
  await page.getByRole('tab', { name: '应用' }).tap();
  await page.locator('app-app-tab').getByRole('button', { name: '巡查', exact: true }).tap();
}

/**
 * Starts with a full page load, so it can also be used after another user has signed in on the
 * same page.
 */
async function openTask(page: Page) {
  await page.goto('/');
  await openTaskList(page);
  await page.locator('app-task-row', { hasText: taskName }).tap();
  await expect(page.locator('app-task-card')).toContainText(taskName);
}

/**
 * Expects a record with a fault and a picture, as left by `reportFault` and `takePhoto`. It works
 * for sent and queued records alike, and closes the description again so that the caller can go
 * on.
 */
async function expectFaultRecord(page: Page) {
  const record = page.locator('app-patrol-record');
  await expect(record.getByText('未修复')).toBeVisible();
  await record.getByRole('button', { name: '描述' }).tap();
  await expect(page.locator('ion-alert')).toContainText('离线 指示灯不亮');
  await page.locator('ion-alert').getByRole('button', { name: '确定' }).tap();
  await expect(record.getByLabel('查看图片')).toBeVisible();
}

async function handIn(page: Page) {
  // Cancels first and confirms in the second round. That the menu can be opened again shows that
  // cancelling left the work order open. The question only fits a work order with unchecked
  // points, so callers must leave at least one.
  for (const answer of ['取消', '确定']) {
    await page.getByRole('button', { name: '更多' }).tap();
    await page.locator('app-more').getByText('提交任务').tap();
    await expect(page.getByText('还有巡查点未检，确定提交吗？')).toBeVisible();
    await page.locator('ion-alert').getByRole('button', { name: answer }).tap();
    await expect(page.locator('ion-alert')).toHaveCount(0);
  }
  await expect(page.locator('app-device-list')).toHaveCount(0);
}

async function sendBack(page: Page, executor: string) {
  await page.getByRole('button', { name: '驳回' }).tap();
  // The second round opens the list again without a tap on the person, to see that the choice was
  // kept. Another tap would remove it.
  for (const choose of [true, false]) {
    await page.getByRole('button', { name: '执行人' }).tap();
    const person = page.getByRole('checkbox', { name: executor });
    if (choose) await person.tap();
    await expect(person).toBeChecked();
    await expect(page.getByText('请选择执行人（1/26）')).toBeVisible();
    await page.locator('ion-modal').getByLabel('返回').tap();
  }
  // The first attempt lacks the time and the comment and must be refused. The second one, after
  // both are filled in, succeeds.
  await page.getByRole('button', { name: '确认' }).tap();
  await expect(page.getByText('请完善信息')).toBeVisible();
  await page.getByText('请选择完成时间').tap();
  await page.locator('app-wheel').getByText('确定').tap();
  await page.getByRole('textbox', { name: '请输入驳回意见' }).fill('请重新检查'.repeat(12));
  await page.getByRole('button', { name: '确认' }).tap();
  await expect(page.getByText('驳回成功')).toBeVisible();
}

async function pass(page: Page) {
  await page.getByRole('button', { name: '通过' }).tap();
  const reason = page.locator('app-textarea-popover');
  // Without a reason, the dialog must stay open and ask for one.
  await reason.getByRole('button', { name: '确定' }).tap();
  await expect(page.getByText('请输入通过理由', { exact: true })).toBeVisible();
  // Types 60 characters, of which 50 are kept. The full test compares the stored reason with
  // exactly these 50.
  await reason.getByRole('textbox').fill('好'.repeat(60));
  await expect(reason.getByText('50/50')).toBeVisible();
  await reason.getByRole('button', { name: '确定' }).tap();
  await expect(page.getByText('通过成功')).toBeVisible();
  await expect(page.getByRole('button', { name: '驳回' })).toBeHidden();
}

test('a work order goes from its first inspection through a rejection to its acceptance', async ({ page, backend, signIn }) => {
  // Triples the time limit, as this test signs in four times and goes through two inspections.
  test.slow();
  await signIn(page, 'inspector');
  await openTask(page);
  await point(page).tap();
  await reportFault(page, '指示灯不亮');
  // The first attempt has no picture and must be refused. With a picture, the button also
  // announces the repair order, which is why it is looked up by its name below.
  await submit(page);
  await expect(page.getByText('至少上传1张图片')).toBeVisible();
  await takePhoto(page);
  await page.getByRole('button', { name: '提交并报修故障' }).tap();
  await expect(point(page)).toContainText('故障');
  await handIn(page);
  await expect(page.locator('app-task-row', { hasText: taskName })).toContainText('待审核');

  await signIn(page, 'reviewer');
  await openTask(page);
  await point(page).tap();
  await expectFaultRecord(page);
  await page.locator('app-patrol-record').getByLabel('返回').tap();
  await sendBack(page, '李建国');
  // The rejection resets the point, so it can be inspected a second time.
  await expect(point(page)).toContainText('未检');

  await signIn(page, 'inspector');
  await openTask(page);
  await point(page).tap();
  await takePhoto(page);
  await submit(page);
  await expect(point(page)).toContainText('正常');
  await handIn(page);

  await signIn(page, 'reviewer');
  await openTask(page);
  await pass(page);
  await page.locator('app-device-list').getByLabel('返回').tap();
  await expect(page.locator('app-task-row').first()).toBeVisible();
  // An accepted work order leaves the list. The line before waits until there are rows, as an
  // empty list would pass this check too early.
  await expect(page.locator('app-task-row', { hasText: taskName })).toHaveCount(0);

  const [task] = await backend.records('tasks', { id: taskId });
  expect(task).toMatchObject({ taskStatus: 3, executorIds: [502], reviewOpinion: '好'.repeat(50) });
  const records = await savedRecords(backend);
  // The first inspection reported a fault (1) and the second one none (2). Both records are kept,
  // so the rejection does not erase the earlier one.
  expect(records.map(({ result }) => result)).toEqual([1, 2]);
  // Loads and decodes the uploaded picture in the page, to learn its real type and size instead of
  // relying on its address.
  const size = await page.evaluate(async (address) => {
    const file = await (await fetch(address)).blob();
    const { width, height } = await createImageBitmap(file);
    return `${file.type} ${width} x ${height}`;
  }, records[0].imageUrls[0]);
  expect(size).toBe('image/jpeg 1600 x 1270');
  // The repair order is looked up by the pictures of the first record, so it must have been
  // created with the same addresses. The check below also fails if there is more than one.
  const repairs = await backend.records('repairOrders', { checkPointId, imageUrls: records[0].imageUrls });
  expect(repairs).toMatchObject([{ workOrderStatus: 1, faultDescription: '离线，指示灯不亮' }]);
});

test('accepting a work order keeps the reason after an error, and succeeds if only the response got lost', async ({
  page,
  backend,
  signIn,
}) => {
  await signIn(page, 'reviewer');
  await page.goto('/');
  await openTaskList(page);
  await page.locator('app-task-row', { hasText: '待审核' }).first().tap();
  // The first attempt gets an error, and nothing is accepted. The typed reason has to be there
  // when the dialog is opened again.
  await backend.fail({ path: 'saveTaskReview', reply: { status: 500, msg: '系统维护中' }, times: 1 });
  await page.getByRole('button', { name: '通过' }).tap();
  const reason = page.locator('app-textarea-popover');
  await reason.getByRole('textbox').fill('好');
  await reason.getByRole('button', { name: '确定' }).tap();
  await expect(page.getByText('系统维护中')).toBeVisible();
  // From here on the answer to the request gets lost. The app must find out that the work order
  // was accepted, and report success instead of an error.
  await page.route('**/saveTaskReview/**', loseAnswer);
  await page.getByRole('button', { name: '通过' }).tap();
  await expect(reason.getByRole('textbox')).toHaveValue('好');
  await reason.getByRole('button', { name: '确定' }).tap();
  await expect(page.getByText('通过成功')).toBeVisible();
  await expect(page.getByRole('button', { name: '驳回' })).toBeHidden();
});

test('a record that is finished offline is queued, shown, and sent when the network is back', async ({
  page,
  context,
  addresses,
  backend,
  signIn,
}) => {
  await signIn(page, 'inspector');
  await openTask(page);
  await point(page).tap();
  await reportFault(page, '指示灯不亮');
  await takePhoto(page);

  // The network is cut in the middle of the form, so the picture was taken online and the remark
  // is added offline.
  await cutNetwork(context, addresses.appUrl);
  await page.getByRole('checkbox', { name: '补充说明' }).first().tap();
  await page.getByRole('textbox').fill('已通知值班室');
  await submit(page);
  await expect(page.getByText('提交成功')).toBeVisible();
  const record = page.locator('app-patrol-record');
  // The point now opens its record and not an empty form, although the backend knows nothing of it
  // yet.
  await point(page).tap();
  await expectFaultRecord(page);
  await record.getByLabel('返回').tap();
  for (const screen of ['app-device-list', 'app-task-list']) {
    await page.locator(screen).getByLabel('返回').tap();
    await expect(page.locator(screen)).toHaveCount(0);
  }
  await openTaskList(page);
  await page.locator('.ui-swipe', { hasText: pointName }).tap();
  await expectFaultRecord(page);
  await expect(page.getByRole('textbox')).toHaveValue('已通知值班室');
  // Kept for the end of the test: the address of the queued record must still show it after it has
  // been sent.
  const whereItWaits = page.url();
  await record.getByLabel('返回').tap();
  // Makes sure that the record was shown from the phone. Without this check, a working connection
  // would go unnoticed.
  expect(await savedRecords(backend)).toEqual([]);

  await restoreNetwork(context);
  // The queue disappears once the record has been sent, so the backend can be asked right after
  // this line.
  await expect(page.getByText('离线记录')).toBeHidden();
  // The picture must have been uploaded as well: its address in the record now starts with `http`.
  expect(await savedRecords(backend)).toMatchObject([{ result: 1, imageUrls: [expect.stringMatching(/^http/)] }]);
  await page.goto(whereItWaits);
  await expectFaultRecord(page);
});

test('a check point is inspected without a network', async ({ page, context, addresses, signIn, backend }) => {
  await signIn(page, 'inspector');
  // The fault types are needed for the form and have to be loaded while the backend can still be
  // reached. The wait starts before the page is opened.
  const faultTypes = page.waitForResponse(/findDeviceFaultTypeList/);
  await page.goto('/offline-list');
  await faultTypes;
  await download(page, addresses.backendUrl, { id: taskId });
  await page.goto(`/offline-inspect/${taskId}/${checkPointId}`);
  await expect(page.getByText(pointName)).toBeVisible();
  // Blocks the backend but not the app itself, whose files can still be loaded.
  await context.route(`${addresses.backendUrl}/**`, (route) => route.abort());

  await reportFault(page, '指示灯不亮');
  await takePhoto(page);
  await submit(page);
  await expect(page.getByText('保存成功')).toBeVisible();
  await page.locator('app-device-list').getByText(pointName).tap();
  await expectFaultRecord(page);
  expect(await savedRecords(backend)).toEqual([]);
});

test('a check point can be inspected if the backend leaves out zeros', async ({ page, backend, signIn }) => {
  // Only these two fields are affected. Other zeros stay, as they are not part of this case.
  const isLeftOut = (name: string, value: unknown) => value === 0 && /^(taskCheckPointStatus|checkType)$/.test(name);
  await page.route(/findTaskLocation|findCheckPointDeviceCheckItem/, async (route) => {
    const text = await (await route.fetch()).text();
    // A property for which the callback returns `undefined` is removed by `JSON.parse`:
    // `{"checkType":0,"num":0}` becomes `{"num":0}`.
    await route.fulfill({ json: JSON.parse(text, (name, value: unknown) => (isLeftOut(name, value) ? undefined : value)) });
  });
  await signIn(page, 'inspector');
  await openTask(page);
  await point(page).tap();
  await reportFault(page);
  await takePhoto(page);
  await submit(page);
  await expect(page.getByText('提交成功')).toBeVisible();
  expect(await savedRecords(backend)).toMatchObject([{ result: 1 }]);
});

test('an earlier record that failed to load can be selected again', async ({ page, backend, signIn }) => {
  const [{ createTime }] = await backend.records<{ createTime: string }>('checkRecords', { checkPointId: 20001 });
  await signIn(page);
  await page.goto('/patrol-record/0/20001/0/0');
  const record = page.locator('app-patrol-record');
  const choose = async () => {
    await page.getByLabel('选择巡检记录').tap();
    await chooseInAlert(page, createTime);
  };
  // The colon is part of a time, so this waits until a first record is selected.
  await expect(record.getByLabel('选择巡检记录')).toContainText(':');
  await page.route(/findTaskCheckPointCheckRecord/, (route) => route.abort());
  await choose();
  await expect(page.getByText('连接错误，请稍后重试')).toBeVisible();
  await page.unrouteAll();
  // The failed choice must not be shown as the selected one. The same entry is then chosen once
  // more, this time with a working connection.
  await expect(record.getByLabel('选择巡检记录')).not.toContainText(createTime);
  await choose();
  await expect(record.getByLabel('选择巡检记录')).toContainText(createTime);
});

test('a record that takes long to save is queued, and a later error is shown in the list', async ({ page, backend, signIn }) => {
  // Replaces the timers of the page, so it has to come before the app is loaded.
  await page.clock.install();
  await signIn(page, 'inspector');
  await openTask(page);
  await point(page).tap();
  await takePhoto(page);
  const path = 'saveCheckRecord';
  // This delay runs in real time and is not changed by the clock of the page.
  await backend.fail({ path, delay: 6000, reply: { status: 500, msg: '任务已结束' }, times: 1 });
  await submit(page);
  await expect(page.locator('ion-loading')).toBeVisible();
  // Lets ten seconds pass for the app while the backend is still waiting. The app stops waiting
  // and queues the record, and the error arrives after that.
  await page.clock.fastForward(10_000);
  await expect(page.locator('ion-loading')).toHaveCount(0);
  await page.locator('app-inspect').getByLabel('返回').tap();
  // The status comes from the queued record, as the backend has not accepted anything.
  await expect(point(page)).toContainText('正常');
  await point(page).tap();
  await page.locator('app-patrol-record').getByLabel('返回').tap();
  await page.locator('app-device-list').getByLabel('返回').tap();
  await page.getByText('离线记录').tap();
  await expect(page.locator('.ui-swipe', { hasText: pointName })).toContainText('任务已结束');

  // The form shows the rejected record. The app does not send this record while the form is open.
  await page.getByText('进行中', { exact: true }).first().tap();
  await page.locator('app-task-row', { hasText: taskName }).tap();
  await point(page).tap();
  // The picture of the rejected record must be back in the form, so the user does not have to
  // start again.
  await expect(page.getByLabel('查看图片')).toHaveCount(1);
  await findNetwork(page);
  await takePhoto(page);
  // Still empty after the network was found again, because the form is open. Submitting it
  // replaces the rejected record, and the backend ends up with a single one.
  expect(await savedRecords(backend)).toEqual([]);
  await submit(page);
  await expect(point(page)).toContainText('正常');
  await page.locator('app-device-list').getByLabel('返回').tap();
  await expect(page.getByText('离线记录')).toBeHidden();
  expect(await savedRecords(backend)).toHaveLength(1);
});

test('a check sheet is submitted once, although NFC tags open other screens on top of it', async ({ page, backend, signIn }) => {
  // The two ids are neighbours, and the first label belongs to the point of the other tests.
  const labels = await backend.records<{ qrNo: string }>('checkPoints', { id: [checkPointId, checkPointId + 1] });
  const [own, neighbour] = labels.map(({ qrNo }) => `http://label.example/qrcode/${qrNo}`);
  const sheet = shown(page, 'app-inspect');
  const information = shown(page, 'app-point-info');
  const back = (screen: Locator) => screen.getByLabel('返回').tap();
  // Holds a tag to the phone and starts an inspection from the information screen that opens.
  // `opened` is the screen expected after that, which is the record instead of the sheet if the
  // point has been submitted already.
  const inspect = async (tag: string, opened = sheet) => {
    await holdTag(page, tag);
    // The screen of the previous tag is still there for a moment.
    const opening = information.filter({ hasText: tag.split('/').at(-1) });
    await expect(opening).toBeVisible();
    await opening.getByRole('button', { name: '巡查' }).tap();
    const choice = page.locator('ion-alert').getByText(taskName);
    // The app may ask for the work order or open the screen directly. Waiting for either one
    // avoids a fixed pause, and the question is answered only if it is there.
    await choice.or(opened).first().waitFor();
    if (await choice.isVisible()) await chooseInAlert(page, taskName);
    await expect(opened).toBeVisible();
  };
  await standInPhone(page);
  await signIn(page, 'inspector');
  await page.evaluate(() => localStorage.setItem('isNfcCheck', '1'));
  await openTask(page);
  await inspect(own);
  await expect(page.locator('app-device-list')).toBeHidden();
  await takePhoto(page);

  // The two seconds leave time to open the information of the other point while the sheet is being
  // submitted. The error then appears above a screen that it does not belong to.
  await backend.fail({ path: 'saveCheckRecord', delay: 2000, reply: { status: 500, msg: '任务已结束' }, times: 1 });
  await submit(page);
  await holdTag(page, neighbour);
  await expect(information).toBeVisible();
  await expect(page.getByText('任务已结束')).toBeVisible();
  await back(information);
  // The sheet was not accepted, so it must still be there with its picture after going back.
  await expect(sheet.getByLabel('查看图片')).toBeVisible();

  await inspect(neighbour);
  await inspect(own);
  // The sheet of the same point is opened a second time, above the one of its neighbour, and must
  // take over the picture that was taken before.
  await expect(sheet.getByLabel('查看图片')).toBeVisible();
  let release: () => void = () => undefined;
  const seen = new Promise<void>((resolve) => (release = resolve));
  // Holds the request until `release` is called, so that the tag can be read again while the
  // record is still on its way.
  await page.route(/saveCheckRecord/, (route) => seen.then(() => route.continue()));
  // `submit` is not used here, because several sheets lie on top of each other and it would find
  // more than one footer.
  await sheet.locator('ion-footer').getByRole('button').tap();
  // The app ignores a tag that is read again within 1.5 seconds.
  await page.waitForTimeout(1600);
  // The queued record is shown instead of an empty sheet.
  const record = page.locator('app-patrol-record');
  await inspect(own, record);
  release();
  await expect(page.getByText('提交成功')).toBeVisible();
  await back(record);
  await back(information);
  await expect(sheet).toHaveCount(0);
  // Goes back through the remaining screens from the top: the information of the own point, the
  // sheet of the neighbour and the information of the neighbour. The next one down would be the
  // first sheet of the own point, which has been submitted.
  for (const screen of [information, sheet, information]) await back(screen);
  // Going back skips the sheet that was submitted.
  await expect(information).toContainText(labels[0].qrNo);
  await back(information);
  await expect(page.locator('app-device-list')).toBeVisible();
  expect(await savedRecords(backend)).toHaveLength(1);
});

test('submitting a work order asks for confirmation while a record is queued, and sends the record first', async ({
  page,
  backend,
  signIn,
}) => {
  // First marks all points of the work order as checked, then resets the one that is inspected
  // here. In the other order, the reset would be overwritten. With no unchecked point left, the
  // question below can only be about the queued record.
  await backend.change('taskPoints', { taskId }, { taskCheckPointStatus: 2 });
  await backend.change('taskPoints', { taskId, checkPointId }, { taskCheckPointStatus: 0 });
  await signIn(page, 'inspector');
  await openTask(page);
  await point(page).tap();
  await takePhoto(page);
  // The connection breaks while the backend is still saving the record.
  let save: () => Promise<unknown> = () => Promise.reject(new Error('Nothing was sent'));
  await page.route(/saveCheckRecord/, async (route) => {
    const request = route.request();
    // Keeps a copy of the request, so that the test can deliver it later. For the app, the
    // connection has failed, and it queues the record.
    save = () => fetch(request.url(), { method: 'POST', headers: request.headers(), body: request.postData() });
    await route.abort();
  });
  await submit(page);
  await expect(point(page)).toContainText('正常');
  const handIn = page.locator('app-device-list ion-footer').getByRole('button', { name: '提交任务' });
  await handIn.tap();
  await expect(page.getByText('还有巡查记录未上传，确定提交吗？')).toBeVisible();
  await page.locator('ion-alert').getByRole('button', { name: '取消' }).tap();
  await expect(page.locator('ion-alert')).toHaveCount(0);
  // Lets the app reach the backend again before the work order is submitted for the second time.
  await page.unrouteAll();
  // Now the backend finishes saving, without the app knowing. The app still has the record in its
  // queue and sends it again.
  await save();
  await page.route('**/saveTaskReview/**', loseAnswer);
  // No question is answered this time: the queue is sent first, so nothing is left to confirm. The
  // work order counts as submitted although the answer to it gets lost.
  await handIn.tap();
  await expect(page.locator('app-device-list')).toHaveCount(0);
  // The record was sent by the test and by the app, but must be stored once.
  expect(await savedRecords(backend)).toHaveLength(1);
});

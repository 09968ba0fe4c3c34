import type { Page } from '@playwright/test';
import type { User } from '../backend/site/people';
import type { CheckPoint, Device } from '../backend/site/places';
import type { RepairOrder } from '../backend/site/repairs';
import { chooseInAlert } from './support/alert';
import type { BackendControl } from './support/backend';
import { reportFault } from './support/check-sheet';
import { storedReport } from './support/fault-report';
import { holdLabel, standInCamera } from './support/label-camera';
import { cutNetwork, findNetwork, loseReply, restoreNetwork } from './support/network';
import { standInPush } from './support/phone';
import { takePhoto } from './support/photo';
import { choosePerson, pickDay } from './support/pickers';
import { endApp, isCopied, keptForms, put } from './support/stores';
import { expect, test } from './support/test';

const projectId = 11;
/**
 * An empty text matches every order, which some tests use to count them or to wait for the first.
 */
const order = (page: Page, text: string) => page.locator('app-fault-repair .order', { hasText: text });
/**
 * The actions that the current user may take on the order. An empty footer means that it is
 * someone else's turn or that the order is finished.
 */
const steps = (page: Page) => page.locator('app-orders-details ion-footer ion-button');
/**
 * The newest entry comes first, so the tests read the result of the latest step from the first
 * item.
 */
const timeline = (page: Page) => page.locator('app-orders-details li');

/** Finds a check point with one device or with several. */
async function findPlace(backend: BackendControl, wanted: 'one' | 'several') {
  const all = await backend.records<Device>('devices', { projectId, deviceType: 1 });
  // Builds, for each device, the list of the devices at its check point. With a at point 1 and b
  // and c at point 2, this gives [a], [b, c], [b, c]. The repeats do no harm, as only the first
  // match is taken.
  const places = all.map(({ checkPointId }) => all.filter((device) => device.checkPointId === checkPointId));
  const devices = places.find(({ length }) => (wanted === 'one' ? length === 1 : length > 1))!;
  // The test stops here with an error if no check point has the wanted number of devices.
  const [point] = await backend.records<CheckPoint>('checkPoints', { id: devices[0].checkPointId });
  return { devices, point };
}

/**
 * Expects a form that asks about a single device, because each locator must match only one field.
 */
async function fillFault(page: Page, description: string) {
  await page.getByText('请选择故障部位').tap();
  await chooseInAlert(page);
  await page.getByRole('textbox', { name: '请填写故障情况' }).fill(description);
  await takePhoto(page);
}

/**
 * Goes through the list instead of opening the form by its address, so that there is a screen to
 * return to.
 */
async function openForm(page: Page) {
  await page.goto('/fault-repair');
  await page.getByLabel('更多').tap();
  await page.locator('app-more').getByText('报修').tap();
  await page.locator('app-add-fault').waitFor();
}

async function scan(page: Page, qrNo: string) {
  await page.getByLabel('扫一扫').tap();
  // The width of a video is 0 until the camera delivers a picture, so a label held up earlier
  // could be missed.
  await page.waitForFunction(() => document.querySelector('video')?.videoWidth);
  await holdLabel(page, `http://site.example/qrcode/${qrNo}`);
}

/** Opens the repair orders from the home page. The card must show these counts. */
async function openFromHome(page: Page, ...counts: [number, string][]) {
  await page.goto('/');
  const card = page.locator('app-home .card', { hasText: '故障报修' });
  // The part before the count stops it from matching the end of a longer number: 2 must not be
  // found in 12.
  for (const [count, name] of counts) await expect(card).toHaveText(new RegExp(`(^|\\D)${count}\\s*${name}`));
  await card.tap();
}

/**
 * Starts on the details of an order that is assigned to the current user, and ends there once no
 * action is left for him.
 */
async function repair(page: Page, result: string) {
  await steps(page).getByText('去修复').tap();
  await page.getByRole('textbox', { name: '故障维修描述' }).fill(result);
  await takePhoto(page);
  await page.getByRole('button', { name: '提交', exact: true }).tap();
  await expect(page.getByText('提交成功')).toBeVisible();
  await expect(timeline(page).first()).toContainText(result);
  await expect(steps(page)).toHaveCount(0);
}

test('a fault is reported, repaired, rejected, repaired again and accepted by different users', async ({
  page,
  backend,
  signIn,
}) => {
  // Seven sign-ins and two complete repairs need more than the usual time.
  test.setTimeout(180_000);
  await standInCamera(page);
  const [repairer] = await backend.records<User>('users', { loginName: 'staff3' });
  const count = async (workOrderStatus: number) => (await backend.records('repairOrders', { projectId, workOrderStatus })).length;
  // Taken before anything is reported, so that the card on the home page can be compared with this
  // number plus the two new faults.
  const openBefore = await count(1);

  // Reports one fault from a check sheet and another one by scanning a device.
  await signIn(page, 'inspector');
  await page.goto('/check-point/7009/1');
  await page.locator('.point', { hasText: '3层东侧茶水间' }).tap();
  await reportFault(page, '指示灯不亮');
  await takePhoto(page);
  await page.getByRole('button', { name: '提交并报修故障' }).tap();
  await expect(page.getByText('提交成功')).toBeVisible();
  // With one device at the check point, the form has only one fault to fill in after scanning.
  const { devices, point } = await findPlace(backend, 'one');
  const [device] = devices;
  await openForm(page);
  await scan(page, device.qrNo);
  await expect(page.getByText(point.qrNo)).toBeVisible();
  await fillFault(page, '压力表指针脱落');
  await page.getByRole('button', { name: '提交', exact: true }).tap();
  await expect(order(page, device.qrNo)).toContainText('待指派');
  await order(page, device.qrNo).tap();
  await expect(timeline(page)).toContainText(['李建国']);
  // The reporter can see the order, but has no action to take on it.
  await expect(steps(page)).toHaveCount(0);

  await signIn(page, 'manager');
  await openFromHome(page, [openBefore + 2, '待指派']);
  await expect(order(page, '3层东侧茶水间')).toContainText(/待指派.*智能烟感探测器/);
  await order(page, device.qrNo).tap();
  // A list as the expected value also fixes number and order, so the manager must have exactly
  // these two actions.
  await expect(steps(page)).toHaveText(['不予处理', '工单指派']);
  await steps(page).getByText('工单指派').tap();
  await choosePerson(page, '请选择维修人（多选）', repairer.userName);
  await choosePerson(page, '请选择审核人（多选）', '陈志远');
  await pickDay(page, '开始时间');
  await pickDay(page, '结束时间');
  await page.getByText('发布任务').tap();
  await expect(timeline(page).first()).toContainText(`维修人：${repairer.userName}`);

  await signIn(page, repairer.loginName);
  await page.goto('/message-item?msgType=4&alarmMsg=2');
  await page.getByText('维修中').tap();
  await repair(page, '更换压力表');
  await page.goto('/fault-repair');
  // After the repair, the order waits for the manager and leaves the repairer's list.
  await expect(page.getByText('暂无数据')).toBeVisible();

  await signIn(page, 'manager');
  await page.goto('/fault-repair');
  await order(page, device.qrNo).tap();
  await steps(page).getByText('驳回').tap();
  // Rejecting needs a person to do the work again, so the order goes straight back to a repairer.
  await choosePerson(page, '请选择执行人员（多选）', repairer.userName);
  await page.getByRole('textbox', { name: '审核意见' }).fill('接头仍渗水');
  await page.getByText('确认', { exact: true }).tap();
  await expect(timeline(page).first()).toContainText('接头仍渗水');

  await signIn(page, repairer.loginName);
  await page.goto('/fault-repair');
  // The rejected order must come back to the repairer, and it is the only one in his list.
  await expect(order(page, '')).toHaveCount(1);
  await order(page, device.qrNo).tap();
  await expect(timeline(page).first()).toContainText('接头仍渗水');
  await repair(page, '重做接头密封');

  await signIn(page, 'manager');
  await page.goto('/fault-repair');
  await order(page, device.qrNo).tap();
  await steps(page).getByText('通过').tap();
  await page.getByRole('textbox', { name: '审核意见' }).fill('已恢复');
  await page.getByText('确认', { exact: true }).tap();
  // One entry per step: reported, assigned, repaired, rejected, repaired again and accepted.
  await expect(timeline(page)).toHaveCount(6);
  await expect(steps(page)).toHaveCount(0);

  await signIn(page, 'inspector');
  await page.goto('/message-item?msgType=4&alarmMsg=2');
  await page.getByText('已完成').first().tap();
  // Each of the two repairs added one photo, and the second must not replace the first.
  await expect(page.getByLabel('维修后图片')).toHaveCount(2);
  await page.getByLabel('维修后图片').first().tap();
  await expect(page.locator('app-preview img')).toHaveJSProperty('complete', true);
});

test('several repair orders are assigned at once, except for one whose status has changed', async ({ page, backend, signIn }) => {
  test.slow();
  // Makes every order of the project wait for assignment, so that more than one page can be
  // selected from.
  await backend.change('repairOrders', { projectId }, { workOrderStatus: 1 });
  const orders = await backend.records<RepairOrder>('repairOrders', { projectId });
  expect(orders.length).toBeGreaterThan(100);
  await signIn(page);
  await page.goto('/fault-repair');
  await page.getByLabel('更多').tap();
  await page.locator('app-more').getByText('指派').tap();
  const rows = page.locator('app-fault-repair .order[role=checkbox]');
  // The first page has 15 orders, so the last tap is on the second page.
  for (let index = 0; index < 16; index++) await rows.nth(index).tap();
  await expect(page.getByText('最多只能勾选15条')).toBeVisible();
  await expect(rows.nth(15)).not.toBeChecked();
  const first = await rows.first().textContent();
  // The row shows the order number as part of its text, which leads back to the record and its ID.
  const taken = orders.find(({ workOrderNumber }) => first!.includes(workOrderNumber))!;

  // Orders stay selected after opening and leaving the next screen.
  await page.getByText('确定（15）').tap();
  await page.locator('app-appoint').getByLabel('返回').tap();
  await page.getByText('确定（15）').tap();
  // Changed after the order was selected and the next screen opened, so the app still takes it for
  // waiting when it submits.
  await backend.change('repairOrders', { id: taken.id }, { workOrderStatus: 5 });
  await choosePerson(page, '请选择维修人（多选）', '李建国');
  await choosePerson(page, '请选择审核人（多选）', '王雪梅');
  await pickDay(page, '开始时间');
  await page.getByText('发布任务').tap();
  await expect(page.getByText('1个工单状态已变化，未处理')).toBeVisible();
  // Fifteen orders are no longer waiting: the 14 just assigned and the one whose status was
  // changed.
  await expect(page.locator('.ui-counters')).toContainText(`${orders.length - 15}`);
  await expect(order(page, taken.workOrderNumber)).toHaveCount(0);
  // Rows have the checkbox role only while orders are being selected, so none may be left after
  // success.
  await expect(rows).toHaveCount(0);
  const appointed = await backend.records<RepairOrder>('repairOrders', { projectId, workOrderStatus: 2 });
  // 15 selected orders less the one that had changed.
  expect(appointed.length).toBe(14);
});

test('accepting several repairs succeeds although the response got lost and a colleague has rejected one', async ({
  page,
  backend,
  signIn,
}) => {
  const orders = await backend.records<RepairOrder>('repairOrders', { projectId, workOrderStatus: 3 });
  // Both orders are waiting for review. The first will be rejected by the colleague and the second
  // accepted here.
  const [rejected, accepted] = orders.map(({ id }) => id);
  await signIn(page);
  await page.goto(`/pass?ids=${rejected}&ids=${accepted}&type=1`);
  await page.getByRole('textbox', { name: '审核意见' }).fill('已恢复');
  // The screen was opened with both orders, so the app submits one that can no longer be accepted.
  await backend.change('repairOrders', { id: rejected }, { workOrderStatus: 2 });
  await loseReply(page, 'updateFaultProgress');
  await page.getByText('确认', { exact: true }).tap();
  // The screen may close only if the app finds out by itself that the remaining order was
  // accepted, as the response never arrives.
  await expect(page.locator('app-pass')).toHaveCount(0);
  expect(await backend.records('repairOrders', { id: accepted, workOrderStatus: 4 })).toHaveLength(1);
});

test('a fault report is saved exactly once, despite an error, a lost response and no network', async ({
  page,
  context,
  backend,
  signIn,
  addresses,
}) => {
  test.slow();
  await standInCamera(page);
  const { devices } = await findPlace(backend, 'one');
  const [device] = devices;
  // Each report in this test has its own description, so a count by device and text shows how
  // often that one was saved.
  const arrived = (faultDescription: string) =>
    backend.records<RepairOrder>('repairOrders', { deviceId: device.id, faultDescription });
  const submit = () => page.getByRole('button', { name: '提交', exact: true }).tap();
  const waiting = page.locator('app-waiting-reports section');
  const write = async (description: string) => {
    await openForm(page);
    await scan(page, device.qrNo);
    await fillFault(page, description);
  };
  await signIn(page, 'inspector');
  await write('喷嘴堵塞');

  // The backend answers with an error here, so the report must stay in the form. Only a missing
  // connection, tested next, puts it into the queue.
  await backend.fail({ path: 'saveFaultRepairRecord', reply: { status: 500, msg: '系统维护中' }, times: 1 });
  await submit();
  await expect(page.locator('ion-alert')).toContainText('系统维护中');
  await page.locator('ion-alert').getByRole('button', { name: '确定' }).tap();
  await expect(page.getByRole('textbox', { name: '请填写故障情况' })).toHaveValue('喷嘴堵塞');

  await context.route(`${addresses.backendUrl}/**`, (route) => route.abort());
  await submit();
  await expect(page.getByText('已保存在手机上，网络恢复后自动提交')).toBeVisible();
  await expect(waiting).toContainText(device.deviceName);
  await context.unrouteAll();
  // Proves that the first report exists only on the phone at this point, despite the message that
  // it was stored.
  expect(await arrived('喷嘴堵塞')).toEqual([]);

  // The backend receives the next report, but its response and the check whether it was saved get lost.
  await write('电缆破损');
  await context.route(/saveFaultRepairRecord|findFaultRepairRecordList/, async (route) => {
    // Forwards the request to the backend, and only then breaks the connection to the app.
    await route.fetch();
    // The route may already be removed.
    await route.abort().catch(() => undefined);
  });
  await submit();
  await expect(waiting).toHaveCount(1);
  // The routes may be removed only after the backend has the report. Otherwise this would be an
  // ordinary failed request.
  await expect.poll(() => arrived('电缆破损')).toHaveLength(1);
  await context.unrouteAll();

  // The app must recognise a saved report even if its order was already completed.
  await backend.change('repairOrders', { deviceId: device.id, faultDescription: '电缆破损' }, { workOrderStatus: 4 });
  await findNetwork(page);
  // The app waits for the request timeout before it checks whether the report was saved.
  await expect(waiting).toHaveCount(0, { timeout: 40_000 });
  await expect(page.locator('app-fault-repair').getByText(device.qrNo)).toBeVisible();
  // Exactly one order, with a photo that was uploaded although the report had been waiting on the
  // phone.
  expect(await arrived('喷嘴堵塞')).toMatchObject([{ workOrderStatus: 1, imageUrls: [expect.stringMatching(/^http/)] }]);
  expect(await arrived('电缆破损')).toHaveLength(1);
});

test('scanning a second device adds it to the report, and a queued report can be corrected after an error', async ({
  page,
  backend,
  signIn,
  addresses,
}) => {
  test.slow();
  await standInCamera(page);
  // Two devices of the same check point are needed, because the second scan has to extend the
  // report.
  const { devices } = await findPlace(backend, 'several');
  const [first, second] = devices;
  const description = page.getByRole('textbox', { name: '请填写故障情况' });
  await signIn(page);
  await openForm(page);
  await scan(page, first.qrNo);
  await fillFault(page, '喷嘴堵塞');
  await holdLabel(page);
  await scan(page, second.qrNo);
  await expect(description).toHaveCount(2);
  // Adding the second device must not clear what was written about the first.
  await expect(description.first()).toHaveValue('喷嘴堵塞');
  await page.locator('app-device-fault', { hasText: second.qrNo }).getByRole('checkbox').tap();
  // Deselecting the second device removes its fields, so the report is sent for the first one
  // only.
  await expect(description).toHaveCount(1);

  const submit = () => page.getByRole('button', { name: '提交', exact: true }).tap();
  const saves = /saveFaultRepairRecord/;
  const everything = `${addresses.backendUrl}/**`;
  await page.route(everything, (route) => route.abort());
  await submit();
  const waiting = page.locator('app-waiting-reports section');
  await expect(waiting).toContainText(first.deviceName);
  const json = { status: 500, msg: '系统维护中' };
  // The refusal is in the body, while the HTTP status stays 200. As this reply doesn't come from
  // the backend, it needs the header that lets the app read it from another origin.
  await page.route(saves, (route) => route.fulfill({ headers: { 'access-control-allow-origin': '*' }, json }));
  // Lifted only after the refusing route is in place, so that no save can reach the backend in
  // between.
  await page.unroute(everything);
  await findNetwork(page);
  await expect(waiting).toContainText('系统维护中');
  const where = page.url();
  // Opens the queued report and checks that its text and its photo are back in the form.
  const correct = async (text: string) => {
    await waiting.getByText(first.deviceName).tap();
    await expect(description.first()).toHaveValue(text);
    await expect(page.getByLabel('查看图片')).toHaveCount(1);
  };
  await correct('喷嘴堵塞');
  // Leaving the form without a change must not remove the report from the queue.
  await page.locator('app-add-fault').getByLabel('返回').tap();
  await correct('喷嘴堵塞');
  await description.first().fill('喷嘴堵塞并漏水');
  await submit();
  await expect(page.getByText('系统维护中').last()).toBeVisible();
  // Loads the app anew, so the corrected text has to come from the phone's storage.
  await page.goto(where);
  await correct('喷嘴堵塞并漏水');
  await page.unroute(saves);
  await submit();
  // The app waits for the request timeout before it checks whether the report was saved.
  await expect(waiting).toHaveCount(0, { timeout: 45_000 });
  // Neither the refused attempts nor the old text may have left an order behind.
  expect(await backend.records('repairOrders', { deviceId: first.id, reporterId: 501 })).toMatchObject([
    { faultDescription: '喷嘴堵塞并漏水' },
  ]);
});

test('a queued report that is sent after its form was closed does not navigate', async ({ page, backend, signIn }) => {
  const {
    devices: [device],
    point,
  } = await findPlace(backend, 'one');
  // The photo is still image data, so the app has to upload it before it can save the report. That
  // gives the test a request to hold back.
  const value = storedReport(point, device, ['data:image/jpeg;base64,AAAA'], '喷嘴堵塞');
  const report = JSON.stringify({ id: 1, kind: 'faultReport', value, refusal: '系统维护中' });
  await signIn(page);
  await page.goto('/fault-repair');
  // The app has to be running before the report is put into its storage.
  await order(page, '').first().waitFor();
  await put(page, 'qorvane-values', 'values', [[report, 'outbox/501/1']]);
  let upload: () => void = () => undefined;
  // The request waits until the test calls `upload`, which keeps the report in the middle of being
  // sent for as long as needed.
  const held = new Promise<void>((resolve) => (upload = resolve));
  await page.route(/uploadFtpFile/, (route) => held.then(() => route.continue()));
  // Listening starts before the reload, after which the app sends the stored report by itself.
  const isSending = page.waitForRequest(/uploadFtpFile/);
  await page.reload();
  const waiting = page.locator('app-waiting-reports section');
  await expect(waiting).toContainText('系统维护中');
  await isSending;
  await waiting.getByText(device.deviceName).tap();
  // The form can't be edited until the report has been loaded.
  await expect(page.locator('app-add-fault app-spinner')).toBeVisible();
  await expect(page.getByRole('button', { name: '提交', exact: true })).toBeDisabled();
  await expect(page.locator('app-add-fault').getByText('请选择建筑物')).toBeHidden();
  await page.locator('app-add-fault').getByLabel('返回').tap();
  await expect(page.locator('app-add-fault')).toHaveCount(0);
  upload();
  await expect(waiting).toHaveCount(0);
  // A wrong navigation could follow shortly after the report is sent, and the address checked at
  // once would still look right.
  await page.waitForTimeout(500);
  await expect(page).toHaveURL(/fault-repair/);
});

test('a fault is reported offline by scanning a device, and sent later', async ({
  page,
  context,
  backend,
  signIn,
  addresses,
}) => {
  test.slow();
  await standInCamera(page);
  const [inspector] = await backend.records<User>('users', { loginName: 'inspector' });
  const patrols = { projectId, taskType: 0, typeTask: 1, taskStatus: 1 };
  const tasks = await backend.records<{ id: number; executorIds: number[] }>('tasks', patrols);
  // Takes a check point from one of the inspector's own tasks, as the test relies on the app
  // copying it to the phone.
  const task = tasks.find(({ executorIds }) => executorIds.includes(inspector.id))!;
  const [{ checkPointId }] = await backend.records<{ checkPointId: number }>('taskPoints', { taskId: task.id });
  const [point] = await backend.records<CheckPoint>('checkPoints', { id: checkPointId });
  const [device] = await backend.records<Device>('devices', { checkPointId });
  await signIn(page, 'inspector');
  await page.goto('/');
  // Both the check point and the kind of device have to be on the phone before the network is cut,
  // or the scan could not be resolved offline.
  for (const wanted of [{ qrNo: point.qrNo }, { deviceTypeId: device.deviceTypeId }]) {
    await expect.poll(() => isCopied(page, wanted), { timeout: 60_000 }).toBe(true);
  }
  await openForm(page);
  await cutNetwork(context, addresses.appUrl);
  await scan(page, device.qrNo);
  await expect(page.getByText(point.qrNo)).toBeVisible();
  await fillFault(page, '外壳破裂');
  await page.getByRole('button', { name: '提交', exact: true }).tap();
  await expect(page.locator('app-waiting-reports')).toContainText(point.pointName);
  // Set up before the network returns, because the app sends the report without a further tap.
  const sending = page.waitForRequest(/saveFaultRepairRecord/);
  await restoreNetwork(context);
  const body = new URLSearchParams((await sending).postData()!).get('json')!;
  // Offline copies of check points have no building ID, so the app has to add it, also for each device.
  const { buildingId, buildingFloorId } = point;
  const place = { buildingId, buildingFloorId };
  // The building must be in the report itself and in its single device entry.
  expect(JSON.parse(body)).toMatchObject({ ...place, checkPointId, faultRepairRecordList: [place] });
  await expect(page.locator('app-waiting-reports section')).toHaveCount(0);
  expect(await backend.records('repairOrders', { deviceId: device.id, faultDescription: '外壳破裂' })).toHaveLength(1);
});

test('scanning a check point selects no device, and devices that failed to load can be reloaded', async ({
  page,
  backend,
  signIn,
}) => {
  await standInCamera(page);
  const openNotice = await standInPush(page);
  const { devices, point } = await findPlace(backend, 'several');
  // A device without a QR number must not be taken for a match when the label of the check point
  // is scanned.
  await backend.change('devices', { id: devices[0].id }, { qrNo: null });
  await signIn(page);
  await openForm(page);
  await expect(page.locator('app-add-fault')).toBeVisible();
  // The scanner must still work after returning from another screen.
  await openNotice();
  await page.locator('app-message-center').getByLabel('返回').tap();
  await scan(page, point.qrNo);
  const boxes = page.locator('app-device-fault').getByRole('checkbox');
  // Waits until at least two devices are listed. With an empty list, the next check would pass
  // without proving anything.
  await expect(boxes.nth(1)).toBeVisible();
  await expect(boxes.and(page.locator('[aria-checked=true]'))).toHaveCount(0);

  const count = await boxes.count();
  await boxes.first().tap();
  // The selection has to be stored before the reload, because the device list will fail to load
  // then.
  await expect.poll(() => keptForms(page)).not.toEqual([]);
  await backend.fail({ path: 'findDeviceList', reply: { status: 500, msg: '系统维护中' }, times: 1 });
  await page.reload();
  // Only the selected device is known from the draft while the others are missing.
  await expect(boxes).toHaveCount(1);
  await page.getByText('重新加载').tap();
  await expect(boxes).toHaveCount(count);
  // Loading the list again must bring back all devices without losing the selection.
  await expect(boxes.first()).toBeChecked();
});

test('saving a repair without completing it first waits for the result of completing it', async ({ page, backend, signIn }) => {
  const [{ id }] = await backend.records<RepairOrder>('repairOrders', { projectId, workOrderStatus: 2 });
  await standInCamera(page);
  await signIn(page);
  await page.goto(`/repair?ids=${id}&type=0`);
  await takePhoto(page);
  // The repair is completed in the backend, but the app can't know that yet.
  await loseReply(page, 'updateFaultProgress', 3000);
  await page.getByText('提交', { exact: true }).tap();
  await expect(page.getByText('连接错误，请稍后重试')).toBeVisible();
  // Saving as unfinished now could undo the completed repair, so the app has to learn the outcome
  // first and ask.
  await page.getByText('保存继续维修').tap();
  await expect(page.getByText('上次提交已经成功。仍要再次提交吗？')).toBeVisible();
});

test('an unfinished repair is saved, and its cleared fields stay empty after a restart', async ({ page, backend, signIn }) => {
  // Within this test, `order` is the record and hides the helper of the same name.
  const [order] = await backend.records<RepairOrder>('repairOrders', { projectId, workOrderStatus: 2 });
  await backend.change('repairOrders', { id: order.id }, { repair: { maintenanceMethod: '', securityMeasures: '拉警戒线' } });
  const result = page.getByRole('textbox', { name: '故障维修描述' });
  const measures = page.getByRole('textbox', { name: '安全保护措施' });
  await standInCamera(page);
  await signIn(page);
  await page.goto(`/repair?ids=${order.id}&type=0`, { waitUntil: 'networkidle' });
  await expect(measures).toHaveValue('拉警戒线');
  // The backend still has a text for this field, so after the restart an empty field can only come
  // from the draft.
  await measures.fill('');
  await result.fill('更换压力表');
  await expect.poll(() => keptForms(page)).not.toEqual([]);
  await page.reload();
  await expect(result).toHaveValue('更换压力表');
  await expect(measures).toHaveValue('');
  await takePhoto(page);
  await page.getByText('保存继续维修').tap();
  // The method was empty in the backend and isn't filled in here, so the app has to supply this
  // value itself. The emptied measures must be stored as empty.
  const repair = { maintenanceMethod: '维修', securityMeasures: '', maintenanceResult: '更换压力表' };
  const stored = () => backend.records('repairOrders', { id: order.id });
  // The order keeps its status, since saving without completing must not pass it on for review.
  await expect.poll(stored).toMatchObject([{ workOrderStatus: 2, repair }]);
});

test('the draft of a repair omits a deleted photo, and shows new ones from colleagues', async ({
  page,
  context,
  backend,
  signIn,
}) => {
  const orders = await backend.records<RepairOrder>('repairOrders', { projectId });
  // Three different photos are needed, because a repeated address would hide which one was removed
  // or added.
  const photos = [...new Set(orders.flatMap(({ imageUrls }) => imageUrls))].slice(0, 3);
  const { id } = orders.find(({ workOrderStatus }) => workOrderStatus === 2)!;
  const store = (afterImageUrls: string[]) => backend.change('repairOrders', { id }, { afterImageUrls });
  await store(photos.slice(0, 2));
  await signIn(page);
  await page.goto(`/repair?ids=${id}&type=0`);
  await expect(page.getByLabel('查看图片')).toHaveCount(2);
  await page.locator('app-photo').getByText('取消').first().tap();
  await expect(page.getByLabel('查看图片')).toHaveCount(1);
  await endApp(page);
  // The colleague's version has a new photo, and still contains the one deleted in the draft.
  await store(photos);
  const reopened = await context.newPage();
  await reopened.goto(`/repair?ids=${id}&type=0`);
  const shown = reopened.getByLabel('查看图片').locator('img');
  // Compares only the paths, without the host under which the app loads the images.
  const addresses = () => shown.evaluateAll((all) => all.map((image) => new URL((image as HTMLImageElement).src).pathname));
  // With photos A, B and C, the draft removed A, kept B and must take over C, which leaves B and C
  // in this order.
  await expect.poll(addresses).toEqual(photos.slice(1));
});

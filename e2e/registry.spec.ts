import type { Page, Request } from '@playwright/test';
import { holdLabel, standInCamera } from './support/label-camera';
import { cutNetwork, loseReply, restoreNetwork } from './support/network';
import { holdTag, standInPhone } from './support/phone';
import { takePhoto } from './support/photo';
import { endApp, isCopied } from './support/stores';
import type { CheckPoint } from '../backend/site/places';
import { testTime } from '../backend/site/time';
import type { BackendControl } from './support/backend';
import { expect, test } from './support/test';

interface Label {
  id: number;
  qrNo: string;
}

const project = 11;
/**
 * What a label or tag contains: a web address that ends in its number.
 */
const address = ({ qrNo }: Label) => `http://label.example/qrcode/${qrNo}`;
const freeLabels = (backend: BackendControl) => backend.records<Label>('labels', { projectId: project });

test.describe.configure({ timeout: 120_000 });

test.beforeEach(async ({ page, backend, signIn }) => {
  await backend.change('projects', { id: project }, { isNfcCheck: 0 });
  await signIn(page);
  await standInCamera(page);
});

/** Scans a label on the home page, and waits until `screen` is open. */
async function scan(page: Page, label: Label, screen: string) {
  await page.goto('/tabs/tab1');
  await page.getByLabel('扫码', { exact: true }).tap();
  await holdLabel(page, address(label));
  await expect(page.locator(screen)).toBeVisible();
  await holdLabel(page);
}

async function addDevice(page: Page, name: string) {
  await page.locator('ion-footer').getByText('添加设备').tap();
  await chooseType(page, name);
}

/**
 * Serves new cards as well as a card that was reset, since both use the same field and dialog.
 */
async function chooseType(page: Page, name: string) {
  const field = page.getByPlaceholder('请输入或选择设备名称');
  // The field gets the focus again while the dialog opens, which must not open a second one.
  await field.evaluate((input) => addEventListener('ionModalWillPresent', () => input.focus(), { once: true }));
  await field.tap();
  await page.locator('app-device-list').getByText(name, { exact: true }).tap();
  await page.locator('app-add-device').getByText('确定').tap();
  // Also fails if the repeated focus has opened a second dialog.
  await expect(page.locator('app-add-device')).toHaveCount(0);
}

/**
 * Fills in everything but the devices and the 管理区域, which the tests add where they need them. The
 * building comes before the floor, which is chosen within it.
 */
async function fillForm(page: Page, name: string) {
  await page.getByPlaceholder('请输入巡查点名称').fill(name);
  // Needs `exact`, because this text is also the beginning of 请选择建筑物楼层.
  await page.getByText('请选择建筑物', { exact: true }).tap();
  await page.getByText('会议中心').tap();
  await page.getByText('请选择建筑物楼层').tap();
  await page.locator('app-floor').getByText('2层', { exact: true }).tap();
  await page.getByPlaceholder('位置不能超过50个字').fill('东侧门口');
  await page.getByText('请选择部门').tap();
  await page.locator('app-department').getByText('消防巡查组').tap();
  await page.locator('app-select-department').getByText('确定').tap();
  await takePhoto(page);
}

/**
 * Doesn't wait for a result, so that it suits submissions that are meant to fail too.
 */
const submit = (page: Page) => page.locator('app-point-register ion-footer').getByText('提交').tap();

/** Adds the check point to an active work order, and waits until the app has copied it to the phone. */
async function copyToPhone(page: Page, backend: BackendControl, { id, qrNo }: Label) {
  const [manager] = await backend.records<Label>('users', { loginName: 'manager' });
  const patrols = { projectId: project, taskType: 0, typeTask: 1, taskStatus: 1 };
  const tasks = await backend.records<{ id: number; taskName: string; executorIds: number[] }>('tasks', patrols);
  // The manager is the signed-in user, so only a daily task with the manager among its executors
  // will do. Without one, the next line throws.
  const task = tasks.find(({ taskName, executorIds }) => taskName.includes('每日') && executorIds.includes(manager.id))!;
  const [point] = await backend.records<Label>('taskPoints', { taskId: task.id, taskCheckPointStatus: 0 });
  // Redirects a check point of the task that hasn't been inspected yet, instead of creating a new
  // one.
  await backend.change('taskPoints', { id: point.id }, { checkPointId: id });
  await page.goto('/tabs/tab1');
  // The app copies in the background, so the phone's store is polled until the number turns up.
  await expect.poll(() => isCopied(page, { qrNo }), { timeout: 60_000 }).toBe(true);
}

// The same check point is followed from its first label to the second one. It must keep its name
// and both devices throughout, even when the phone has only its own copy.
test('a new check point is registered, moved to another label and found offline', async ({ page, addresses, backend }) => {
  const [first, second] = await freeLabels(backend);
  await scan(page, first, 'app-device-index');
  await page.getByText('巡查点登记').tap();
  await fillForm(page, '新配电间');
  await addDevice(page, '室内消火栓');
  await addDevice(page, '应急照明灯');
  const count = page.locator('app-count-stepper').first();
  await count.getByRole('textbox').fill('1500');
  // The buttons work on the typed value: 1500 becomes 1499, and an empty field counts as 0, so
  // that 增加 makes it 1.
  await count.getByLabel('减少').tap();
  await expect(count.getByRole('textbox')).toHaveValue('1499');
  await count.getByRole('textbox').fill('');
  await count.getByLabel('增加').tap();
  await expect(count.getByRole('textbox')).toHaveValue('1');
  await submit(page);
  const info = page.locator('app-point-info');
  await expect(info.locator('.device')).toHaveCount(2);
  await expect(info).toContainText('会议中心2层东侧门口');

  await page.goto('/summary');
  await page.locator('.building', { hasText: '会议中心' }).tap();
  const details = page.locator('app-device-details');
  await expect(details.getByRole('button', { pressed: true })).toContainText('总设备');
  await details.getByText('按巡查点汇总').tap();
  await details.getByRole('searchbox').last().fill('新配电间');
  await expect(page.locator('app-registry-row', { hasText: first.qrNo })).toBeVisible();

  // The new label is scanned first, and the existing check point is then looked up by its old
  // number.
  await scan(page, second, 'app-device-index');
  await page.getByText('信息修改').tap();
  await page.locator('app-change-device-info').getByRole('searchbox').fill(first.qrNo);
  await page.getByText(`新配电间 ${first.qrNo}`).tap();
  await expect(page.locator('app-point-register .device')).toHaveCount(2);
  await submit(page);
  await expect(info).toContainText(second.qrNo);
  await info.getByLabel('返回').tap();
  await expect(page.getByText('今日概括')).toBeVisible();

  // The old label must lead to the start screen again, as it no longer belongs to a check point.
  await scan(page, first, 'app-device-index');
  // The record keeps its id when it moves; only the number on the label is different.
  const moved = { id: first.id, qrNo: second.qrNo };
  await copyToPhone(page, backend, moved);
  // The copy has to be complete by now, because it is the only source left. `copyToPhone` leaves
  // the app on the home page, where the scan button is tapped directly.
  await cutNetwork(page.context(), addresses.appUrl);
  await page.getByLabel('扫码', { exact: true }).tap();
  await holdLabel(page, address(moved));
  await expect(info).toContainText('新配电间');
  await expect(info.locator('.device')).toHaveCount(2);
  await info.getByText('巡查', { exact: true }).tap();
  await expect(page.locator('app-inspect')).toContainText('新配电间');
  await restoreNetwork(page.context());
});

// Runs into three failures in a row: the upload, a label that is already taken, and lost
// responses. The form is filled in only once.
test('a registration can be completed after errors without entering the data again', async ({ page, backend }) => {
  const [first, second] = await freeLabels(backend);
  await scan(page, first, 'app-device-index');
  await page.getByText('巡查点登记').tap();
  await fillForm(page, '新水泵房');
  await addDevice(page, '消火栓泵');

  await backend.fail({ path: '/uploadFtpFile', reply: { status: 500 }, times: 1 });
  await submit(page);
  await expect(page.getByText('图片上传失败')).toBeVisible();

  // Simulates that a colleague has registered the label.
  await backend.change('labels', { id: first.id }, { buildingId: 101 });
  await submit(page);
  await expect(page.getByText('该二维码已被登记')).toBeVisible();
  await page.getByText('扫描其他标签').tap();
  await holdLabel(page, address(second));
  // Scanning another label replaces only the ID; the last check shows that the rest of the form
  // was kept.
  await expect(page.getByPlaceholder('请输入巡查点ID')).toHaveValue(second.qrNo);

  // The backend saves the check point and the devices, but the responses get lost.
  for (const step of [/modifyCheckPoint/, /saveDevices/]) {
    await page.route(step, async (route) => {
      await route.fetch();
      await route.abort();
    });
  }
  // Raises the count from 1 to 2, which the stored device must show.
  await page.locator('app-point-register .device').getByLabel('增加').tap();
  await submit(page);
  await expect(page.locator('app-point-info')).toContainText('新水泵房');
  const devices = await backend.records('devices', { checkPointId: second.id });
  // A single element proves that no attempt has added the device a second time.
  expect(devices).toMatchObject([{ num: 2 }]);
});

test('going back skips a completed registration and returns to the unsaved form below', async ({ page, backend }) => {
  await backend.change('projects', { id: project }, { isNfcCheck: 1 });
  // The user is already signed in, so the setting is changed in the app's storage as well as in
  // the backend.
  await page.evaluate(() => localStorage.setItem('isNfcCheck', '1'));
  await standInPhone(page);
  const [label] = await freeLabels(backend);
  const [point] = await backend.records<Label>('checkPoints', { projectId: project });
  await page.goto(`/point-info?id=${point.id}`);
  await page.getByRole('button', { name: '报修' }).tap();
  const fault = page.locator('app-device-fault').first().getByRole('checkbox');
  // This tick is the unsaved input that must still be there at the end.
  await fault.tap();

  // The tag is read on top of the open repair form, which stays below the registration.
  await holdTag(page, address(label));
  await page.getByText('巡查点登记').tap();
  await fillForm(page, '新水泵房');
  await addDevice(page, '消火栓泵');
  await submit(page);
  await expect(page.locator('app-point-info').last()).toContainText('新水泵房');
  // The completed form has left the stack, so going back reaches the start screen of the label
  // instead of a form that could be submitted again.
  await expect(page.locator('app-point-register')).toHaveCount(0);
  await page.goBack();
  await expect(page.getByText('巡查点登记')).toBeVisible();
  await page.locator('app-device-index').getByLabel('关闭').tap();
  await expect(fault).toBeVisible();
  await expect(fault).toBeChecked();
});

// Makes two tests that differ in the step that fails. For the devices, the request is aborted
// before it reaches the backend, so they aren't saved at all.
for (const [part, lose] of Object.entries({
  'the check point': (page: Page) => loseReply(page, 'modifyCheckPoint'),
  'the devices': (page: Page) => page.route('**/device/saveDevices/**', (route) => route.abort()),
})) {
  test(`a registration without a response for ${part} is restored on top of the changes of a colleague`, async ({
    page,
    context,
    backend,
  }) => {
    const [label] = await freeLabels(backend);
    await scan(page, label, 'app-device-index');
    await page.getByText('巡查点登记').tap();
    await fillForm(page, '新水泵房');
    await addDevice(page, '消火栓泵');
    await lose(page);
    // The app can't check whether the backend has saved the check point.
    await page.route('**/check/point/findCheckPoint/**', (route) => route.abort());
    await submit(page);
    await expect(page.getByText('连接错误，请稍后重试').first()).toBeVisible();
    // Changed after the failed attempt, so the draft must hold this newer name and not the
    // submitted one.
    await page.getByPlaceholder('请输入巡查点名称').fill('东区水泵房');
    await endApp(page);
    // A field that the user left alone. The restored form must show both this value and the user's
    // new name.
    await backend.change('checkPoints', { id: label.id }, { manageRegion: '东区' });
    // Five minutes later, the first request can't reach the backend any more.
    await backend.setClock(`${testTime.slice(0, 10)} 10:05`);

    // A new page in the same context shares the storage with the draft, but not the routes set
    // with `page.route` on the old page, so its requests get through.
    const reopened = await context.newPage();
    await reopened.goto(`/point-info?id=${label.id}`);
    await reopened.getByRole('button', { name: '登记' }).tap();
    const form = reopened.locator('app-point-register');
    await expect(form.getByPlaceholder('请输入巡查点名称')).toHaveValue('东区水泵房');
    await expect(form.getByPlaceholder('管理区域不超过50字')).toHaveValue('东区');
    await submit(reopened);
    await expect(reopened.locator('app-point-info .device')).toContainText('消火栓泵');
    // One device, whichever of the two steps failed before.
    expect(await backend.records('devices', { checkPointId: label.id })).toHaveLength(1);
  });
}

// Only the field that the user edited comes from the draft. The name was changed elsewhere in the
// meantime, and an old copy in the draft must not overwrite it.
test('restoring a draft keeps the changes of a colleague', async ({ page, context, backend }) => {
  const [point] = await backend.records<Label>('checkPoints', { projectId: project });
  await page.goto(`/point-info?id=${point.id}`);
  await page.getByRole('button', { name: '登记' }).tap();
  await page.getByPlaceholder('管理区域不超过50字').fill('东区');
  await endApp(page);
  await backend.change('checkPoints', { id: point.id }, { pointName: '旧水泵房' });

  const reopened = await context.newPage();
  await reopened.goto(`/point-info?id=${point.id}`);
  await reopened.getByRole('button', { name: '登记' }).tap();
  await expect(reopened.getByPlaceholder('管理区域不超过50字')).toHaveValue('东区');
  await submit(reopened);
  await expect(reopened.locator('app-point-info').last()).toContainText('管理区域：东区');
  expect(await backend.records('checkPoints', { id: point.id })).toMatchObject([{ pointName: '旧水泵房', manageRegion: '东区' }]);
});

test('editing a check point keeps its place on the map, and resetting a card keeps the device', async ({ page, backend }) => {
  // A device with a bound sensor, so that a lost or replaced device would show up in the sensor
  // records.
  const smoke = { projectId: project, deviceName: '智能烟感探测器', iotBound: true };
  const [{ id: deviceId, checkPointId: id }] = await backend.records<{ id: number; checkPointId: number }>('devices', smoke);
  const [{ lng, lat, baiduLng, baiduLat }] = await backend.records<CheckPoint>('checkPoints', { id });
  const count = (await backend.records('devices', { checkPointId: id })).length;
  await page.goto(`/point-info?id=${id}`);
  await page.getByRole('button', { name: '登记' }).tap();
  const cards = page.locator('app-point-register .device');
  await cards.getByText(smoke.deviceName).tap();
  await page.getByText('重置').tap();
  await chooseType(page, '应急照明灯');
  // The card is reused, so the form shows as many cards as before. After submitting there is one
  // more, because the smoke detector stays and the emergency light is a new device.
  await expect(cards).toHaveCount(count);
  await submit(page);
  await expect(page.locator('app-point-info .device')).toHaveCount(count + 1);
  expect(await backend.records('sensors', { deviceId, bound: true })).toHaveLength(1);
  // The form isn't given any coordinates here, so saving must leave all four as they were.
  expect(await backend.records('checkPoints', { id })).toMatchObject([{ lng, lat, baiduLng, baiduLat }]);
});

test('the draft for moving a check point is restored, even if loading failed at first', async ({ page, context, backend }) => {
  const [{ qrNo }] = await freeLabels(backend);
  const [point] = await backend.records<Label>('checkPoints', { projectId: project });
  // The first entry is the label to move to, and the second is the check point with its present
  // number and id.
  const moving = JSON.stringify([{ qrNo }, { qrNo: point.qrNo, id: point.id }]);
  const form = `/point-register?type=3&qrNoArr=${encodeURIComponent(moving)}`;
  const details = '**/check/point/findCheckPoint/**';
  // Blocks the details at first. After `unroute`, the retry button must load the form, and edits
  // made from then on must still reach the draft.
  await page.route(details, (route) => route.abort());
  await page.goto(form);
  const retry = page.locator('app-point-register app-retry');
  await expect(retry).toBeVisible();
  await page.unroute(details);
  await retry.getByRole('button').tap();
  await page.getByPlaceholder('管理区域不超过50字').fill('东区');
  await endApp(page);

  const reopened = await context.newPage();
  await reopened.goto(form);
  await expect(reopened.getByPlaceholder('管理区域不超过50字')).toHaveValue('东区');
});

test('reading an NFC tag replaces the check point on the open screen', async ({ page, backend }) => {
  await backend.change('projects', { id: project }, { isNfcCheck: 1 });
  await page.evaluate(() => localStorage.setItem('isNfcCheck', '1'));
  await standInPhone(page);
  const [one, other, third] = await backend.records<Label & { pointName: string }>('checkPoints', { projectId: project });
  await page.goto('/tabs/tab1');
  await expect(page.getByText('今日概括')).toBeVisible();
  // Returns to the first check point at the end, so a tag that was read before must work again.
  // The count of 1 shows that the screen is replaced and not stacked.
  for (const point of [one, other, one]) {
    await holdTag(page, address(point));
    await expect(page.locator('app-point-info')).toHaveCount(1);
    await expect(page.locator('app-point-info section').first()).toContainText(point.pointName);
  }
  // A late response for the previous tag must not replace the newer check point.
  await backend.fail({ path: `/qrcode/${other.qrNo}`, delay: 3000, times: 1 });
  const isLate = (request: Request) => request.url().includes(other.qrNo);
  // Starts listening before the tags are read. The event proves that the app has cancelled the
  // delayed request, so the check below can't pass merely because the response is still on its
  // way.
  const givenUp = page.waitForEvent('requestfailed', { predicate: isLate, timeout: 10_000 });
  await holdTag(page, address(other));
  await holdTag(page, address(third));
  await givenUp;
  await expect(page.locator('app-point-info section').first()).toContainText(third.pointName);
  // One step back reaches the home page, however many tags were read.
  await page.locator('app-point-info').getByLabel('返回').tap();
  await expect(page.getByText('今日概括')).toBeVisible();
});

test('a certification label shows all its products, without running HTML in their names', async ({
  page,
  backend,
  consoleErrors,
}) => {
  // Combines the separator `>`, a real tag and an escaped one. The name has to appear as plain
  // text in each case.
  const evil = '消防产品><img src=x onerror="document.title=1">&lt;b&gt;E3W';
  await backend.change('products', { productName: '消防应急照明产品>消防应急照明灯具>YJ-ZFZC-E3W' }, { productName: evil });
  await page.goto('/tabs/tab1');
  await page.getByRole('tab', { name: '应用' }).tap();
  await page.getByText('CCCF查询').tap();
  await page.getByText('输入编码').tap();
  const code = page.locator('app-manual-input').getByRole('textbox');
  // An unknown code must leave the input open for another try.
  await code.fill('nothing');
  await page.getByText('确定').tap();
  await page.getByLabel('关闭').tap();
  // The spaces around the code must not prevent a match.
  await code.fill(' 12345AA67892AA ');
  await page.getByText('确定').tap();
  await expect(page.locator('app-cccf-devices .ui-card')).toHaveCount(2);
  await page.getByText(evil).tap();
  const details = page.locator('app-cccf-details');
  await expect(details).toContainText(evil);
  // The last part of the name is shown with its entities decoded, but still as text.
  await expect(details.locator('.ui-row').nth(8)).toContainText('<b>E3W');
  expect(await details.locator('img, b').count()).toBe(0);
  // An image element would have tried to load `x`, and the failure would appear here.
  expect(consoleErrors).toEqual([]);
});

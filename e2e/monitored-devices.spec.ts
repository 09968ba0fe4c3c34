import type { Page } from '@playwright/test';
import { chooseInAlert } from './support/alert';
import { holdLabel, standInCamera } from './support/label-camera';
import { loseReply } from './support/network';
import { shown } from './support/screen';
import { expect, test } from './support/test';

const label = (code: string) => `http://site.example/qrcode/${code}`;

/**
 * Scans a label and waits until its code is in the field, which shows that only the last part of
 * the address is taken over. The final call passes no label, so that the next scan starts without
 * the old one.
 */
async function scanSensor(page: Page, code: string) {
  await page.getByLabel('扫描传感器ID').tap();
  await holdLabel(page, label(code));
  await expect(page.getByRole('textbox', { name: '传感器ID' })).toHaveValue(code);
  await holdLabel(page);
}

/**
 * Opens the selection behind a row and takes its first option. It waits until the selection has
 * closed, since the next tap could otherwise hit the closing page.
 */
async function pickFirst(page: Page, row: string) {
  await page.getByRole('button', { name: row }).tap();
  await page.getByRole('radio').first().tap();
  await expect(page.locator('app-select-page')).toHaveCount(0);
}

test('a sensor is bound by scanning its label, changed and unbound', async ({ page, signIn, backend }) => {
  // Triples the timeout, as this test goes through several forms with a delayed reply in between.
  test.slow();
  const [taken] = await backend.records<{ sensorNo: string }>('sensors', { family: 'immersion', bound: true });
  await standInCamera(page);
  await signIn(page);
  await page.goto('/immersion-list');
  const list = shown(page, 'app-monitored-list');
  const total = list.locator('.ui-counters strong').first();
  // Waits for a number, because reading the text directly could return it before the count has
  // loaded.
  await expect(total).toHaveText(/\d+/);
  const before = Number(await total.textContent());

  await list.getByLabel('更多').tap();
  await page.getByRole('button', { name: '绑定', exact: true }).tap();
  await pickFirst(page, '巡查点名称');
  await pickFirst(page, '设备名称');
  await pickFirst(page, '设备ID');
  await scanSensor(page, taken.sensorNo);
  await page.getByText('完成').tap();
  await expect(page.getByText('传感器ID已被绑定')).toBeVisible();
  await scanSensor(page, 'SJ-WRONG');
  // The reply to this submission gets lost, so the page reports an error although the backend may
  // have saved the device. The user then corrects the id and submits again.
  await loseReply(page, 'saveWaterDevice', 1000);
  await page.getByText('完成').tap();
  await expect(page.getByText('连接错误，请稍后重试')).toBeVisible();
  await scanSensor(page, 'SJ-NEW-1');
  await page.getByText('完成').tap();
  await page.locator('ion-alert', { hasText: '上次提交已经成功' }).getByText('确定').tap();
  await expect(page.getByText('新增成功')).toBeVisible();
  // Two submissions must add one device only: a total of 10 becomes 11, not 12.
  await expect(total).toHaveText(`${before + 1}`);

  await list.getByLabel('搜索类型').tap();
  await page.getByRole('button', { name: '传感器ID' }).tap();
  // Lower case and incomplete on purpose: the search has to find SJ-NEW-1 regardless of case and
  // from a part of the id.
  await list.getByPlaceholder('请输入传感器ID').fill('sj-new');
  await expect(list.locator('app-device-card')).toHaveCount(1);
  await list.locator('app-device-card').tap();
  await page.getByText('编辑').tap();
  const field = page.getByRole('textbox', { name: '传感器ID' });
  await expect(field).toHaveValue('SJ-NEW-1');
  await field.fill('SJ-NEW-2');
  await page.getByText('完成').tap();
  await expect(shown(page, 'app-monitored-detail').getByText('SJ-NEW-2')).toBeVisible();
  await shown(page, 'app-monitored-detail').getByLabel('返回').tap();
  // The list was opened before the edit, so it has to take over the new id as well.
  await expect(list.getByText('SJ-NEW-2')).toBeVisible();

  await list.getByLabel('更多').tap();
  await page.getByRole('button', { name: '解绑', exact: true }).tap();
  const unbinding = shown(page, 'app-monitored-unbinding');
  await unbinding.getByLabel('搜索类型').tap();
  await page.getByRole('button', { name: '传感器ID' }).tap();
  await unbinding.getByPlaceholder('请输入传感器ID').fill('sj-new');
  await expect(unbinding.locator('app-device-card')).toHaveCount(1);
  await unbinding.locator('app-device-card').tap();
  // A selected device stays selected, even if the search doesn't show it.
  await unbinding.getByPlaceholder('请输入传感器ID').fill('');
  // Clearing the search has to bring back further devices before the note about the selected one
  // is checked.
  await expect(unbinding.locator('app-device-card')).not.toHaveCount(1);
  await expect(unbinding.getByText('另有1项已勾选')).toBeVisible();
  await unbinding.getByText('解绑').last().tap();
  await page.getByRole('button', { name: '确定' }).tap();
  await expect(page.getByText('解绑成功')).toBeVisible();
  await expect(total).toHaveText(`${before}`);
  // The filter asks for bound sensors only, so a record that is kept but no longer bound doesn't
  // matter here.
  expect(await backend.records('sensors', { sensorNo: 'SJ-NEW-2', bound: true })).toEqual([]);
});

test('the edit form of a gauge keeps its values when its limits are invalid or saving fails', async ({
  page,
  signIn,
  backend,
}) => {
  await signIn(page);
  await page.goto('/watergage-list');
  // A tap hits the middle of an element by default; this one aims near the upper left corner of
  // the card.
  const headline = { position: { x: 30, y: 30 } };
  await page.locator('app-device-card').first().tap(headline);
  await expect(page.getByText('水压监测标准')).toBeVisible();
  await page.goto('/watergage-info');
  await page.locator('app-device-card').first().tap();
  await page.waitForURL('**/edit-watergage/*');
  // The last part of the address is the device id, by which the stored limits are looked up at the
  // end.
  const deviceId = Number(page.url().split('/').at(-1));
  const [low, high] = [page.getByLabel('压力范围下限'), page.getByLabel('压力范围上限')];
  await low.fill('1.5');
  await high.fill('0.35');
  await page.getByText('完成').tap();
  await expect(page.getByText('范围的下限不能大于上限')).toBeVisible();
  // Zero is a valid limit and must not be treated as a missing one.
  await low.fill('0');
  // Fails once, so the second tap on the same button succeeds without anything being entered
  // again.
  await backend.fail({ path: 'modifyWaterDevice', reply: { status: 500 }, times: 1 });
  await page.getByText('完成').tap();
  await expect(page.getByText('修改失败')).toBeVisible();
  await expect(high).toHaveValue('0.35');
  await page.getByText('完成').tap();
  await expect(page.getByText('修改成功')).toBeVisible();
  const [{ minValue, maxValue }] = await backend.records<Record<string, number>>('sensors', {
    deviceId,
    bound: true,
  });
  // The form takes decimals while the records hold hundredths, so 0.35 is stored as 35.
  expect([minValue, maxValue]).toEqual([0, 35]);
});

test('a smoke detector is bound by scanning a label with further data besides the ID', async ({ page, signIn, backend }) => {
  test.slow();
  const [taken] = await backend.records<{ sensorNo: string }>('sensors', { family: 'smoke', bound: true });
  const bound = (sensorNo: string) =>
    backend.records<{ deviceId: number; settings: object }>('sensors', { family: 'smoke', sensorNo, bound: true });
  await standInCamera(page);
  await signIn(page);
  await page.goto('/add-smoke');
  // The order is fixed: the devices depend on the chosen check point, and the ids on the chosen
  // device.
  for (const row of ['巡查点名称', '设备名称', '设备ID']) await pickFirst(page, row);
  await page.getByLabel('扫描传感器ID').tap();
  // Only the part before the first semicolon is the id; the rest must not end up in the field.
  await holdLabel(page, 'YG-NEW-1;460040;V2');
  const field = page.getByRole('textbox', { name: '传感器ID' });
  await expect(field).toHaveValue('YG-NEW-1');
  await holdLabel(page);
  await page.getByText('完成').tap();
  // The network operator hasn't been chosen yet, so the form has to refuse to save.
  await expect(page.getByText('请完善信息')).toBeVisible();
  await page.locator('ion-select').tap();
  await chooseInAlert(page, '中国电信');
  await page.getByText('保存并继续添加').tap();
  await expect(page.getByText('新增成功')).toBeVisible();
  // The form stays open for the next detector, and the empty field keeps the same id from being
  // submitted twice.
  await expect(field).toHaveValue('');
  const [{ deviceId, settings }] = await bound('YG-NEW-1');
  // Compares the named setting only and ignores any others.
  expect(settings).toMatchObject({ networkType: 'NB_CT' });

  await page.goto(`/edit-smoke/${deviceId}`);
  await expect(field).toHaveValue('YG-NEW-1');
  await field.fill(taken.sensorNo);
  await page.getByText('完成').tap();
  await expect(page.getByText('传感器ID已存在请重新输入')).toBeVisible();
  await field.fill('YG-NEW-2');
  await page.getByText('完成').tap();
  // Polled because the test doesn't wait for a message that confirms the saving.
  await expect.poll(() => bound('YG-NEW-2')).toHaveLength(1);
});

test('an electrical-fire monitor is bound to the first device of a check point, with changed thresholds', async ({
  page,
  signIn,
  backend,
}) => {
  const [taken] = await backend.records<{ sensorNo: string }>('sensors', { family: 'electrical', bound: true });
  await signIn(page);
  await page.goto('/electrical-fire');
  await page.getByLabel('更多').tap();
  await page.getByRole('button', { name: '绑定', exact: true }).tap();
  await page.getByRole('button', { name: '设备名称' }).tap();
  await expect(page.getByText('请先选择巡查点')).toBeVisible();
  // An error must not look like an empty list. The app repeats the request once, so both requests fail.
  await backend.fail({ path: 'findCheckPointNotBoundIot', status: 500, times: 2 });
  await page.getByRole('button', { name: '巡查点名称' }).tap();
  // The error is itself the button that repeats the request, which succeeds now that both failures
  // are used up.
  await page.getByRole('button', { name: '连接错误，请稍后重试' }).tap();
  await page.getByRole('radio').first().tap();
  // The prompt to choose a device id disappears without a further tap, so the first device of the
  // check point has been filled in.
  await expect(page.getByText('请选择设备ID')).toHaveCount(0);
  const field = page.getByRole('textbox', { name: '传感器ID' });
  await field.fill(taken.sensorNo);
  await page.getByText('完成').tap();
  await expect(page.getByText('传感器ID不正确，请重新输入!')).toBeVisible();
  await field.fill('DQ-NEW-1');
  // The first submission arrives late, after the user has changed a threshold.
  await loseReply(page, 'saveElectricalFireDevice', 2000);
  await page.getByText('完成').tap();
  await expect(page.getByText('连接错误，请稍后重试')).toBeVisible();
  // Changed after the first submission was sent, so the two submissions differ in this value.
  await page.getByRole('button', { name: '漏电值上限' }).tap();
  await page.getByRole('textbox', { name: '漏电值' }).fill('300');
  await page.locator('app-threshold').getByText('确定').tap();
  await page.getByText('完成').tap();
  await page.locator('ion-alert').getByRole('button', { name: '确定' }).tap();
  await expect(page.getByText('绑定成功')).toBeVisible();
  const [{ settings }] = await backend.records<{ settings: object }>('sensors', { sensorNo: 'DQ-NEW-1', bound: true });
  // The later value of 300 has to win over the delayed first submission, while the thresholds that
  // weren't touched keep their defaults.
  expect(settings).toMatchObject({ leakageAlarmValue: '300', tempAlarmValue4: '80', brand: '1' });
});

for (const list of ['/smoke-list', '/electrical-fire']) {
  test(`a device of ${list} is marked as outdated if its state can no longer be loaded`, async ({ page, signIn, backend }) => {
    await signIn(page);
    await page.goto(list);
    await page.locator('app-device-card').first().tap();
    await expect(page.getByText('设备详情')).toBeVisible();
    const isOld = page.getByText('显示的可能不是最新');
    await expect(page.getByText('传感器ID').last()).toBeVisible();
    // Requests fail only after the details are on the screen, because the test needs loaded data
    // that can become outdated.
    await backend.fail({ path: '/', status: 500 });
    // Makes the page load the state again, as it does on returning to the foreground.
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
    await expect(isOld).toHaveText(/^连接错误/);
  });
}

test('one sensor of a gauge with two ends is removed, and replaced later', async ({ page, signIn, backend }) => {
  const find = async (filter: object) =>
    (await backend.records<Record<string, number>>('sensors', { ...filter, bound: true }))[0];
  const before = await find({ deviceType: 14 });
  await signIn(page);
  // Opens the form anew each time and fills in the second sensor with its limits. Three empty
  // strings remove that sensor.
  const change = async (sensorNo2: string, minValue2: string, maxValue2: string) => {
    await page.goto(`/edit-watergage/${before.deviceId}`);
    await page.getByRole('textbox', { name: '系统端传感器ID' }).fill(sensorNo2);
    await page.getByRole('textbox', { name: '系统端压力范围下限' }).fill(minValue2);
    await page.getByRole('textbox', { name: '系统端压力范围上限' }).fill(maxValue2);
    await page.getByText('完成').tap();
    // The form closes after saving.
    await page.waitForURL((url) => !url.pathname.startsWith('/edit-watergage'));
  };
  await change('', '', '');
  // What remains is the record without the fields of the second sensor. The names with underscores
  // only serve to leave those fields out.
  const { sensorNo2: _, minValue2: __, maxValue2: ___, ...rest } = before;
  // Looked up by the id of the record, so the same record has to be kept and not replaced. A field
  // left behind as null would fail here, whereas toEqual ignores undefined ones.
  expect(await find({ id: before.id })).toEqual(rest);
  await change('XT-NEW-1', '0', '1.25');
  // The new limits are stored in hundredths, 1.25 as 125, and the lower limit of 0 is kept as a
  // number.
  expect(await find({ id: before.id })).toEqual({ ...rest, sensorNo2: 'XT-NEW-1', minValue2: 0, maxValue2: 125 });
});

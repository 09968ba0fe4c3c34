/*
 * Checks how the forms of the app treat input: required fields, pickers, number fields, and values
 * that must survive a failed scan. Each test signs in, opens a form by its address and works on it
 * as a user would, then looks at the marked rows, the toast or the request that is sent. `toast`
 * is shared by the tests that expect a message.
 */
import type { Page } from '@playwright/test';
import { holdLabel, standInCamera } from './support/label-camera';
import { expect, test } from './support/test';

const toast = (page: Page, text: string) => expect(page.locator('ion-toast').getByText(text)).toBeVisible();

test('a form marks missing fields until they are filled in, and ignores spaces', async ({ page, signIn }) => {
  await signIn(page);
  await page.goto('/fireeye-device-add');
  const missing = page.locator('.ui-missing');
  await page.getByLabel('摄像机名称').fill('  ');
  await page.getByText('完成').tap();
  await toast(page, '请输入摄像机名称');
  // A list of patterns must match all marked rows in this order, so the name counts as missing
  // although it holds two spaces.
  await expect(missing).toHaveText([/摄像机名称/, /巡查点ID/, /通道号/, /摄像机监控范围/]);
  await page.getByLabel('摄像机名称').fill('大堂东侧');
  // Filling in the name removes its mark at once, without a second tap on the button: four marks
  // become three.
  await expect(missing).toHaveCount(3);
});

test('a tap on the label of a row opens its picker', async ({ page, signIn }) => {
  await signIn(page);
  for (const [address, label, picker] of [
    ['/publish-task', '任务类型', 'ion-alert'],
    ['/publish-task', '任务开始时间', 'app-wheel'],
    ['/appoint?ids=1', '处理时间', 'app-wheel'],
    ['/add-smoke', '巡查点ID', 'app-select-page'],
  ]) {
    await page.goto(address);
    // Taps near the top left corner of the row, where the label is. The default would be the
    // centre.
    await page.locator('.ui-field', { hasText: label }).tap({ position: { x: 20, y: 20 } });
    await expect(page.locator(picker)).toBeVisible();
  }
});

test('a form marks a range that is no number, and says so without covering it', async ({ page, signIn, backend }) => {
  const [{ deviceId }] = await backend.records<{ deviceId: number }>('sensors', { family: 'water-gauge', bound: true });
  await signIn(page);
  await page.goto(`/edit-watergage/${deviceId}`);
  await page.getByLabel('上限').first().fill('1,2');
  await page.getByText('完成').tap();
  const missing = page.locator('.ui-missing');
  await expect(missing).toHaveText(/范围/);
  const message = page.locator('ion-toast').getByText('请完善信息');
  // Both boxes are measured again until the check holds, because the toast may still be missing or
  // moving. Without a box, `words?.y` is undefined, and the comparison fails and is repeated.
  await expect(async () => {
    const [row, words] = await Promise.all([missing.boundingBox(), message.boundingBox()]);
    expect(words?.y).toBeGreaterThan(row!.y + row!.height);
  }).toPass();
});

test('a message does not block the buttons that it covers', async ({ page, signIn }) => {
  await signIn(page);
  await page.goto('/change-phone');
  await page.getByText('下一步').tap();
  const message = page.locator('ion-toast').getByText('请填写手机号');
  // Asks the browser which element a tap in the middle of the message would hit. It has to be the
  // content behind the toast.
  const covered = () =>
    message.evaluate((element) => {
      const { x, y, width, height } = element.getBoundingClientRect();
      return document.elementFromPoint(x + width / 2, y + height / 2)?.localName;
    });
  await expect.poll(covered).toBe('ion-content');
});

test('a number is taken as it is typed, and a part of a whole one is dropped', async ({ page, signIn }) => {
  await signIn(page);
  await page.goto('/add-record');
  const count = page.getByRole('textbox', { name: '隔离', exact: true });
  // Types one character at a time, so the field also goes through the unfinished value `2.` and
  // must not lose it before the 5 follows.
  await count.pressSequentially('2.5');
  await count.blur();
  await expect(count).toHaveValue('2');

  await page.goto('/level-sett');
  const limit = page.getByLabel('5星上限');
  // Waits for the stored value. If it arrived later, it could overwrite what is typed below.
  await expect(limit).not.toHaveValue('');
  await limit.fill('');
  await limit.pressSequentially('1');
  // The word boundary accepts 1 but not 12, so the typed value must have been taken over although
  // the field still has the focus.
  const saved = page.waitForRequest((request) => /"level5":1\b/.test(decodeURIComponent(request.postData() ?? '')));
  // A real tap would first remove the focus from the field.
  await page.getByText('保存', { exact: true }).dispatchEvent('click');
  await saved;
});

test('a binding form keeps its values after scanning a check point without a suitable device', async ({
  page,
  signIn,
  backend,
}) => {
  // This check point has no immersion sensor.
  const [{ qrNo, pointName }] = await backend.records<{ qrNo: string; pointName: string }>('checkPoints', { id: 20079 });
  await standInCamera(page);
  await signIn(page);
  await page.goto('/add-immersion');
  const sensor = page.getByRole('textbox', { name: '传感器ID' });
  await sensor.fill('SJ-1');
  const point = page.getByRole('button', { name: '巡查点名称' });
  await point.tap();
  const choice = page.getByRole('radio').first();
  // Remembers the point that was picked by hand. Neither of the two failed scans below may replace
  // it or clear the sensor.
  const chosen = await choice.locator('span').innerText();
  await choice.tap();
  for (const [code, message] of [
    [qrNo, `${pointName}没有可绑定的设备`],
    ['nowhere', '未找到该巡查点'],
  ]) {
    await page.getByLabel('扫描巡查点ID').tap();
    await holdLabel(page, `http://site.example/qrcode/${code}`);
    await toast(page, message);
    await holdLabel(page);
    await expect(point).toContainText(chosen);
    await expect(sensor).toHaveValue('SJ-1');
  }
});

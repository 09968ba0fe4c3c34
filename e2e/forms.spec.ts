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
  await expect(missing).toHaveText([/摄像机名称/, /巡查点ID/, /通道号/, /摄像机监控范围/]);
  await page.getByLabel('摄像机名称').fill('大堂东侧');
  await expect(missing).toHaveCount(3);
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
  const chosen = (await choice.innerText()).trim();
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

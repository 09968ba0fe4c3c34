import type { Page } from '@playwright/test';
import type { BackendControl } from './support/backend';
import { download } from './support/download';
import { launchOptions } from './support/phone';
import { expect, test } from './support/test';

const fakeCamera = ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'];
test.use({ launchOptions: { ...launchOptions, args: [...(launchOptions.args ?? []), ...fakeCamera] } });

/** A work order with a few check points left to inspect, and one of them. */
const taskId = 7018;
const checkPointId = 20501;
const pointName = '15层中部资料室';

interface SavedRecord {
  id: number;
  result: number;
  imageUrls: string[];
}

const savedRecords = (backend: BackendControl) => backend.records<SavedRecord>('checkRecords', { taskId, checkPointId });
const submit = (page: Page) => page.locator('app-inspect ion-footer').getByRole('button').tap();

async function reportFault(page: Page) {
  const sheet = page.locator('app-inspect');
  await sheet.getByRole('button', { name: '故障' }).first().tap();
  await submit(page);
  await expect(page.getByText('请完善 外观 信息').or(page.getByText('请完善描述'))).toBeVisible();
  await sheet.getByRole('button', { name: '描述' }).first().tap();
  await page.locator('app-fault-popover ion-select').tap();
  await page.getByRole('radio', { name: '电量低' }).tap();
  await page.locator('ion-alert').getByRole('button', { name: '确定' }).tap();
  await expect(page.locator('ion-alert')).toHaveCount(0);
  await page.getByRole('textbox', { name: '请输入故障描述' }).fill('指示灯不亮');
  await page.locator('ion-popover').getByRole('button', { name: '确定' }).tap();
  await expect(page.locator('ion-popover')).toHaveCount(0);
  await submit(page);
  await expect(page.getByText('请选择处理情况')).toBeVisible();
  await page.getByRole('radio', { name: '未修复' }).tap();
}

async function takePhoto(page: Page) {
  await page.getByLabel('拍照').scrollIntoViewIfNeeded();
  await page.getByLabel('拍照').tap();
  await page.locator('app-camera-view').getByLabel('拍照').tap();
  await expect(page.getByLabel('查看图片')).toHaveCount(1);
}

async function expectFaultRecord(page: Page) {
  const record = page.locator('app-patrol-record');
  await expect(record.getByText('未修复')).toBeVisible();
  await record.getByRole('button', { name: '描述' }).tap();
  await expect(page.locator('ion-alert')).toContainText('电量低 指示灯不亮');
  await page.locator('ion-alert').getByRole('button', { name: '确定' }).tap();
  await record.getByLabel('查看图片').tap();
  await expect(page.locator('app-preview img')).toBeVisible();
}

test('a fault and its photo are recorded, and can be read back', async ({ page, backend, signIn }) => {
  await signIn(page, 'inspector');
  await page.goto(`/check-point/${taskId}/1`);
  await page.locator('app-device-list').getByText(pointName).tap();
  await reportFault(page);
  await submit(page);
  await expect(page.getByText('至少上传1张图片')).toBeVisible();
  await takePhoto(page);
  await page.getByRole('button', { name: '提交并报修故障' }).tap();

  await expect(page.getByText('提交成功')).toBeVisible();
  const [{ result, imageUrls }] = await savedRecords(backend);
  expect(result).toBe(1);
  const size = await page.evaluate(async (address) => {
    const file = await (await fetch(address)).blob();
    const { width, height } = await createImageBitmap(file);
    return `${file.type} ${width} x ${height}`;
  }, imageUrls[0]);
  expect(size).toBe('image/jpeg 1600 x 1270');

  await page.locator('app-device-list').getByText(pointName).tap();
  await expectFaultRecord(page);
});

test('a record that the backend does not get is sent when the app is next opened', async ({ page, backend, signIn }) => {
  await signIn(page, 'inspector');
  await page.goto(`/check-point/${taskId}/1`);
  await page.locator('app-device-list').getByText(pointName).tap();
  await reportFault(page);
  await takePhoto(page);
  await backend.fail({ path: 'saveCheckRecord', status: 502, times: 2 });
  await submit(page);
  await expect(page.getByText('提交成功')).toBeVisible();
  expect(await savedRecords(backend)).toEqual([]);

  await page.reload();
  await expect.poll(() => savedRecords(backend)).toMatchObject([{ result: 1, imageUrls: [expect.stringContaining('http')] }]);
});

test('a check point is inspected without a network', async ({ page, context, addresses, signIn, backend }) => {
  await signIn(page, 'inspector');
  const faultTypes = page.waitForResponse(/findDeviceFaultTypeList/);
  await page.goto('/offline-list');
  await faultTypes;
  await download(page, addresses.backendUrl, { id: taskId });
  await page.goto(`/offline-inspect/${taskId}/${checkPointId}`);
  await expect(page.getByText(pointName)).toBeVisible();
  await context.route(`${addresses.backendUrl}/**`, (route) => route.abort());

  await reportFault(page);
  await takePhoto(page);
  await submit(page);
  await expect(page.getByText('保存成功')).toBeVisible();
  await page.locator('app-device-list').getByText(pointName).tap();
  await expectFaultRecord(page);
  expect(await savedRecords(backend)).toEqual([]);
});

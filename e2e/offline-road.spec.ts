import type { Page } from '@playwright/test';
import { holdLabel, standInCamera } from './support/label-camera';
import { cutNetwork, restoreNetwork } from './support/network';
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

const row = (page: Page, text: string) => page.locator('app-task-row, app-download-row').filter({ hasText: text, visible: true });

/** The check points of a work order that nobody has inspected. */
async function openPoints(backend: BackendControl, taskName: string) {
  const [task] = await backend.records<{ id: number }>('tasks', { taskName, typeTask: 1, taskStatus: 1 });
  const points = await backend.records<Point>('taskPoints', { taskId: task.id, taskCheckPointStatus: 0 });
  return Promise.all(
    points.slice(0, 2).map(async (point) => {
      const [{ qrNo }] = await backend.records<{ qrNo: string }>('checkPoints', { id: point.checkPointId });
      return { ...point, qrNo };
    }),
  );
}

const recordsOf = async (backend: BackendControl, { taskId, checkPointId }: Point) =>
  backend.records<StoredRecord>('checkRecords', { taskId, checkPointId });

/** Leaves the page as the inspector's, who has downloaded the work orders and lost the network. */
async function goDownstairs(page: Page, appUrl: string, taskNames: string[]) {
  await standInCamera(page);
  await page.evaluate(() => localStorage.setItem('isNfcCheck', '0'));
  await page.goto('/offline-list');
  await page.getByText('下载', { exact: true }).tap();
  for (const name of taskNames) await row(page, name).tap();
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
  const photos = page.getByLabel('查看图片');
  for (let taken = 1; taken <= count; taken++) {
    await page.locator('app-photo').getByLabel('拍照').tap();
    await page.locator('app-camera-view').getByLabel('拍照').tap();
    await expect(photos).toHaveCount(taken);
  }
}

async function answer(page: Page) {
  const below = page.locator('app-inspect .waiting');
  while (await below.count()) await below.first().scrollIntoViewIfNeeded();
  for (const field of await page.getByPlaceholder('计数').all()) await field.fill('1');
}

async function reportFault(page: Page) {
  const device = page.locator('app-device-sheet').first();
  await device.getByRole('button', { name: '故障' }).first().tap();
  await device.getByRole('button', { name: '描述' }).first().tap();
  await page.locator('app-fault-popover ion-select').tap();
  await page.locator('.fault-type-select button').first().tap();
  await page.locator('.fault-type-select').getByText('确定').tap();
  await page.locator('app-fault-popover').getByText('确定').tap();
  await device.getByText('未修复').tap();
}

async function inspect(page: Page, qrNo: string, { photos = 1, faulty = false } = {}) {
  await scan(page, qrNo);
  await answer(page);
  if (faulty) await reportFault(page);
  await takePhotos(page, photos);
  await page.locator('app-inspect ion-footer ion-button').tap();
  await expect(page.getByText('保存成功')).toBeVisible();
  await expect(page.locator('app-inspect')).toHaveCount(0);
}

test('work orders are carried out without a network, and uploaded once', async ({ page, addresses, backend, signIn }) => {
  test.setTimeout(120_000);
  const [first, second, third] = await Promise.all(names.map((name) => openPoints(backend, name)));
  await signIn(page, 'inspector');
  await goDownstairs(page, addresses.appUrl, names);

  await row(page, names[0]).tap();
  await inspect(page, first[0].qrNo, { photos: 2 });
  await inspect(page, first[1].qrNo, { faulty: true });
  await page.locator('app-device-list').getByLabel('返回').tap();
  await expect(row(page, names[0])).toContainText('异常');
  await page.pause();
});

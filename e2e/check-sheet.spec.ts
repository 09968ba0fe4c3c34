import type { Page } from '@playwright/test';
import { answerLeaving } from './support/alert';
import { expect, test } from './support/test';

/** A work order under way, and one of its check points that are left. */
const taskId = 7009;
const checkPointId = 20079;

/** Goes back by the gesture of iPhones. */
async function swipeFromEdge(page: Page) {
  const session = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove', x: number) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x, y: 400 }] });
  await touch('touchStart', 4);
  for (let x = 40; x < 370; x += 30) await touch('touchMove', x);
  await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

test('a finger from the edge goes back, but throws no filled sheet away', async ({ page, signIn }) => {
  // The gesture needs the animations that tests switch off.
  await page.addInitScript(() => sessionStorage.removeItem('ionic-persist-config'));
  await signIn(page, 'inspector');
  await page.goto('/task-list');
  await page.locator('app-task-row', { hasText: 'A座写字楼每周防火巡查' }).tap();
  await page.locator('app-device-list .point', { hasText: '未检' }).first().tap();
  const fault = page.locator('app-inspect').getByRole('button', { name: '故障' }).first();
  await fault.tap();
  await swipeFromEdge(page);
  await page.waitForTimeout(700);
  await expect(fault).toHaveAttribute('aria-pressed', 'true');

  await page.locator('app-inspect').getByLabel('返回').tap();
  await answerLeaving(page, '确定');
  await expect(page.locator('app-inspect')).toHaveCount(0);
  await swipeFromEdge(page);
  await expect(page.locator('app-device-list')).toHaveCount(0);
  await expect(page.locator('app-task-list')).toBeVisible();
});

test('what a folded card lacks is unfolded, marked and brought into view', async ({ page, signIn }) => {
  await signIn(page, 'inspector');
  await page.goto(`/inspect/${taskId}/${checkPointId}`);
  const device = page.locator('app-device-sheet').first();
  await device.getByRole('button', { name: '故障' }).first().tap();
  await device.locator('app-device-head').tap();
  await expect(device.locator('.item')).toHaveCount(0);
  await page.getByText('现场照片').scrollIntoViewIfNeeded();
  await page.locator('app-inspect ion-footer').getByRole('button').tap();
  await expect(page.getByText(/^请完善 .* 信息$/)).toBeVisible();
  await expect(device.locator('.incomplete')).toBeInViewport({ ratio: 1 });
});

/*
 * Exercises the screen on which an inspector checks the devices of a check point: leaving it,
 * submitting it incomplete, and opening it when no device can be shown. The first test walks
 * through the task list and sends raw touch events, because it needs a real page stack to go back
 * through. The other two open the sheet by its address.
 */
import type { Page } from '@playwright/test';
import { answerLeaving } from './support/alert';
import { expect, test } from './support/test';

/** A work order in progress, with an unchecked check point. */
const taskId = 7009;
const checkPointId = 20079;

/** Swipes from the left edge, which goes back on iOS. */
async function swipeFromEdge(page: Page) {
  // Raw touch events go through the DevTools protocol, so this helper works only in Chromium.
  const session = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove', x: number) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x, y: 400 }] });
  await touch('touchStart', 4);
  // The finger passes x = 40, 70 and so on up to 340. Awaiting each move keeps the events in
  // order.
  for (let x = 40; x < 370; x += 30) await touch('touchMove', x);
  await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

test('swiping from the edge goes back, but not from a check sheet with unsaved changes', async ({ page, signIn }) => {
  // The gesture works only with animations, which are off in other tests.
  await page.addInitScript(() => sessionStorage.removeItem('ionic-persist-config'));
  await signIn(page, 'inspector');
  await page.goto('/task-list');
  await page.locator('app-task-row', { hasText: 'A座写字楼每周防火巡查' }).tap();
  await page.locator('app-device-list .point', { hasText: '未检' }).first().tap();
  const fault = page.locator('app-inspect').getByRole('button', { name: '故障' }).first();
  await fault.tap();
  await swipeFromEdge(page);
  // Gives a wrongly started transition time to finish. Without the pause, the next check could
  // pass while the sheet is still sliding away.
  await page.waitForTimeout(700);
  await expect(fault).toHaveAttribute('aria-pressed', 'true');

  await page.locator('app-inspect').getByLabel('返回').tap();
  await answerLeaving(page, '确定');
  // The sheet must be gone before the second swipe, which is meant for the device list beneath it.
  await expect(page.locator('app-inspect')).toHaveCount(0);
  await swipeFromEdge(page);
  await expect(page.locator('app-device-list')).toHaveCount(0);
  await expect(page.locator('app-task-list')).toBeVisible();
});

test('submitting expands a collapsed card with missing information and scrolls to it', async ({ page, signIn }) => {
  await signIn(page, 'inspector');
  await page.goto(`/inspect/${taskId}/${checkPointId}`);
  const device = page.locator('app-device-sheet').first();
  await device.getByRole('button', { name: '故障' }).first().tap();
  await device.locator('app-device-head').tap();
  await expect(device.locator('.item')).toHaveCount(0);
  // Moves the page away from the collapsed card, so that the last check proves that submitting
  // scrolled back.
  await page.getByText('现场照片').scrollIntoViewIfNeeded();
  await page.locator('app-inspect ion-footer').getByRole('button').tap();
  await expect(page.getByText(/^请完善 .* 信息$/)).toBeVisible();
  await expect(device.locator('.incomplete')).toBeInViewport({ ratio: 1 });
});

test('a check sheet without devices can not be submitted', async ({ page, backend, signIn }) => {
  const object = { checkPoint: { id: 1, checkPointId }, task: { id: taskId } };
  await signIn(page, 'inspector');
  for (const [devices, message] of [
    [undefined, 'app-retry'],
    [[], 'text=该巡查点没有需要检查的设备'],
  ] as const) {
    await backend.reset();
    await backend.fail({ path: 'findCheckPointDeviceCheckItem', reply: { status: 200, object: { ...object, devices } } });
    await page.goto(`/inspect/${taskId}/${checkPointId}`);
    await expect(page.locator('app-inspect').locator(message)).toBeVisible();
    // Passes when the button is absent as well as when it is disabled.
    for (const button of await page.getByRole('button', { name: '提交' }).all()) await expect(button).toBeDisabled();
  }
});

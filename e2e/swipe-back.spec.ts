/*
 * Tests swipe gestures with real touch events: going back from the left edge, cancelling that, and
 * opening a menu from the right edge. `swipe` sends the touches through Chromium's debugging
 * protocol. Gestures are ignored while a screen is still opening, so two of the tests repeat the
 * swipe until its effect can be seen.
 */
import type { Page } from '@playwright/test';
import { holdLabel, standInCamera } from './support/label-camera';
import { holdTag, standInPhone, withCamera } from './support/phone';
import { takePhoto } from './support/photo';
import { expect, test } from './support/test';

// Launch options apply to a whole worker, so they are set for the file and not in a single test.
// Taking a photo needs the camera.
test.use({ launchOptions: withCamera() });

/** Swiping back works only with animations, which are off in other tests. */
test.beforeEach(({ context }) => context.addInitScript(() => sessionStorage.removeItem('ionic-persist-config')));

/** Swipes through these x coordinates. */
async function swipe(page: Page, start: number, ...places: number[]) {
  const session = await page.context().newCDPSession(page);
  // Without coordinates, the list of touch points is empty, as the protocol requires for
  // `touchEnd`.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...x: number[]) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints: x.map((x) => ({ x, y: 400 })) });
  await touch('touchStart', start);
  for (const x of places) {
    await touch('touchMove', x);
    // Spreads the moves over time, so that the gesture has a realistic speed.
    await page.waitForTimeout(40);
  }
  await touch('touchEnd');
}

test('swiping back skips a check sheet that was submitted in the meantime', async ({ page, backend, signIn }) => {
  const place = { taskId: 7009, checkPointId: 20079 };
  const [neighbour] = await backend.records<{ qrNo: string }>('checkPoints', { id: 20080 });
  await standInPhone(page);
  await signIn(page, 'inspector');
  // Signing in stores the project's own value under this key, so it is overwritten afterwards, but
  // before the app is opened.
  await page.evaluate(() => localStorage.setItem('isNfcCheck', '1'));
  await page.goto('/check-point/7009/1');
  await page.locator('app-device-list .point', { hasText: '3层东侧茶水间' }).tap();
  await takePhoto(page);
  // Holds up the save for two seconds, so that the tag of the neighbouring check point is read
  // while the sheet is still being submitted.
  await backend.fail({ path: 'saveCheckRecord', delay: 2000, times: 1 });
  await page.locator('app-inspect ion-footer').getByRole('button').tap();
  await holdTag(page, `http://label.example/qrcode/${neighbour.qrNo}`);
  const information = page.locator('app-point-info');
  await expect(information).toContainText(neighbour.qrNo);
  await expect(page.getByText('提交成功')).toBeVisible();
  await swipe(page, 4, 40, 120, 200, 280, 360);
  await expect(information).toHaveCount(0);
  await expect(page.locator('app-inspect')).toHaveCount(0);
  // The sheet was saved exactly once, although its screen was left early.
  expect(await backend.records('checkRecords', place)).toHaveLength(1);
});

test('a scanner continues after a cancelled swipe', async ({ page, backend, signIn }) => {
  const [{ qrNo, pointName }] = await backend.records<{ qrNo: string; pointName: string }>('checkPoints', { id: 20079 });
  await standInCamera(page);
  await signIn(page);
  await page.goto('/add-immersion');
  await page.getByLabel('扫描巡查点ID').tap();
  // `videoWidth` is 0 until the video has received its first metadata.
  await page.waitForFunction(() => document.querySelector('video')?.videoWidth);
  const scanner = page.locator('app-scan');
  // The class remains after the swipe, so it can be checked later that the swipe really began.
  await scanner.evaluate((screen) => screen.addEventListener('ionViewWillLeave', () => screen.classList.add('swiped')));
  // A screen can't be swiped until its opening animation has ended.
  await expect(async () => {
    // Moves right to 120, rests there and returns to 20, so that the finger is lifted near the
    // start and the screen stays.
    await swipe(page, 4, 40, 80, 120, 120, 120, 100, 60, 20);
    await expect(scanner).toHaveClass(/swiped/, { timeout: 100 });
  }).toPass();
  // The label is shown only now, so a scanner that had stopped at the swipe would never read it.
  await holdLabel(page, `http://site.example/qrcode/${qrNo}`);
  await expect(page.getByText(`${pointName}没有可绑定的设备`)).toBeVisible();
});

test('a swipe from the right opens the filters of the cameras, but not while another screen covers the list', async ({
  page,
  signIn,
}) => {
  await signIn(page);
  await page.goto('/eye-list');
  const filters = page.locator('app-eye-list ion-menu');
  // Starts at the right edge, as the phone's viewport is 375 pixels wide.
  const swipeIn = () => swipe(page, 373, 320, 240, 160, 80);
  await expect(async () => {
    await swipeIn();
    await expect(filters).toBeVisible({ timeout: 500 });
  }).toPass();
  await filters.getByText('确定').tap();
  await expect(filters).toBeHidden();
  await page.locator('app-eye-card').first().tap();
  await expect(page.locator('app-eye-list')).toBeHidden();
  await swipeIn();
  // Covered screens can have a back button too; the last one belongs to the top screen.
  await page.getByLabel('返回').last().tap();
  await expect(page.locator('app-fireeye-device-detail')).toHaveCount(0);
  // Checked after going back, because a menu of the covered list would be hidden in either case.
  await expect(filters).toBeHidden();
});

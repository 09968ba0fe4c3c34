/*
 * Tests the guide, the tab bar, signing out and the module editor of the home page. Most tests
 * sign in first and then prepare the state they need, such as changed `localStorage` entries, a
 * faked reply or an unsent record. `pressBack` plays the part that Ionic has on a phone, where the
 * hardware button triggers an event that collects handlers.
 */
import type { Page } from '@playwright/test';
import { put } from './support/stores';
import { expect, test } from './support/test';

/** Simulates the phone's back button: calls the handlers by priority, the most recent one first. */
const pressBack = (page: Page) =>
  page.evaluate(async () => {
    type Handler = (next: () => unknown) => unknown;
    const listeners: [priority: number, handler: Handler][] = [];
    // Adds each handler at the front, and the sort below keeps the order of equal priorities. If A
    // (0), B (10) and C (10) register in this order, they are called as C, B, A.
    const register = (priority: number, handler: Handler) => listeners.unshift([priority, handler]);
    document.dispatchEvent(new CustomEvent('ionBackButton', { detail: { register } }));
    listeners.sort(([one], [other]) => other - one);
    // Removes the first handler and calls it. The others run only if that handler calls `next`
    // itself; with an empty list, nothing happens.
    const next = () => listeners.shift()?.[1](next);
    await next();
  });

test('a new guide is shown once', async ({ page, signIn }) => {
  await signIn(page);
  // Signing in marks the guide as seen, so the mark is removed before the app starts.
  await page.evaluate(() => localStorage.removeItem('guide'));
  await page.goto('/');
  const start = page.getByRole('button', { name: '立即体验' });
  await expect(page.locator('app-slider img')).toHaveCount(3);
  await expect(start).not.toBeInViewport();
  const slides = page.locator('.swiper');
  // Slides are counted from 0, so this is the last of the three, which holds the start button.
  await slides.evaluate((element) => (element as unknown as { swiper: { slideTo(index: number): void } }).swiper.slideTo(2));
  await start.tap();
  await expect(page.getByText('今日概括')).toBeVisible();
  await page.reload();
  await expect(page.getByText('今日概括')).toBeVisible();
});

test('the tab bar counts messages and adapts to the project; pressing "back" twice closes the app', async ({
  page,
  backend,
  signIn,
}) => {
  // 1000 alarm messages exceed the largest number that the tab shows, so "999+" is expected.
  await backend.fail({ path: 'findByUserUnreadMessageCount', reply: { status: 200, obj: { msgTotal: 5, alarmMsgTotal: 1000 } } });
  await page.addInitScript(() => {
    const phoneWindow = window as Window & { qorvanePhone?: object; ended?: boolean };
    // Only records the call, so the page stays open and can be examined afterwards.
    phoneWindow.qorvanePhone = { exit: () => (phoneWindow.ended = true) };
  });
  await signIn(page);
  await page.goto('/');
  await expect(page.locator('ion-tab-button', { hasText: '消息' })).toContainText('999+');

  await page.getByLabel('NFC巡检').tap();
  await expect(page.getByText('请确认是否打开NFC功能并将手机贴近二维码！')).toBeVisible();
  await page.getByRole('button', { name: '确定' }).tap();
  await page.getByLabel('切换项目').tap();
  await page.locator('ion-menu').getByText('云麓科技园').tap();
  await expect(page.getByLabel('扫码')).toBeVisible();
  await expect(page.locator('ion-menu')).toBeHidden();

  await pressBack(page);
  await expect(page.getByText('再按一次退出程序')).toBeVisible();
  const ended = () => page.evaluate(() => (window as Window & { ended?: boolean }).ended);
  // The first press must only show the hint.
  expect(await ended()).toBeUndefined();
  await pressBack(page);
  expect(await ended()).toBe(true);
});

test('signing out mentions unsent records, and does not wait for the response of the backend', async ({
  page,
  backend,
  signIn,
}) => {
  await signIn(page);
  await page.goto('/tabs/tab5');
  await expect(page.getByText('陈志远')).toBeVisible();
  // With a delay of a minute, the login screen can appear in time only if the app doesn't wait for
  // the response.
  await backend.fail({ path: 'userLogout', delay: 60_000 });
  // The app must be open by now, because `put` waits for the database that the app creates.
  await put(page, 'qorvane-values', 'values', [['{"id":1,"kind":"checkRecord"}', 'outbox/501/1']]);
  // Cancelling must keep the session and the record, otherwise the second round would not find the
  // same question.
  for (const answer of ['取消', '确定']) {
    await page.getByText('退出登录').tap();
    await expect(page.getByText('还有1条记录未提交')).toBeVisible();
    await page.getByRole('button', { name: answer }).tap();
  }
  await expect(page.getByText('忘记密码')).toBeVisible();
  const kept = await page.evaluate(() =>
    ['token', 'refresh_token', 'projectId', 'projectName', 'user'].filter((key) => localStorage.getItem(key)),
  );
  expect(kept).toEqual([]);
});

test('signing out is repeated once if it fails, and then mentioned', async ({ page, backend, signIn }) => {
  await signIn(page);
  await page.goto('/tabs/tab5');
  await expect(page.getByText('陈志远')).toBeVisible();
  await backend.fail({ path: 'userLogout', status: 500 });
  let attempts = 0;
  // Adds 1 for a matching response and 0 for others. The listener is attached before the tap, so
  // the first attempt is counted too.
  page.on('response', (response) => (attempts += Number(response.url().includes('userLogout'))));
  await page.getByText('退出登录').tap();
  await expect(page.getByText('忘记密码')).toBeVisible();
  await expect(page.getByText('连接错误，请稍后重试')).toBeVisible();
  expect(attempts).toBe(2);
});

test('a double tap removes only one module from the home page', async ({ page, signIn }) => {
  await signIn(page);
  // Waits for the network to be idle, so that the modules don't move after their position is
  // measured.
  await page.goto('/drag-app', { waitUntil: 'networkidle' });
  const modules = page.locator('app-drag').getByLabel('删除');
  await modules.first().waitFor();
  const count = await modules.count();
  // Both taps use this fixed position. After the first removal, the next module can move there,
  // and the second tap must not remove it.
  const { x, y } = (await modules.nth(1).boundingBox())!;
  // The second tap follows 150 ms after the first; the last pause leaves time for an unwanted
  // second removal to show.
  for (const pause of [150, 300]) {
    await page.touchscreen.tap(x + 5, y + 5);
    await page.waitForTimeout(pause);
  }
  await expect(modules).toHaveCount(count - 1);
});

/*
 * Checks what holds the screens together: blocked scripts, links, tabs, late replies and dialogs.
 * Several tests prove that something does not happen, so they leave a marker or a stored value
 * first, provoke the event, and compare afterwards. Replies are delayed or replaced through
 * `backend.fail`, which has to be set up before the request it is meant for.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './support/test';

const project = (page: Page) => page.evaluate(() => localStorage.getItem('projectName'));

test('inline scripts are blocked', async ({ page }) => {
  await page.goto('/');
  const ran = await page.evaluate(() => {
    const script = document.createElement('script');
    script.textContent = 'document.title = "ran"';
    // An inline script that is allowed runs while it is being inserted, so the title can be read
    // right after this line.
    document.head.append(script);
    return document.title === 'ran';
  });
  expect(ran).toBe(false);
});

test('links in news articles open a screen of the app or the browser, without reloading or signing out', async ({
  page,
  signIn,
  backend,
}) => {
  // `%6C` is an encoded `l`, so the third link leads to the login page under another spelling. A
  // plain comparison of the address would miss it.
  const content =
    '<a href="/news-list">更多</a> <a href="/login">登录</a> <a href="/%6Cogin">重新登录</a> <a href="http://outside.example/x">网站</a>';
  await backend.fail({ path: 'findCloudInitList', reply: { status: 200, listObj: [{ id: 1, infoName: '新闻', content }] } });
  await signIn(page);
  await page.goto('/news-detail/1');
  // The title serves as a marker: a reload would set it back, while a navigation inside the app
  // keeps it.
  await page.evaluate(() => (document.title = 'running'));
  // The route belongs to the context because the link opens in a new page, which routes of `page`
  // would not cover.
  await page.context().route('http://outside.example/**', (route) => route.fulfill({ body: 'outside' }));
  const opened = page.waitForEvent('popup');
  await page.getByText('网站').tap();
  expect((await opened).url()).toBe('http://outside.example/x');
  // The name has to match exactly, as the text of the first link is also part of the second. Both
  // taps must leave the article open, or the next link could not be found.
  for (const name of ['登录', '重新登录']) await page.getByText(name, { exact: true }).tap();
  await page.getByText('更多').tap();
  await expect(page).toHaveURL(/news-list$/);
  await expect(page).toHaveTitle('running');
  expect(await page.evaluate(() => localStorage.getItem('token'))).toBeTruthy();
});

test('a tab reloads its data when the user returns to it', async ({ page, signIn }) => {
  await signIn(page);
  await page.goto('/tabs/tab1');
  await expect(page.getByText('故障报修').first()).toBeVisible();
  await page.getByText('更多 ＞').tap();
  await expect(page.getByText('保存', { exact: true })).toBeVisible();
  const figures = page.waitForRequest(/findAppHomeUserProjectData/);
  await page.locator('app-drag-app').getByLabel('返回').tap();
  await figures;
});

test('a message that takes long to open does not navigate after the user has left', async ({ page, signIn, backend }) => {
  await signIn(page);
  await page.goto('/tabs/tab4');
  await page.getByText('水压通知').tap();
  const message = page.locator('app-message-item ion-item').first();
  await expect(message).toBeVisible();
  // The app only loads the project of a message if it is not the current project.
  await page.evaluate(() => localStorage.setItem('projectId', '99'));
  const before = await project(page);
  await backend.fail({
    path: '/project/findById',
    delay: 1500,
    reply: { status: 200, obj: { id: 3, projectName: '另一个项目' } },
  });
  await message.tap();
  await page.locator('app-message-item').getByLabel('返回').tap();
  // Waits past the delay of 1500 ms, so the reply has arrived before the address and the project
  // are checked.
  await page.waitForTimeout(2000);
  await expect(page).toHaveURL(/tab4$/);
  expect(await project(page)).toBe(before);
});

test('a dialog stays above the keyboard, and open after a tap beside it', async ({ page, signIn }) => {
  await signIn(page, 'inspector');
  await page.goto('/task-list');
  await page.locator('ion-content .ui-card').first().tap();
  await page.locator('button.point').filter({ hasNotText: '正常' }).first().tap();
  await page.getByRole('button', { name: '描述' }).first().tap();
  const form = page.locator('app-fault-popover');
  await form.getByRole('textbox').fill('阀门漏水');
  // Clicks beside the dialog. The text checked below would be gone if this had closed it.
  await page.mouse.click(180, 60);
  const keyboard = 320;
  await page.evaluate((height) => {
    const seen = window.visualViewport!;
    // The real property is read-only and lives on the prototype, so an own property is put in
    // front of it. The app learns about the new height from the event that follows.
    Object.defineProperty(seen, 'height', { value: window.innerHeight - height });
    seen.dispatchEvent(new Event('resize'));
  }, keyboard);
  await expect(form.getByRole('textbox')).toHaveValue('阀门漏水');
  const bottom = async () => (await form.boundingBox().then((box) => box && box.y + box.height)) ?? 0;
  // The limit is 812 - 320 + 1 = 493, which leaves one pixel for rounding. It is polled because
  // the dialog may still be moving.
  await expect.poll(bottom).toBeLessThanOrEqual(812 - keyboard + 1);
});

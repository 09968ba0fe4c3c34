import type { Page } from '@playwright/test';
import { holdTag, standInPhone, standInPush } from './support/phone';
import { expect, test } from './support/test';

const drawing = '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 3 4"><rect width="3" height="4" fill="teal"/></svg>';
/**
 * Encoding turns the double quotes of the drawing into %22, so they can't end the `src` attribute
 * early.
 */
const advert = { content: `<img src="data:image/svg+xml,${encodeURIComponent(drawing)}">` };

/** Simulates the hardware back button. Returns a function that presses it. */
async function standInBackButton(page: Page) {
  // Init scripts run before the page's own scripts on each navigation, so the settings are there
  // at startup and again after the reload. Exiting is made visible as the title 'ended'.
  await page.addInitScript(() => {
    Object.assign(window, {
      Ionic: { config: { hardwareBackButton: true } },
      qorvanePhone: { exit: () => (document.title = 'ended') },
    });
  });
  return () => page.evaluate(() => document.dispatchEvent(new Event('backbutton')));
}

test('the first start shows the advert and the agreement, which closes only when the user answers', async ({ page, backend }) => {
  await backend.fail({ path: '/findCloudInitList', reply: { status: 200, listObj: [advert] }, delay: 500 });
  await page.evaluate(() => localStorage.removeItem('agree'));
  const pressBack = await standInBackButton(page);
  await page.goto('/');
  await expect(page.getByText(/跳过 [1-4]/)).toBeVisible();
  await expect(page.getByText(/跳过/)).toBeHidden();

  const agreement = page.locator('app-agreement');
  const warning = page.getByText('再按一次退出程序');
  // Neither a click in the corner nor the back button may close the agreement, and the back button
  // must not start the exit warning either.
  await page.mouse.click(5, 5);
  await pressBack();
  await expect(warning).toBeHidden();
  await agreement.getByText('《用户协议与隐私政策》', { exact: true }).tap();
  await expect(agreement.getByText('暂不使用')).toBeHidden();
  await page.getByLabel('返回').tap();
  await agreement.getByText('同意', { exact: true }).tap();
  await expect(agreement).toBeHidden();

  await pressBack();
  await expect(warning).toBeVisible();
  await expect(page).toHaveTitle('Qorvane');
  await pressBack();
  await expect(page).toHaveTitle('ended');

  await page.reload();
  await page.getByText(/跳过/).tap();
  await expect(page.getByText('忘记密码')).toBeVisible();
  await expect(agreement).toBeHidden();
});

test('no advert or update covers the message center when a notification starts the app', async ({ page, backend, signIn }) => {
  await backend.fail({ path: '/findCloudInitList', reply: { status: 200, listObj: [advert] }, delay: 1000 });
  await backend.fail({
    path: '/findVersionList',
    reply: { status: 200, listObj: [{ type: 1, versionNum: '9.0.0' }] },
    delay: 1000,
  });
  const openNotice = await standInPush(page);
  await signIn(page);
  // Starts waiting before the navigation, because `waitForResponse` misses responses that arrived
  // earlier.
  const isAnswered = Promise.all([/findCloudInitList/, /findVersionList/].map((path) => page.waitForResponse(path)));
  await page.goto('/');
  await openNotice();
  await isAnswered;
  // A count of zero would pass at once, so a dialog gets half a second to appear after both
  // answers.
  await page.waitForTimeout(500);
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await expect(page).toHaveURL(/tab4/);
  await page.getByRole('tab', { name: '首页' }).tap();
  await expect(page.getByText('发现新版本')).toBeVisible();
});

test('a newer version is offered with its news, cleaned of scripts', async ({ page, backend }) => {
  const updateContent = '<p>更快的巡查</p><img src="data:," onerror="console.error(\'ran\')">';
  // The first entry has the higher number but type 2. Choosing by position or by highest number
  // would show 9.0.0 and fail.
  const listObj = [
    { type: 2, versionNum: '9.0.0' },
    { type: 1, versionNum: '5.10.0', updateContent },
  ];
  await backend.fail({ path: '/findVersionList', reply: { status: 200, listObj } });
  await page.goto('/');
  const update = page.locator('app-update');
  await expect(update).toContainText('v5.10.0');
  await expect(update).toContainText('更快的巡查');
  await expect(update.locator('[onerror]')).toHaveCount(0);
  await update.getByLabel('关闭').tap();
  await expect(update).toBeHidden();
});

test('a link that starts the app signs in on a PC only after confirmation, and an unknown tag shows a message', async ({
  page,
  signIn,
}) => {
  await signIn(page);
  await standInPhone(page, 'http://pc.example/loginUpQrCodeLoginInfo?uuid=1');
  const asked: string[] = [];
  page.on('request', (request) => asked.push(request.url()));
  await page.goto('/');
  await expect(page.getByText('是否允许在电脑上登录您的账号？')).toBeVisible();
  // The list has been filling since before the navigation, so it proves that nothing was requested
  // ahead of the confirmation.
  expect(asked.filter((url) => url.includes('/loginUp'))).toEqual([]);
  await page.getByText('确定').tap();
  await expect(page.getByText('登录成功')).toBeVisible();

  await holdTag(page, 'http://elsewhere.example/');
  await expect(page.getByText('不可辨识的码')).toBeVisible();
});

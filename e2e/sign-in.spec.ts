/*
 * Signs in by password, SMS code and WeChat, and covers the ways a session ends, is renewed or
 * fails to start. The tests fill in the real form, then use the home screen or the sign-in button
 * as proof of the state, and the local storage for what the app remembers. Backend commands and
 * intercepted requests cause the failures. Where a countdown or timeout matters, the page's clock
 * is simulated, so that a test doesn't have to wait for it.
 */
import type { Page } from '@playwright/test';
import { loseReply } from './support/network';
import { expect, test } from './support/test';

/**
 * These names and numbers have to match accounts in the backend's initial data.
 */
const manager = { name: 'manager', phone: '13800001001' };
const inspector = { name: 'inspector', phone: '13800001002' };

const submit = (page: Page) => page.getByRole('button', { name: '登 录' });
const atHome = (page: Page) => expect(page.getByText('今日概括')).toBeVisible();
const atDoor = (page: Page) => expect(submit(page)).toBeVisible();

async function fillPassword(page: Page, password = 'qorvane1', name = manager.name) {
  await page.getByPlaceholder('请输入手机号或用户名').fill(name);
  await page.getByPlaceholder('请输入密码').fill(password);
}

/** Checks the text of an alert and closes it. */
async function confirm(page: Page, message: string) {
  const alert = page.getByRole('alertdialog');
  await expect(alert).toContainText(message);
  await alert.getByRole('button', { name: '确定' }).tap();
  await expect(alert).toBeHidden();
  // The button of the form is in the same place, and the app ignores the second tap of a double tap.
  await page.waitForTimeout(400);
}

/**
 * Returns the local storage with the user reduced to its login name. Without a stored user, `user`
 * is still a key, with the value undefined, while other missing entries have no key. Tests
 * therefore compare `user` with undefined, but look for `token` with `in` or toHaveProperty.
 */
function stored(page: Page) {
  return page.evaluate(() => {
    const { user, ...texts } = { ...localStorage } as Record<string, string | undefined>;
    return { ...texts, user: user && (JSON.parse(user) as { loginName: string }).loginName };
  });
}

test('a user who signs in with a password stays signed in until the backend ends the session', async ({ page, backend }) => {
  // Triples the timeout, because the test goes through many page loads.
  test.slow();
  await page.goto('/');
  await expect(submit(page)).toBeDisabled();
  await fillPassword(page, 'wrong');
  await submit(page).tap();
  await confirm(page, '用户名或密码错误');
  await expect(page.getByPlaceholder('请输入密码')).toHaveValue('wrong');
  await fillPassword(page);
  const asked: string[] = [];
  const questions = /findByPassProjectList|findByOrgUserProjectPermission/;
  // Records which of the two questions a request asks. Preflight requests have the same address
  // and would count double, so they are left out. The pattern has no groups, so a match adds
  // exactly one name.
  page.on('request', (request) => asked.push(...(request.method() === 'OPTIONS' ? [] : (questions.exec(request.url()) ?? []))));
  await submit(page).tap();
  await atHome(page);
  const once = ['findByOrgUserProjectPermission', 'findByPassProjectList'];
  await expect.poll(() => asked.sort()).toEqual(once);
  // The poll ends as soon as both names are there. A superfluous repetition might come later, so
  // the list is compared again after a pause.
  await page.waitForTimeout(500);
  expect(asked.sort()).toEqual(once);
  const text = expect.stringMatching(/^[\w-]{36}$/);
  expect(await stored(page)).toMatchObject({ token: text, refresh_token: text, user: 'manager', username: 'manager' });

  await page.reload();
  await atHome(page);
  await page.goto('/unknown');
  await atHome(page);
  await page.goto('/offline-list');
  // Opens a popover, which has to disappear together with the page when the session ends.
  await page.getByRole('button', { name: '更多' }).tap();
  await expect(page.locator('ion-popover')).toBeVisible();
  // The result is the number of notified phones. It can be 0 while the page is still connecting
  // after the load, so the command is repeated until it reaches one.
  await expect.poll(() => backend.signOut('manager')).toBe(1);
  await confirm(page, '您已被登出，请重新登录');
  await atDoor(page);
  await expect(page.locator('ion-popover')).toHaveCount(0);
  await expect(page.getByPlaceholder('请输入手机号或用户名')).toHaveValue('manager');
  const left = await stored(page);
  expect([left.user, 'token' in left, 'projectId' in left, 'projectName' in left]).toEqual([undefined, false, false, false]);
  // Without a session, protected, deep and unknown addresses all have to end at the sign-in form.
  for (const address of ['/', '/task-list', '/inspect/7009/20079', '/unknown']) {
    await page.goto(address);
    await atDoor(page);
  }
});

test('the back button of the browser does not sign the user out after a look at the form for a new password', async ({
  page,
}) => {
  await page.goto('/');
  await page.getByText('忘记密码').tap();
  const form = page.locator('app-modify-password');
  await form.getByLabel('返回').tap();
  await expect(form).toHaveCount(0);
  await fillPassword(page);
  await submit(page).tap();
  await atHome(page);
  // The visit to the password form may have left entries in the history. Going back to them must
  // neither show the sign-in form nor remove the token.
  await page.goBack();
  await page.waitForTimeout(500);
  await atHome(page);
  expect(await stored(page)).toHaveProperty('token');
});

test('an SMS code can be requested once a minute, and is valid only for its phone number', async ({ page, backend }) => {
  // Has to come before the page loads, so that the app's countdown runs on the simulated clock.
  await page.clock.install();
  await page.goto('/');
  await page.getByLabel('短信验证码登录').tap();
  const phone = page.getByPlaceholder('请输入手机号');
  const ask = page.getByRole('button', { name: '获取验证码' });
  // In order: nothing, a wrong first digit, one digit too many, and a valid number that no account
  // has.
  for (const [typed, message] of [
    ['', '请填写手机号'],
    ['23800001002', '请填写正确的手机号'],
    ['138000010021', '请填写正确的手机号'],
    ['13900000000', '该手机号未注册'],
  ]) {
    await phone.fill(typed);
    await ask.tap();
    await confirm(page, message);
  }
  await phone.fill(inspector.phone);
  await ask.tap();
  await expect(page.getByText('60秒后获取')).toBeVisible();
  // One second more than the countdown, so that it has certainly ended.
  await page.clock.runFor(61_000);
  await expect(page.getByRole('button', { name: '重新获取' })).toBeVisible();

  const code = (await backend.captcha(inspector.phone))!;
  // First the right number with a wrong code, then the right code with the number of another user.
  for (const [number, captcha, message] of [
    [inspector.phone, '000000', '验证码不对'],
    [manager.phone, code, '手机号码不一致'],
  ]) {
    await phone.fill(number);
    await page.getByPlaceholder('请输入验证码').fill(captcha);
    await submit(page).tap();
    await expect(page.getByText(message)).toBeVisible();
  }
  expect(await stored(page)).not.toHaveProperty('token');
  // The code field still contains the valid code from the last round. Only the number is
  // corrected, so the failed attempts must not have used up the code.
  await phone.fill(inspector.phone);
  await submit(page).tap();
  await atHome(page);
  expect(await stored(page)).toMatchObject({ user: 'inspector', signupName: inspector.phone, projectName: '澜湾国际中心' });
});

test.describe('WeChat', () => {
  type WeChatWindow = Window & { qorvanePhone?: object; answerOfWeChat?: () => Promise<{ code: string }> };

  /**
   * Simulates WeChat. Returns a function that signs in with it; `answer` is the resulting code or error, or undefined
   * for no response.
   */
  async function standInWeChat(page: Page) {
    // Runs before the app's own scripts on every load, so the app finds WeChat when it starts.
    await page.addInitScript(() => {
      const phone = window as WeChatWindow;
      // Looks up `answerOfWeChat` only when it is called, so a test can set a new answer on a page
      // that is already open.
      const weChat = { isInstalled: () => Promise.resolve({ installed: true }), authorise: () => phone.answerOfWeChat!() };
      phone.qorvanePhone = { weChat };
    });
    return async (answer?: string | Error) => {
      await page.evaluate(
        ({ code, error }) => {
          // With neither an error nor a code, the promise stays pending, like a WeChat that never
          // returns to the app.
          (window as WeChatWindow).answerOfWeChat = () =>
            new Promise((resolve, reject) => {
              if (error) reject(new Error(error));
              else if (code) resolve({ code });
            });
        },
        answer instanceof Error ? { error: answer.message } : { code: answer },
      );
      await page.getByLabel('微信登录').tap();
    };
  }

  test('the button is hidden if WeChat is not installed', async ({ page }) => {
    await page.goto('/');
    await page.getByLabel('短信验证码登录').tap();
    await expect(page.getByLabel('微信登录')).toBeHidden();
    await page.getByLabel('密码登录').tap();
    await expect(page.getByLabel('微信登录')).toBeHidden();
  });

  test('a linked account signs in, also after errors of WeChat', async ({ page, backend }) => {
    const authorise = await standInWeChat(page);
    await page.goto('/');
    await authorise(new Error('用户取消'));
    await expect(page.getByText('出错了,用户取消')).toBeVisible();
    // WeChat doesn't answer this time. The password form must stay usable instead of waiting for
    // it.
    await authorise();
    await fillPassword(page);
    await expect(submit(page)).toBeEnabled();
    // Only the first callback fails, so the same code gets through on the second attempt.
    await backend.fail({ path: '/loginWeChatCallback', reply: { status: 500, msg: '微信授权已过期' }, times: 1 });
    await authorise('manager');
    await expect(page.getByText('微信授权已过期')).toBeVisible();
    await authorise('manager');
    await atHome(page);
    expect(await stored(page)).toMatchObject({ user: 'manager', projectName: '澜湾国际中心' });
    await expect.poll(() => backend.signOut('manager')).toBe(1);
  });

  test('a new account has to be linked to a phone number', async ({ page }) => {
    const authorise = await standInWeChat(page);
    await page.goto('/');
    // The slash and the question mark would break an address if the code were inserted without
    // encoding.
    await authorise('a/new?account');
    const done = page.getByRole('button', { name: '完 成' });
    // Nothing, a number with only ten digits, and a complete number without an account.
    for (const [typed, message] of [
      ['', '请输入手机号'],
      ['1380000100', '请输入正确的手机号'],
      ['13900000000', '该手机号未注册'],
    ]) {
      await page.locator('app-binding').getByPlaceholder('请输入手机号').fill(typed);
      await done.tap();
      await expect(page.locator('ion-toast').getByText(message, { exact: true })).toBeVisible();
    }
    await page.locator('app-binding').getByPlaceholder('请输入手机号').fill(inspector.phone);
    await done.tap();
    await atHome(page);
    expect(await stored(page)).toMatchObject({ user: 'inspector', signupName: inspector.phone });
    await expect(page.locator('app-binding, app-login')).toHaveCount(0);
  });
});

test('failed logins show a message, and the next attempt succeeds without typing again', async ({ page, backend }) => {
  await page.clock.install();
  await page.goto('/');
  await fillPassword(page);
  // An empty body, a body that is not JSON, and the same with an error status all have to lead to
  // the same message.
  for (const trouble of [{ reply: '' }, { reply: '<html>' }, { status: 502, reply: '<html>' }]) {
    await backend.fail({ path: '/login', times: 1, ...trouble });
    await submit(page).tap();
    await confirm(page, '登录失败');
  }
  // The word boundary keeps the pattern from matching longer names such as loginWeChatCallback.
  await page.route(/\/login\b/, (route) => route.abort(), { times: 1 });
  await submit(page).tap();
  await confirm(page, '登录失败');

  let answer: () => void = () => undefined;
  // Holds the next login request until `answer` is called. The executor runs immediately, so
  // `answer` is already the real resolver when the route uses it.
  const late = new Promise<void>((resolve) => (answer = resolve));
  await page.route(/\/login\b/, (route) => late.then(() => route.continue()), { times: 1 });
  await submit(page).tap();
  await expect(page.getByText('Please wait...')).toBeVisible();
  // After 8 seconds the waiting message is gone, but the request is still open, so the button has
  // to stay disabled. Another 12 seconds make 20, by which time the app has to give up.
  await page.clock.runFor(8000);
  await expect(page.getByText('Please wait...')).toBeHidden();
  await expect(submit(page)).toBeDisabled();
  await page.clock.runFor(12_000);
  await expect(page.getByText('连接错误，请稍后重试')).toBeVisible();
  await confirm(page, '登录失败');
  // Releases the held request only after the app has reported the failure. The late reply must not
  // get in the way of the next attempt.
  answer();
  await expect(submit(page)).toBeEnabled();
  await submit(page).tap();
  await atHome(page);
});

test('a network that is lost right after the start is reported', async ({ page, context }) => {
  // Everything the start needs has to be loaded before the connection is cut, so that only the
  // login fails.
  await page.goto('/', { waitUntil: 'networkidle' });
  await context.setOffline(true);
  await fillPassword(page);
  await submit(page).tap();
  await confirm(page, '登录失败');
});

test('an expired access token is renewed in the background; if that fails, the user has to sign in', async ({
  page,
  backend,
  signIn,
}) => {
  await backend.strict();
  await signIn(page);
  await page.goto('/');
  await atHome(page);
  const { token } = (await stored(page)) as { token?: string };
  await backend.expireTokens();
  // Changing tabs makes the app send requests with the expired token, which is what triggers the
  // renewal.
  await page.getByRole('tab', { name: '我' }).tap();
  await page.getByRole('tab', { name: '首页' }).tap();
  await expect.poll(async () => ((await stored(page)) as { token?: string }).token).not.toBe(token);
  await expect(page.getByText('故障报修')).toBeVisible();
  await expect(page.locator('ion-toast')).toHaveCount(0);

  // Breaks only the renewal. The access token is still valid, so the first reload stays at home,
  // and the user has to sign in only after that token has expired too.
  await page.evaluate(() => localStorage.setItem('refresh_token', 'unknown'));
  await page.reload();
  await atHome(page);
  await backend.expireTokens();
  await page.reload();
  await atDoor(page);
});

test('a forgotten password can be replaced with an SMS code', async ({ page, backend }) => {
  await page.goto('/');
  await fillPassword(page, 'forgotten');
  await page.getByText('忘记密码').tap();
  const form = page.locator('app-modify-password');
  const save = form.getByRole('button', { name: '确定' });
  const expectToast = (message: string) => expect(page.locator('ion-toast').getByText(message, { exact: true })).toBeVisible();
  await save.tap();
  await expectToast('请输入验证码');
  await form.getByPlaceholder('请输入手机号').fill(manager.phone);
  await form.getByText('获取验证码').tap();
  // The countdown may already have moved on by a second when the text is checked.
  await expect(form.getByText(/^(60|59)秒后获取$/)).toBeVisible();
  await expect.poll(() => backend.captcha(manager.phone)).toBeTruthy();
  await form.getByPlaceholder('请输入验证码').fill('000000');
  // The first two passwords are refused as such and the third differs from its repetition. The
  // last pair is fine, so the wrong code is what remains to be reported.
  for (const [password, repeated, message] of [
    ['ABCDEF7', 'ABCDEF7', '请输入正确密码'],
    ['abcdef7', 'abcdef7', '请输入正确密码'],
    ['New pass 7', 'New pass 8', '两次密码不一样'],
    ['New pass 7', 'New pass 7', '验证码不对'],
  ]) {
    await form.getByPlaceholder('请输入密码').fill(password);
    await form.getByPlaceholder('请确认密码').fill(repeated);
    await save.tap();
    await expectToast(message);
  }
  await form.getByPlaceholder('请输入验证码').fill((await backend.captcha(manager.phone))!);
  // The code can't be used again.
  await loseReply(page, 'modifyUserPassword');
  // The password fields still contain the last pair of the loop, so only the code has changed.
  await save.tap();
  await expectToast('修改密码成功');
  await atDoor(page);
  await fillPassword(page, 'New pass 7');
  await submit(page).tap();
  await atHome(page);
});

/*
 * Changes personal settings as a signed-in user: phone number, profile picture, feedback and skin.
 * Most steps go through the screen, while the backend control supplies SMS codes, causes failures
 * and shows what was really saved. Saved values are polled where the screen gives no sign that the
 * request has finished.
 */
import { withCamera } from './support/phone';
import { expect, test } from './support/test';

test.use({ launchOptions: withCamera() });

test('a phone number is changed with an SMS code, and can then be used to sign in', async ({ page, backend, signIn }) => {
  await signIn(page);
  await page.goto('/security');
  await page.getByText('更换手机号').tap();
  const form = page.locator('app-change-phone');
  const toast = (text: string) => expect(page.locator('ion-toast').getByText(text)).toBeVisible();
  const [known] = await backend.records<{ phone: string }>('users', { loginName: 'inspector' });
  // The first number is too short. The second is well-formed but belongs to another account, so
  // only a look at the existing users can refuse it.
  for (const [phone, message] of [
    ['138', '请填写正确的手机号'],
    [known.phone, '此号码已被注册'],
  ]) {
    await form.getByPlaceholder('请输入手机号').fill(phone);
    await form.getByText('下一步').tap();
    await toast(message);
  }
  const phone = '13911112222';
  await form.getByPlaceholder('请输入手机号').fill(phone);
  await form.getByText('下一步').tap();
  await page.locator('ion-alert').getByText('确定').tap();
  await expect(form.getByText(/\d+秒后获取/)).toBeVisible();
  // A wrong code has to leave the form open, because the right one is entered into the same field
  // afterwards.
  await form.getByPlaceholder('请输入验证码').fill('0');
  await form.getByText('确定').tap();
  await toast('验证码不对');
  await form.getByPlaceholder('请输入验证码').fill(await backend.captcha(phone));
  await form.getByText('确定').tap();
  await toast('修改手机号成功');
  await expect(form.getByText('确定')).toBeDisabled();
  await form.getByLabel('返回').tap();
  await expect(form).toHaveCount(0);

  await page.goto('/login');
  await page.getByPlaceholder('请输入手机号或用户名').fill(phone);
  // Only the number has changed, so the old password has to work together with the new number.
  await page.getByPlaceholder('请输入密码').fill('qorvane1');
  await page.getByRole('button', { name: '登 录' }).tap();
  await page.getByRole('tab', { name: '我' }).tap();
  await expect(page.locator('app-user').getByText(phone)).toBeVisible();
});

test('a new profile picture replaces one that was set on another phone in the meantime', async ({ page, backend, signIn }) => {
  await signIn(page);
  await page.goto('/tabs/tab1', { waitUntil: 'networkidle' });
  await page.getByRole('tab', { name: '我' }).tap();
  await page.getByLabel('编辑资料').tap();
  await page.getByLabel('头像').tap();
  await page.locator('ion-action-sheet').getByText('拍照').tap();
  await page.locator('app-camera-view').getByLabel('拍照').tap();
  // A blob or data address means that the picture is so far only a local preview.
  await expect(page.getByLabel('头像').locator('img')).toHaveAttribute('src', /^(blob|data):/);
  // Changes the record between taking the picture and saving it, as another phone would. The
  // address expected at the end contains upload/photo, so neither this value nor the earlier one
  // can pass by accident.
  await backend.change('users', { loginName: 'manager' }, { headPortrait: '/files/other.jpeg' });
  await page.getByText('完成', { exact: true }).tap();
  await expect
    .poll(() => backend.records('users', { loginName: 'manager' }))
    .toMatchObject([{ headPortrait: expect.stringMatching(/upload\/photo/) }]);
});

test('feedback keeps its text until it was sent successfully', async ({ page, backend, signIn }) => {
  await signIn(page);
  await page.goto('/tabs/tab5');
  await page.getByText('问题反馈').tap();
  const form = page.locator('app-feedback');
  const send = form.getByText('问题提交');
  await form.getByLabel('问题或建议').fill('地下二层收不到信号');
  await form.getByLabel('联系电话').fill('02112345678');
  await form.getByLabel('拍照').tap();
  await page.locator('ion-action-sheet').getByText('拍照').tap();
  await page.locator('app-camera-view').getByLabel('拍照').tap();
  await expect(form.getByText('1/4')).toBeVisible();
  // Fails once only, so the second attempt gets past this error without any change to the setup.
  await backend.fail({ path: 'saveFeedback', reply: '{"status":500}', times: 1 });
  await send.tap();
  await expect(page.getByText('提交失败')).toBeVisible();
  // A request that was rejected because of an expired token can safely be repeated.
  await backend.strict();
  await backend.expireTokens();
  // Nothing is typed or photographed again before this tap, so the record below proves that the
  // form kept its content.
  await send.tap();
  await page.getByText('关闭').tap();
  await expect(page.locator('app-user').getByText('问题反馈')).toBeVisible();
  // The array has to match in length too, so a repeated request that stored the feedback twice
  // would fail here.
  expect(await backend.records('feedback')).toMatchObject([
    { content: '地下二层收不到信号', userPhone: '02112345678', imgUrl1: expect.stringContaining('/files/') },
  ]);
});

test('a profile without an id changes nothing, neither on the screen nor in the form', async ({ page, backend, signIn }) => {
  await signIn(page);
  await backend.fail({ path: '/user/getUser', reply: { status: 200, obj: { userName: '' } } });
  // Starts waiting before the navigation, or a quick answer could be missed.
  const isAnswered = page.waitForResponse(/getUser/);
  await page.goto('/tabs/tab5');
  await isAnswered;
  // There is no event for a change that doesn't happen, so the app gets a moment to process the
  // answer.
  await page.waitForTimeout(300);
  await expect(page.getByText('陈志远')).toBeVisible();
  expect(await page.evaluate(() => localStorage.getItem('user'))).toContain('"id":501');
  await page.getByLabel('编辑资料').tap();
  await expect(page.getByPlaceholder('请输入姓名')).toHaveValue('陈志远');
});

test('a skin is applied immediately, and can be reset', async ({ page, backend, signIn }) => {
  await signIn(page);
  await page.goto('/tabs/tab5');
  const header = page.locator('app-user header');
  await page.getByLabel('皮肤').tap();
  await page.getByText('松石绿').tap();
  await page.getByText('使用皮肤').tap();
  // The filter contains both the user and the skin, so the result stays empty until the choice is
  // stored.
  await expect.poll(() => backend.records('users', { loginName: 'manager', themeImgUrl: 'qorv2' })).toHaveLength(1);
  await page.locator('app-theme-detail').getByLabel('返回').tap();
  await page.getByText('当前主题').waitFor();
  await page.locator('app-theme').getByLabel('返回').tap();
  await expect(header).toHaveAttribute('style', /theme\/6\/userbg/);
  await page.getByLabel('皮肤').tap();
  await page.getByText('恢复默认').tap();
  await expect.poll(() => backend.records('users', { loginName: 'manager', themeImgUrl: '' })).toHaveLength(1);
  await expect(page.getByText('当前主题')).toBeHidden();
});

import type { Message } from '../backend/site/messages';
import { answerLeaving } from './support/alert';
import { busyDay } from './support/live';
import { cutNetwork, findNetwork, restoreNetwork } from './support/network';
import { holdTag, standInPhone, standInPush } from './support/phone';
import { shown } from './support/screen';
import { expect, test } from './support/test';

test('a notification opens another project, and going back returns to the draft and its project', async ({
  page,
  backend,
  signIn,
}) => {
  const openNotice = await standInPush(page);
  const messages = await backend.records<Message>('messages', { userId: 501, messageType: 9, projectId: 12 });
  // Only a message with a recordId will do, and its createTime later picks the same message out of
  // the list. If the sample data has none, the destructuring throws here.
  const { createTime } = messages.find(({ recordId }) => recordId)!;
  await signIn(page);
  await page.goto('/failure-report');
  await page.getByLabel('更多').tap();
  await page.locator('app-more').getByText('填报').tap();
  const form = page.locator('app-add-record');
  await form.getByLabel('隔离', { exact: true }).fill('2');
  await form.getByRole('textbox', { name: '情况描述' }).first().fill('三层装修');

  await openNotice();
  await page.locator('app-message-center').getByText('烟感通知').tap();
  await page.locator('app-message-item').getByText(createTime).first().tap();
  await expect(page.locator('app-monitored-events app-event-row').first()).toBeVisible();
  expect(await page.evaluate(() => localStorage.getItem('projectId'))).toBe('12');

  for (const screen of ['app-monitored-events', 'app-message-item', 'app-message-center']) {
    await page.locator(screen).getByLabel('返回').tap();
  }
  await expect(form.getByRole('textbox', { name: '情况描述' }).first()).toHaveValue('三层装修');
  expect(await page.evaluate(() => localStorage.getItem('projectId'))).toBe('11');
  await form.getByLabel('返回').tap();
  await answerLeaving(page, '确定');
  await expect(form).toHaveCount(0);
  await openNotice();
  await expect(page).toHaveURL(/tabs\/tab4/);
});

test('an NFC tag reloads its check point if that is already shown', async ({ page, backend, signIn }) => {
  await standInPhone(page);
  const [{ id, qrNo }] = await backend.records<{ id: number; qrNo: string }>('checkPoints', { projectId: 11 });
  await signIn(page);
  await page.goto('/');
  await page.evaluate(() => localStorage.setItem('isNfcCheck', '1'));
  // The first round opens the check point as 东门. The second renames it to 西门 while it is shown, so
  // the same tag passes only if the app fetches the point again.
  for (const pointName of ['东门', '西门']) {
    await backend.change('checkPoints', { id }, { pointName });
    await holdTag(page, `http://label.example/qrcode/${qrNo}`);
    await expect(page.locator('app-point-info')).toContainText(pointName);
    // The app ignores a tag that is read again within 1.5 seconds.
    await page.waitForTimeout(1600);
  }
});

test('failed requests are repeated when the network is back', async ({ page, context, addresses, signIn }) => {
  await signIn(page);
  await page.goto('/tabs/tab2');
  await expect(page.getByText('常用应用')).toBeVisible();
  // The network goes only after the tab has loaded, so that the failure falls on what the message
  // centre requests.
  await cutNetwork(context, addresses.appUrl);
  await page.getByRole('tab', { name: '消息' }).tap();
  const centre = page.locator('app-message-center');
  await expect(centre.getByRole('button', { name: '连接错误，请稍后重试' })).toBeVisible();
  await expect(centre.getByText('暂无数据')).toBeHidden();
  await restoreNetwork(context);
  // Nothing reloads the page after the network returns, so the items appear only if the app itself
  // recovers.
  await centre.getByText('火警通知').tap();
  await expect(page.locator('app-message-item ion-item').first()).toBeVisible();
});

test('a list of events keeps its event and project while a notification opens another one on top', async ({
  page,
  backend,
  signIn,
}) => {
  const openNotice = await standInPush(page);
  const messages = await backend.records<Message>('messages', { userId: 501, messageType: 9 });
  const [here, there] = [11, 12].map((id) => messages.find(({ recordId, projectId }) => recordId && projectId === id)!);
  // A locator is resolved at each use, so this is the first event of whichever list is shown at
  // that moment: project 11 at first, project 12 after the notification, then project 11 again.
  const row = shown(page, 'app-monitored-events').locator('app-event-row').first();
  const follow = async ({ createTime }: Message) => {
    await page.getByText('烟感通知').filter({ visible: true }).tap();
    await shown(page, 'app-message-item').getByText(createTime).first().tap();
    // innerText does not wait for content, so a row that is still blank must be ruled out first.
    await expect(row).toHaveText(/\S/);
    return row.innerText();
  };
  await signIn(page);
  await page.goto('/tabs/tab4');
  const event = await follow(here);
  await row.tap();
  const form = page.locator('app-event-handling');
  await form.getByRole('textbox').fill('厨房油烟');
  await openNotice();
  expect(await follow(there)).not.toBe(event);
  for (const screen of ['app-monitored-events', 'app-message-item', 'app-message-center']) {
    await shown(page, screen).getByLabel('返回').filter({ visible: true }).tap();
  }
  await expect(form.getByRole('textbox')).toHaveValue('厨房油烟');
  await form.getByLabel('返回').tap();
  await answerLeaving(page, '确定');
  // The text was read with innerText, which can differ from textContent in whitespace and hidden
  // parts, so the comparison has to use it too.
  await expect(row).toHaveText(event, { useInnerText: true });
  expect(await page.evaluate(() => localStorage.getItem('projectId'))).toBe('11');
});

// With an empty third value no request fails, and a new smoke event is what could make the screen
// reload. Otherwise the named request fails first, and the returning network is what could do it.
for (const [screen, address, lost] of [
  ['app-fire-engine', '/fire-engine', ''],
  ['app-monitored-events', '/alarm-event', 'findWaterDeviceEventSummaryReport'],
]) {
  test(`${address} does not reload while a notification has opened another project on top`, async ({ page, backend, signIn }) => {
    await backend.reset(busyDay);
    const openNotice = await standInPush(page);
    const messages = await backend.records<Message>('messages', { userId: 501, messageType: 9, projectId: 12 });
    const { createTime } = messages.find(({ recordId }) => recordId)!;
    const charts = page.locator(screen).first().locator('app-event-charts');
    await signIn(page);
    await page.goto(address, { waitUntil: 'networkidle' });
    const counted = await charts.innerText();
    if (lost) {
      // Only one call fails, so a repeat of the request can succeed and bring back the figures
      // counted before.
      await backend.fail({ path: lost, reply: { status: 500, msg: '系统维护中' }, times: 1 });
      await page.reload();
      await expect(charts).toContainText('系统维护中');
    }
    await page.locator('app-event-row').first().tap();
    const form = page.locator('app-event-handling');
    await form.getByRole('textbox').fill('厨房油烟');
    await openNotice();
    await page.locator('app-message-center').getByText('烟感通知').tap();
    await page.locator('app-message-item').getByText(createTime).first().tap();
    await expect(shown(page, 'app-monitored-events').locator('app-event-row').first()).toBeVisible();
    if (lost) await findNetwork(page);
    else await backend.raise('smoke');
    // Leaves time for a wrong reload to happen while project 12 is current. Without the pause, it
    // could go unnoticed.
    await page.waitForTimeout(1000);
    for (const name of ['app-monitored-events', 'app-message-item', 'app-message-center', 'app-event-handling']) {
      await shown(page, name).getByLabel('返回').filter({ visible: true }).tap();
    }
    await answerLeaving(page, '确定');
    // Waits, because late responses for the other project could still change the charts.
    await page.waitForTimeout(500);
    await expect(charts).toHaveText(counted, { useInnerText: true });
  });
}

test('a draft below another screen is kept when the session expires', async ({ page, backend, signIn }) => {
  const openNotice = await standInPush(page);
  await signIn(page);
  await page.goto('/add-record', { waitUntil: 'networkidle' });
  const description = page.getByRole('textbox', { name: '情况描述' }).first();
  await description.fill('三层装修');
  // The refresh is refused before the tokens expire, so the app cannot renew them quietly and has
  // to ask for the password.
  await backend.fail({ path: '/accessRefresh', reply: { status: 606 } });
  await backend.expireTokens();
  await openNotice();
  await expect(page.getByPlaceholder('请输入密码')).toBeVisible();
  await signIn(page);
  // A full page load drops what the page held in memory, so the text must have been saved before
  // the session ended.
  await page.goto('/add-record');
  await expect(description).toHaveValue('三层装修');
});

test('what must be answered stays above the screens that a tag or a notice opens', async ({ page, backend, signIn }) => {
  const [{ qrNo }] = await backend.records<{ qrNo: string }>('checkPoints', { id: 20079 });
  await standInPhone(page);
  const openNotice = await standInPush(page);
  await signIn(page);
  // Removed after signing in and before the next page load, so that the agreement is shown there.
  await page.evaluate(() => localStorage.removeItem('agree'));
  await page.goto('/offline-list');
  const agree = page.locator('app-agreement').getByText('同意', { exact: true });
  await expect(agree).toBeVisible();
  await openNotice();
  await expect(page).toHaveURL(/tab4/);
  // A tap fails if another element covers its target, so this also proves that the agreement lies
  // above the screen that the notice opened.
  await agree.tap();
  await expect(agree).toBeHidden();

  await expect.poll(() => backend.signOut('manager')).toBe(1);
  const notice = page.locator('ion-alert', { hasText: '您已被登出，请重新登录' });
  await expect(notice).toBeVisible();
  await holdTag(page, `http://label.example/qrcode/${qrNo}`);
  await expect(page.locator('app-point-info')).toContainText(qrNo);
  // The check point has opened by now, so this tap works only if the notice still lies on top of
  // it.
  await notice.getByText('确定').tap();
  await expect(page.getByPlaceholder('请输入密码')).toBeVisible();
});

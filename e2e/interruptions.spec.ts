import type { Page } from '@playwright/test';
import type { Message } from '../backend/site/messages';
import { cutNetwork, restoreNetwork } from './support/network';
import { expect, test } from './support/test';

type PhoneWindow = Window & { openNotice?: () => void };

/** Gives the page a push service. To be called before the app is opened. */
async function standInPush(page: Page) {
  await page.addInitScript(() => {
    const addListener = async (name: string, listener: () => void) => {
      if (name === 'opened') (window as PhoneWindow).openNotice = listener;
      return { remove: () => undefined };
    };
    Object.assign(window, { qorvanePhone: { kind: 'android', push: { addListener } } });
  });
  return () => page.evaluate(() => (window as PhoneWindow).openNotice?.());
}

test('a notice is followed into another project, and the half-written record goes on in its own', async ({
  page,
  backend,
  signIn,
}) => {
  const openNotice = await standInPush(page);
  const messages = await backend.records<Message>('messages', { userId: 501, messageType: 9, projectId: 12 });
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
  await expect(page.locator('app-failure-report')).toBeVisible();
  await openNotice();
  await expect(page).toHaveURL(/tabs\/tab4/);
});

test('what a gap in the network lost comes by itself once it is over', async ({ page, context, addresses, signIn }) => {
  await signIn(page);
  await page.goto('/tabs/tab2');
  await expect(page.getByText('常用应用')).toBeVisible();
  await cutNetwork(context, addresses.appUrl);
  await page.getByRole('tab', { name: '消息' }).tap();
  const centre = page.locator('app-message-center');
  await expect(centre.getByRole('button', { name: '连接错误，请稍后重试' })).toBeVisible();
  await expect(centre.getByText('暂无数据')).toBeHidden();
  await restoreNetwork(context);
  await centre.getByText('火警通知').tap();
  await expect(page.locator('app-message-item ion-item').first()).toBeVisible();
});

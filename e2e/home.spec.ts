/*
 * Checks the home page against the data of the test backend: counts, badge, project menu, stored
 * figures, and the copies of work orders kept on the phone. Expected numbers are mostly read from
 * the backend instead of being written down here. Many tests are about timing, so a reply is held
 * back or delayed while the user switches projects, reloads or taps. Listeners and delays are
 * therefore set up before the action that causes the request.
 */
import type { Page, Route } from '@playwright/test';
import { isCopied, read } from './support/stores';
import { expect, test } from './support/test';

const card = (page: Page, name: string) => page.locator('app-home .card', { hasText: name });

async function switchTo(page: Page, project: string) {
  await page.getByLabel('切换项目').tap();
  await page.locator('ion-menu').getByText(project).tap();
}

test('the home page shows the counts of the backend, and ignores late responses for another project', async ({
  page,
  backend,
}) => {
  // Builds the expected text from the repair orders with status 1 in that project. With four of
  // them, the card must show a 4 between the two labels, with or without spaces around it.
  const waitingIn = async (projectName: string) => {
    const [{ id: projectId }] = await backend.records<{ id: number }>('projects', { projectName });
    const orders = await backend.records('repairOrders', { projectId, workOrderStatus: 1 });
    return new RegExp(`故障报修\\s*${orders.length}\\s*待指派`);
  };
  await page.goto('/');
  await page.getByPlaceholder('请输入手机号或用户名').fill('manager');
  await page.getByPlaceholder('请输入密码').fill('qorvane1');
  await page.getByRole('button', { name: '登 录' }).tap();
  await expect(card(page, '故障报修')).toHaveText(await waitingIn('澜湾国际中心'));
  await expect(page.getByText('物联网解决方案')).toBeVisible();

  // Delays the next response until another project is selected.
  let answer: () => void = () => undefined;
  // Stays pending until `answer` is called, which lets the test decide when the late reply
  // arrives.
  const left = new Promise<void>((resolve) => (answer = resolve));
  const lateReply = async (route: Route) => {
    // Fetches the reply at once, while the first project is still selected, and then holds it.
    // Fetching it later would not give the outdated reply that the test needs.
    const response = await route.fetch();
    await left;
    // The app may have given up the request by now, in which case it can no longer be answered.
    // That must not fail the test.
    await route.fulfill({ response }).catch(() => undefined);
  };
  // Applies to one request, so the figures of the second project are not held back.
  await page.route(/findAppHomeUserProjectData/, lateReply, { times: 1 });
  await page.getByRole('tab', { name: '我' }).tap();
  const asked = page.waitForRequest(/findAppHomeUserProjectData/);
  await page.getByRole('tab', { name: '首页' }).tap();
  await asked;
  await expect(card(page, '故障报修')).toHaveText(await waitingIn('澜湾国际中心'));

  await switchTo(page, '云麓科技园');
  await expect(page.getByRole('heading', { name: '云麓科技园' })).toBeVisible();
  const expected = await waitingIn('云麓科技园');
  await expect(card(page, '故障报修')).toHaveText(expected);
  answer();
  // An unchanged card gives nothing to wait for, so the outdated reply gets a fixed time in which
  // it could do harm.
  await page.waitForTimeout(500);
  await expect(card(page, '故障报修')).toHaveText(expected);
});

test('the badge of the messages is updated with each alarm, and for another project', async ({ page, backend, signIn }) => {
  await signIn(page);
  await page.goto('/');
  const badge = page.locator('ion-tab-button ion-badge');
  const count = async () => {
    const unread = await backend.records('messages', { userId: 501, alarm: true, read: false });
    return `${unread.length}`;
  };
  await expect(badge).toHaveText(await count());
  // The second alarm comes while the first one is being counted.
  for (const pause of [0, 400]) {
    await page.waitForTimeout(pause);
    await backend.raise('smoke');
  }
  // The expected number is read after both alarms. A badge that was updated for the first alarm
  // alone would stay one too low.
  await expect(badge).toHaveText(await count());
  const isCounted = page.waitForRequest(/findByUserUnreadMessageCount/);
  await switchTo(page, '云麓科技园');
  await isCounted;
});

test('switching projects during a request shows no warning about outdated data', async ({ page, backend, signIn }) => {
  await signIn(page);
  // Waits until the page is quiet. Otherwise an earlier request for the figures could use up the
  // single delay set below.
  await page.goto('/', { waitUntil: 'networkidle' });
  // The menu is opened beforehand, so that the project can be switched while the delayed request
  // is still running.
  await page.getByLabel('切换项目').tap();
  await backend.fail({ path: 'findAppHomeUserProjectData', delay: 3000, times: 1 });
  const asked = page.waitForRequest(/findAppHomeUserProjectData/);
  await backend.raise('fire');
  await asked;
  await page.locator('ion-menu').getByText('云麓科技园').tap();
  await expect(page.getByRole('heading', { name: '云麓科技园' })).toBeVisible();
  await page.waitForTimeout(300);
  // Counts once instead of using a repeated check, which would also pass if the warning appeared
  // and then went away.
  expect(await page.getByText('显示的可能不是最新').count()).toBe(0);
});

test('the home page starts with stored figures, marked as old, and hides them while loading fails', async ({
  page,
  backend,
  signIn,
}) => {
  await signIn(page);
  await page.goto('/');
  await expect(card(page, '任务管理')).toBeVisible();
  const isOld = page.getByText('显示的可能不是最新');
  // The delay of 2.5 seconds leaves time to see the stored figures with their mark, before the new
  // ones remove it.
  await page.route(/findAppHomeUserProjectData/, (route) => setTimeout(() => void route.continue(), 2500));
  await page.reload();
  await expect(card(page, '任务管理')).toBeVisible();
  await expect(isOld).toBeVisible();
  await expect(isOld).toBeHidden();
  await page.unroute(/findAppHomeUserProjectData/);
  await page.route(/findAppHomeUserProjectData/, (route) => route.abort());
  await page.reload();
  // The stored figures are visible first and are hidden once the request has failed. The order of
  // these checks follows that sequence.
  await expect(card(page, '任务管理')).toBeVisible();
  const retry = page.getByRole('button', { name: '连接错误，请稍后重试' });
  await expect(retry).toBeVisible();
  await expect(card(page, '任务管理')).toBeHidden();
  await page.unroute(/findAppHomeUserProjectData/);
  // Nothing is tapped here: the figures must come back without the help of the user once requests
  // get through.
  await expect(card(page, '任务管理')).toBeVisible();

  await backend.fail({ path: '/project/', broken: true });
  await page.reload();
  await expect(card(page, '任务管理')).toBeVisible();
  await page.getByLabel('切换项目').tap();
  await expect(page.locator('ion-menu').getByText('澜湾国际中心')).toBeVisible();
});

test('the list of projects shows whether it is loading or has failed', async ({ page, backend }) => {
  const why = '项目服务维护中';
  // The delay leaves time to open the menu and see the spinner. As the error is given once, the
  // second attempt gets the real list.
  await backend.fail({ path: 'findByPassProjectList', reply: { status: 500, msg: why }, delay: 1500, times: 1 });
  await page.goto('/');
  await page.getByPlaceholder('请输入手机号或用户名').fill('manager');
  await page.getByPlaceholder('请输入密码').fill('qorvane1');
  await page.getByRole('button', { name: '登 录' }).tap();
  await page.getByLabel('切换项目').tap();
  const menu = page.locator('ion-menu');
  await expect(menu.locator('app-spinner')).toBeVisible();
  await expect(page.locator('app-home .placeholder').first()).toBeVisible();
  await expect(page.locator('app-home .ion-page').getByText(why)).toBeVisible();
  // A tap on the message in the menu loads the list again. The same text is also on the page
  // behind it, so the search is limited to the menu.
  await menu.getByText(why).tap();
  await menu.getByText('澜湾国际中心').tap();
  await expect(card(page, '故障报修')).toBeVisible();
});

test('opening a screen waits until the permissions are loaded', async ({ page, backend, signIn }) => {
  await signIn(page);
  await page.goto('/');
  await expect(card(page, '火警主机')).toBeVisible();
  // The permissions take a second after the reload, and the card is tapped in that time. The tap
  // must not be lost or refused, but open the screen later.
  await backend.fail({ path: 'findByOrgUserProjectPermission', delay: 1000, times: 1 });
  await page.reload();
  await card(page, '火警主机').tap();
  await expect(page).toHaveURL(/fire-list/);
});

test('pictures and offline copies are loaded even if the figures were requested before the project was known', async ({
  page,
  backend,
  signIn,
}) => {
  await signIn(page);
  // The list of projects comes after 500 ms and the figures after 1500 ms, so the project becomes
  // known while the figures are still on their way. Both requests awaited below must follow
  // nevertheless.
  await backend.fail({ path: 'findByPassProjectList', delay: 500, times: 1 });
  await backend.fail({ path: 'findAppHomeUserProjectData', delay: 1500, times: 1 });
  const asked = [/findBackgroundMap/, /findMyTaskList/].map((address) => page.waitForRequest(address, { timeout: 10_000 }));
  await page.goto('/');
  await Promise.all(asked);
});

test('the home page copies active work orders to the phone, and check points list all their work orders', async ({
  page,
  backend,
  signIn,
}) => {
  const reply = (object: object) => ({ status: 200, object });
  await backend.fail({ path: 'findMyTaskList', reply: reply({ list: [{ id: 7 }, { id: 9 }] }) });
  for (const [id, checkPointName] of [
    [7, '东门'],
    [9, '西门'],
  ] as const) {
    // Both work orders contain the same check point and device under the same ids, with a
    // different name for the point. This shows how the copies are merged.
    const taskCheckPointList = [{ id: 1, checkPointId: 5, qrNo: 'AA1', checkPointName }];
    const deviceList = [{ id: 12, checkPointId: 5, num: 3 }];
    await backend.fail({ path: 'findTaskLocations', reply: reply({ task: { id }, taskCheckPointList, deviceList }), times: 1 });
  }
  await signIn(page);
  await page.goto('/');
  const copied = async (store: string) => (await read(page, 'task', store)).values;
  const stored = () => Promise.all(['tasks', 'checkPoints', 'devices'].map(copied));
  // Expects one row for the shared check point: `taskId` lists both work orders, and the name is
  // the one from work order 9. The device is stored once too, with its `num` of 3 as `deviceCount`
  // and its `id` of 12 as `deviceId`.
  await expect
    .poll(stored)
    .toEqual([
      [{ id: 7 }, { id: 9 }],
      [{ id: 1, checkPointId: 5, qrNo: 'AA1', checkPointName: '西门', taskId: [7, 9] }],
      [{ id: 12, checkPointId: 5, num: 3, deviceCount: 3, deviceId: 12 }],
    ]);
});

test('offline copies of work orders are deleted when they are completed', async ({ page, backend, signIn }) => {
  const executing = { projectId: 11, taskType: 0, typeTask: 1, taskStatus: 1 };
  const tasks = await backend.records<{ id: number; executorIds: number[] }>('tasks', executing);
  // The work order must be assigned to the user who signs in below, or it would not be among the
  // tasks that are copied.
  const { id: taskId } = tasks.find(({ executorIds }) => executorIds.includes(501))!;
  const [{ checkPointId: id }] = await backend.records<{ checkPointId: number }>('taskPoints', { taskId });
  const [{ qrNo }] = await backend.records<{ qrNo: string }>('checkPoints', { id });
  await signIn(page);
  await page.goto('/');
  // Needs more time than the default, because other work orders may be copied before this one.
  await expect.poll(() => isCopied(page, { qrNo }), { timeout: 60_000 }).toBe(true);
  // Uses the same filter as the query above instead of one id. A check point can belong to several
  // work orders, and a copy that another active one still needs would stay.
  await backend.change('tasks', executing, { taskStatus: 3 });
  await page.reload();
  await expect.poll(() => isCopied(page, { qrNo })).toBe(false);
});

/*
 * Plays through the message center: reading, muting, deleting and filtering messages, opening what
 * they refer to, and returning to them through a notification. A last test adds a carousel picture
 * to a project. The tests act on the page and compare what it shows with the records of the
 * backend, which they also use to raise alarms, change messages or make requests fail. Such
 * preparations have to come before the step that depends on them, as do routes, init scripts and
 * waiting for events.
 */
import type { Page } from '@playwright/test';
import type { Message } from '../backend/site/messages';
import type { Task } from '../backend/site/tasks';
import { findNetwork } from './support/network';
import { standInPush } from './support/phone';
import { shown } from './support/screen';
import { expect, test } from './support/test';

/**
 * The text is matched as a substring and the locator is resolved at each use, so it still works
 * after a reload. The kind has to occur in one row only, since Playwright refuses to tap when
 * several elements match.
 */
const row = (page: Page, kind: string) => page.locator('app-message-center .ui-swipe', { hasText: kind });

/** Taps a button behind a row. Playwright scrolls to it, as a swipe does. */
const swipe = (page: Page, kind: string, button: string) => row(page, kind).getByText(button).tap();

test('messages stay read, muted and deleted', async ({ page, signIn }) => {
  await signIn(page);
  await page.goto('/tabs/tab4');
  // The badge has to be seen first, otherwise its absence later would prove nothing.
  await expect(row(page, '水压通知').locator('.count')).toBeVisible();

  await row(page, '水压通知').tap();
  await expect(page.locator('app-message-item ion-item').first()).toBeVisible();
  await page.locator('app-message-item').getByLabel('返回').tap();
  // Waiting for the badge of another kind shows that the list is drawn. The next check would also
  // pass on an empty page.
  await expect(row(page, '智能水浸').locator('.count')).toBeVisible();
  await expect(row(page, '水压通知').locator('.count')).toHaveCount(0);

  await swipe(page, '火警通知', '关闭通知');
  await expect(row(page, '火警通知').getByAltText('通知已关闭')).toBeVisible();
  await swipe(page, '智能水浸', '删除');
  await expect(row(page, '智能水浸')).toHaveCount(0);

  // Reloading drops what the page holds in memory, so the states checked below must have been
  // stored.
  await page.reload();
  await expect(row(page, '火警通知').getByAltText('通知已关闭')).toBeVisible();
  await expect(row(page, '水压通知').locator('.count')).toHaveCount(0);
  await expect(row(page, '智能水浸')).toHaveCount(0);
});

test('deleting the messages of a kind keeps an alarm that the list does not show yet', async ({ page, backend, signIn }) => {
  await signIn(page);
  await page.goto('/tabs/tab4');
  const unread = row(page, '烟感通知').locator('.count');
  const count = Number(await unread.textContent());
  // The page still shows the old count when the deletion is requested. With 3 messages shown and a
  // fourth raised, the deletion has to be refused and the badge has to become 4.
  await backend.raise('smoke');
  await swipe(page, '烟感通知', '删除');
  await expect(page.getByText('有新消息，请查看后再删除')).toBeVisible();
  await expect(unread).toHaveText(`${count + 1}`);
  await expect(row(page, '烟感通知').getByText('删除')).not.toBeInViewport();

  // The next alarm arrives after the deletion, whose response gets lost.
  await page.route(/deleteMessage/, async (route) => {
    // Fetching passes the request on to the backend, so the deletion takes effect there. Only the
    // response is withheld from the page by the abort at the end, when the new alarm already
    // exists.
    await route.fetch();
    await backend.setClock('2026-06-17 10:05');
    await backend.raise('smoke');
    await route.abort();
  });
  await swipe(page, '烟感通知', '删除');
  await expect(page.getByText('删除成功！')).toBeVisible();
  // Only the alarm raised after the deletion is left: the older messages are gone, and the app's
  // handling of the lost response hasn't deleted the new one.
  await expect(unread).toHaveText('1');
});

test('filters are shown, and deleting what they hide needs confirmation', async ({ page, backend, signIn }) => {
  // A function, because the records have to be read anew before and after each answer.
  const stored = () => backend.records('messages', { userId: 501, messageType: 9 });
  await signIn(page);
  await page.goto('/tabs/tab4');
  const centre = page.locator('app-message-center');
  await centre.getByText('消息记录').tap();
  await centre.getByLabel('筛选', { exact: true }).tap();
  await centre.getByRole('button', { name: '等级一' }).tap();
  await centre.getByText('确定').tap();
  const chip = centre.getByLabel('清除筛选');
  await expect(chip).toHaveText('等级一');
  const { length } = await stored();
  // The first round cancels and the second confirms. The check at the start of the second round
  // therefore proves that cancelling deleted nothing.
  for (const answer of ['取消', '确定']) {
    expect(await stored()).toHaveLength(length);
    await swipe(page, '烟感通知', '删除');
    await expect(page.getByText('筛选条件以外的同类消息也会被删除')).toBeVisible();
    await page.locator('ion-alert').getByRole('button', { name: answer }).tap();
  }
  await expect(page.getByText('删除成功！')).toBeVisible();
  // The list is empty although a filter was active, so messages that it kept out of sight are
  // deleted as well.
  expect(await stored()).toEqual([]);
  await chip.tap();
  await expect(chip).toHaveCount(0);
  await expect(row(page, '工作通知')).toBeVisible();
});

test('the filters open after a tap even if the browser was not idle yet', async ({ page, signIn }) => {
  await signIn(page);
  await page.addInitScript(() => {
    // Idle work is put off by two seconds, which leaves time to tap before it has run. The
    // replacement has to be installed before the page is opened.
    window.requestIdleCallback = (callback) => Number(setTimeout(callback, 2000));
  });
  await page.goto('/tabs/tab4');
  await page.getByLabel('筛选').tap();
  // Proves that the tap came before the menu existed. Without this check the test could pass
  // without covering the early tap.
  await expect(page.locator('ion-menu')).toHaveCount(0);
  await expect(page.locator('ion-menu').getByText('功能类型')).toBeInViewport();
});

test('a tapped notification loads the message center again, whatever is shown', async ({ page, backend, signIn }) => {
  // Set up before signing in; the returned function is what the steps below run to open the
  // notification.
  const openNotice = await standInPush(page);
  const centre = shown(page, 'app-message-center');
  const smoke = centre.locator('.ui-swipe', { hasText: '烟感通知' });
  const filters = centre.getByLabel('筛选', { exact: true });
  /** Adds a message, and expects to see it after the given action. */
  const expectNewest = async (act: () => Promise<unknown>, name: string) => {
    // The message is raised before the unread ones are counted and the action runs last, so a page
    // that doesn't load again shows a number that is too low.
    await backend.raise('smoke');
    const unread = await backend.records('messages', { userId: 501, messageType: 9, alarm: true, read: false });
    await act();
    await expect(smoke.locator('.count'), name).toHaveText(`${unread.length}`);
  };
  const goTo = (address: string) => () => page.goto(address);
  // The order matters, since each place starts from the state that the previous one left. 'the
  // messages' stays on the page reached from home, and 'the messages above that form' needs the
  // form opened just before it. Object.entries keeps the order of these keys.
  const places: Record<string, () => Promise<unknown>> = {
    home: goTo('/'),
    'the messages': () => Promise.resolve(),
    'filtered messages, with the filters open': async () => {
      await centre.getByText('消息记录').tap();
      await filters.tap();
      await centre.getByRole('button', { name: '火警主机' }).tap();
      await centre.getByText('确定').tap();
      // The filter hides the smoke messages, so their count can only appear later if opening the
      // notification removes the filter.
      await expect(smoke).toHaveCount(0);
      await filters.tap();
      // The UI kit ignores a request to close a menu that is still opening.
      await expect
        .poll(() =>
          centre.locator('ion-menu').evaluate((menu) => (menu as HTMLElement & { isOpen(): Promise<boolean> }).isOpen()),
        )
        .toBe(true);
    },
    // Waits until the backend has marked the messages as read.
    'messages of one kind': () => Promise.all([page.waitForResponse(/updateMessageStatus/), smoke.tap()]),
    'another tab': () => page.getByRole('tab', { name: '我' }).tap(),
    'a live screen': goTo('/fire-list'),
    'a half-written form': async () => {
      // The first call only creates the function that navigates, the second one runs it.
      await goTo('/add-record')();
      await page.getByRole('textbox', { name: '情况描述' }).first().fill('三层装修');
    },
    'the messages above that form': () => Promise.resolve(),
  };
  await signIn(page);
  for (const [place, go] of Object.entries(places)) {
    await go();
    await expectNewest(openNotice, place);
    await expect(centre.getByRole('tab', { name: '告警消息' }), place).toHaveAttribute('aria-selected', 'true');
    await expect(centre.locator('ion-menu.show-menu'), place).toHaveCount(0);
  }
  // Only the event is sent and the page stays visible throughout, which looks to its listeners
  // like a return to the foreground.
  await expectNewest(() => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange'))), 'woken up');
  await expectNewest(() => findNetwork(page), 'in another network');
});

test('a message opens its work order or its events only', async ({ page, signIn, backend }) => {
  await signIn(page);
  const open = async (kind: number) => {
    await page.goto(`/message-item?msgType=${kind}&alarmMsg=2`);
    await page.locator('app-message-item ion-item').first().tap();
  };
  const [manager] = await backend.records<{ id: number }>('users', { loginName: 'manager' });
  const tasks = await backend.records<Task>('tasks', { typeTask: 1, taskType: 2, taskStatus: 1 });
  const upkeep = tasks.find(({ executorIds }) => executorIds.includes(manager.id))!;
  // All messages of this type are pointed at the same task, so it doesn't matter which of them is
  // listed first.
  await backend.change('messages', { messageType: 2 }, { recordId: upkeep.id, projectId: upkeep.projectId, eventType: 1 });
  await open(2);
  await expect(page.getByRole('heading', { name: upkeep.taskName })).toBeVisible();

  const alarms = await backend.records<Message>('messages', { messageType: -3 });
  // Skips messages whose record id is 0 or absent, as they lead to no event.
  const { recordId, projectId } = alarms.find((alarm) => alarm.recordId)!;
  await backend.change('messages', { messageType: -3 }, { recordId, projectId });
  await open(-3);
  const events = page.locator('app-monitored-events');
  await expect(events.locator('app-event-row')).toHaveCount(1);
  await expect(events.getByText('事件总数')).toHaveCount(0);
  // This id belongs to no event that the page can find, so a notice has to appear in place of a
  // row.
  await backend.change('messages', { messageType: -3 }, { recordId: 1 });
  await open(-3);
  await expect(events.getByText('未找到相关告警事件')).toBeVisible();

  // A message without an event opens the list of offline events.
  await backend.raise('fire');
  // Changed after the alarm was raised, so that a message added by the alarm is included. The
  // alarm also makes sure that there is a fire event for the offline filter to hide.
  await backend.change('messages', { messageType: -1 }, { recordId: 0, projectId: 11 });
  await open(-1);
  const fires = page.locator('app-fire-engine');
  await expect(fires.getByLabel('清除筛选')).toHaveText('离线');
  await expect(fires.locator('app-event-row', { hasText: '火警' })).toHaveCount(0);
  await fires.getByLabel('清除筛选').tap();
  await expect(fires.locator('app-event-row', { hasText: '火警' }).first()).toBeVisible();
  await expect(fires.getByLabel('清除筛选')).toHaveCount(0);
});

test('a notification that is tapped above an event of another project leads back to the own project', async ({
  page,
  signIn,
  backend,
}) => {
  const openNotice = await standInPush(page);
  await signIn(page);
  // The event belongs to project 12, while the user works in project 11, so opening its message
  // has to switch the stored project.
  const [{ id }] = await backend.records<{ id: number }>('sensorEvents', { family: 'fire', projectId: 12 });
  await backend.change('messages', { messageType: -1 }, { recordId: id, projectId: 12 });
  const project = () => page.evaluate(() => localStorage.getItem('projectId'));
  await page.goto('/tabs/tab4');
  await page.locator('.category', { hasText: '火警' }).first().tap();
  await page.locator('app-message-item ion-item').first().tap();
  await expect(page.locator('app-fire-engine app-event-row')).toHaveCount(1);
  expect(await project()).toBe('12');
  await openNotice();
  await expect(page).toHaveURL(/tab4/);
  // Polled because the address may change before the project is switched back.
  await expect.poll(project).toBe('11');
});

test('a message that can not be opened says why, and does not switch the project', async ({ page, signIn, backend }) => {
  await signIn(page);
  // The empty filter matches every message. Project 12 isn't the current one, so a switch made too
  // early would show in the stored id.
  await backend.change('messages', {}, { projectId: 12, recordId: 1, eventType: 1 });
  // Covers a refusal with a reason, which is shown as it is, and replies that report success but
  // contain no data. In the last case the request for the project isn't the one that fails, so the
  // project must not be switched before the task is found either.
  for (const [kind, path, reply, why] of [
    [9, 'project/findById', { status: 500, msg: '您已不是该项目的成员' }, '您已不是该项目的成员'],
    [9, 'project/findById', { status: 200 }, '未找到消息所属的项目'],
    [2, 'task/findMyTaskList', { status: 200 }, '获取工单信息失败'],
  ] as const) {
    // Limited to one request, so the failure doesn't carry over into the next round.
    await backend.fail({ path, reply, times: 1 });
    await page.goto(`/message-item?msgType=${kind}&alarmMsg=2`);
    await page.locator('app-message-item ion-item').first().tap();
    await expect(page.getByText(why)).toBeVisible();
    await expect(page).toHaveURL(/message-item/);
    expect(await page.evaluate(() => localStorage.getItem('projectId'))).toBe('11');
  }
});

test('a carousel picture can be added to a project', async ({ page, signIn, backend }) => {
  await signIn(page);
  await page.goto('/setup-list');
  await page.getByText('轮播图设置').tap();
  await expect(page.getByLabel('查看图片')).toHaveCount(3);
  // Waiting starts before the tap, because the event may fire at once.
  const chooser = page.waitForEvent('filechooser');
  await page.getByLabel('添加图片').first().tap();
  await (await chooser).setFiles('src/assets/img/plan/map1.webp');
  await expect(page.getByLabel('查看图片')).toHaveCount(4);
  await page.getByText('保存', { exact: true }).tap();
  await expect(page.getByText('保存成功')).toBeVisible();
  const [map] = await backend.records<{ img3: string; img4: string; img5: string }>('backgroundMaps');
  // The third slot keeps its picture, the fourth holds the address of the uploaded one, and the
  // fifth is still free.
  expect(map.img3).toContain('control');
  expect(map.img4).toMatch(/^http/);
  expect(map.img5).toBe('');
});

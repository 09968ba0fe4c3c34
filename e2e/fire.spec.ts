/*
 * Checks in a browser that new events reach the screens of the app and can be handled there, and
 * that cameras can be bound, renamed and unbound. Events are raised through the test backend, and
 * most tests read a value first, cause a change and then wait for the value to differ. The last
 * part builds its tests from two tables, one of screens and one of conditions: it opens the
 * screens side by side, raises a fire and a smoke event, and allows them ten seconds in total.
 */
import type { Locator, Page } from '@playwright/test';
import { fillIn } from './support/handling';
import { busyDay, openLiveFires } from './support/live';
import { loseAnswer } from './support/network';
import { standInPush } from './support/phone';
import { expect, test } from './support/test';

// Each test starts from the same data, so events and cameras left by an earlier one cannot shift
// its counts.
test.beforeEach(({ backend }) => backend.reset(busyDay));

test('a fire appears on the live screen within a second, and is handled from its message', async ({ page, backend, signIn }) => {
  await signIn(page);
  await openLiveFires(page);
  const live = page.locator('app-fire-list');
  const sum = live.locator('app-progress-round strong').first();
  await expect(sum).toHaveText(/\d/);
  // Read only after a digit has appeared, as an empty text would turn into 0.
  const before = Number(await sum.textContent());

  let loads = 0;
  // Counts the requests for the list: a matching address adds 1, any other adds 0. Listening
  // starts before the fire is raised, so no reload is missed.
  page.on('request', (request) => (loads += Number(request.url().includes('findFireAlarmListApp'))));
  const fire = await backend.raise('fire');
  await expect(live.locator('app-event-row', { hasText: fire.createTime }).first()).toContainText('火警事件', { timeout: 1000 });
  // Four detectors and a call point report the fire.
  await expect(sum).toHaveText(`${before + 5}`);
  // Five reports arrive, yet the list may be loaded at most twice, so the screen must not reload
  // for each report.
  expect(loads).toBeLessThanOrEqual(2);

  await page.goto('/tabs/tab4');
  await page.locator('app-message-center .ui-swipe', { hasText: '火警通知' }).tap();
  await page.locator('app-message-item ion-item', { hasText: fire.place }).first().tap();
  const history = page.locator('app-fire-engine');
  await expect(history.locator('app-event-row')).toHaveCount(1);
  await expect(history.locator('app-event-row')).toContainText('未处理');
  await history.locator('app-event-row').tap();
  await fillIn(page, '误报', '现场确认无火情');
  await page.getByRole('button', { name: '确定' }).tap();
  await expect(page.getByText('提交成功')).toBeVisible();
  await expect(history.locator('app-event-row')).toContainText('已处理');
});

test('the table of hosts shows a spinner until they are loaded', async ({ page, backend, signIn }) => {
  await signIn(page);
  // Both delays are set after signing in and before the page opens, so that the first load already
  // meets them.
  await backend.fail({ path: 'findFireAlarmDeviceInfoApp', delay: 3000 });
  await backend.fail({ path: 'findFireAlarmRealTimeMonitorApp', delay: 3000 });
  await page.goto('/fire-list');
  await expect(page.locator('app-device-summary app-spinner')).toBeVisible();
  await page.getByText('更多主机信息').tap();
  const table = page.locator('app-typ-popver');
  await expect(table.locator('app-spinner')).toBeVisible();
  await expect(table.locator('.status').first()).toBeVisible();
  await expect(page.locator('app-device-summary app-spinner')).toHaveCount(0);
});

test('the chart of camera events shows a spinner until it is loaded', async ({ page, backend, signIn }) => {
  await signIn(page);
  // Provides an event for the lists and the camera whose detail page is opened below.
  const { sensorId } = await backend.raise('eye');
  // Has no limit on its use, so it slows the chart on both pages of the loop.
  await backend.fail({ path: 'findFireEyeEventSummary', delay: 3000 });
  for (const [address, chart] of [
    ['/fireeye-event', 'app-event-charts'],
    [`/fireeye-device-detail?id=${sensorId}`, 'section:has-text("设备运行异常概览")'],
  ]) {
    await page.goto(address);
    // The events must show while the chart is still waiting, so a slow summary does not hold up
    // the list.
    await page.locator('app-event-row').first().waitFor();
    await expect(page.locator(`${chart} app-spinner`)).toBeVisible();
    await expect(page.locator(`${chart} canvas`)).toBeVisible();
  }
});

test('a camera is bound to a check point, given another name, and unbound', async ({ page, signIn, backend }) => {
  await signIn(page);
  await page.goto('/eye-list');
  const list = page.locator('app-eye-list');
  const total = list.locator('.ui-counters strong').first();
  await expect(total).toHaveText(/[1-9]/);
  const before = Number(await total.textContent());

  await list.getByLabel('更多').tap();
  await page.getByRole('button', { name: '绑定', exact: true }).tap();
  const form = page.locator('app-fireeye-device-add');
  await form.getByRole('textbox', { name: '摄像机名称' }).fill('西门摄像机');
  await form.getByText('完成').tap();
  // The button tapped next bears the same words, so last() picks the later match.
  await expect(page.getByText('请选择巡查点ID').last()).toBeVisible();
  await form.getByRole('button', { name: '请选择巡查点ID' }).tap();
  await page.locator('app-select-page').getByRole('radio').first().tap();
  await expect(form.getByText('请选择楼层')).toHaveCount(0);
  await form.getByRole('spinbutton', { name: '通道号' }).fill('7');
  await form.getByRole('textbox', { name: '摄像机监控范围' }).fill('西门岗亭');
  // Only the response gets lost, so the app finds the bound camera instead of binding it again.
  await page.route(/saveFireEyeDevice/, loseAnswer, { times: 1 });
  await form.getByText('完成').tap();
  // The count must rise by exactly one; a second binding after the lost answer would make it two.
  await expect(total).toHaveText(`${before + 1}`);
  const cameras = await backend.records<{ settings: object }>('sensors', { family: 'eye', bound: true });
  // The new camera is expected at the end of the records. The channel typed as text must be stored
  // as the number 7.
  expect(cameras.at(-1)?.settings).toEqual({ videoName: '西门摄像机', channelNo: 7, videoLocation: '西门岗亭' });

  await list.getByRole('searchbox').fill('西门');
  await expect(list.locator('app-eye-card')).toHaveCount(1);
  await list.locator('app-eye-card').tap();
  await page.getByText('编辑').tap();
  const name = page.locator('app-fireeye-device-edit').getByRole('textbox', { name: '摄像机名称' });
  await expect(name).toHaveValue('西门摄像机');
  await name.fill('西门2号摄像机');
  await page.locator('app-fireeye-device-edit').getByText('完成').tap();
  const detail = page.locator('app-fireeye-device-detail');
  await expect(detail.getByText('西门2号摄像机')).toBeVisible();
  await detail.getByLabel('返回').tap();

  await list.getByLabel('更多').tap();
  await page.getByRole('button', { name: '解绑', exact: true }).tap();
  const unbinding = page.locator('app-fireeye-device-relieve');
  // Finds the camera by its new name, which shows that the renaming has reached this list as well.
  await unbinding.getByRole('searchbox').fill('西门2');
  await expect(unbinding.locator('app-eye-card')).toHaveCount(1);
  await unbinding.locator('app-eye-card').tap();
  // The button on the page has a space between its characters and the one in the alert has none,
  // so each needs its own text.
  await unbinding.getByText('确 定').tap();
  await page.locator('ion-alert').getByText('确定', { exact: true }).tap();
  await expect(total).toHaveText(`${before}`);
});

/**
 * Describes one screen for the tests below. Without act, the screen has to show the news with no
 * help from the user.
 */
interface Watched {
  url: string;
  /** The element that changes with each new event. */
  news: (page: Page) => Locator;
  /** What the user does to see new events. */
  act?: (page: Page, openNotice: () => Promise<void>) => Promise<unknown>;
}

/**
 * Sends the event a browser fires when a page returns to the foreground, without really hiding the
 * page.
 */
const wakeUp = (page: Page) => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
const newest = (page: Page) => page.locator('app-event-row').first();

/**
 * Some entries follow fires and others smoke, which is why the tests raise one of each.
 */
const watched: Watched[] = [
  { url: '/', news: (page) => page.locator('app-home .card', { hasText: '火警主机' }).locator('strong').first() },
  {
    url: '/tabs/tab4',
    news: (page) => page.locator('app-message-center .ui-swipe', { hasText: '烟感通知' }).locator('time'),
    act: (_page, openNotice) => openNotice(),
  },
  { url: '/fire-list', news: newest },
  // The user has scrolled down.
  { url: '/fire-engine', news: newest, act: (page) => page.getByRole('button', { name: '条新事件' }).tap() },
  { url: '/smoke-list', news: (page) => page.locator('.ui-counters strong').nth(1), act: wakeUp },
  { url: '/smoke-event', news: newest, act: wakeUp },
];

// The names complete the test titles. An entry without delay or later skips the matching step.
// Three minutes take the backend from 23:58 to 00:01, past midnight.
for (const { name, delay, later } of [
  { name: 'on a fast network' },
  { name: 'with responses that take 4 s', delay: 4000 },
  { name: 'after midnight', later: 3 * 60_000 },
]) {
  test(`every screen shows a fire within ten seconds ${name}`, async ({ page, browser, context, backend, signIn }) => {
    await backend.reset('2026-06-30 23:58');
    // Gives the screens something to show beforehand, since each must contain a digit before its
    // old text is read.
    for (const kind of ['fire', 'fire', 'fire', 'smoke'] as const) await backend.raise(kind);
    await signIn(page);
    // Saved after signing in, so the new contexts start signed in.
    const storageState = await context.storageState();
    // Separate browser contexts, because the pages of one share its few connections.
    const open = async ({ url, news, act }: Watched) => {
      const screen = await (await browser.newContext({ storageState })).newPage();
      const openNotice = await standInPush(screen);
      // The clock has to be replaced before the page loads, so that its own timers and dates
      // follow the later jump.
      await screen.clock.install();
      await screen.goto(url);
      await expect(news(screen)).toHaveText(/\d/);
      // Index 10 is the eleventh row, far enough down for the newest event to leave the view.
      if (url === '/fire-engine') await screen.locator('app-event-row').nth(10).scrollIntoViewIfNeeded();
      const before = (await news(screen).textContent())!;
      const expectNews = async () => {
        // Comes before the checks because some screens show the news only after it. The address
        // passed to expect names the screen that failed.
        await act?.(screen, openNotice);
        await expect(news(screen), url).not.toHaveText(before);
        await expect(news(screen), url).toBeInViewport();
      };
      return { screen, expectNews };
    };
    const screens = await Promise.all(watched.map(open));

    if (later) {
      await backend.setClock('2026-07-01 00:01');
      await Promise.all(screens.map(({ screen }) => screen.clock.setSystemTime(Date.now() + later)));
    }
    // Set once the screens are open, so it slows the news and not their first load. At 4 s each,
    // two responses in a row fit into the ten seconds, but three do not.
    if (delay) await backend.fail({ path: '/', delay });
    await backend.raise('fire');
    await backend.raise('smoke');
    const begin = Date.now();
    // The screens are checked at the same time, so the limit applies to the slowest one and not to
    // the sum.
    await Promise.all(screens.map(({ expectNews }) => expectNews()));
    expect(Date.now() - begin).toBeLessThan(10_000);
    await Promise.all(screens.map(({ screen }) => screen.context().close()));
  });
}

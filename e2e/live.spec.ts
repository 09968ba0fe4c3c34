import type { Page } from '@playwright/test';
import type { RaisedEvent } from '../backend/site/monitoring/raised-events';
import { fillIn, handlingForm } from './support/handling';
import { busyDay, openLiveFires } from './support/live';
import { expect, test } from './support/test';

test.beforeEach(({ backend }) => backend.reset(busyDay));

const rows = (page: Page) => page.locator('app-fire-list app-event-row');
const rowOf = (page: Page, { createTime, place }: RaisedEvent) =>
  rows(page).filter({ hasText: createTime }).filter({ hasText: place });
const behind = (page: Page) => page.getByText('显示的可能不是最新');

type WatchingWindow = Window & { notices: number[]; shown: Map<Element, number>; doubles: Set<string> };

/** Opens the live screen, and records when update notifications and new rows arrive, and rows that are shown twice. */
async function watch(page: Page) {
  await page.addInitScript(() => {
    const watching = window as unknown as WatchingWindow;
    watching.notices = [];
    watching.shown = new Map();
    watching.doubles = new Set();
    const look = () => {
      const texts = new Set<string>();
      for (const row of document.querySelectorAll('app-fire-list app-event-row')) {
        if (!watching.shown.has(row)) watching.shown.set(row, performance.now());
        if (texts.has(row.textContent)) watching.doubles.add(row.textContent);
        texts.add(row.textContent);
      }
    };
    new MutationObserver(look).observe(document, { childList: true, subtree: true });
    window.WebSocket = class extends WebSocket {
      constructor(address: string | URL) {
        super(address);
        this.addEventListener('message', ({ data }) => data === '200' && watching.notices.push(performance.now()));
      }
    };
  });
  // Waits for the last request that the app sends at its start, because it would delay the events on a slow network.
  const isStarted = page.waitForResponse(/findVersionList/);
  await openLiveFires(page);
  await isStarted;
  await page.evaluate(() => {
    const { shown } = window as unknown as WatchingWindow;
    for (const row of shown.keys()) shown.set(row, -Infinity);
  });
}

/**
 * Time from each update notification until its event was shown, in ms. Waits until there were `count` notifications.
 */
async function waits(page: Page, count: number) {
  await page.waitForFunction((expected) => (window as unknown as WatchingWindow).notices.length === expected, count);
  const seen = () =>
    page.evaluate(() => {
      const { notices, shown } = window as unknown as WatchingWindow;
      const newest = Array.from(document.querySelectorAll('app-fire-list app-event-row')).slice(0, notices.length);
      return newest.reverse().map((row, index) => shown.get(row)! - notices[index]);
    });
  // If the last event is not there yet, an older row with the time -Infinity is in its place.
  await expect.poll(async () => Math.min(...(await seen()))).toBeGreaterThan(-Infinity);
  return seen();
}

test('on a slow network, events of a fire appear within ten seconds, without gaps or duplicates', async ({
  page,
  backend,
  signIn,
}) => {
  const { createTime: begin } = await backend.raise('fire');
  for (const minute of [1, 2, 3, 4]) {
    await backend.setClock(`${busyDay.slice(0, -1)}${minute}`);
    await backend.raise('fire');
  }
  await signIn(page);
  await watch(page);
  // Later pages arrive at the backend later, when newer events have already moved their rows.
  await page.route(/findFireAlarmListApp/, (route) => {
    const isFirst = decodeURIComponent(route.request().postData() ?? '').includes('"pageIndex":1,');
    setTimeout(() => void route.continue().catch(() => undefined), isFirst ? 0 : 700);
  });
  await backend.raise('fire', 12, 3000);
  const slowest = waits(page, 20).then((all) => Math.max(...all));

  // Meanwhile, the user scrolls to events from before the fire.
  await expect(async () => {
    await rows(page).last().scrollIntoViewIfNeeded();
    const times = await rows(page).evaluateAll((all) =>
      all.map(({ textContent }) => /[\d-]+\s[\d:]+/.exec(textContent)![0].replace(/\s/, ' ')),
    );
    const events = await backend.records<RaisedEvent>('sensorEvents', { family: 'fire', recoverStatus: 0 });
    const fire = events.map(({ createTime }) => createTime).filter((time) => time >= begin);
    expect(times.filter((time) => time >= begin)).toEqual(fire.reverse());
    expect(times.length).toBeGreaterThan(fire.length);
  }).toPass();
  expect(await slowest).toBeLessThan(10_000);
  expect(await page.evaluate(() => [...(window as unknown as WatchingWindow).doubles])).toEqual([]);
});

test('on a slow phone, events of a fire appear within a second', async ({ page, backend, signIn }) => {
  await signIn(page);
  await watch(page);
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  await backend.raise('fire', 6, 100);
  expect(Math.max(...(await waits(page, 10)))).toBeLessThan(1000);
});

test('new events do not move the visible rows, and their number is shown', async ({ page, backend, signIn }) => {
  for (let count = 0; count < 5; count++) await backend.raise('fire');
  await signIn(page);
  await watch(page);
  const read = await rows(page).nth(8).elementHandle();
  // Position of the row after the next paint. Only then has the browser restored the scroll position.
  const place = () =>
    read!.evaluate(
      (row) =>
        new Promise<number>((resolve) => {
          const painted = new IntersectionObserver(([{ boundingClientRect }]) => {
            painted.disconnect();
            resolve(boundingClientRect.y);
          });
          painted.observe(row as Element);
        }),
    );
  // With slow responses, the list reloads continuously.
  await backend.fail({ path: 'findFireAlarmListApp', delay: 500 });
  // Also tests browsers without scroll anchoring.
  for (const [index, style] of ['', 'overflow-anchor: none !important; content-visibility: visible !important'].entries()) {
    await page.addStyleTag({ content: `* { ${style} }` });
    await read!.scrollIntoViewIfNeeded();
    const before = await place();
    for (let fires = 0; fires < 5; fires++) await backend.raise('fire');
    await waits(page, 25 * (index + 1));
    expect(Math.abs((await place()) - before)).toBeLessThan(3);
  }
  await page.getByRole('button', { name: '50条新事件' }).tap();
  await expect(rows(page).first()).toBeInViewport();
  await expect(page.getByText('条新事件')).toHaveCount(0);
});

test('a tap opens the intended event although new events move the rows', async ({ page, backend, signIn }) => {
  await signIn(page);
  await watch(page);
  const { x, y } = (await rows(page).nth(1).boundingBox())!;
  const texts = () => rows(page).allTextContents();
  const before = await texts();
  const touch = await page.context().newCDPSession(page);
  // Starts a second touch before the app has processed the end of the first one.
  for (const type of ['touchStart', 'touchCancel', 'touchStart'] as const) {
    await touch.send('Input.dispatchTouchEvent', { type, touchPoints: type === 'touchStart' ? [{ x, y }] : [] });
  }
  await backend.raise('fire');
  await page.waitForTimeout(1000);
  expect(await texts()).toEqual(before);
  await touch.send('Input.dispatchTouchEvent', { type: 'touchCancel', touchPoints: [] });
  await expect.poll(texts).not.toEqual(before);

  const events = await backend.records<{ id: number }>('sensorEvents', { family: 'fire', recoverStatus: 0, projectId: 11 });
  // With a constant clock, the tap always counts as immediate, even on a slow machine.
  await page.evaluate(() => (performance.now = () => Infinity));
  const [first] = await texts();
  await backend.raise('fire');
  await expect(rows(page).first()).not.toHaveText(first);
  // An event of another kind reloads the list, but doesn't move it.
  const readAgain = page.waitForResponse(/findFireAlarmListApp/);
  await backend.raise('smoke');
  await readAgain;
  await page.touchscreen.tap(x, y);
  await expect(page).toHaveURL(new RegExp(`id=${events.at(-2)!.id}\\b`));
});

test('while events are being selected, new ones do not move the rows', async ({ page, backend, signIn }) => {
  await signIn(page);
  await watch(page);
  await page.getByText('批量处理').tap();
  const { x, y } = (await rows(page).nth(1).boundingBox())!;
  const read = await rows(page).nth(1).elementHandle();
  // Simulates that the user has scrolled and returned to the top.
  await page.evaluate(() => dispatchEvent(new Event('pointercancel')));
  // Adds one event, then five at a time.
  for (const [seconds, total] of [
    [0.5, 1],
    [0, 6],
    [0, 11],
  ]) {
    await backend.raise('fire', seconds);
    await waits(page, total);
    // Browsers only estimate the height of rows that were never painted.
    await page.waitForTimeout(300);
    expect(Math.abs((await read!.boundingBox())!.y - y)).toBeLessThan(3);
  }
  await page.touchscreen.tap(x + 20, y + 20);
  await expect(page.getByRole('checkbox', { checked: true }).locator('app-event-row')).toHaveText((await read!.textContent())!);

  // After many events at once, the visible rows are still there. Leaving the selection scrolls to the newest.
  await backend.cut();
  for (let fires = 0; fires < 7; fires++) await backend.raise('fire');
  await rowOf(page, await backend.raise('fire'))
    .first()
    .waitFor({ state: 'attached' });
  await page.waitForTimeout(300);
  expect(Math.abs((await read!.boundingBox())!.y - y)).toBeLessThan(3);
  await expect(rows(page).first()).not.toBeInViewport();
  await page.getByRole('button', { name: '取消' }).tap();
  await expect(rows(page).first()).toBeInViewport();
});

test('the newest events stay visible below the charts', async ({ page, backend, signIn }) => {
  await signIn(page);
  await page.goto('/fire-engine');
  const events = page.locator('app-fire-engine app-event-row');
  const isRead = page.waitForResponse(/findFireAlarmListApp/);
  await page.getByRole('searchbox').fill('侧');
  await isRead;
  await expect(events.first()).toBeInViewport();
  // Adds events one by one, then all at once.
  for (const seconds of [3, 0]) {
    const newest = await events.first().textContent();
    await backend.raise('fire', seconds);
    await expect(events.first()).not.toHaveText(newest!);
    await page.waitForTimeout(1000 * seconds + 500);
    await expect(events.first()).toBeInViewport();
  }
});

for (const screen of ['fire-list', 'fire-engine']) {
  test(`after handling an event, ${screen} has the same scroll position despite new events`, async ({
    page,
    backend,
    signIn,
  }) => {
    for (let fires = 0; fires < 4; fires++) await backend.raise('fire');
    await signIn(page);
    await page.goto(`/${screen}`);
    const event = await page.locator(`app-${screen} app-event-row`).nth(12).elementHandle();
    await event!.scrollIntoViewIfNeeded();
    await page.waitForTimeout(500);
    const { y } = (await event!.boundingBox())!;
    await event!.tap();
    await handlingForm(page).waitFor();
    for (let fires = 0; fires < 8; fires++) await backend.raise('fire');
    await fillIn(page, '误报', '现场确认无火情');
    await page.locator('ion-footer').getByRole('button', { name: '确定' }).tap();
    await expect.poll(() => event!.textContent()).toContain('已处理');
    await expect.poll(async () => Math.abs(((await event!.boundingBox())?.y ?? 0) - y)).toBeLessThan(3);

    // The list still receives updates.
    const newest = page.locator(`app-${screen} app-event-row`).first();
    const before = await newest.textContent();
    await backend.raise('fire');
    await expect(newest).not.toHaveText(before!);
  });
}

test('a screen without a live connection shows a warning until its data is up to date', async ({ page, backend, signIn }) => {
  await page.clock.install();
  await signIn(page);
  await openLiveFires(page);
  const pass = (seconds: number) => page.clock.runFor(seconds * 1000);
  const isThere = (event: RaisedEvent) => expect(rowOf(page, event).first()).toBeVisible();

  // The connection stays open, but the backend stops responding.
  await backend.cut({ isSilent: true });
  const first = await backend.raise('fire');
  await pass(13);
  await pass(1);
  await isThere(first);

  // The connection is closed, and reconnecting fails ten times: until it succeeds, the screen polls.
  await backend.cut({ refusals: 10 });
  const second = await backend.raise('fire');
  await expect(behind(page)).toBeVisible();
  await pass(10);
  await isThere(second);
  await expect(async () => {
    await pass(12);
    await expect(behind(page)).toBeHidden({ timeout: 200 });
  }).toPass();

  // The phone was asleep for an hour, and the network is slow.
  await backend.cut({ isSilent: true });
  const third = await backend.raise('fire');
  await backend.fail({ path: 'findFireAlarmListApp', delay: 3000 });
  await page.clock.fastForward(60 * 60 * 1000);
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(behind(page)).toBeVisible();
  await isThere(third);
  await expect(behind(page)).toBeHidden();
});

test('the home page counts new fire alarms, even if the list of projects fails to load', async ({ page, backend, signIn }) => {
  await signIn(page);
  await backend.fail({ path: 'findByPassProjectList', broken: true });
  await page.goto('/');
  const fires = page.locator('app-home .card', { hasText: '火警主机' }).locator('strong').first();
  await expect(fires).toHaveText(/\d/);
  const before = Number(await fires.textContent());
  await backend.raise('fire');
  await expect(fires).toHaveText(`${before + 5}`);

  // A single failed request doesn't remove the current figures.
  await backend.fail({ path: 'findAppHomeUserProjectData', status: 500 });
  await backend.raise('fire');
  await expect(behind(page)).toBeVisible();
  await expect(fires).toHaveText(`${before + 5}`);
});

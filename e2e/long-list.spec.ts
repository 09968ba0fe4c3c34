/*
 * Drives long lists in a real browser and checks that they come to rest, keep their place and stay
 * small. One test counts style changes of the list after jumps, the generated tests leave a list
 * through a row and compare its position after going back, and the last one opens a filter with
 * thousands of options. The first and the last test answer the list request themselves, so their
 * routes are registered before the page that sends the request is opened.
 */
import type { Locator, Page } from '@playwright/test';
import { expect, test } from './support/test';

/** Locations have different lengths, so that rows differ in height. */
const gauge = (_: unknown, id: number) => ({
  id,
  deviceId: id,
  deviceType: 2,
  deviceSysName: '水压监测终端',
  sensorNo: `86${id}`,
  deviceStatus: 1,
  pointLocation: '西侧'.repeat(1 + (Math.floor(id / 7) % 5) * 14),
});

/** Counts changes of the list's layout after scrolling has ended. */
const restlessness = (page: Page, part: number) =>
  page.evaluate(async (part) => {
    const wait = (time: number) => new Promise((resolve) => setTimeout(resolve, time));
    const list = document.querySelector('app-long-list')!;
    // The element that scrolls is inside the shadow root of ion-content, which a selector on the
    // document doesn't reach.
    const scroller = list.closest('ion-content')!.shadowRoot!.querySelector('.inner-scroll')!;
    // Here part is a fraction of the whole height: 0.5 of 100000 pixels scrolls to 50000.
    scroller.scrollTop = part * scroller.scrollHeight;
    await wait(1000);
    let changes = 0;
    // The observer starts a second after the jump, so the redrawing that the jump itself causes
    // isn't counted. A callback can cover several mutations at once, so the number is only exact
    // in the case that matters: 0 means that nothing changed.
    const watcher = new MutationObserver(() => changes++);
    watcher.observe(list, { attributeFilter: ['style'] });
    await wait(500);
    watcher.disconnect();
    return changes;
  }, part);

test('a long list with rows of different heights does not flicker after scrolling', async ({ page, signIn }) => {
  // The ids 0 to 6 get a location of 2 characters, 7 to 13 one of 30, and so on up to 114 for 28
  // to 34; then 35 starts again with 2. Neighbouring groups of seven thus differ in height.
  const listObj = Array.from({ length: 3000 }, gauge);
  const json = { status: 200, listObj, totalCount: listObj.length };
  await page.route('**/water/device/findWaterDeviceList/*', (route) => route.fulfill({ json }));
  await signIn(page);
  await page.goto('/watergage-list');
  await expect(page.locator('app-long-list > *').first()).toBeVisible();
  for (const part of [0.3, 0.5, 0.61, 0.7]) expect(await restlessness(page, part)).toBe(0);
});

/** Position of a row after the layout is stable. Browsers only estimate the height of rows until they are drawn. */
const place = (row: Locator) =>
  row.evaluate(async (element) => {
    const frame = () => new Promise(requestAnimationFrame);
    // NaN equals nothing, not even itself, so the first measurement can't count as a repetition.
    let top = NaN;
    // Ends after five frames in a row without movement. Tops of 120, 118, 118 give 0, 0, 1 for
    // still, and any later move sets it back to 0.
    for (let still = 0; still < 5; await frame()) {
      const now = Math.round(element.getBoundingClientRect().top);
      still = now === top ? still + 1 : 0;
      top = now;
    }
    return top;
  });

// Each entry becomes a test of its own. The pattern in answer matches the request that loads the
// rows again after going back.
for (const { address, row, answer } of [
  { address: '/check-point/7009/1', row: '.point', answer: /findTaskLocation/ },
  { address: '/eye-list', row: 'a.ui-card', answer: /findFireEyeDeviceList/ },
  { address: '/fault-repair', row: 'app-fault-repair .ui-card', answer: /findFaultRepairRecordList/ },
  { address: '/message-item?msgType=-3&alarmMsg=2', row: 'app-message-item ion-item', answer: /findMessageList/ },
]) {
  test(`going back to ${address} restores the rows and the scroll position`, async ({ page, backend, signIn }) => {
    await signIn(page);
    await backend.strict();
    await page.goto(address);
    // Ionic keeps pages that were left in the DOM, so rows of hidden pages have to be excluded.
    const rows = page.locator(`${row}:visible`);
    await expect(rows.first()).toBeVisible();
    const texts = new Set<string>();
    // Drawn rows come and go while scrolling, so their texts are collected in a set, where
    // repeated ones count once. A list with fewer than 26 different texts would keep this loop
    // running until the test times out.
    while (texts.size < 26) {
      for (const text of await rows.allTextContents()) texts.add(text);
      await rows.last().evaluate((last) => last.scrollIntoView());
    }
    // Only rows near the viewport are drawn, which takes a moment.
    const middle = (drawn: Element[]) => drawn.find((row) => row.getBoundingClientRect().top > innerHeight / 3)?.textContent;
    await expect.poll(() => rows.evaluateAll(middle)).toBeTruthy();
    const text = (await rows.evaluateAll(middle))!.trim();
    // A locator is resolved at each use, so this one finds the row by its text again after going
    // back, even if the element is a new one.
    const chosen = rows.filter({ hasText: text }).first();
    const before = await place(chosen);
    await chosen.tap();
    // The query is cut off because its question mark has a special meaning in a regular
    // expression.
    await expect(page).not.toHaveURL(new RegExp(address.replace(/\?.*/, '')));
    // Waiting starts before going back, since a quick response could otherwise be missed.
    const readAnew = page.waitForResponse(answer);
    await page.goBack();
    await expect(chosen).toBeInViewport();
    await readAnew;
    // Checked a second time after the response, because fresh data may redraw the rows and move
    // the chosen one away.
    await expect(chosen).toBeInViewport();
    expect(Math.abs((await place(chosen)) - before)).toBeLessThan(5);
  });
}

test('a filter can show thousands of devices', async ({ page, signIn }) => {
  // The ids start at 0, so the device with id 3 is labelled AA10003, which the request below
  // relies on.
  const listObj = Array.from({ length: 5000 }, (_, id) => ({ id, qrNo: `AA${10_000 + id}` }));
  await page.route('**/findDeviceListBoundIot/*', (route) => route.fulfill({ json: { status: 200, listObj } }));
  await signIn(page);
  await page.goto('/alarm-event');
  await page.getByLabel('筛选').tap();
  await page.getByText('所有设备', { exact: true }).tap();
  await page.getByRole('radio').nth(1).tap();
  await page.getByText('所有设备ID').tap();
  const options = page.locator('ion-modal').getByRole('radio');
  await expect(options.getByText('AA10001')).toBeVisible();
  // The count includes each radio button in the DOM, visible or not, so it shows that only a small
  // part of the 5000 options is drawn.
  expect(await options.count()).toBeLessThan(100);
  // The word boundary keeps ids such as 30 or 3000 from matching. Requests without a body have
  // null as their data, which is replaced before decoding.
  const asked = page.waitForRequest((request) => /"deviceId":3\b/.test(decodeURIComponent(request.postData() ?? '')));
  await options.getByText('AA10003').tap();
  await asked;
  await expect(page.getByRole('button', { name: 'AA10003' })).toBeVisible();
});

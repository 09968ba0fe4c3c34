/*
 * Opens screens and overlays of the app and lets axe-core look for serious barriers in the
 * rendered page. `findBarriers` turns the violations into strings, and the tests expect an empty
 * list, so a failure shows the rule, the place and the markup. The source of axe has to be
 * evaluated in the page after the last full page load, because `findBarriers` reads it from
 * `window`. Tests are generated from the tables of screens, overlays and rows; the offline check
 * sheet has its own.
 */
import type { Page } from '@playwright/test';
import axe from 'axe-core';
import { busyDay } from './support/live';
import { download } from './support/download';
import { open, screens } from './support/screens';
import { expect, test } from './support/test';

/**
 * Elements with a fixed colour scheme, or with colours from the backend's texts. They are excluded from the contrast
 * check.
 */
const agreedColours = 'ion-tab-bar *, .sign *, .figures *, .rich-text *';

/** Serious accessibility problems of the current page. */
const findBarriers = (page: Page) =>
  page.evaluate(async (agreed) => {
    // This function runs in the browser, where the import of this module does not exist. The
    // import serves for the type here, and the constant with the selectors has to be passed as an
    // argument.
    const { violations } = await (window as unknown as { axe: typeof axe }).axe.run(document, {
      resultTypes: ['violations'],
      elementRef: true,
    });
    // The filtering happens in the page because `matches` needs the real elements, which can't be
    // returned to the test. A contrast problem inside `.sign` is dropped, for example, while a
    // missing label there is still reported.
    return violations
      .filter(({ impact }) => impact === 'serious' || impact === 'critical')
      .flatMap(({ id, nodes }) => nodes.map(({ element, target, html }) => ({ id, element, place: String(target), html })))
      .filter(({ id, element }) => id !== 'color-contrast' || !element?.matches(agreed))
      .map(({ id, place, html }) => `${id}: ${place} ${html.slice(0, 120)}`);
  }, agreedColours);

for (const [area, addresses] of Object.entries(screens)) {
  test(`accessibility: ${area}`, async ({ page, signIn, backend }) => {
    test.slow();
    await signIn(page);
    await page.goto('/blank');
    // Injected once for all addresses of the area. A reload between them would remove it from
    // `window`.
    await page.evaluate(axe.source);
    const barriers: string[] = [];
    for (const address of addresses) {
      await open(page, backend, address);
      const found = await findBarriers(page);
      barriers.push(...found.map((barrier) => `${address}: ${barrier}`));
    }
    // Compared after the loop, so that one run reports the barriers of all screens in the area.
    expect(barriers).toEqual([]);
  });
}

/**
 * Each row contains the URL of a screen, and the label, text or selector of the control that opens an overlay there. A
 * list must not contain a URL twice.
 */
const overlays = {
  'menus and popovers': [
    ['/watergage-list', '更多'],
    ['/smoke-list', '搜索类型'],
    ['/alarm-event', '筛选'],
    ['/fire-list', '更多主机信息'],
    ['/work-statistics', '分享'],
    ['/tabs/tab1', '切换项目'],
    ['/tabs/tab4', '筛选'],
  ],
  'pickers, calendars and alerts': [
    ['/watergage-list', '监测标准'],
    ['/alarm-event', '选择时间'],
    ['/smoke-event', 'css=app-date-field button'],
    ['/reject-job/7009', '执行人'],
    ['/appoint?ids=1', '请选择维修人'],
    ['/fireeye-device-add', '请选择建筑物'],
    ['/feedback', '拍照'],
  ],
};

for (const [kind, openers] of Object.entries(overlays)) {
  test(`accessibility: ${kind}`, async ({ page, signIn, backend }) => {
    test.slow();
    await signIn(page);
    await page.goto('/blank');
    await page.evaluate(axe.source);
    // The browser stops recording resource timings when its buffer is full, and this page stays
    // loaded for a whole series of screens.
    await page.evaluate(() => performance.setResourceTimingBufferSize(10_000));
    const barriers: string[] = [];
    for (const [address, opener] of openers) {
      await open(page, backend, address);
      // An opener such as `css=app-date-field button` is used as a selector; other openers are
      // looked up as a label or as text.
      const named = opener.startsWith('css=') ? page.locator(opener) : page.getByLabel(opener).or(page.getByText(opener));
      // Hidden matches are skipped, and the last visible one is taken if the text occurs several
      // times.
      await named.filter({ visible: true }).last().tap();
      const overlay = page.locator('ion-popover, ion-modal, ion-alert, ion-action-sheet, ion-menu.show-menu');
      await expect(overlay.filter({ visible: true })).toHaveCount(1);
      // Colours measured while an overlay is fading in would give wrong contrast values.
      await page.waitForFunction(() => document.getAnimations().every(({ playState }) => playState !== 'running'));
      barriers.push(...(await findBarriers(page)).map((barrier) => `${address}, ${opener}: ${barrier}`));
      // Closes the overlay before the next address, because one left open would break the count of
      // exactly one.
      for (const one of await overlay.all()) {
        await one.evaluate(async (element) => {
          const { dismiss, close } = element as Partial<Record<'dismiss' | 'close', () => Promise<unknown>>>;
          // Menus have `close` where the other overlays have `dismiss`. Destructuring separates
          // the method from its element, so `call` restores `this`.
          await (dismiss ?? close)?.call(element);
        });
      }
    }
    expect(barriers).toEqual([]);
  });
}

/**
 * Screens that can only be opened from a row of a list: the URL of the list, and the selectors of the row and the
 * screen.
 */
const behindRows = [
  ['/smoke-event', 'app-event-row', 'app-event-handling'],
  ['/fire-hydrant-event', 'app-event-row', 'app-event-handling'],
  ['/fire-engine', 'app-event-row', 'app-event-handling'],
  ['/electrical-alarm-event', 'app-event-row', 'app-event-hand'],
  ['/electric-edit-list', '.ui-card', 'app-monitored-editing'],
  ['/acousto-edit-list', '.ui-card', 'app-acousto-editt'],
  ['/eye-list', 'a.ui-card', 'app-fireeye-device-detail'],
];

for (const [list, row, screen] of behindRows) {
  test(`accessibility: the screen behind a row of ${list}`, async ({ page, backend, signIn }) => {
    await backend.reset(busyDay);
    await signIn(page);
    await page.goto(list);
    await page.locator(`${row}:visible`).first().tap();
    await expect(page.locator(screen)).toBeVisible();
    // Waits for the loading indicator to go, so that the content is checked and not a placeholder.
    await expect(page.locator('.ui-loading')).toHaveCount(0);
    // Has to come after `goto`, which replaces the document and its `window`.
    await page.evaluate(axe.source);
    expect(await findBarriers(page)).toEqual([]);
  });
}

test('accessibility: the check sheet of a downloaded work order', async ({ page, signIn, addresses }) => {
  await signIn(page, 'inspector');
  await page.goto('/offline-list');
  await expect(page.getByText('离线工单').first()).toBeVisible();
  // The sheet opened below belongs to order 7009, so this order must be on the device first.
  await download(page, addresses.backendUrl, { id: 7009 });
  await page.goto('/offline-inspect/7009/20079');
  await expect(page.locator('app-device-sheet').first()).toBeVisible();
  await page.evaluate(axe.source);
  expect(await findBarriers(page)).toEqual([]);
});

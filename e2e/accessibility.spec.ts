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
const agreedColours = 'ion-tab-bar *, ion-badge, .figures *, .reports *, .rich-text *';

/** Serious accessibility problems of the current page. */
const findBarriers = (page: Page) =>
  page.evaluate(async (agreed) => {
    const { violations } = await (window as unknown as { axe: typeof axe }).axe.run(document, {
      resultTypes: ['violations'],
      elementRef: true,
    });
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
    await page.evaluate(axe.source);
    const barriers: string[] = [];
    for (const address of addresses) {
      await open(page, backend, address);
      const found = await findBarriers(page);
      barriers.push(...found.map((barrier) => `${address}: ${barrier}`));
    }
    expect(barriers).toEqual([]);
  });
}

/** Screens that need data from the row that opens them. */
const behindRows = [
  ['/smoke-event', 'app-event-row', 'app-event-handling'],
  ['/fire-hydrant-event', 'app-event-row', 'app-event-handling'],
  ['/fire-engine', 'app-event-row', 'app-event-handling'],
  ['/electrical-alarm-event', 'app-event-row', 'app-event-hand'],
  ['/electric-edit-list', '.ui-card', 'app-monitored-editing'],
  ['/acousto-edit-list', '.ui-card', 'app-acousto-editt'],
  ['/eye-list', '.ui-card', 'app-fireeye-device-detail'],
];

for (const [list, row, screen] of behindRows) {
  test(`accessibility: the screen behind a row of ${list}`, async ({ page, backend, signIn }) => {
    await backend.reset(busyDay);
    await signIn(page);
    await page.goto(list);
    await page.locator(`${row}:visible`).first().tap();
    await expect(page.locator(screen)).toBeVisible();
    await expect(page.locator('.ui-loading')).toHaveCount(0);
    await page.evaluate(axe.source);
    expect(await findBarriers(page)).toEqual([]);
  });
}

test('accessibility: the check sheet of a downloaded work order', async ({ page, signIn, addresses }) => {
  await signIn(page, 'inspector');
  await page.goto('/offline-list');
  await expect(page.getByText('离线工单').first()).toBeVisible();
  await download(page, addresses.backendUrl, { id: 7009 });
  await page.goto('/offline-inspect/7009/20079');
  await expect(page.locator('app-device-sheet').first()).toBeVisible();
  await page.evaluate(axe.source);
  expect(await findBarriers(page)).toEqual([]);
});

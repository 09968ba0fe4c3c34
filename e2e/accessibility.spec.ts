import type { Page } from '@playwright/test';
import axe from 'axe-core';
import { busyDay } from './support/live';
import { download } from './support/download';
import { open, screens } from './support/screens';
import { expect, test } from './support/test';

/** Their colours are agreed on, or come with the texts of the backend's editors. */
const agreedColours = 'ion-tab-bar *, ion-badge, .figures *, .reports *, .rich-text *';

/** What keeps somebody from reading or using the screen. */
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
  test(`everybody can use the screens of ${area}`, async ({ page, signIn, backend }) => {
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

/** What is opened from a row, with what the row tells of it. */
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
  test(`everybody can use what a row of ${list} opens`, async ({ page, backend, signIn }) => {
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

test('everybody can use the sheet of a downloaded work order', async ({ page, signIn, addresses }) => {
  await signIn(page, 'inspector');
  await page.goto('/offline-list');
  await expect(page.getByText('离线工单').first()).toBeVisible();
  await download(page, addresses.backendUrl, { id: 7009 });
  await page.goto('/offline-inspect/7009/20079');
  await expect(page.locator('app-device-sheet').first()).toBeVisible();
  await page.evaluate(axe.source);
  expect(await findBarriers(page)).toEqual([]);
});

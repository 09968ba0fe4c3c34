import type { Page } from '@playwright/test';
import axe from 'axe-core';
import { busyDay } from './support/live';
import { download } from './support/download';
import { expect, test } from './support/test';

/**
 * URLs by area; {kind} is replaced by the ID of a device of that kind. `/plan` must be the last one in its area,
 * because it opens an alert.
 */
const screens = {
  tabs: '/tabs/tab1 /tabs/tab2 /tabs/tab4 /tabs/tab5 /all-app /drag-app /setup-list /app-carousel /message-item?msgType=-3 /news-list',
  tasks:
    '/task-list /check-point/7009/1 /inspect/7009/20079 /reject-job/7009 /inspection /plan-map /download-list /offline-list /delete-task /plan',
  publishing: '/publish-task-list /publish-task /edit-list /edit-task?id=7009 /subtask-list /del-task',
  registry:
    '/point-info?id=20079 /point-register /device-index?qrNo=A&id=1 /change-device-info /summary /device-details /manual-input /cccf-devices',
  repairs: '/fault-repair /add-fault /orders-details?id=1 /appoint?ids=1 /repair?ids=1 /pass?ids=1 /reject?ids=1',
  water:
    '/watergage-list /watergage-info /watergage-detail/{water-gauge} /add-watergage /edit-watergage/{water-gauge} /delete-watergage /single-event/{water-gauge} /alarm-event',
  immersion:
    '/immersion-list /immersion-info /immersion-detail/{immersion} /add-immersion /edit-immersion/{immersion} /delete-immersion /immersion-event',
  smoke:
    '/smoke-list /smoke-info /smoke-detail/{smoke} /add-smoke /edit-smoke/{smoke} /delete-smoke /smoke-single-event/{smoke} /smoke-event',
  hydrants:
    '/fire-hydrant-list /fire-hydrant-detail/{hydrant} /fire-hydrant-event /fire-hydran-add /edit-fire-hydran/{hydrant} /fire-hydran-edit /fire-hydran-delete /fire-hydrantn-map',
  electrical: '/electrical-fire /electrical-alarm-event /electric-bind-device /electric-edit-list /electrical-delete',
  alarms:
    '/acousto-device /acousto-batchs /acousto-edit-list /acousto-event /acousto-add /acousto-unbind /fire-list /fire-engine /fire-event /vesa-event /earl-stage',
  cameras: '/eye-list /fireeye-event /fireeye-device-detail?id=1 /fireeye-device-add /fireeye-device-relieve',
  reports:
    '/work-statistics /work-overview /overview-inspect /sheet-inspect /failure-report /add-record /level-sett /record-echart /fire-daily',
  account:
    '/about /change-phone /clarity /feedback /frrdback-success /help /introduce /modify-password /modify-user /notify /seting /security /theme /version-info /agreement /instruction-manual /login',
};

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

/** Opens a screen by client-side navigation, which is much faster than reloading the app. */
async function open(page: Page, address: string) {
  await page.evaluate((to) => {
    for (const screen of document.querySelectorAll('.ion-page')) screen.classList.add('former');
    history.pushState(null, '', to);
    dispatchEvent(new PopStateEvent('popstate'));
  }, address);
  await page.locator('.ion-page:not(.former, .ion-page-invisible)').first().waitFor();
  const opened = await page.evaluate(() => performance.now());
  await page.waitForFunction((since) => {
    const answered = performance.getEntriesByType('resource').map((entry) => (entry as PerformanceResourceTiming).responseEnd);
    return !document.querySelector('.ui-loading') && performance.now() - Math.max(since, ...answered) > 500;
  }, opened);
}

for (const [area, addresses] of Object.entries(screens)) {
  test(`accessibility: ${area}`, async ({ page, signIn, backend }) => {
    test.slow();
    await signIn(page);
    await page.goto('/blank');
    await page.evaluate(axe.source);
    await page.evaluate(() => performance.setResourceTimingBufferSize(10_000));
    const barriers: string[] = [];
    for (const address of addresses.split(' ')) {
      const family = /{([\w-]+)}/.exec(address)?.[1];
      const [device] = family ? await backend.records<{ deviceId: number }>('sensors', { family, bound: true }) : [];
      await open(page, address.replace(/{[\w-]+}/, String(device?.deviceId)));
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

import type { Page } from '@playwright/test';

/** Memory in use after garbage collection, in bytes. */
export async function heapUsed(page: Page): Promise<number> {
  const session = await page.context().newCDPSession(page);
  await session.send('HeapProfiler.collectGarbage');
  const { usedSize } = await session.send('Runtime.getHeapUsage');
  await session.detach();
  return usedSize;
}

/** Screens from all parts of the app that can be opened without an ID. */
const screens = [
  'all-app drag-app message-center news-list notify theme help feedback',
  'task-list offline-list download-list plan plan-map summary device-details?type=0 point-register',
  'publish-task-list publish-task del-task fault-repair add-fault work-statistics work-overview record-echart',
  'watergage-list alarm-event add-watergage delete-watergage immersion-list immersion-event smoke-list smoke-event',
  'fire-hydrant-list fire-hydrantn-map electrical-fire electrical-alarm-event acousto-device acousto-event',
  'fire-list fire-event earl-stage vesa-event eye-list fireeye-event',
].flatMap((area) => area.split(' '));

/** Memory growth after opening and closing 50 screens, in kB. */
export async function screensGrowth(page: Page): Promise<number> {
  const show = (address: string) =>
    page.evaluate((address) => {
      history.pushState(null, '', address);
      dispatchEvent(new PopStateEvent('popstate'));
    }, address);
  const opened = page.locator('ion-app > ion-router-outlet > .ion-page:not(app-tabs)');
  const visit = async (screen: string) => {
    await show(`/${screen}`);
    await opened.first().waitFor({ state: 'attached' });
    await page.waitForTimeout(700);
    // Otherwise, going back would only close an overlay on top of the screen.
    await page.locator('ion-loading').first().waitFor({ state: 'detached' });
    await page
      .locator('ion-alert')
      .evaluateAll((alerts: (HTMLElement & { dismiss(): Promise<boolean> })[]) =>
        Promise.all(alerts.map((alert) => alert.dismiss())),
      );
    await page.locator('ion-alert').first().waitFor({ state: 'detached' });
    await show('/tabs/tab1');
    await opened.first().waitFor({ state: 'detached' });
  };
  // The first visits load code that stays in memory.
  for (const screen of screens) await visit(screen);
  const before = await heapUsed(page);
  for (let count = 0; count < 50; count++) await visit(screens[(count * 17) % screens.length]);
  return ((await heapUsed(page)) - before) / 1000;
}

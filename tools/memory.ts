import type { Page } from '@playwright/test';

/** Bytes that the app needs, without what it has let go. */
export async function heapUsed(page: Page): Promise<number> {
  const session = await page.context().newCDPSession(page);
  await session.send('HeapProfiler.collectGarbage');
  const { usedSize } = await session.send('Runtime.getHeapUsage');
  await session.detach();
  return usedSize;
}

/** Screens of every area that need to be told nothing, each with lists, charts, maps or forms of its own. */
const screens = [
  'all-app drag-app message-center news-list notify theme help feedback',
  'task-list offline-list download-list plan plan-map summary device-details?type=0 point-register',
  'publish-task-list publish-task del-task fault-repair add-fault work-statistics work-overview record-echart',
  'watergage-list alarm-event add-watergage delete-watergage immersion-list immersion-event smoke-list smoke-event',
  'fire-hydrant-list fire-hydrantn-map electrical-fire electrical-alarm-event acousto-device acousto-event',
  'fire-list fire-event earl-stage vesa-event eye-list fireeye-event',
].flatMap((area) => area.split(' '));

/** Kilobytes that the app's memory grows by, when fifty screens are opened from home one after the other, and left again. */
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
    // The first way back would only close what lies over the screen, such as the floor plan's question for a task.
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
  // The first visits load and compile what the others use again.
  for (const screen of screens) await visit(screen);
  const before = await heapUsed(page);
  for (let count = 0; count < 50; count++) await visit(screens[(count * 17) % screens.length]);
  return ((await heapUsed(page)) - before) / 1000;
}

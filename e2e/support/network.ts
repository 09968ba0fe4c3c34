import type { BrowserContext, Page } from '@playwright/test';

/** Takes the network away. The app still opens: on a phone it is installed. */
export async function cutNetwork(context: BrowserContext, appUrl: string) {
  // A page that did not come over the network may not call this machine otherwise.
  await context.grantPermissions(['local-network-access']);
  await context.route(`${appUrl}/**`, async (route) => {
    const response = await fetch(route.request().url());
    await route.fulfill({
      status: response.status,
      contentType: response.headers.get('content-type') ?? undefined,
      body: Buffer.from(await response.arrayBuffer()),
    });
  });
  await context.setOffline(true);
}

export async function restoreNetwork(context: BrowserContext) {
  await context.setOffline(false);
  await context.unrouteAll({ behavior: 'wait' });
}

/** The phone finds a network again; calls under way go on. */
export function findNetwork(page: Page) {
  return page.evaluate(() => {
    for (const onLine of [false, true]) {
      Object.defineProperty(navigator, 'onLine', { value: onLine, configurable: true });
      window.dispatchEvent(new Event(onLine ? 'online' : 'offline'));
    }
  });
}

/** The phone has a copy of the check point with this label, or of what can break on this type of device. */
export const isCopied = (page: Page, wanted: { qrNo: string } | { deviceTypeId: number }) =>
  page.evaluate(async ([[index, value]]) => {
    const name = (await indexedDB.databases()).find((database) => database.name?.startsWith('task'))?.name;
    if (!name) return false;
    const open = indexedDB.open(name);
    await new Promise((done) => (open.onsuccess = done));
    const store = index === 'qrNo' ? 'checkPoints' : 'checkItems';
    const rows = open.result.transaction(store).objectStore(store).index(index).count(value);
    await new Promise((done) => (rows.onsuccess = done));
    open.result.close();
    return rows.result > 0;
  }, Object.entries(wanted));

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

/** Breaks the connection of the next request to a path at once; the backend still carries it out, after `work` milliseconds. */
export async function loseReply(page: Page, path: string, work = 0) {
  await page.route(
    (url) => url.pathname.includes(path),
    async (route) => {
      const request = route.request();
      const init = { method: 'POST', headers: request.headers(), body: request.postData() };
      setTimeout(() => void fetch(request.url(), init), work);
      await route.abort('connectionreset');
    },
    { times: 1 },
  );
}

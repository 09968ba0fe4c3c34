import type { BrowserContext, Page, Route } from '@playwright/test';

/** Disconnects the network. The app itself can still be opened, because on a phone it is installed. */
export async function cutNetwork(context: BrowserContext, appUrl: string) {
  // Without this permission, pages from an intercepted response can't send requests to this machine.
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

/** Simulates a change from offline to online, without interrupting requests. */
export function findNetwork(page: Page) {
  return page.evaluate(() => {
    for (const onLine of [false, true]) {
      Object.defineProperty(navigator, 'onLine', { value: onLine, configurable: true });
      window.dispatchEvent(new Event(onLine ? 'online' : 'offline'));
    }
  });
}

/** The backend processes the request, but the app gets no response. */
export async function loseAnswer(route: Route) {
  await route.fetch();
  await route.abort();
}

/** Drops the connection of the next request to a path. The backend still processes the request, after `work` ms. */
export async function loseReply(page: Page, path: string, work = 0) {
  await page.route(
    (url) => url.pathname.includes(path),
    async (route) => {
      const request = route.request();
      const init = { method: 'POST', headers: request.headers(), body: request.postData() };
      const late = setTimeout(() => void fetch(request.url(), init), work);
      // Otherwise, the request could change the data of the next test.
      page.context().once('close', () => clearTimeout(late));
      await route.abort('connectionreset');
    },
    { times: 1 },
  );
}

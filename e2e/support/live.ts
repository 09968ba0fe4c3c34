import type { Page } from '@playwright/test';

/** A day on which there have been fires already, whatever day the other tests live in. */
export const busyDay = '2026-06-17 10:00';

/** Opens the live screen of the fire alarm hosts, and waits until it listens. */
export async function openLiveFires(page: Page) {
  const registered = page.waitForEvent('websocket', {
    predicate: async (socket) => {
      const { payload } = await socket.waitForEvent('framesent');
      if (!String(payload).startsWith('reg_FIREALARM_')) return false;
      await socket.waitForEvent('framereceived');
      return true;
    },
  });
  await page.goto('/fire-list');
  await registered;
  await page.locator('app-fire-list app-event-row').first().waitFor();
}

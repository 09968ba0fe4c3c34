import type { Page } from '@playwright/test';

/** A day with several fire events since midnight. */
export const busyDay = '2026-06-17 10:00';

/** Opens the live screen of the fire alarm hosts, and waits for its live connection. */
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

import type { Page } from '@playwright/test';
import { BackendControl } from '../e2e/support/backend';
import { signIn, type Addresses } from '../e2e/support/session';

/** Opens the site's largest floor, 500 check points on a picture of 4,000 by 3,000, and leaves the app at its task. */
export async function openLargestFloor(page: Page, addresses: Addresses) {
  const [building] = await new BackendControl(addresses.backendUrl).records<{ projectId: number }>('buildings', {
    buildingName: '中试厂房',
  });
  await signIn(page, addresses);
  await page.evaluate((id) => localStorage.setItem('projectId', String(id)), building.projectId);
  await page.goto(`${addresses.appUrl}/plan`);
}

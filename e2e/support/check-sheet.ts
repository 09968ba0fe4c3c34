import type { Page } from '@playwright/test';
import { chooseInAlert } from './alert';

/** Fills in all counts. Scrolls down first, because devices are rendered only when they become visible. */
export async function fillCounts(page: Page) {
  const below = page.locator('app-inspect .waiting');
  while (await below.count()) await below.evaluateAll(([next]) => next?.scrollIntoView());
  for (const field of await page.getByPlaceholder('计数').all()) await field.fill('1');
}

/** Marks the first device as faulty and not repaired, with the first fault type. */
export async function reportFault(page: Page, description = '') {
  const device = page.locator('app-device-sheet').first();
  await device.getByRole('button', { name: '故障' }).first().tap();
  await device.getByRole('button', { name: '描述' }).first().tap();
  await page.locator('app-fault-popover ion-select').tap();
  await chooseInAlert(page);
  await page.locator('app-fault-popover').getByRole('textbox').fill(description);
  await page.locator('app-fault-popover').getByText('确定').tap();
  await device.getByText('未修复').tap();
}

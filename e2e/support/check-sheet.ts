import type { Page } from '@playwright/test';

/** Answers what a sheet asks beyond its presets, on devices further down too. */
export async function fillCounts(page: Page) {
  const below = page.locator('app-inspect .waiting');
  while (await below.count()) await below.evaluateAll(([next]) => next?.scrollIntoView());
  for (const field of await page.getByPlaceholder('计数').all()) await field.fill('1');
}

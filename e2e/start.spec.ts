/*
 * Opens the app signed out and expects the sign-in screen without console errors.
 */
import { expect, test } from './support/test';

test('the app starts at the sign-in screen without an error', async ({ page, consoleErrors }) => {
  await page.goto('/');
  await expect(page.getByText('忘记密码')).toBeVisible();
  expect(consoleErrors).toEqual([]);
});

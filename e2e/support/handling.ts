import type { Page } from '@playwright/test';

export const handlingForm = (page: Page) => page.locator('app-exception-handling-component');

/** Takes down what an event turned out to be. */
export async function fillIn(page: Page, faultType: string, description: string) {
  const form = handlingForm(page);
  await form.locator('ion-select').tap();
  await page.locator('ion-alert').getByText(faultType).tap();
  await page.locator('ion-alert').getByRole('button', { name: '确定' }).tap();
  await form.getByRole('textbox').fill(description);
}

import { expect, type Page } from '@playwright/test';

/** Selects a person in the picker that the row of a form opens. */
export async function choosePerson(page: Page, row: string, name: string) {
  await page.getByText(row).tap();
  const picker = page.locator('ion-modal');
  await picker.getByRole('searchbox').fill(name);
  await picker.getByRole('checkbox', { name, exact: true }).first().tap();
  await picker.getByText(/^确定/).tap();
  await expect(picker).toHaveCount(0);
}

/** Selects the suggested day for the visible field with this placeholder. */
export async function pickDay(page: Page, placeholder: string) {
  await page.getByText(placeholder, { exact: true }).filter({ visible: true }).tap();
  await page.locator('app-wheel').getByText('确定').tap();
}

/*
 * Locates the form for handling an event and fills it in: a tap on the select opens an alert,
 * which is answered before the description is typed.
 */
import type { Page } from '@playwright/test';
import { chooseInAlert } from './alert';

export const handlingForm = (page: Page) => page.locator('app-exception-handling-component');

/** Fills in the form for handling an event. */
export async function fillIn(page: Page, faultType: string, description: string) {
  const form = handlingForm(page);
  await form.locator('ion-select').tap();
  await chooseInAlert(page, faultType);
  await form.getByRole('textbox').fill(description);
}

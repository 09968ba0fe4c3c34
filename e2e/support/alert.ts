import { type Page, expect } from '@playwright/test';

/**
 * Selects an option of an alert, by default the first one, and confirms it. Repeats the tap, because it can get lost
 * while the alert opens.
 */
export async function chooseInAlert(page: Page, option?: string) {
  const alert = page.locator('ion-alert');
  const radio = alert.getByRole('radio', option ? { name: option } : {}).first();
  await expect(async () => {
    await radio.tap();
    await expect(radio).toBeChecked({ timeout: 1000 });
  }).toPass();
  await alert.getByRole('button', { name: '确定' }).tap();
  await expect(radio).toHaveCount(0);
}

/** The alert that asks whether to discard the changes in a form. */
export const leavingQuestion = (page: Page) => page.locator('ion-alert', { hasText: '放弃已填写的内容？' });

export async function answerLeaving(page: Page, answer: '取消' | '确定') {
  const question = leavingQuestion(page);
  await question.getByText(answer).tap();
  await expect(question).toHaveCount(0);
}

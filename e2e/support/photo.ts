import type { Page } from '@playwright/test';

/** Takes a photo for the visible form, and waits until it is shown there. */
export async function takePhoto(page: Page) {
  const photos = page.getByLabel('查看图片').filter({ visible: true });
  const count = await photos.count();
  await page.locator('app-photo').getByLabel('拍照').filter({ visible: true }).tap();
  await page.locator('app-camera-view').getByLabel('拍照').tap();
  await photos.nth(count).waitFor();
}

/*
 * Builds the photo box app, serves it next to the test backend, and follows two pictures through
 * it: one from the camera view and one from the file chooser. Both are uploaded, then fetched
 * again through their links and decoded, so the test judges the stored files and not the previews.
 */
import type { Page } from '@playwright/test';
import { join } from 'node:path';
import { root, run } from '../tools/processes';
import { serveApp } from '../tools/serve';
import { launchOptions } from './support/phone';
import { signIn } from './support/session';
import { expect, test } from './support/test';

/**
 * Chromium then delivers a generated video as the camera, and grants access without a prompt that
 * would block the test.
 */
const fakeCamera = ['--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream'];
// `launchOptions` is replaced as a whole, so the shared options and their arguments are spread in
// first.
test.use({ launchOptions: { ...launchOptions, args: [...(launchOptions.args ?? []), ...fakeCamera] } });

async function buildPhotoBox() {
  const folder = join(root, 'dist/photo-box');
  const options = { configuration: 'development', browser: 'e2e/photo-box/main.ts', 'ts-config': 'e2e/photo-box/tsconfig.json' };
  const { ok, output } = await run('ng', [
    'build',
    ...Object.entries({ ...options, 'output-path': folder }).flatMap(([name, value]) => [`--${name}`, value]),
  ]);
  if (!ok) throw new Error(output);
  return join(folder, 'browser');
}

/** A picture as a phone's camera takes them, of 12 megapixels. */
async function drawLargePicture(page: Page) {
  const address = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 3000, height: 4000 });
    const context = canvas.getContext('2d')!;
    for (let place = 0; place < 12_000; place++) {
      context.fillStyle = `hsl(${place % 360} 60% 50%)`;
      context.fillRect((place * 577) % 3000, (place * 991) % 4000, 90, 90);
    }
    return canvas.toDataURL('image/jpeg', 0.95);
  });
  // A data URL has its Base64 content after the comma.
  return Buffer.from(address.split(',')[1], 'base64');
}

test('photos from the camera and the library are stored as pictures that open again', async ({ page, addresses }) => {
  test.setTimeout(60_000);
  const backendPort = Number(new URL(addresses.backendUrl).port);
  // Port 0 lets the system pick a free port, which is read back from `app.port`.
  const app = await serveApp({ folder: await buildPhotoBox(), backendPort, port: 0 });
  const appUrl = `http://127.0.0.1:${app.port}`;
  await signIn(page, { ...addresses, appUrl });
  await page.goto(`${appUrl}/photo-box`);
  const photos = page.getByLabel('查看图片');

  await page.getByLabel('拍照').tap();
  await page.locator('ion-action-sheet').getByText('拍照').tap();
  await page.locator('app-camera-view').getByLabel('拍照').tap();
  await expect(photos).toHaveCount(1);
  await expect(page.locator('app-camera-view')).toHaveCount(0);

  const buffer = await drawLargePicture(page);
  // The wait starts before the taps, since the event could otherwise pass unnoticed.
  const chooser = page.waitForEvent('filechooser');
  await page.getByLabel('拍照').tap();
  await page.getByText('从相册选择图片').tap();
  await (await chooser).setFiles({ name: 'large.jpg', mimeType: 'image/jpeg', buffer });
  await expect(photos).toHaveCount(2, { timeout: 1000 });

  await page.getByText('保存').tap();
  await expect(page.getByRole('link')).toHaveCount(2);
  const sizes = await page.getByRole('link').evaluateAll((links) =>
    Promise.all(
      links.map(async (link) => {
        const file = await (await fetch((link as HTMLAnchorElement).href)).blob();
        // Rejects if the file can't be decoded as an image.
        const { width, height } = await createImageBitmap(file);
        return `${file.type} ${width} x ${height}`;
      }),
    ),
  );
  // Sorted, because the order of the links doesn't matter here.
  expect(sizes.sort()).toEqual(['image/jpeg 1600 x 1270', 'image/jpeg 900 x 1270']);
  app.close();
});

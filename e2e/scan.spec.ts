import { chromium } from '@playwright/test';
import { playAsCamera } from './support/film';
import { phone } from './support/phone';
import { signIn } from './support/session';
import { expect, test } from './support/test';

const sights = {
  straight: {},
  small: { size: 0.12 },
  turned: { turn: 33 },
  dim: { light: 0.12 },
  'small, turned and dim': { size: 0.16, turn: 200, light: 0.2 },
};

for (const [name, sight] of Object.entries(sights)) {
  test(`a printed label is read at once when it is ${name}`, async ({ addresses, backend }, info) => {
    const [label] = /<svg.*?<\/svg>/s.exec(await (await fetch(`${addresses.backendUrl}/labels`)).text())!;
    const [{ qrNo }] = await backend.records<{ qrNo: string }>('checkPoints');
    const browser = await chromium.launch(await playAsCamera(info.outputPath('label.mjpeg'), [{ label, ...sight }]));
    const page = await browser.newPage(phone);
    await signIn(page, addresses);
    const lookup = page.waitForRequest((request) => request.url().includes('/device/qrcode/'));
    await page.goto(`${addresses.appUrl}/scan`);
    await page.waitForFunction(() => document.querySelector('video')?.videoWidth);
    const seen = Date.now();
    expect(new URL((await lookup).url()).pathname).toBe(`/device/qrcode/${qrNo}`);
    expect(Date.now() - seen).toBeLessThan(2000);
    await browser.close();
  });
}

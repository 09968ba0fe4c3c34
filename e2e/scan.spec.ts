/*
 * Shows printed QR labels to the app through a simulated camera and checks what the scanner makes
 * of them. The film is part of the launch options, so the tests start their own browser instead of
 * using the page fixture, and close it at the end. The first group measures online lookups, the
 * last test scans for a downloaded work order.
 */
import { chromium } from '@playwright/test';
import { renderSVG } from 'uqr';
import type { Task, TaskCheckPoint } from '../src/app/services/task';
import { download } from './support/download';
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
    // Takes the first label of the sheet, which has to belong to the first check point record read
    // below.
    const [label] = /<svg.*?<\/svg>/s.exec(await (await fetch(`${addresses.backendUrl}/labels`)).text())!;
    const [{ qrNo }] = await backend.records<{ qrNo: string }>('checkPoints');
    const browser = await chromium.launch(await playAsCamera(info.outputPath('label.mjpeg'), [{ label, ...sight }]));
    const page = await browser.newPage(phone);
    await signIn(page, addresses);
    // Has to listen before the page opens, because the lookup may be sent before the next steps
    // are done.
    const lookup = page.waitForRequest((request) => request.url().includes('/device/qrcode/'));
    await page.goto(`${addresses.appUrl}/scan`);
    // The width is 0 until the video has data, so the two seconds don't include the start of the
    // camera.
    await page.waitForFunction(() => document.querySelector('video')?.videoWidth);
    const seen = Date.now();
    expect(new URL((await lookup).url()).pathname).toBe(`/device/qrcode/${qrNo}`);
    expect(Date.now() - seen).toBeLessThan(2000);
    await browser.close();
  });
}

test('a downloaded work order ignores labels of other work orders while scanning', async ({ addresses, backend }, info) => {
  const [task] = await backend.records<Task>('tasks', { taskName: 'A座写字楼每周防火巡查', typeTask: 1, taskStatus: 1 });
  const points = await backend.records<TaskCheckPoint>('taskPoints', { taskId: task.id, taskCheckPointStatus: 2 });
  const [{ qrNo }] = await backend.records<{ qrNo: string }>('checkPoints', { id: points[0].checkPointId });
  // The first code is not in the work order. The second one belongs to a point with status 2 and
  // has a query that must not become part of the code.
  const labels = [renderSVG('http://site.example/qrcode/ZZ01'), renderSVG(`http://site.example/qrcode/${qrNo}?from=label`)];
  const camera = await playAsCamera(
    info.outputPath('labels.mjpeg'),
    labels.map((label) => ({ label })),
    3,
  );
  const browser = await chromium.launch(camera);
  const page = await browser.newPage(phone);
  await signIn(page, addresses, 'inspector');
  await page.evaluate(() => localStorage.setItem('isNfcCheck', '0'));
  await page.goto(`${addresses.appUrl}/offline-list`);
  await expect(page.getByText('您暂时还没有离线任务')).toBeVisible();
  await download(page, addresses.backendUrl, { id: task.id });
  // The download was written to the phone's storage behind the app's back, so the page has to load
  // again to show it.
  await page.reload();
  await page.getByText(task.taskName).tap();
  await page.getByText('扫码巡检').tap();
  await expect(page.getByText('该任务中不存在此二维码')).toBeVisible();
  await expect(page.getByText('该设备已检')).toBeVisible();
  await page.getByText('取消').tap();
  await expect(page.getByText('工单详情')).toBeVisible();
  await expect(page.locator('video')).toHaveCount(0);
  await browser.close();
});

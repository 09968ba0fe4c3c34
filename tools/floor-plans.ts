/*
 * Measures how smoothly the largest floor plan zooms and pans, and how much memory stays in use
 * after it was opened many times. Both measurements select the task in the backend, sign in and
 * open a screen through `open`. `gestureTime` needs nothing but a page that already shows
 * something to zoom, so it also serves other screens.
 */
import type { Page } from '@playwright/test';
import { BackendControl } from '../e2e/support/backend';
import { signIn, type Addresses } from '../e2e/support/session';
import { heapUsed } from './memory';

/** Opens a screen with the largest floor plan: 500 check points on a picture of 4,000 × 3,000 pixels. */
async function open(page: Page, addresses: Addresses, route: string) {
  const backend = new BackendControl(addresses.backendUrl);
  const taskName = '中试厂房月度全面巡查';
  const [task] = await backend.records<{ id: number; projectId: number }>('tasks', { taskName, typeTask: 1 });
  await backend.change('accounts', {}, { appTaskId: task.id });
  await signIn(page, addresses);
  await page.evaluate((id) => localStorage.setItem('projectId', String(id)), task.projectId);
  await page.goto(addresses.appUrl + route);
}

/**
 * The response only brings the data, so the extra 500 ms leave time for drawing the points.
 */
const pointsArrive = (page: Page) => page.waitForResponse(/findAppTaskPointPositionList/).then(() => page.waitForTimeout(500));

/** Average time per frame during a gesture, in ms. */
export async function gestureTime(page: Page, gesture: 'pinch' | 'pan'): Promise<number> {
  const session = await page.context().newCDPSession(page);
  const middle = { x: 190, y: 430, gestureSourceType: 'touch' } as const;
  const pinch = () => session.send('Input.synthesizePinchGesture', { ...middle, scaleFactor: 3, relativeSpeed: 300 });
  const pan = () => session.send('Input.synthesizeScrollGesture', { ...middle, xDistance: -150, yDistance: -350, speed: 400 });
  // Zooms in before the recording starts, so that these frames don't count towards the pan.
  if (gesture === 'pan') await pinch();
  // The loop inside is not awaited, so this returns at once with a handle to an array that keeps
  // growing during the gesture. `jsonValue` copies its state afterwards.
  const frames = await page.evaluateHandle(() => {
    const times: number[] = [];
    void (async () => {
      for (;;) times.push(await new Promise<number>(requestAnimationFrame));
    })();
    return times;
  });
  await (gesture === 'pan' ? pan() : pinch());
  const times = await frames.jsonValue();
  // There is one interval fewer than timestamps: 0, 16, 32 and 51 give 51 / 3 = 17 ms.
  return (times[times.length - 1] - times[0]) / (times.length - 1);
}

export async function frameTime(page: Page, addresses: Addresses, gesture: 'pinch' | 'pan'): Promise<number> {
  // Starts waiting before the screen opens, because the response could otherwise arrive unnoticed.
  const shown = pointsArrive(page);
  await open(page, addresses, '/plan');
  await shown;
  return gestureTime(page, gesture);
}

/** Memory growth after opening the floor plan 50 times, in kB. */
export async function growth(page: Page, addresses: Addresses): Promise<number> {
  await open(page, addresses, '/plan-map');
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  const visit = async () => {
    await page.locator('app-map .handle').first().tap();
    const shown = pointsArrive(page);
    await page.locator('app-map .floor').first().tap();
    await shown;
    await page.locator('app-plan app-back').tap();
    // The old screen must be gone before the next visit or the heap measurement, or it would count
    // as growth.
    await page.locator('app-plan').waitFor({ state: 'detached' });
  };
  // The first visits load code that stays in memory.
  for (let count = 0; count < 25; count++) await visit();
  const before = await heapUsed(page);
  for (let count = 0; count < 50; count++) await visit();
  return ((await heapUsed(page)) - before) / 1000;
}

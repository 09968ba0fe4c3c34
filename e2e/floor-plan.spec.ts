/*
 * Drives the floor plan screen in a browser and checks the drawn canvas by its pixels, because the
 * points on it are not elements that a locator could find. `placeOf` turns the coordinates of the
 * backend's reply into a place on the page, `colourAt` reads the colour there, and the touch
 * helpers drag or pinch at that same place. The places hold for an unzoomed plan, or for one that
 * is zoomed around the point itself. The later tests use the menu of buildings and floors: one for
 * the stored choice, one for an error of a single building.
 */
import type { Page } from '@playwright/test';
import sharp from 'sharp';
import { chooseInAlert } from './support/alert';
import { expect, test } from './support/test';

interface PlanPoint {
  checkPointId: number;
  pointQrNo: string;
  axisX: number;
  axisY: number;
  taskCheckPointStatus: number;
  statusUpdateTime?: string;
}

interface Place {
  x: number;
  y: number;
}

/**
 * Indexed by `taskCheckPointStatus`. The letters are lower case because `colourAt` builds its
 * result with `toString('hex')`, and the two are compared as strings.
 */
const tints = ['#065dfb', '#fc5205', '#1c8b3c'];
/** Size of the floor plans of the office tower. */
const picture = { width: 3200, height: 1640 };

/** Position of a check point on the page, for a plan that is not zoomed. The plan is rotated by 90 degrees. */
async function placeOf(page: Page, { axisX, axisY }: PlanPoint): Promise<Place> {
  const { x, y, width, height } = (await page.locator('#canvas').boundingBox())!;
  // The width of the picture runs down the page, so it is compared with the height of the canvas.
  // A canvas of 410 x 640 gives min(640 / 3200, 410 / 1640) = min(0.2, 0.25) = 0.2.
  const scale = Math.min(height / picture.width, width / picture.height);
  // `axisY` is measured from the right edge, `axisX` from the top of the vertically centred plan.
  // With a scale of 0.2 and a canvas 640 high, the point (500, 1000) lies 200 to the left of the
  // right edge and 100 below the top.
  return { x: x + width - axisY * scale, y: y + (height - picture.width * scale) / 2 + axisX * scale };
}

async function colourAt(page: Page, { x, y }: Place): Promise<string> {
  // With the scale `css`, the picture has one pixel for this clip even on a screen with a higher
  // pixel density.
  const pixel = await page.screenshot({ clip: { x, y, width: 1, height: 1 }, scale: 'css' });
  const { data } = await sharp(pixel).raw().toBuffer({ resolveWithObject: true });
  // The first three bytes are red, green and blue. An alpha byte, if there is one, is left out.
  return `#${data.subarray(0, 3).toString('hex')}`;
}

/** Makes the app believe that the browser has a GPU. */
const pretendChip = (page: Page) =>
  page.addInitScript(() => {
    const { getParameter } = WebGLRenderingContext.prototype;
    WebGLRenderingContext.prototype.getParameter = function (name) {
      // Other parameters still go to the real method, which needs the context as `this`. The
      // replacement applies to pages loaded after this call, so it has to be made before the first
      // navigation.
      return name === 0x9246 ? 'Graphics chip' : getParameter.call(this, name);
    };
  });

/** Returns a function that sends touch events at `y` plus each of the given offsets. */
async function fingersAt(page: Page, { x, y }: Place) {
  const session = await page.context().newCDPSession(page);
  // The number of offsets is the number of fingers, and none at all lifts them. The ids follow the
  // position in the list, so a finger keeps its id as long as the order stays the same: at y =
  // 400, the offsets -30 and 30 put finger 1 at 370 and finger 2 at 430.
  return (type: 'touchStart' | 'touchMove' | 'touchEnd', ...spreads: number[]) =>
    session.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: spreads.map((spread, id) => ({ x, y: y + spread, id: id + 1 })),
    });
}

/** Zooms in, and calls `look` before the fingers are lifted. */
async function pinchAt(page: Page, place: Place, look: () => Promise<void>) {
  const touch = await fingersAt(page, place);
  await touch('touchStart', -30);
  await touch('touchStart', -30, 30);
  // The distance between the fingers grows from 60 to 180 pixels in six steps. Their middle stays
  // at `place`, so the point there should not move while the plan is zoomed.
  for (let spread = 40; spread <= 90; spread += 10) await touch('touchMove', -spread, spread);
  await look();
  await touch('touchEnd');
}

for (const chip of [true, false]) {
  test(`a floor plan shows the check points of a work order, ${chip ? 'with' : 'without'} a GPU`, async ({ page, signIn }) => {
    if (chip) await pretendChip(page);
    await signIn(page);
    await page.goto('/plan');
    // Starts waiting before the work order is chosen, otherwise a quick reply could be missed.
    const reply = page.waitForResponse(/findAppTaskPointPositionList/);
    await chooseInAlert(page, 'A座写字楼每周防火巡查');
    const { listObj: points } = (await (await reply).json()) as { listObj: PlanPoint[] };
    const inspected = points.find(({ statusUpdateTime }) => statusUpdateTime)!;
    const waiting = points.find(({ statusUpdateTime }) => !statusUpdateTime)!;
    await expect(page.locator('.counters')).toContainText(`总数${points.length}`);
    // The order matters: the point without an inspection is tapped last, so its card is the one
    // whose details are opened below and have no records.
    for (const point of [inspected, waiting]) {
      const place = await placeOf(page, point);
      // Polls, because the canvas may be drawn some time after the reply has arrived.
      await expect.poll(() => colourAt(page, place)).toBe(tints[point.taskCheckPointStatus]);
      await page.touchscreen.tap(place.x, place.y);
      await expect(page.locator('.device')).toContainText(point.pointQrNo);
    }
    await page.getByRole('button', { name: '巡检详情' }).tap();
    await expect(page.getByText('暂无巡查记录')).toBeVisible();

    const place = await placeOf(page, inspected);
    const card = page.locator('.device');
    const closeCard = async () => {
      await page.touchscreen.tap(3, 800);
      await expect(card).toBeHidden();
    };
    const findPoint = () => expect.poll(() => colourAt(page, place)).toBe(tints[inspected.taskCheckPointStatus]);
    await closeCard();
    const touch = await fingersAt(page, place);
    await touch('touchStart', 0);
    // A finger that moves 40 pixels before it is lifted is a drag, which must not open the card as
    // a tap would.
    for (const move of [20, 40]) await touch('touchMove', move);
    await touch('touchEnd');
    await expect(card).toBeHidden();

    // Starts a pinch gesture with one finger on the card.
    await page.touchscreen.tap(place.x, place.y);
    await expect(card).toBeVisible();
    await pinchAt(page, place, findPoint);
    await closeCard();
    await findPoint();
    await page.touchscreen.tap(place.x, place.y);
    await page.getByRole('button', { name: '巡检详情' }).tap();
    await expect(page).toHaveURL(new RegExp(`/patrol-record/\\d+/${inspected.checkPointId}/0/0`));
    // Returning from the record must load the points again, and the card must still belong to the
    // same point afterwards.
    const reloaded = page.waitForResponse(/findAppTaskPointPositionList/);
    await page.locator('app-patrol-record').getByLabel('返回').tap();
    await reloaded;
    await expect(page.locator('app-patrol-record')).toHaveCount(0);
    await expect(card).toContainText(inspected.pointQrNo);
    await closeCard();
    await findPoint();
  });
}

test('a floor chosen in the menu is shown again on the next visit', async ({ page, signIn }) => {
  await signIn(page);
  await page.goto('/plan');
  await chooseInAlert(page, '全区域年度联合巡查');
  await page.getByLabel('打开建筑物楼层').tap();
  const menu = page.locator('app-plan ion-menu');
  // The first tap folds the building up, which removes its floors from the menu. The second one
  // brings them back.
  await menu.getByText(/^会议中心/).tap();
  await expect(menu.getByText('4层 (35/')).toHaveCount(0);
  await menu.getByText(/^会议中心/).tap();
  // The next visit is a full page load. It must not start before the choice has been stored, or
  // the request could be cancelled.
  const stored = page.waitForResponse(/updateUserProject/);
  await menu.getByText(/^4层 \(35/).tap();
  await stored;
  await expect(page.locator('.counters')).toContainText('总数35');

  await page.goto('/plan');
  await expect(page.locator('.counters')).toContainText('总数35');
});

test('an error for the floors of one building is shown in the menu, and the others still load', async ({
  page,
  backend,
  signIn,
}) => {
  const [{ id }] = await backend.records<{ id: number }>('buildings', { buildingName: '会议中心' });
  await page.route(/findBuildingFloorMetroCheckPointCount/, (route) => {
    const isRefused = decodeURIComponent(route.request().postData() ?? '').includes(`"buildingId":${id}`);
    // The HTTP status stays 200, and the error is in the body of the reply.
    return isRefused ? route.fulfill({ json: { status: 500, msg: '没有权限' } }) : route.continue();
  });
  await signIn(page);
  await page.goto('/plan');
  await chooseInAlert(page, '全区域年度联合巡查');
  await expect(page.locator('.counters')).toContainText(/总数\d/);
  await page.getByLabel('打开建筑物楼层').tap();
  const refused = page.locator('app-retry', { hasText: '没有权限' });
  // The error is shown in the menu, not on top of the plan.
  await expect(refused).toHaveCount(1);
  await expect(page.locator('app-plan ion-menu').getByText('会议中心 (-/-)')).toBeVisible();
  // The route has to go before the retry button is tapped, or the second attempt would be refused
  // as well.
  await page.unrouteAll();
  await refused.getByRole('button').tap();
  await expect(refused).toHaveCount(0);
  await expect(page.locator('app-plan ion-menu').getByText(/会议中心 \(\d+/)).toBeVisible();
});

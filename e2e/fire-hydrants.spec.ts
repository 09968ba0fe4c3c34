/*
 * Drives the hydrant screens in a browser and checks the outcome on the page and in the records of
 * the test backend. The first test follows one stored check point through a search, a save without
 * changes and a move, reading its record again after each save. The next two give the backend
 * prepared replies, so that they know what the map has to draw, and look for hydrants by the
 * colour of its pixels. The last one binds a sensor and then unbinds the same one, so its second
 * half depends on its first.
 */
import type { Page } from '@playwright/test';
import { colorIn } from './support/charts';
import { shown } from './support/screen';
import { expect, test } from './support/test';

/**
 * Holds one place in two coordinate systems. The numbers are hundred-thousandths of a degree, so
 * 12_150_300 means a longitude of 121.503.
 */
interface Point {
  id: number;
  qrNo: string;
  pointLocation: string;
  lng: number;
  lat: number;
  baiduLng: number;
  baiduLat: number;
}

/** Taps the map at an offset from its centre, in pixels. */
async function tapMap(page: Page, right: number, down: number) {
  // Several maps can be in the document at once, and boundingBox refuses more than one match,
  // hence last(). A box of 400 by 600 at the origin and the offsets 0 and -15 give a tap at 200,
  // 285.
  const { x, y, width, height } = (await page.locator('app-street-map').last().boundingBox())!;
  await page.touchscreen.tap(x + width / 2 + right, y + height / 2 + down);
}

test('a hydrant is found on the map and moved, even if the tiles do not load', async ({ page, signIn, backend }) => {
  // The check point is reached in two steps, from a bound sensor to its device and from there to
  // the place. Without a bound hydrant in project 11 the destructuring throws.
  const [{ deviceId }] = await backend.records<{ deviceId: number }>('sensors', {
    family: 'hydrant',
    projectId: 11,
    bound: true,
  });
  const [{ checkPointId }] = await backend.records<{ checkPointId: number }>('devices', { id: deviceId });
  // Queries the backend on each call, so a later call sees what has been saved since.
  const find = async () => (await backend.records<Point>('checkPoints', { id: checkPointId }))[0];
  const before = await find();
  await page.route('**/tiles/**', (route) => route.abort());
  await page.context().grantPermissions(['geolocation']);
  await page.context().setGeolocation({ latitude: 31.24, longitude: 121.5 });
  await signIn(page);

  await page.goto('/fire-hydrantn-map');
  const map = shown(page, 'app-fire-hydrantn-map');
  // A count of 0 does not match, so this waits until hydrants have arrived.
  await expect(map.locator('.all strong')).toHaveText(/[1-9]/);
  await expect(map.locator('.map-here')).toBeAttached();
  await map.getByRole('searchbox').fill(before.qrNo);
  await page.waitForResponse(/findHydrantDeviceCheckPoints/);
  await page.waitForTimeout(1000);
  // The tap goes just above the centre, so it can hit the hydrant only after the search has
  // centred the map on it.
  await tapMap(page, 0, -15);
  await expect(map.getByText(`巡检点ID：${before.qrNo}`)).toBeVisible();
  await map.getByText('查看').tap();

  await page.getByText('编辑').tap();
  await expect(page.getByRole('textbox', { name: '位置' })).toHaveValue(before.pointLocation);
  // Saving without changes keeps the exact coordinates.
  await page.getByText('完成').tap();
  await expect(page.getByText('修改成功')).toBeVisible();
  // The same message confirms the later saves too. If it were still on screen, the next check
  // could pass on the old one.
  await expect(page.getByText('修改成功')).toBeHidden();
  const { baiduLng, baiduLat } = before;
  expect(await find()).toMatchObject({ lng: before.lng, lat: before.lat, baiduLng, baiduLat });

  // The map opens at the hydrant, not at the position of the phone.
  await page.getByText('编辑').tap();
  await page.getByLabel('在地图上选择位置').tap();
  await expect(page.locator('.map-pin')).toBeAttached();
  await page.locator('app-map').getByText('确定').tap();
  await page.getByText('完成').tap();
  await expect(page.getByText('修改成功')).toBeVisible();
  await expect(page.getByText('修改成功')).toBeHidden();
  expect(await find()).toMatchObject({ baiduLng, baiduLat });

  await page.getByText('编辑').tap();
  await page.getByLabel('在地图上选择位置').tap();
  // A checked first entry shows that the addresses for the old place have loaded, before the tap
  // asks for those of a new one.
  await expect(page.getByRole('radio').first()).toBeChecked();
  await tapMap(page, 60, -100);
  await expect(page.locator('.map-pin')).toBeAttached();
  await page.getByRole('radio').nth(1).tap();
  // Read before confirming, while the list is still open, to compare it with the text box and the
  // stored record.
  const address = (await page.getByRole('radio').nth(1).textContent())!.trim();
  await page.locator('app-map').getByText('确定').tap();
  await expect(page.getByRole('textbox', { name: '位置' })).toHaveValue(address);
  await page.getByText('完成').tap();
  await expect(page.getByText('修改成功')).toBeVisible();
  // Both pairs must have moved together: the last check wants baiduLng to exceed lng by more than
  // 630 and less than 670.
  const after = await find();
  expect(after.pointLocation).toBe(address);
  expect(after.baiduLng).not.toBe(before.baiduLng);
  // The coordinate systems differ by a few hundred metres.
  expect(Math.abs(after.baiduLng - after.lng - 650)).toBeLessThan(20);
});

test('overlapping hydrants can be selected from a list, and those without coordinates are mentioned', async ({
  page,
  signIn,
  backend,
}) => {
  // A longitude of 0 also makes the latitude 0 through the && operator, so hydrant(5, 1, 0) has no
  // coordinates. Hydrants that use the default longitude lie on exactly the same spot.
  const hydrant = (deviceId: number, deviceStatus: number, lng = 12_150_300) => ({
    ...{ deviceId, deviceStatus, lng, lat: lng && 3_123_500 },
    ...{ pointName: `${deviceId}层消火栓`, pointQrNo: `AA${deviceId}`, pointLocationDesc: '东侧' },
  });
  // Replaces a single reply with a successful one, so each search needs its own call beforehand.
  const answer = (...checkPointList: object[]) =>
    backend.fail({ path: 'findHydrantDeviceCheckPoints', reply: { status: 200, object: { checkPointList } }, times: 1 });
  // The first three share a spot, with the faulty one sent first. The fourth lies 600 units, or
  // 0.006 degrees, further east.
  await answer(hydrant(1, 2), hydrant(2, 1), hydrant(3, 1), hydrant(4, 1, 12_150_900));
  await signIn(page);
  await page.goto('/fire-hydrantn-map');
  const map = shown(page, 'app-fire-hydrantn-map');
  const streets = map.locator('app-street-map');
  // Hydrants with faults are drawn on top.
  const red = '#ef3e2e';
  await expect.poll(async () => (await colorIn(streets, red)).share).toBeGreaterThan(1);
  // The position of the lowest red pixel is counted from the corner of the canvas, whereas a tap
  // needs page coordinates, so the two are added.
  const [{ x, y }, { lowest }] = [(await streets.locator('canvas').boundingBox())!, await colorIn(streets, red)];
  await page.touchscreen.tap(x + lowest.x, y + lowest.y - 5);
  // An array must match in number and order, so this also proves that the distant fourth hydrant
  // is not offered.
  await expect(map.locator('.offered button')).toHaveText([/1层/, /3层/, /2层/]);
  await map.getByText('3层消火栓').tap();
  await expect(map.getByText('巡检点ID：AA3')).toBeVisible();

  await answer(hydrant(5, 1, 0));
  await map.getByRole('searchbox').fill('AA5');
  await expect(map.getByText('找到的消火栓没有设置地图位置')).toBeVisible();
  await expect(map.getByText('巡检点ID：AA5')).toBeVisible();

  await answer(hydrant(5, 1, 0), hydrant(6, 2, 0), hydrant(7, 1));
  await map.getByRole('searchbox').fill('AA');
  await expect(map.getByText('2个消火栓未标注位置')).toBeVisible();
});

test('the map says that it loads, and opens where a hydrant is in sight', async ({ page, signIn, backend }) => {
  const checkPointList = [{ deviceId: 1, deviceStatus: 2, lng: 12_150_300, lat: 3_123_500 }];
  // The delay keeps the loading text on screen long enough to be seen.
  await backend.fail({ path: 'findHydrantDeviceCheckPoints', reply: { status: 200, object: { checkPointList } }, delay: 2000 });
  await page.context().grantPermissions(['geolocation']);
  // About 1.5 km from the hydrant.
  await page.context().setGeolocation({ latitude: 31.235, longitude: 121.488 });
  await signIn(page);
  await page.goto('/fire-hydrantn-map');
  const map = shown(page, 'app-fire-hydrantn-map');
  await expect(map.getByText('加载中')).toBeVisible();
  await expect(map.getByText('加载中')).toBeHidden();
  await expect(map.locator('.map-here')).toBeAttached();
  await expect.poll(async () => (await colorIn(map.locator('app-street-map'), '#ef3e2e')).share).toBeGreaterThan(0);
});

test('a hydrant is bound at its check point, and unbound', async ({ page, signIn, backend }) => {
  await signIn(page);
  await page.goto('/fire-hydrant-list');
  const list = shown(page, 'app-fire-hydrant-list');
  await list.getByLabel('更多').tap();
  await page.getByRole('button', { name: '绑定', exact: true }).tap();
  const form = shown(page, 'app-fire-hydran-add');
  // A device cannot be chosen before its check point; choosing the check point then fills in the
  // device and the location.
  await form.getByRole('button', { name: '设备名称' }).tap();
  await expect(page.getByText('请先选择巡查点')).toBeVisible();
  await form.getByRole('button', { name: '巡查点名称' }).tap();
  await page.getByRole('radio').first().tap();
  await expect(form.getByRole('button', { name: '设备名称' })).toContainText('智能消火栓');
  const place = form.getByRole('textbox', { name: '位置' });
  await expect(place).not.toHaveValue('');
  await place.fill('东门外');
  const sensor = form.getByRole('textbox', { name: '传感器ID' });
  await sensor.fill('c-new-1');
  await form.getByText('完成').tap();
  await expect(page.getByText('请输入正确的传感器ID')).toBeVisible();
  await sensor.fill('C-NEW-1');
  // Fails one save only. The second tap on the same form must succeed without any input being
  // repeated.
  await backend.fail({ path: 'modifyCheckPoint', reply: { status: 500 }, times: 1 });
  await form.getByText('完成').tap();
  await expect(page.getByText('修改失败')).toBeVisible();
  await form.getByText('完成').tap();
  await expect(page.getByText('新增成功')).toBeVisible();
  const saved = await backend.records<object>('sensors', { sensorNo: 'C-NEW-1' });
  // The array also fixes the length, so the failed first attempt must not have left a second
  // sensor behind. The limits were never typed in.
  expect(saved).toMatchObject([{ bound: true, minValue: 30, maxValue: 100 }]);

  await list.getByLabel('更多').tap();
  await page.getByRole('button', { name: '解绑', exact: true }).tap();
  const unbinding = shown(page, 'app-fire-hydran-delete');
  await unbinding.getByLabel('搜索类型').tap();
  await page.getByRole('button', { name: '传感器ID' }).tap();
  // Part of the number in lower case is enough here, although the form refused a lower-case
  // number.
  await unbinding.getByPlaceholder('请输入传感器ID').fill('c-new');
  await expect(unbinding.locator('app-device-card')).toHaveCount(1);
  await unbinding.locator('app-device-card').tap();
  await unbinding.getByText('删除').tap();
  await expect(page.getByText('解绑成功')).toBeVisible();
  expect(await backend.records('sensors', { sensorNo: 'C-NEW-1', bound: true })).toEqual([]);
});

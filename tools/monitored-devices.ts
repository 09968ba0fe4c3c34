/*
 * Measures long device lists, the hydrant map and the chart of a gauge with large, made-up
 * responses, so that the amount of data is the same in every run. The `page.route` handlers are
 * installed before signing in and opening the screen, so the app's first request already meets
 * them. Lists go through `openList` and `fling`, the map uses `gestureTime`, and the chart is
 * timed inside the page. `chooseLinkable` only prepares a screen and leaves the measuring to its
 * caller.
 */
import type { Page } from '@playwright/test';
import { gestureTime } from './floor-plans';
import { signIn, type Addresses } from '../e2e/support/session';

const total = 5000;
/** Number of rows in the first response. Scrolling loads the others. */
const first = 4900;

/**
 * The values repeat every 130 devices, and some lie outside the limits of 15 and 120. Device 4,900
 * has 4900 % 130 = 90, shown as `0.9MPa`.
 */
const gauge = (id: number) => ({
  id,
  deviceId: id,
  deviceType: 2,
  deviceSysName: '水压监测终端',
  qrNo: `AA${id}`,
  pointQrNo: `BB${id}`,
  sensorNo: `86${id}`,
  imgUrl: 'assets/img/water.png',
  presentValue: id % 130,
  presentValueDesc: `${(id % 130) / 100}MPa`,
  minValue: 15,
  maxValue: 120,
  unit: 'MPa',
  signalIntensityDesc: '4',
  deviceStatus: 1,
  electricQuantity: id,
  buildingNameDesc: 'A座写字楼',
  buildingFloorNameDesc: '1层',
  pointLocation: '西侧',
});

/**
 * `from` counts from 0 and `to` is exclusive, while IDs start at 1: `rows(0, 3)` has the IDs 1, 2
 * and 3. If `from` is not below `to`, the result is empty.
 */
const rows = (from: number, to: number) => Array.from({ length: Math.max(0, to - from) }, (_, index) => gauge(from + index + 1));

/** Large lists by URL, each with the request that loads its rows. */
const lists = {
  '/watergage-list': '**/water/device/findWaterDeviceList/*',
  '/device-details?type=0': '**/device/findDeviceList/*',
};

async function openList(page: Page, addresses: Addresses, list: keyof typeof lists) {
  await page.route(lists[list], (route) => {
    // The request body is a form whose field `json` contains the page number and size.
    const asked = JSON.parse(new URLSearchParams(route.request().postData() ?? '').get('json') ?? '{}') as Record<string, number>;
    // Page 1 has 4,900 rows whatever size was asked for, so later pages are counted from there.
    // With a size of 20, page 2 starts at row 4,900 and page 6 at 4,980, while page 7 starts at
    // 5,000 and is empty.
    const start = first + (asked['pageIndex'] - 2) * asked['pageSize'];
    const listObj = asked['pageIndex'] === 1 ? rows(0, first) : rows(start, Math.min(start + asked['pageSize'], total));
    return route.fulfill({ json: { status: 200, listObj, totalCount: total } });
  });
  await signIn(page, addresses);
  await page.goto(addresses.appUrl + list);
  await page.locator('app-long-list > *').first().waitFor();
}

/** Scrolls the list like a fast swipe. Returns the longest frame in ms. */
const fling = (page: Page, isNearEnd: boolean) =>
  page.evaluate(async (isNearEnd) => {
    const content = document.querySelector('app-long-list')?.closest('ion-content');
    // `ion-content` scrolls an element inside its shadow root, not itself.
    const scroller = content!.shadowRoot!.querySelector('.inner-scroll')!;
    if (isNearEnd) scroller.scrollTop = 0.98 * scroller.scrollHeight;
    // Lets the work caused by opening the list or jumping to its end finish, so that it doesn't
    // count as a long frame.
    await new Promise((resolve) => setTimeout(resolve, 1500));
    const start = scroller.scrollTop;
    let last = await new Promise(requestAnimationFrame);
    let longest = 0;
    for (let frame = 0; frame < 180; frame++) {
      // 180 steps of 67 pixels make up to 12,060 pixels, fewer if the list ends earlier.
      scroller.scrollTop += 67;
      const now = await new Promise(requestAnimationFrame);
      longest = Math.max(longest, now - last);
      last = now;
    }
    // Without this check, a list that stands still would yield an excellent result.
    if (scroller.scrollTop === start) throw new Error('The list did not scroll');
    return longest;
  }, isNearEnd);

/** Longest frame while scrolling 5,000 devices, both at the start and near the end of the list, in ms. */
export async function longestFrame(page: Page, addresses: Addresses, list: keyof typeof lists): Promise<number> {
  await openList(page, addresses, list);
  return Math.max(await fling(page, false), await fling(page, true));
}

/** Prepares the picker for linked devices with 5,000 devices. The next tap opens it. */
export async function chooseLinkable(page: Page, addresses: Addresses) {
  const listObj = Array.from({ length: total }, (_, index) => ({
    ...{ id: index + 1, deviceName: '水压监测终端', qrNo: `AA${index}`, imgUrl: 'assets/img/water.png' },
    ...{ buildingName: `${index % 5}座`, buildingFloorName: `${index % 100}层`, pointLocation: '西侧' },
  }));
  // Every request gets all 5,000 devices, regardless of the page it asks for.
  await page.route('**/device/findDeviceList/*', (route) => route.fulfill({ json: { status: 200, listObj, totalCount: total } }));
  await signIn(page, addresses);
  await page.goto(`${addresses.appUrl}/acousto-add`);
  await page.getByRole('button', { name: '关联', exact: true }).tap();
  await page.locator('app-acousto-linkage ion-select').tap();
  await page.locator('ion-alert').getByText('水压').tap();
}

/** Average time per frame while zooming or moving the map with 500 hydrants, in ms. */
export async function hydrantMapTime(page: Page, addresses: Addresses, gesture: 'pinch' | 'pan'): Promise<number> {
  // A grid of 25 columns and 20 rows, 40 units apart: index 27 is in column 2 of row 1. Indexes
  // divisible by 9 get status 2, which makes 56 devices and matches `failDevice` below.
  const checkPointList = Array.from({ length: 500 }, (_, index) => ({
    deviceId: index,
    deviceStatus: index % 9 ? 1 : 2,
    lng: 12150300 + (index % 25) * 40,
    lat: 3123500 + Math.floor(index / 25) * 40,
  }));
  const object = { hydrantDeviceNum: { failDevice: 56, deviceTotal: 500 }, checkPointList };
  await page.route('**/findHydrantDeviceCheckPoints/*', (route) => route.fulfill({ json: { status: 200, object } }));
  await signIn(page, addresses);
  await page.goto(`${addresses.appUrl}/fire-hydrantn-map`);
  await page.locator('app-street-map canvas').waitFor();
  await page.waitForTimeout(3000);
  return gestureTime(page, gesture);
}

/** Time from tapping a gauge until its chart with 10,000 readings is drawn, in ms. */
export async function curveTime(page: Page, addresses: Addresses): Promise<number> {
  // Every 97th reading is null, so the chart also has to cope with gaps.
  const listObj = Array.from({ length: 10_000 }, (_, index) => ({
    timeDesc: `${index}`,
    presentValue: index % 97 ? Math.round(60 + 30 * Math.sin(index / 300) + (index % 7)) : null,
  }));
  await page.route('**/findWaterDeviceRecordCurveChart/*', (route) => route.fulfill({ json: { status: 200, listObj } }));
  await signIn(page, addresses);
  await page.goto(`${addresses.appUrl}/watergage-list`);
  await page.locator('app-device-card').first().waitFor();
  await page.waitForTimeout(1000);
  // Capturing on the window runs before handlers further down, so the mark precedes the app's own
  // work for the tap.
  await page.evaluate(() => addEventListener('click', () => performance.mark('tap'), { once: true, capture: true }));
  await page.locator('app-device-card .body').first().tap();
  // Runs repeatedly until the result is truthy. It looks at a single column of pixels in the
  // middle of the canvas, which the line must cross.
  const drawn = await page.waitForFunction(() => {
    const [tapped] = performance.getEntriesByName('tap');
    const canvas = document.querySelector<HTMLCanvasElement>('app-value-curves canvas');
    const { data = [] } = canvas?.getContext('2d')?.getImageData(canvas.width / 2, 0, 1, canvas.height) ?? {};
    // #10aeff is the line colour in value-curve.ts.
    const isLine = [...data].some((red, at) => at % 4 === 0 && red === 0x10 && data[at + 1] === 0xae && data[at + 2] === 0xff);
    return tapped && isLine && performance.now() - tapped.startTime;
  });
  return Number(await drawn.jsonValue());
}

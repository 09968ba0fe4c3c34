/*
 * Checks charts by the colours found in them, using `expectDrawn` and `colorIn`. Each test first
 * sets a prepared report as the backend's answer, then signs in and opens the screen, so the
 * expected colours follow from known numbers.
 */
import { colorIn, expectDrawn } from './support/charts';
import { expect, test } from './support/test';

/**
 * Half-hour labels from 0:00 to 23:30. Index 5 gives hour 2 and, being odd, '2:30'.
 */
const times = Array.from({ length: 48 }, (_, half) => `${Math.floor(half / 2)}:${half % 2 ? '30' : '00'}`);

for (const { family, screen } of [
  { family: 'water-gauge', screen: 'watergage-detail' },
  { family: 'hydrant', screen: 'fire-hydrant-detail' },
]) {
  test(`/${screen} shows a pressure chart with its limits`, async ({ page, signIn, backend }) => {
    const [{ deviceId }] = await backend.records<{ deviceId: number }>('sensors', { family, bound: true, projectId: 11 });
    // Values rise from 60 to 99 until 19:30. The last eight entries, from 20:00 on, are null, like
    // hours without a measurement.
    const listObj = times.map((timeDesc, half) => ({ timeDesc, presentValue: half < 40 ? 60 + half : null }));
    await backend.fail({ path: 'findWaterDeviceRecordCurveChart', reply: { status: 200, listObj } });
    await signIn(page);
    await page.goto(`/${screen}/${deviceId}`);
    const chart = page.locator('app-value-curves app-chart');
    await expectDrawn(chart, '#10aeff', 50);
    await expectDrawn(chart, '#fe5741', 60);
  });
}

test('a ring chart omits the entries that are turned off in its legend', async ({ page, signIn, backend }) => {
  const [red, grey] = ['#fb4142', '#e0e0e0'];
  // One kind accounts for all seven events, so turning it off leaves no red in the ring.
  const object = { waterTotal: 7, superHigh: 7, lowPower: null, ultralow: 0, offLine: 0 };
  await backend.fail({ path: 'findWaterDeviceEventSummaryReport', reply: { status: 200, object } });
  await signIn(page);
  await page.goto('/alarm-event');
  const chart = page.locator('app-event-charts app-chart').first();
  await expectDrawn(chart, red, 20);
  await chart.tap({ position: (await colorIn(chart, red)).lowest });
  // Waits for the redrawn chart, because the next line reads the colour just once.
  await expectDrawn(chart, grey, 20);
  expect((await colorIn(chart, red)).share).toBe(0);
});

test('the fires of a year stand out among other events', async ({ page, signIn, backend }) => {
  // Days 0, 90, 180, 270 and 360 have a fire. `Date.UTC` carries surplus days into later months,
  // so day 90 becomes 1 April.
  const fireEventReportList = Array.from({ length: 365 }, (_, day) => ({
    createTime: new Date(Date.UTC(2026, 0, 1 + day)).toISOString().slice(0, 10),
    ...{ fireEvent: day % 90 ? 0 : 1, faultEvent: 4, monitorEvent: null, offLineEvent: 9, eventTotal: 14 },
  }));
  const object = { fireAlarmEventList: [], totalCount: 0, fireEventReportList };
  await backend.fail({ path: 'findFireAlarmListApp', reply: { status: 200, object } });
  await signIn(page);
  await page.goto('/fire-engine');
  const chart = page.locator('app-event-charts app-chart').first();
  // Four or five bars, each ten pixels wide.
  await expectDrawn(chart, '#e60001', 10);
});

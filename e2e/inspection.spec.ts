/*
 * Drives the list of check records through search, filters and scrolling, and compares the request
 * body that the app sends with what the screen shows. Each expected request is awaited through a
 * promise created before the tap or input that triggers it. The steps build on each other: the
 * filters chosen in the middle decide the rows at the end.
 */
import type { Request } from '@playwright/test';
import { expect, test } from './support/test';

/**
 * The body is form-encoded, with the query as JSON text in its json field. Without a body or
 * field, JSON.parse gets an empty string and throws, so the test fails instead of comparing
 * nothing.
 */
const sent = (request: Request) =>
  JSON.parse(new URLSearchParams(request.postData() ?? '').get('json') ?? '') as Record<string, unknown>;

test('check records are searched, filtered and paged through to the end', async ({ page, signIn }) => {
  const asked = () => page.waitForRequest(/findCheckRecordList/).then(sent);
  await signIn(page);
  const first = asked();
  await page.goto('/inspection');
  expect(await first).toMatchObject({ startDate: expect.stringMatching(/-01$/), pageIndex: 1, checkResults: [], checkTypes: [] });

  const rows = page.locator('app-inspection .record');
  const pageSize = 15;
  // Each retry scrolls to the row that is last by then, so pages load one after another. More than
  // 45 rows needs a fourth page.
  await expect(async () => {
    await rows.last().scrollIntoViewIfNeeded();
    expect(await rows.count()).toBeGreaterThan(3 * pageSize);
  }).toPass();
  // A record with several devices has several rows, which may be on different pages.
  expect((await rows.count()) % pageSize).toBe(0);

  await page.getByLabel('搜索类型').tap();
  await page.locator('app-more').getByText('执行人').tap();
  const search = asked();
  await page.getByPlaceholder('执行人').fill('李建国');
  expect(await search).toMatchObject({ checkerName: '李建国', checkPointName: '' });

  await page.getByLabel('筛选', { exact: true }).tap();
  await page.getByRole('button', { name: '重置' }).tap();
  await page.getByRole('button', { name: '所有楼层' }).tap();
  await expect(page.getByText('请选择建筑物').last()).toBeVisible();
  await page.getByRole('button', { name: '请选择建筑物' }).tap();
  await page.getByRole('radio', { name: 'A座写字楼' }).tap();
  for (const name of ['故障', '全部']) await page.getByRole('button', { name }).first().tap();
  const filtered = asked();
  await page.getByRole('button', { name: '确定' }).tap();
  expect(await filtered).toMatchObject({ startDate: '', checkerName: '', buildingIds: [101], checkResults: [1] });

  await expect(rows.first()).toContainText('故障');

  // A filter that was selected but not confirmed applies when the list is loaded the next time.
  const filters = page.getByLabel(/^清除筛选/);
  await page.getByLabel('筛选', { exact: true }).tap();
  await page.getByRole('button', { name: '巡查', exact: true }).tap();
  // Closes the panel without 确定, so 巡查 stays selected but not applied. Emptying the search box
  // below then loads the list with it.
  await page.touchscreen.tap(10, 400);
  await expect(page.getByRole('button', { name: '确定' })).toBeHidden();
  await expect(filters).toHaveText('A座写字楼/故障');
  await page.getByPlaceholder('执行人').fill('');
  await expect(filters).toHaveText('A座写字楼/故障/巡查');
  await expect(async () => {
    await rows.last().scrollIntoViewIfNeeded();
    await expect(page.getByText('到底了')).toBeVisible({ timeout: 100 });
  }).toPass();
  expect(await rows.count()).toBeGreaterThan(pageSize);
  await rows.last().tap();
  await expect(page.locator('app-patrol-record').getByText('故障').first()).toBeVisible();
});

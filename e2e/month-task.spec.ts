/*
 * Checks in the browser that monthly statistics, work order lists and check point lists agree with
 * each other and with the backend's totals. The list tests go through loadAll, which scrolls until
 * the end marker shows and hands back a locator to count. Expected numbers are read from the
 * running app or its replies, so they follow the test data. The other two tests replace a piece of
 * the surroundings first, a phone bridge or a backend reply, and must do so before the page loads.
 */
import type { Locator } from '@playwright/test';
import { dateText } from '../backend/site/time';
import { expect, test } from './support/test';

/** Scrolls until all pages of a list are loaded. */
async function loadAll(screen: Locator): Promise<Locator> {
  // A locator is evaluated anew at each use, so the returned value also counts cards that were
  // added after this line.
  const rows = screen.locator('ion-content .ui-card');
  // Repeats both steps until they pass together: a scroll may load another page, which moves the
  // last card further down.
  await expect(async () => {
    await rows.last().scrollIntoViewIfNeeded();
    await expect(screen.getByText('到底了')).toBeVisible({ timeout: 500 });
  }).toPass();
  return rows;
}

test('the monthly figures match the lists of work orders and check points that they open', async ({ page, signIn }) => {
  await signIn(page);
  await page.goto('/work-statistics');
  const ring = page.locator('app-progress-circle figure', { hasText: '未完成' }).locator('strong');
  // The number is read once below, without retrying, so the ring must have left its initial 0 by
  // then.
  await expect(ring).not.toHaveText('0');
  const count = Number(await ring.textContent());
  await page.getByText('查看详情').tap();
  await page.getByText(`未完成 ${count}`).tap();

  const rows = await loadAll(page.locator('app-work-overview'));
  await expect(rows).toHaveCount(count);

  // A card with "总巡查点：12" gives 12, which the counters of the opened sheet must add up to, for
  // example 9 + 3.
  const points = Number(/总巡查点：(\d+)/.exec((await rows.last().textContent())!)![1]);
  await rows.last().tap();
  const counts = page.locator('app-sheet-card .ui-counters strong');
  await expect.poll(async () => (await counts.allTextContents()).reduce((sum, text) => sum + Number(text), 0)).toBe(points);
});

test('check points of the same work order and time are all listed', async ({ page, signIn }) => {
  await signIn(page);
  await page.goto(`/overview-inspect?creatTime=${dateText().slice(0, 7)}`, { waitUntil: 'networkidle' });
  // Waiting starts before the text is filled in, otherwise a fast reply could pass unnoticed.
  const response = page.waitForResponse(/findCheckOverviewList/);
  await page.getByPlaceholder('巡查点名称').fill('控制室');
  const { totalCount } = (await (await response).json()) as { totalCount: number };
  expect(totalCount).toBeGreaterThan(20);
  await expect(await loadAll(page.locator('app-overview-inspect'))).toHaveCount(totalCount);
});

test('the shared link to a monthly report contains no access token', async ({ page, signIn }) => {
  // Runs before the page's own scripts at every load, so the list of shared links starts empty
  // again after a navigation.
  await page.addInitScript(() => {
    const shared: unknown[] = [];
    const weChat = {
      isInstalled: () => Promise.resolve({ installed: true }),
      shareLink: (link: object) => Promise.resolve(void shared.push(link)),
    };
    Object.assign(window, { shared, qorvanePhone: { weChat } });
  });
  await signIn(page);
  await page.goto('/work-statistics');
  await page.getByLabel('分享').tap();
  await page.locator('app-share').getByText('QQ').tap();
  await expect(page.getByText('请先安装客户端')).toBeVisible();
  await page.locator('app-share').getByText('朋友圈').tap();
  const month = dateText().slice(0, 7);
  // Comparing the whole list also proves that the attempt with QQ shared nothing. For the month
  // 2027-01 the description starts with 1 and the address ends in 2027-01.
  expect(await page.evaluate(() => (window as unknown as { shared: unknown[] }).shared)).toEqual([
    {
      title: '一份来自澜湾国际中心的维保月报，请查收',
      description: `${Number(month.slice(5))}月份维保月报，请及时查看`,
      thumbnail: 'https://report.example.com/img/share.png',
      url: `https://report.example.com/record/share5.html?projectId=11&date=${month}`,
      scene: 1,
    },
  ]);
});

test('missing counts of work orders are shown as "-" instead of 0', async ({ page, backend, signIn }) => {
  // The work order carries no counts at all, which is the case that must appear as "-".
  const object = { list: [{ id: 7, taskName: '夜巡', taskStatus: 1 }], totalCount: 1 };
  await backend.fail({ path: 'findMyTaskList', reply: { status: 200, object } });
  await signIn(page);
  for (const [address, role, counts] of [
    ['/work-overview?creatTime=2027-01', 'tab', ['已完成 -', '未完成 -']],
    ['/task-list', 'button', ['- 执行中', '- 审核中']],
  ] as const) {
    await page.goto(address);
    await expect(page.getByText('夜巡')).toBeVisible();
    for (const name of counts) await expect(page.getByRole(role, { name })).toBeVisible();
  }
});

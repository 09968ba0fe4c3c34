import { expect, test } from './support/test';

const refusal = '没有查看的权限';
const lost = '连接错误，请稍后重试';

/** What the backend answers, and what a screen must then say. */
const answers = [
  { name: 'refused', answer: { reply: { status: 500, msg: refusal } }, told: new RegExp(refusal) },
  { name: 'lost', answer: { status: 500 }, told: new RegExp(lost) },
  { name: 'empty', answer: { reply: { status: 220 } }, told: undefined },
];

/** Screens that show a list, figures or a record. */
const areas = {
  'work orders': [
    '/task-list',
    '/check-point/7009/1',
    '/inspect/7009/20001',
    '/patrol-record/0/20001/0/0',
    '/inspection',
    '/sheet-inspect?id=7009',
    '/download-list',
    '/publish-task-list',
    '/edit-task?id=7009',
  ],
  'check points and repairs': [
    '/summary',
    '/point-info?id=20001',
    '/device-details?type=2&point=1',
    '/fault-repair',
    '/orders-details?id=8001',
    '/failure-report',
    '/record-echart',
    '/work-statistics',
    '/work-overview?creatTime=2027-01',
    '/overview-inspect?creatTime=2027-01',
  ],
  devices: [
    '/watergage-list',
    '/watergage-info',
    '/watergage-detail/50019',
    '/immersion-list',
    '/smoke-list',
    '/fire-hydrant-list',
    '/electrical-fire',
    '/acousto-device',
    '/acousto-unbind',
    '/eye-list',
  ],
  events: [
    '/alarm-event',
    '/immersion-event',
    '/smoke-event',
    '/fire-hydrant-event',
    '/electrical-alarm-event',
    '/acousto-event',
    '/fireeye-event',
    '/fire-list',
    '/fire-engine',
    '/earl-stage',
    '/vesa-event',
  ],
  'messages and settings': [
    '/tabs/tab4',
    '/message-item?msgType=4&alarmMsg=2',
    '/news-list',
    '/solution-list',
    '/theme',
    '/clarity',
  ],
};

for (const { name, answer, told } of answers) {
  for (const [area, screens] of Object.entries(areas)) {
    test(`${area}: what is ${name} is called so`, async ({ page, backend, signIn }) => {
      // The app starts anew for each of the screens.
      test.slow();
      await signIn(page);
      // The user may do all that he could do before.
      await backend.fail({ path: 'findByOrgUserProjectPermission', delay: 1 });
      await backend.fail({ path: '/', ...answer });
      for (const screen of screens) {
        await page.goto(screen);
        const missing = page.locator('app-retry');
        const none = page.locator('.ui-empty, app-more-rows p');
        if (told) await expect(missing.filter({ hasText: told }).first(), screen).toBeVisible();
        else await expect(none.first(), screen).toBeVisible();
        await expect(told ? none : missing, screen).toHaveCount(0);
        if (told) await expect(page.locator('app-event-charts app-chart'), screen).toHaveCount(0);
      }
      // Longer than a toast takes to come: the screen itself has told it.
      await page.waitForTimeout(600);
      await expect(page.locator('ion-toast')).toHaveCount(0);
    });
  }
}

test('a record that has left the phone is not waited for', async ({ page, signIn }) => {
  await signIn(page);
  await page.goto('/offline-patrol-record/7009/20001/1');
  await expect(page.getByText('暂无巡检记录')).toBeVisible();
});

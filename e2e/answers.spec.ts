/*
 * Checks how screens present replies without usable data. Three kinds of reply are combined with
 * five areas, which gives 15 tests, and each test visits the screens of its area in turn. A
 * refusal and a lost connection must appear as a message with a retry, an empty reply as an empty
 * list. The failure is set up once per test and stays in force for all its screens.
 */
import { expect, test } from './support/test';

const refusal = '没有查看的权限';
const lost = '连接错误，请稍后重试';

/** Replies of the backend, and the message that each screen must show for them. */
const answers = [
  { name: 'refused', answer: { reply: { status: 500, msg: refusal } }, shownText: new RegExp(refusal) },
  { name: 'lost', answer: { status: 500 }, shownText: new RegExp(lost) },
  { name: 'empty', answer: { reply: { status: 220 } }, shownText: undefined },
];

/**
 * The groups keep a test to a limited number of reloads. Ids in the addresses have to fit the
 * records of the test backend.
 */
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

for (const { name, answer, shownText } of answers) {
  for (const [area, screens] of Object.entries(areas)) {
    test(`${area}: a reply that is ${name} is shown as such`, async ({ page, backend, signIn }) => {
      // The app is reloaded for each screen.
      test.slow();
      // Signing in comes first, because the failure set up below covers general paths and would
      // hit the sign-in as well.
      await signIn(page);
      // Overrides the failure below for this path, so that the user keeps all permissions.
      await backend.fail({ path: 'findByOrgUserProjectPermission', delay: 1 });
      // Without `times`, the failure is meant to last for the whole loop.
      await backend.fail({ path: '/', ...answer });
      for (const screen of screens) {
        await page.goto(screen);
        const missing = page.locator('app-retry');
        const none = page.locator('.ui-empty, app-more-rows p');
        // The text is compared too, so a refused request can't pass with the message for a lost
        // connection. The address is the assertion message and tells which screen failed.
        if (shownText) await expect(missing.filter({ hasText: shownText }).first(), screen).toBeVisible();
        else await expect(none.first(), screen).toBeVisible();
        // The opposite state must be absent: no empty list after a failure, and no retry after an
        // empty reply.
        await expect(shownText ? none : missing, screen).toHaveCount(0);
        // A chart drawn without data could be taken for a result of zero.
        if (shownText) await expect(page.locator('app-event-charts app-chart'), screen).toHaveCount(0);
      }
      // The screen itself shows the message, so there must be no toast. Waits longer than a toast needs to appear.
      await page.waitForTimeout(600);
      await expect(page.locator('ion-toast')).toHaveCount(0);
    });
  }
}

test('an offline record that was already uploaded shows an empty screen instead of loading', async ({ page, signIn }) => {
  await signIn(page);
  // Opens a record that is not stored on the device. The screen must end in the empty state and
  // not wait for data.
  await page.goto('/offline-patrol-record/7009/20001/1');
  await expect(page.getByText('暂无巡检记录')).toBeVisible();
});

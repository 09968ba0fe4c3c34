/*
 * Lists the app's URLs by area and opens one of them without reloading the app. `screens` splits
 * each area's string at its spaces, so a URL in the table can't contain a space. `open` fills in a
 * device ID if the URL needs one, changes the route inside the page, and then waits in two stages:
 * first for a new screen, then for the network to become quiet. The app must already be loaded,
 * because the navigation relies on its router.
 */
import type { Page } from '@playwright/test';
import type { BackendControl } from './backend';

/**
 * URLs by area; {kind} is replaced by the ID of a device of that kind. `/plan` must be the last one in its area,
 * because it opens an alert.
 */
const table = {
  tabs: '/tabs/tab1 /tabs/tab2 /tabs/tab4 /tabs/tab5 /all-app /drag-app /setup-list /app-carousel /message-item?msgType=-3 /news-list',
  tasks:
    '/task-list /check-point/7009/1 /inspect/7009/20079 /reject-job/7009 /inspection /plan-map /download-list /offline-list /delete-task /plan',
  publishing: '/publish-task-list /publish-task /edit-list /edit-task?id=7009 /subtask-list /del-task',
  registry:
    '/point-info?id=20079 /point-register /device-index?qrNo=A&id=1 /change-device-info /summary /device-details /manual-input /cccf-devices',
  repairs: '/fault-repair /add-fault /orders-details?id=1 /appoint?ids=1 /repair?ids=1 /pass?ids=1 /reject?ids=1',
  water:
    '/watergage-list /watergage-info /watergage-detail/{water-gauge} /add-watergage /edit-watergage/{water-gauge} /delete-watergage /single-event/{water-gauge} /alarm-event',
  immersion:
    '/immersion-list /immersion-info /immersion-detail/{immersion} /add-immersion /edit-immersion/{immersion} /delete-immersion /immersion-event',
  smoke:
    '/smoke-list /smoke-info /smoke-detail/{smoke} /add-smoke /edit-smoke/{smoke} /delete-smoke /smoke-single-event/{smoke} /smoke-event',
  hydrants:
    '/fire-hydrant-list /fire-hydrant-detail/{hydrant} /fire-hydrant-event /fire-hydran-add /edit-fire-hydran/{hydrant} /fire-hydran-edit /fire-hydran-delete /fire-hydrantn-map',
  electrical: '/electrical-fire /electrical-alarm-event /electric-bind-device /electric-edit-list /electrical-delete',
  alarms:
    '/acousto-device /acousto-batchs /acousto-edit-list /acousto-event /acousto-add /acousto-unbind /fire-list /fire-engine /fire-event /vesa-event /earl-stage',
  cameras: '/eye-list /fireeye-event /fireeye-device-detail?id=1 /fireeye-device-add /fireeye-device-relieve',
  reports:
    '/work-statistics /work-overview /overview-inspect /sheet-inspect /failure-report /add-record /level-sett /record-echart /fire-daily',
  account:
    '/about /change-phone /clarity /feedback /frrdback-success /help /introduce /modify-password /modify-user /notify /seting /security /theme /version-info /agreement /instruction-manual /login',
};

/** The URLs of nearly all screens, by area. */
export const screens = Object.fromEntries(Object.entries(table).map(([area, urls]) => [area, urls.split(' ')]));

/**
 * Opens a screen by client-side navigation, which is much faster than reloading the app, and waits until there was no
 * request for `quiet` milliseconds.
 */
export async function open(page: Page, backend: BackendControl, url: string, quiet = 500) {
  // For `/edit-smoke/{smoke}`, this is `smoke`. A URL without braces gives undefined, so the
  // backend isn't asked and the replacement below changes nothing.
  const family = /{([\w-]+)}/.exec(url)?.[1];
  const [device] = family ? await backend.records<{ deviceId: number }>('sensors', { family, bound: true }) : [];
  await page.evaluate(
    (to) => {
      // Browsers stop recording resource timings when the buffer is full. The wait below would
      // then miss later responses and could end too early.
      performance.setResourceTimingBufferSize(10_000);
      // Marks the screens that exist before the navigation, because Ionic keeps covered screens in
      // the document. Without the mark, the wait below could accept the old screen.
      for (const screen of document.querySelectorAll('.ion-page')) screen.classList.add('former');
      history.pushState(null, '', to);
      // `pushState` changes the URL but fires no event, so the router learns of the new URL only
      // from this one.
      dispatchEvent(new PopStateEvent('popstate'));
    },
    url.replace(/{[\w-]+}/, String(device?.deviceId)),
  );
  await page.locator('.ion-page:not(.former, .ion-page-invisible)').first().waitFor();
  // Taken from the page's own clock, so that it can be compared with the `responseEnd` times.
  const opened = await page.evaluate(() => performance.now());
  await page.waitForFunction(
    ([since, quiet]) => {
      const answered = performance.getEntriesByType('resource').map((entry) => (entry as PerformanceResourceTiming).responseEnd);
      // If the screen appeared at 4000 and the last response ended at 4300, a `quiet` of 500 is
      // over after 4800. Without any later response, the time counts from 4000.
      return !document.querySelector('.ui-loading') && performance.now() - Math.max(since, ...answered) > quiet;
    },
    [opened, quiet],
  );
}

/*
 * Measures how fast the app responds and how much memory it uses, in a throttled Chromium that
 * acts as a phone. It starts the production build, and on request a second build from an older
 * commit, and runs each measurement on them in turn. Most measurements prepare a screen first and
 * then time a single tap inside the page. `trial` is shared state: `measureAll` sets it before
 * each run, and the helpers read it to know which build to open. Results are collected per name
 * and build, and their medians are printed at the end.
 */
import { parseArgs } from 'node:util';
import { chromium, type Locator, type Page } from '@playwright/test';
import { BackendControl } from '../e2e/support/backend';
import { fillCounts } from '../e2e/support/check-sheet';
import { download } from '../e2e/support/download';
import { standInCamera } from '../e2e/support/label-camera';
import { launchOptions, phone } from '../e2e/support/phone';
import { takePhoto } from '../e2e/support/photo';
import { beAnonymous, signIn } from '../e2e/support/session';
import { buildCommit } from './build';
import { frameTime, growth } from './floor-plans';
import { heapUsed, screensGrowth } from './memory';
import { chooseLinkable, curveTime, hydrantMapTime, longestFrame } from './monitored-devices';
import { startTrial } from './servers';
import { initialDownload } from './size';

const usage = `npm run bench -- [PART OF A NAME] [--before COMMIT]
  Measures the app for ten minutes. With --before, also measures an older commit, which takes twenty minutes.`;

const { values: options, positionals } = parseArgs({
  args: process.argv.slice(3),
  allowPositionals: true,
  options: { before: { type: 'string' }, help: { type: 'boolean' } },
});
if (options.help) {
  console.log(usage);
  process.exit(0);
}
const { before } = options;
const [wanted = ''] = positionals;
/**
 * In ms: 9 minutes are 540,000. The limit is checked only before a measurement starts, so the last
 * one may run beyond it.
 */
const timeLimit = (before ? 18 : 9) * 60_000;
const slowdown = 4;
const filled = '.card .figure';

const current = await startTrial('production', () => undefined);
/**
 * The current build comes first. The columns of the output depend on this order.
 */
const states = [current, ...(before ? [await current.serve(await buildCommit(before))] : [])];
/** The build that is currently being measured. */
let trial: (typeof states)[number] = current;
const browser = await chromium.launch(launchOptions);
const backend = new BackendControl(trial.backendUrl);

/**
 * Sorts the passed array itself. With an even number of results it takes the upper of the two in
 * the middle: 5 for 1, 3, 5 and 9.
 */
const median = (results: number[]) => results.sort((one, other) => one - other)[Math.floor(results.length / 2)];

/** Duration of the steps in ms. */
async function time(steps: () => Promise<unknown>): Promise<number> {
  const started = performance.now();
  await steps();
  return performance.now() - started;
}

/** Time from a tap until an element matches the selector, in ms. */
async function timeFromTap(page: Page, tap: () => Promise<unknown>, selector: string): Promise<number> {
  // The mark is set in the page when the click arrives, so the time that Playwright needs to send
  // the tap doesn't count. A mark from an earlier tap has to go, as the search below takes the
  // first one.
  await page.evaluate(() => {
    performance.clearMarks('tap');
    addEventListener('click', () => performance.mark('tap'), { once: true, capture: true });
  });
  // Starts to poll before the tap and is awaited only after it, so that a quick answer is not
  // missed. The selector must not match before the tap, otherwise the time is close to zero. The
  // tap must not load a new document either, because the mark would be lost with the old one.
  const answered = page.waitForFunction((awaited) => {
    const [tapped] = performance.getEntriesByName('tap');
    return tapped && document.querySelector(awaited) && performance.now() - tapped.startTime;
  }, selector);
  await tap();
  return Number(await (await answered).jsonValue());
}

/** Time from a tap until the next frame is painted, in ms. */
async function tapDuration(page: Page, button: Locator): Promise<number> {
  // Scrolls before the measurement and lets the page settle, so that this work doesn't add to the
  // duration of the tap.
  await button.evaluate((element) => element.scrollIntoView({ block: 'center' }));
  await page.waitForTimeout(300);
  // The handle refers to the array in the page, which the observer fills later. Returning the
  // array itself would copy it while it is still empty.
  const answer = await page.evaluateHandle(() => {
    const durations: number[] = [];
    new PerformanceObserver((list) => {
      for (const { duration } of list.getEntriesByName('click')) durations.push(duration);
    }).observe({ type: 'event', durationThreshold: 16 } as PerformanceObserverInit);
    return durations;
  });
  await button.tap();
  await page.waitForTimeout(300);
  // The browser doesn't report events shorter than the threshold of 16 ms, so a quick tap leaves
  // the array empty and counts as 0.
  return (await answer.jsonValue())[0] ?? 0;
}

/** Name of each tab, and a selector that matches when its content is loaded. */
const tabs = [
  ['应用', 'app-app-tab:not(.ion-page-hidden) .ui-tiles img'],
  ['消息', 'app-message-center:not(.ion-page-hidden) time'],
  ['我', 'app-user:not(.ion-page-hidden) ion-item'],
  ['首页', `app-home:not(.ion-page-hidden) ${filled}`],
] as const;

const openTab = (page: Page, [name, content]: (typeof tabs)[number]) =>
  timeFromTap(page, () => page.getByRole('tab', { name }).tap(), content);

async function openHome(page: Page): Promise<void> {
  await signIn(page, trial);
  await page.goto(trial.appUrl);
  await page.locator(filled).first().waitFor();
}

/** Simulates 30 work orders with 200 check points and devices each. */
async function simulateManyWorkOrders(): Promise<void> {
  const list = Array.from({ length: 30 }, (_, index) => ({ id: index + 1 }));
  await backend.fail({ path: 'findMyTaskList', reply: { status: 200, object: { list } } });
  const points = await backend.records<{ id: number }>('checkPoints');
  const devices = await backend.records<{ id: number }>('devices');
  for (const task of list) {
    // Keeps the IDs unique across work orders: the second one gets 200 to 399. `checkPointId`
    // starts at 0 in each order and links a device to the point with the same index.
    const from = (task.id - 1) * 200;
    const taskCheckPointList = Array.from({ length: 200 }, (_, index) => ({
      ...points[index],
      id: from + index,
      checkPointId: index,
    }));
    const deviceList = devices.slice(0, 200).map((device, index) => ({ ...device, id: from + index, checkPointId: index }));
    await backend.fail({
      path: 'findTaskLocations',
      reply: { status: 200, object: { task, taskCheckPointList, deviceList } },
      times: 1,
    });
  }
}

/** Taps on a device's card. Some of them need the previous ones. */
const taps: ((card: Locator) => Locator)[] = [
  (card) => card.getByRole('button', { name: '故障' }).first(),
  (card) => card.getByRole('radio', { name: '未修复' }),
  (card) => card.getByLabel('减少'),
  (card) => card.getByRole('checkbox', { name: '补充说明' }),
  (card) => card.locator('app-device-head'),
  (card) => card.locator('app-device-head'),
  (card) => card.getByRole('button', { name: '描述' }).first(),
];

/** Opens a check point with 60 devices and 400 check items. Returns the time in ms. */
async function openLargePoint(page: Page): Promise<number> {
  const [task] = await backend.records<{ id: number }>('tasks', { taskName: '全区域年度联合巡查', typeTask: 1 });
  await signIn(page, trial);
  await page.goto(`${trial.appUrl}/check-point/${task.id}/1`);
  await page.getByRole('searchbox').fill('B5层中部消防水泵房');
  // Waits until the second entry is gone. Then the search has left one check point, and the tap
  // below has a single target, which Playwright requires.
  await page.locator('app-device-list .point').nth(1).waitFor({ state: 'detached' });
  const shown = 'app-inspect:not(.ion-page-invisible) app-device-sheet';
  return timeFromTap(page, () => page.locator('app-device-list .point').tap(), shown);
}

/** Opens the picker for people with 2,000 people in 20 roles. Returns the time in ms. */
async function openPeople(page: Page): Promise<number> {
  const person = (userId: number) => ({ userId, userName: `王${userId}`, orgUserId: userId });
  // Role 0 has the people 0 to 199, role 1 has 100 to 299, and role 19 wraps around to 0 to 99
  // after 1999. So each of the 2,000 people is in two roles, and the tree has 4,000 entries.
  const object = Array.from({ length: 20 }, (_, role) => ({
    id: role + 1,
    roleName: `角色${role + 1}`,
    userList: Array.from({ length: 200 }, (_, index) => person((role * 100 + index) % 2000)),
  }));
  await backend.fail({ path: 'findRole', reply: { status: 200, object } });
  await signIn(page, trial);
  await page.goto(`${trial.appUrl}/appoint?ids=1&type=0`);
  return timeFromTap(page, () => page.getByText('请选择维修人（多选）').tap(), 'app-tick-tree .row');
}

/** Opens the picker for check points with 2,000 check points. Returns the time in ms. */
async function openPoints(page: Page): Promise<number> {
  await signIn(page, trial);
  await page.goto(`${trial.appUrl}/publish-task`);
  return timeFromTap(page, () => page.getByText('编辑设备').tap(), 'app-tick-tree .row');
}

/** Opens the picker for linked devices with 5,000 devices. Returns the time in ms. */
async function openLinkable(page: Page): Promise<number> {
  await chooseLinkable(page, trial);
  const confirm = page.locator('ion-alert').getByRole('button', { name: '确定' });
  return timeFromTap(page, () => confirm.tap(), 'app-tick-tree .row');
}

/** Selects 1,000 devices and closes the picker. Returns the time that closing takes in ms. */
async function linkMany(page: Page): Promise<number> {
  await openLinkable(page);
  await page.locator('app-tick-tree').getByRole('checkbox').first().tap();
  const done = page.locator('app-acousto-linkage').getByRole('button', { name: '确定' });
  // Matches only when the picker has left the page and the first linked device is shown, so the
  // time includes drawing the result.
  return timeFromTap(page, () => done.tap(), 'body:not(:has(app-acousto-linkage)) app-linked-devices app-device-card');
}

/** Taps on groups and checkboxes of a picker. Returns the slowest response in ms. */
async function tapTree(page: Page): Promise<number> {
  const fold = page.locator('app-tick-tree .fold');
  const ticks = page.locator('app-tick-tree').getByRole('checkbox');
  const answers: number[] = [];
  // Groups come first, then a single checkbox, then the first checkbox three times, so that
  // repeated changes of it count too.
  for (const button of [fold.nth(1), fold.first(), ticks.nth(3), ticks.first(), ticks.first(), ticks.first()])
    answers.push(await tapDuration(page, button));
  return Math.max(...answers);
}

/** Time from typing a letter in a picker until the results are shown, in ms. */
async function searchTree(page: Page): Promise<number> {
  await page.getByRole('searchbox').focus();
  await page.evaluate(() => addEventListener('keydown', () => performance.mark('tap'), { once: true, capture: true }));
  // The page still has the mark of the tap that opened the picker, so this takes the last one. No
  // group may be expanded before the key is pressed, otherwise the wait could end with the older
  // mark.
  const found = page.waitForFunction(() => {
    const [typed] = performance.getEntriesByName('tap').slice(-1);
    return document.querySelector('app-tick-tree [aria-expanded=true]') && performance.now() - typed.startTime;
  });
  await page.keyboard.press('7');
  return Number(await (await found).jsonValue());
}

/**
 * Opens the list of downloaded work orders with one work order. Returns its ID and that of an unchecked check point.
 */
async function openDownloaded(page: Page, taskName: string) {
  const [{ id }] = await backend.records<{ id: number }>('tasks', { taskName, typeTask: 1, taskStatus: 1 });
  const [{ checkPointId }] = await backend.records<{ checkPointId: number }>('taskPoints', {
    taskId: id,
    taskCheckPointStatus: 0,
  });
  await signIn(page, trial, 'inspector');
  await page.goto(`${trial.appUrl}/offline-list`);
  // The list has to be loaded and empty before the download is added. After the reload, the screen
  // reads the list again and shows the work order.
  await page.getByText('您暂时还没有离线任务').waitFor();
  await download(page, trial.backendUrl, { id });
  await page.reload();
  await page.getByText(taskName).waitFor();
  return { id, checkPointId };
}

async function openWorkOrder(page: Page, taskName: string) {
  await openDownloaded(page, taskName);
  return timeFromTap(page, () => page.getByText(taskName).tap(), 'app-device-list .point');
}

async function savePoint(page: Page, taskName: string) {
  const { id, checkPointId } = await openDownloaded(page, taskName);
  await page.goto(`${trial.appUrl}/offline-inspect/${id}/${checkPointId}`);
  await fillCounts(page);
  await takePhoto(page);
  // Filling in the counts and taking the photo are finished by now, so only saving is timed.
  const time = await timeFromTap(page, () => page.locator('app-inspect ion-footer ion-button').tap(), 'ion-toast');
  // Fails if the app doesn't return to the list, so that a toast without this step is recorded as
  // an error and not as a time.
  await page.waitForURL('**/offline-device/*');
  return time;
}

/**
 * Both names must match work orders of the test backend. This one has 12 check points, the next
 * one 2,000.
 */
const small = 'A座写字楼重点部位每日巡查';
const large = '全区域年度联合巡查';

/** Each measurement starts with a new page. */
const measurements: Record<string, (page: Page) => Promise<number>> = {
  'Loading the sign-in screen, ms': async (page) => {
    await beAnonymous(page, trial.appUrl);
    return time(async () => {
      await page.goto(trial.appUrl);
      await page.getByText('忘记密码').waitFor();
    });
  },
  'Signing in until the home page is filled, ms': async (page) => {
    await beAnonymous(page, trial.appUrl);
    await page.goto(trial.appUrl);
    // Typing happens before the clock starts; only the time after tapping the button counts.
    await page.getByPlaceholder('请输入手机号或用户名').pressSequentially('manager', { delay: 150 });
    await page.getByPlaceholder('请输入密码').pressSequentially('qorvane1', { delay: 150 });
    return timeFromTap(page, () => page.getByRole('button', { name: '登 录' }).tap(), filled);
  },
  'Opening the slowest of the four tabs, ms': async (page) => {
    await openHome(page);
    const times: number[] = [];
    for (const tab of tabs) times.push(await openTab(page, tab));
    return Math.max(...times);
  },
  'Memory after changing tabs 50 times, MB': async (page) => {
    await openHome(page);
    // The home tab is the last in the list, so the first change leaves the home page. With 50
    // changes and four tabs, the last index is 49 % 4 = 1, so memory is always measured on the
    // same tab.
    for (let change = 0; change < 50; change++) await openTab(page, tabs[change % tabs.length]);
    return (await heapUsed(page)) / 1e6;
  },
  'Slowest tap while 6,000 check points are downloaded, ms': async (page) => {
    // The replies must be in place before the app opens, so that its own requests get them.
    await simulateManyWorkOrders();
    await openHome(page);
    const answers: number[] = [];
    // Each tap includes two pauses of 300 ms, so the twelve taps are spread over at least 7.2
    // seconds of the download.
    for (let tap = 0; tap < 12; tap++) answers.push(await tapDuration(page, page.getByText('物联网解决方案')));
    return Math.max(...answers);
  },
  'Opening a check point with 400 check items, ms': openLargePoint,
  'Slowest tap at this check point, ms': async (page) => {
    await openLargePoint(page);
    await page.evaluate(async () => {
      // Scrolls to each card that is still waiting until none is left, one frame at a time. The
      // taps below need cards with their full content.
      for (let card; (card = document.querySelector('app-inspect .waiting'));) {
        card.scrollIntoView();
        await new Promise(requestAnimationFrame);
      }
    });
    const answers = taps.map((): number[] => []);
    // Visits the cards 0, 24 and 48 of the 60, which gives three answers for each kind of tap.
    for (let number = 0; number < 60; number += 24) {
      for (const [kind, find] of taps.entries()) {
        answers[kind].push(await tapDuration(page, find(page.locator('app-device-sheet').nth(number))));
      }
      // The last kind of tap leaves a dialog open. It would cover the next card, so it must be
      // gone before the loop goes on.
      await page.locator('ion-modal').getByRole('button', { name: '取消' }).tap();
      await page.locator('ion-modal').waitFor({ state: 'detached' });
    }
    // The median drops a single outlier per kind: 40, 90 and 45 ms count as 45. The slowest kind
    // is the result.
    return Math.max(...answers.map(median));
  },
  'Opening the picker with 2,000 people, ms': openPeople,
  'Slowest tap in the picker with 2,000 people, ms': (page) => openPeople(page).then(() => tapTree(page)),
  'Searching in the picker with 2,000 people, ms': (page) => openPeople(page).then(() => searchTree(page)),
  'Opening the picker with 2,000 check points, ms': openPoints,
  'Slowest tap in the picker with 2,000 check points, ms': (page) => openPoints(page).then(() => tapTree(page)),
  'Searching in the picker with 2,000 check points, ms': (page) => openPoints(page).then(() => searchTree(page)),
  'Opening the picker with 5,000 devices, ms': openLinkable,
  'Slowest tap in the picker with 5,000 devices, ms': (page) => openLinkable(page).then(() => tapTree(page)),
  'Closing the picker with 1,000 selected devices, ms': linkMany,
  'Opening a downloaded order with 12 check points, ms': (page) => openWorkOrder(page, small),
  'Opening a downloaded order with 2,000 check points, ms': (page) => openWorkOrder(page, large),
  'Saving a check point in the order with 12, ms': (page) => savePoint(page, small),
  'Saving a check point in the order with 2,000, ms': (page) => savePoint(page, large),
  'Average frame while zooming a plan with 500 points, ms': (page) => frameTime(page, trial, 'pinch'),
  'Average frame while moving a plan with 500 points, ms': (page) => frameTime(page, trial, 'pan'),
  'Average frame while zooming a map with 500 hydrants, ms': (page) => hydrantMapTime(page, trial, 'pinch'),
  'Average frame while moving a map with 500 hydrants, ms': (page) => hydrantMapTime(page, trial, 'pan'),
  'Longest frame while scrolling 5,000 gauges, ms': (page) => longestFrame(page, trial, '/watergage-list'),
  'Longest frame while scrolling 5,000 devices, ms': (page) => longestFrame(page, trial, '/device-details?type=0'),
  'Opening a chart with 10,000 readings, ms': (page) => curveTime(page, trial),
};

async function measure(take: (page: Page) => Promise<number>): Promise<number> {
  // Measurements such as `openPeople` replace replies of the backend, and these must not affect
  // the next one.
  await backend.reset();
  // A new context has no cookies, storage or cache from earlier runs, so each measurement has to
  // sign in by itself.
  const context = await browser.newContext(phone);
  try {
    const page = await context.newPage();
    page.setDefaultTimeout(20_000);
    await standInCamera(page);
    const session = await context.newCDPSession(page);
    await session.send('Emulation.setCPUThrottlingRate', { rate: slowdown });
    // `await` is necessary here. Without it, `finally` would close the context while the
    // measurement is still running.
    return await take(page);
  } finally {
    await context.close();
  }
}

/** These measurements take long and run only once. */
const growths: Record<string, (page: Page) => Promise<number>> = {
  'Memory growth after opening a floor plan 50 times, kB': (page) => growth(page, trial),
  'Memory growth after opening 50 screens, kB': async (page) => {
    await openHome(page);
    return screensGrowth(page);
  },
};

const started = performance.now();
/**
 * For each name, one list of figures per build, in the order of `states`.
 */
const results = new Map<string, number[][]>();
/**
 * As a set, it keeps a message only once, even if a measurement fails in the same way in each
 * round.
 */
const errors = new Set<string>();

async function measureAll(measured: typeof measurements) {
  for (const [name, take] of Object.entries(measured)) {
    // A measurement without an entry is never late. So the first round runs completely, however
    // long it takes, and the limit only ends the repetitions.
    const isLate = results.has(name) && performance.now() - started > timeLimit;
    if (isLate || !name.includes(wanted)) continue;
    const figures = results.get(name) ?? states.map(() => []);
    results.set(name, figures);
    // Measures the builds directly after each other, so that slow changes in the computer's load
    // affect both in a similar way.
    for (const [index, state] of states.entries()) {
      trial = state;
      // A failure adds a message but no figure, and the other measurements go on. The lists of the
      // two builds can therefore differ in length.
      await measure(take).then(
        (figure) => figures[index].push(figure),
        (error: Error) => errors.add(`${name}: ${error.message.split('\n')[0]}`),
      );
    }
    // Progress goes to the error stream, so that the standard output contains only the report.
    process.stderr.write('.');
  }
}

const print = (name: string, figures: (number | string)[]) =>
  console.log(name.padEnd(60) + figures.map((figure) => String(figure).padStart(10)).join(''));

await measureAll(measurements);
await measureAll(growths);
// Repeats the measurements until the time limit. The output shows the median.
for (let round = 1; round < 5; round++) await measureAll(measurements);

console.log(`\n\nProduction build, CPU slowed down ${slowdown} times\n`);
if (before) print('', ['now', before.slice(0, 8)]);
print(
  'Initial download, compressed, kB',
  states.map(({ folder }) => initialDownload(folder)),
);
// A map keeps the order of insertion, so the rows appear in the order of the first round. A build
// without any successful run gets a dash.
for (const [name, figures] of results) {
  print(
    name,
    figures.map((taken) => (taken.length ? Math.round(median(taken)) : '-')),
  );
}
for (const error of errors) console.log(error);
await browser.close();
// Ends the process even if something that was started above, such as a server, would keep it
// alive.
process.exit(0);

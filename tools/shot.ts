import { chromium, type Page } from '@playwright/test';
import { parseArgs } from 'node:util';
import { BackendControl } from '../e2e/support/backend';
import { holdTag, launchOptions, phone, standInPhone } from '../e2e/support/phone';
import { beAnonymous, signIn } from '../e2e/support/session';
import { startTrial } from './servers';

const usage = `npm run shot -- ROUTE FILE.png [options]
  --account NAME       sign in as this user (default: manager)
  --anonymous          don't sign in
  --width N            width of the screen (default: 375)
  --height N           height of the screen (default: 812)
  --wait TEXT          wait until this text is visible
  --tap TEXT           tap a text, a label or css=SELECTOR; can be repeated
  --fail /PATH         requests whose path contains /PATH fail; can be repeated
  --reply /PATH=JSON   requests whose path contains /PATH get this reply; can be repeated
  --launch URL         launch the app with this URL
  --intent URL         after loading, open this URL as if from an NFC tag`;

/**
 * Argument 2 is the command's name, which run.mjs uses, so the options start at 3. An unknown
 * option makes parseArgs throw.
 */
const { values: options, positionals } = parseArgs({
  args: process.argv.slice(3),
  allowPositionals: true,
  options: {
    account: { type: 'string' },
    anonymous: { type: 'boolean' },
    width: { type: 'string', default: '375' },
    height: { type: 'string', default: '812' },
    wait: { type: 'string' },
    tap: { type: 'string', multiple: true, default: [] },
    fail: { type: 'string', multiple: true, default: [] },
    reply: { type: 'string', multiple: true, default: [] },
    launch: { type: 'string' },
    intent: { type: 'string' },
  },
});

/** Removes the query, which contains the access token. */
const shortened = (url: string) => url.split('?')[0];

function logErrors(page: Page) {
  page.on('pageerror', (error) => console.log(`error: ${error.stack ?? error.message}`));
  page.on('console', (message) => {
    // The browser writes this message for failed requests, which the handlers below print with
    // their URL.
    const isLogged = message.text().startsWith('Failed to load resource');
    if (message.type() === 'error' && !isLogged) console.log(`console: ${message.text().split('\n', 4).join('\n')}`);
  });
  page.on('requestfailed', (request) => console.log(`failed: ${shortened(request.url())} ${request.failure()?.errorText}`));
  page.on('response', (response) => {
    if (response.status() >= 400) console.log(`${response.status()}: ${shortened(response.url())}`);
  });
}

async function simulateReplies(backend: BackendControl) {
  for (const path of options.fail) await backend.fail({ path, status: 500 });
  for (const reply of options.reply) {
    // Only the first "=" ends the path, so the JSON may contain more of them: /a={"x":"b=c"} gives
    // the path /a and the reply {"x":"b=c"}.
    const [path, ...json] = reply.split('=');
    await backend.fail({ path, reply: json.join('=') });
  }
}

/**
 * Returns a function that waits until no requests are running. The pause is longer than the app's delay before it
 * repeats a failed request.
 */
function watchRequests(page: Page) {
  const quiet = options.fail.length ? 1300 : 400;
  let underWay = 0;
  let changed = Date.now();
  // Each event also restarts the quiet period. Playwright reports a reply with status 500 as
  // finished, not as failed, so each completed request is subtracted once.
  const count = (step: number) => () => {
    underWay += step;
    changed = Date.now();
  };
  page.on('request', count(1));
  page.on('requestfinished', count(-1));
  page.on('requestfailed', count(-1));
  return async () => {
    // Counts the quiet period from this call, so that requests which start shortly after a tap are
    // still noticed.
    changed = Date.now();
    // After 10 seconds the wait ends without an error, so a request that stays open can't hold up
    // the picture.
    const latest = changed + 10_000;
    while ((underWay > 0 || Date.now() - changed < quiet) && Date.now() < latest) await page.waitForTimeout(50);
  };
}

/**
 * Returns a locator, which searches only when it is used. So tap and waitFor keep looking for the
 * target until the page's timeout of 5 seconds.
 */
function find(page: Page, target: string) {
  // Playwright understands the prefix "css=" itself, so the target is passed on whole.
  if (target.startsWith('css=')) return page.locator(target).filter({ visible: true }).first();
  const exact = page.getByText(target, { exact: true }).or(page.getByLabel(target, { exact: true }));
  return exact.or(page.getByText(target)).filter({ visible: true }).first();
}

async function takePicture(route: string, file: string) {
  const trial = await startTrial('development');
  const browser = await chromium.launch(launchOptions);
  const viewport = { width: Number(options.width), height: Number(options.height) };
  const page = await browser.newPage({ ...phone, viewport });
  page.setDefaultTimeout(5000);
  try {
    if (options.anonymous) await beAnonymous(page, trial.appUrl);
    else await signIn(page, trial, options.account);
    // Logging starts after the sign-in, so errors from that phase are not printed.
    logErrors(page);
    await standInPhone(page, options.launch);
    // Set after the sign-in, so that a path given with --fail can't disturb it.
    await simulateReplies(new BackendControl(trial.backendUrl));
    // Has to listen before the page is opened. Otherwise, the ends of requests whose start was
    // missed would push the count below 0.
    const waitForRequests = watchRequests(page);
    await page.goto(`${trial.appUrl}/${route.replace(/^\//, '')}`);
    await waitForRequests();
    if (options.intent) await holdTag(page, options.intent).then(waitForRequests);
    for (const target of options.tap) await find(page, target).tap().then(waitForRequests);
    if (options.wait) await find(page, options.wait).waitFor();
  } finally {
    // Also runs when a tap or a wait has failed, so the picture shows the state in which that
    // happened.
    await page.screenshot({ path: file });
    await browser.close();
  }
}

const [route, file] = positionals;
// The file is the second positional argument, so this catches a missing route too.
if (!file) {
  console.log(usage);
  process.exit(1);
}
// The trial's servers are still listening and would keep the process alive, so it has to exit
// explicitly.
await takePicture(route, file).then(
  () => process.exit(0),
  (error: Error) => {
    console.error(error.message);
    process.exit(1);
  },
);

import { chromium, type Page } from '@playwright/test';
import { parseArgs } from 'node:util';
import { BackendControl } from '../e2e/support/backend';
import { holdTag, launchOptions, phone, standInPhone } from '../e2e/support/phone';
import { beAnonymous, signIn } from '../e2e/support/session';
import { startTrial } from './servers';

const usage = `npm run shot -- ROUTE FILE.png [options]
  --account NAME       who is signed in (manager)
  --anonymous          nobody is signed in
  --width N            375
  --height N           812; a tall one shows a long page whole
  --wait TEXT          wait until the text shows
  --tap TEXT           tap a text, a label or css=SELECTOR; several are tapped in turn
  --fail /PATH         let the backend fail at addresses that hold this path; may be repeated
  --reply /PATH=JSON   let the backend answer this there; may be repeated
  --launch URL         the app is started by this address
  --intent URL         this address arrives, as from an NFC tag, once the route is open`;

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

/** Addresses without their query, which holds the access token. */
const shortened = (url: string) => url.split('?')[0];

function reportTroubles(page: Page) {
  page.on('pageerror', (error) => console.log(`error: ${error.stack ?? error.message}`));
  page.on('console', (message) => {
    const told = message.text().startsWith('Failed to load resource');
    if (message.type() === 'error' && !told) console.log(`console: ${message.text().split('\n', 4).join('\n')}`);
  });
  page.on('requestfailed', (request) => console.log(`failed: ${shortened(request.url())} ${request.failure()?.errorText}`));
  page.on('response', (response) => {
    if (response.status() >= 400) console.log(`${response.status()}: ${shortened(response.url())}`);
  });
}

async function answerInPlaceOfBackend(backend: BackendControl) {
  for (const path of options.fail) await backend.fail({ path, status: 500 });
  for (const reply of options.reply) {
    const [path, ...json] = reply.split('=');
    await backend.fail({ path, reply: json.join('=') });
  }
}

/** Resolves once no request has been under way for a moment: longer than the app waits before it sends a failed one again. */
function makeSettle(page: Page) {
  const quiet = options.fail.length ? 1300 : 400;
  let underWay = 0;
  let changed = Date.now();
  const count = (step: number) => () => {
    underWay += step;
    changed = Date.now();
  };
  page.on('request', count(1));
  page.on('requestfinished', count(-1));
  page.on('requestfailed', count(-1));
  return async () => {
    changed = Date.now();
    const latest = changed + 10_000;
    while ((underWay > 0 || Date.now() - changed < quiet) && Date.now() < latest) await page.waitForTimeout(50);
  };
}

function find(page: Page, target: string) {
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
    reportTroubles(page);
    await standInPhone(page, options.launch);
    await answerInPlaceOfBackend(new BackendControl(trial.backendUrl));
    const settle = makeSettle(page);
    await page.goto(`${trial.appUrl}/${route.replace(/^\//, '')}`);
    await settle();
    if (options.intent) await holdTag(page, options.intent).then(settle);
    for (const target of options.tap) await find(page, target).tap().then(settle);
    if (options.wait) await find(page, options.wait).waitFor();
  } finally {
    await page.screenshot({ path: file });
    await browser.close();
  }
}

const [route, file] = positionals;
if (!file) {
  console.log(usage);
  process.exit(1);
}
await takePicture(route, file).then(
  () => process.exit(0),
  (error: Error) => {
    console.error(error.message);
    process.exit(1);
  },
);

import { chromium, type Page } from '@playwright/test';
import { launchOptions, phone } from '../e2e/support/phone';
import { beAnonymous } from '../e2e/support/session';
import { startTrial } from './servers';
import { initialDownload } from './size';

const slowedDown = 4;
const rounds = 5;

const trial = await startTrial('production', () => undefined);
const browser = await chromium.launch(launchOptions);

/** Milliseconds that the steps take. */
async function time(steps: () => Promise<unknown>): Promise<number> {
  const started = performance.now();
  await steps();
  return performance.now() - started;
}

/** Each is taken several times on a new page; the middle result counts. */
const measurements: Record<string, (page: Page) => Promise<number>> = {
  'From the address to the sign-in screen, ms': async (page) => {
    await beAnonymous(page, trial.appUrl);
    return time(async () => {
      await page.goto(trial.appUrl);
      await page.getByText('忘记密码').waitFor();
    });
  },
};

async function measure(take: (page: Page) => Promise<number>): Promise<number> {
  const results: number[] = [];
  for (let round = 0; round < rounds; round++) {
    const context = await browser.newContext(phone);
    const page = await context.newPage();
    const session = await context.newCDPSession(page);
    await session.send('Emulation.setCPUThrottlingRate', { rate: slowedDown });
    results.push(await take(page));
    await context.close();
  }
  return results.sort((a, b) => a - b)[Math.floor(rounds / 2)];
}

console.log(`Production build, processor slowed ${slowedDown} times\n`);
const print = (name: string, value: number) => console.log(`${name.padEnd(60)}${String(Math.round(value)).padStart(8)}`);
print('Initial download, compressed, kB', initialDownload(trial.folder));
for (const [name, take] of Object.entries(measurements)) print(name, await measure(take));
await browser.close();
process.exit(0);

import { defineConfig } from '@playwright/test';
import { launchOptions, phone } from './e2e/support/phone';

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  forbidOnly: Boolean(process.env.CI),
  // On a busy machine, long scenarios take more than the default 30 seconds.
  timeout: 60_000,
  // A test that passes only on the retry is reported as flaky, with its trace.
  retries: 1,
  workers: '100%',
  reporter: 'list',
  use: { ...phone, launchOptions, trace: 'on-first-retry' },
  expect: { timeout: 20_000 },
});

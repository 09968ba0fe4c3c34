import { defineConfig } from '@playwright/test';
import { launchOptions, phone } from './e2e/support/phone';

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  forbidOnly: Boolean(process.env.CI),
  // Whole roads through the app take their time on a busy machine.
  timeout: 60_000,
  // One that passes only then is named as flaky, and its trace is kept.
  retries: 1,
  workers: '75%',
  reporter: 'list',
  use: { ...phone, launchOptions, trace: 'on-first-retry' },
  expect: { timeout: 20_000 },
});

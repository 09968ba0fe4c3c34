import { defineConfig } from '@playwright/test';
import { launchOptions, phone } from './e2e/support/phone';

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  forbidOnly: Boolean(process.env.CI),
  workers: 4,
  reporter: 'list',
  use: { ...phone, launchOptions, trace: 'retain-on-failure' },
  expect: { timeout: 10_000 },
});

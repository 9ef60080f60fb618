import { defineConfig } from '@playwright/test';
import { browserLaunch } from './scripts/browser.mjs';

export default defineConfig({
  testDir: 'e2e',
  globalSetup: './e2e/support/build-app.ts',
  fullyParallel: true,
  reporter: 'list',
  // Generous, for machines that do other work too; only a failing test waits this long.
  timeout: 60_000,
  expect: { timeout: 10_000 },
  use: {
    launchOptions: browserLaunch(),
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    screenshot: 'only-on-failure',
  },
});

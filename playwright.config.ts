import { defineConfig } from '@playwright/test';
import { browserLaunch } from './scripts/browser.mjs';

export default defineConfig({
  testDir: 'e2e',
  globalSetup: './e2e/support/build-app.ts',
  fullyParallel: true,
  // They mostly wait.
  workers: '75%',
  reporter: 'list',
  // A step that hangs ends its test soon. A whole job may take long on a machine that does other work too.
  timeout: 180_000,
  expect: { timeout: 20_000 },
  use: {
    actionTimeout: 20_000,
    navigationTimeout: 30_000,
    launchOptions: browserLaunch(),
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    screenshot: 'only-on-failure',
  },
});

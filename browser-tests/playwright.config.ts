import { defineConfig } from '@playwright/test';
import { availableParallelism } from 'node:os';
import { findBrowser } from '../scripts/browser.mjs';

// The same time zone as in the back end's tests. The browser inherits it.
process.env['TZ'] = 'UTC';

export default defineConfig({
  globalSetup: '../backend/test-store.ts',
  outputDir: '../test-results',
  fullyParallel: true,
  forbidOnly: true,
  // Each worker runs a browser and a back end, which keep two cores busy.
  workers: Math.min(6, Math.ceil(availableParallelism() / 2)),
  timeout: 60_000,
  expect: { timeout: 10_000 },
  reporter: 'dot',
  use: {
    launchOptions: { executablePath: findBrowser() },
    viewport: { width: 1400, height: 900 },
    locale: 'en-US',
    reducedMotion: 'reduce',
    serviceWorkers: 'block',
    screenshot: 'only-on-failure',
  },
});

import { defineConfig } from 'vitest/config';

// In UTC, the tests' time is on the same day for all members, who live in Europe and America. A morning in Asia can
// still be the day before in America.
process.env['TZ'] = 'UTC';

export default defineConfig({
  test: { root: import.meta.dirname, globalSetup: 'test-store.ts', testTimeout: 20_000 },
});

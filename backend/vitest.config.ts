import { defineConfig } from 'vitest/config';

// `TEST_TIME` is a morning in this time zone. In UTC, that is the same day for all members, who live in Europe and
// America. A morning in Asia can still be the day before in America.
process.env['TZ'] = 'UTC';

export default defineConfig({
  test: { root: import.meta.dirname, globalSetup: 'test-store.ts', testTimeout: 20_000 },
});

import { defineConfig } from 'vitest/config';

// The members live in Europe and America. In some other time zones, the tests' morning is another day for some of them.
process.env['TZ'] = 'UTC';

export default defineConfig({
  test: { root: import.meta.dirname, globalSetup: 'test-store.ts', testTimeout: 20_000 },
});

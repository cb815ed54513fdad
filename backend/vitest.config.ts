import { defineConfig } from 'vitest/config';

// The members live in Europe and America. When it is morning in Asia, America may still have the day before.
process.env['TZ'] = 'UTC';

export default defineConfig({
  test: { root: import.meta.dirname, globalSetup: 'test-store.ts', testTimeout: 20_000 },
});

import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: { root: import.meta.dirname, globalSetup: 'test-store.ts', testTimeout: 20_000 },
});

import { defineConfig } from 'vitest/config';

// `npm test` runs these beside the browser tests, where drawing a whole page can take several seconds.
export default defineConfig({ test: { testTimeout: 20_000 } });

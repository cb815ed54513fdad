import { defineConfig } from 'vitest/config';

// `npm test` runs the browser tests at the same time. Rendering a whole page can then take several seconds.
export default defineConfig({ test: { testTimeout: 20_000 } });

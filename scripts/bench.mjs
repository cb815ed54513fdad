import { install, run } from './install.mjs';

install();
process.exitCode =
  run('node', ['scripts/build.ts', 'pwa', '--if-changed']) ||
  run('node', ['browser-tests/bench/run.ts', ...process.argv.slice(2)]);

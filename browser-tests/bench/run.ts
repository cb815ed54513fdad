/*
 * Runs the benchmarks named on the command line, or every one in this folder if none is named, and
 * prints a table of figures for each that succeeds. They run one after the other, each with its
 * own back end and browser.
 */
import { chromium } from '@playwright/test';
import { readdirSync } from 'node:fs';
import { build } from '../../backend/server.ts';
import prepareSeed, { seededStore, TEST_TIME } from '../../backend/test-store.ts';
import { ensureBrowser, findBrowser } from '../../scripts/browser.mjs';
import { type Bench, type Figures, SLOW_VISITOR } from './tools.ts';

const ENDING = '.bench.ts';

const subjects = readdirSync(import.meta.dirname)
  .filter((name) => name.endsWith(ENDING))
  .map((name) => name.slice(0, -ENDING.length));
const wanted = process.argv.slice(2);

// One unknown name stops the run before anything is built or started.
if (wanted.some((name) => !subjects.includes(name))) {
  console.error(`The subjects are: ${subjects.join(', ')}.`);
  process.exit(1);
}
if (!ensureBrowser()) process.exit(1);

async function run(subject: string): Promise<Figures> {
  const { default: measure } = (await import(`./${subject}${ENDING}`)) as {
    default: (bench: Bench) => Promise<Figures>;
  };
  const app = `${import.meta.dirname}/../../dist/pwa`;
  const backend = await build({ app, store: seededStore(), startTime: TEST_TIME });
  // Port 0 lets the system choose a free port, and the origin returned holds the chosen one.
  const origin = await backend.server.listen({ port: 0, host: '127.0.0.1' });
  const browser = await chromium.launch({ executablePath: findBrowser() });
  try {
    return await measure({ backend, origin, browser });
  } finally {
    await browser.close();
    await backend.server.close();
  }
}

console.log(`Pages are measured as on a modest phone: ${SLOW_VISITOR}.`);
const removeStores = await prepareSeed();
for (const subject of wanted.length > 0 ? wanted : subjects) {
  console.log(`\n${subject}`);
  // A failed subject is printed and sets the exit code, but the loop goes on to the next.
  await run(subject).then(console.table, (failure) => {
    console.error(failure);
    process.exitCode = 1;
  });
}
removeStores();

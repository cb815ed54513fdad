import { spawn } from 'node:child_process';
import { stripVTControlCharacters } from 'node:util';
import { ensureBrowser } from './browser.mjs';
import { install, run, SHELL } from './install.mjs';

const total = { passed: 0, failed: 0 };

/**
 * Returns how many tests have an outcome, such as "passed", according to the last lines of Vitest
 * ("Tests  1 failed | 9 passed") or Playwright ("  9 passed (8s)").
 */
function count(output, outcome) {
  const line = new RegExp(`^ +(?:Tests .*?)?(\\d+) ${outcome}`, 'm');
  return Number(line.exec(stripVTControlCharacters(output))?.[1] ?? 0);
}

/** Runs one npm script, and prints its output only if it fails. */
async function step(script, ...args) {
  const started = Date.now();
  const child = spawn('npm', ['run', '--silent', script, '--', ...args], {
    shell: SHELL,
    stdio: ['ignore', 'pipe', 'pipe'],
  });
  let output = '';
  for (const stream of [child.stdout, child.stderr]) stream.on('data', (text) => (output += text));
  const ok = (await new Promise((done) => child.on('close', done))) === 0;

  const passed = count(output, 'passed');
  total.passed += passed;
  total.failed += ok ? 0 : count(output, 'failed') || 1;
  if (!ok) console.log(output);
  const seconds = Math.round((Date.now() - started) / 1000);
  console.log(`${ok ? 'ok    ' : 'FAILED'} ${script}${passed ? `, ${passed} tests` : ''} (${seconds} s)`);
  return ok;
}

async function buildsAndBrowser() {
  const builds = await Promise.all([step('build'), step('build:phone', '--for-tests'), step('build:gallery')]);
  if (builds.includes(false)) return;
  await step('check:start-size');
  if (ensureBrowser()) await step('test:browser');
  else total.failed++;
}

async function checksAndUnits() {
  for (const script of ['check:texts', 'check:types', 'check:lint', 'test:backend', 'test:unit']) await step(script);
}

install();
run('node', ['scripts/generate.ts']);
await Promise.all([buildsAndBrowser(), checksAndUnits()]);

console.log(`\n${total.passed} passed, ${total.failed} failed`);
process.exitCode = total.failed ? 1 : 0;

// No packages and no TypeScript here: this also runs on the machine's own Node, before anything is installed.
import { spawnSync } from 'node:child_process';
import { existsSync, statSync } from 'node:fs';
import { connect } from 'node:net';
import { delimiter, resolve } from 'node:path';

process.chdir(resolve(import.meta.dirname, '..'));
// From here on `node` is the version that the project installs.
process.env.PATH = resolve('node_modules/.bin') + delimiter + process.env.PATH;
if (existsSync('.env')) process.loadEnvFile('.env');

export const SHELL = process.platform === 'win32';
export const run = (command, args) => spawnSync(command, args, { stdio: 'inherit', shell: SHELL }).status ?? 1;
export const changedAt = (file) => statSync(file, { throwIfNoEntry: false })?.mtimeMs ?? 0;

/** Like `run`, in one line. All that the command wrote is shown when it fails; else only the builder's warnings. */
export function runStep(title, command, args) {
  console.log(`${title} …`);
  const { status, stdout, stderr, error } = spawnSync(command, args, {
    encoding: 'utf8',
    shell: SHELL,
    maxBuffer: Infinity,
  });
  if (status !== 0) console.error(error?.message ?? stdout + stderr);
  else if (stderr.includes('WARNING')) console.error(stderr);
  return status ?? 1;
}

export function install() {
  if (changedAt('node_modules/.package-lock.json') >= changedAt('package-lock.json')) return;
  if (runStep('Installing packages', 'npm', ['ci', '--no-audit', '--no-fund'])) process.exit(1);
}

export async function requireFreePort(port) {
  const taken = await new Promise((answer) => {
    const socket = connect(port, 'localhost', () => socket.end(() => answer(true))).on('error', () => answer(false));
  });
  if (!taken) return;
  console.error(`Port ${port} is taken. Stop what runs there, or name another port in KORVID_PORT.`);
  process.exit(1);
}

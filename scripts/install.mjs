// No packages and no TypeScript here: this file also runs on the machine's own Node, before anything is installed.
import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { connect } from 'node:net';
import { delimiter, resolve } from 'node:path';

// Korvid needs a Node version that the native parts of the builder support. On any other version, npm leaves these
// parts out without a warning.
const [major, minor] = process.versions.node.split('.').map(Number);
if (!(major > 22 || (major === 22 && minor >= 12) || (major === 20 && minor >= 19))) {
  console.error(`Korvid needs Node 22.12 or later, or Node 20 from 20.19 on. This is ${process.versions.node}.`);
  process.exit(1);
}

process.chdir(resolve(import.meta.dirname, '..'));
// From here on `node` is the version that the project installs.
process.env.PATH = resolve('node_modules/.bin') + delimiter + process.env.PATH;
if (existsSync('.env')) process.loadEnvFile('.env');

export const SHELL = process.platform === 'win32';
export const run = (command, args) => spawnSync(command, args, { stdio: 'inherit', shell: SHELL }).status ?? 1;

/**
 * Like `run`, but prints `title` instead of the command's output. After a failure, prints the whole output. After a
 * success, prints the error stream, but only if it contains "WARNING".
 */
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

const textOf = (file) => existsSync(file) && readFileSync(file, 'utf8');

/**
 * Describes what the packages are installed for: some only work on the system and the Node version for which they were
 * installed. If the project has a Node of its own, that one counts, although the first start runs on the machine's.
 * `package-lock.json` names its version.
 */
function target() {
  const node = existsSync('node_modules/node') ? 'of its own' : major;
  return `${process.platform} ${process.arch} Node ${node}\n${textOf('package-lock.json')}`;
}

/** Installs the packages, unless they were already installed for this system, Node version and `package-lock.json`. */
export function install() {
  const note = 'node_modules/.installed-for';
  // npm writes this file when it has installed everything.
  const complete = 'node_modules/.package-lock.json';
  if (existsSync(complete) && textOf(note) === target()) return;
  // Use `npm ci` only if there is no complete installation: it begins by deleting all packages, and couldn't install
  // them again without a network.
  const command = existsSync(complete) ? ['install', '--no-save'] : ['ci'];
  // Delete the file, to see whether npm writes it again: npm 10 also reports success if it has lost the network and
  // left the packages incomplete.
  rmSync(complete, { force: true });
  if (runStep('Installing packages', 'npm', [...command, '--no-audit', '--no-fund']) || !existsSync(complete)) {
    console.error('The packages could not be installed. Please check your network connection, and start again.');
    process.exit(1);
  }
  // npm leaves out the package `node` if it has no build for this system. The machine's own Node is used then, and must
  // be new enough to run TypeScript. `package.json` names one exact release, since many later ones have no build for
  // macOS: check that before raising it.
  if (major < 24 && !existsSync('node_modules/node')) {
    console.error(
      'Korvid could not install a Node of its own. Please check your network connection and start again, or install ' +
        'Node 24 or later.',
    );
    process.exit(1);
  }
  writeFileSync(note, target());
}

export async function requireFreePort(port) {
  const taken = await new Promise((answer) => {
    const socket = connect(port, 'localhost', () => socket.end(() => answer(true))).on('error', () => answer(false));
  });
  if (!taken) return;
  console.error(`Port ${port} is taken. Stop what runs there, or name another port in KORVID_PORT.`);
  process.exit(1);
}

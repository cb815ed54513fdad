import { execSync, spawn } from 'node:child_process';
import { install, requireFreePort, run, SHELL } from './install.mjs';

const port = Number(process.env.KORVID_PORT ?? 4200);
await requireFreePort(port);
await requireFreePort(port + 1);
install();
if (run('node', ['scripts/generate.ts'])) process.exit(1);

// Read the settings in a process of their own, which uses the project's Node: the Node that runs this script may not
// support TypeScript.
const settings = execSync('node scripts/settings.ts', { encoding: 'utf8' });

// Set PORT instead of the option `--port`, because the development server gives precedence to this variable.
const env = {
  ...process.env,
  KORVID_URL: process.env.KORVID_URL || `http://localhost:${port}`,
  KORVID_PORT: String(port + 1),
  PORT: String(port),
};
const children = [
  ['node', '--watch', 'backend/main.ts'],
  ['node', 'scripts/generate.ts', '--watch'],
  ['ng', 'serve', '--define', `KORVID_SETTINGS=${settings}`],
].map(([command, ...args]) => spawn(command, args, { stdio: 'inherit', shell: SHELL, env }));

const stop = () => children.forEach((child) => child.kill());
for (const child of children) child.on('exit', stop);
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, stop);

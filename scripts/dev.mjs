import { spawn } from 'node:child_process';
import { install, requireFreePort, run, SHELL } from './install.mjs';

const port = Number(process.env.KORVID_PORT ?? 4200);
await requireFreePort(port);
await requireFreePort(port + 1);
install();
if (run('node', ['scripts/generate.ts'])) process.exit(1);

// Set PORT instead of the option `--port`, because the development server gives precedence to this variable.
const env = { ...process.env, KORVID_PORT: String(port + 1), PORT: String(port) };
// The application uses the page's own address by default, but the back end has to be told.
const backendEnv = { ...env, KORVID_URL: env.KORVID_URL || `http://localhost:${port}` };
const start = (args, env) => spawn('node', args, { stdio: 'inherit', shell: SHELL, env });
const children = [
  start(['--watch', 'backend/main.ts'], backendEnv),
  start(['scripts/generate.ts', '--watch'], env),
  start(['scripts/ng.mjs', 'serve'], env),
];

const stop = () => children.forEach((child) => child.kill());
for (const child of children) child.on('exit', stop);
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, stop);

import { spawn } from 'node:child_process';
import { install, requireFreePort, run, SHELL } from './install.mjs';

await requireFreePort(Number(process.env.KORVID_PORT ?? 4200));
install();
// Don't check types and templates here: this takes much of a build's time, and `npm run build` and `npm test` do it.
process.env.NG_BUILD_TYPE_CHECK ??= 'false';
if (run('node', ['scripts/build.ts', 'pwa', '--if-changed'])) process.exit(1);

const env = { ...process.env, KORVID_APP: 'dist/pwa' };
const backend = spawn('node', ['backend/main.ts'], { stdio: 'inherit', shell: SHELL, env });
backend.on('exit', (code) => process.exit(code ?? 0));
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => backend.kill(signal));

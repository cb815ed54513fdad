import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

const NAMES = ['chromium-headless-shell', 'chromium', 'google-chrome', 'google-chrome-stable'];
const ELSEWHERE = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
];

export function findBrowser() {
  const folders = (process.env.PATH ?? '').split(delimiter);
  const onPath = NAMES.flatMap((name) => folders.map((folder) => join(folder, name)));
  return process.env.CHROME_PATH || [...onPath, ...ELSEWHERE].find((file) => existsSync(file));
}

/** Returns whether a browser is available. If none is found, installs Chromium first, but only as root and with apt. */
export function ensureBrowser() {
  if (!findBrowser() && process.getuid?.() === 0) {
    const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
    const apt = (...args) => spawnSync('apt-get', args, { env }).status === 0;
    apt('update');
    NAMES.slice(0, 2).some((name) => apt('install', '-y', '--no-install-recommends', name));
  }
  if (findBrowser()) return true;
  console.error('The browser tests need Chromium or Chrome: install one, or name it in CHROME_PATH.');
  return false;
}

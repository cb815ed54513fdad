import { createHash } from 'node:crypto';
import { appendFileSync, existsSync, globSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import { runStep } from './install.mjs';
import { regroup } from './regroup.ts';
import { settingsFromVariables } from './settings.ts';
import { reportStartSize } from './start-size.ts';

const SOURCES = ['src/**/*', 'scripts/*', '*.json'];
/**
 * Further notices to append to `3rdpartylicenses.txt`, to which the builder writes only one licence for each package
 * whose code or fonts it bundles.
 */
const FURTHER_NOTICES = ['@tabler/icons/LICENSE', 'echarts/NOTICE', 'echarts/licenses/LICENSE-d3'];

const configuration = process.argv[2] ?? 'pwa';
const output = join('dist', configuration);
const stampFile = `${output}.stamp`;

function stampOf(settings: string): string {
  const files = globSync(SOURCES)
    .sort()
    .map((file) => `${file} ${statSync(file).mtimeMs}`);
  return createHash('sha256')
    .update([settings, ...files].join('\n'))
    .digest('hex');
}

async function compress(file: string): Promise<void> {
  const bytes = readFileSync(file);
  writeFileSync(`${file}.gz`, await promisify(gzip)(bytes));
  writeFileSync(
    `${file}.br`,
    await promisify(brotliCompress)(bytes, { params: { [constants.BROTLI_PARAM_QUALITY]: 10 } }),
  );
}

function addNotices(): void {
  const notices = FURTHER_NOTICES.map(
    (file) => `${file}\n\n${readFileSync(join('node_modules', file), 'utf8').trim()}\n${'-'.repeat(80)}\n`,
  );
  appendFileSync(join(output, '3rdpartylicenses.txt'), notices.join(''));
}

function addShellScript(): void {
  const file = join(output, 'index.html');
  writeFileSync(file, readFileSync(file, 'utf8').replace('</head>', '<script src="cordova.js"></script></head>'));
}

/**
 * Stops the build if an address that the phone app needs isn't set. In a browser, the default is the server from which
 * the page comes, but the app's pages come from no server.
 */
function requirePhoneSettings(): void {
  const missing = ['KORVID_API_ENDPOINT', 'KORVID_URL'].filter((name) => !process.env[name]);
  if (!missing.length) return;
  console.error(
    `The phone build needs ${missing.join(' and ')}, since no server delivers its pages. README.md describes the settings.`,
  );
  process.exit(1);
}

// With `--for-tests`, no address is needed: the browser tests serve the phone build from the same server as the back
// end.
if (configuration === 'mobile' && !process.argv.includes('--for-tests')) requirePhoneSettings();
const stamp = stampOf(JSON.stringify(settingsFromVariables()));
const upToDate = existsSync(output) && existsSync(stampFile) && readFileSync(stampFile, 'utf8') === stamp;

if (!(upToDate && process.argv.includes('--if-changed'))) {
  const build = ['scripts/ng.mjs', 'build', '--configuration', configuration];
  if (runStep('Collecting texts and icons', 'node', ['scripts/generate.ts'])) process.exit(1);
  if (runStep('Building the application', 'node', build)) process.exit(1);
  if (configuration !== 'development') addNotices();
  if (configuration === 'mobile') addShellScript();
  if (configuration === 'pwa') {
    const chunks = await regroup(output);
    if (runStep("Listing the service worker's files", 'ngsw-config', [output, 'ngsw-config.json'])) process.exit(1);
    reportStartSize(output, chunks);
    await Promise.all(globSync(`${output}/**/*.{js,css,json,svg,html}`).map(compress));
  }
  writeFileSync(stampFile, stamp);
}

import { createHash } from 'node:crypto';
import { existsSync, globSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip, gzipSync } from 'node:zlib';
import { runStep } from './install.mjs';
import { settingsFromVariables } from './settings.ts';

const START_BUDGET_BYTES = 200_000;
const SOURCES = ['src/**/*', 'scripts/*', '*.json'];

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

function checkStartBudget(): void {
  const page = readFileSync(join(output, 'index.html'), 'utf8');
  const files = new Set(['index.html', ...(page.match(/(?<=")[\w-]+\.(js|css)(?=")/g) ?? [])]);
  // The page names only some of its modules: follow the static imports to the rest.
  for (const file of files) {
    const imports = readFileSync(join(output, file), 'utf8').match(/(?<=(?:from|import)"\.\/)[\w-]+\.js/g);
    for (const imported of imports ?? []) files.add(imported);
  }
  const bytes = [...files].reduce((sum, file) => sum + gzipSync(readFileSync(join(output, file))).length, 0);
  console.log(`Start bundle: ${Math.round(bytes / 1000)} of ${START_BUDGET_BYTES / 1000} kB compressed`);
  if (bytes > START_BUDGET_BYTES) process.exit(1);
}

async function compress(file: string): Promise<void> {
  const bytes = readFileSync(file);
  writeFileSync(`${file}.gz`, await promisify(gzip)(bytes));
  writeFileSync(
    `${file}.br`,
    await promisify(brotliCompress)(bytes, { params: { [constants.BROTLI_PARAM_QUALITY]: 10 } }),
  );
}

function addShellScript(): void {
  const file = join(output, 'index.html');
  writeFileSync(file, readFileSync(file, 'utf8').replace('</head>', '<script src="cordova.js"></script></head>'));
}

const settings = settingsFromVariables();
const stamp = stampOf(settings);
const upToDate = existsSync(output) && existsSync(stampFile) && readFileSync(stampFile, 'utf8') === stamp;

if (!(upToDate && process.argv.includes('--if-changed'))) {
  const build = ['build', '--configuration', configuration, '--define', `KORVID_SETTINGS=${settings}`];
  if (runStep('Collecting texts and icons', 'node', ['scripts/generate.ts'])) process.exit(1);
  if (runStep('Building the application', 'ng', build)) process.exit(1);
  if (configuration === 'mobile') addShellScript();
  if (configuration === 'pwa') {
    checkStartBudget();
    await Promise.all(globSync(`${output}/**/*.{js,css,json,svg,html}`).map(compress));
  }
  writeFileSync(stampFile, stamp);
}

import { globSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import type { Chunks } from './chunks.ts';

const START_BUDGET_BYTES = 200_000;
/** The file in which a build notes the size of its start bundle. */
const NOTE = 'dist/pwa.start-size';

/** Rounds up, so that a bundle just above its budget doesn't seem to be within it. */
const kilobytes = (bytes: number) => Math.ceil(bytes / 1000);

/** Prints the size of what a first visit loads, and notes that of the start bundle, which `npm test` checks. */
export function reportStartSize(folder: string, chunks: Chunks): void {
  const size = (files: Iterable<string>) =>
    [...files].reduce((sum, file) => sum + gzipSync(readFileSync(join(folder, file))).length, 0);
  const scripts = chunks.withImports([chunks.named('main')]);
  const home = (name: string) => kilobytes(size(chunks.withImports([chunks.named(name)]).difference(scripts)));

  const styles = size(globSync('styles-*.css', { cwd: folder }));
  const [texts, icons] = [size(['assets/i18n/en.json']), size(['assets/icons.svg'])];
  const bundle = size(['index.html', ...scripts]) + styles;
  console.log(`Start bundle: ${kilobytes(bundle)} of ${kilobytes(START_BUDGET_BYTES)} kB compressed`);
  console.log(
    `Message file ${kilobytes(texts)}, icon sprite ${kilobytes(icons)} and style sheet ${kilobytes(styles)}: ` +
      `${kilobytes(texts + icons + styles)} kB (the style sheet counts in the bundle too)`,
  );
  console.log(`The home page's code: ${home('home-phone')} kB on a phone, ${home('home-wide')} kB in a wider window`);
  writeFileSync(NOTE, String(bundle));
}

if (import.meta.main) {
  const bundle = Number(readFileSync(NOTE, 'utf8'));
  if (bundle > START_BUDGET_BYTES) {
    console.error(
      `The start bundle is too large: it has ${kilobytes(bundle)} kB compressed, and the limit is ` +
        `${kilobytes(START_BUDGET_BYTES)} kB. See "Size" in docs/speed.md.`,
    );
    process.exitCode = 1;
  }
}

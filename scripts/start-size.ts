import { globSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import type { Chunks } from './chunks.ts';

const START_BUDGET_BYTES = 200_000;

const kilobytes = (bytes: number) => Math.round(bytes / 1000);

/** Prints the size of what a first visit loads. Returns whether the start bundle is within its budget. */
export function checkStartSize(folder: string, chunks: Chunks): boolean {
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
  return bundle <= START_BUDGET_BYTES;
}

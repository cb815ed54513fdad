import { createHash } from 'node:crypto';
import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { type Plugin, rolldown } from 'rolldown';
import { Chunks } from './chunks.ts';

const START = 'src/main.ts';
/**
 * The source files that the home page, today's workout, imports on demand. The settings' small route table is included,
 * since each settings page would otherwise need another round trip for it.
 */
const HOME = [
  'src/app/routes/season-planner.routes.ts',
  'src/app/day-view/home-reads.ts',
  'src/app/routes/profile.routes.ts',
];
const PHONE_HOME = [...HOME, 'src/app/day-view/screens/weekly-single-day/weekly-single-day.component.ts'];
const WIDE_HOME = [
  ...HOME,
  'src/app/day-view/screens/hosts/daily-workout-wrapper.component.ts',
  'src/app/shell/header/header.component.ts',
  'src/app/shell/sidebar/sidebar.component.ts',
];
/**
 * The groups of scripts that the page preloads, each with the media query of the windows that need it. The widths match
 * `MOBILE_BREAKPOINT`.
 */
const PRELOADS = { home: 'all', 'home-phone': '(max-width: 575px)', 'home-wide': '(min-width: 576px)' };

/** Below this size, requesting a file takes longer than transferring it. */
const SMALL_BYTES = 4000;
/**
 * How many screens must share a file before it joins a group: `FEW_USERS` for a small file, `MANY_USERS` for a larger
 * one.
 */
const FEW_USERS = 4;
const MANY_USERS = 8;

/** What the builder reports about its files in `browser-stats.json`. Its option `statsJson` enables this. */
interface BuildStats {
  outputs: Record<string, { entryPoint?: string; bytes: number; imports: { path: string; kind: string }[] }>;
}

/** Returns the builder's scripts, each named after its source file. Those that several screens share have no name. */
function chunksOf({ outputs }: BuildStats): Chunks {
  const scripts = Object.entries(outputs).filter(([file]) => file.endsWith('.js'));
  return new Chunks(
    scripts.map(([file, { entryPoint = '', bytes, imports }]) => ({
      file,
      name: entryPoint,
      imports: imports.filter(({ kind }) => kind === 'import-statement').map(({ path }) => path),
      bytes,
    })),
  );
}

/**
 * Returns the files of each group. A file that is listed in several groups joins the first of them. Groups only import
 * from earlier ones, so there are no circular imports.
 */
function groupsOf(chunks: Chunks): Record<string, Set<string>> {
  const needs = (...sources: string[]) => chunks.withImports(sources.map((source) => chunks.named(source)));
  const screens = chunks.all.filter(({ name }) => name).map(({ file }) => chunks.withImports([file]));
  const shared = chunks.all.filter(({ name }) => !name).map(({ file }) => file);
  const usedBy = (users: number) =>
    new Set(shared.filter((file) => screens.filter((screen) => screen.has(file)).length >= users));
  const isSmall = (file: string) => chunks.sizeOf(file) < SMALL_BYTES;
  /** Returns the small shared files whose imports are small too. Imports in `given` can have any size. */
  const smallOnTopOf = (given: Set<string>) =>
    new Set([...usedBy(FEW_USERS)].filter((file) => [...chunks.withImports([file]).difference(given)].every(isSmall)));

  const [phone, wide, popular] = [needs(...PHONE_HOME), needs(...WIDE_HOME), usedBy(MANY_USERS)];
  const home = phone.intersection(wide).union(chunks.withImports(phone.union(wide).intersection(popular)));
  const oneWidthOnly = phone.union(wide).difference(home);
  const forAnyWidth = (files: Set<string>) =>
    new Set([...files].filter((file) => chunks.withImports([file]).isDisjointFrom(oneWidthOnly)));
  const forms = chunks.withImports(forAnyWidth(popular));
  return {
    main: needs(START),
    home,
    'home-phone': phone,
    'home-wide': wide,
    widgets: forAnyWidth(smallOnTopOf(home)),
    forms: forms.union(forAnyWidth(smallOnTopOf(home.union(forms)))),
  };
}

/**
 * Makes each dynamic import request the script together with the files that it imports, in one round trip. By itself, a
 * browser only finds those files once it has the script.
 */
const importInOneRound: Plugin = {
  name: 'import-in-one-round',
  renderChunk(code, importer, _options, { chunks }) {
    const isThere = (file: string) =>
      file === importer.fileName || importer.imports.includes(file) || chunks[file]!.isEntry;
    const found = new Set<string>();
    const together = code.replace(/import\(["`]\.\/([^"`]+)["`]\)/g, (call, file: string) => {
      found.add(file);
      const others = chunks[file]!.imports.filter((other) => !isThere(other)).map((other) => `import("./${other}")`);
      return others.length ? `Promise.all([${call},${others.join()}]).then(([script])=>script)` : call;
    });
    const missed = importer.dynamicImports.filter((file) => !found.has(file));
    if (missed.length) throw new Error(`No import of ${missed.join()} was found in ${importer.fileName}.`);
    return together;
  },
};

function preloadLinks(chunks: Chunks): string {
  const known = chunks.withImports([chunks.named('main')]);
  return Object.entries(PRELOADS)
    .flatMap(([name, media]) =>
      [...chunks.withImports([chunks.named(name)]).difference(known)].map((file) => {
        known.add(file);
        return `<link rel="modulepreload" href="${file}" media="${media}">`;
      }),
    )
    .join('');
}

/**
 * Adds a version to the addresses of preloaded files. Otherwise, Safari reuses its old copies after a reload, whatever
 * the server says.
 */
const withVersions = (html: string, folder: string): string =>
  html.replace(/(?<=rel="preload" href=")[^"]+/g, (file) => {
    const version = createHash('sha256')
      .update(readFileSync(join(folder, file)))
      .digest('hex');
    return `${file}?${version.slice(0, 8)}`;
  });

/**
 * Joins the builder's scripts into a few groups, and makes the page preload the groups that it needs. The builder
 * writes a separate file for every set of screens that share some code. That makes fifty files for the home page, but a
 * browser only requests six at a time.
 */
export async function regroup(folder: string): Promise<Chunks> {
  const statsFile = join(folder, 'browser-stats.json');
  const before = chunksOf(JSON.parse(readFileSync(statsFile, 'utf8')) as BuildStats);
  const main = before.named(START);
  const groups = Object.entries(groupsOf(before));
  const bundle = await rolldown({
    input: { main: join(folder, main) },
    preserveEntrySignatures: 'allow-extension',
    treeshake: false,
    plugins: [importInOneRound],
  });
  const { output } = await bundle.generate({
    entryFileNames: '[name]-[hash].js',
    // Remove the hash that the builder has put into the name. A new one is added, and every import would otherwise
    // contain both.
    chunkFileNames: ({ name }) => `${name.replace(/-[\w-]{8}$/, '')}-[hash].js`,
    minify: { compress: false },
    codeSplitting: { groups: groups.map(([name, files]) => ({ name, test: (id) => files.has(basename(id)) })) },
  });
  await bundle.close();

  const scripts = output.filter((file) => file.type === 'chunk');
  for (const { file } of before.all) rmSync(join(folder, file));
  for (const { fileName, code } of scripts) writeFileSync(join(folder, fileName), code);
  rmSync(statsFile);

  const after = new Chunks(
    scripts.map(({ fileName, name, imports, code }) => ({ file: fileName, name, imports, bytes: code.length })),
  );
  const page = join(folder, 'index.html');
  const html = withVersions(readFileSync(page, 'utf8'), folder).replace(main, after.named('main'));
  writeFileSync(page, html.replace('</body>', `${preloadLinks(after)}</body>`));
  return after;
}

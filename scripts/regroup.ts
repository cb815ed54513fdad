import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { type Plugin, rolldown } from 'rolldown';
import { Chunks, nameOf } from './chunks.ts';

/**
 * What today's workout is made of, by the names of the source files that are imported on demand.
 * The settings' small route table comes along: it would cost each of their pages a round of its own.
 */
const HOME = ['season-planner.routes', 'home-reads', 'profile.routes'];
const PHONE_HOME = [...HOME, 'weekly-single-day.component'];
const WIDE_HOME = [...HOME, 'daily-workout-wrapper.component', 'header.component', 'sidebar.component'];
/** The widths are those of `MOBILE_BREAKPOINT`. */
const PRELOADS = { home: 'all', 'home-phone': '(max-width: 575px)', 'home-wide': '(min-width: 576px)' };

/** Below this, asking for a file takes longer than sending it. */
const SMALL_BYTES = 4000;
/** How many screens share a file. */
const FEW_USERS = 4;
const MANY_USERS = 8;

/** A file goes to the first group that has it. Each group imports from earlier ones only, so there are no circles. */
function groupsOf(chunks: Chunks): Record<string, Set<string>> {
  const needs = (...names: string[]) => chunks.withImports(chunks.named(...names));
  const screens = chunks.files.filter((file) => nameOf(file) !== 'chunk').map((file) => chunks.withImports([file]));
  const usedBy = (users: number) =>
    new Set(chunks.named('chunk').filter((file) => screens.filter((screen) => screen.has(file)).length >= users));
  const isSmall = (file: string) => chunks.sizeOf(file) < SMALL_BYTES;
  /** The small shared files that bring nothing large with them but what is given. */
  const smallOnTopOf = (given: Set<string>) =>
    new Set([...usedBy(FEW_USERS)].filter((file) => [...chunks.withImports([file]).difference(given)].every(isSmall)));

  const [phone, wide, popular] = [needs(...PHONE_HOME), needs(...WIDE_HOME), usedBy(MANY_USERS)];
  const home = phone.intersection(wide).union(chunks.withImports(phone.union(wide).intersection(popular)));
  const oneWidthOnly = phone.union(wide).difference(home);
  const forAnyWidth = (files: Set<string>) =>
    new Set([...files].filter((file) => chunks.withImports([file]).isDisjointFrom(oneWidthOnly)));
  const forms = chunks.withImports(forAnyWidth(popular));
  return {
    main: needs('main'),
    home,
    'home-phone': phone,
    'home-wide': wide,
    widgets: forAnyWidth(smallOnTopOf(home)),
    forms: forms.union(forAnyWidth(smallOnTopOf(home.union(forms)))),
  };
}

/** A browser learns what a script imports only once it has the script. Named beside it, all come in one round. */
const importInOneRound: Plugin = {
  name: 'import-in-one-round',
  renderChunk(code, importer, _options, { chunks }) {
    const isThere = (file: string) =>
      file === importer.fileName || importer.imports.includes(file) || chunks[file]!.isEntry;
    return code.replace(/import\(["`]\.\/([^"`]+)["`]\)/g, (call, file: string) => {
      const others = chunks[file]!.imports.filter((other) => !isThere(other)).map((other) => `import("./${other}")`);
      return others.length ? `Promise.all([${call},${others.join()}]).then(([script])=>script)` : call;
    });
  },
};

function preloadLinks(chunks: Chunks): string {
  const known = chunks.withImports(chunks.named('main'));
  return Object.entries(PRELOADS)
    .flatMap(([name, media]) =>
      [...chunks.withImports(chunks.named(name)).difference(known)].map((file) => {
        known.add(file);
        return `<link rel="modulepreload" href="${file}" media="${media}">`;
      }),
    )
    .join('');
}

/**
 * The builder makes a file of its own for every set of screens that share some code: the home page came in fifty, and
 * a browser asks for six at a time. This joins them, and has the page ask for its own beside the main script.
 */
export async function regroup(folder: string): Promise<void> {
  const before = new Chunks(folder);
  const main = before.named('main')[0]!;
  const groups = Object.entries(groupsOf(before));
  const bundle = await rolldown({
    input: join(folder, main),
    preserveEntrySignatures: 'allow-extension',
    treeshake: false,
    plugins: [importInOneRound],
  });
  const { output } = await bundle.generate({
    entryFileNames: 'main-[hash].js',
    chunkFileNames: ({ name }) => `${name in PRELOADS ? name : nameOf(name)}-[hash].js`,
    minify: { compress: false },
    codeSplitting: { groups: groups.map(([name, files]) => ({ name, test: (id) => files.has(basename(id)) })) },
  });
  await bundle.close();

  const scripts = output.filter((file) => file.type === 'chunk');
  for (const id of scripts.flatMap(({ moduleIds }) => moduleIds)) rmSync(join(folder, basename(id)), { force: true });
  for (const { fileName, code } of scripts) writeFileSync(join(folder, fileName), code);

  const after = new Chunks(folder);
  const page = join(folder, 'index.html');
  const html = readFileSync(page, 'utf8').replace(main, after.named('main')[0]!);
  writeFileSync(page, html.replace('</body>', `${preloadLinks(after)}</body>`));
}

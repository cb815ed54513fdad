import { globSync, readFileSync } from 'node:fs';
import { dirname, join, sep } from 'node:path';

const ROOT = join('src', 'app');
const IMPORT = /^(?!import type).*?(?:from |import\()'([.#][^']+)'/gm;
/** Matches a string in quotes that could be a key or the beginning of one. */
const KEY_OR_START = /(?<=['"`])\w+\.[\w.-]*(?=['"`$])/g;

/** A folder whose `i18n/texts.ts` loads its message files together with its code. */
export class ScreenTexts {
  readonly folder: string;
  private readonly sources: Map<string, string>;
  private readonly outside: [file: string, code: string][];
  private readonly namedOutside: string[];

  /** `sources` has the code of every file of the application. */
  static all(sources: Map<string, string>): ScreenTexts[] {
    return globSync(`${ROOT}/**/i18n/texts.ts`).map((file) => new ScreenTexts(dirname(dirname(file)), sources));
  }

  private constructor(folder: string, sources: Map<string, string>) {
    this.folder = folder;
    this.sources = sources;
    this.outside = [...sources].filter(([file]) => !this.holds(file));
    this.namedOutside = [...new Set(this.outside.flatMap(([, code]) => code.match(KEY_OR_START) ?? []))];
  }

  /** Returns the keys that aren't needed at the start: no other code names them, or could build them from parts. */
  ownKeys(keys: string[]): string[] {
    return keys.filter((key) => key.includes('.') && !this.namedOutside.some((named) => key.startsWith(named)));
  }

  /** Returns the files through which other code enters the folder without loading the texts that they show. */
  entriesWithoutTexts(keys: string[]): string[] {
    const entries = new Set(this.outside.flatMap(([file]) => this.importsOf(file)));
    return [...entries].filter((entry) => {
      const files = new Set([entry]);
      for (const file of files) for (const imported of this.importsOf(file)) files.add(imported);
      const code = [...files].map((file) => this.codeOf(file)).join();
      const showsTexts = code.match(KEY_OR_START)?.some((named) => keys.some((key) => key.startsWith(named)));
      return showsTexts && !/^import '[./]+i18n\/texts';/m.test(this.codeOf(entry));
    });
  }

  private holds(file: string): boolean {
    return file.startsWith(this.folder + sep);
  }

  private codeOf(file: string): string {
    return (this.sources.get(file) ?? '') + (this.sources.get(file.replace(/ts$/, 'html')) ?? '');
  }

  /** Returns only imports from inside the folder. */
  private importsOf(file: string): string[] {
    return [...this.codeOf(file).matchAll(IMPORT)]
      .map(([, path]) => (path!.startsWith('#') ? join(ROOT, path!.slice(1)) : join(dirname(file), path!)) + '.ts')
      .filter((imported) => this.holds(imported));
  }
}

export function readSources(): Map<string, string> {
  const files = globSync(`${ROOT}/**/*.{ts,html}`, { exclude: ['**/*.spec.ts'] });
  return new Map(files.map((file) => [file, readFileSync(file, 'utf8')]));
}

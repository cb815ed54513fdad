import { globSync, readFileSync } from 'node:fs';
import { dirname, join, sep } from 'node:path';

const ROOT = join('src', 'app');
const IMPORT = /^(?!import type).*?(?:from |import\()'([.#][^']+)'/gm;
/**
 * Matches a quoted string that could be a message key, such as 'bike.name', or the beginning of one, such as 'bike.'.
 */
const KEY_OR_START = /(?<=['"`])\w+\.[\w.-]*(?=['"`$])/g;

/**
 * A folder whose texts load together with its code, not when the application starts. Its `i18n/texts.ts` loads them.
 */
export class ScreenTexts {
  readonly folder: string;
  private readonly sources: Map<string, string>;
  private readonly outside: [file: string, code: string][];
  private readonly namedOutside: string[];

  /** Returns all such folders. `sources` maps the path of every file of the application to its code. */
  static all(sources: Map<string, string>): ScreenTexts[] {
    return globSync(`${ROOT}/**/i18n/texts.ts`).map((file) => new ScreenTexts(dirname(dirname(file)), sources));
  }

  private constructor(folder: string, sources: Map<string, string>) {
    this.folder = folder;
    this.sources = sources;
    this.outside = [...sources].filter(([file]) => !this.holds(file));
    this.namedOutside = [...new Set(this.outside.flatMap(([, code]) => code.match(KEY_OR_START) ?? []))];
  }

  /**
   * Returns the keys whose texts aren't needed at the start: no code outside the folder contains such a key, or a part
   * from which it could build one.
   */
  ownKeys(keys: string[]): string[] {
    return keys.filter((key) => key.includes('.') && !this.namedOutside.some((named) => key.startsWith(named)));
  }

  /**
   * Returns the files of the folder that show its texts and are imported from outside, but don't import `i18n/texts`
   * themselves. A screen that is opened through such a file could show keys instead of texts.
   */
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

  /** Returns the files of this folder that `file` imports. */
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

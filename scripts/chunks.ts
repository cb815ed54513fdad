import { globSync, readFileSync } from 'node:fs';
import { basename, join } from 'node:path';

/** "header.component" for "header.component-DAPEhCaH.js". Code that several others import is a "chunk". */
export const nameOf = (file: string) => basename(file).replace(/-[\w-]{8}(\.js)?$/, '');

/** The scripts of a build, and what each imports at once. */
export class Chunks {
  readonly files: string[];
  private readonly code: Map<string, string>;
  private readonly imports: Map<string, string[]>;

  constructor(folder: string) {
    this.files = globSync('*.js', { cwd: folder }).sort();
    this.code = new Map(this.files.map((file) => [file, readFileSync(join(folder, file), 'utf8')]));
    this.imports = new Map(
      [...this.code].map(([file, code]) => [file, code.match(/(?<=(?:from|import)"\.\/)[\w.-]+\.js/g) ?? []]),
    );
  }

  named(...names: string[]): string[] {
    return names.flatMap((name) => {
      const named = this.files.filter((file) => nameOf(file) === name);
      if (!named.length) throw new Error(`The build has no script "${name}": see scripts/regroup.ts.`);
      return named;
    });
  }

  withImports(files: Iterable<string>): Set<string> {
    const all = new Set(files);
    for (const file of all) for (const imported of this.imports.get(file)!) all.add(imported);
    return all;
  }

  sizeOf(file: string): number {
    return this.code.get(file)!.length;
  }
}

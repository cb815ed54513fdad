export interface Chunk {
  file: string;
  name: string;
  /** The scripts that this one imports statically. A browser must load them before it can run this one. */
  imports: string[];
  bytes: number;
}

/** The scripts of a build, each with its static imports. */
export class Chunks {
  readonly all: Chunk[];
  private readonly byFile: Map<string, Chunk>;

  constructor(all: Chunk[]) {
    this.all = all;
    this.byFile = new Map(all.map((chunk) => [chunk.file, chunk]));
  }

  named(name: string): string {
    const chunk = this.all.find((one) => one.name === name);
    if (!chunk) throw new Error(`The build has no script for "${name}": see scripts/regroup.ts.`);
    return chunk.file;
  }

  withImports(files: Iterable<string>): Set<string> {
    const all = new Set(files);
    for (const file of all) for (const imported of this.byFile.get(file)!.imports) all.add(imported);
    return all;
  }

  sizeOf(file: string): number {
    return this.byFile.get(file)!.bytes;
  }
}

import { execFileSync } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it } from 'vitest';

const PROGRAM = `
  import { Store } from ${JSON.stringify(import.meta.resolve('./store.ts'))};
  const notes = { name: 'notes', id: ({ id }) => id };
  const store = new Store(process.argv[1]);
  const saved = [];
  for (let id = 0; id < 20; id++) {
    const text = 'x'.repeat(id % 10 === 5 ? 1_500_000 : 10);
    try {
      saved.push(store.transaction(() => store.put(notes, { id, text })).id);
    } catch {}
  }
  store.close();
  const kept = new Store(process.argv[1]).all(notes).map(({ id }) => id);
  console.log(JSON.stringify({ saved, kept }));
`;

// In a process of its own, because a process cannot lift the limit on its files again.
it.skipIf(process.platform === 'win32')('keeps what is saved after a write for which the disk had no room', () => {
  const folder = mkdtempSync(join(tmpdir(), 'korvid-test-'));
  const limited = 'ulimit -f 1000 && exec "$0" --input-type=module -e "$1" "$2"';
  const output = execFileSync('sh', ['-c', limited, process.execPath, PROGRAM, join(folder, 'small.sqlite')]);
  rmSync(folder, { recursive: true });
  const { saved, kept } = JSON.parse(String(output)) as { saved: number[]; kept: number[] };
  expect(saved).toHaveLength(18);
  expect(kept.sort((a, b) => a - b)).toEqual(saved);
});

import { execFileSync } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it } from 'vitest';
import { Store, type Table, type View } from './store.ts';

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

// Runs in a process of its own, because a process can't raise its limit on file sizes again.
it.skipIf(process.platform === 'win32')('keeps what is saved after a write for which the disk had no room', () => {
  const folder = mkdtempSync(join(tmpdir(), 'korvid-test-'));
  const limited = 'ulimit -f 1000 && exec "$0" --input-type=module -e "$1" "$2"';
  const output = execFileSync('sh', ['-c', limited, process.execPath, PROGRAM, join(folder, 'small.sqlite')]);
  rmSync(folder, { recursive: true });
  const { saved, kept } = JSON.parse(String(output)) as { saved: number[]; kept: number[] };
  expect(saved).toHaveLength(18);
  expect(kept.sort((a, b) => a - b)).toEqual(saved);
});

it('has a view follow every change to its member, and forget what was undone', () => {
  interface Note {
    id: number;
    owner: number;
    text: string;
  }
  const notes: Table<Note> = { name: 'notes', id: ({ id }) => id, owner: ({ owner }) => owner };
  const store = new Store(':memory:');
  const made: number[] = [];
  const texts: View<Note, Map<number, string>> = {
    table: notes,
    make(rows) {
      made.push(rows.length);
      return new Map(rows.map(({ id, text }) => [id, text]));
    },
    follow: (result, { id, text }) => result.has(id) && !!result.set(id, text),
  };
  const read = () => [...store.view(texts, 1).values()].join(' ');
  const put = (id: number, text: string, owner = 1) => store.put(notes, { id, owner, text });

  put(1, 'one');
  expect(read()).toBe('one');
  put(2, 'two');
  expect(read()).toBe('one two');
  put(1, 'first');
  put(3, 'of somebody else', 2);
  expect(read()).toBe('first two');
  expect(made).toEqual([1, 2]);

  const fail = () => {
    put(1, 'undone');
    store.remove(notes, 2);
    expect(read()).toBe('undone');
    throw new Error();
  };
  expect(() => store.transaction(fail)).toThrow();
  expect(read()).toBe('first two');
  store.remove(notes, 2);
  expect(read()).toBe('first');
});

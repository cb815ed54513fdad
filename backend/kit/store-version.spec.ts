import { chmodSync, globSync, statSync } from 'node:fs';
import { dirname } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { expect, it } from 'vitest';
import { seededStore } from '../test-store.ts';
import { setAsideIfOlder } from './store-version.ts';
import { Store, type Table } from './store.ts';

const notes: Table<{ text: string }> = { name: 'notes', id: (note) => note.text };

function notesIn(file: string, added?: string): string[] {
  const store = new Store(file);
  if (added) store.put(notes, { text: added });
  const texts = store.all(notes).map(({ text }) => text);
  store.close();
  return texts;
}

it('keeps a current store, and moves every older one aside with all that it holds', () => {
  const file = seededStore();
  const asides = ['first', 'second'].map((text) => {
    expect(notesIn(file, text)).toEqual([text]);
    expect(setAsideIfOlder(file, '2026-05-13')).toBeUndefined();
    const database = new DatabaseSync(file);
    database.exec('PRAGMA user_version = 0');
    database.close();
    return setAsideIfOlder(file, '2026-05-13')!;
  });

  expect(dirname(asides[0]!)).toBe(dirname(file));
  expect(asides[0]).toMatch(/-until-2026-05-13\.sqlite$/);
  expect(asides.map((aside) => notesIn(aside))).toEqual([['first'], ['second']]);
});

// Windows has no such rights.
it.skipIf(process.platform === 'win32')('hides a store from other users of the machine, even a readable one', () => {
  const file = seededStore();
  chmodSync(file, 0o644);
  const store = new Store(file);
  store.put(notes, { text: 'private' });
  const rights = globSync(`${file}*`).map((each) => statSync(each).mode & 0o777);
  store.close();
  expect(rights).toEqual([0o600, 0o600, 0o600]);
});

import { chmodSync, existsSync, renameSync } from 'node:fs';
import { join, parse } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import type { Day } from '#core/time/days';

/** Raise it when the seed changes, or when the records of an older store would no longer do. */
export const STORE_VERSION = 16;

/** A store holds the members' health data and the hashes of their passwords. */
export function closeToOthers(file: string): void {
  try {
    chmodSync(file, 0o600);
  } catch {
    console.warn(`${file} belongs to another user. Please see to it that nobody else can read it.`);
  }
}

/** SQLite keeps its latest writes beside the file until the last reader has closed it. */
const FILE_ENDINGS = ['', '-wal', '-shm'];

function versionOf(file: string): number {
  const database = new DatabaseSync(file);
  try {
    return Number(database.prepare('PRAGMA user_version').get()!['user_version']);
  } finally {
    database.close();
  }
}

function freeNameFor(file: string, today: Day): string {
  const { dir, name, ext } = parse(file);
  for (let count = 1; ; count++) {
    const dated = join(dir, `${name}-until-${today}${count > 1 ? `-${count}` : ''}${ext}`);
    if (!existsSync(dated)) return dated;
  }
}

/** Makes room for a new store where the file holds an older one. Returns where that went. */
export function setAsideIfOlder(file: string, today: Day): string | undefined {
  if (!existsSync(file) || versionOf(file) >= STORE_VERSION) return undefined;
  const aside = freeNameFor(file, today);
  for (const ending of FILE_ENDINGS) {
    if (!existsSync(file + ending)) continue;
    closeToOthers(file + ending);
    renameSync(file + ending, aside + ending);
  }
  return aside;
}

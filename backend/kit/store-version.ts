import { chmodSync, existsSync, renameSync } from 'node:fs';
import { join, parse } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import type { Day } from '#core/time/days';

/** Increase this when the seed changes, or when the records of older stores can no longer be used. */
export const STORE_VERSION = 16;

/** Lets only the file's owner read it, since a store holds the members' health data and password hashes. */
export function closeToOthers(file: string): void {
  try {
    chmodSync(file, 0o600);
  } catch {
    console.warn(`${file} belongs to another user. Please see to it that nobody else can read it.`);
  }
}

/**
 * The endings of a store's files. SQLite keeps the latest writes in files beside the main one, until the last
 * connection to the store is closed.
 */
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

/** Renames the store if it has an older version, so that a new one can be created. Returns the new path. */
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

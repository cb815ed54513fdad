import { accessSync, constants, existsSync, mkdirSync } from 'node:fs';
import { dirname } from 'node:path';
import { DatabaseSync, type StatementSync } from 'node:sqlite';
import { closeToOthers, STORE_VERSION } from './store-version.ts';

type Id = number | string;

/** Describes how the records of one kind are stored. Declared once, beside the record's type. */
export interface Table<Row> {
  name: string;
  id: (row: Row) => Id;
  /** Returns the id of the member to whom a record belongs. */
  owner?: (row: Row) => number;
  /** Returns the string by which a member's records are sorted and searched, usually a day. */
  order?: (row: Row) => string;
}

/**
 * A result that is calculated from all of a member's records of one kind, and kept in memory until they change. All
 * callers get the same object, so they must not change it. Only for records whose owner never changes.
 */
export interface View<Row, Result> {
  table: Table<Row>;
  make: (rows: Row[]) => Result;
  /**
   * Updates the result with a new or changed record. If this function is missing or returns false, the result is
   * calculated again from all records.
   */
  follow?: (result: Result, row: Row) => boolean;
}

const SCHEMA = `
  CREATE TABLE IF NOT EXISTS records (
    kind TEXT NOT NULL, id TEXT NOT NULL, owner INTEGER, position TEXT NOT NULL, data TEXT NOT NULL,
    PRIMARY KEY (kind, id)
  );
  CREATE INDEX IF NOT EXISTS records_by_owner ON records (kind, owner, position);
  CREATE TABLE IF NOT EXISTS files (name TEXT PRIMARY KEY, bytes BLOB NOT NULL);
  CREATE TABLE IF NOT EXISTS counters (name TEXT PRIMARY KEY, last INTEGER NOT NULL);
`;

/** The first id that `nextId` returns. Fixed ids in the seed must be smaller. */
const FIRST_GENERATED_ID = 10_000;

const viewKey = (kind: string, owner: unknown) => `${kind} ${String(owner)}`;

/** Keeps the back end's JSON records and raw files in one database file. Except for `view`, reads return copies. */
export class Store {
  readonly #database: DatabaseSync;
  readonly #statements = new Map<string, StatementSync>();
  /** The results of views, by kind and owner (see `viewKey`). */
  readonly #views = new Map<string, Map<object, { result: unknown; follows: (data: string) => boolean }>>();
  /** The kinds and owners (see `viewKey`) whose records the current transaction has changed. */
  readonly #touched = new Set<string>();

  constructor(file: string) {
    if (file !== ':memory:') mkdirSync(dirname(file), { recursive: true });
    const isNew = !existsSync(file);
    this.#database = new DatabaseSync(file);
    if (file !== ':memory:') {
      // Without this check, a read-only file could be opened, and the failure would only show once a request writes.
      accessSync(file, constants.W_OK);
      // Must precede the first write: SQLite gives the files that it creates beside this one the same permissions.
      closeToOthers(file);
    }
    if (isNew) this.#database.exec(`PRAGMA user_version = ${STORE_VERSION}`);
    this.#database.exec(`PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; ${SCHEMA}`);
  }

  get<Row>(table: Table<Row>, id: Id): Row | undefined {
    const found = this.#prepare('SELECT data FROM records WHERE kind = ? AND id = ?').get(table.name, String(id));
    return found && (JSON.parse(String(found['data'])) as Row);
  }

  all<Row>(table: Table<Row>): Row[] {
    return this.#select('kind = ?', table.name);
  }

  ownedBy<Row>(table: Table<Row>, owner: number): Row[] {
    return this.#select('kind = ? AND owner = ?', table.name, owner);
  }

  view<Row, Result>(view: View<Row, Result>, owner: number): Result {
    const key = viewKey(view.table.name, owner);
    const kept = this.#views.get(key)?.get(view);
    if (kept) return kept.result as Result;
    const result = view.make(this.ownedBy(view.table, owner));
    const follows = (data: string) => !!view.follow?.(result, JSON.parse(data) as Row);
    this.#views.set(key, new Map(this.#views.get(key)).set(view, { result, follows }));
    return result;
  }

  /** Yields a member's records, newest first. Reads only as many as the caller takes. */
  *newestOf<Row>(table: Table<Row>, owner: number): Generator<Row> {
    // Don't use `#prepare`, whose statements are shared: another call may start before this one has ended.
    const sql = 'SELECT data FROM records WHERE kind = ? AND owner = ? ORDER BY position DESC, rowid DESC';
    for (const { data } of this.#database.prepare(sql).iterate(table.name, owner)) yield JSON.parse(String(data));
  }

  /** Returns the owner's records whose `order` is in the given range, both limits included. */
  between<Row>(table: Table<Row>, owner: number, from: string, to: string): Row[] {
    return this.#select('kind = ? AND owner = ? AND position BETWEEN ? AND ?', table.name, owner, from, to);
  }

  put<Row>(table: Table<Row>, row: Row): Row {
    const owner = table.owner?.(row) ?? null;
    const data = JSON.stringify(row);
    this.#prepare(
      `INSERT INTO records VALUES (?, ?, ?, ?, ?) ON CONFLICT DO UPDATE
       SET owner = excluded.owner, position = excluded.position, data = excluded.data`,
    ).run(table.name, String(table.id(row)), owner, table.order?.(row) ?? '', data);
    this.#updateViews(table.name, owner, data);
    return row;
  }

  remove<Row>(table: Table<Row>, id: Id): void {
    const sql = 'DELETE FROM records WHERE kind = ? AND id = ? RETURNING owner';
    const removed = this.#prepare(sql).get(table.name, String(id));
    if (removed) this.#updateViews(table.name, removed['owner']);
  }

  nextId(counter: string): number {
    const sql = 'INSERT INTO counters VALUES (?, ?) ON CONFLICT DO UPDATE SET last = last + 1 RETURNING last';
    return Number(this.#prepare(sql).get(counter, FIRST_GENERATED_ID)!['last']);
  }

  getFile(name: string): Buffer | undefined {
    const bytes = this.#prepare('SELECT bytes FROM files WHERE name = ?').get(name)?.['bytes'];
    return bytes instanceof Uint8Array ? Buffer.from(bytes) : undefined;
  }

  putFile(name: string, bytes: Uint8Array): void {
    this.#prepare('INSERT OR REPLACE INTO files VALUES (?, ?)').run(name, bytes);
  }

  removeFile(name: string): void {
    this.#prepare('DELETE FROM files WHERE name = ?').run(name);
  }

  /** Runs `work`, and saves everything that it wrote. If it throws, or if the disk is full, saves nothing. */
  transaction<Result>(work: () => Result): Result {
    this.#database.exec('BEGIN');
    try {
      const result = work();
      this.#database.exec('COMMIT');
      this.#touched.clear();
      return result;
    } finally {
      for (const key of this.#touched) this.#views.delete(key);
      this.#touched.clear();
      // After some failures, SQLite has rolled back by itself. A transaction left open would make all later ones fail.
      if (this.#database.isTransaction) this.#database.exec('ROLLBACK');
    }
  }

  close(): void {
    this.#database.close();
  }

  #updateViews(kind: string, owner: unknown, data?: string): void {
    const key = viewKey(kind, owner);
    this.#touched.add(key);
    const views = this.#views.get(key);
    for (const [view, { follows }] of views ?? []) if (!data || !follows(data)) views!.delete(view);
  }

  #select<Row>(condition: string, ...values: Id[]): Row[] {
    const statement = this.#prepare(`SELECT data FROM records WHERE ${condition} ORDER BY position, rowid`);
    return Array.from(statement.iterate(...values), ({ data }) => JSON.parse(String(data)) as Row);
  }

  #prepare(sql: string): StatementSync {
    const statement = this.#statements.get(sql) ?? this.#database.prepare(sql);
    this.#statements.set(sql, statement);
    return statement;
  }
}

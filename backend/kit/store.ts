import { accessSync, constants, existsSync, mkdirSync } from 'node:fs';
import { dirname } from 'node:path';
import { DatabaseSync, type StatementSync } from 'node:sqlite';
import { closeToOthers, STORE_VERSION } from './store-version.ts';

type Id = number | string;

/** Says how the records of one kind are filed. Declared once, beside the record's type. */
export interface Table<Row> {
  name: string;
  id: (row: Row) => Id;
  /** The member a record belongs to. */
  owner?: (row: Row) => number;
  /** What a member's records are sorted and searched by, as a rule a day. */
  order?: (row: Row) => string;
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

/** Ids that the seed writes by hand stay below this. */
const FIRST_GENERATED_ID = 10_000;

/** Everything the back end keeps: JSON records and raw files in one database file. Reads give copies. */
export class Store {
  readonly #database: DatabaseSync;
  readonly #statements = new Map<string, StatementSync>();

  constructor(file: string) {
    if (file !== ':memory:') mkdirSync(dirname(file), { recursive: true });
    const isNew = !existsSync(file);
    this.#database = new DatabaseSync(file);
    if (file !== ':memory:') {
      // One that may only be read would open, and fail at each request.
      accessSync(file, constants.W_OK);
      // Before the first write: SQLite gives the files that it keeps beside this one the same rights.
      closeToOthers(file);
    }
    if (isNew) this.#database.exec(`PRAGMA user_version = ${STORE_VERSION}`);
    this.#database.exec(`PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; ${SCHEMA}`);
  }

  get<Row>(table: Table<Row>, id: Id): Row | undefined {
    return this.#select<Row>('kind = ? AND id = ?', table.name, String(id))[0];
  }

  all<Row>(table: Table<Row>): Row[] {
    return this.#select('kind = ?', table.name);
  }

  ownedBy<Row>(table: Table<Row>, owner: number): Row[] {
    return this.#select('kind = ? AND owner = ?', table.name, owner);
  }

  /** Both bounds are included. */
  between<Row>(table: Table<Row>, owner: number, from: string, to: string): Row[] {
    return this.#select('kind = ? AND owner = ? AND position BETWEEN ? AND ?', table.name, owner, from, to);
  }

  put<Row>(table: Table<Row>, row: Row): Row {
    this.#prepare(
      `INSERT INTO records VALUES (?, ?, ?, ?, ?) ON CONFLICT DO UPDATE
       SET owner = excluded.owner, position = excluded.position, data = excluded.data`,
    ).run(table.name, String(table.id(row)), table.owner?.(row) ?? null, table.order?.(row) ?? '', JSON.stringify(row));
    return row;
  }

  remove<Row>(table: Table<Row>, id: Id): void {
    this.#prepare('DELETE FROM records WHERE kind = ? AND id = ?').run(table.name, String(id));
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

  /** Keeps all that `work` wrote or, when it throws or the disk is full, nothing. */
  transaction<Result>(work: () => Result): Result {
    this.#database.exec('BEGIN');
    try {
      const result = work();
      this.#database.exec('COMMIT');
      return result;
    } finally {
      // After some failures SQLite has undone it already. One left open would swallow all that is saved later.
      if (this.#database.isTransaction) this.#database.exec('ROLLBACK');
    }
  }

  close(): void {
    this.#database.close();
  }

  #select<Row>(condition: string, ...values: Id[]): Row[] {
    return this.#prepare(`SELECT data FROM records WHERE ${condition} ORDER BY position, rowid`)
      .all(...values)
      .map(({ data }) => JSON.parse(String(data)) as Row);
  }

  #prepare(sql: string): StatementSync {
    const statement = this.#statements.get(sql) ?? this.#database.prepare(sql);
    this.#statements.set(sql, statement);
    return statement;
  }
}

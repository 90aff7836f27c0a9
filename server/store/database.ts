import { rmSync } from 'node:fs';
import sqlite, { type Database as SqliteDatabase, type JSValue } from 'node-sqlite3-wasm';

export type Value = JSValue;

/** One SQLite file of the server. Calls are synchronous: a write that has returned is on the disk. */
export class Database {
  private readonly db: SqliteDatabase;

  constructor(path: string, options: { readOnly?: boolean } = {}) {
    // A lock is a folder beside the file and outlives a killed process. One server owns its data folder, so it is stale.
    rmSync(`${path}.lock`, { recursive: true, force: true });
    this.db = new sqlite.Database(path, options);
    if (!options.readOnly) this.db.exec('PRAGMA journal_mode = TRUNCATE; PRAGMA synchronous = FULL;');
  }

  all<Row>(sql: string, ...values: Value[]): Row[] {
    return this.db.all(sql, values) as Row[];
  }

  get<Row>(sql: string, ...values: Value[]): Row | undefined {
    return (this.db.get(sql, values) as Row | null) ?? undefined;
  }

  run(sql: string, ...values: Value[]): { changes: number; lastInsertRowid: number } {
    const { changes, lastInsertRowid } = this.db.run(sql, values);
    return { changes, lastInsertRowid: Number(lastInsertRowid) };
  }

  exec(sql: string): void {
    this.db.exec(sql);
  }

  /** All of `work` or nothing of it. */
  transaction<Result>(work: () => Result): Result {
    this.db.exec('BEGIN IMMEDIATE');
    try {
      const result = work();
      this.db.exec('COMMIT');
      return result;
    } catch (error) {
      if (this.db.inTransaction) this.db.exec('ROLLBACK');
      throw error;
    }
  }

  /** What the file holds without using it. */
  freeBytes(): number {
    const { bytes } = this.get<{ bytes: number }>(
      'SELECT freelist_count * page_size bytes FROM pragma_freelist_count, pragma_page_size',
    )!;
    return bytes;
  }

  get isOpen(): boolean {
    return this.db.isOpen;
  }

  close(): void {
    if (this.db.isOpen) this.db.close();
  }
}

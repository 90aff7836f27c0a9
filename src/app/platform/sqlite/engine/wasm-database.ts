/*
 * Runs SQL on one open database and turns the outcome into plain results or a `SqliteError`. `run`
 * takes a statement from a small cache, binds it, steps it to its end and resets it, and what
 * fails on the way passes through `explain`. The cached statements belong to the connection, so
 * `close` finalizes them first.
 */
import type { Database, PreparedStatement, Sqlite3Static } from '@sqlite.org/sqlite-wasm';
import { reasonOfCode, SqliteError, type SqliteReason } from '#app/platform/sqlite/sqlite-error';
import type { SqlValue } from '#app/platform/sqlite/sqlite.types';
import type { RawDatabase, RawResult } from './sqlite-files';

/** Screens ask the same questions again and again: preparing them once saves half the time of a short one. */
const KEPT_STATEMENTS = 40;

/** One open database, by the SQLite library that browsers run. */
export class WasmDatabase implements RawDatabase {
  private readonly statements = new Map<string, PreparedStatement>();

  constructor(
    private readonly sqlite: Sqlite3Static,
    private readonly db: Database,
    /** Tells what lies behind an error of the disk, which SQLite only knows as a number. */
    private readonly reasonOfDisk: () => SqliteReason | undefined = () => undefined,
  ) {}

  get inTransaction(): boolean {
    return this.sqlite.capi.sqlite3_get_autocommit(this.db.pointer!) === 0;
  }

  run(sql: string, params: readonly SqlValue[] = []): RawResult {
    const { capi } = this.sqlite;
    try {
      const statement = this.prepare(sql);
      // `changes()` keeps the number of the last write, so a SELECT after a one-row INSERT would
      // report 1. An unmoved total tells that this statement changed no row.
      const changed = capi.sqlite3_total_changes(this.db.pointer!);
      try {
        if (params.length) statement.bind(params as SqlValue[] as never);
        const rows: SqlValue[][] = [];
        while (statement.step()) rows.push(statement.get([]) as SqlValue[]);
        const columns = statement.columnCount ? statement.getColumnNames([]) : [];
        if (capi.sqlite3_total_changes(this.db.pointer!) === changed)
          return { columns, rows, rowsAffected: 0 };
        const insertId = Number(capi.sqlite3_last_insert_rowid(this.db.pointer!));
        return { columns, rows, rowsAffected: this.db.changes(), insertId };
      } finally {
        // Needed after a failure too: a half-run statement would keep its lock, and a kept one its
        // old parameters.
        statement.reset(true);
      }
    } catch (error) {
      throw this.explain(error as Error);
    }
  }

  close(): void {
    for (const statement of this.statements.values()) statement.finalize();
    this.db.close();
  }

  private prepare(sql: string): PreparedStatement {
    const kept = this.statements.get(sql);
    const statement = kept ?? this.db.prepare(sql);
    // A Map keeps the order of insertion, so this moves the statement to the end, and the first
    // key is the one unused for longest. The 41st text pushes it out.
    this.statements.delete(sql);
    this.statements.set(sql, statement);
    if (this.statements.size > KEPT_STATEMENTS) {
      const [oldest] = this.statements.keys();
      this.statements.get(oldest)!.finalize();
      this.statements.delete(oldest);
    }
    return statement;
  }

  private explain(error: Error & { resultCode?: number }): SqliteError {
    const reason = reasonOfCode(error.resultCode ?? 0);
    const isOfDisk = reason === 'io' || reason === 'missing';
    return new SqliteError(error.message, (isOfDisk && this.reasonOfDisk()) || reason);
  }
}

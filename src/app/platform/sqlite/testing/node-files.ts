/*
 * Lets the engine work on real files in one folder, through a SQLite library for Node. NodeFiles
 * maps the engine's paths into the folder and opens databases there; NodeDatabase turns each
 * statement's outcome into a raw result of columns and rows of values. Errors of the library are
 * recognised by their text and leave `run` as a SqliteError with a reason.
 */
import * as fs from 'node:fs';
import { join } from 'node:path';
import { Database } from 'node-sqlite3-wasm';
import type { RawDatabase, RawResult, SqliteFiles } from '#app/platform/sqlite/engine/sqlite-files';
import { SqliteError, type SqliteReason } from '#app/platform/sqlite/sqlite-error';
import type { SqlValue } from '#app/platform/sqlite/sqlite.types';

/** Database files in a folder of the machine. */
export class NodeFiles implements SqliteFiles {
  constructor(private readonly folder: string) {}

  open(path: string): RawDatabase {
    return new NodeDatabase(new Database(this.at(path)), this.folder);
  }

  exists(path: string): boolean {
    return fs.existsSync(this.at(path));
  }

  list(): string[] {
    return fs.readdirSync(this.folder).map((name) => `/${name}`);
  }

  unlink(path: string): void {
    fs.rmSync(this.at(path), { force: true });
  }

  read(path: string): Uint8Array {
    return new Uint8Array(fs.readFileSync(this.at(path)));
  }

  async write(path: string, next: () => Promise<Uint8Array | undefined>): Promise<void> {
    const file = fs.openSync(this.at(path), 'w');
    try {
      // An empty chunk is still truthy and the loop goes on; it is undefined that ends the file.
      for (let chunk = await next(); chunk; chunk = await next()) fs.writeSync(file, chunk);
      fs.fsyncSync(file);
    } catch (error) {
      // A half-written file must not stay behind as if it were whole.
      this.unlink(path);
      throw error;
    } finally {
      fs.closeSync(file);
    }
  }

  async makeRoom(): Promise<void> {}

  private at(path: string): string {
    // A leading slash does not lead out of the folder, as join only puts the parts together:
    // '/a.db' in '/tmp/x' gives '/tmp/x/a.db'.
    return join(this.folder, path);
  }
}

const WRITES = /^\s*(INSERT|UPDATE|DELETE|REPLACE)\b/i;

class NodeDatabase implements RawDatabase {
  constructor(
    private readonly db: Database,
    private readonly folder: string,
  ) {}

  get inTransaction(): boolean {
    return this.db.inTransaction;
  }

  run(sql: string, params: readonly SqlValue[] = []): RawResult {
    const values = params.map((value) => value ?? null);
    if (/^ATTACH/.test(sql)) values[0] = join(this.folder, String(values[0]));
    try {
      const statement = this.db.prepare(sql);
      try {
        // A write with RETURNING yields rows, so it takes the path of a query below.
        if (WRITES.test(sql) && !/\bRETURNING\b/i.test(sql)) {
          const { changes, lastInsertRowid } = statement.run(values);
          return { columns: [], rows: [], rowsAffected: changes, insertId: Number(lastInsertRowid) };
        }
        const rows = statement.all(values) as Record<string, SqlValue>[];
        // The names come from the first row, so a result without rows has no columns either.
        const columns = Object.keys(rows[0] ?? {});
        return { columns, rows: rows.map((row) => columns.map((column) => row[column])), rowsAffected: 0 };
      } finally {
        statement.finalize();
      }
    } catch (error) {
      throw asSqliteError(error as Error);
    }
  }

  close(): void {
    this.db.close();
  }
}

/** This library gives SQLite's message, but not its code. */
const reasons: [RegExp, SqliteReason][] = [
  [/malformed|not a database/, 'corrupt'],
  [/constraint failed/, 'constraint'],
  [/is locked/, 'busy'],
  [/disk is full/, 'full'],
  [/I\/O error/, 'io'],
  [/unable to open/i, 'missing'],
];

/**
 * The first pattern that fits decides: 'UNIQUE constraint failed' gives 'constraint', and a text
 * that fits none, such as one about a syntax error, gives 'statement'.
 */
function asSqliteError({ message }: Error): SqliteError {
  return new SqliteError(message, reasons.find(([text]) => text.test(message))?.[1] ?? 'statement');
}

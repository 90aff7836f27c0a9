import type { SqlValue } from '#app/platform/sqlite/sqlite.types';

/** Columns once, values by row: compact on its way from the worker to the page. */
export interface RawResult {
  columns: string[];
  rows: SqlValue[][];
  rowsAffected: number;
  insertId?: number;
}

export interface RawDatabase {
  /** Throws a `SqliteError`. */
  run(sql: string, params?: readonly SqlValue[]): RawResult;
  readonly inTransaction: boolean;
  close(): void;
}

/** What the engine needs of the place where the files lie. Paths start with a slash. */
export interface SqliteFiles {
  /** Creates a missing file. */
  open(path: string): RawDatabase;
  exists(path: string): boolean;
  list(): string[];
  unlink(path: string): void;
  read(path: string): Uint8Array;
  /** Writes a whole new file; when it fails, or the app dies meanwhile, no such file remains. */
  write(path: string, next: () => Promise<Uint8Array | undefined>): Promise<void>;
  /** Makes sure that a few more files can be created. */
  makeRoom(): Promise<void>;
}

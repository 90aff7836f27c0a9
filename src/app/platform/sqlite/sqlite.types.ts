/**
 * The SQLite bridge as the rest of the app sees it. The browser's bridge runs in a worker on the
 * origin-private file system; tests on Node use the same interface over real files.
 *
 * All statements run in the order in which they were issued, whatever the connection. Other files
 * are attached with plain SQL under their own names: ATTACH DATABASE 'ClientDb.db' AS ClientDb.
 * The file must exist (open it once to create it); the bridge knows where it lies.
 */

/** As it comes from SQLite. Each query gives its rows a type of their own: see `getRows`. */
export type Row = Record<string, unknown>;

/** What a statement may bind. True and false are stored as 1 and 0, an absent value as null. */
export type SqlValue = string | number | bigint | boolean | Uint8Array | null | undefined;

export interface SqlResultSet {
  rows: { readonly length: number; item(index: number): Row };
  rowsAffected: number;
  insertId?: number;
}

/** Runs one statement. Queries take this and nothing more, so they run in the app and in tests alike. */
export interface Sql {
  /** Rejects with a `SqliteError`. */
  executeSql(sql: string, params?: readonly SqlValue[]): Promise<SqlResultSet>;
}

/** One statement of a batch. `onError` answering false lets the batch go on past a failed statement. */
export interface SqlBatchItem {
  sql: string;
  params?: readonly SqlValue[];
  onError?: (error: Error) => boolean;
}

export interface SqlConnection extends Sql {
  readonly name: string;
  /** Schemas of the files that were attached when it was opened. */
  readonly attached: readonly string[];
  /**
   * All statements of `work` in one transaction. It holds the queue until it ends, so no other
   * writer's statements are rolled back with it. A rejection of `work` rolls everything back.
   * Inside `work` use `tx` alone: anything else waits for the transaction, which is rolled back
   * after some seconds without a statement.
   */
  transaction<T>(work: (tx: Sql) => Promise<T>): Promise<T>;
  /**
   * A known list of statements in one transaction and one trip to the worker. Resolves with their
   * results. A screen's query waits until the batch ends, so cut long work into short ones.
   */
  batch(items: readonly SqlBatchItem[]): Promise<(SqlResultSet | Error)[]>;
  /** Resolves with whether the file is attached now, be it that it was before. */
  attach(attachment: SqlAttachment): Promise<boolean>;
  close(): Promise<void>;
}

export interface SqlOpenRequest {
  /** A plain file name, or one with a folder: "ClientDb.db", "ClientDbTemp/ClientDbTemp.db". */
  name: string;
  location?: 'default';
  /** Rejects with reason 'missing' in place of creating the file. */
  mustExist?: boolean;
  /** Attached in the same trip to the worker. */
  attach?: readonly SqlAttachment[];
}

/** A file that is missing or damaged stays out. */
export interface SqlAttachment {
  file: string;
  schema: string;
  /** So does one for which this finds no row. */
  onlyIf?: { sql: string; params: readonly SqlValue[] };
}

/** What the server said about a file. The hash (SHA-256, hex) needs the length beside it. */
export type SqlImportCheck = { length?: number; sha256?: undefined } | { length: number; sha256: string };

/** Where the files live: lasting, or only until the page closes because the browser gives no private file system. */
export type SqliteStorage = 'device' | 'memory';

/** Whole files and connections. Opening a file that does not exist creates it. */
export abstract class SqliteBridge {
  /** Settles when the files can be used; with 'memory' nothing outlives the page, and the user must be told. */
  abstract ready(): Promise<SqliteStorage>;
  /**
   * Rejects with reason 'corrupt' for a damaged file, and only then is a new file the cure. Where questions can follow
   * the request without waiting for its answer, `ask` gets the way: it is for plain queries, which fail with the opening.
   */
  abstract open(request: SqlOpenRequest, ask?: (questions: Sql) => void): Promise<SqlConnection>;
  abstract exists(name: string): Promise<boolean>;
  abstract list(): Promise<string[]>;
  /** Removes the file and its journal; a file that is not there is no error. Close and detach it first. */
  abstract delete(name: string): Promise<void>;
  abstract copy(from: string, to: string): Promise<void>;
  /**
   * Writes the file beside the old one, checks it, then puts it in the old one's place in one step.
   * Open connections go on with the new file, attached files included.
   */
  abstract import(
    name: string,
    chunks: AsyncIterable<Uint8Array> | Iterable<Uint8Array>,
    check?: SqlImportCheck,
  ): Promise<void>;
  abstract export(name: string): Promise<Uint8Array>;
}

import { SqliteError, toFault, type SqliteFault } from '#app/platform/sqlite/sqlite-error';
import type {
  SqlAttachment,
  SqlImportCheck,
  SqlOpenRequest,
  SqlValue,
} from '#app/platform/sqlite/sqlite.types';
import { FileRegistry } from './file-registry';
import { FileImport } from './file-import';
import type { RawDatabase, RawResult, SqliteFiles } from './sqlite-files';

export interface BatchStep {
  sql: string;
  params: readonly SqlValue[];
  /** A failure here is put to the page, which decides whether the batch goes on. */
  mayFail: boolean;
}

export interface BatchReport {
  results: RawResult[];
  /** The step after `results` that failed; the transaction waits for the page's decision. */
  failed?: SqliteFault;
}

interface Connection {
  name: string;
  db: RawDatabase;
  /** Schema to database name, in the order of attachment. */
  attached: Map<string, string>;
}

/**
 * Runs beside the files, in the worker or on Node, one command at a time. Its public methods are
 * the commands that the page sends.
 */
export class SqliteEngine {
  private readonly registry: FileRegistry;
  private readonly connections = new Map<number, Connection>();
  private readonly imports = new Map<string, FileImport>();

  constructor(private readonly files: SqliteFiles) {
    this.registry = new FileRegistry(files);
  }

  /**
   * The page chooses the number, and keeps it when a fresh engine takes over. Returns the schemas of the files that
   * could be attached.
   */
  async open(id: number, { name, mustExist = false, attach = [] }: SqlOpenRequest): Promise<string[]> {
    const plain = plainName(name);
    if (mustExist) this.pathOf(plain);
    await this.files.makeRoom();
    const db = this.openFile(this.registry.find(plain) ?? this.registry.create(plain));
    this.connections.set(id, { name: plain, db, attached: new Map() });
    return attach.filter((file) => this.attach(id, file)).map(({ schema }) => schema);
  }

  /** Returns whether the file is attached now. */
  attach(id: number, { file, schema, onlyIf }: SqlAttachment): boolean {
    const connection = this.connection(id);
    const isAttached = () => schemasOf(connection.db).has(schema);
    try {
      if (!isAttached()) this.attachFile(connection, file, schema);
      if (!onlyIf || connection.db.run(onlyIf.sql, onlyIf.params).rows.length) return true;
    } catch (error) {
      const { reason } = error as SqliteError;
      if (!['missing', 'corrupt', 'statement'].includes(reason)) throw error;
    }
    if (isAttached()) connection.db.run(`DETACH DATABASE "${schema}"`);
    return false;
  }

  close(id: number): void {
    this.connections.get(id)?.db.close();
    this.connections.delete(id);
  }

  /** `inTransaction` says that the statement belongs to the transaction that the page has begun. */
  run(id: number, sql: string, params: readonly SqlValue[], inTransaction = false): RawResult {
    const connection = this.connection(id);
    if (ENDS_TRANSACTION.test(sql)) {
      throw new SqliteError(`"${sql}" would cut through other work: use transaction()`, 'statement');
    }
    // SQLite rolls back by itself after some errors, a full disk among them. What follows in the
    // same transaction would then be committed piece by piece.
    if (inTransaction && !connection.db.inTransaction) {
      throw new SqliteError('The transaction was rolled back after an earlier error', 'closed');
    }
    const attach = parseAttach(sql);
    return attach ? this.attachFile(connection, ...attach) : connection.db.run(sql, params);
  }

  begin(id: number): void {
    this.connection(id).db.run('BEGIN IMMEDIATE');
  }

  commit(id: number): void {
    try {
      this.connection(id).db.run('COMMIT');
    } catch (error) {
      this.rollback(id);
      throw error;
    }
  }

  rollback(id: number): void {
    const { db } = this.connection(id);
    if (db.inTransaction) db.run('ROLLBACK');
  }

  /** A whole batch in one trip. After a step that may fail, the transaction stays open for `resumeBatch`. */
  batch(id: number, steps: readonly BatchStep[]): BatchReport {
    this.begin(id);
    return this.resumeBatch(id, steps);
  }

  resumeBatch(id: number, steps: readonly BatchStep[]): BatchReport {
    const results: RawResult[] = [];
    for (const step of steps) {
      try {
        results.push(this.run(id, step.sql, step.params, true));
      } catch (error) {
        if (step.mayFail && this.connection(id).db.inTransaction) return { results, failed: toFault(error) };
        this.rollback(id);
        throw error;
      }
    }
    this.commit(id);
    return { results };
  }

  /** Fails when the files can no longer be reached. */
  check(): void {
    this.registry.names();
  }

  exists(name: string): boolean {
    return this.registry.find(plainName(name)) !== undefined;
  }

  list(): string[] {
    return this.registry.names().filter((name) => this.registry.find(name));
  }

  delete(name: string): void {
    const plain = plainName(name);
    const user = [...this.connections.values()].find((connection) => uses(connection, plain));
    if (user) throw new SqliteError(`${plain} is still open or attached to ${user.name}`, 'busy');
    const path = this.registry.find(plain);
    if (path) this.registry.discard(path);
  }

  export(name: string): Uint8Array {
    return this.files.read(this.pathOf(plainName(name)));
  }

  /** Returns the token of the import, which the next commands name. */
  async startImport(name: string, check: SqlImportCheck): Promise<string> {
    await this.files.makeRoom();
    const plain = plainName(name);
    const path = this.registry.reserve(plain);
    this.imports.set(path, new FileImport(this.files, plain, path, check));
    return path;
  }

  addToImport(token: string, chunk: Uint8Array): void {
    this.import(token).add(chunk);
  }

  checkImport(token: string): Promise<void> {
    return this.import(token).finish();
  }

  async dropImport(token: string): Promise<void> {
    await this.imports.get(token)?.abort();
    if (this.imports.delete(token)) this.registry.discard(token);
  }

  /** One commit puts the new file in place; whoever had the old one open goes on with the new one. */
  finishImport(token: string): void {
    const name = this.import(token).name;
    const users = [...this.connections.values()].filter((connection) => uses(connection, name));
    const schemas = users.map((user) => schemasOf(user.db));
    for (const user of users) user.db.close();
    let old: string | undefined;
    try {
      old = this.registry.replace(token);
      this.imports.delete(token);
    } finally {
      users.forEach((user, i) => this.reopen(user, schemas[i]));
    }
    if (old) this.registry.discard(old);
  }

  /** Closes everything, so that another tab can open the files. */
  shutDown(): void {
    for (const { db } of this.connections.values()) db.close();
    this.connections.clear();
    this.registry.close();
  }

  private openFile(path: string): RawDatabase {
    const db = this.files.open(path);
    try {
      useTruncatedJournal(db, 'main');
      db.run('PRAGMA synchronous = FULL');
      db.run('PRAGMA temp_store = MEMORY');
      db.run('PRAGMA cache_size = -16000');
      // Opening reads nothing yet: a damaged file must show here, not at a screen's first query.
      db.run('SELECT count(*) FROM sqlite_schema');
      return db;
    } catch (error) {
      db.close();
      throw error;
    }
  }

  private reopen(connection: Connection, schemas: Set<string>): void {
    connection.db = this.openFile(this.pathOf(connection.name));
    const attached = [...connection.attached].filter(([schema]) => schemas.has(schema));
    connection.attached = new Map();
    for (const [schema, name] of attached) this.attachFile(connection, name, schema);
  }

  private attachFile(connection: Connection, name: string, schema: string): RawResult {
    const plain = plainName(name);
    // SQLite would quietly create an empty file in place of a missing one.
    const result = connection.db.run(`ATTACH DATABASE ? AS "${schema}"`, [this.pathOf(plain)]);
    try {
      useTruncatedJournal(connection.db, schema);
    } catch (error) {
      // SQLite reads the file only now. Left attached, a damaged one would pass for usable.
      connection.db.run(`DETACH DATABASE "${schema}"`);
      throw error;
    }
    connection.attached.delete(schema);
    connection.attached.set(schema, plain);
    return result;
  }

  private pathOf(name: string): string {
    const path = this.registry.find(name);
    if (!path) throw new SqliteError(`There is no database file ${name}`, 'missing');
    return path;
  }

  private connection(id: number): Connection {
    const connection = this.connections.get(id);
    if (!connection) throw new SqliteError('The connection is closed', 'closed');
    return connection;
  }

  private import(token: string): FileImport {
    const running = this.imports.get(token);
    if (!running) throw new SqliteError('The import has ended', 'closed');
    return running;
  }
}

/**
 * This mode survives a kill, and keeps commits atomic across attached files. An empty journal of an
 * earlier run would be opened, read and flushed before each query until the first write, which costs
 * more than the query: going through "delete" removes it.
 */
function useTruncatedJournal(db: RawDatabase, schema: string): void {
  for (const mode of ['truncate', 'delete', 'truncate']) db.run(`PRAGMA "${schema}".journal_mode = ${mode}`);
}

const ENDS_TRANSACTION = /^\s*(BEGIN|COMMIT|END|ROLLBACK(?!\s+(TRANSACTION\s+)?TO))\b/i;
const ATTACH = /^\s*ATTACH\b/i;
const ATTACH_FILE = /^\s*ATTACH\s+(?:DATABASE\s+)?'([^']+)'\s+AS\s+["'`]?(\w+)["'`]?\s*;?\s*$/i;

function parseAttach(sql: string): [name: string, schema: string] | undefined {
  if (!ATTACH.test(sql)) return undefined;
  const [, name, schema] = ATTACH_FILE.exec(sql) ?? [];
  if (name && schema) return [name, schema];
  throw new SqliteError("Write ATTACH DATABASE 'file name' AS schema", 'statement');
}

function plainName(name: string): string {
  const plain = name.replace(/^\/+/, '');
  if (/^[\w.-]+(\/[\w.-]+)*$/.test(plain) && !/(^|\/)\.\.?(\/|$)/.test(plain)) return plain;
  throw new SqliteError(`"${name}" is no name for a database file`, 'statement');
}

const schemasOf = (db: RawDatabase) =>
  new Set(db.run('PRAGMA database_list').rows.map(([, schema]) => schema as string));

function uses({ name, db, attached }: Connection, file: string): boolean {
  if (name === file) return true;
  const schemas = [...attached].filter(([, attachedFile]) => attachedFile === file);
  return schemas.length > 0 && schemas.some(([schema]) => schemasOf(db).has(schema));
}

import { rmSync } from 'node:fs';
import { insertRow, type Table } from '#protocol/schema/index';
import sqlite, { type Database, type Statement } from 'node-sqlite3-wasm';
import { simplified } from './words/simplified';

export type Value = string | number | null;
/** By column; a list under `RunOrder` fills `RunOrder1`, `RunOrder2` and so on. */
export type RowValues = Record<string, Value | readonly Value[] | undefined>;

interface Field {
  name: string;
  /** The list that may hold the value, and its place there. */
  list: string;
  place: number;
  default: Value;
}

/** Rows that go into a table with one statement: the call costs more than most rows. */
const AT_ONCE = 20;

interface Inserter {
  table: Table;
  fields: Field[];
  /** Of the rows that wait, one row behind the other. */
  values: Value[];
  waiting: number;
  /** Takes as many rows as may wait. */
  full?: Statement;
}

export function fieldOf(name: string, definition = ''): Field {
  const numbered = /^(\D+)(\d)$/.exec(name);
  const byDefault = /DEFAULT (-?\d+)/.exec(definition)?.[1];
  return {
    name,
    list: numbered?.[1] ?? '',
    place: Number(numbered?.[2] ?? 1) - 1,
    default: byDefault === undefined ? null : Number(byDefault),
  };
}

export function valueOf(row: RowValues, { name, list, place, default: byDefault }: Field): Value {
  const own = row[name] as Value | undefined;
  if (own !== undefined || !list) return own === undefined ? byDefault : own;
  return (row[list] as readonly Value[] | undefined)?.[place] ?? byDefault;
}

/** Writes one file: everything in one transaction, each table through one prepared statement. */
export class FileWriter {
  private readonly database: Database;
  private readonly inserters = new Map<Table, Inserter>();
  rows = 0;

  constructor(path: string, statements: readonly string[]) {
    rmSync(path, { force: true });
    this.database = new sqlite.Database(path);
    // The file is thrown away when the process dies half-way, so it needs no journal.
    this.database.exec(
      'PRAGMA journal_mode = OFF; PRAGMA synchronous = OFF; PRAGMA page_size = 8192; PRAGMA cache_size = -100000; PRAGMA temp_store = MEMORY',
    );
    this.database.exec('BEGIN');
    // Indexes are filled in one go at the end, which is faster and leaves them compact.
    statements.filter((sql) => !isIndex(sql)).forEach((sql) => this.database.exec(sql));
    this.indexes = statements.filter(isIndex);
  }

  private readonly indexes: readonly string[];

  /** Columns that the row leaves out get their default. */
  insert(table: Table, row: RowValues): void {
    const inserter = this.inserters.get(table) ?? this.prepare(table, row);
    const { fields, values } = inserter;
    const start = inserter.waiting * fields.length;
    for (let i = 0; i < fields.length; i++) values[start + i] = valueOf(row, fields[i]);
    this.rows++;
    if (++inserter.waiting < AT_ONCE) return;
    inserter.full ??= this.database.prepare(insertRows(table, AT_ONCE));
    inserter.full.run(values);
    inserter.waiting = 0;
  }

  /** Whatever it reads or changes is there: the rows that wait go first. Gives the number of rows that it wrote. */
  run(sql: string, params: readonly Value[] = []): number {
    this.writeWaiting();
    return this.database.run(sql, [...params]).changes;
  }

  /** What stands there already. */
  all(sql: string, params: readonly Value[] = []): RowValues[] {
    this.writeWaiting();
    return this.database.all(sql, [...params]) as RowValues[];
  }

  close(): void {
    this.writeWaiting();
    this.inserters.forEach(({ full }) => full?.finalize());
    this.indexes.forEach((sql) => this.database.exec(sql));
    this.database.exec('COMMIT');
    // A sample of each index tells the planner enough.
    this.database.exec('PRAGMA analysis_limit = 400; ANALYZE main');
    this.database.close();
  }

  private prepare(table: Table, row: RowValues): Inserter {
    const fields = table.columns.map(({ name, definition }) => fieldOf(name, definition));
    const unknown = Object.keys(row).filter(
      (key) => !fields.some(({ name, list }) => key === name || key === list),
    );
    if (unknown.length) throw new Error(`${table.name} has no column ${unknown.join(', ')}`);
    const inserter = { table, fields, values: new Array<Value>(fields.length * AT_ONCE), waiting: 0 };
    this.inserters.set(table, inserter);
    return inserter;
  }

  private writeWaiting(): void {
    for (const inserter of this.inserters.values()) {
      const { table, fields, values, waiting } = inserter;
      if (!waiting) continue;
      this.database.run(insertRows(table, waiting), values.slice(0, waiting * fields.length));
      inserter.waiting = 0;
    }
  }
}

function insertRows(table: Table, count: number): string {
  const one = insertRow(table);
  return one + `, ${one.slice(one.lastIndexOf('('))}`.repeat(count - 1);
}

/** Texts in three languages, each stored once and referred to by its number. */
export class Messages {
  /** Most texts come from the word lists or belong to a horse: those are known by the very pair. */
  private readonly pairs = new Map<readonly [string, string], number>();
  private readonly ids = new Map<string, number>();
  private readonly texts = new Map<number, readonly [chinese: string, english: string]>();
  private last = 0;

  /** Those of former days keep their numbers. */
  constructor(known: readonly { ID: number; ZH_TW: string; EN: string }[] = []) {
    for (const { ID, ZH_TW, EN } of known) this.add(ID, [ZH_TW, EN]);
  }

  id(text: readonly [chinese: string, english: string]): number {
    let id = this.pairs.get(text);
    if (!id) this.pairs.set(text, (id = this.find(text)));
    return id;
  }

  /** The same for a pair that is made anew for every call. */
  find(text: readonly [string, string]): number {
    return this.ids.get(keyOf(text)) ?? this.add(this.last + 1, text);
  }

  rows(): RowValues[] {
    return [...this.texts].map(([ID, [chinese, english]]) => ({
      ID,
      ZH_TW: chinese,
      ZH_CN: simplified(chinese),
      EN: english,
    }));
  }

  private add(id: number, text: readonly [string, string]): number {
    this.ids.set(keyOf(text), id);
    this.texts.set(id, text);
    this.last = Math.max(this.last, id);
    return id;
  }
}

const keyOf = ([chinese, english]: readonly [string, string]): string => `${chinese}\n${english}`;

const isIndex = (sql: string) => sql.startsWith('CREATE INDEX');

import { RECORDED_TABLES } from './recording';
import { type Table } from './table';

/** What a change record does to one row: its table, and the values that the text gives, by column and as they stand in it. */
export interface RecordedStatement {
  readonly table: Table;
  /** A row to write, key first; of a row to delete the key alone. */
  readonly values: ReadonlyMap<string, string>;
  readonly isDeletion: boolean;
}

/**
 * Change records are texts that run as SQL on other devices. Whoever stores or runs one asks here first: null is the
 * answer to all but the two forms that the recording triggers write. Older files have fewer columns.
 *
 * The text is gone through once, whatever is in it: anybody can send one.
 */
export function readRecordedStatement(text: string): RecordedStatement | null {
  // SQLite would stop reading there.
  if (text.includes('\0')) return null;
  const reader = new Reader(text);
  const isDeletion = reader.skip('DELETE FROM ');
  if (!isDeletion && !reader.skip('INSERT OR REPLACE INTO ')) return null;
  const name = reader.name();
  const table = RECORDED_TABLES.find((recorded) => recorded.name === name);
  if (!table) return null;

  const values = isDeletion ? readKey(reader) : readRow(reader, table.columns.length);
  const key = table.columns[0].name;
  const isOfTable = (column: string) => table.columns.some((own) => own.name === column);
  if (!values || !reader.isAtEnd || firstOf(values) !== key || ![...values.keys()].every(isOfTable))
    return null;
  return { table, values, isDeletion };
}

function readKey(reader: Reader): Map<string, string> | null {
  if (!reader.skip(' WHERE ')) return null;
  const column = reader.name();
  const value = reader.skip(' = ') ? reader.value() : null;
  return column !== null && value !== null ? new Map([[column, value]]) : null;
}

function readRow(reader: Reader, most: number): Map<string, string> | null {
  const columns = reader.skip(' (') && reader.list(most, () => reader.name());
  const values = reader.skip(') VALUES (') && reader.list(most, () => reader.value());
  if (!columns || !values || !reader.skip(')') || columns.length !== values.length) return null;
  const row = new Map(columns.map((column, i) => [column, values[i]]));
  return row.size === columns.length ? row : null;
}

const firstOf = (values: ReadonlyMap<string, string>) => values.keys().next().value;

class Reader {
  private at = 0;

  constructor(private readonly text: string) {}

  get isAtEnd(): boolean {
    return this.at === this.text.length;
  }

  skip(expected: string): boolean {
    if (!this.text.startsWith(expected, this.at)) return false;
    this.at += expected.length;
    return true;
  }

  /** What stands between back quotes. */
  name(): string | null {
    return this.match(/`(\w+)`/y)?.[1] ?? null;
  }

  /** As SQLite's `quote()` writes it. */
  value(): string | null {
    const from = this.at;
    const isWhole = this.text[from] === "'" ? this.skipText() : !!this.match(NO_TEXT);
    return isWhole ? this.text.slice(from, this.at) : null;
  }

  list(most: number, next: () => string | null): string[] | null {
    const entries: string[] = [];
    do {
      const entry = next();
      if (entry === null || entries.length === most) return null;
      entries.push(entry);
    } while (this.skip(', '));
    return entries;
  }

  /** A quote within the text is doubled. */
  private skipText(): boolean {
    do {
      const end = this.text.indexOf("'", this.at + 1);
      if (end < 0) return false;
      this.at = end + 1;
    } while (this.text[this.at] === "'");
    return true;
  }

  private match(pattern: RegExp): RegExpExecArray | null {
    pattern.lastIndex = this.at;
    const found = pattern.exec(this.text);
    this.at += found?.[0].length ?? 0;
    return found;
  }
}

/** None of these can match in two ways, so none is tried twice. */
const NO_TEXT = /NULL|-?\d+(?:\.\d+)?(?:e[+-]\d+)?|X'(?:[\dA-F]{2})*'/y;

import { DbLogType } from '#protocol/statements';
import { type DbLogEntry } from '#protocol/sync';
import { type SqlValue } from '#app/platform/sqlite/sqlite.types';

/** A statement ready to run, made from one entry of the change log. */
export interface PreparedStatement {
  /** Empty when the entry names a statement that is not in the list. */
  Query: string;
  Param: SqlValue[];
}

/** Throws for parameters that cannot be read. */
export function prepare(entry: DbLogEntry, statements: readonly { Query: string }[]): PreparedStatement {
  if (entry.mode !== DbLogType.Predefined && entry.mode !== DbLogType.New_Predefined) {
    return { Query: entry.query, Param: [] };
  }
  entry.query = toJson(entry.query);
  return { Query: statements[entry.ordinal]?.Query ?? '', Param: JSON.parse(entry.query) };
}

/** The server writes null as NULL, and the language code EN without quotes. What stands in quotes is data. */
function toJson(parameters: string): string {
  return parameters.replace(/"(?:[^"\\]|\\.)*"|\bNULL\b|\bEN\b/g, (part) => {
    if (part === 'NULL') return 'null';
    return part === 'EN' ? '"EN"' : part;
  });
}

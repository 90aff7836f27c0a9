import {
  type Row,
  type Sql,
  type SqlConnection,
  type SqlResultSet,
  type SqlValue,
} from '#app/platform/sqlite/sqlite.types';
import { type Translator } from '#app/util/helpers/services';

/** What every file of queries is made of. */

/**
 * What a query function takes first: the racing file with the user's file attached, and the words for
 * its display fields. A function that only reads rows takes the smaller `Sql`.
 */
export interface Db extends Pick<SqlConnection, 'executeSql' | 'transaction' | 'batch'> {
  readonly translator: Translator;
  /** Trackwork stands in a file of its own as well: take the union statements. */
  readonly hasTrackworkFile: boolean;
}

/** Queries as the screens call them. */
export type Bound<Q> = {
  readonly [K in keyof Q]: Q[K] extends (db: never, ...args: infer A) => infer R ? (...args: A) => R : never;
};

/** Puts the connection into the queries of a family, so that screens call them without it. */
export function bind<D, Q extends Record<string, (db: D, ...args: never[]) => unknown>>(
  db: D,
  queries: Q,
): Bound<Q> {
  const bound = Object.entries(queries).map(([name, query]) => [name, query.bind(null, db)]);
  return Object.fromEntries(bound) as Bound<Q>;
}

/** All rows of a statement, in its order. Each is a record of the caller's own, for its display fields. */
export async function getRows(sql: Sql, statement: string, params?: readonly SqlValue[]): Promise<Row[]> {
  return rowsOf(await sql.executeSql(statement, params));
}

export async function getRow(sql: Sql, statement: string, params?: readonly SqlValue[]): Promise<Row | null> {
  const { rows } = await sql.executeSql(statement, params);
  return rows.length ? rows.item(0) : null;
}

/** One column of the first row; null when there is no row. */
export async function getValue<T>(
  sql: Sql,
  column: string,
  statement: string,
  params?: readonly SqlValue[],
): Promise<T | null> {
  return ((await getRow(sql, statement, params))?.[column] as T | undefined) ?? null;
}

export function rowsOf({ rows }: SqlResultSet): Row[] {
  return Array.from({ length: rows.length }, (_, i) => rows.item(i));
}

/** By the value of a column, each group where its first row stands. */
export function groupRows(rows: readonly Row[], column: string): Map<string, Row[]> {
  const groups = new Map<string, Row[]>();
  for (const row of rows) {
    const group = groups.get(row[column]);
    if (group) group.push(row);
    else groups.set(row[column], [row]);
  }
  return groups;
}

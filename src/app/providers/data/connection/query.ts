import {
  type Sql,
  type SqlConnection,
  type SqlResultSet,
  type SqlValue,
} from '#app/platform/sqlite/sqlite.types';
import { type Translator } from '#app/util/helpers/service-types';

/** What every file of queries is made of. */

/**
 * What a query function takes first: the racing file with the user's file attached, and the words for
 * its display fields. A function that only reads rows takes the smaller `Sql`.
 */
export interface Db extends Pick<SqlConnection, 'executeSql' | 'transaction' | 'batch'> {
  readonly translator: Translator;
  /** Trackwork stands in a file of its own as well: take the union statements. */
  readonly hasTrackworkFile: boolean;
  /** Nothing may tell how this day's races ended: see `known-results.ts`. */
  readonly hiddenDay: string | null;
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
export async function getRows<T>(sql: Sql, statement: string, params?: readonly SqlValue[]): Promise<T[]> {
  return rowsOf(await sql.executeSql(statement, params));
}

export async function getRow<T>(
  sql: Sql,
  statement: string,
  params?: readonly SqlValue[],
): Promise<T | null> {
  const { rows } = await sql.executeSql(statement, params);
  return rows.length ? (rows.item(0) as T) : null;
}

/** One column of the first row; null when there is no row. */
export async function getValue<T>(
  sql: Sql,
  column: string,
  statement: string,
  params?: readonly SqlValue[],
): Promise<T | null> {
  const row = await getRow<Record<string, T>>(sql, statement, params);
  return row?.[column] ?? null;
}

export function rowsOf<T>({ rows }: SqlResultSet): T[] {
  return Array.from({ length: rows.length }, (_, i) => rows.item(i) as T);
}

/** By the value of a column, each group where its first row stands. */
export function groupRows<T, K extends keyof T>(rows: readonly T[], column: K): Map<T[K], T[]> {
  const groups = new Map<T[K], T[]>();
  for (const row of rows) {
    const group = groups.get(row[column]);
    if (group) group.push(row);
    else groups.set(row[column], [row]);
  }
  return groups;
}

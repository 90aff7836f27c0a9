import { type Row, type Sql, type SqlResultSet, type SqlValue } from '#app/platform/sqlite/sqlite.types';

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

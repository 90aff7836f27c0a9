import {
  addColumn,
  dropTriggers,
  recordingTriggers,
  switchRecording,
  USER_SCHEMA,
  USER_TABLES,
  userFileStatements,
  type Table,
} from '#protocol/schema/index';
import { type SqlBatchItem, type SqlConnection } from '#app/platform/sqlite/sqlite.types';
import { getRows, getValue } from '#app/providers/data/connection/query';

type Db = Pick<SqlConnection, 'executeSql' | 'batch'>;

/** What the user has put there. The other tables come with a new file. */
export const FILLED_BY_USER = Object.keys(USER_TABLES).filter(
  (name) => !['RecordingSwitch', 'ClientDbPredefinedQuery', 'ClientTest'].includes(name),
);

/** The columns of each table that a file has, by the name under which the file is attached. */
export async function readColumns(db: Db, schema: string): Promise<Map<string, string[]>> {
  const rows = await getRows<{ TableName: string; ColumnName: string }>(
    db,
    `SELECT item.name AS TableName, field.name AS ColumnName FROM ${schema}.sqlite_master AS item
      JOIN pragma_table_info(item.name, '${schema}') AS field WHERE item.type = 'table'`,
  );
  const tables = new Map<string, string[]>(rows.map(({ TableName }) => [TableName, []]));
  for (const { TableName, ColumnName } of rows) tables.get(TableName)!.push(ColumnName);
  return tables;
}

/** Brings a user's file to today's tables, whatever version of the app made it. What is in it stays as it is. */
export async function addMissingTables(db: Db, schema = 'main'): Promise<void> {
  const present = await readColumns(db, schema);
  const tables = Object.values<Table>(USER_TABLES);
  const additions = tables.flatMap((table) => {
    const columns = present.get(table.name) ?? table.columns.map(({ name }) => name);
    const missing = table.columns.filter(({ name }) => !columns.includes(name));
    if (!missing.length) return [];
    return [...dropTriggers(table, schema), ...missing.map(({ name }) => addColumn(table, name, schema))];
  });
  const isWhole = tables.every(({ name }) => present.has(name)) && (await hasTriggers(db, schema));
  if (isWhole && !additions.length) return;
  await db.batch([...additions, ...userFileStatements(schema)].map((sql) => ({ sql })));
}

/** Takes over the rows of tables that an earlier version kept in the racing file: all of them or none. */
export async function moveUserTables(db: Db): Promise<void> {
  const [from, to] = [await readColumns(db, 'main'), await readColumns(db, USER_SCHEMA)];
  const tables = Object.keys(USER_TABLES).filter((name) => name !== 'Param' && from.has(name));
  // What the user has changed since then stands in their file, and stays.
  await db.batch(
    tables.map((name) => copyRows(name, `main`, USER_SCHEMA, from.get(name)!, to.get(name)!, 'OR IGNORE')),
  );
}

/**
 * Fills a new file with the rows of another one. Nothing else of that is taken over: whoever made it may have put in what
 * runs by itself.
 */
export async function takeRows(db: Db, file: string): Promise<void> {
  const source = 'Source';
  await addMissingTables(db);
  await db.executeSql(`ATTACH DATABASE '${file}' AS ${source}`);
  const [from, to] = [await readColumns(db, source), await readColumns(db, 'main')];
  await db.executeSql(switchRecording(false));
  // Earlier versions had fewer tables.
  for (const name of FILLED_BY_USER.filter((table) => from.has(table))) {
    await db.batch([
      { sql: `DELETE FROM main.${name}` },
      copyRows(name, source, 'main', from.get(name)!, to.get(name)!, 'OR REPLACE'),
    ]);
  }
  await db.executeSql(switchRecording(true));
}

/** Copies the columns that both sides have. */
export function copyRows(
  table: string,
  from: string,
  to: string,
  columnsFrom: readonly string[],
  columnsTo: readonly string[],
  conflict: 'OR IGNORE' | 'OR REPLACE',
): SqlBatchItem {
  const shared = columnsTo.filter((name) => columnsFrom.includes(name)).map((name) => `\`${name}\``);
  return { sql: `INSERT ${conflict} INTO ${to}.${table} (${shared}) SELECT ${shared} FROM ${from}.${table}` };
}

export async function countTables(db: Pick<Db, 'executeSql'>, schema: string): Promise<number> {
  const statement = `SELECT COUNT(*) AS TableNum FROM ${schema}.sqlite_master
    WHERE type = 'table' AND name NOT LIKE 'sqlite%'`;
  return (await getValue<number>(db, 'TableNum', statement))!;
}

async function hasTriggers(db: Db, schema: string): Promise<boolean> {
  const statement = `SELECT COUNT(*) AS Triggers FROM ${schema}.sqlite_master WHERE type = 'trigger'`;
  return (await getValue<number>(db, 'Triggers', statement))! >= recordingTriggers(schema).length;
}

/*
 * Compares the tables, columns and triggers of an attached user's file with today's schema and
 * writes only when something is missing. The additions and the full set of schema statements go
 * out in one batch, additions first.
 */
import {
  addColumn,
  dropTriggers,
  recordingTriggers,
  USER_TABLES,
  userFileStatements,
  type Table,
} from '#protocol/schema/index';
import { type SqlConnection } from '../../platform/sqlite/sqlite.types';
import { getRows, getValue } from '../db/rows';

type Db = Pick<SqlConnection, 'executeSql' | 'batch'>;

/**
 * Brings a user's file to today's tables, whatever version of the app made it. What is in it stays as it is.
 * `schema` is the name under which the file is attached.
 */
export async function addMissingTables(db: Db, schema = 'main'): Promise<void> {
  const fields = await getRows(
    db,
    `SELECT item.name AS TableName, field.name AS ColumnName FROM ${schema}.sqlite_master AS item
      JOIN pragma_table_info(item.name, '${schema}') AS field WHERE item.type = 'table'`,
  );
  const columnsOf = (table: Table) =>
    fields.filter(({ TableName }) => TableName === table.name).map(({ ColumnName }) => ColumnName);
  const tables = Object.values<Table>(USER_TABLES);
  const additions = tables.flatMap((table) => {
    const present = columnsOf(table);
    // No columns means that the table itself is absent, so there is nothing to alter. It makes
    // `isWhole` false below, which lets the schema statements run.
    if (!present.length) return [];
    const missing = table.columns.filter(({ name }) => !present.includes(name));
    if (!missing.length) return [];
    // The triggers of a table are dropped before its columns change.
    return [...dropTriggers(table, schema), ...missing.map(({ name }) => addColumn(table, name, schema))];
  });
  // A file can have every column and still lack triggers, so these are counted separately.
  const isWhole = tables.every((table) => columnsOf(table).length) && (await hasTriggers(db, schema));
  if (isWhole && !additions.length) return;
  await db.batch([...additions, ...userFileStatements(schema)].map((sql) => ({ sql })));
}

async function hasTriggers(db: Db, schema: string): Promise<boolean> {
  // Only the number is compared, and extra triggers do no harm.
  const statement = `SELECT COUNT(*) AS Triggers FROM ${schema}.sqlite_master WHERE type = 'trigger'`;
  return (await getValue<number>(db, 'Triggers', statement))! >= recordingTriggers(schema).length;
}

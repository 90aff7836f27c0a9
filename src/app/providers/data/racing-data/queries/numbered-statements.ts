/*
 * Reads two numbered lists of SQL statements, one for the logs and one for the client's logs, and
 * fills either when it has no rows. The readers and creators meet in two private helpers, one that
 * reads a list and one that runs the creating statements. Failures of the database are logged and
 * turned into an empty list, 0 or a plain return, so callers see no rejection from them.
 */
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { bind, type Db, getRows, getValue } from '#app/providers/data/connection/query';

/** The statements that change-log entries and change records name by their place in a list. */
export const numberedStatements = (db: Db) =>
  bind(db, {
    getDbLogsPredefinedQueries,
    getClientDbLogsPredefinedQueries,
    getDbLogsPredefinedMaxID,
    createDbLogsPredefinedSQLsTable,
    createClientDbLogsPredefinedSQLsTable,
  });

/** Its place in the list is its number. */
export interface NumberedStatement {
  ID: number;
  Query: string;
}

export function getDbLogsPredefinedQueries(sql: Sql): Promise<NumberedStatement[]> {
  return readList(sql, Constants.SQL_GET_PREDEFINED_QUERY);
}

export function getClientDbLogsPredefinedQueries(sql: Sql): Promise<NumberedStatement[]> {
  return readList(sql, Constants.SQL_GET_CLIENTDB_PREDEFINED_QUERY);
}

/**
 * A result of 0 can mean that the query gave no value or that it failed; only the log tells which.
 */
export async function getDbLogsPredefinedMaxID(sql: Sql): Promise<number> {
  try {
    return (await getValue<number>(sql, 'maxID', Constants.SQL_GET_PREDEFINED_QUERY_MAX_ID)) ?? 0;
  } catch (error) {
    console.error('[getDbLogsPredefinedMaxID]', error);
    return 0;
  }
}

export function createDbLogsPredefinedSQLsTable(sql: Sql): Promise<void> {
  const { SQL_GENERATE_PREDEFINED_QUERY_TABLE, SQ_INSERT_INITIAL_PREDEFINED_QUERY } = Constants;
  const steps = [SQL_GENERATE_PREDEFINED_QUERY_TABLE, SQ_INSERT_INITIAL_PREDEFINED_QUERY];
  return fillWhenEmpty(sql, getDbLogsPredefinedQueries, steps);
}

export function createClientDbLogsPredefinedSQLsTable(sql: Sql): Promise<void> {
  const { SQL_GENERATE_CLIENTDB_PREDEFINED_QUERY_TABLE, SQ_INSERT_INITIAL_CLIENTDB_PREDEFINED_QUERY } =
    Constants;
  const steps = [SQL_GENERATE_CLIENTDB_PREDEFINED_QUERY_TABLE, SQ_INSERT_INITIAL_CLIENTDB_PREDEFINED_QUERY];
  return fillWhenEmpty(sql, getClientDbLogsPredefinedQueries, steps);
}

async function readList(sql: Sql, statement: string): Promise<NumberedStatement[]> {
  try {
    return await getRows(sql, statement);
  } catch (error) {
    console.error('[getPredefinedQueries]', error);
    return [];
  }
}

async function fillWhenEmpty(
  sql: Sql,
  read: (sql: Sql) => Promise<NumberedStatement[]>,
  steps: string[],
): Promise<void> {
  // The reader turns an error into an empty list, so a table that does not exist yet also gets
  // past this check.
  if ((await read(sql)).length) return;
  try {
    // One at a time, since the rows need their table. An error skips the remaining statements, and
    // nothing here undoes those that ran.
    for (const statement of steps) await sql.executeSql(statement);
  } catch (error) {
    console.error('[createPredefinedSQLsTable]', error);
  }
}

/*
 * Holds the statements that create, fill and read two tables of numbered queries, one in the
 * racing file and one in the user's file under its own schema name. Each table must exist before
 * its first rows are inserted. Both lists are read in the order of their IDs.
 */
import { createTable, RACING_TABLES, USER_SCHEMA, USER_TABLES } from '#protocol/schema/index';
import { ClientDbLogsPredefinedSQLs, insertPredefined, RACING_STATEMENTS } from '#protocol/statements';

// What the change log does to the racing file.
export const SQL_GET_PREDEFINED_QUERY = 'SELECT ID, Query FROM main.PredefinedQuery ORDER BY ID';
/**
 * An empty table still gives one row, with maxID null.
 */
export const SQL_GET_PREDEFINED_QUERY_MAX_ID = 'SELECT MAX(ID) AS maxID FROM main.PredefinedQuery';
export const SQL_GENERATE_PREDEFINED_QUERY_TABLE = createTable(RACING_TABLES.PredefinedQuery);
export const SQ_INSERT_INITIAL_PREDEFINED_QUERY = insertPredefined(
  RACING_TABLES.PredefinedQuery,
  RACING_STATEMENTS,
);

// What change records do to the user's file.
const CLIENT_TABLE = USER_TABLES.ClientDbPredefinedQuery;
export const SQL_GET_CLIENTDB_PREDEFINED_QUERY = `
  SELECT ID, Query FROM ${USER_SCHEMA}.${CLIENT_TABLE.name} ORDER BY ID`;
export const SQL_GENERATE_CLIENTDB_PREDEFINED_QUERY_TABLE = createTable(CLIENT_TABLE, USER_SCHEMA);
export const SQ_INSERT_INITIAL_CLIENTDB_PREDEFINED_QUERY = insertPredefined(
  CLIENT_TABLE,
  ClientDbLogsPredefinedSQLs,
  USER_SCHEMA,
);

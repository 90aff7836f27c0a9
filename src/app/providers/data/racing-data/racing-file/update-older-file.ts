import { addColumn, createTable, RACING_TABLES, type Table } from '#protocol/schema/index';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { bind, type Db, getRows } from '#app/providers/data/connection/query';

/**
 * Brings a racing file that was made earlier in line with today's queries. Each step is harmless on a file that
 * needs nothing, and none stops the start when it fails.
 */
export const olderFile = (db: Db) =>
  bind(db, {
    bringUpToDate,
    lastOddsAddRaceIdColumn,
    raceAddProgrammesColumn,
    createSireDamTable,
    checkIfHaveDuplicateTables,
    dropDuplicateTables,
    migrateTableOverseasBroadcast,
  });

export interface TableToCreate {
  /** The member of `Constants` that holds the creation statement. */
  key: keyof typeof Constants;
  name: string;
}

/** The tables that the pedigree page reads. */
export const PEDIGREE_TABLES: readonly TableToCreate[] = [
  { key: 'SQL_CREATE_SIRE_DAM_RESULT', name: 'SireDamResult' },
  { key: 'SQL_CREATE_GRAND_SIRE_DAM_RESULT', name: 'GrandSireDamResult' },
  { key: 'SQL_CREATE_GREAT_GRAND_SIRE_DAM_RESULT', name: 'GreatGrandSireDamResult' },
];

/** All steps but those for the user's tables. */
export async function bringUpToDate(sql: Sql): Promise<void> {
  await lastOddsAddRaceIdColumn(sql);
  await raceAddProgrammesColumn(sql);
  await migrateTableOverseasBroadcast(sql);
  await createSireDamTable(sql, PEDIGREE_TABLES);
}

export async function lastOddsAddRaceIdColumn(sql: Sql): Promise<void> {
  try {
    await addMissingColumns(sql, RACING_TABLES.lastOdds, ['RaceID']);
  } catch (error) {
    console.error('[lastOddsAddRaceIdColumn] :err:', error);
  }
}

export async function raceAddProgrammesColumn(sql: Sql): Promise<void> {
  try {
    await addMissingColumns(sql, RACING_TABLES.Race, ['ProgrammeVideos']);
  } catch (error) {
    console.error('[raceAddProgrammesColumn]', error);
  }
}

/** Overseas rankings were kept without their version once, or not at all. */
export async function migrateTableOverseasBroadcast(sql: Sql): Promise<void> {
  try {
    await sql.executeSql(createTable(RACING_TABLES.OverseasOdds));
    await addMissingColumns(sql, RACING_TABLES.OverseasOdds, ['Version']);
  } catch (error) {
    console.error('[migrateTableOverseasBroadcast]', error);
  }
}

export async function createSireDamTable(sql: Sql, tables: readonly TableToCreate[]): Promise<void> {
  for (const { key, name } of tables) {
    try {
      await sql.executeSql(Constants[key] as string);
    } catch (error) {
      console.error('[createSireDamTable]', name, error);
    }
  }
}

/** Whether the racing file has tables of the user's file: they would answer in their place. */
export async function checkIfHaveDuplicateTables(sql: Sql, tables: readonly string[]): Promise<boolean> {
  const names = tables.filter(isOfOneFile);
  if (!names.length) return false;
  try {
    const places = names.map(() => '?').join(', ');
    const statement = `SELECT name FROM main.sqlite_master WHERE type = 'table' AND name IN (${places});`;
    return (await getRows(sql, statement, names)).length > 0;
  } catch (error) {
    console.error('[checkIfHaveDuplicateTables] err', error);
    return false;
  }
}

/** Call it only after their rows have reached the user's file. */
export async function dropDuplicateTables(sql: Sql, tables: readonly string[]): Promise<void> {
  for (const name of tables.filter(isOfOneFile)) {
    try {
      await sql.executeSql('PRAGMA foreign_keys = OFF;');
      await sql.executeSql(`DROP TABLE IF EXISTS main.${name}`);
    } catch (error) {
      console.error('DROP TABLE: err:', name, error);
    } finally {
      await sql.executeSql('PRAGMA foreign_keys = ON;').catch(console.error);
    }
  }
}

async function addMissingColumns(sql: Sql, table: Table, wanted: readonly string[]): Promise<void> {
  const columns = await getRows<{ name: string }>(sql, `PRAGMA table_info('${table.name}')`);
  const present = columns.map(({ name }) => name);
  for (const name of wanted.filter((column) => !present.includes(column))) {
    await sql.executeSql(addColumn(table, name));
  }
}

/** Both files have a `Param` table of their own. */
const isOfOneFile = (name: string) => name !== 'Param';

/*
 * Derives the statements for three result tables from the shared schema, once at load, so no
 * columns are spelled out here.
 */
import { createTable, RACING_TABLES } from '#protocol/schema/index';

// What earlier racing files may lack.

export const SQL_CREATE_SIRE_DAM_RESULT = createTable(RACING_TABLES.SireDamResult);
export const SQL_CREATE_GRAND_SIRE_DAM_RESULT = createTable(RACING_TABLES.GrandSireDamResult);
export const SQL_CREATE_GREAT_GRAND_SIRE_DAM_RESULT = createTable(RACING_TABLES.GreatGrandSireDamResult);

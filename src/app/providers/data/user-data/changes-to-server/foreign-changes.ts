import { RECORDED_TABLES, switchRecording, USER_SCHEMA, userFileStatements } from '#protocol/schema/index';
import { isOfTheFile } from '#app/platform/sqlite/sqlite-error';
import { type SqlBatchItem } from '#app/platform/sqlite/sqlite.types';
import { type MemberDb } from '#app/providers/data/connection/stop-at-sign-out';
import { getRows } from '#app/providers/data/connection/query';
import { type ChangeRecord, setPosition } from './change-records';
import { mayRun, REMOVE_EMPTY_NOTES, repeat } from './merge-changes';

/** Binds the member. Records without a name are theirs too. */
const FOREIGN = "FROM ClientDbRecord WHERE UserID NOT IN ('', ?)";
/** In the order in which every device of the account applies them. */
const OWN_RECORDS = `
  SELECT * FROM ClientDbRecord WHERE coalesce(UserID, '') IN ('', ?)
  ORDER BY coalesce(ServerID, 0) = 0, nullif(ServerID, 0), ID`;

/**
 * Takes out what another account's changes have left in the member's file: with it, the server refuses every upload.
 * What they had written over comes back, at once as far as this file knows it, and then from the server. Resolves with
 * whether there was anything.
 */
export async function removeForeignChanges(db: MemberDb): Promise<boolean> {
  const member = [db.userId];
  const foreign = await getRows<ChangeRecord>(db, `SELECT * ${FOREIGN} ORDER BY ID`, member);
  if (!foreign.length) return false;
  const own = await getRows<ChangeRecord>(db, OWN_RECORDS, member);
  await db.batch([
    { sql: switchRecording(false, USER_SCHEMA) },
    // Run again where empty tables stand before the member's own, the foreign statements show which rows are theirs.
    ...RECORDED_TABLES.map(({ name }) => ({
      sql: `CREATE TEMP TABLE ${name} AS SELECT * FROM ${USER_SCHEMA}.${name} LIMIT 0`,
    })),
    ...foreign.filter(({ ID, Query }) => mayRun(ID, Query)).map(({ Query }) => runAgain(Query)),
    ...RECORDED_TABLES.flatMap(({ name, columns: [{ name: key }] }) => [
      { sql: `DELETE FROM ${USER_SCHEMA}.${name} WHERE ${key} IN (SELECT ${key} FROM temp.${name})` },
      { sql: `DROP TABLE temp.${name}` },
    ]),
    { sql: `DELETE ${FOREIGN}`, params: member },
    // What everybody starts with may have gone as well.
    ...userFileStatements(USER_SCHEMA).map((sql) => ({ sql })),
    ...[...own.flatMap(repeat), ...REMOVE_EMPTY_NOTES].map(runAgain),
    { sql: switchRecording(true, USER_SCHEMA) },
    ...setPosition(0),
  ]);
  return true;
}

const runAgain = (sql: string): SqlBatchItem => ({ sql, onError: isOfTheFile });

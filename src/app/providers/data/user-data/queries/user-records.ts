import { switchRecording, USER_SCHEMA } from '#protocol/schema/index';
import { type Sql, type SqlResultSet } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { type ChangeRecord } from '#app/providers/data/user-data/changes-to-server/change-records';
import { REMOVE_EMPTY_NOTES, undo } from '#app/providers/data/user-data/changes-to-server/merge-changes';
import { bind, type Db, getRows, getValue } from '#app/providers/data/connection/query';

/** The records of what the user changed: their numbers and dates, undoing them, and switching their making off. */
export const userRecords = (db: Db) => ({
  ...bind(db, {
    getMaxClientDbRecordId,
    getClientDbRecordMinDate,
    updateEnableTrigger,
    getClientDBRecordLastID,
    checkSqliteSeq,
    updateSqliteSeqOri,
    updateRowSeq,
    resetClientDb,
  }),
  getTrigAfterDeleteOnQueryTest,
});

const SEQUENCE = `${USER_SCHEMA}.sqlite_sequence`;
const MAX_SEQUENCE_PARAM = 'ClientDbLog.MaxSeq';

export async function getMaxClientDbRecordId(sql: Sql): Promise<number> {
  return (await getValue<number>(sql, 'MaxID', 'SELECT MAX(ID) AS MaxID FROM ClientDbRecord')) ?? 0;
}

/** "YYYY-MM-DD HH:mm:ss", or null without records. */
export function getClientDbRecordMinDate(sql: Sql): Promise<string | null> {
  return getValue<string>(sql, 'MinDate', 'SELECT MIN(Date) AS MinDate FROM ClientDbRecord');
}

/** A trigger of the kind that records changes, on a table that is there to try it. */
export function getTrigAfterDeleteOnQueryTest(userId: string | number): string {
  const user = String(userId).replace(/'/g, "''");
  return `CREATE TRIGGER IF NOT EXISTS ${USER_SCHEMA}.TrigAfterDeleteOnQueryTest AFTER DELETE ON ClientTest
    FOR EACH ROW BEGIN
      INSERT INTO ClientDbRecord (UserID, Query, Date)
      VALUES ('${user}', 'DELETE FROM \`ClientTest\` WHERE ID=''' || OLD.ID || ''';', DateTime('now', 'localtime'));
    END`;
}

/**
 * Undoes every change after the given record, the newest first, or none of them. The undoing is recorded like any
 * other change, so that it reaches the other devices and can be undone itself.
 */
export async function rollBackAction(
  db: Pick<Db, 'transaction'>,
  id: number,
  report: (id: number, error: unknown) => void = () => {},
): Promise<void> {
  await db.transaction(async (tx) => {
    const newestFirst = 'SELECT * FROM ClientDbRecord WHERE ID > ? ORDER BY ID DESC';
    for (const record of await getRows<ChangeRecord>(tx, newestFirst, [id])) {
      try {
        for (const statement of undo(record)) await tx.executeSql(statement);
      } catch (error) {
        // The statement itself holds what the user wrote, and stays out of every log.
        report(record.ID, error);
        throw error;
      }
    }
    for (const statement of REMOVE_EMPTY_NOTES) await tx.executeSql(statement);
  });
}

export async function updateEnableTrigger(sql: Sql, enable: boolean, callerTag: string): Promise<void> {
  console.log('[updateEnableTrigger]', enable, callerTag);
  await sql.executeSql(switchRecording(enable, USER_SCHEMA));
}

/** The last number given to a record; undefined when there never was one. */
export async function getClientDBRecordLastID(sql: Sql): Promise<number | undefined> {
  const statement = Constants.SQL_SELECT_GET_CLIENTDBRECORD_LAST_ID().replace('sqlite_sequence', SEQUENCE);
  return readSequence(sql, statement);
}

export function checkSqliteSeq(sql: Sql): Promise<number | undefined> {
  return readSequence(sql, `SELECT seq FROM ${SEQUENCE}`);
}

/** The next row of the table gets a number above this one. */
export async function updateSqliteSeqOri(
  db: Pick<Db, 'batch'>,
  tableName: string,
  seq: number,
): Promise<void> {
  const isThere = `SELECT 1 FROM ${SEQUENCE} WHERE name = ?2`;
  await db
    .batch([
      { sql: `UPDATE ${SEQUENCE} SET seq = ?1 WHERE name = ?2`, params: [seq, tableName] },
      {
        sql: `INSERT INTO ${SEQUENCE} (seq, name) SELECT ?1, ?2 WHERE NOT EXISTS (${isThere})`,
        params: [seq, tableName],
      },
    ])
    .catch((error) => console.error('[updateSqliteSeqOri]', error));
}

export async function updateRowSeq(sql: Sql, rowNum: number): Promise<SqlResultSet | undefined> {
  const statement = 'UPDATE Param SET Value = ? WHERE Name = ?';
  return sql.executeSql(statement, [rowNum, MAX_SEQUENCE_PARAM]).catch((error) => {
    console.error('[updateRowSeq]', error);
    return undefined;
  });
}

/**
 * Lets the numbers of general notes go on in a range that no device of the account has used: a note's number names
 * its voice memo, so the number of a deleted one must not come back.
 */
export async function resetClientDb(db: Pick<Db, 'batch'>): Promise<void> {
  await updateSqliteSeqOri(db, 'GeneralNotes', 2 ** 49 + Math.floor(Math.random() * 2 ** 51));
}

async function readSequence(sql: Sql, statement: string): Promise<number | undefined> {
  return getValue<number>(sql, 'seq', statement).then(
    (seq) => seq ?? undefined,
    (error) => {
      console.error('[readSequence]', error);
      return undefined;
    },
  );
}

import { switchRecording, USER_SCHEMA } from '#protocol/schema/index';
import { ClientDbLogsPredefinedSQLs, clientParameters, DbLogType } from '#protocol/statements';
import { type UserRecord } from '#protocol/sync';
import { type Sql, type SqlBatchItem, type SqlValue } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { prepare } from '#app/providers/data/racing-data/change-log/prepare-entry';
import { type Db, getRows, getValue } from '#app/providers/data/connection/query';
import { storeParam } from '#app/providers/data/user-data/queries/parameters';

/**
 * The change records in the user's file: what waits to be sent, and what came from other devices. All devices of an
 * account apply the same records in the server's order, each with its own unsent changes on top, and so come to the
 * same rows.
 */

/** The last record of the server that this file has taken in. It stands in the file itself, as it speaks of it. */
export const POSITION_PARAM = 'ServerPosition';
const USER_PARAM_TABLE = `${USER_SCHEMA}.Param`;

export async function getPosition(sql: Sql): Promise<number> {
  const statement = `SELECT Value FROM ${USER_PARAM_TABLE} WHERE Name = ?`;
  return Number(await getValue<string>(sql, 'Value', statement, [POSITION_PARAM])) || 0;
}

/** For whoever changes the records it speaks of, in the same transaction. The marker in the racing file goes along. */
export function setPosition(position: number): SqlBatchItem[] {
  return [
    ...storeParam(USER_PARAM_TABLE, POSITION_PARAM, String(position)),
    ...storeParam('Param', Constants.PARAM_NAME_CLIENT_LAST_ID, String(position)),
  ];
}

export interface OpenRecords {
  /** To be sent with the next upload. */
  waiting: number;
  /** Not taken by the server. */
  refused: number;
}

export async function countOpenRecords(sql: Sql): Promise<OpenRecords> {
  const [{ Waiting, Refused }] = await getRows(sql, Constants.SQL_COUNT_WAITING_RECORDS);
  return { waiting: Waiting, refused: Refused };
}

/** Notes under which number the server keeps each record; null is a refusal. */
export async function markSent(
  db: Pick<Db, 'batch'>,
  numbers: readonly (readonly [id: number, serverId: number | null])[],
  position: number,
): Promise<void> {
  const marks = numbers.map(([id, serverId]) => ({
    sql: Constants.SQL_SET_SERVER_ID,
    params: [serverId ?? 0, id],
  }));
  await db.batch([...marks, ...setPosition(position)]);
}

/** A record that could not be taken over. Its text is the user's own and stays out of all logs. */
export class RecordError extends Error {
  constructor(
    readonly id: number,
    cause: unknown,
  ) {
    super(`Record ${id} cannot be applied`, { cause });
  }
}

/**
 * Takes over one page of the server's records, all of it or nothing. Those that this device made itself are applied
 * again, since others may have come between. Resolves with the number of those that were new here.
 */
export function applyPage(db: Pick<Db, 'transaction'>, page: readonly UserRecord[]): Promise<number> {
  return db.transaction(async (tx) => {
    let added = 0;
    await tx.executeSql(switchRecording(false, USER_SCHEMA));
    for (const record of page) {
      try {
        const { userid, query, date, rollbackaction, id } = record;
        const taken = await tx.executeSql(Constants.SQL_TAKE_RECORD, [
          userid,
          query,
          date,
          rollbackaction,
          id,
        ]);
        added += taken.rowsAffected;
        await tx.executeSql(...statementOf(record));
      } catch (error) {
        throw new RecordError(record.id, error);
      }
    }
    for (const { Query } of await getRows(tx, Constants.SQL_OWN_CHANGES)) await tx.executeSql(Query);
    await tx.executeSql(switchRecording(true, USER_SCHEMA));
    for (const { sql, params } of setPosition(page.at(-1)!.id)) await tx.executeSql(sql, params);
    return added;
  });
}

/** Other versions of the app name a statement by its number and give its parameters as text. */
function statementOf({
  id,
  query,
  mode = DbLogType.Regular,
  ordinal = -1,
}: UserRecord): [string, SqlValue[]] {
  const { Query, Param } = prepare({ id, query, mode, ordinal }, CLIENT_STATEMENTS);
  if (!Query) throw new Error(`There is no statement ${ordinal}`);
  return [Query, clientParameters(ordinal, Param)];
}

const CLIENT_STATEMENTS = ClientDbLogsPredefinedSQLs.map(({ SQL }) => ({ Query: SQL }));

import { switchRecording, USER_SCHEMA } from '#protocol/schema/index';
import { ClientDbLogsPredefinedSQLs, clientParameters, DbLogType } from '#protocol/statements';
import { type DbLogEntry, type UserRecord } from '#protocol/sync';
import { type Sql, type SqlBatchItem, type SqlValue } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { prepare } from '#app/providers/data/racing-data/change-log/prepare-entry';
import { type Db, getRow, getRows, getValue } from '#app/providers/data/connection/query';
import { storeParam } from '#app/providers/data/user-data/queries/parameters';
import { joinFirstArrangement } from './first-arrangement-of-tables';
import { areOfOneRow, mayRun, REMOVE_EMPTY_NOTES, repeat } from './merge-changes';
import { type Download, joinWords } from './rewritten-words';

/**
 * The change records in the user's file: what waits to be sent, and what came from other devices. All devices of an
 * account apply the same records in the server's order, each with its own unsent changes on top, and so come to the
 * same rows.
 */

/**
 * The last record of the server that this file has taken in. It stands in the file itself, as it speaks of it. Earlier
 * versions had another name for it, and took in whole rows: their files go through all records once more.
 */
export const POSITION_PARAM = 'MergedPosition';
const DOWNLOAD_PARAM = 'DownloadedRecords';
const USER_PARAM_TABLE = `${USER_SCHEMA}.Param`;

export async function getPosition(sql: Sql): Promise<number> {
  const statement = `SELECT Value FROM ${USER_PARAM_TABLE} WHERE Name = ?`;
  return Number(await getValue<string>(sql, 'Value', statement, [POSITION_PARAM])) || 0;
}

/** The highest number that the server is known to have given, also while its records are gone through anew. */
export async function getLastKnown(sql: Sql): Promise<number> {
  const last = await getValue<number>(sql, 'Last', 'SELECT MAX(ServerID) AS Last FROM ClientDbRecord');
  return Math.max(last ?? 0, await getPosition(sql));
}

/** For whoever changes the records it speaks of, in the same transaction. The marker in the racing file goes along. */
export function setPosition(position: number): SqlBatchItem[] {
  return [
    ...storeParam(USER_PARAM_TABLE, POSITION_PARAM, String(position)),
    ...storeParam('Param', Constants.PARAM_NAME_CLIENT_LAST_ID, String(position)),
  ];
}

/** A change of the user's: a statement that repeats it on another device, and one that undoes it. */
export interface ChangeRecord {
  ID: number;
  UserID: string;
  Query: string;
  Date: string;
  RollBackAction: string | null;
  /** Its number at the server: null until it has one, 0 when it was refused. */
  ServerID: number | null;
}

// A year of changes is long: these look at what is open through the index alone.
const WAITING = 'SELECT ID FROM ClientDbRecord WHERE ServerID IS NULL';
const REFUSED = 'SELECT ID FROM ClientDbRecord WHERE ServerID = 0';

/** What the server does not have yet, oldest first, and with it perhaps what it refused. */
export function getWaitingRecords(
  sql: Sql,
  userId: string,
  withRefused: boolean,
  limit: number,
): Promise<ChangeRecord[]> {
  const statement = `SELECT * FROM ClientDbRecord
    WHERE ID IN (${WAITING} UNION ALL ${REFUSED} AND ?2) AND UserID = ?1 ORDER BY ID LIMIT ?3`;
  return getRows(sql, statement, [userId, withRefused, limit]);
}

/** What the server was given after one of its numbers, in the order of these. */
export function getRecordsAfter(sql: Sql, serverId: number): Promise<ChangeRecord[]> {
  return getRows(sql, 'SELECT * FROM ClientDbRecord WHERE ServerID > ? ORDER BY ServerID', [serverId]);
}

export interface OpenRecords {
  /** To be sent with the next upload. */
  waiting: number;
  /** Not taken by the server. */
  refused: number;
}

export async function countOpenRecords(sql: Sql): Promise<OpenRecords> {
  const statement = `SELECT (SELECT COUNT(*) FROM (${WAITING})) AS waiting,
    (SELECT COUNT(*) FROM (${REFUSED})) AS refused`;
  return (await getRow<OpenRecords>(sql, statement))!;
}

/** Notes under which number the server keeps each record; null is a refusal. */
export async function markSent(
  db: Pick<Db, 'batch' | 'executeSql'>,
  sent: readonly (readonly [record: ChangeRecord, serverId: number | null])[],
  position: number,
): Promise<void> {
  const marks = sent.map(([{ ID }, serverId]) => ({
    sql: 'UPDATE ClientDbRecord SET ServerID = ? WHERE ID = ?',
    params: [serverId ?? 0, ID],
  }));
  await db.batch([...marks, ...(await renewRefused(db, sent)), ...setPosition(position)]);
}

/**
 * A refused change would stand above a later one of its row that the server has taken, and undo it everywhere once it is
 * taken itself. So it goes again, as one change with the later one.
 */
async function renewRefused(
  sql: Sql,
  sent: readonly (readonly [record: ChangeRecord, serverId: number | null])[],
): Promise<SqlBatchItem[]> {
  const earlier = await getRows<ChangeRecord>(sql, `SELECT * FROM ClientDbRecord WHERE ID IN (${REFUSED})`);
  const refused = [
    ...earlier.filter(({ ID }) => !sent.some(([record]) => record.ID === ID)),
    ...sent.flatMap(([record, serverId]) => (serverId === null ? [record] : [])),
  ];
  return refused.flatMap(({ ID, Query, RollBackAction }) => {
    const later = sent.findLast(
      ([record, serverId]) => serverId !== null && record.ID > ID && areOfOneRow(record.Query, Query),
    );
    if (!later) return [];
    const [{ Query: latest }] = later;
    if (latest === RollBackAction) return [{ sql: 'DELETE FROM ClientDbRecord WHERE ID = ?', params: [ID] }];
    const renew = 'UPDATE ClientDbRecord SET Query = ?, ServerID = NULL WHERE ID = ?';
    return [{ sql: renew, params: [latest, ID] }];
  });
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

/** Binds user, statement, date, undoing statement and the server's number. A record that is here already stays as it is. */
const TAKE = `
  INSERT INTO ClientDbRecord (UserID, Query, Date, RollBackAction, ServerID)
  SELECT ?1, ?2, ?3, ?4, ?5 WHERE NOT EXISTS (SELECT 1 FROM ClientDbRecord WHERE ServerID = ?5)`;

/** Binds the same. One of this device's own that still waits: the server had it, and the answer was lost. */
const RECOGNISE = `
  UPDATE ClientDbRecord SET ServerID = ?5 WHERE ID = (
    SELECT ID FROM ClientDbRecord
    WHERE ID IN (${WAITING}) AND Query = ?2 AND Date = ?3 AND RollBackAction IS ?4
    ORDER BY ID LIMIT 1
  ) AND NOT EXISTS (SELECT 1 FROM ClientDbRecord WHERE ServerID = ?5)`;

/**
 * Takes over one page of the server's records, all of it or nothing. Those that this device made itself are applied
 * again, since others may have come between. Resolves with the number of those that were new here.
 */
export function applyPage(
  db: Pick<Db, 'transaction'>,
  page: readonly UserRecord[],
  isLast: boolean,
): Promise<number> {
  return db.transaction(async (tx) => {
    let added = 0;
    const download = await getDownload(tx);
    const { waiting } = await countOpenRecords(tx);
    await tx.executeSql(switchRecording(false, USER_SCHEMA));
    for (const record of page) {
      const statements = statementsOf(record);
      if (!statements) continue;
      try {
        const { userid, query, date, rollbackaction, id } = record;
        const values = [userid, query, date, rollbackaction, id];
        if (waiting) await tx.executeSql(RECOGNISE, values);
        if ((await tx.executeSql(TAKE, values)).rowsAffected) added++;
        else download.own.push(id);
        for (const { sql, params } of statements) await tx.executeSql(sql, params);
      } catch (error) {
        throw new RecordError(record.id, error);
      }
    }
    // What is the user's alone so far, refused or not, stands above what other devices did.
    const own = `SELECT * FROM ClientDbRecord WHERE ID IN (${WAITING} UNION ALL ${REFUSED}) ORDER BY ID`;
    const ownChanges = await getRows<ChangeRecord>(tx, own);
    const unsent = ownChanges.filter(({ ServerID }) => ServerID === null);
    const tables = await joinFirstArrangement(tx, unsent);
    const joined = isLast ? await joinWords(tx, download, unsent) : [];
    const statements = [
      ...plain(ownChanges.flatMap(repeat)),
      ...recorded(tables),
      ...(isLast ? [...recorded(joined), ...plain(REMOVE_EMPTY_NOTES)] : []),
      ...plain([switchRecording(true, USER_SCHEMA)]),
      ...setPosition(page.at(-1)!.id),
      ...storeParam(USER_PARAM_TABLE, DOWNLOAD_PARAM, isLast ? '' : JSON.stringify(download)),
    ];
    for (const { sql, params } of statements) await tx.executeSql(sql, params);
    return added;
  });
}

/** Stays until the last page is in, whatever happens to the app: only then are the words of notes joined. */
async function getDownload(sql: Sql): Promise<Download> {
  const statement = `SELECT Value FROM ${USER_PARAM_TABLE} WHERE Name = ?`;
  const begun = await getValue<string>(sql, 'Value', statement, [DOWNLOAD_PARAM]);
  const position = await getPosition(sql);
  const { after, own } = begun ? (JSON.parse(begun) as Download) : { after: position, own: [] };
  return { after: Math.min(after, position), own };
}

const plain = (statements: readonly string[]): SqlBatchItem[] => statements.map((sql) => ({ sql }));

/** Changes of this device's among those of others: they go on to the server. */
const recorded = (changes: readonly SqlBatchItem[]): SqlBatchItem[] =>
  changes.length
    ? [
        ...plain([switchRecording(true, USER_SCHEMA)]),
        ...changes,
        ...plain([switchRecording(false, USER_SCHEMA)]),
      ]
    : [];

/** Null when it may not run. Other versions of the app name a statement by its number and give its parameters as text. */
function statementsOf(record: UserRecord): SqlBatchItem[] | null {
  const { id, query, rollbackaction, mode = DbLogType.Regular, ordinal = -1 } = record;
  const isWhole = mode === DbLogType.Regular;
  if (!mayRun(id, rollbackaction, isWhole ? query : null)) return null;
  if (isWhole) return plain(repeat({ ID: id, Query: query, RollBackAction: rollbackaction }));
  const params = parametersOf({ id, query, mode, ordinal });
  if (params) return [{ sql: ClientDbLogsPredefinedSQLs[ordinal]!.SQL, params }];
  console.warn('[ClientDbRecord] refused', id);
  return null;
}

function parametersOf(entry: DbLogEntry): SqlValue[] | null {
  try {
    const params = clientParameters(entry.ordinal, prepare(entry, []).Param);
    const isWhole = params.length === ClientDbLogsPredefinedSQLs[entry.ordinal]?.NumOfParameters;
    return isWhole && params.every((value) => value === null || typeof value !== 'object') ? params : null;
  } catch {
    return null;
  }
}

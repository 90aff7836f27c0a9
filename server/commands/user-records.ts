import { createHash } from 'node:crypto';
import { readRecordedStatement } from '#protocol/schema/index';
import { type UserRecord, type UserRecordPage, type UserRecordsStored } from '#protocol/sync';
import { type Database } from '../store/database';
import { LIMITS } from '../limits';
import { inTurn } from '../link/turns';
import { refuseTooMuch } from '../store/room';
import { AccessDenied, succeeded, type CommandHandlers, type Payload, type Session } from './handler';
import { integer, invalid } from './payload';

const PAGE = 500;
/** As many are stored in one go. */
const PIECE = 500;

/**
 * The users' change records. The server keeps them and hands them on to the account's other devices. They run there,
 * and never here.
 */
export const userRecords: CommandHandlers = {
  WS_CODE_UPDATE_CLIENT_DB_TRANSACTION_LOGS_REQUEST: async (
    payload,
    { server, userId, isOver },
  ): Promise<UserRecordsStored> => {
    const { db } = server;
    const sent = payload['DbLog'];
    // A device whose user has changed while the request waited must not give one account the other's records.
    if (!Array.isArray(sent) || sent.some((record) => isOfAnother(record, userId))) throw invalid();
    const ids: (number | null)[] = [];
    const answered = new Set<number>();
    while (ids.length < sent.length) {
      const stored = await inTurn(String(userId), () => {
        if (isOver()) throw new AccessDenied();
        const records = sent.slice(ids.length, ids.length + PIECE).map(checked);
        return db.transaction(() => {
          const numbers = records.map((record) => record && storeRecord(db, userId, record, answered));
          refuseTooMuch(server, userId);
          return numbers;
        });
      });
      ids.push(...stored);
    }
    return { ...succeeded(), ids, maxLogId: maxId(db, userId) };
  },
  WS_CODE_GET_CLIENT_DB_TRANSACTION_LOGS_REQUEST: recordPage,
  WS_GET_DB_PREDEFINED_LOGS_REQUEST: recordPage,
  WS_CODE_GET_CLIENT_DB_LAST_TRANSACTION_ID_REQUEST: (_, { server: { db }, userId }) =>
    succeeded({ returnInfo: String(maxId(db, userId)) }),
  WS_CODE_GET_CLIENT_DB_FIRST_TRANSACTION_ID_REQUEST: (_, { server: { db }, userId }) => {
    const first = db.get<{ ID: number | null }>('SELECT MIN(ID) ID FROM UserRecord WHERE UserID = ?', userId);
    return succeeded({ returnInfo: String(first?.ID ?? 0) });
  },
};

function recordPage(payload: Payload, { server, userId }: Session): UserRecordPage {
  const { db } = server;
  const startId = integer(payload, 'startId', 0);
  const sizes = db.all<{ bytes: number }>(
    `SELECT octet_length(Query) + ifnull(octet_length(RollBackAction), 0) bytes
     FROM UserRecord WHERE UserID = ? AND ID > ? ORDER BY ID LIMIT ?`,
    userId,
    startId,
    PAGE + 1,
  );
  let count = 0;
  for (let bytes = 0; count < Math.min(sizes.length, PAGE); count++) {
    bytes += sizes[count].bytes;
    if (bytes > LIMITS.recordPage && count > 0) break;
  }
  const DbLog = db.all<UserRecord>(
    `SELECT ID id, CAST(UserID AS TEXT) userid, Query query, Date date, RollBackAction rollbackaction
     FROM UserRecord WHERE UserID = ? AND ID > ? ORDER BY ID LIMIT ?`,
    userId,
    startId,
    count,
  );
  return { ...succeeded(), DbLog, hasNext: count < sizes.length, maxLogId: maxId(db, userId) };
}

/**
 * Keeps the record under its own number, or under the next free one when another device has moved past that.
 * A device that missed the reply sends the same record again: it is known by number and content. `answered` holds the
 * server's numbers that the same upload has got so far.
 */
export function storeRecord(
  db: Database,
  userId: number,
  record: UserRecord,
  answered = new Set<number>(),
): number {
  const { id, query, date, rollbackaction, hasServerId = false } = record;
  const hash = createHash('sha256')
    .update(JSON.stringify([query, date, rollbackaction]))
    .digest();
  const find = (condition: string) =>
    db.get<{ ID: number }>(
      `SELECT ID FROM UserRecord WHERE UserID = ? AND Hash = ? AND ${condition}`,
      userId,
      hash,
      id,
    );
  // Equal changes can be made within a second. The device's own number may be the server's for another one of them, and
  // so may the server's former number: this upload may have brought that other one a moment ago.
  const known = (hasServerId && !answered.has(id) && find('ID = ?')) || find('SentID = ?');
  const storedId = known ? known.ID : Math.max(id, maxId(db, userId) + 1);
  answered.add(storedId);
  if (known) return storedId;
  db.run(
    `INSERT INTO UserRecord (UserID, ID, SentID, Query, Date, RollBackAction, Hash) VALUES (?, ?, ?, ?, ?, ?, ?)`,
    userId,
    storedId,
    id,
    query,
    date,
    rollbackaction,
    hash,
  );
  return storedId;
}

function maxId(db: Database, userId: number): number {
  return db.get<{ ID: number | null }>('SELECT MAX(ID) ID FROM UserRecord WHERE UserID = ?', userId)?.ID ?? 0;
}

const isOfAnother = (entry: unknown, userId: number) =>
  String((entry as Partial<UserRecord> | null)?.userid ?? userId) !== String(userId);

/** Null for what is no record, or would do more than change a row of the member's own. */
function checked(entry: unknown): UserRecord | null {
  const { id, query, date, rollbackaction = null, hasServerId } = (entry ?? {}) as UserRecord;
  const fits =
    Number.isInteger(id) &&
    id > 0 &&
    id <= LIMITS.recordId &&
    typeof date === 'string' &&
    isRecorded(query) &&
    (rollbackaction === null || isRecorded(rollbackaction)) &&
    query.length + date.length + (rollbackaction?.length ?? 0) <= LIMITS.record;
  return fits ? { id, userid: '', query, date, rollbackaction, hasServerId: hasServerId === true } : null;
}

const isRecorded = (text: unknown) => typeof text === 'string' && !!readRecordedStatement(text);

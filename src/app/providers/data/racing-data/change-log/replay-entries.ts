import { type DbLogEntry } from '#protocol/sync';
import { isOfTheFile, SqliteError } from '#app/platform/sqlite/sqlite-error';
import { type Sql, type SqlBatchItem } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { DbLogIndex } from './log-position';
import { type Db, getRows } from '#app/providers/data/connection/query';
import { type Param, storeParam } from '#app/providers/data/user-data/queries/parameters';
import { prepare } from './prepare-entry';

const { PARAM_NAME_CLIENT_DB_LOG_MAX_ID, PARAM_NAME_CLIENT_FORCE_UPDATE_VERSION } = Constants;

/** Entries in the first transaction. */
export const FIRST_ENTRIES = 100;
/** The others hold as many as this device applies in so many milliseconds: a screen's query may wait for them. */
const LONGEST_WAIT = 150;

/** What `applyEntries` needs besides the database. */
export interface ReplayTools {
  /** The numbered statements, in the order of their numbers. */
  statements: readonly { Query: string }[];
  /** Texts about the entries that failed. */
  report(failures: string[]): void;
  /** Hears the last entry of each transaction. */
  reach?(id: number): void;
  /** Runs past an entry whose statement nobody knows, in place of stopping before it. */
  skipUnknown?: boolean;
}

export async function getDbLogIndex(db: Sql): Promise<DbLogIndex> {
  const names = `Name = '${PARAM_NAME_CLIENT_DB_LOG_MAX_ID}' OR Name = '${PARAM_NAME_CLIENT_FORCE_UPDATE_VERSION}'`;
  const rows = await getRows<Param>(db, `SELECT Name, Value FROM Param WHERE ${names}`).catch((error) => {
    console.error('[getDbLogIndex]', error);
    return [];
  });
  if (!rows.length) return new DbLogIndex(-1, '0');
  const value = (name: string) => rows.find((row) => row.Name === name)?.Value;
  const maxID = Number.parseInt(value(PARAM_NAME_CLIENT_DB_LOG_MAX_ID) ?? '', 10);
  return new DbLogIndex(
    Number.isNaN(maxID) ? -1 : maxID,
    value(PARAM_NAME_CLIENT_FORCE_UPDATE_VERSION) ?? '',
  );
}

/**
 * Applies entries in their order and resolves with the place reached. That place is stored together with them,
 * so a replay that is cut off anywhere goes on from where it stopped, with each entry applied once.
 */
export async function applyEntries(
  db: Pick<Db, 'executeSql' | 'batch'>,
  entries: readonly DbLogEntry[],
  tools: ReplayTools,
): Promise<DbLogIndex> {
  const index = await getDbLogIndex(db);
  // A reply that comes twice brings nothing new: some statements would do harm the second time.
  const news = entries.filter(({ id }) => id > index.maxID);
  let size = FIRST_ENTRIES;
  for (let start = 0, end; start < news.length; start = end) {
    end = start + size;
    const begin = performance.now();
    await applyBatch(db, news.slice(start, end), index, tools);
    if (index.hasError || index.isUnknownPredefined) break;
    tools.reach?.(index.maxID);
    size = entriesWithin(LONGEST_WAIT, size, performance.now() - begin);
  }
  return index;
}

/** A single slow transaction says little, and each costs a flush of the disk. */
function entriesWithin(time: number, size: number, spent: number): number {
  const wanted = (size * time) / Math.max(spent, 1);
  return Math.round(Math.min(Math.max(wanted, size / 2, 50), size * 4, 2000));
}

async function applyBatch(
  db: Pick<Db, 'executeSql' | 'batch'>,
  entries: readonly DbLogEntry[],
  index: DbLogIndex,
  tools: ReplayTools,
): Promise<void> {
  const failures: string[] = [];
  const fail = (id: number, error: Error) => failures.push(`ROWID:${id}:${error.message}`);
  const items: SqlBatchItem[] = [];
  let last = index.maxID;
  for (const entry of entries) {
    try {
      const { Query, Param } = prepare(entry, tools.statements);
      if (!Query && !tools.skipUnknown) {
        index.isUnknownPredefined = true;
        break;
      }
      if (Query)
        items.push({ sql: Query, params: Param, onError: (error) => endsBatch(Query, error, entry.id) });
      else fail(entry.id, new Error(`There is no statement ${entry.ordinal}`));
    } catch (error) {
      fail(entry.id, error as Error);
    }
    last = entry.id;
  }
  if (last === index.maxID) return;

  function endsBatch(statement: string, error: Error, id: number): boolean {
    if (isOfTheFile(error)) return true;
    if (!isTolerated(statement, error)) fail(id, error);
    return false;
  }

  try {
    const position = storeParam('Param', PARAM_NAME_CLIENT_DB_LOG_MAX_ID, String(last));
    const results = await db.batch([...items, ...position]);
    index.maxID = last;
    index.hasUpdate ||= items.some(({ sql }, i) => {
      const result = results[i];
      return !(result instanceof Error) || isTolerated(sql, result);
    });
    if (failures.length) tools.report(failures);
  } catch (error) {
    console.error('[loadDbLogData]', error);
    index.hasError = true;
    // Another try would end the same way: the caller fetches a new file, or tells the user.
    if (error instanceof SqliteError && ['corrupt', 'full'].includes(error.reason)) throw error;
  }
}

/** The column or table is there already, which is what the entry wanted. */
function isTolerated(statement: string, { message }: Error): boolean {
  const text = statement.toLowerCase();
  return (
    (text.includes('alter table') && text.includes('add column')) ||
    message.includes(Constants.ERR_DUPLICATED_COLUMN) ||
    Constants.ERR_TBL_EXISTS_REGEX.test(message)
  );
}

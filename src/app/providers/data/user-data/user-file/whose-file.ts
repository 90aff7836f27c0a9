import { OWNER_PARAM, USER_FILE } from '#protocol/schema/index';
import { isCorrupt, SqliteError } from '#app/platform/sqlite/sqlite-error';
import { type SqlConnection, type SqliteBridge } from '#app/platform/sqlite/sqlite.types';
import { storeParam } from '#app/providers/data/user-data/queries/parameters';
import { getRows, getValue } from '#app/providers/data/connection/query';
import { addMissingTables } from './user-tables';

/**
 * Row of the user file's `Param`, "1" from its making until everything that the user did elsewhere or before has been
 * looked for. It stands in the file so that an app killed in between takes the work up again.
 */
export const INCOMPLETE_PARAM = 'Incomplete';

/**
 * Puts the user's own file in the place where the app looks for it. The file of whoever was here before waits beside
 * it, unsent changes included, until they come back. Every step leaves both files whole, wherever the app is killed.
 * Resolves with whether the file is still incomplete. Rejects when the present file is damaged.
 */
export async function placeUserFile(bridge: SqliteBridge, userId: string): Promise<boolean> {
  const owner = (await bridge.exists(USER_FILE)) ? await withFile(bridge, USER_FILE, ownerOf) : undefined;
  if (owner === undefined || (owner !== null && owner !== userId)) {
    if (owner) await bridge.copy(USER_FILE, waitingName(owner));
    await takeWaitingFile(bridge, userId);
  }
  return withFile(bridge, USER_FILE, async (file) => {
    await claim(file, userId);
    const statement = 'SELECT Value FROM Param WHERE Name = ?';
    return (await getValue<string>(file, 'Value', statement, [INCOMPLETE_PARAM])) === '1';
  });
}

/** Without a file that waits, or with a damaged one, the user gets a new one. */
async function takeWaitingFile(bridge: SqliteBridge, userId: string): Promise<void> {
  const name = waitingName(userId);
  try {
    if (await bridge.exists(name)) await bridge.copy(name, USER_FILE);
    else await putEmptyFile(bridge, userId);
  } catch (error) {
    if (!isCorrupt(error)) throw error;
    console.error('[takeWaitingFile]', error);
    await putEmptyFile(bridge, userId);
  }
  await bridge.delete(name);
}

/**
 * Puts a database that came from elsewhere in the place of the user's file. It is looked through first: a damaged one,
 * or one of somebody else, rejects and changes nothing.
 */
export async function putUserFile(bridge: SqliteBridge, database: Uint8Array, userId: string): Promise<void> {
  await bridge.import(INCOMING, [database]);
  await placeIncoming(bridge, userId);
}

export async function putEmptyFile(bridge: SqliteBridge, userId: string): Promise<void> {
  await bridge.delete(INCOMING);
  await placeIncoming(bridge, userId);
}

const INCOMING = `incoming/${USER_FILE}`;

async function placeIncoming(bridge: SqliteBridge, userId: string): Promise<void> {
  try {
    await withFile(bridge, INCOMING, async (file) => {
      const owner = await ownerOf(file);
      if (owner !== null && owner !== userId) throw new Error("The file is somebody else's");
      await claim(file, userId);
    });
    await bridge.copy(INCOMING, USER_FILE);
  } finally {
    await bridge.delete(INCOMING);
  }
}

export async function withFile<T>(
  bridge: SqliteBridge,
  name: string,
  work: (file: SqlConnection) => Promise<T>,
): Promise<T> {
  const file = await bridge.open({ name });
  try {
    return await work(file);
  } finally {
    await file.close();
  }
}

/** Makes it the user's, with all tables that there are today. */
export async function claim(file: SqlConnection, userId: string): Promise<void> {
  await addMissingTables(file);
  if ((await storedOwner(file)) === userId) return;
  await file.batch([
    ...storeParam('main.Param', OWNER_PARAM, userId),
    ...storeParam('main.Param', INCOMPLETE_PARAM, '1'),
    { sql: 'UPDATE ClientDbRecord SET UserID = ? WHERE UserID IS NULL', params: [userId] },
  ]);
}

/**
 * Null for a file that is nobody's yet. Earlier versions named the user in the records alone. Rejects for a damaged
 * file.
 */
export async function ownerOf(file: SqlConnection): Promise<string | null> {
  const check = await getValue<string>(file, 'quick_check', 'PRAGMA quick_check(1)');
  if (check !== 'ok') throw new SqliteError(`${file.name} is damaged: ${check}`, 'corrupt');
  const tables = await getRows(file, "SELECT name FROM sqlite_master WHERE type = 'table'");
  const has = (table: string) => tables.some(({ name }) => name === table);
  const stored = has('Param') ? await storedOwner(file) : null;
  if (stored || !has('ClientDbRecord')) return stored;
  return getValue<string>(file, 'Writer', 'SELECT CAST(MAX(UserID) AS TEXT) AS Writer FROM ClientDbRecord');
}

function storedOwner(file: SqlConnection): Promise<string | null> {
  const statement = 'SELECT CAST(Value AS TEXT) AS Owner FROM Param WHERE Name = ?';
  return getValue<string>(file, 'Owner', statement, [OWNER_PARAM]);
}

const waitingName = (userId: string) => `waiting/${encodeURIComponent(userId).replaceAll('%', '_')}.db`;

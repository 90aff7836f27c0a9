import { OWNER_PARAM, USER_FILE } from '#protocol/schema/index';
import { isCorrupt, SqliteError } from '#app/platform/sqlite/sqlite-error';
import { type SqlConnection, type SqliteBridge } from '#app/platform/sqlite/sqlite.types';
import { storeParam } from '#app/providers/data/user-data/queries/parameters';
import { getRows, getValue } from '#app/providers/data/connection/query';
import { waitingName } from '#app/providers/data/connection/files-of-other-members';
import { addMissingTables, takeRows } from './user-tables';

/**
 * Row of the user file's `Param`, "1" from its making until everything that the user did elsewhere or before has been
 * looked for. It stands in the file so that an app killed in between takes the work up again.
 */
export const INCOMPLETE_PARAM = 'Incomplete';

/** "1" in a file that took the place of one that nobody could read, until its owner has heard what is lost. */
export const REPLACED_PARAM = 'Replaced';

/** Under this name a member's file waits while somebody else is signed in. */
export const waitingFile = (userId: string) => waitingName('waiting', userId);

/**
 * Puts the user's own file in the place where the app looks for it. The file of whoever was here before waits beside
 * it, unsent changes included, until they come back. Every step leaves both files whole, wherever the app is killed.
 * Resolves with whether the file is still incomplete. Rejects when one of them is damaged: `findDamagedFile` tells which.
 */
export async function placeUserFile(bridge: SqliteBridge, userId: string): Promise<boolean> {
  const owner = (await bridge.exists(USER_FILE)) ? await withFile(bridge, USER_FILE, ownerOf) : undefined;
  if (owner === undefined || (owner !== null && owner !== userId)) {
    if (owner) await bridge.copy(USER_FILE, waitingFile(owner));
    if (await bridge.exists(waitingFile(userId))) await bridge.copy(waitingFile(userId), USER_FILE);
    else await putEmptyFile(bridge, userId);
    await bridge.delete(waitingFile(userId));
  }
  return withFile(bridge, USER_FILE, async (file) => {
    await claim(file, userId);
    const statement = 'SELECT Value FROM Param WHERE Name = ?';
    return (await getValue<string>(file, 'Value', statement, [INCOMPLETE_PARAM])) === '1';
  });
}

/** The one in use or the one that waits for the user. */
export async function findDamagedFile(bridge: SqliteBridge, userId: string): Promise<string | undefined> {
  for (const name of [USER_FILE, waitingFile(userId)]) {
    try {
      if (await bridge.exists(name)) await withFile(bridge, name, ownerOf);
    } catch (error) {
      if (isCorrupt(error)) return name;
      throw error;
    }
  }
  return undefined;
}

/**
 * Puts a file with the rows of a backup in the place of the user's. The backup is looked through first: a damaged one, or
 * one of somebody else, rejects and changes nothing.
 */
export function putUserFile(bridge: SqliteBridge, backup: Uint8Array, userId: string): Promise<void> {
  return putNewFile(bridge, userId, USER_FILE, async (file) => {
    await bridge.import(BACKUP, [backup]);
    const owner = await withFile(bridge, BACKUP, ownerOf);
    if (owner !== null && owner !== userId) throw new Error("The file is somebody else's");
    await takeRows(file, BACKUP);
  });
}

export function putEmptyFile(bridge: SqliteBridge, userId: string, place = USER_FILE): Promise<void> {
  return putNewFile(bridge, userId, place);
}

export function markReplaced(bridge: SqliteBridge, name: string): Promise<unknown> {
  return withFile(bridge, name, (file) => file.batch(storeParam('main.Param', REPLACED_PARAM, '1')));
}

const INCOMING = `incoming/${USER_FILE}`;
const BACKUP = 'incoming/Backup.db';

async function putNewFile(
  bridge: SqliteBridge,
  userId: string,
  place: string,
  fill?: (file: SqlConnection) => Promise<void>,
): Promise<void> {
  await bridge.delete(INCOMING);
  try {
    await withFile(bridge, INCOMING, async (file) => {
      await fill?.(file);
      await claim(file, userId);
    });
    await bridge.copy(INCOMING, place);
  } finally {
    for (const name of [INCOMING, BACKUP]) await bridge.delete(name);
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
  const tables = await getRows<{ name: string }>(file, "SELECT name FROM sqlite_master WHERE type = 'table'");
  const has = (table: string) => tables.some(({ name }) => name === table);
  const stored = has('Param') ? await storedOwner(file) : null;
  if (stored || !has('ClientDbRecord')) return stored;
  return getValue<string>(file, 'Writer', 'SELECT CAST(MAX(UserID) AS TEXT) AS Writer FROM ClientDbRecord');
}

function storedOwner(file: SqlConnection): Promise<string | null> {
  const statement = 'SELECT CAST(Value AS TEXT) AS Owner FROM Param WHERE Name = ?';
  return getValue<string>(file, 'Owner', statement, [OWNER_PARAM]);
}

/*
 * Keeps one local database per member while a single file name is in use. The file records its
 * owner in LocalParam. When another member signs in, it is copied to a waiting name and deleted,
 * and the newcomer's waiting file, if there is one, takes its place.
 */
import { localFileStatements } from '#protocol/schema/index';
import { isCorrupt } from '#app/platform/sqlite/sqlite-error';
import { type SqlConnection, type SqliteBridge } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { getLocalParam, storeParam } from '#app/providers/data/user-data/queries/parameters';
import { waitingName } from './files-of-other-members';

export const LOCAL_FILE = 'Local.db';

/**
 * Opens the member's local file. That of whoever was here before waits beside it until they come back. `isNew` tells
 * that there was none of this member.
 */
export async function openLocalFile(
  bridge: SqliteBridge,
  userId: string,
): Promise<{ file: SqlConnection; isNew: boolean }> {
  // The tables are made first, because the owner is read from one of them and a new file has none.
  const present = await openWithTables(bridge);
  const owner = await getLocalParam(present, Constants.PARAM_NAME_LOCAL_LAST_USER_ID);
  if (owner === userId) return { file: present, isNew: false };
  await present.close();
  // A file without an owner was just created, so there is nothing to keep. The connection is
  // closed before the file is copied and deleted.
  if (owner) await bridge.copy(LOCAL_FILE, waitingName('waiting-local', owner));
  await bridge.delete(LOCAL_FILE);
  // For user 4711 this looks for waiting-local/4711.db.
  const isNew = !(await takeWaitingFile(bridge, waitingName('waiting-local', userId)));
  const file = await openWithTables(bridge);
  // Without this mark the next opening would not recognise the member and would swap the file
  // again.
  await file.batch(storeParam('LocalParam', Constants.PARAM_NAME_LOCAL_LAST_USER_ID, userId));
  return { file, isNew };
}

/** Who used the app last; null when that cannot be said. */
export async function lastUser(bridge: SqliteBridge): Promise<string | null> {
  if (!(await bridge.exists(LOCAL_FILE))) return null;
  try {
    const local = await bridge.open({ name: LOCAL_FILE });
    const user = await getLocalParam(local, Constants.PARAM_NAME_LOCAL_LAST_USER_ID);
    await local.close();
    return user || null;
  } catch (error) {
    // A damaged file cannot name its user. Other errors, such as a lock, are passed on, so that
    // they are not mistaken for "nobody".
    if (isCorrupt(error)) return null;
    throw error;
  }
}

async function openWithTables(bridge: SqliteBridge): Promise<SqlConnection> {
  const local = await bridge.open({ name: LOCAL_FILE, location: 'default' });
  try {
    await local.batch(localFileStatements().map((sql) => ({ sql })));
    return local;
  } catch (error) {
    // The caller gets no connection when this fails, so it has to be closed here.
    await local.close();
    throw error;
  }
}

async function takeWaitingFile(bridge: SqliteBridge, name: string): Promise<boolean> {
  if (!(await bridge.exists(name))) return false;
  try {
    await bridge.copy(name, LOCAL_FILE);
    return true;
  } catch (error) {
    // A damaged waiting file counts as none, and the member is reported as new.
    if (!isCorrupt(error)) throw error;
    console.error('[takeWaitingFile]', name, error);
    return false;
  } finally {
    await bridge.delete(name);
  }
}

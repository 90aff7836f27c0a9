import { rm } from 'node:fs/promises';
import { type AppServer } from '../app-server';
import { backupFolder } from '../downloads/user-files';
import { inTurn } from '../link/turns';
import { type Database } from '../store/database';

/** What a member can have thousands of, or large ones, and how its rows are told apart. */
const MANY = { UserRecord: 'ID', UserFile: 'rowid', Comment: 'ID' };
/** As many go at once: memos are large. */
const FEW = 10;
/** Milliseconds after which others have their turn. */
const MOMENT = 10;

/**
 * Removes what is left of members who have closed their accounts: in small pieces, as all of it at once would hold up
 * everybody for seconds. What is still there when the server stops goes at its next start.
 */
export async function clearClosedAccounts({ db, dataDir }: AppServer): Promise<void> {
  try {
    const closed = db.all<{ UserID: number }>(
      'SELECT UserID FROM Stored WHERE UserID NOT IN (SELECT ID FROM Account)',
    );
    for (const { UserID } of closed) {
      await rm(backupFolder(dataDir, UserID), { recursive: true, force: true });
      while (await inTurn('closed accounts', () => db.isOpen && removeSome(db, UserID)));
    }
  } catch (error) {
    console.error('A closed account is not cleared away yet:', error);
  }
}

/** Whether there is more. */
function removeSome(db: Database, userId: number): boolean {
  const end = performance.now() + MOMENT;
  return db.transaction(() => {
    for (const [table, key] of Object.entries(MANY)) {
      const some = `SELECT ${key} FROM ${table} WHERE UserID = ?1 LIMIT ${FEW}`;
      while (db.run(`DELETE FROM ${table} WHERE UserID = ?1 AND ${key} IN (${some})`, userId).changes) {
        if (performance.now() > end) return true;
      }
    }
    db.run('DELETE FROM Reaction WHERE UserID = ?', userId);
    db.run('DELETE FROM Stored WHERE UserID = ?', userId);
    return false;
  });
}

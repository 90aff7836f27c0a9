import { existsSync, readdirSync } from 'node:fs';
import { dirname } from 'node:path';
import { backupFolder } from '../downloads/user-files';
import { type Database } from '../store/database';
import { lastAccountId } from './accounts';

/**
 * Where the members' file is new, or a copy from before some of them came, their notes are still in these folders and
 * on their devices, by number: nobody else is to get one of those.
 */
export function passOverLostAccounts(db: Database, dataDir: string): void {
  const folder = dirname(backupFolder(dataDir, 0));
  const names = existsSync(folder) ? readdirSync(folder) : [];
  const numbers = names.filter((name) => /^\d{1,9}$/.test(name)).map(Number);
  const known = lastAccountId(db);
  const last = numbers.reduce((highest, number) => Math.max(highest, number), known);
  if (last === known) return;
  db.transaction(() => {
    db.run('INSERT INTO Lost VALUES (?, ?)', known + 1, last);
    db.run("DELETE FROM sqlite_sequence WHERE name = 'Account'");
    db.run("INSERT INTO sqlite_sequence VALUES ('Account', ?)", last);
  });
}

import { defaultName } from '#protocol/nickname';
import { type Database } from '../store/database';
import { hashPassword } from './passwords';

export interface Account {
  ID: number;
  Phone: string;
  PasswordHash: string;
  Nickname: string | null;
  Email: string | null;
  /** What else the profile page keeps, as JSON. */
  Profile: string;
  Settings: string;
}

export function accountOfPhone(db: Database, phone: string): Account | undefined {
  return db.get<Account>('SELECT * FROM Account WHERE Phone = ?', phone);
}

export function accountOf(db: Database, userId: number): Account {
  const account = db.get<Account>('SELECT * FROM Account WHERE ID = ?', userId);
  if (!account) throw new Error(`no account ${userId}`);
  return account;
}

/** The new account's id, or nothing when the number has one already. */
export async function createAccount(
  db: Database,
  phone: string,
  password: string,
): Promise<number | undefined> {
  const hash = await hashPassword(password);
  return db.transaction(() => {
    if (accountOfPhone(db, phone)) return undefined;
    let id = lastAccountId(db) + 1;
    // Somebody may bear that name from the days before it was kept for its number.
    while (!isNicknameFree(db, defaultName(id), id)) id++;
    db.run(
      'INSERT INTO Account (ID, Phone, PasswordHash, Nickname) VALUES (?, ?, ?, ?)',
      id,
      phone,
      hash,
      defaultName(id),
    );
    return id;
  });
}

export async function changePassword(db: Database, userId: number, password: string): Promise<void> {
  storePassword(db, userId, await hashPassword(password));
}

export function storePassword(db: Database, userId: number, hash: string): void {
  db.run('UPDATE Account SET PasswordHash = ? WHERE ID = ?', hash, userId);
}

/** The name that a new member will be given is nobody else's to take. */
export function isNicknameFree(db: Database, nickname: string, userId = 0): boolean {
  if (/^馬迷\d+$/.test(nickname) && nickname !== defaultName(userId)) return false;
  return !db.get('SELECT 1 FROM Account WHERE Nickname = ? COLLATE NOCASE AND ID <> ?', nickname, userId);
}

/** Somebody had this number, and nobody will have it again. Their devices let go of all notes. */
export function isAccountClosed(db: Database, userId: string): boolean {
  if (!/^\d{1,15}$/.test(userId)) return false;
  const id = Number(userId);
  const isOpen = db.get('SELECT 1 FROM Account WHERE ID = ?', id);
  const isLost = db.get('SELECT 1 FROM Lost WHERE ? BETWEEN First AND Last', id);
  return !isOpen && !isLost && id <= lastAccountId(db);
}

/** Of all that there ever were. */
export function lastAccountId(db: Database): number {
  return db.get<{ seq: number }>("SELECT seq FROM sqlite_sequence WHERE name = 'Account'")?.seq ?? 0;
}

/** Removes the member; the number is free again. What they stored goes with `clearClosedAccounts`. */
export function closeAccount(db: Database, userId: number): void {
  db.transaction(() => {
    for (const table of ['SignIn', 'Push']) db.run(`DELETE FROM ${table} WHERE UserID = ?`, userId);
    db.run('INSERT OR IGNORE INTO Stored VALUES (?, 0)', userId);
    db.run('DELETE FROM Account WHERE ID = ?', userId);
  });
}

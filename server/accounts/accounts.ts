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
    const { lastInsertRowid: id } = db.run(
      'INSERT INTO Account (Phone, PasswordHash) VALUES (?, ?)',
      phone,
      hash,
    );
    db.run('UPDATE Account SET Nickname = ? WHERE ID = ?', `馬迷${id}`, id);
    return id;
  });
}

export async function changePassword(db: Database, userId: number, password: string): Promise<void> {
  db.run('UPDATE Account SET PasswordHash = ? WHERE ID = ?', await hashPassword(password), userId);
}

export function isNicknameFree(db: Database, nickname: string, userId = 0): boolean {
  return !db.get('SELECT 1 FROM Account WHERE Nickname = ? COLLATE NOCASE AND ID <> ?', nickname, userId);
}

/** Removes the member with all that the server kept for them; the number is free again. */
export function closeAccount(db: Database, userId: number): void {
  db.transaction(() => {
    for (const table of ['SignIn', 'UserRecord', 'UserFile', 'Reaction', 'Comment', 'Push']) {
      db.run(`DELETE FROM ${table} WHERE UserID = ?`, userId);
    }
    db.run('DELETE FROM Account WHERE ID = ?', userId);
  });
}

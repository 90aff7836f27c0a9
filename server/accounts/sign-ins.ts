import { createHash, randomBytes, timingSafeEqual } from 'node:crypto';
import { type AppServer } from '../app-server';
import { type Database } from '../store/database';

/** Gives the account a new web secret and ends its former sign-in. Only the secret's hash is kept. */
export function startSignIn(db: Database, userId: number, device: string): string {
  const secret = randomBytes(32).toString('base64url');
  db.run(
    'INSERT OR REPLACE INTO SignIn (UserID, SecretHash, Device, Started) VALUES (?, ?, ?, ?)',
    userId,
    hashOf(secret),
    device,
    new Date().toISOString(),
  );
  return secret;
}

export function isSignedIn(db: Database, userId: number): boolean {
  return db.get('SELECT 1 FROM SignIn WHERE UserID = ?', userId) !== undefined;
}

/** The user whom id and secret prove, or nothing when that sign-in has ended or never was. */
export function signedInUser(db: Database, userId: string, secret: string): number | undefined {
  if (!/^\d{1,15}$/.test(userId)) return undefined;
  const row = db.get<{ SecretHash: Uint8Array }>(
    'SELECT SecretHash FROM SignIn WHERE UserID = ?',
    Number(userId),
  );
  return row && timingSafeEqual(hashOf(secret), row.SecretHash) ? Number(userId) : undefined;
}

export function endSignIn({ db, sockets }: AppServer, userId: number): void {
  db.run('DELETE FROM SignIn WHERE UserID = ?', userId);
  sockets.signOut(userId);
}

function hashOf(secret: string): Buffer {
  return createHash('sha256').update(secret).digest();
}

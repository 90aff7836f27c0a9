import { type AppServer } from '../app-server';
import { type Database } from './database';
import { refuseTooMuch } from './room';

/** A member has many memos, and one picture without a name. */
type Kind = 'memo' | 'picture';

export interface StoredFile {
  userId: number;
  kind: Kind;
  name?: string;
}

const WHERE = 'WHERE UserID = ? AND Kind = ? AND Name = ?';

export function hasFile(db: Database, { userId, kind, name = '' }: StoredFile): boolean {
  return db.get(`SELECT 1 FROM UserFile ${WHERE}`, userId, kind, name) !== undefined;
}

/** Those on their way to somebody. */
const copies = new Map<string, WeakRef<Buffer<ArrayBuffer>>>();
const forgotten = new FinalizationRegistry<string>((key) => {
  if (!copies.get(key)?.deref()) copies.delete(key);
});

/** All who load it at the same time get the same copy: a slow reader holds on to theirs for long. */
export function fileOf(
  db: Database,
  { userId, kind, name = '' }: StoredFile,
): Buffer<ArrayBuffer> | undefined {
  const row = db.get<{ Content: Uint8Array<ArrayBuffer> }>(
    `SELECT Content FROM UserFile ${WHERE}`,
    userId,
    kind,
    name,
  );
  if (!row) return undefined;
  const key = `${userId} ${kind} ${name}`;
  const former = copies.get(key)?.deref();
  if (former?.equals(row.Content)) return former;
  const { buffer, byteOffset, length } = row.Content;
  const copy = Buffer.from(buffer, byteOffset, length);
  copies.set(key, new WeakRef(copy));
  forgotten.register(copy, key);
  return copy;
}

/** Belongs into a transaction. */
export function keepFile(server: AppServer, userId: number, kind: Kind, name: string, content: Buffer): void {
  removeFile(server.db, userId, kind, name);
  server.db.run(
    'INSERT INTO UserFile (UserID, Kind, Name, Content) VALUES (?, ?, ?, ?)',
    userId,
    kind,
    name,
    content,
  );
  refuseTooMuch(server, userId);
}

export function removeFile(db: Database, userId: number, kind: Kind, name: string): void {
  db.run(`DELETE FROM UserFile ${WHERE}`, userId, kind, name);
}

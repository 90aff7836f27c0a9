import { statfsSync } from 'node:fs';
import { SERVER_ERRORS } from '#protocol/commands';
import { type AppServer } from '../app-server';
import { Refusal } from '../commands/handler';
import { LIMITS } from '../limits';

/**
 * Ends a transaction in which a member has come to store too much, and so takes it back. They are told what a full disk
 * would tell them: their device keeps it, and tries again.
 */
export function refuseTooMuch({ db, dataDir }: AppServer, userId: number): void {
  const stored = db.get<{ Bytes: number }>('SELECT Bytes FROM Stored WHERE UserID = ?', userId);
  // What was deleted gives nothing back to the disk, but the next rows take its place in the file.
  if ((stored?.Bytes ?? 0) > LIMITS.stored || !hasRoom(dataDir, db.freeBytes()))
    throw new Refusal(SERVER_ERRORS.failed);
}

/** Whether the disk on which `path` lies has more left than what uploads must leave; `more` is what need not grow. */
export function hasRoom(path: string, more = 0): boolean {
  const { bavail, bsize } = statfsSync(path);
  return bavail * bsize + more > LIMITS.spare;
}

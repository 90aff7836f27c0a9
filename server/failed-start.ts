import { accessSync, constants, existsSync, readdirSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { RACING_FILE } from '#protocol/schema/index';
import { seasonFolder } from './season/options';
import { SEASON_FILES } from './season/server-tables';
import { Database } from './store/database';
import { hasRoom } from './store/room';

const DENIED = ['EACCES', 'EPERM', 'EROFS', 'ENOTDIR'];
// SQLite never says which file it speaks of.
const DAMAGED = /not a database|malformed|no such table/;
const FULL = /disk I\/O error|is full|ENOSPC/;

/** What has ended a start, or kept the season from going on, and what whoever runs the server can do about it. */
export function reasonOf(error: unknown, dataDir: string): string {
  const { message, code = '', syscall, path, port } = error as NodeJS.ErrnoException & { port?: number };
  if (syscall === 'listen') {
    const problem = code === 'EADDRINUSE' ? 'is in use' : `cannot be had (${code})`;
    return `Port ${port} ${problem}. Choose another one: PORT=8200 ./start`;
  }

  const isDamaged = DAMAGED.test(message) || error instanceof SyntaxError;
  const locked = DENIED.includes(code) ? existing(path ?? dataDir) : !isDamaged && lockedIn(dataDir);
  if (locked) return `The server may not write to ${locked}. Allow it, or name another folder in DATA_DIR.`;
  if (FULL.test(message) && !hasRoom(existing(dataDir))) return `The disk with ${dataDir} is full.`;

  const season = seasonFolder(dataDir);
  const damaged = existsSync(season) && damagedIn(season, error);
  if (damaged) {
    return (
      `${damaged} is damaged. Delete the folder ${season}, and the next start makes a new sample season. ` +
      'Notes on races of the old one lead nowhere then.'
    );
  }
  const members = join(dataDir, 'server.db');
  if (!isDamaged || !existsSync(members)) return message;
  return (
    `${members} is damaged, with all that members keep here. ` +
    `Put your last backup in its place, and delete ${members}-journal.`
  );
}

function existing(path: string): string {
  return existsSync(path) ? path : existing(dirname(path));
}

function lockedIn(folder: string): string | undefined {
  if (!existsSync(folder)) return undefined;
  const inside = readdirSync(folder, { recursive: true, encoding: 'utf8' });
  return [folder, ...inside.map((file) => join(folder, file))].find((path) => {
    try {
      accessSync(path, constants.R_OK | constants.W_OK);
      return false;
    } catch {
      return true;
    }
  });
}

function damagedIn(season: string, error: unknown): string | undefined {
  // The databases are no JSON.
  if (error instanceof SyntaxError) return join(season, SEASON_FILES.state);
  return [SEASON_FILES.server, RACING_FILE].map((file) => join(season, file)).find((file) => !isWhole(file));
}

function isWhole(path: string): boolean {
  try {
    const db = new Database(path, { readOnly: true });
    try {
      const hasTables = !!db.get('SELECT 1 FROM sqlite_master');
      return hasTables && db.get<{ quick_check: string }>('PRAGMA quick_check(1)')?.quick_check === 'ok';
    } finally {
      db.close();
    }
  } catch {
    return false;
  }
}

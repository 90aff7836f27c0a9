import { accessSync, constants, existsSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { RACING_FILE } from '#protocol/schema/index';
import { seasonFolder } from './season/options';
import { SEASON_FILES } from './season/server-tables';
import { Database } from './store/database';
import { hasRoom } from './store/room';

const DENIED = ['EACCES', 'EPERM', 'EROFS', 'ENOTDIR', 'EEXIST'];
// SQLite never says which file it speaks of.
const DAMAGED = /not a database|malformed/;
const INCOMPLETE = /no such table/;
const FULL = /disk I\/O error|is full|ENOSPC/;

/** What has ended a start, or kept the season from going on, and what whoever runs the server can do about it. */
export function reasonOf(error: unknown, dataDir: string): string {
  const { name, message, code, syscall, path, port } = error as NodeJS.ErrnoException & { port?: number };
  if (syscall === 'listen') {
    const problem = code === 'EADDRINUSE' ? 'is in use' : `cannot be had (${code})`;
    return `Port ${port} ${problem}. Choose another one: PORT=8200 ./start`;
  }

  // All others are our own words, and say it already.
  if (!code && name !== 'SQLite3Error' && !(error instanceof SyntaxError)) return message;

  const isDamaged = DAMAGED.test(message);
  const locked = DENIED.includes(code ?? '') ? existing(path ?? dataDir) : !isDamaged && lockedIn(dataDir);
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
    `Put your last backup in its place, and delete ${members}-journal. ` +
    'What members have changed since stays on the device that they used, and may never reach their others.'
  );
}

function existing(path: string): string {
  return existsSync(path) ? path : existing(dirname(path));
}

/** Looks at the databases, and at their folders, which take the journals. Whatever else lies there is not the server's. */
function lockedIn(dataDir: string): string | undefined {
  const season = seasonFolder(dataDir);
  const paths = [dataDir, join(dataDir, 'server.db'), season, ...databasesOf(season)];
  return paths.filter(existsSync).find((path) => {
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
  const files = databasesOf(season);
  // The members' file gets what it lacks at each start.
  return (
    files.find((file) => !isWhole(file)) ?? (INCOMPLETE.test((error as Error).message) ? files[0] : undefined)
  );
}

const databasesOf = (season: string): string[] =>
  [SEASON_FILES.server, RACING_FILE].map((file) => join(season, file));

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

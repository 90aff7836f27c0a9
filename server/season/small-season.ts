import { createHash } from 'node:crypto';
import {
  existsSync,
  mkdirSync,
  mkdtempSync,
  readFileSync,
  readdirSync,
  renameSync,
  rmSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { inSql } from '#protocol/placing';
import { OWNER_PARAM, RACING_FILE, USER_FILE } from '#protocol/schema/index';
import { rowIdOf } from '#protocol/row-ids';
import { unzipSync } from 'fflate';
import sqlite from 'node-sqlite3-wasm';
import { makeSeason } from './make-season';
import { SEASON_FILES } from './server-tables';

export interface SmallSeason {
  /** The moment for which the season was made, milliseconds since the epoch. */
  now: number;
  /** The day of its meeting. */
  today: string;
  /** Paths. They are shared by all tests: open them read-only, or copy what a test writes to. */
  racing: string;
  /** A new user's file. */
  user: string;
  /** The file of a user who marked horses and took notes, with twelve changes recorded. */
  editedUser: string;
  trackwork: string;
  server: string;
}

const NOW = '2026-01-08T20:40:00+08:00';

/** A season with few meetings that holds everything the big one does. Made once, and again when the generator changes. */
export function smallSeason(): SmallSeason {
  const folder = join(tmpdir(), `small-season-${fingerprint()}`);
  if (!existsSync(folder)) make(folder);
  return {
    now: Date.parse(NOW),
    today: NOW.slice(0, 10),
    racing: join(folder, RACING_FILE),
    user: join(folder, USER_FILE),
    editedUser: join(folder, 'edited', USER_FILE),
    trackwork: join(folder, SEASON_FILES.trackwork),
    server: join(folder, SEASON_FILES.server),
  };
}

/** Tests run side by side: each makes its own, and the first to finish gives it the name. */
function make(folder: string): void {
  const own = mkdtempSync(`${folder}-`);
  makeSeason({ folder: own, now: Date.parse(NOW), meetings: 26, upToDate: true, pictures: false });
  const empty = unzipSync(readFileSync(join(own, SEASON_FILES.userTemplate)))[USER_FILE];
  writeFileSync(join(own, USER_FILE), empty);
  mkdirSync(join(own, 'edited'));
  writeFileSync(join(own, 'edited', USER_FILE), empty);
  edit(join(own, 'edited', USER_FILE), join(own, RACING_FILE));
  try {
    renameSync(own, folder);
  } catch {
    rmSync(own, { recursive: true });
  }
}

/** Marks in race 5 of the day: a horse in each colour, one hidden, one normal; notes on the first one's last run. */
function edit(userFile: string, racingFile: string): void {
  const racing = new sqlite.Database(racingFile, { readOnly: true });
  const runners = racing.all(
    `SELECT RaceID, HorseID FROM RaceHorse WHERE HorseNum > 0 AND RaceID =
      (SELECT ID FROM Race WHERE RaceNum = 5 ORDER BY ID DESC LIMIT 1) ORDER BY HorseNum`,
  ) as { RaceID: number; HorseID: number }[];
  const lastRun = racing.get(
    `SELECT ID FROM RaceHorse WHERE HorseID = ? AND ${inSql.hasPlace('FinishPlace')} ORDER BY RaceID DESC`,
    [runners[0].HorseID],
  ) as { ID: number };
  racing.close();

  const user = new sqlite.Database(userFile);
  user.run('INSERT INTO Param (Name, Value) VALUES (?, ?)', [OWNER_PARAM, '77']);
  const marks = [[0, 0], [0, 1], [0, 2], [0, 4], [0, 5], [0, 6], [2, -1], [1, 1]]; // prettier-ignore
  marks.forEach(([type, colour], seq) => {
    const { RaceID, HorseID } = runners[seq];
    user.run('INSERT INTO HorsePreferences VALUES (?, ?, ?, ?, ?, ?, ?)', [
      rowIdOf('HorsePreferences', RaceID, HorseID),
      RaceID,
      HorseID,
      type,
      seq,
      colour,
      '2026-01-08 19:30:00',
    ]);
  });
  const note = rowIdOf('GeneralNotes', 0, lastRun.ID);
  user.run('INSERT INTO GeneralNotes VALUES (?, 0, ?, ?, 0, 1)', [note, lastRun.ID, '全程受困，下次留意']);
  const tag = rowIdOf('NewUserNotes', 0, lastRun.ID, 1);
  user.run('INSERT INTO NewUserNotes VALUES (?, 1, 0, ?, NULL, NULL, NULL, 0, 3, ?, ?, 0)', [
    tag,
    lastRun.ID,
    '2026-01-08 19:40:00',
    note,
  ]);
  user.run('INSERT INTO NewUserNotesOption VALUES (?, ?, 1, 1, 0)', [
    rowIdOf('NewUserNotesOption', tag, 1),
    tag,
  ]);
  user.run('INSERT INTO TipsterPreference VALUES (7, 1, 0)');
  user.close();
}

/** Of everything that the files are made from. */
function fingerprint(): string {
  const hash = createHash('sha256');
  const root = fileURLToPath(new URL('../..', import.meta.url));
  for (const folder of ['server/season', 'protocol']) {
    const files = readdirSync(join(root, folder), { recursive: true, encoding: 'utf8' }).sort();
    for (const file of files.filter((name) => name.endsWith('.ts') && !name.endsWith('.spec.ts'))) {
      hash.update(readFileSync(join(root, folder, file)));
    }
  }
  return hash.digest('hex').slice(0, 16);
}

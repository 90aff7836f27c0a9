/*
 * Gives an account without any user records a set of notes on past runs of horses in today's
 * races. giveSampleNotes pairs the runs found by lastRuns with the templates in NOTES. changesFor
 * writes the pairs into a temporary database with the schema of a user's file and reads back the
 * change records that this leaves in ClientDbRecord. store then saves those records under the
 * account in one transaction.
 */
import { inSql } from '#protocol/placing';
import { rowIdOf } from '#protocol/row-ids';
import { insertRow, OWNER_PARAM, USER_TABLES, userFileStatements } from '#protocol/schema/index';
import { type UserRecord } from '#protocol/sync';
import sqlite, { type JSValue } from 'node-sqlite3-wasm';
import { type AppServer } from '../app-server';
import { storeRecord } from '../commands/user-records';
import { dayOf, wallTime } from '../season/clock';
import { type Database } from '../store/database';
import { accountOfPhone } from './accounts';
import { type SampleAccount } from './sample-accounts';

// As the tables of notes store them.
const [RACE, TRIAL] = [0, 1];
const [YELLOW, BLUE, RED, GREEN] = [1, 2, 3, 4];

interface SampleNote {
  /**
   * RACE or TRIAL. It picks the column of lastRuns and is also stored with the note, to tell which
   * kind of run the id belongs to.
   */
  on: number;
  /** Name of the kind of note. */
  kind: string;
  colour: number;
  words?: string;
  hasAlert?: boolean;
}

const NOTES: readonly SampleNote[] = [
  { on: RACE, kind: 'RaceDate', colour: YELLOW, words: '直路受困，望空後追勁十足', hasAlert: true },
  { on: TRIAL, kind: 'BarrierTrial_TrialDate', colour: YELLOW },
  { on: RACE, kind: 'WinnerHorse', colour: RED, words: '頭馬贏得輕鬆，再遇要小心' },
  { on: TRIAL, kind: 'BarrierTrial_TrialDate', colour: BLUE, words: '未有催策，留力過終點', hasAlert: true },
  { on: RACE, kind: 'RaceDate', colour: GREEN, words: '三疊無遮擋仍能入位' },
];

/** A member who has never kept anything finds notes on the last runs of a few of tonight's horses, one a race. */
export function giveSampleNotes(server: AppServer, member: SampleAccount): void {
  const { db, season, now } = server;
  // The account must exist by now: without it this line throws.
  const { ID: userId } = accountOfPhone(db, member.countryCode + member.phoneNumber)!;
  // A single record of whatever kind is enough to leave the account alone, so notes stored by an
  // earlier call are not added again.
  if (db.get('SELECT 1 FROM UserRecord WHERE UserID = ?', userId)) return;
  // Races take the five templates in turn, so the sixth (i = 5) gets the first one again. A horse
  // without an earlier run of the wanted sort gets no note, but its template still counts as used.
  const notes = lastRuns(season.racing, wallTime(now())).flatMap((runs, i) => {
    const note = NOTES[i % NOTES.length]!;
    const run = runs[note.on];
    return run ? [{ ...note, run }] : [];
  });
  store(db, userId, changesFor(server, userId, notes));
}

/** Of one horse in each of tonight's races the last race and the last trial, by what a note can be on. */
function lastRuns(racing: Database, time: string): Record<number, number | null>[] {
  // HorseNum changes with the race: race 1 takes horse 2, race 2 horse 3, race 3 horse 1. Each
  // subquery yields its first row only, hence the newest run, or null without one. As ?1 is a bare
  // day, races of that same day do not count as past. The aliases "0" and "1" let the caller index
  // a row by note.on.
  return racing.all(
    `SELECT
       (SELECT Past.ID FROM RaceHorse Past JOIN Race Old ON Old.ID = Past.RaceID WHERE Past.HorseID = Runner.HorseID
         AND ${inSql.hasPlace('Past.FinishPlace')} AND Old.RaceDateTime < ?1 ORDER BY Old.RaceDateTime DESC) AS "${RACE}",
       (SELECT Past.ID FROM BarrierTrialHorse Past JOIN BarrierTrial ON BarrierTrial.ID = Past.BarrierTrialID
         WHERE Past.HorseID = Runner.HorseID AND TrialDate < ?1 ORDER BY TrialDate DESC) AS "${TRIAL}"
     FROM Race JOIN RaceHorse Runner ON Runner.RaceID = Race.ID
     WHERE date(RaceDateTime) = ?1 AND HorseNum = 1 + RaceNum % 3 ORDER BY RaceNum`,
    dayOf(time),
  );
}

/** What a device would send that has written such notes. */
export function changesFor(
  { season: { racing }, now }: AppServer,
  userId: number,
  notes: readonly (SampleNote & { run: number })[],
): UserRecord[] {
  const file = new sqlite.Database(':memory:');
  // Values are bound by position, so each call below must keep to the column order of its table.
  const write = (table: keyof typeof USER_TABLES, ...row: JSValue[]) =>
    file.run(insertRow(USER_TABLES[table]), row);
  try {
    for (const statement of userFileStatements()) file.exec(statement);
    // Nothing else tells the file whose it is, so the userid read back at the end depends on this
    // row, and it must be there before the first note.
    file.run('INSERT INTO Param (Name, Value) VALUES (?, ?)', [OWNER_PARAM, String(userId)]);
    for (const { on, run, kind, colour, words = null, hasAlert = false } of notes) {
      const { ID: kindId } = racing.get<{ ID: number }>('SELECT ID FROM NotesType WHERE Type = ?', kind)!;
      const choices = racing.all<{ ID: number }>('SELECT ID FROM NotesOption WHERE NotesTypeID = ?', kindId);
      // This id leaves out the kind, so it belongs to the run as a whole; the next one belongs to
      // one kind of note on that run.
      const general = rowIdOf('GeneralNotes', on, run);
      const note = rowIdOf('NewUserNotes', on, run, kindId);
      // A note with neither words nor alert, like the yellow one on a trial, gets no row here,
      // though its NewUserNotes row still carries the id.
      if (words || hasAlert) write('GeneralNotes', general, on, run, words, 0, Number(hasAlert));
      const time = wallTime(now());
      write('NewUserNotes', note, kindId, on, run, null, null, null, 0, colour, time, general, 0);
      // Every option of the kind gets a row, with the first one chosen: three options are written
      // as 1, 0, 0.
      choices.forEach(({ ID }, nth) =>
        write('NewUserNotesOption', rowIdOf('NewUserNotesOption', note, ID), note, ID, Number(nth === 0), 0),
      );
    }
    return file.all(`SELECT ID id, UserID userid, Query query, Date date, RollBackAction rollbackaction
      FROM ClientDbRecord ORDER BY ID`) as unknown as UserRecord[];
  } finally {
    file.close();
  }
}

/** They reach all devices of the account. */
export const store = (db: Database, userId: number, changes: readonly UserRecord[]): void =>
  db.transaction(() => changes.forEach((change) => storeRecord(db, userId, change)));

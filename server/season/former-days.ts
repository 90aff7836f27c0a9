/*
 * Carries the results of an earlier season over into a newly written racing file. Creating the
 * object copies the former file, brings the copy to the end of its day by replaying log entries,
 * and attaches it to the writer as Former. Taking over then copies races, trials and horse records
 * from Former into main, rebuilds the horses' outings from the copied rows and returns the
 * messages that those rows use. Copying has to come first, since outings and message references
 * are read from main.
 */
import { copyFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { RACING_FILE, RACING_TABLES, type Table } from '#protocol/schema/index';
import { Database } from '../store/database';
import { addDays } from './clock';
import { DISTANCES } from './courses';
import type { Horse, Outing } from './horses';
import { raceIdOf, trialIdOf } from './ids';
import { replay, type LogLine } from './log';
import { pastDays } from './programme';
import { SEASON_FILES } from './server-tables';
import type { SeasonState } from './state';
import { TRIALS_SINCE } from './trials';
import { Messages, type FileWriter } from './writer';

/** A new season has as many. Where every day is a sample day, they go back a year instead of three. */
const KEPT_DAYS = 360;

const { Race, RaceHorse, RaceHorseReplaced, Dividend, BarrierTrial, BarrierTrialHorse } = RACING_TABLES;
const { HorseInjury, TrainerChange, HorseOverseasDetail } = RACING_TABLES;
const OF_RACES = [[Race, 'ID'], [RaceHorse, 'RaceID'], [RaceHorseReplaced, 'RaceID'], [Dividend, 'RaceID']] as const; // prettier-ignore
const OF_TRIALS = [
  [BarrierTrial, 'ID'],
  [BarrierTrialHorse, 'BarrierTrialID'],
] as const;
const OF_HORSES = [HorseInjury, TrainerChange, HorseOverseasDetail];

/**
 * Takes over what has happened, rows and ids as they are, from the season in another folder: everything else is
 * written anew each day. What is too old stays behind.
 */
export class FormerDays {
  private readonly path: string;

  constructor(
    private readonly writer: FileWriter,
    private readonly former: string,
    folder: string,
  ) {
    this.path = join(folder, 'former.db');
    this.finishDay();
    // Attached only when finishDay has closed its own connections, so that queries on Former see
    // the finished day.
    writer.run('ATTACH ? AS Former', [this.path]);
  }

  takeOver({ day, horses }: Pick<SeasonState, 'day' | 'horses'>, today: string): Messages {
    // The races taken end before number 0 of the next day. Each day spans 40 ids: if this is day
    // 99, its races lie from 3961 to 3999, sample meetings included, and 4000 is the first id left
    // out.
    const until = addDays(day, 1);
    const oldest = this.oldest(until, today);
    for (const [table, id] of OF_RACES)
      this.copy(table, `${id} >= ? AND ${id} < ?`, raceIdOf(oldest, 0), raceIdOf(until, 0));
    for (const [table, id] of OF_TRIALS)
      this.copy(table, `${id} >= ?`, trialIdOf(addDays(today, -TRIALS_SINCE), 0, 0));

    this.readOutings(horses);
    // Needs the outings just read: a horse that left by the oldest day stays if the file still has
    // a run or trial of it. The array is changed in place, so the caller's own list shrinks, too.
    const known = horses.filter(({ leaves, outings }) => leaves > oldest || outings.length);
    horses.splice(0, horses.length, ...known);
    for (const table of OF_HORSES)
      this.copy(
        table,
        'HorseID IN (SELECT value FROM json_each(?))',
        JSON.stringify(known.map(({ id }) => id)),
      );
    return this.messages();
  }

  /** Once the writer is closed. */
  remove(): void {
    rmSync(this.path);
  }

  /** The former racing file, as devices have it when all results of its day are out. */
  private finishDay(): void {
    // Replaying writes to this copy, so the former season's own file stays as it was.
    copyFileSync(join(this.former, RACING_FILE), this.path);
    const file = new Database(this.path);
    const server = new Database(join(this.former, SEASON_FILES.server));
    try {
      // The last log entry that the file already contains. With 120 here, entries from 121 on are
      // replayed by ID, then the planned ones by due time.
      const position = file.get<{ ID: string }>(
        "SELECT Value ID FROM Param WHERE Name = 'ClientDbLog.MaxID'",
      );
      const lines = [
        ...server.all<LogLine>(
          'SELECT Mode, Ordinal, Query FROM LogEntry WHERE ID > ? ORDER BY ID',
          Number(position?.ID),
        ),
        ...server.all<LogLine>(
          `SELECT Mode, Ordinal, Query FROM PlannedEntry WHERE Kind NOT IN ('capture', 'raceCard')
          ORDER BY DueTime, ID`,
        ),
      ];
      file.transaction(() => {
        for (const line of lines) {
          try {
            replay(line, (sql, params) => file.run(sql, ...params));
          } catch {
            // Devices go on behind an entry that fails, too.
          }
        }
        // Seasons of earlier versions say nothing more of those who did not run.
        file.exec(`UPDATE RaceHorse SET FinishPlace = 21 WHERE FinishPlace IS NULL AND HorseNum > 0
          AND RaceID IN (SELECT ID FROM Race WHERE Censored > 0)`);
        // They called races for griffins restricted.
        file.exec('UPDATE Race SET Class = 12 WHERE Class = 11 AND RaceClass = 99');
        // Comes after the update that sets place 21, so that runners who got their place there are
        // filled in as well. 9999 is also the margin that History writes for runners of a void
        // race.
        file.exec(`UPDATE RaceHorse SET LoseLength = 9999, SelfSectionTime1 = -1
          WHERE FinishPlace IS NOT NULL AND LoseLength IS NULL`);
      });
    } finally {
      file.close();
      server.close();
    }
  }

  private oldest(until: string, today: string): string {
    // Counted back from the newest race day, an offset of 359 gives the 360th. With fewer race
    // days there is no row and the programme's first past day counts; otherwise the later of the
    // two does.
    const [row] = this.writer.all(
      `SELECT DATE(RaceDateTime) AS Day FROM Former.Race WHERE RaceDateTime < ?
      GROUP BY Day ORDER BY Day DESC LIMIT 1 OFFSET ?`,
      [until, KEPT_DAYS - 1],
    );
    const [first] = pastDays(today);
    return row && String(row['Day']) > first ? String(row['Day']) : first;
  }

  /** The columns that both files have. */
  private copy({ name, columns }: Table, condition: string, ...params: (string | number)[]): void {
    const former = this.writer.all(`SELECT name FROM pragma_table_info(?, 'Former')`, [name]);
    // A column that only the new schema has is left out of the insert and gets its default; one
    // that only the former file has is dropped.
    const shared = columns.filter((column) => former.some((one) => one['name'] === column.name));
    const list = shared.map((column) => `\`${column.name}\``).join(', ');
    this.writer.rows += this.writer.run(
      `INSERT INTO main.${name} (${list}) SELECT ${list} FROM Former.${name} WHERE ${condition}`,
      params,
    );
  }

  /** Where each horse ran. */
  private readOutings(horses: readonly Horse[]): void {
    const byId = new Map(horses.map((horse) => [horse.id, horse]));
    const add = (statement: string, outingOf: (row: Run) => Outing) => {
      for (const row of this.writer.all(statement) as unknown as Run[])
        byId.get(row.HorseID)?.outings.push(outingOf(row));
    };
    add(
      `SELECT HorseID, DATE(RaceDateTime) AS Day, RaceCourse, RaceDistance AS Distance, Censored, JockeyID, RaceNum AS Number,
        RaceID AS EventID, Scratched FROM main.RaceHorse CROSS JOIN main.Race ON Race.ID = RaceID WHERE HorseNum > 0`,
      (row) => ({
        ...placeOf(row),
        metres: DISTANCES[row.Distance].metres,
        distance: row.Censored ? undefined : row.Distance,
        raceId: row.EventID,
        withdrawn: row.Scratched === 1,
      }),
    );
    // Scratched runners are left out here, while those of races are kept and marked as withdrawn.
    // Distance is in metres already and needs no lookup in DISTANCES.
    add(
      `SELECT HorseID, DATE(TrialDate) AS Day, RaceCourse, Distance, JockeyID, BatchNo AS Number, BarrierTrialID AS EventID
      FROM main.BarrierTrialHorse CROSS JOIN main.BarrierTrial ON BarrierTrial.ID = BarrierTrialID WHERE Scratched = 0`,
      (row) => ({ ...placeOf(row), metres: row.Distance, trialId: row.EventID }),
    );
  }

  /** Those that the rows refer to. */
  private messages(): Messages {
    const tables = [...OF_RACES, ...OF_TRIALS].map(([table]) => table);
    // References are found by the ending of the column name, so a message column named otherwise
    // would lose its texts.
    const references = [...tables, ...OF_HORSES].flatMap(({ name, columns }) =>
      columns
        .filter((column) => column.name.endsWith('MsgID'))
        .map((column) => `SELECT ${column.name} FROM main.${name}`),
    );
    return new Messages(
      this.writer.all(
        `SELECT ID, ZH_TW, EN FROM Former.Message WHERE ID IN (${references.join(' UNION ')}) ORDER BY ID`,
      ) as unknown as { ID: number; ZH_TW: string; EN: string }[],
    );
  }
}

interface Run {
  HorseID: number;
  Day: string;
  RaceCourse: number;
  /** A code; of a trial, metres. */
  Distance: number;
  JockeyID: number;
  /** Of the race or the batch. */
  Number: number;
  EventID: number;
  Scratched?: number;
  Censored?: number;
}

/**
 * Jockey ids start at 1 in the file and at 0 in memory: JockeyID 7 becomes jockey 6.
 */
const placeOf = ({ Day: day, RaceCourse: course, JockeyID, Number: number }: Run) => ({
  day,
  course,
  jockey: JockeyID - 1,
  number,
});

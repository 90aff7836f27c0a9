/*
 * Gathers, at one go, what is on record about the runners of a day's races: past runs, trackwork,
 * trials, overseas distances, odds, riders and the season's tallies. The constructor runs every
 * query and groups the rows into maps, so later writes to the file don't show in an existing
 * object. The lookup methods only read those maps, and they rely on the order in which the queries
 * delivered the rows.
 */
import { HAS_LEFT_GATES, hasStarted, inSql } from '#protocol/placing';
import { addDays, dayOf, seasonOf } from './clock';
import { firstIdOfSeason, raceIdOf } from './ids';
import type { PublishedRace } from './today';
import type { FileWriter } from './writer';

/** A run before the day. A void race is one, too, without a result. */
export interface PastRun {
  HorseID: number;
  RaceID: number;
  Day: string;
  RaceClass: number;
  RaceDistance: number;
  JockeyID: number;
  HorseRating: number;
  FinishPlace: number;
  /** Its first position. */
  RunOrder1: number;
}

interface Work {
  HorseID: number;
  Day: string;
  WorkoutDisplayType: string;
  /** Hundredths of a second; of a gallop only. */
  LastSection: number | null;
}

interface Trial {
  HorseID: number;
  Day: string;
  FinishPlace: number;
}

/** Win odds, in tenths. */
interface Capture {
  RaceID: number;
  /**
   * The runner's number as text; it becomes part of the key that `oddsOf` builds from a number.
   */
  Horse: string;
  OddValue: number;
  /**
   * Rounded to whole minutes; negative if the capture came after the start.
   */
  MinutesBefore: number;
}

/** Of a season. */
export interface Tally {
  runs: number;
  wins: number;
  /** Runs since the last win. */
  sinceWin: number;
}

/** So far back, a horse's work is looked through. */
const WORK_DAYS = 45;

/** What has become known of the runners of a day, and of their people, before it: all read from the file that devices get. */
export class RunnerFacts {
  readonly jockeys = new Map<number, Tally>();
  readonly trainers = new Map<number, Tally>();
  /** Before it, all of this was known. */
  readonly day: string;
  private readonly runs: Map<number, PastRun[]>;
  private readonly works: Map<number, Work[]>;
  private readonly trials: Map<number, Trial[]>;
  private readonly abroad: Map<number, { HorseID: number; RaceDistance: number }[]>;
  private readonly odds: Map<string, Capture[]>;
  /** Who rides, as the card says when it comes out. */
  private readonly riders: Map<number, number>;

  constructor(writer: FileWriter, races: readonly PublishedRace[]) {
    // `races` must not be empty, and the first race sets the day for all of them.
    const day = (this.day = dayOf(races[0].plan.start));
    const runners = races.flatMap((race) => race.runners);
    const read = <T>(statement: string, ...params: string[]) =>
      writer.all(statement, params) as unknown as T[];
    // The ids travel as one JSON array, so a single bound parameter holds a list of any length.
    const riders = 'SELECT ID, JockeyID FROM RaceHorse WHERE ID IN (SELECT value FROM json_each(?))';
    const booked = read<{ ID: number; JockeyID: number }>(
      riders,
      JSON.stringify(runners.map(({ id }) => id)),
    );
    this.riders = new Map(booked.map(({ ID, JockeyID }) => [ID, JockeyID]));
    const horses = JSON.stringify(runners.map(({ horse }) => horse.id));
    // It names `?1`, so the horses must be the first parameter of each query that uses it.
    const isTheirs = 'HorseID IN (SELECT value FROM json_each(?1))';

    // `CROSS JOIN` makes SQLite start from the horses' rows and look up the race of each, instead
    // of choosing the order itself. A bare date sorts before any time on that date, so `< ?2`
    // leaves out the day's own races.
    const runs = `
      SELECT HorseID, RaceID, DATE(RaceDateTime) AS Day, RaceClass, RaceDistance, JockeyID, HorseRating, FinishPlace, RunOrder1
      FROM RaceHorse CROSS JOIN Race ON Race.ID = RaceID
      WHERE ${isTheirs} AND RaceDateTime < ?2 AND ${HAS_LEFT_GATES} ORDER BY RaceDateTime DESC`;
    this.runs = byHorse(read<PastRun>(runs, horses, day));

    // The last section that has a time: -1 stands for none, so times of -1 and 2310 in sections 4
    // and 3 give 2310. There is no upper date limit, which lets in work from the race day itself.
    const works = `
      SELECT HorseID, DATE(WorkoutDate) AS Day, WorkoutDisplayType, iif(WorkoutDisplayType = 'Gallop', coalesce(
        nullif(TrackworkSectionTime4, -1), nullif(TrackworkSectionTime3, -1), TrackworkSectionTime2), NULL) AS LastSection
      FROM Trackwork WHERE ${isTheirs} AND WorkoutDate > ?2 AND Scratched = 0 ORDER BY WorkoutDate DESC`;
    this.works = byHorse(read<Work>(works, horses, addDays(day, -WORK_DAYS)));

    const trials = `
      SELECT HorseID, DATE(TrialDate) AS Day, FinishPlace
      FROM BarrierTrialHorse CROSS JOIN BarrierTrial Trial ON Trial.ID = BarrierTrialID
      WHERE ${isTheirs} AND TrialDate < ?2 AND Scratched = 0 ORDER BY TrialDate DESC`;
    this.trials = byHorse(read<Trial>(trials, horses, day));
    this.abroad = byHorse(
      read(`SELECT HorseID, RaceDistance FROM HorseOverseasDetail WHERE ${isTheirs}`, horses),
    );

    const odds = `
      SELECT RaceID, Horse, OddValue, round((julianday(RaceDateTime) - julianday(CaptureTime)) * 1440) AS MinutesBefore
      FROM OvernightOdds JOIN Race ON Race.ID = RaceID WHERE PoolType = 1 AND RaceDateTime > ? ORDER BY CaptureTime`;
    // Rows arrive by capture time, and grouping keeps that order within each runner.
    this.odds = groupedBy(read<Capture>(odds, day), ({ RaceID, Horse }) => `${RaceID}-${Horse}`);
    this.readSeason(writer, day);
  }

  /** The latest first. */
  runsOf(horse: number): PastRun[] {
    // This is the stored array itself: sort or change a copy, or later calls see the change.
    return this.runs.get(horse) ?? [];
  }

  /**
   * Narrower than `runsOf`, whose rows need only have left the gates; the filter returns a new
   * array.
   */
  startsOf(horse: number): PastRun[] {
    return this.runsOf(horse).filter(({ FinishPlace }) => hasStarted(FinishPlace));
  }

  /** The latest first, from the morning of the race on. */
  worksOf(horse: number): Work[] {
    return this.works.get(horse) ?? [];
  }

  lastTrialOf(horse: number): Trial | undefined {
    // The query sorts by date descending, so the first trial is the latest.
    return this.trials.get(horse)?.[0];
  }

  /** Metres. */
  distancesAbroad(horse: number): number[] {
    return (this.abroad.get(horse) ?? []).map(({ RaceDistance }) => RaceDistance);
  }

  /** The oldest first. */
  oddsOf(race: number, number: number): Capture[] {
    return this.odds.get(`${race}-${number}`) ?? [];
  }

  /** On average. */
  get winsOfAStable(): number {
    // Only trainers with a counted run this season enter the average, winless ones included: 6, 3
    // and 0 wins give 3.
    return [...this.trainers.values()].reduce((sum, { wins }) => sum + wins, 0) / this.trainers.size;
  }

  /**
   * Takes the `RaceHorse` row id, not the horse's id as the other lookups do.
   */
  riderOf(runner: number): number | undefined {
    return this.riders.get(runner);
  }

  private readSeason(writer: FileWriter, day: string): void {
    // Within a race, winners come last. A trainer with a winner and a loser in one race thus ends
    // at `sinceWin` 0; the other way round it would be 1.
    const runs = writer.all(
      `SELECT JockeyID, TrainerID, FinishPlace = 1 AS HasWon FROM RaceHorse
      WHERE RaceID BETWEEN ? AND ? AND ${inSql.hasStarted('FinishPlace')} ORDER BY RaceID, HasWon`,
      [firstIdOfSeason(seasonOf(day)), raceIdOf(day, 0)],
    ) as unknown as Record<'JockeyID' | 'TrainerID' | 'HasWon', number>[];
    for (const { JockeyID, TrainerID, HasWon } of runs) {
      count(this.jockeys, JockeyID, HasWon);
      count(this.trainers, TrainerID, HasWon);
    }
  }
}

function count(tallies: Map<number, Tally>, person: number, hasWon: number): void {
  const { runs, wins, sinceWin } = tallies.get(person) ?? { runs: 0, wins: 0, sinceWin: 0 };
  tallies.set(person, { runs: runs + 1, wins: wins + hasWon, sinceWin: hasWon ? 0 : sinceWin + 1 });
}

const byHorse = <T extends { HorseID: number }>(rows: readonly T[]) =>
  groupedBy(rows, ({ HorseID }) => HorseID);

/**
 * Keeps the rows' order within each group. Keys are compared as `Map` does, so a compound key has
 * to be joined into a string.
 */
function groupedBy<T, K>(rows: readonly T[], keyOf: (row: T) => K): Map<K, T[]> {
  const groups = new Map<K, T[]>();
  for (const row of rows) {
    const group = groups.get(keyOf(row));
    if (group) group.push(row);
    else groups.set(keyOf(row), [row]);
  }
  return groups;
}

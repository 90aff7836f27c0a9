import { horseNameOf, jockeyNameOf, textOf, trainerNameOf } from '#app/util/constants/sql/names';
import { HORSES_WITH_RACING_ALERT } from '#app/util/constants/sql/racing-alerts';
import { type HORSE_FAV_TYPE } from '#app/util/enums/preferences';
import { type Placing, placingOf } from '#app/util/helpers/placing';
import { Util } from '#app/util/util';
import { bind, type Db, getRows } from '#app/providers/data/connection/query';
import * as show from './form-records';
import { lastStartOf } from './last-runs';

/** The runners of a race that is over: in the order in which they came home, the scratched ones last. */
export const raceResults = (db: Db) =>
  bind(db, {
    getRaceHistoryResult,
    getSectionalTime,
    getRaceHistoryRunComments,
    getRaceIncidentReport,
  });

/** What every view of a result says of a runner. */
export interface RunnerInResult extends Placing {
  RaceID: number;
  /** The horse's entry in the race: the key of the user's notes on it. */
  RaceHorseID: number;
  HorseID: number;
  HorseNum: number;
  HorseName: string;
  Scratched: number;
  FinishPlace: number | null;
  /** Shared its place with another horse. */
  isDeadHeat: boolean;
  /** Address of the silks. */
  DecodedRaceColour: string;
  /** The user's mark; null on a horse without one. */
  Type: HORSE_FAV_TYPE | null;
  Color: number | null;
  HasRacingAlert: number;
}

export interface RunnerResult extends RunnerInResult {
  JockeyName: string | null;
  TrainerName: string | null;
  Weight: number | null;
  /** What the jockey's claim takes off. */
  Allowance: number;
  HorseWeight: number | null;
  HorseGearList: string[];
  Draw: number | null;
  // Since the last start, as "+3", or empty.
  JockeyWeightDifferent: string;
  HorseWeightDifferent: string;
  RatingChange: string;
  DisplayHorseRating: string;
  /** At each call. */
  RunOrderList: string[];
  /** Behind the winner. Markup. */
  FormattedLoseLength: string;
  FormattedFinishTime: string;
  FormattedFinalSectionTime: string;
  /** 1 when no other horse was faster at the end. */
  RaceHorseFastestLastSection: number;
  /** 1 for a fast race of the horse, 2 for a slow one. */
  PaceColour: number | null;
  /** Empty when there were none. */
  FormattedWinningOdds: string;
  /** 1 favourite, 2 and 3 for odds that fell much, else 0. */
  WinningOddsColour: number;
  RunCommentsMsg: string | null;
  RaceIncidentMsg: string | null;
}

interface ResultColumns extends show.RunOrders, show.OwnTimes {
  HorseGear: string | null;
  HorseRating: number | null;
  LoseLength: number | null;
  WinningOdds: number | null;
  Last5MinWinningOdds: number | null;
  LastWeight: number | null;
  LastHorseWeight: number | null;
  LastRating: number | null;
}

export async function getRaceHistoryResult(db: Db, raceId: number): Promise<RunnerResult[]> {
  const runners = await readRunners<RunnerResult & ResultColumns>(db, raceId, result(), lastStart(db));
  return runners.map((run) => {
    const { WinningOdds, HorseRating: rating, LastRating: last } = run;
    const hasRating = rating !== null && rating >= 0;
    return {
      ...run,
      HorseGearList: listOf(run.HorseGear),
      JockeyWeightDifferent: show.getJockeyWeightDifferent(run.Weight, run.LastWeight),
      HorseWeightDifferent: show.getJockeyWeightDifferent(run.HorseWeight || null, run.LastHorseWeight),
      RatingChange:
        hasRating && last !== null && last >= 0 && rating !== last ? Util.numberSign(rating - last)! : '',
      DisplayHorseRating: hasRating ? String(rating) : '',
      RunOrderList: show.getRunOrderList(run),
      FormattedLoseLength: show.getLoseLength(db, run.LoseLength),
      FormattedFinishTime: String(show.getSelfFinishTime(run)),
      FormattedFinalSectionTime: Util.convertTime(show.getSelfLastSectionTime(run)),
      FormattedWinningOdds: WinningOdds ? Util.convertOddsTruncate(WinningOdds) : '',
      WinningOddsColour: Util.getWinningOddsColour(
        run.WinningOddsColour,
        run.Last5MinWinningOdds,
        WinningOdds,
        run.Censored,
        run.Scratched,
      ),
    };
  });
}

const SECTIONS = [1, 2, 3, 4, 5, 6] as const;

/** Null for a section that the race lacks, empty where the horse has no time. */
export interface RunnerSections
  extends RunnerInResult, Record<`FormattedSectionTime${(typeof SECTIONS)[number]}`, string | null> {
  RunOrderList: string[];
  /** 1 to 6 where no other horse was faster. */
  fastestSections: number[];
}

export async function getSectionalTime(db: Db, raceId: number): Promise<RunnerSections[]> {
  const runners = await readRunners<RunnerSections & show.RunOrders & show.OwnTimes>(db, raceId, TIMES);
  const timeOf = (run: show.OwnTimes, section: (typeof SECTIONS)[number]) => run[`SelfSectionTime${section}`];
  const fastest = SECTIONS.map((section) =>
    Math.min(...runners.map((run) => timeOf(run, section) ?? 0).filter((time) => time > 0)),
  );
  for (const run of runners) {
    run.RunOrderList = show.getRunOrderList(run);
    run.fastestSections = SECTIONS.filter((section) => timeOf(run, section) === fastest[section - 1]);
    for (const section of SECTIONS) {
      const time = timeOf(run, section);
      run[`FormattedSectionTime${section}`] = time == null ? null : Util.convertTime(time);
    }
  }
  return runners;
}

export interface RunnerComment extends RunnerInResult {
  JockeyName: string | null;
  HorseGearList: string[];
  RunCommentsMsg: string | null;
}

export async function getRaceHistoryRunComments(db: Db, raceId: number): Promise<RunnerComment[]> {
  const columns = `Runner.HorseGear, ${jockey()}, ${comment()}`;
  const runners = await readRunners<RunnerComment & { HorseGear: string | null }>(db, raceId, columns);
  for (const run of runners) run.HorseGearList = listOf(run.HorseGear);
  return runners;
}

export interface RunnerIncident extends RunnerInResult {
  RaceIncidentMsg: string;
}

/** Only the runners of whom the stewards had something to say. */
export async function getRaceIncidentReport(db: Db, raceId: number): Promise<RunnerIncident[]> {
  const runners = await readRunners<RunnerIncident>(db, raceId, incident());
  return runners.filter(({ RaceIncidentMsg }) => RaceIncidentMsg);
}

const listOf = (gear: string | null) => gear?.split('/').filter(Boolean) ?? [];

/** What a statement reads of every runner beyond the texts made of it. */
interface RunnerColumns {
  RaceColour: string | null;
  Censored: number;
}

/** `columns` and `joins` are what a view adds. */
async function readRunners<T extends RunnerInResult>(
  db: Db,
  raceId: number,
  columns: string,
  joins = '',
): Promise<(T & RunnerColumns)[]> {
  const statement = `
    SELECT Runner.RaceID, Runner.ID AS RaceHorseID, Runner.HorseID, Runner.HorseNum, ${horseNameOf('Runner.HorseID')} AS HorseName,
      (SELECT RaceColour FROM Horse WHERE Horse.ID = Runner.HorseID) AS RaceColour, Runner.Scratched,
      Runner.FinishPlace, Today.Censored, Mark.Type, Mark.Color,
      Runner.HorseID IN (${HORSES_WITH_RACING_ALERT}) AS HasRacingAlert, ${columns}
    FROM Race Today CROSS JOIN RaceHorse Runner ON Runner.RaceID = Today.ID
    LEFT JOIN HorsePreferences Mark ON Mark.RaceID = Runner.RaceID AND Mark.HorseID = Runner.HorseID ${joins}
    WHERE Today.ID = ? AND Runner.HorseNum > 0
    ORDER BY Runner.Scratched, Runner.FinishPlace IS NULL, Runner.FinishPlace, Runner.HorseNum`;
  const runners = await getRows<T & RunnerColumns>(db, statement, [raceId]);
  for (const run of runners) {
    Object.assign(run, placingOf(run.FinishPlace, run.Censored > 0));
    if (run.Scratched && !run.outcome) run.outcome = 'scratched';
    run.DecodedRaceColour = Util.getRaceColour(run.RaceColour);
  }
  for (const run of runners) {
    const isLevel = (other: T) => other !== run && other.finishPlace === run.finishPlace;
    run.isDeadHeat = !!run.finishPlace && runners.some(isLevel);
  }
  return runners;
}

const numbered = (name: string, from = 1) =>
  SECTIONS.filter((section) => section >= from)
    .map((section) => `Runner.${name}${section}`)
    .join(', ');

const TIMES = `${numbered('RunOrder')}, ${numbered('SelfSectionTime')}`;
const lastStart = (db: Db) =>
  `LEFT JOIN RaceHorse Last ON Last.ID = ${lastStartOf(db, 'Runner.HorseID', 'Today.RaceDateTime')}`;

// Texts come in the language of the moment.
const comment = () => `${textOf('Runner.RunCommentsMsgID')} AS RunCommentsMsg`;
const incident = () => `${textOf('Runner.RaceIncidentMsgID')} AS RaceIncidentMsg`;
const jockey = () => `${jockeyNameOf('Runner.JockeyID')} AS JockeyName`;

const result = () => `
  ${jockey()}, ${trainerNameOf('Runner.TrainerID')} AS TrainerName, ${comment()}, ${incident()},
  ${TIMES}, ${numbered('SelfCumulativeTime', 3)}, Runner.Weight, Runner.Allowance, Runner.HorseWeight, Runner.HorseGear,
  Runner.HorseRating, Runner.Draw, Runner.LoseLength, Runner.RaceHorseFastestLastSection, Runner.PaceColour,
  Runner.WinningOdds, Runner.WinningOddsColour, Runner.Last5MinWinningOdds,
  Last.Weight AS LastWeight, Last.HorseWeight AS LastHorseWeight, Last.HorseRating AS LastRating`;

import { HAS_LEFT_GATES } from '#protocol/placing';
import { type RaceCourseDisplayed } from '#app/model/race-course-displayed';
import { Constants } from '#app/util/constants';
import {
  horseNameOf,
  jockeyAbbrOf,
  jockeyNameOf,
  textOf,
  trainerAbbrOf,
} from '#app/util/constants/sql/names';
import { Util } from '#app/util/util';
import { type Db, getRows } from '#app/providers/data/connection/query';
import {
  getDisplayRunOrder,
  getLast3RunningPositionExceptLast,
  getLastRunningPosition,
  getLoseLength,
  type RunOrders,
} from './form-records';
import { isKnown } from './known-results';

/** What the horses of a card did last. */
export interface LastRuns {
  /** The last race; a barrier trial since then does not count. */
  raceOf(horseID: number): PastRun | undefined;
  /** The record of the last run, race or trial. A horse that never ran has one, too, without a run. */
  historyOf(horse: { HorseID: number; HorseName: string }): LastRun;
}

type Place = 'First' | 'Second' | 'Third';

/** A row of the statement below. What a barrier trial does not have is null. */
interface PastRun
  extends
    RunOrders,
    Record<`${Place}${1 | 2}HorseID`, number | null>,
    Record<`${Place}${1 | 2}HorseName`, string | null> {
  /** 1 for a race, 0 for a barrier trial. */
  IsRaceHistory: number;
  HorseID: number;
  /** When the race of the card starts. */
  Start: string;
  RunDateTime: string;
  RaceCourse: number;
  Track: number | null;
  /** A code; of a trial, metres. */
  RaceDistance: number;
  Censored: number;
  Scratched: number;
  JockeyID: number;
  LastJockeyFullName: string | null;
  LastJockeyAbbv: string | null;
  TrainerID: number;
  TrainerNameAbbv: string | null;
  Weight: number | null;
  HorseRating: number | null;
  HorseWeight: number | null;
  Draw: number | null;
  LoseLength: number | null;
  PrevNightWinningOdds: number | null;
  Last5MinWinningOdds: number | null;
  WinningOdds: number | null;
  /** A colour code of odds, or 0. */
  WinningOddsColour: number | null;
  RawComment: string | null;
  ShortComment: string | null;
}

/** What the last-run cell of a row shows. Without a run there is only the horse's name. */
export interface LastRun extends Partial<PastRun> {
  HorseName?: string;
  /** Two horses share the third place. */
  hasDeadHeats: boolean;
  LastRaceDaysPassed?: number | null;
  /** Metres. */
  LastRaceDistance?: number | null;
  raceCourseDisplayed?: RaceCourseDisplayed;
  LastWeight?: number | null;
  LastHorseRating?: number | null;
  LastDraw?: number | null;
  FormattedRunOrder?: string;
  /** May hold markup. */
  FormattedLastLoseLength?: string;
  /** The names of two horses that share the place. */
  FirstPlaceDeadHeat?: string[] | null;
  SecondPlaceDeadHeat?: string[] | null;
  ThirdPlaceDeadHeat?: string[] | null;
  FormattedPrevNightWinningOdds?: string | null;
  FormattedLast5MinWinningOdds?: string | null;
  FormattedWinningOdds?: string | null;
  LastWinningOdds?: number;
}

/** Of all horses on the card, or of one. */
export async function getLastRuns(
  db: Db,
  kind: CardKind,
  cardId: number,
  horseId?: number,
): Promise<LastRuns> {
  const rows = await getRows<PastRun>(db, lastRunsOf(db, kind), [cardId, horseId ?? null]);
  const runsOf = (horseID: number) => rows.filter((row) => row.HorseID === horseID);
  return {
    raceOf: (horseID) => runsOf(horseID).find((run) => run.IsRaceHistory),
    historyOf: ({ HorseID, HorseName }) => {
      const [run] = runsOf(HorseID).sort((a, b) => (a.RunDateTime < b.RunDateTime ? 1 : -1));
      return { hasDeadHeats: false, HorseName, ...(run && describe(db, run)) };
    },
  };
}

function describe(db: Db, run: PastRun): Partial<LastRun> {
  const { IsRaceHistory, RunDateTime, RaceCourse, Track, RaceDistance, WinningOdds } = run;
  const days = Util.getDaysBetween(
    Util.createDateFromString(run.Start),
    Util.createDateFromString(RunDateTime),
  );
  return {
    ...run,
    LastRaceDaysPassed: days,
    LastRaceDistance: IsRaceHistory ? Util.metresOfDistance(RaceDistance) : RaceDistance,
    raceCourseDisplayed: Util.getRaceCourseDisplayed(RaceCourse, Track, RaceDistance, !IsRaceHistory),
    LastWeight: run.Weight,
    LastHorseRating: run.HorseRating,
    LastDraw: run.Draw,
    FormattedRunOrder: IsRaceHistory ? runOrder(run) : getDisplayRunOrder(run),
    FormattedLastLoseLength: getLoseLength(db, run.LoseLength),
    FirstPlaceDeadHeat: deadHeat(run, 'First'),
    SecondPlaceDeadHeat: deadHeat(run, 'Second'),
    ThirdPlaceDeadHeat: deadHeat(run, 'Third'),
    FormattedPrevNightWinningOdds: formatOdds(run.PrevNightWinningOdds),
    FormattedLast5MinWinningOdds: formatOdds(run.Last5MinWinningOdds),
    FormattedWinningOdds: formatOdds(WinningOdds),
    LastWinningOdds: WinningOdds ?? 0,
    WinningOddsColour: Util.getWinningOddsColour(
      run.WinningOddsColour,
      run.Last5MinWinningOdds,
      WinningOdds,
      run.Censored,
      run.Scratched,
    ),
  };
}

/** The last three positions, or as many as the horse has. */
function runOrder(run: PastRun): string {
  const last = getLastRunningPosition(run);
  const order = `${getLast3RunningPositionExceptLast(run)}${last === -1 ? '' : last}`.trim();
  // The wide gap is for screens that highlight the last position.
  return order.replaceAll(Constants.DOUBLE_SPACE, Constants.SPACE);
}

function deadHeat(run: PastRun, place: Place): string[] | null {
  if (run[`${place}2HorseID`] == null) return null;
  return [run[`${place}1HorseName`]!, run[`${place}2HorseName`]!];
}

/** Below 1 there are none. */
const formatOdds = (odds: number | null) => (odds ? Util.convertOddsTruncate(odds) : null);

/** On whose card the horses stand: the columns are the runners' card and the card's table. */
const CARDS = {
  race: ['RaceHorse', 'RaceID', 'Race'],
  scratched: ['RaceHorseReplaced', 'RaceID', 'Race'],
  entry: ['EntryHorse', 'EntryID', 'Entry'],
} as const;

export type CardKind = keyof typeof CARDS;

const PLACED = ['First1', 'First2', 'Second1', 'Second2', 'Third1', 'Third2'];
const numbered = (name: string, to: number) => Array.from({ length: to }, (_, i) => `${name}${i + 1}`);

/**
 * The last race and the last barrier trial that each horse of a card ran before it, so up to two rows a horse.
 * `IsRaceHistory` tells them apart; the distance of a trial is in metres. Binds the card, and a horse or null.
 */
function lastRunsOf(db: Db, kind: CardKind): string {
  const [runners, key, card] = CARDS[kind];
  return `
    WITH Runner AS (
      SELECT HorseID, RaceDateTime AS Start FROM ${runners} JOIN ${card} ON ${card}.ID = ${key}
      WHERE ${card}.ID = ?1 AND (?2 IS NULL OR HorseID = ?2)
    ), Run AS (${lastRace(db)} UNION ALL ${LAST_TRIAL})
    SELECT Run.*,
      ${jockeyNameOf('Run.JockeyID')} AS LastJockeyFullName, ${jockeyAbbrOf('Run.JockeyID')} AS LastJockeyAbbv,
      ${trainerAbbrOf('Run.TrainerID')} AS TrainerNameAbbv,
      ${textOf('Run.CommentMsgID')} AS RawComment, ${textOf('Run.ShortCommentMsgID')} AS ShortComment,
      ${PLACED.map((place) => `${horseNameOf(`Run.${place}HorseID`)} AS ${place}HorseName`).join(', ')}
    FROM Run`;
}

/** The last start of a horse before a time, as the id of its `RaceHorse`. */
export const lastStartOf = (db: Db, horse: string, before: string) => `(
    SELECT One.ID FROM RaceHorse One JOIN Race ON Race.ID = One.RaceID
    WHERE One.HorseID = ${horse} AND RaceDateTime < ${before} AND ${isKnown(db)}
      AND ${HAS_LEFT_GATES}
    ORDER BY RaceDateTime DESC LIMIT 1)`;

const lastRace = (db: Db) => `
  SELECT 1 AS IsRaceHistory, Past.HorseID, Start, RaceDateTime AS RunDateTime, RaceCourse, Track, RaceDistance, Censored,
    Scratched, JockeyID, TrainerID, Weight, HorseRating, HorseWeight, Draw, LoseLength,
    ${numbered('RunOrder', 6).join(', ')}, PrevNightWinningOdds, Last5MinWinningOdds, WinningOdds,
    WinningOddsColour, RunCommentsMsgID AS CommentMsgID, ShortCommentMsgID,
    ${PLACED.map((place) => `${place}HorseID`).join(', ')}
  FROM Runner
  JOIN RaceHorse Past ON Past.ID = ${lastStartOf(db, 'Runner.HorseID', 'Start')}
  JOIN Race ON Race.ID = Past.RaceID`;

const placedInTrial = PLACED.map((name, i) => {
  const place = Math.floor(i / 2) + 1;
  return `(SELECT HorseID FROM BarrierTrialHorse Placed WHERE Placed.BarrierTrialID = Trial.ID
    AND Placed.FinishPlace = ${place} ORDER BY Placed.ID LIMIT 1 OFFSET ${i % 2}) AS ${name}HorseID`;
});

const LAST_TRIAL = `
  SELECT 0, Past.HorseID, Start, TrialDate, RaceCourse, CASE WHEN IsAllWeather THEN 0 END, Distance, 0,
    Scratched, JockeyID, TrainerID, NULL, NULL, NULL, Draw, LoseLength,
    ${numbered('RunOrder', 4).join(', ')}, NULL, NULL, NULL, NULL, NULL,
    NULL, RunCommentMsgID, NULL,
    ${placedInTrial.join(', ')}
  FROM Runner
  JOIN BarrierTrialHorse Past ON Past.ID = (
    SELECT One.ID FROM BarrierTrialHorse One JOIN BarrierTrial ON BarrierTrial.ID = One.BarrierTrialID
    WHERE One.HorseID = Runner.HorseID AND TrialDate < Start AND Scratched = 0
    ORDER BY TrialDate DESC LIMIT 1)
  JOIN BarrierTrial Trial ON Trial.ID = Past.BarrierTrialID`;

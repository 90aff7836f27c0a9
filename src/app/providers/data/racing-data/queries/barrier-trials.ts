/*
 * Reads practice trials from the database and turns their rows into what the pages show. One path
 * starts from a horse and gives its runs; another starts from a batch or a day and gives that
 * day's batches at one course. Both fetch their rows in two queries at once, group them by batch
 * in memory, and pass each run through describe together with the placed horses of its batch. The
 * SQL fragments rely on the aliases Trial and Run, so a new statement that uses them has to keep
 * these names.
 */
import {
  type BarrierTrialBatch,
  type BarrierTrialDay,
  type BarrierTrialRecord,
} from '#app/model/barrier-trial';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { horseNameOf, jockeyNameOf, textOf, trainerNameOf } from '#app/util/constants/sql/names';
import { HORSES_WITH_RACING_ALERT } from '#app/util/constants/sql/racing-alerts';
import { Util } from '#app/util/util';
import { bind, type Db, getRow, getRows, groupRows } from '#app/providers/data/connection/query';
import {
  getDisplayLastRunOrder,
  getDisplayRunOrderExceptLast,
  getLoseLength,
  type RunOrders,
} from './form-records';

/** Practice races, run in numbered batches on a trial day. */
export const barrierTrials = (db: Db) =>
  bind(db, { getBarrierTrialForFormRecords, getBarrierTrialHeader, getBarrierTrialDays });

/** All trials of a horse, the newest first. With the day of a race, each one before it says how long. */
export async function getBarrierTrialForFormRecords(
  db: Db,
  horseId: number,
  raceDate?: string,
): Promise<{ records: BarrierTrialRecord[] }> {
  const [runs, placed] = await Promise.all([
    getRows<TrialRun>(db, `${allRuns()} WHERE Run.HorseID = ? ORDER BY TrialDate DESC`, [horseId]),
    getRows<Placed>(db, placedBeside(), [horseId]),
  ]);
  const placedIn = groupRows(placed, 'BarrierTrialID');
  const raceDay = raceDate && Util.createDateFromString(raceDate);
  const records = runs.map((run) => {
    // A batch in which nobody has a place yet has no group, hence the empty list.
    const record = describe(db, run, placedIn.get(run.BarrierTrialID) ?? []);
    // -1 stands for no race day. A trial after the race gives a negative number too, so both leave
    // DaysToNextRace unset, while a trial on the race day itself gives 0.
    const days = raceDay ? Util.getDaysBetween(raceDay, Util.createDateFromString(run.TrialDate)) : -1;
    if (days >= 0) record.DaysToNextRace = days;
    return record;
  });
  return { records };
}

/**
 * All batches of a day at one course, and the one among them to show: the batch asked for, or the first where it is
 * not of that day. Without a day, the batch tells it.
 */
export async function getBarrierTrialHeader(
  db: Db,
  barrierTrialId: number,
  trialDate?: string,
  raceCourse?: number | string,
): Promise<{ barrierTrial: BarrierTrialBatch | null; barrierTrialList: BarrierTrialBatch[] }> {
  // A given day may carry a time, which is cut off: '2024-03-05 10:00:00' becomes '2024-03-05'. It
  // needs its course beside it, as number or text; the batch is then not consulted for the day.
  const day = trialDate
    ? { TrialDate: trialDate.slice(0, 10), RaceCourse: Number(raceCourse) }
    : await getRow<BarrierTrialDay>(db, DAY_OF_BATCH, [barrierTrialId]);
  // Reached only without a day, when no batch has this ID.
  if (!day) return { barrierTrial: null, barrierTrialList: [] };
  const values = [day.TrialDate, day.RaceCourse];
  const [batches, runs] = await Promise.all([
    getRows<Batch>(db, `SELECT ${BATCH} FROM BarrierTrial Trial WHERE ${ON_DAY} ORDER BY BatchNo`, values),
    getRows<TrialRun>(db, `${allRuns()} WHERE ${ON_DAY} ORDER BY BatchNo, ${AS_FINISHED}`, values),
  ]);
  const runsIn = groupRows(runs, 'BarrierTrialID');
  const barrierTrialList = batches.map((batch) => {
    const field = runsIn.get(batch.BarrierTrialID) ?? [];
    // Filtered from the whole field once per batch. The runs come in finishing order, and describe
    // needs the placed horses in that order.
    const placed = field.filter(({ FinishPlace }) => Util.isPlaced(FinishPlace));
    return { ...withTexts(batch), BarrierTrialList: field.map((run) => describe(db, run, placed)) };
  });
  // Looked up among the day's batches only, so a batch of another day or course is not found and
  // the first one is shown, or null when the list is empty.
  const asked = barrierTrialList.find((batch) => batch.BarrierTrialID === barrierTrialId);
  return { barrierTrial: asked ?? barrierTrialList[0] ?? null, barrierTrialList };
}

/** The oldest first. */
export function getBarrierTrialDays(sql: Sql): Promise<BarrierTrialDay[]> {
  // ORDER BY takes the alias, which is the day without its time, so the courses of one day stand
  // together.
  const statement =
    'SELECT DISTINCT DATE(TrialDate) AS TrialDate, RaceCourse FROM BarrierTrial ORDER BY TrialDate, RaceCourse';
  return getRows(sql, statement);
}

type SectionTimes = Record<`SectionTime${1 | 2 | 3 | 4}`, number | null>;

interface Batch extends SectionTimes {
  BarrierTrialID: number;
  BatchNo: number;
  TrialDate: string;
  RaceCourse: number;
  Distance: number;
  IsAllWeather: number;
  TrackCondition: number;
  VideoUrl: string | null;
}

interface Placed {
  BarrierTrialID: number;
  HorseID: number;
  HorseName: string;
  FinishPlace: number | null;
}

/** A row of the statement below: one horse in one batch. */
interface TrialRun extends Batch, Placed, RunOrders {
  /**
   * The ID of the horse's row in BarrierTrialHorse, not of a row in RaceHorse.
   */
  RaceHorseID: number;
  HorseCode: string;
  JockeyName: string | null;
  TrainerName: string | null;
  Draw: number | null;
  HorseGear: string | null;
  Scratched: number;
  ResultType: number | null;
  LoseLength: number | null;
  FinishTime: number | null;
  /**
   * The shortest time in the batch; MIN passes over horses without one.
   */
  WinnerTime: number | null;
  /**
   * Withdrawn horses are not counted.
   */
  TotalHorses: number;
  RunComment: string | null;
  /**
   * Null for a horse that has no race, from which describe derives HasRace.
   */
  LatestRaceID: number | null;
  HorseRating: number | null;
  LowestRating: number | null;
  HighestRating: number | null;
  RaceColour: string | null;
  HasRacingAlert: number;
}

/**
 * Apart from the ID, the columns carry no table name. In allRuns they must therefore be unique to
 * Trial among the joined tables, or SQLite rejects the statement as ambiguous.
 */
const BATCH = `Trial.ID AS BarrierTrialID, BatchNo, TrialDate, RaceCourse, Distance, IsAllWeather, TrackCondition,
  SectionTime1, SectionTime2, SectionTime3, SectionTime4, VideoUrl`;

/** Names come in the language of the moment, so it is written anew each time. */
const allRuns = () => `
  SELECT ${BATCH}, Run.ID AS RaceHorseID, Run.HorseID, ${horseNameOf('Run.HorseID')} AS HorseName, Horse.Code AS HorseCode,
    ${jockeyNameOf('Run.JockeyID')} AS JockeyName, ${trainerNameOf('Run.TrainerID')} AS TrainerName,
    Draw, FinishPlace, RunOrder1, RunOrder2, RunOrder3, RunOrder4, LoseLength, FinishTime, HorseGear, ResultType,
    Scratched, ${textOf('Run.RunCommentMsgID')} AS RunComment,
    (SELECT MIN(FinishTime) FROM BarrierTrialHorse WHERE BarrierTrialID = Trial.ID) AS WinnerTime,
    (SELECT COUNT(*) FROM BarrierTrialHorse Other WHERE BarrierTrialID = Trial.ID AND Other.Scratched = 0) AS TotalHorses,
    (SELECT Race.ID FROM RaceHorse JOIN Race ON Race.ID = RaceID WHERE RaceHorse.HorseID = Run.HorseID
      ORDER BY RaceDateTime DESC LIMIT 1) AS LatestRaceID,
    Horse.HorseRating, Horse.LowestRating, Horse.HighestRating, Horse.RaceColour,
    Run.HorseID IN (${HORSES_WITH_RACING_ALERT}) AS HasRacingAlert
  FROM BarrierTrialHorse Run
  JOIN BarrierTrial Trial ON Trial.ID = Run.BarrierTrialID
  LEFT JOIN Horse ON Horse.ID = Run.HorseID`;

const DAY_OF_BATCH = 'SELECT DATE(TrialDate) AS TrialDate, RaceCourse FROM BarrierTrial WHERE ID = ?';
/**
 * Compares text, so the column stays bare and an index on it can be used, which DATE(TrialDate)
 * would prevent. For '2024-03-05' the upper end is '2024-03-05 24': '2024-03-05 23:59:00' sorts
 * before it and '2024-03-06' after it.
 */
const ON_DAY = "Trial.TrialDate BETWEEN ?1 AND ?1 || ' 24' AND Trial.RaceCourse = ?2";
/**
 * SQLite sorts nulls first, so the test for null comes ahead and moves horses without a place to
 * the end. The ID settles the order within a dead heat.
 */
const AS_FINISHED = 'FinishPlace IS NULL, FinishPlace, Run.ID';

/** The first three of every batch that the horse ran in. */
const placedBeside = () => `
  SELECT Placed.BarrierTrialID, Placed.HorseID, ${horseNameOf('Placed.HorseID')} AS HorseName, Placed.FinishPlace
  FROM BarrierTrialHorse Run
  JOIN BarrierTrialHorse Placed ON Placed.BarrierTrialID = Run.BarrierTrialID
  WHERE Run.HorseID = ? AND ${Util.inSql.isPlaced('Placed.FinishPlace')}
  ORDER BY Placed.BarrierTrialID, Placed.FinishPlace, Placed.ID`;

/**
 * Expects the placed horses of the run's own batch in finishing order. The run itself may be among
 * them and is then shown as a triangle instead of its name.
 */
function describe(db: Db, run: TrialRun, placed: readonly Placed[]): BarrierTrialRecord {
  const { RaceCourse, Distance, IsAllWeather, TrialDate } = run;
  const sections = sectionsOf(run);
  // A place is a dead heat when its first and last index differ: in 1, 2, 3, 3 the 3 is found at 2
  // and at 3, which gives false, false, true, true.
  const places = placed.map(({ FinishPlace }) => FinishPlace);
  // The raw row is spread first, so that the fields after it win: missing names become empty texts
  // and missing ratings -1. A total of 0 is turned into null, so a batch without sections has no
  // cumulative time.
  return {
    ...run,
    DisplayTrialDate: Util.convertDate2DDMMYY(TrialDate),
    DisplayTrialDateMobile: Util.convertDate2DDMMYY(TrialDate).slice(0, 5),
    raceCourseDisplayed: Util.getRaceCourseDisplayed(RaceCourse, null, Distance, true, !!IsAllWeather),
    TrackType: IsAllWeather ? 'allWeatherShort' : 'turfShort',
    JockeyName: run.JockeyName ?? '',
    TrainerName: run.TrainerName ?? '',
    horseGearList: run.HorseGear?.split('/').filter(Boolean) ?? [],
    DisplayRunOrderExceptLast: getDisplayRunOrderExceptLast(run),
    DisplayLastRunOrder: getDisplayLastRunOrder(run),
    DisplayLoseLength: getLoseLength(db, run.LoseLength),
    DisplayFinishTime: Util.convertTime(run.FinishTime),
    DisplayFirstFinishTime: Util.convertTime(run.WinnerTime),
    DisplayCumulativeTimeFull: Util.convertTime(sections.reduce((sum, time) => sum + time, 0) || null),
    DisplayLastSectionTime: Util.convertTime(sections.at(-1)),
    DisplayTopThreeHorses: placed.map(({ HorseID, HorseName }) =>
      HorseID === run.HorseID ? Constants.CHAR_TRIANGLE : HorseName,
    ),
    displayDeadHeat: places.map((place) => places.indexOf(place) !== places.lastIndexOf(place)),
    RunComment: run.RunComment ?? '',
    VideoUrl: Util.getFullMediaUrl(run.VideoUrl) || null,
    HasRace: run.LatestRaceID !== null,
    HorseRating: run.HorseRating ?? -1,
    LowestRating: run.LowestRating ?? -1,
    HighestRating: run.HighestRating ?? -1,
  };
}

/**
 * Leaves out the list of runs, which the caller adds. The four times keep their positions here,
 * unlike in sectionsOf.
 */
function withTexts(batch: Batch): Omit<BarrierTrialBatch, 'BarrierTrialList'> {
  return {
    ...batch,
    FormattedSectionTime1: Util.convertTime(batch.SectionTime1),
    FormattedSectionTime2: Util.convertTime(batch.SectionTime2),
    FormattedSectionTime3: Util.convertTime(batch.SectionTime3),
    FormattedSectionTime4: Util.convertTime(batch.SectionTime4),
    VideoUrl: Util.getFullMediaUrl(batch.VideoUrl) || null,
  };
}

/** A section that the batch does not have is null or 0. */
function sectionsOf({ SectionTime1, SectionTime2, SectionTime3, SectionTime4 }: SectionTimes): number[] {
  const times = [SectionTime1, SectionTime2, SectionTime3, SectionTime4];
  // Dropping the gaps makes the last element the last section that was run: 24, 23, 0, null leaves
  // 24, 23, so the total is 47 and the last section 23.
  return times.filter((time): time is number => time !== null && time > 0);
}

/*
 * Reads the past runs of horses from the database and turns each row into a form record with its
 * texts ready to show. Both entry points fetch the same three things at once: the runs, the placed
 * horses of their races, and the days of barrier trials. `describeRuns` then joins them in memory,
 * one horse at a time, and compares each run with an earlier one. It relies on the order that the
 * statements give, newest first for runs and for trials. The SQL is built from fragments in which
 * `Past` stands for the run in question, so one condition can serve several statements.
 */
import { HAS_LEFT_GATES } from '#protocol/placing';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { horseNameOf, jockeyNameOf, textOf, trainerNameOf } from '#app/util/constants/sql/names';
import { RaceCourse, RaceTrack, RaceTrackType } from '#app/util/enums/course';
import { TrackConditionWithoutTrack } from '#app/util/enums/going';
import { RACING_NOTES_KEY_TYPE } from '#app/util/enums/notes';
import { raceNow } from '#app/util/helpers/clock';
import { escapeMarkup } from '#app/util/markup';
import { Util } from '#app/util/util';
import { Constants } from '#app/util/constants';
import { bind, type Db, getRows, groupRows } from '#app/providers/data/connection/query';
import * as show from './form-records';

/** All races of a horse that are over, as its form records and its record by season show them. */
export const pastRaces = (db: Db) => bind(db, { getHorseFormRecords, getFormRecords });

/** Newest first, with those that it was withdrawn from and those that were declared void. */
export async function getHorseFormRecords(db: Db, horseId: number): Promise<HorseFormRecord[]> {
  // The three statements don't depend on each other. The clock is bound as ?2 and only the runs
  // need it: a race that isn't void counts once its start lies before that time and the horse has
  // a finishing place.
  const [runs, placed, trials] = await Promise.all([
    getRows<PastRun>(db, pastRuns('Past.HorseID = ?1'), [horseId, raceNow()]),
    getRows<Placed>(db, firstThree('Past.HorseID = ?1'), [horseId]),
    getRows<TrialDay>(db, trialDays('= ?1'), [horseId]),
  ]);
  return describeRuns(db, runs, groupRows(placed, 'RaceID'), trials);
}

/** Single runs of any horses, by their `RaceHorseID`, in no order. */
export async function getFormRecords(db: Db, raceHorseIds: readonly number[]): Promise<HorseFormRecord[]> {
  // One JSON text carries any number of IDs in a single parameter, so the statement stays the same
  // for one run or a hundred. An empty list becomes `[]` and matches nothing.
  const chosen = JSON.stringify(raceHorseIds);
  // The run before each chosen one is loaded as well, since the changes in rating, weight and days
  // are measured from it. The first three are fetched for the chosen races only, as the added runs
  // are dropped again below.
  const [runs, placed, trials] = await Promise.all([
    getRows<PastRun>(db, pastRuns(`Past.ID IN (${CHOSEN} UNION ${RUNS_BEFORE_CHOSEN})`), [chosen, raceNow()]),
    getRows<Placed>(db, firstThree(`Past.ID IN (${CHOSEN})`), [chosen]),
    getRows<TrialDay>(db, trialDays(`IN (SELECT HorseID FROM RaceHorse WHERE ID IN (${CHOSEN}))`), [chosen]),
  ]);
  const [placedIn, trialsOf] = [groupRows(placed, 'RaceID'), groupRows(trials, 'HorseID')];
  // Runs are grouped by horse first, or the run of another horse could be taken for the previous
  // one. The filter comes last, when the added runs have served for comparison. The result follows
  // the groups, not the order of the IDs passed in.
  return [...groupRows(runs, 'HorseID')]
    .flatMap(([horseId, own]) => describeRuns(db, own, placedIn, trialsOf.get(horseId)))
    .filter(({ RaceHorseID }) => raceHorseIds.includes(RaceHorseID));
}

/** The runs of one horse, newest first: each is compared with the one before it. */
function describeRuns(
  db: Db,
  runs: readonly PastRun[],
  placedIn: ReadonlyMap<number, Placed[]>,
  trials: readonly TrialDay[] = [],
): HorseFormRecord[] {
  return runs.map((run, i) => {
    // Older runs follow in the list, so the first match is the most recent start. A withdrawal is
    // passed over: after runs on 12 January and 4 February with a withdrawal on the 20th between
    // them, the later is compared with the 12th.
    const before = runs.slice(i + 1).find(Util.hasLeftGates);
    // Trials come newest first, so the first one dated before the race is the latest before it.
    // Dates are compared as text, which works because they are written from the year down to the
    // second.
    const trial = trials.find(({ TrialDate }) => TrialDate < run.RaceDateTime);
    // The row itself stays in the record and the texts are laid over it. A body weight of 0 counts
    // as unknown. Without an earlier start the days are 0, without an earlier trial they are -1.
    return {
      ...run,
      ...describeRace(db, run),
      ...describeRunner(run),
      ...describeResult(db, run),
      ...describeFirstThree(run.HorseID, placedIn.get(run.RaceID) ?? []),
      RatingChange: changeSince(run.HorseRating, before?.HorseRating),
      JockeyWeightDifferent: show.getJockeyWeightDifferent(run.Weight, before?.Weight),
      horseWeightChanged: show.getJockeyWeightDifferent(run.HorseWeight || null, before?.HorseWeight),
      DaysBetweenPreviousRaceDate: before ? daysBetween(run.RaceDateTime, before.RaceDateTime) : 0,
      daysBetweenFirstWorkoutDate: trial ? daysBetween(run.RaceDateTime, trial.TrialDate) : -1,
    };
  });
}

/**
 * The columns that go into the record unchanged. The compiler can't check them against the SQL, so
 * a name added here must also be selected in `pastRuns` under exactly that name.
 */
type FromStatement =
  | 'RaceID' | 'RaceHorseID' | 'HorseID' | 'HorseName' | 'HorseCode' | 'RaceDateTime' | 'RaceNum'
  | 'SeasonRaceNum' | 'Censored' | 'RaceDistance' | 'RaceCourse' | 'TrackCondition' | 'FinishPhoto'
  | 'TotalHorses' | 'JockeyID' | 'JockeyName' | 'TrainerName' | 'Weight' | 'Allowance' | 'HorseRating'
  | 'LowestRating' | 'HighestRating' | 'Draw' | 'IsReplaced' | 'HorseWeight' | 'FinishPlace' | 'RunCommentsMsg'
  | 'RaceIncidentMsg' | 'RaceHorseFastestLastSection' | 'HorsePrefType' | 'HorsePrefColor'; // prettier-ignore

/** A row of the statement: what the record takes as it is, and what its texts are made of. */
interface PastRun
  extends
    Pick<HorseFormRecord, FromStatement>,
    Required<show.RunOrders>,
    Required<show.LeaderTimes>,
    Required<show.OwnTimes> {
  /** When the first race of that day started. */
  FirstRace: string;
  Season: number;
  Class: number;
  RaceClass: number;
  Track: number;
  Scratched: number;
  /**
   * Codes joined by slashes, as in `B/TT/H-/SR`.
   */
  HorseGear: string | null;
  LoseLength: number | null;
  PaceColour: number | null;
  /**
   * In tenths, like the two other odds below: 48 is 4.8.
   */
  WinningOdds: number | null;
  WinningOddsColour: number | null;
  Last5MinWinningOdds: number | null;
  PrevNightWinningOdds: number | null;
  ShortComment: string | null;
  /**
   * How many notes the user has on this run; only whether there are any is shown.
   */
  Notes: number;
}

function describeRace(db: Db, run: PastRun) {
  const { RaceDateTime, RaceCourse: course, Track, TrackCondition: going } = run;
  const raceCourseDisplayed = Util.getRaceCourseDisplayed(course, Track, run.RaceDistance);
  const finishTime = String(show.getFinishTime(run) ?? '');
  // Races differ in their number of sections, and those not run are null. With times for sections
  // 1 to 3, the third is the last one.
  const lastSection = SECTIONS.findLast((section) => run[`SectionTime${section}`] != null);
  // A void race gets no replay link. The day and month are the first five characters of the full
  // date, 04/02 of 04/02/26.
  return {
    raceDateTimeDisplayed: Util.convertDate2DDMMYY(RaceDateTime),
    raceDateTimeDDMMDisplayed: Util.convertDate2DDMMYY(RaceDateTime).slice(0, 5),
    isNightRace: show.isNightRace(run.FirstRace),
    classDisplayed: show.getClassDisplayed(db, run),
    DisplayRaceDistance: raceCourseDisplayed.raceDistanceDisplayedFull,
    raceCourseDisplayed,
    trackDisplayed: trackOf(course, Track),
    trackConditionDisplayed: TrackConditionWithoutTrack[going] ?? 'NotAvailable',
    TrackConditionEN: GOINGS[going] ?? '',
    SeasonDisplay: Util.getRaceSeasonKey(run.Season),
    VideoUrl: run.Censored ? '' : Util.getReplayUrl('full', RaceDateTime, run.RaceNum),
    finishTime,
    cumulativeTimeFullDisplayed: finishTime,
    lastSectionTimeDisplayed: lastSection ? Util.convertTime(run[`SectionTime${lastSection}`]) : '',
  };
}

function describeRunner(run: PastRun) {
  const { PrevNightWinningOdds, Last5MinWinningOdds, WinningOdds } = run;
  // A rating below 0 means that none is known, as the statement puts -1 in place of null. The
  // progressive odds run in order of time, from the night before to the final ones.
  return {
    DisplayHorseRating: run.HorseRating < 0 ? '--' : String(run.HorseRating),
    formattedHorseWeight: run.HorseWeight ? String(run.HorseWeight) : '',
    alHorseGear: run.HorseGear?.split('/') ?? [],
    progressiveOdds: [PrevNightWinningOdds, Last5MinWinningOdds, WinningOdds].map(oddsOf),
    formattedWinningOdds: oddsOf(WinningOdds),
    computedWinningOddsColour: Util.getWinningOddsColour(
      run.WinningOddsColour,
      Last5MinWinningOdds,
      WinningOdds,
      run.Censored,
      run.Scratched,
    ),
    HasUserNotes: run.Notes > 0,
  };
}

function describeResult(db: Db, run: PastRun) {
  const selfFinishTime = String(show.getSelfFinishTime(run));
  const selfSectionNum = show.getSelfSectionNum(run);
  const exceptLast = show.getLast3RunningPositionExceptLast(run);
  // Some values are given under two names, so a change to one has to reach both. The number of the
  // horse's own sections cuts the list of times, which leaves out sections that weren't run. Short
  // comments are split at Western and Chinese commas, without the spaces around them.
  return {
    scratchedReason: Util.getScratchedReason(run.FinishPlace),
    last3RunningPosition: show.getLast3RunningPosition(run),
    last3RunningPositionExceptLast: exceptLast,
    runningPositionExceptLast: exceptLast,
    lastRunningPosition: show.getLastRunningPosition(run),
    loseLengthDisplayed: show.getLoseLength(db, run.LoseLength),
    selfFinishTime,
    selfCumulativeTimeFullDisplayed: selfFinishTime,
    selfSectionNum,
    selfSectionTimeList: SECTIONS.slice(0, selfSectionNum).map((section) =>
      Util.convertTime(run[`SelfSectionTime${section}`]),
    ),
    selfPaceColorDisplayed: show.getPaceColor(run.PaceColour ?? 0),
    shortCommentList: run.ShortComment?.split(/\s*[,，、]\s*/) ?? [],
  };
}

function describeFirstThree(horseId: number, placed: readonly Placed[]) {
  // The horse itself appears as a triangle in place of its name. That sign is already markup and
  // must not be escaped, whereas names are. Places 1, 1 and 3 give true, true and false for the
  // dead heats.
  return {
    displayTopThreeHorses: placed.map(({ HorseID, HorseName }) =>
      HorseID === horseId ? Constants.CHAR_TRIANGLE : escapeMarkup(HorseName ?? ''),
    ),
    displayDeadHeat: placed.map((one) =>
      placed.some((other) => other !== one && other.FinishPlace === one.FinishPlace),
    ),
  };
}

/**
 * `as const` keeps the numbers as literal types, so that a key such as `SectionTime${section}` is
 * checked against the row. The column lists of the statement are built from it too.
 */
const SECTIONS = [1, 2, 3, 4, 5, 6] as const;

/** By their numbers, as the English papers print them. */
const GOINGS = ['F', 'GF', 'G', 'GY', 'Y', 'YS', 'S', 'H', 'Dirt-WF', 'Dirt-FT', 'Dirt-GD', 'Dirt-SL', 'Dirt-WS', 'Dirt-RA', 'Dirt-NW']; // prettier-ignore

function trackOf(course: number, track: number): string {
  // The order matters: this course goes by its own name whatever the track, and all-weather has
  // one name for every other course. What remains is turf, where the number of the course also
  // picks the name of the track, so 1 gives HappyValleyTurfTrack.
  if (course === RaceCourse.RaceCourse_CongHua) return RaceCourse[course]!;
  if (track === RaceTrack.RaceTrack_AllWeather) return RaceTrackType[RaceTrackType.AllWeatherTrack]!;
  return RaceTrackType[course]!;
}

/**
 * Odds of 0 count as unknown, just like null.
 */
const oddsOf = (odds: number | null) => (odds ? Util.convertOddsTruncate(odds) : '--');

function changeSince(rating: number, last = -1): string {
  // -1 stands for an unknown rating on either side. Without this check a rating of 60 after an
  // unknown one would read as a rise of 61. An unchanged rating gives an empty text, and 60 after
  // 62 gives -2.
  if (rating < 0 || last < 0 || rating === last) return '';
  return Util.numberSign(rating - last)!;
}

const daysBetween = (later: string, earlier: string) =>
  Util.getDaysBetween(Util.createDateFromString(later), Util.createDateFromString(earlier));

/**
 * `numbered('SelfCumulativeTime', 3)` yields the columns 3 to 6, as the horse's own cumulative
 * times are read from the third section on.
 */
const numbered = (name: string, from = 1) =>
  SECTIONS.filter((section) => section >= from).map((section) => `${name}${section}`);

/** Earlier versions of the app may have left more than one. */
const markOf = (column: 'Type' | 'Color') => `
  (SELECT ${column} FROM HorsePreferences Mark WHERE Mark.RaceID = Race.ID AND Mark.HorseID = Past.HorseID
    ORDER BY CreateDate DESC LIMIT 1)`;

/** A race without a result yet is none of the past, nor was a reserve that stayed at home ever in it. */
const pastRuns = (which: string) => `
  SELECT Race.ID AS RaceID, Past.ID AS RaceHorseID, Past.HorseID, ${textOf('Horse.HorseNameMsgID')} AS HorseName,
    Horse.Code AS HorseCode, RaceDateTime, RaceNum, SeasonRaceNum, Censored, Season, Class, RaceClass, Track,
    RaceDistance, RaceCourse, TrackCondition, FinishPhoto,
    (SELECT First.RaceDateTime FROM Race First WHERE First.RaceDateTime >= DATE(Race.RaceDateTime)
      ORDER BY First.RaceDateTime LIMIT 1) AS FirstRace,
    (SELECT COUNT(*) FROM RaceHorse Other WHERE Other.RaceID = Race.ID AND Other.HorseNum > 0
      AND Other.Scratched = 0) AS TotalHorses,
    Past.JockeyID, ${jockeyNameOf('Past.JockeyID')} AS JockeyName,
    ${trainerNameOf('Past.TrainerID')} AS TrainerName,
    Weight, Allowance, coalesce(Past.HorseRating, -1) AS HorseRating,
    coalesce(Horse.LowestRating, -1) AS LowestRating, coalesce(Horse.HighestRating, -1) AS HighestRating,
    Draw, IsReplaced, HorseWeight, HorseGear, FinishPlace, Scratched, LoseLength, Past.PaceColour, RaceHorseFastestLastSection,
    WinningOdds, WinningOddsColour, Last5MinWinningOdds, PrevNightWinningOdds,
    ${textOf('ShortCommentMsgID')} AS ShortComment, coalesce(${textOf('RunCommentsMsgID')}, '--') AS RunCommentsMsg,
    coalesce(${textOf('RaceIncidentMsgID')}, '--') AS RaceIncidentMsg,
    ${[...numbered('RunOrder'), ...numbered('SelfSectionTime'), ...numbered('SelfCumulativeTime', 3)].join(', ')},
    ${[...numbered('SectionTime'), ...numbered('CumulativeTime')].join(', ')},
    (SELECT COUNT(*) FROM NewUserNotes WHERE KeyType = ${RACING_NOTES_KEY_TYPE.RaceHorse} AND Key = Past.ID) AS Notes,
    ${markOf('Type')} AS HorsePrefType, ${markOf('Color')} AS HorsePrefColor
  FROM RaceHorse Past CROSS JOIN Race ON Race.ID = Past.RaceID JOIN Horse ON Horse.ID = Past.HorseID
  WHERE ${which} AND HorseNum > 0 AND (Censored > 0 OR (RaceDateTime < ?2 AND FinishPlace IS NOT NULL))
  ORDER BY RaceDateTime DESC`;

/** Any number of horses may share a place. */
interface Placed {
  RaceID: number;
  HorseID: number;
  HorseName: string | null;
  FinishPlace: number;
}

/**
 * The condition on `Past` only finds the races; the outer part then takes every placed horse in
 * them, not just the one asked about. Horses that share a place are listed by their number.
 */
const firstThree = (which: string) => `
  SELECT One.RaceID, One.HorseID, ${horseNameOf('One.HorseID')} AS HorseName, One.FinishPlace
  FROM RaceHorse One WHERE One.RaceID IN (SELECT RaceID FROM RaceHorse Past WHERE ${which}) AND ${Util.inSql.isPlaced('One.FinishPlace')} ORDER BY One.FinishPlace, One.HorseNum`;

interface TrialDay {
  HorseID: number;
  TrialDate: string;
}

/**
 * `horses` is the right side of the condition with its operator, either `= ?1` or `IN (...)`.
 * Trials that the horse was withdrawn from don't count. The search in `describeRuns` depends on
 * the descending order.
 */
const trialDays = (horses: string) => `
  SELECT HorseID, TrialDate FROM BarrierTrialHorse JOIN BarrierTrial ON BarrierTrial.ID = BarrierTrialID
  WHERE HorseID ${horses} AND Scratched = 0 ORDER BY TrialDate DESC`;

const CHOSEN = 'SELECT value FROM json_each(?1)';

/**
 * For each chosen run, the latest start of the same horse in an earlier race. `HAS_LEFT_GATES`
 * must accept the same runs as `Util.hasLeftGates`, or a single run would be compared with another
 * one than in the full list. A horse's first run yields null here, which matches no ID and does no
 * harm in the `IN` list. In SQLite, `CROSS JOIN` also fixes the order of the tables, so the few
 * chosen IDs are read first.
 */
const RUNS_BEFORE_CHOSEN = `
  SELECT (SELECT Before.ID FROM RaceHorse Before CROSS JOIN Race Earlier ON Earlier.ID = Before.RaceID
    WHERE Before.HorseID = One.HorseID AND Earlier.RaceDateTime < Day.RaceDateTime
      AND ${HAS_LEFT_GATES}
    ORDER BY Earlier.RaceDateTime DESC LIMIT 1)
  FROM json_each(?1) CROSS JOIN RaceHorse One ON One.ID = value JOIN Race Day ON Day.ID = One.RaceID`;

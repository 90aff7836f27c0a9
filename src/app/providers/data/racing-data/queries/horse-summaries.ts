import { type RaceCourseDisplayed } from '#app/model/race-course-displayed';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { textOf } from '#app/util/constants/sql/names';
import { TrackCondition, TrackConditionWithoutTrack } from '#app/util/enums/going';
import { raceNowDate } from '#app/util/helpers/clock';
import { isPlaced } from '#app/util/helpers/placing';
import { Util } from '#app/util/util';
import { bind, type Db, getRow, getRows, getValue } from '#app/providers/data/connection/query';
import { type Cooperation, getRecentJockeyTrainerCooperationSummary } from './jockeys-trainers';
import { isKnown, type ResultsSql } from './known-results';
import { BEHIND, STARTED } from './statistics-row';

/** A horse's record in short: what each section of its page says in one line, and its runs by class, season and going. */
export const horseSummaries = (db: Db) =>
  bind(db, {
    getHorseName,
    getInfoForRecentResultTab,
    getNumberOfTrials,
    getInfoForTrackWorkTab,
    getInfoForInjuryTab,
    getInfoForPedigreeTab,
    getInfoForJockeyTrainerTab,
    getInfoForOverseasTab,
    getPlacesAbroad,
    getHorseClassCount,
    getHorseSeasonResult,
    getHorseTrackConditionResult,
    getHorseRecentRaceDate,
    getNotesHorseInfo,
    getNotesBarrier,
  });

export function getHorseName(sql: Sql, horseId: number): Promise<string | null> {
  return getValue(sql, 'Name', `SELECT ${textOf('HorseNameMsgID')} AS Name FROM Horse WHERE ID = ?`, [
    horseId,
  ]);
}

/** The last six places, newest first. Runs that ended without a place are left out. */
export async function getInfoForRecentResultTab(sql: ResultsSql, horseId: number): Promise<number[]> {
  const statement = `
    SELECT FinishPlace FROM RaceHorse CROSS JOIN Race ON Race.ID = RaceID
    WHERE HorseID = ? AND ${Util.inSql.hasPlace('FinishPlace')} AND ${isKnown(sql)}
    ORDER BY RaceID DESC LIMIT 6`;
  const rows = await getRows<{ FinishPlace: number }>(sql, statement, [horseId]);
  return rows.map((row) => row.FinishPlace);
}

/** Those that it was withdrawn from do not count. */
export async function getNumberOfTrials(sql: Sql, horseId: number): Promise<number> {
  const statement = 'SELECT COUNT(*) AS Trials FROM BarrierTrialHorse WHERE HorseID = ? AND Scratched = 0';
  return (await getValue<number>(sql, 'Trials', statement, [horseId]))!;
}

/** How it trained for the race; -1 when nobody has rated that. */
export async function getInfoForTrackWorkTab(sql: Sql, horseId: number, raceId: number): Promise<number> {
  const statement = 'SELECT TrackworkRating FROM RaceHorse WHERE HorseID = ? AND RaceID = ?';
  return (await getValue<number>(sql, 'TrackworkRating', statement, [horseId, raceId])) ?? -1;
}

/** Days since the last injury; -1 without one. */
export async function getInfoForInjuryTab(sql: Sql, horseId: number): Promise<number> {
  const statement = 'SELECT MAX(InjuryDate) AS InjuryDate FROM HorseInjury WHERE HorseID = ?';
  const date = await getValue<string>(sql, 'InjuryDate', statement, [horseId]);
  return date === null ? -1 : Util.getDaysBetween(raceNowDate(), Util.createDateFromString(date));
}

/** Over how many metres its family runs best, "1200 - 1600"; empty when that is not known. */
export const PEDIGREE_DISTANCE = "coalesce(PedigreeMinDistance || ' - ' || PedigreeMaxDistance, '')";

export async function getInfoForPedigreeTab(sql: Sql, horseId: number): Promise<string> {
  const statement = `SELECT ${PEDIGREE_DISTANCE} AS Distance FROM Horse WHERE ID = ?`;
  return (await getValue<string>(sql, 'Distance', statement, [horseId])) ?? '';
}

/** How a jockey has done this season with the horses of a trainer. */
export interface JockeyTrainerRecord {
  firstPosCount: number;
  secondPosCount: number;
  thirdPosCount: number;
  loseCount: number;
}

/** As the server has counted it; while a day is hidden, the races that are left are counted here. */
export async function getInfoForJockeyTrainerTab(
  sql: ResultsSql,
  jockeyId: number,
  trainerId: number,
): Promise<JockeyTrainerRecord> {
  if (sql.hiddenDay) {
    const seasons = await getRecentJockeyTrainerCooperationSummary(sql, jockeyId, trainerId);
    const season = seasons.find(({ Season }) => Season === Util.getSeasonByDate(raceNowDate()));
    return season ? recordOf(season) : NEVER;
  }
  const placed = ['First', 'Second', 'Third'].map((place) => `${place}PosCurrentSeasonCount`);
  const statement = `SELECT ${placed[0]} AS firstPosCount, ${placed[1]} AS secondPosCount, ${placed[2]} AS thirdPosCount,
      RaceCurrentSeasonCount - ${placed.join(' - ')} AS loseCount
    FROM JockeyTrainerResult WHERE JockeyID = ? AND TrainerID = ?`;
  return (await getRow<JockeyTrainerRecord>(sql, statement, [jockeyId, trainerId])) ?? NEVER;
}

const NEVER: JockeyTrainerRecord = { firstPosCount: 0, secondPosCount: 0, thirdPosCount: 0, loseCount: 0 };

const recordOf = ({ FirstPosCount, SecondPosCount, ThirdPosCount, RaceCount }: Cooperation) => ({
  firstPosCount: FirstPosCount,
  secondPosCount: SecondPosCount,
  thirdPosCount: ThirdPosCount,
  loseCount: RaceCount - FirstPosCount - SecondPosCount - ThirdPosCount,
});

/** How often it ran abroad. */
export async function getInfoForOverseasTab(sql: Sql, horseId: number): Promise<number> {
  const statement = 'SELECT COUNT(*) AS Races FROM HorseOverseasDetail WHERE HorseID = ?';
  return (await getValue<number>(sql, 'Races', statement, [horseId]))!;
}

/** Firsts, seconds and thirds abroad, and the runs behind them. Where fields are larger, 16 is a place. */
export async function getPlacesAbroad(sql: Sql, horseId: number): Promise<number[]> {
  const statement = 'SELECT FinishPlace FROM HorseOverseasDetail WHERE HorseID = ?';
  const runs = await getRows<{ FinishPlace: number | null }>(sql, statement, [horseId]);
  const placed = [1, 2, 3].map((place) => runs.filter(({ FinishPlace }) => FinishPlace === place).length);
  return [...placed, runs.filter(({ FinishPlace }) => !isPlaced(FinishPlace)).length];
}

/** Starts, the first three places, and the runs behind them. */
export interface Results {
  TotalMatches: number;
  Champion: number;
  FirstRunnerUp: number;
  SecondRunnerUp: number;
  Lose: number;
}

export interface ClassResult extends Results {
  /** A code, and the class from 1 to 5. */
  Class: number;
  RaceClass: number;
}

/** The highest class first. */
export function getHorseClassCount(sql: ResultsSql, horseId: number): Promise<ClassResult[]> {
  return resultsBy<ClassResult>(sql, 'RaceClass, Class', horseId);
}

export interface SeasonResult extends Results {
  /** 0 is 2015/16. */
  Season: number;
  /** Key of its label. */
  DisplayYear: string;
}

/** The latest season first. */
export async function getHorseSeasonResult(sql: ResultsSql, horseId: number): Promise<SeasonResult[]> {
  const rows = await resultsBy<SeasonResult>(sql, 'Season', horseId);
  for (const row of rows) row.DisplayYear = Util.getRaceSeasonKey(row.Season);
  return rows.reverse();
}

export interface GoingResult extends Results {
  TrackCondition: TrackCondition;
  /** Keys of the surface and of its state. */
  DisplayTrack: string;
  DisplayTrackCondition: string;
}

export async function getHorseTrackConditionResult(sql: ResultsSql, horseId: number): Promise<GoingResult[]> {
  const rows = await resultsBy<GoingResult>(sql, 'TrackCondition', horseId);
  for (const row of rows) {
    row.DisplayTrack = surfaceOf(row.TrackCondition);
    row.DisplayTrackCondition = TrackConditionWithoutTrack[row.TrackCondition]!;
  }
  return rows;
}

/** The race in which a horse runs next or ran last. */
export interface RecentRace {
  HorseID: number;
  RaceID: number;
  RecentRaceDate: string;
  /** 1 when it was withdrawn from that race. */
  Scratched: number;
}

export function getHorseRecentRaceDate(sql: Sql, horseId: number): Promise<RecentRace | null> {
  const statement = `SELECT HorseID, RaceID, RaceDateTime AS RecentRaceDate, Scratched
    FROM RaceHorse JOIN Race ON Race.ID = RaceID WHERE HorseID = ? ORDER BY RaceDateTime DESC LIMIT 1`;
  return getRow(sql, statement, [horseId]);
}

/** A horse with its next race, or its last. Without one, what is about the race is null. */
export interface NotesHorseInfo {
  HorseName: string;
  HorseCode: string;
  RaceDateTime: string | null;
  RaceCourse: number;
  Track: number;
  RaceDistance: number;
}

/** What heads a note. */
export async function getNotesHorseInfo(
  sql: Sql,
  horseId: number,
): Promise<(NotesHorseInfo & { raceCourseDisplayed: RaceCourseDisplayed }) | null> {
  const row = await getNotesBarrier(sql, horseId);
  if (!row) return null;
  const { RaceCourse, Track, RaceDistance } = row;
  return { ...row, raceCourseDisplayed: Util.getRaceCourseDisplayed(RaceCourse, Track, RaceDistance) };
}

export function getNotesBarrier(sql: Sql, horseId: number): Promise<NotesHorseInfo | null> {
  const statement = `
    SELECT ${textOf('HorseNameMsgID')} AS HorseName, Horse.Code AS HorseCode, RaceDateTime, RaceCourse, Track, RaceDistance
    FROM Horse LEFT JOIN RaceHorse ON HorseID = Horse.ID LEFT JOIN Race ON Race.ID = RaceID
    WHERE Horse.ID = ? ORDER BY RaceDateTime DESC LIMIT 1`;
  return getRow(sql, statement, [horseId]);
}

function surfaceOf(going: TrackCondition): string {
  if (going === TrackCondition.TrackCondition_Not_Available) return 'NotAvailable';
  return going <= TrackCondition.TrackCondition_T_Heavy ? 'turfFull' : 'allWeatherFull';
}

/** Of races whose going is known, and so on. */
function resultsBy<T extends Results>(sql: ResultsSql, columns: string, horseId: number): Promise<T[]> {
  const statement = `
    SELECT ${columns}, COUNT(*) AS TotalMatches, SUM(FinishPlace = 1) AS Champion, SUM(FinishPlace = 2) AS FirstRunnerUp,
      SUM(FinishPlace = 3) AS SecondRunnerUp, SUM(${BEHIND}) AS Lose
    FROM RaceHorse Past CROSS JOIN Race ON Race.ID = Past.RaceID
    WHERE HorseID = ? AND ${STARTED} AND ${isKnown(sql)} AND ${columns.split(',')[0]} IS NOT NULL
    GROUP BY ${columns} ORDER BY ${columns}`;
  return getRows(sql, statement, [horseId]);
}

import { type RaceCardHorse } from '#app/model/race-card-horse';
import { type RaceCourseDisplayed } from '#app/model/race-course-displayed';
import { type Sql, type SqlResultSet } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { textOf } from '#app/util/constants/sql/names';
import { cardHorses } from '#app/util/constants/sql/race-cards';
import { HorseFinesseGrade } from '#app/util/enums/finesse';
import { HORSE_FAV_TYPE } from '#app/util/enums/preferences';
import { Util } from '#app/util/util';
import { bind, type Db, getRow, getRows, rowsOf } from '#app/providers/data/connection/query';
import {
  getEntryHorsePreferences,
  getHorsePreferences,
  handleMissedHorsePreferences,
  type HorsePreference,
} from '#app/providers/data/user-data/queries/horse-preferences';
import { getJockeyWeightDifferent, updateHasDeadHeats } from './form-records';
import { getBestJockeyTrainer } from './jockeys-trainers';
import { getLastRuns, type LastRuns } from './last-runs';
import { byHorse, courseOf, type Race } from './races';

/** The cards of races and entries, with all that their rows show. */
export const raceCards = (db: Db) =>
  bind(db, { getRaceCard, getScratchedRaceCard, getEntryCard, setEntryCard });

interface CardRace extends Race {
  /** "YYYY-MM-DD" and "HH:mm". */
  RaceDate: string;
  RaceTime: string;
  /** The same as `RaceTrack`. */
  Track: number;
  /** 1 to 5, beside the code `Class`. */
  RaceClass: number;
  RaceTitle: string | null;
  raceCourseDisplayed: RaceCourseDisplayed;
}

export interface RaceCard extends CardRace, Readings {
  KeyRace: number;
  TrackCondition: number | null;
  Censored: number;
  HasSpeedArticle: boolean;
  /** 1 or 0, like the next. */
  IsRaceEnded: number;
  IsRaceEndedWithoutDevidend: number;
  /** The runners by number, then the reserves. The odds engine adds `Win` and `Place`. */
  HorseList: RaceCardHorse[];
}

/** Without an entry there is only an empty list. */
export interface EntryCard extends Partial<CardRace> {
  HorseList: RaceCardHorse[];
}

/** How firm the ground is. */
export interface Readings {
  CleggHammerReading: string | null;
  PenetrometerReading: string | null;
  CleggHammerReadingDisplayed: string;
  PenetrometerReadingDisplayed: string;
}

const ENDED = 'EXISTS (SELECT 1 FROM RaceHorse WHERE RaceHorse.RaceID = Race.ID AND FinishPlace = 1)';

const RACE = () => `
  SELECT Race.ID AS RaceID, RaceNum, RaceDateTime, DATE(RaceDateTime) AS RaceDate,
    strftime('%H:%M', RaceDateTime) AS RaceTime, Class, RaceClass, Track, Track AS RaceTrack, RaceDistance,
    RaceCourse, KeyRace, ${textOf('Race.RaceNameMsgID')} AS RaceTitle, TrackCondition, CleggHammerReading,
    PenetrometerReading, Censored,
    EXISTS (SELECT 1 FROM SpeedArticle WHERE SpeedArticle.RaceID = Race.ID) AS HasSpeedArticle,
    ${ENDED} AS IsRaceEnded,
    ${ENDED} AND NOT EXISTS (SELECT 1 FROM Dividend WHERE Dividend.RaceID = Race.ID AND Pool = 1)
      AS IsRaceEndedWithoutDevidend
  FROM Race WHERE Race.ID = ?`;

/** How many tipsters picked a runner, and how many there are. */
interface Picks {
  HorseNum: number;
  Picks: number;
  Tipsters: number;
}

const PICKS = `
  SELECT HorseNum, COUNT(DISTINCT Tipster) AS Picks,
    (SELECT COUNT(DISTINCT Tipster) FROM RacePredictionArticleText WHERE RaceID = RaceHorse.RaceID) AS Tipsters
  FROM RaceHorse JOIN RacePredictionArticleText Article
    ON Article.RaceID = RaceHorse.RaceID AND HorseNum IN (Horse1, Horse2, Horse3, Horse4)
  WHERE RaceHorse.RaceID = ? GROUP BY HorseNum`;

/** In a fixed number of queries, however many horses run. */
export async function getRaceCard(db: Db, raceId: number): Promise<RaceCard | null> {
  const [race, horses, runs, preferences, leaders, picks] = await Promise.all([
    getRow<RaceCard>(db, RACE(), [raceId]),
    getRows<RaceCardHorse>(db, cardHorses('RaceHorse', 'Runner.RaceID = ?'), [raceId]),
    getLastRuns(db, 'race', raceId),
    getHorsePreferences(db, raceId),
    getBestJockeyTrainer(db, raceId),
    getRows<Picks>(db, PICKS, [raceId]),
  ]);
  if (!race) return null;
  const leadersOf = byHorse(leaders);
  const picksOf = new Map(picks.map((row) => [row.HorseNum, row]));
  for (const horse of horses) {
    Object.assign(horse, leadersOf.get(horse.HorseID));
    horse.TipsGrade = tipsGrade(picksOf.get(horse.HorseNum));
    Util.setBestJockeyAndTrainer(horse);
  }
  return finishRace(race, finish(horses, race, runs, preferences));
}

/** The horses that left the race and gave their number to another, as a card of their own; null when there are none. */
export async function getScratchedRaceCard(db: Db, raceId: number): Promise<RaceCard | null> {
  const statement = cardHorses('RaceHorseReplaced', 'Runner.RaceID = ?');
  const horses = await getRows<RaceCardHorse>(db, statement, [raceId]);
  if (!horses.length) return null;
  const [race, runs] = await Promise.all([
    getRow<RaceCard>(db, RACE(), [raceId]),
    getLastRuns(db, 'scratched', raceId),
  ]);
  for (const horse of horses) horse.Scratched = 1;
  return race && finishRace(race, finish(horses, race, runs, []));
}

export async function getEntryCard(db: Db, raceDate: string, raceNum: number): Promise<EntryCard> {
  const day = [Util.getDateStartTime(raceDate), Util.getDateEndTime(raceDate)];
  return setEntryCard(db, await db.executeSql(Constants.SQL_ENTRY_CARD(), [...day, raceNum]));
}

/** The card of the race whose horses the rows are. Without rows it has no horses and no race. */
export async function setEntryCard(db: Db, result: SqlResultSet): Promise<EntryCard> {
  const horses = rowsOf<RaceCardHorse>(result);
  if (!horses.length) return { HorseList: [] };
  const entryId = horses[0]!.RaceID;
  const statement = `SELECT ID AS RaceID, RaceNum, RaceDateTime, DATE(RaceDateTime) AS RaceDate,
      strftime('%H:%M', RaceDateTime) AS RaceTime, Class, RaceClass, Track, Track AS RaceTrack, RaceDistance,
      RaceCourse, ${textOf('Entry.RaceNameMsgID')} AS RaceTitle
    FROM Entry WHERE ID = ?`;
  const [race, runs, preferences] = await Promise.all([
    getRow<CardRace>(db, statement, [entryId]),
    getLastRuns(db, 'entry', entryId),
    entryPreferences(db, horses, entryId),
  ]);
  const HorseList = finish(horses, race!, runs, preferences);
  return { ...race!, raceCourseDisplayed: courseOf(race!), HorseList };
}

/** Puts the readings on a race as texts. */
export function showReadings(race: Readings): void {
  race.CleggHammerReadingDisplayed = race.CleggHammerReading ?? '--';
  race.PenetrometerReadingDisplayed = race.PenetrometerReading ?? '--';
}

function finishRace(race: RaceCard, horses: RaceCardHorse[]): RaceCard {
  race.HasSpeedArticle = !!race.HasSpeedArticle;
  race.raceCourseDisplayed = courseOf(race);
  showReadings(race);
  race.HorseList = horses;
  return race;
}

/** Puts on each horse what compares it with its last race, the user's mark, and the last run itself. */
function finish(
  horses: RaceCardHorse[],
  { RaceDate }: CardRace,
  runs: LastRuns,
  preferences: readonly HorsePreference[],
): RaceCardHorse[] {
  const preferenceOf = byHorse(preferences);
  for (const horse of horses) {
    const last = runs.raceOf(horse.HorseID);
    const preference = preferenceOf.get(horse.HorseID);
    const change = ratingChange(horse.HorseRating, last?.HorseRating);
    Util.setDisplayHorseNum(horse);
    horse.HorseGearList = horse.HorseGear?.split('/') ?? [];
    horse.DisplayHorseRating = (horse.HorseRating ?? -1) < 0 ? '--' : String(horse.HorseRating);
    horse.RatingChange = change > 0 ? `+${change}` : String(change);
    horse.RatingTrend = Math.sign(change);
    horse.WeightDifferent = getJockeyWeightDifferent(horse.Weight, last?.Weight);
    // 0 is a weight that has not been declared yet.
    horse.HorseWeightDifferent = getJockeyWeightDifferent(horse.HorseWeight || null, last?.HorseWeight);
    horse.IsChangeTrainer = last && last.TrainerID !== horse.TrainerID ? 1 : 0;
    horse.FavType = horse.Type = preference?.Type ?? HORSE_FAV_TYPE.NORMAL;
    horse.Color = preference?.Color ?? -1;
    horse.favColor = horse.Type === HORSE_FAV_TYPE.FAV ? horse.Color : -1;
    horse.UserFavOrder = preference?.Seq ?? null;
    horse.RaceHistory = runs.historyOf(horse, RaceDate);
  }
  updateHasDeadHeats(horses);
  return horses;
}

async function entryPreferences(
  sql: Sql,
  horses: readonly RaceCardHorse[],
  RaceID: number,
): Promise<HorsePreference[]> {
  const { NORMAL: Type } = HORSE_FAV_TYPE;
  const defaults = horses.map(({ HorseID }, Seq) => ({ RaceID, HorseID, Type, Color: -1, Seq }));
  return handleMissedHorsePreferences<HorsePreference>(defaults, await getEntryHorsePreferences(sql, RaceID));
}

function ratingChange(rating: number | null, last: number | null | undefined): number {
  return rating == null || last == null || rating < 0 || last < 0 ? 0 : rating - last;
}

/** By how many of the race's tipsters picked the runner. */
function tipsGrade(row: Picks | undefined): HorseFinesseGrade {
  if (!row) return HorseFinesseGrade.null;
  const share = row.Picks / row.Tipsters;
  if (share >= 0.75) return HorseFinesseGrade.A;
  if (share >= 0.5) return HorseFinesseGrade.B;
  return share >= 0.25 ? HorseFinesseGrade.C : HorseFinesseGrade.D;
}

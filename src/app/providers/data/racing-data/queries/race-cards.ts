import { type RaceCardHorse } from '#app/model/race-card-horse';
import { type RaceCourseDisplayed } from '#app/model/race-course-displayed';
import { type SqlResultSet } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { textOf } from '#app/util/constants/sql/names';
import { ENDED, IS_OVER } from '#app/util/constants/sql/race-status';
import { Util } from '#app/util/util';
import { bind, type Db, getRow, rowsOf } from '#app/providers/data/connection/query';
import { finishEntered, getReplacedRunners, getRunners } from './card-horses';
import { courseOf, type Race } from './races';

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
  /** 1 once there is a winner, so never for a void race; `IsOver` counts that one, and so does `RaceEnd`. */
  IsRaceEnded: number;
  /** 1 from then on until there are dividends. */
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

const RACE = () => `
  SELECT Race.ID AS RaceID, RaceNum, RaceDateTime, DATE(RaceDateTime) AS RaceDate,
    strftime('%H:%M', RaceDateTime) AS RaceTime, Class, RaceClass, Track, Track AS RaceTrack, RaceDistance,
    RaceCourse, KeyRace, ${textOf('Race.RaceNameMsgID')} AS RaceTitle, TrackCondition, CleggHammerReading,
    PenetrometerReading, Censored, ${IS_OVER},
    EXISTS (SELECT 1 FROM SpeedArticle WHERE RaceID = Race.ID AND ImgUrl <> '-1') AS HasSpeedArticle,
    ${ENDED} AS IsRaceEnded,
    ${ENDED} AND NOT EXISTS (SELECT 1 FROM Dividend WHERE Dividend.RaceID = Race.ID AND Pool = 1)
      AS IsRaceEndedWithoutDevidend
  FROM Race WHERE Race.ID = ?`;

/** In a fixed number of queries, however many horses run. */
export async function getRaceCard(db: Db, raceId: number): Promise<RaceCard | null> {
  const [race, horses] = await Promise.all([getRace(db, raceId), getRunners(db, raceId)]);
  return race && finishRace(race, horses);
}

/** The horses that left the race and gave their number to another, as a card of their own; null when there are none. */
export async function getScratchedRaceCard(db: Db, raceId: number): Promise<RaceCard | null> {
  const horses = await getReplacedRunners(db, raceId);
  if (!horses.length) return null;
  const race = await getRace(db, raceId);
  return race && finishRace(race, horses);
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
  const [race, HorseList] = await Promise.all([
    getRow<CardRace>(db, statement, [entryId]),
    finishEntered(db, horses),
  ]);
  return { ...race!, raceCourseDisplayed: courseOf(race!), HorseList };
}

/** Puts the readings on a race as texts. */
export function showReadings(race: Readings): void {
  race.CleggHammerReadingDisplayed = race.CleggHammerReading ?? '--';
  race.PenetrometerReadingDisplayed = race.PenetrometerReading ?? '--';
}

const getRace = (db: Db, raceId: number) => getRow<RaceCard>(db, RACE(), [raceId]);

function finishRace(race: RaceCard, horses: RaceCardHorse[]): RaceCard {
  race.HasSpeedArticle = !!race.HasSpeedArticle;
  race.raceCourseDisplayed = courseOf(race);
  showReadings(race);
  race.HorseList = horses;
  return race;
}

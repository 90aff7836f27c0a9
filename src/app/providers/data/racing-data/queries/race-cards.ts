import { type Row, type Sql, type SqlResultSet } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { HorseFinesseGrade } from '#app/util/enums/finesse';
import { HORSE_FAV_TYPE } from '#app/util/enums/preferences';
import { Util } from '#app/util/util';
import { bind, type Db, getRow, getRows, rowsOf } from '#app/providers/data/connection/query';
import { getJockeyWeightDifferent, updateHasDeadHeats } from './form-records';
import {
  getEntryHorsePreferences,
  getHorsePreferences,
  handleMissedHorsePreferences,
} from '#app/providers/data/user-data/queries/horse-preferences';
import { getBestJockeyTrainer } from './jockeys-trainers';
import { getLastRuns, type LastRuns } from './last-runs';
import { byHorse, courseOf } from './races';

export const raceCards = (db: Db) =>
  bind(db, { getRaceCard, getScratchedRaceCard, getEntryCard, setEntryCard });

/**
 * A race with all that its rows show, in a fixed number of queries however many horses run. `HorseList` holds the
 * runners by number, then the reserves; the odds engine adds `Win` and `Place`.
 */
export async function getRaceCard(db: Db, raceId: number): Promise<Row | null> {
  const [race, horses, runs, preferences, leaders, picks] = await Promise.all([
    getRow(db, Constants.SQL_RACE_CARD(), [raceId]),
    getRows(db, Constants.SQL_RACE_CARD_HORSES(), [raceId]),
    getLastRuns(db, 'race', raceId),
    getHorsePreferences(db, raceId),
    getBestJockeyTrainer(db, raceId),
    getRows(db, Constants.SQL_PICKS_OF_RACE, [raceId]),
  ]);
  if (!race) return null;
  const leadersOf = byHorse(leaders);
  const picksOf = new Map(picks.map((row) => [row['HorseNum'], row]));
  for (const horse of horses) {
    Object.assign(horse, leadersOf.get(horse['HorseID']), {
      TipsGrade: tipsGrade(picksOf.get(horse['HorseNum'])),
    });
    Util.setBestJockeyAndTrainer(horse);
  }
  return { ...raceFields(race), HorseList: finish(horses, race, runs, preferences) };
}

/** The horses that left the race and gave their number to another, as a card of their own; null when there are none. */
export async function getScratchedRaceCard(db: Db, raceId: number): Promise<Row | null> {
  const horses = await getRows(db, Constants.SQL_SCRATCHED_RACE_CARD_HORSES(), [raceId]);
  if (!horses.length) return null;
  const [race, runs] = await Promise.all([
    getRow(db, Constants.SQL_RACE_CARD(), [raceId]),
    getLastRuns(db, 'scratched', raceId),
  ]);
  for (const horse of horses) horse['Scratched'] = 1;
  return race && { ...raceFields(race), HorseList: finish(horses, race, runs, []) };
}

export async function getEntryCard(db: Db, raceDate: string, raceNum: number): Promise<Row> {
  const day = [Util.getDateStartTime(raceDate), Util.getDateEndTime(raceDate)];
  return setEntryCard(db, await db.executeSql(Constants.SQL_ENTRY_CARD(), [...day, raceNum]));
}

/** The card of the race whose horses the rows are. Without rows it has no horses and no race. */
export async function setEntryCard(db: Db, result: SqlResultSet): Promise<Row> {
  const horses = rowsOf(result);
  if (!horses.length) return { HorseList: [] };
  const entryId: number = horses[0]!['RaceID'];
  const [race, runs, preferences] = await Promise.all([
    getRow(db, Constants.SQL_ENTRY_CARD_RACE(), [entryId]),
    getLastRuns(db, 'entry', entryId),
    entryPreferences(db, horses, entryId),
  ]);
  return {
    ...race,
    raceCourseDisplayed: courseOf(race!),
    HorseList: finish(horses, race!, runs, preferences),
  };
}

/** How firm the ground is, as texts. */
export function readingsOf(race: Row): Row {
  return {
    CleggHammerReadingDisplayed: race['CleggHammerReading'] ?? '--',
    PenetrometerReadingDisplayed: race['PenetrometerReading'] ?? '--',
  };
}

function raceFields(race: Row): Row {
  const { HasDividends, ...fields } = race;
  return {
    ...fields,
    HasSpeedArticle: !!race['HasSpeedArticle'],
    IsRaceEndedWithoutDevidend: race['IsRaceEnded'] && !HasDividends ? 1 : 0,
    ...readingsOf(race),
    raceCourseDisplayed: courseOf(race),
  };
}

/** Puts on each horse what compares it with its last race, the user's mark, and the last run itself. */
function finish(horses: Row[], race: Row, runs: LastRuns, preferences: readonly Row[]): Row[] {
  const preferenceOf = byHorse(preferences);
  for (const horse of horses) {
    const last = runs.raceOf(horse['HorseID']);
    const preference = preferenceOf.get(horse['HorseID']);
    const change = ratingChange(horse['HorseRating'], last?.['HorseRating']);
    Util.setDisplayHorseNum(horse);
    Object.assign(horse, {
      HorseGearList: horse['HorseGear']?.split('/') ?? [],
      DisplayHorseRating: (horse['HorseRating'] ?? -1) < 0 ? '--' : String(horse['HorseRating']),
      RatingChange: change > 0 ? `+${change}` : String(change),
      RatingTrend: Math.sign(change),
      WeightDifferent: getJockeyWeightDifferent(horse['Weight'], last?.['Weight']),
      // 0 is a weight that has not been declared yet.
      HorseWeightDifferent: getJockeyWeightDifferent(horse['HorseWeight'] || null, last?.['HorseWeight']),
      IsChangeTrainer: last && last['TrainerID'] !== horse['TrainerID'] ? 1 : 0,
      Type: preference?.['Type'] ?? HORSE_FAV_TYPE.NORMAL,
      Color: preference?.['Color'] ?? -1,
      UserFavOrder: preference?.['Seq'] ?? null,
      RaceHistory: runs.historyOf(horse, race['RaceDate']),
    });
    const isFavourite = horse['Type'] === HORSE_FAV_TYPE.FAV;
    Object.assign(horse, { FavType: horse['Type'], favColor: isFavourite ? horse['Color'] : -1 });
  }
  updateHasDeadHeats(horses);
  return horses;
}

async function entryPreferences(sql: Sql, horses: readonly Row[], entryId: number): Promise<Row[]> {
  const defaults = horses.map(({ HorseID }, Seq) => ({
    HorseID,
    Type: HORSE_FAV_TYPE.NORMAL,
    Color: -1,
    Seq,
  }));
  return handleMissedHorsePreferences(defaults, await getEntryHorsePreferences(sql, entryId));
}

function ratingChange(rating: number | null, last: number | null | undefined): number {
  return rating == null || last == null || rating < 0 || last < 0 ? 0 : rating - last;
}

/** By how many of the race's tipsters picked the runner. */
function tipsGrade(row: Row | undefined): HorseFinesseGrade {
  if (!row) return HorseFinesseGrade.null;
  const share = row['Picks'] / row['Tipsters'];
  if (share >= 0.75) return HorseFinesseGrade.A;
  if (share >= 0.5) return HorseFinesseGrade.B;
  return share >= 0.25 ? HorseFinesseGrade.C : HorseFinesseGrade.D;
}

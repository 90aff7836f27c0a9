import { type RaceCardHorse } from '#app/model/race-card-horse';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { cardHorses } from '#app/util/constants/sql/race-cards';
import { formerWithNumber } from '#app/util/constants/sql/races';
import { HorseFinesseGrade } from '#app/util/enums/pros-and-cons';
import { HORSE_FAV_TYPE } from '#app/util/enums/preferences';
import { Util } from '#app/util/util';
import { type Db, getRows } from '#app/providers/data/connection/query';
import {
  getEntryHorsePreferences,
  getHorsePreferences,
  handleMissedHorsePreferences,
  type HorsePreference,
} from '#app/providers/data/user-data/queries/horse-preferences';
import { getJockeyWeightDifferent, updateHasDeadHeats } from './form-records';
import { WEIGHED_TOTALS } from '#app/providers/data/user-data/queries/pros-and-cons-weights';
import { getBestJockeyTrainer } from './jockeys-trainers';
import { getLastRuns, type LastRuns } from './last-runs';
import { byHorse } from './races';

/*
 * The horses of a card with all that their rows show, or one of them, in a fixed number of queries, however many run.
 */

const OF_RACE = 'Runner.RaceID = ?1 AND (?2 IS NULL OR Runner.HorseID = ?2)';
const OF_ENTRY = 'Runner.EntryID = ?1 AND Runner.HorseID = ?2';

/** By number, then the reserves. */
export async function getRunners(db: Db, raceId: number): Promise<RaceCardHorse[]> {
  const [horses, picks, totals] = await Promise.all([
    readRunners(db, raceId),
    getRows<Picks>(db, PICKS, [raceId]),
    getRows<{ HorseID: number; Total: number }>(db, WEIGHED_TOTALS, [raceId]),
  ]);
  const picksOf = byHorse(picks);
  const totalOf = byHorse(totals);
  for (const horse of horses) {
    horse.TipsGrade = tipsGrade(picksOf.get(horse.HorseID));
    // Without an alert it stands between those that have more for them and those that have more against them.
    horse.FinesseTotalScore = totalOf.get(horse.HorseID)?.Total ?? 0;
  }
  return horses;
}

/** One of them, without what compares it with the others of its card. */
export async function getRunner(db: Db, raceId: number, horseId: number): Promise<RaceCardHorse | undefined> {
  return (await readRunners(db, raceId, horseId))[0];
}

async function readRunners(db: Db, raceId: number, horseId?: number): Promise<RaceCardHorse[]> {
  const [horses, runs, preferences, leaders] = await Promise.all([
    getRows<RaceCardHorse>(db, cardHorses('RaceHorse', OF_RACE), [raceId, horseId ?? null]),
    getLastRuns(db, 'race', raceId, horseId),
    getHorsePreferences(db, raceId),
    getBestJockeyTrainer(db, raceId),
  ]);
  const leadersOf = byHorse(leaders);
  for (const horse of horses) {
    Object.assign(horse, leadersOf.get(horse.HorseID));
    Util.setBestJockeyAndTrainer(horse);
  }
  return finish(horses, runs, preferences);
}

/** The horses that left the race and gave their number to another. */
export async function getReplacedRunners(db: Db, raceId: number, horseId?: number): Promise<RaceCardHorse[]> {
  const statement = cardHorses('RaceHorseReplaced', OF_RACE);
  const horses = await getRows<RaceCardHorse>(db, statement, [raceId, horseId ?? null]);
  if (!horses.length) return [];
  for (const horse of horses) horse.Scratched = 1;
  const [runs, preferences] = await Promise.all([
    getLastRuns(db, 'scratched', raceId, horseId),
    getEntryHorsePreferences(db, raceId),
  ]);
  return finish(horses, runs, preferences);
}

export async function getEnteredHorse(db: Db, entryId: number, horseId: number): Promise<RaceCardHorse[]> {
  const horses = await getRows<RaceCardHorse>(db, cardHorses('EntryHorse', OF_ENTRY), [entryId, horseId]);
  return finishEntered(db, horses, horseId);
}

/** Horses of one entry. */
export async function finishEntered(
  db: Db,
  horses: RaceCardHorse[],
  horseId?: number,
): Promise<RaceCardHorse[]> {
  if (!horses.length) return [];
  const entryId = horses[0]!.RaceID;
  const [runs, preferences] = await Promise.all([
    getLastRuns(db, 'entry', entryId, horseId),
    entryPreferences(db, horses, entryId),
  ]);
  return finish(horses, runs, preferences);
}

/** Puts on each horse what compares it with its last race, the user's mark, and the last run itself. */
function finish(
  horses: RaceCardHorse[],
  runs: LastRuns,
  preferences: readonly HorsePreference[],
): RaceCardHorse[] {
  const preferenceOf = byHorse(preferences);
  for (const horse of horses) {
    const last = runs.raceOf(horse.HorseID);
    const preference = preferenceOf.get(horse.HorseID);
    Util.setDisplayHorseNum(horse);
    showRating(horse, horse.HorseRating, last?.HorseRating);
    horse.HorseGearList = horse.HorseGear?.split('/') ?? [];
    horse.WeightDifferent = getJockeyWeightDifferent(horse.Weight, last?.Weight);
    // 0 is a weight that has not been declared yet.
    horse.HorseWeightDifferent = getJockeyWeightDifferent(horse.HorseWeight || null, last?.HorseWeight);
    horse.IsChangeTrainer = last && last.TrainerID !== horse.TrainerID ? 1 : 0;
    horse.Type = preference?.Type ?? HORSE_FAV_TYPE.NORMAL;
    horse.Color = preference?.Color ?? -1;
    showPreference(horse, preference);
    horse.UserFavOrder = preference?.Seq ?? null;
    horse.RaceHistory = runs.historyOf(horse);
  }
  updateHasDeadHeats(horses);
  return horses;
}

/** With its change since the last race. */
export function showRating(horse: RaceCardHorse, rating: number | null, last?: number | null): void {
  const change = ratingChange(rating, last);
  horse.HorseRating = rating;
  horse.DisplayHorseRating = (rating ?? -1) < 0 ? '--' : String(rating);
  horse.RatingChange = change > 0 ? `+${change}` : String(change);
  horse.RatingTrend = Math.sign(change);
}

/** As the views hold it: a colour on favourites alone. */
export function showPreference(
  horse: Pick<RaceCardHorse, 'FavType' | 'favColor'>,
  preference: Pick<HorsePreference, 'Type' | 'Color'> | undefined,
): void {
  horse.FavType = preference?.Type ?? HORSE_FAV_TYPE.NORMAL;
  horse.favColor = horse.FavType === HORSE_FAV_TYPE.FAV ? (preference?.Color ?? -1) : -1;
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

/** How many tipsters picked a runner, and how many there are. */
interface Picks {
  HorseID: number;
  Picks: number;
  Tipsters: number;
}

/** Picks are numbers. One that a reserve has taken over still stands for the horse that left. */
const PICKS = `
  SELECT HorseID, COUNT(DISTINCT Tipster) AS Picks,
    (SELECT COUNT(DISTINCT Tipster) FROM RacePredictionArticleText WHERE RaceID = RaceHorse.RaceID) AS Tipsters
  FROM RaceHorse JOIN RacePredictionArticleText Article
    ON Article.RaceID = RaceHorse.RaceID AND HorseNum IN (Horse1, Horse2, Horse3, Horse4)
  WHERE RaceHorse.RaceID = ? AND ${formerWithNumber('RaceHorse.RaceID', 'RaceHorse.HorseNum')} IS NULL
  GROUP BY HorseID`;

/** By how many of the race's tipsters picked the runner. */
function tipsGrade(row: Picks | undefined): HorseFinesseGrade {
  if (!row) return HorseFinesseGrade.null;
  const share = row.Picks / row.Tipsters;
  if (share >= 0.75) return HorseFinesseGrade.A;
  if (share >= 0.5) return HorseFinesseGrade.B;
  return share >= 0.25 ? HorseFinesseGrade.C : HorseFinesseGrade.D;
}

import { rowIdOf } from '#protocol/row-ids';
import { type Sql } from '#app/platform/sqlite/sqlite.types';
import { Constants } from '#app/util/constants';
import { HORSE_FAV_TYPE } from '#app/util/enums/preferences';
import { raceNow } from '#app/util/helpers/clock';
import { bind, type Db, getRows, getValue } from '#app/providers/data/connection/query';

/** What the user thinks of the horses of a race: favourites in a colour, hidden ones, and the others. */
export const horsePreferences = (db: Db) => ({
  ...bind(db, {
    getHorsePreferences,
    getEntryHorsePreferences,
    getClientHorseSetting,
    storeHorsePreferences,
    storeHorseOrder,
  }),
  handleMissedHorsePreferences,
  removeFromHorsePreferences,
  isExistInHorsePreferences,
  mergeHorsePref,
});

/** Which horse of which race or entry. */
export interface RunnerKey {
  RaceID: number;
  HorseID: number;
}

export interface HorsePreference extends RunnerKey {
  Type: HORSE_FAV_TYPE;
  /** A `FavColor` on favourites, else -1. */
  Color: number;
  /** Its place in the user's order. */
  Seq: number;
}

/** All horses of a race in the order of their numbers, reserves last. */
export function getRunnersToPrefer(sql: Sql, raceId: number): Promise<(RunnerKey & { HorseNum: number })[]> {
  const statement = `SELECT RaceID, HorseID, HorseNum FROM RaceHorse WHERE RaceID = ?
    ORDER BY HorseNum < 0, ABS(HorseNum)`;
  return getRows(sql, statement, [raceId]);
}

/**
 * One entry for every horse of the race, in the user's order. The odds engine passes further flags, which change
 * nothing: it gets the same list.
 */
export async function getHorsePreferences(
  sql: Sql,
  raceId: number,
  ..._flags: unknown[]
): Promise<(HorsePreference & { HorseNum: number })[]> {
  const statement = `SELECT HorsePreferences.*, RaceHorse.HorseNum FROM HorsePreferences
    LEFT JOIN RaceHorse ON RaceHorse.RaceID = HorsePreferences.RaceID AND RaceHorse.HorseID = HorsePreferences.HorseID
    WHERE HorsePreferences.RaceID = ?`;
  const [runners, stored] = await Promise.all([
    getRunnersToPrefer(sql, raceId),
    getRows<HorsePreference & { HorseNum: number }>(sql, statement, [raceId]),
  ]);
  const defaults = runners.map((runner, Seq) => ({
    ...runner,
    Type: HORSE_FAV_TYPE.NORMAL,
    Color: -1,
    Seq,
  }));
  return handleMissedHorsePreferences(defaults, stored);
}

/** Only the stored marks. */
export function getEntryHorsePreferences(sql: Sql, raceID: number): Promise<HorsePreference[]> {
  return getRows(sql, Constants.SQL_ENTRY_HORSE_PREFERENCES, [raceID]);
}

/**
 * Binds id, race, horse, type, colour and time. A horse keeps its place as long as it keeps its type; one that
 * changes it goes behind all others of the race, so that favourites stand in the order in which they were marked.
 */
const STORE = `
  REPLACE INTO HorsePreferences (ID, RaceID, HorseID, Type, Color, CreateDate, Seq)
  SELECT ?1, ?2, ?3, ?4, ?5, ?6, coalesce(
    (SELECT MIN(Seq) FROM HorsePreferences WHERE RaceID = ?2 AND HorseID = ?3 AND Type = ?4),
    (SELECT MAX(Seq) + 1 FROM HorsePreferences WHERE RaceID = ?2),
    0)`;
const REMOVE_OTHERS = 'DELETE FROM HorsePreferences WHERE RaceID = ? AND HorseID = ? AND ID <> ?';

/**
 * Gives all these horses the same type and colour, or none of them when it fails. A horse has one row, under an id
 * that is the same on all devices; rows of earlier versions under other ids make way for it.
 */
export async function storeHorsePreferences(
  db: Pick<Db, 'batch'>,
  horses: readonly RunnerKey[],
  type: HORSE_FAV_TYPE,
  color: number,
): Promise<void> {
  const now = raceNow();
  const statements = horses.flatMap(({ RaceID, HorseID }) => {
    const id = rowIdOf('HorsePreferences', RaceID, HorseID);
    return [
      { sql: STORE, params: [id, RaceID, HorseID, type, color, now] },
      { sql: REMOVE_OTHERS, params: [RaceID, HorseID, id] },
    ];
  });
  await db.batch(statements);
}

/** Binds id, race, horse, time and place. */
const STORE_PLACE = `
  REPLACE INTO HorsePreferences (ID, RaceID, HorseID, Type, Color, CreateDate, Seq)
  SELECT ?1, ?2, ?3, coalesce(Type, ${HORSE_FAV_TYPE.NORMAL}), coalesce(Color, -1), ?4, ?5
  FROM (SELECT 1) LEFT JOIN HorsePreferences ON RaceID = ?2 AND HorseID = ?3
  ORDER BY CreateDate DESC LIMIT 1`;

/** Puts the horses of a race in this order, all or none. Their marks stay. */
export async function storeHorseOrder(db: Pick<Db, 'batch'>, horses: readonly RunnerKey[]): Promise<void> {
  const now = raceNow();
  const statements = horses.flatMap(({ RaceID, HorseID }, place) => {
    const id = rowIdOf('HorsePreferences', RaceID, HorseID);
    return [
      { sql: STORE_PLACE, params: [id, RaceID, HorseID, now, place] },
      { sql: REMOVE_OTHERS, params: [RaceID, HorseID, id] },
    ];
  });
  await db.batch(statements);
}

/**
 * Puts the stored marks in groups and fills in the horses that have none. Both lists are used up by it: a default
 * leaves its list when its horse is found.
 */
export function handleMissedHorsePreferences<T extends Preferred>(defaults: T[], stored: T[]): T[] {
  for (const list of [defaults, stored]) list.sort((a, b) => a.Seq - b.Seq);
  const groups: [T[], T[], T[]] = [[], [], []];
  for (const entry of stored) {
    if (!isExistInHorsePreferences(defaults, entry.HorseID)) continue;
    (groups[entry.Type] ?? groups[HORSE_FAV_TYPE.NORMAL]).push(entry);
    removeFromHorsePreferences(defaults, entry.HorseID);
  }
  groups[HORSE_FAV_TYPE.NORMAL].push(...defaults);
  return mergeHorsePref(...groups);
}

type Preferred = Pick<HorsePreference, 'HorseID' | 'Type' | 'Seq'>;
type OfHorse = Pick<HorsePreference, 'HorseID'>;

export function removeFromHorsePreferences(list: OfHorse[], horseID: number | string): void {
  const index = list.findIndex((entry) => isOf(entry, horseID));
  if (index >= 0) list.splice(index, 1);
}

export function isExistInHorsePreferences(list: readonly OfHorse[], horseID: number | string): boolean {
  return list.some((entry) => isOf(entry, horseID));
}

/** One list, numbered anew. The entries stay the same objects. */
export function mergeHorsePref<T extends Pick<HorsePreference, 'Seq'>>(
  favourites: readonly T[],
  normal: readonly T[],
  hidden: readonly T[],
  scratched?: readonly T[] | null,
): T[] {
  const merged = [...favourites, ...normal, ...hidden, ...(scratched ?? [])];
  merged.forEach((entry, Seq) => (entry.Seq = Seq));
  return merged;
}

export async function getClientHorseSetting(sql: Sql, raceHorseID: number): Promise<number> {
  return (await getValue<number>(sql, 'Status', Constants.SQL_CLIENT_HORSE_SETTING, [raceHorseID])) ?? 0;
}

/** Ids come as numbers from the database and as text from elsewhere. */
const isOf = ({ HorseID }: OfHorse, horseID: number | string) => String(HorseID) === String(horseID);

import { rowIdOf } from '#protocol/row-ids';
import { type Row, type Sql } from '#app/platform/sqlite/sqlite.types';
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
  }),
  handleMissedHorsePreferences,
  removeFromHorsePreferences,
  isExistInHorsePreferences,
  mergeHorsePref,
});

/**
 * One entry for every horse of the race, in the user's order. The odds engine passes further flags, which change
 * nothing: it gets the same list.
 */
export async function getHorsePreferences(sql: Sql, raceId: number, ..._flags: unknown[]): Promise<Row[]> {
  const [runners, stored] = await Promise.all([
    getRows(sql, Constants.SQL_RUNNERS_TO_PREFER, [raceId]),
    getRows(sql, Constants.SQL_HORSE_PREFERENCES, [raceId]),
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
export function getEntryHorsePreferences(sql: Sql, raceID: number): Promise<Row[]> {
  return getRows(sql, Constants.SQL_ENTRY_HORSE_PREFERENCES, [raceID]);
}

/** Which horse of which race or entry. */
export interface RunnerKey {
  RaceID: number;
  HorseID: number;
}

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
      { sql: Constants.SQL_STORE_HORSE_PREFERENCE, params: [id, RaceID, HorseID, type, color, now] },
      { sql: Constants.SQL_REMOVE_OTHER_HORSE_PREFERENCES, params: [RaceID, HorseID, id] },
    ];
  });
  await db.batch(statements);
}

/**
 * Puts the stored marks in groups and fills in the horses that have none. Both lists are used up by it: a default
 * leaves its list when its horse is found.
 */
export function handleMissedHorsePreferences(defaults: Row[], stored: Row[]): Row[] {
  for (const list of [defaults, stored]) list.sort((a, b) => a['Seq'] - b['Seq']);
  const groups: [Row[], Row[], Row[]] = [[], [], []];
  for (const entry of stored) {
    if (!isExistInHorsePreferences(defaults, entry['HorseID'])) continue;
    (groups[entry['Type']] ?? groups[HORSE_FAV_TYPE.NORMAL]).push(entry);
    removeFromHorsePreferences(defaults, entry['HorseID']);
  }
  groups[HORSE_FAV_TYPE.NORMAL].push(...defaults);
  return mergeHorsePref(...groups);
}

export function removeFromHorsePreferences(list: Row[], horseID: number | string): void {
  const index = list.findIndex((entry) => isOf(entry, horseID));
  if (index >= 0) list.splice(index, 1);
}

export function isExistInHorsePreferences(list: readonly Row[], horseID: number | string): boolean {
  return list.some((entry) => isOf(entry, horseID));
}

/** One list, numbered anew. The entries stay the same objects. */
export function mergeHorsePref(
  favourites: readonly Row[],
  normal: readonly Row[],
  hidden: readonly Row[],
  scratched?: readonly Row[] | null,
): Row[] {
  const merged = [...favourites, ...normal, ...hidden, ...(scratched ?? [])];
  merged.forEach((entry, Seq) => (entry['Seq'] = Seq));
  return merged;
}

export async function getClientHorseSetting(sql: Sql, raceHorseID: number): Promise<number> {
  return (await getValue<number>(sql, 'Status', Constants.SQL_CLIENT_HORSE_SETTING, [raceHorseID])) ?? 0;
}

/** Ids come as numbers from the database and as text from elsewhere. */
const isOf = (entry: Row, horseID: number | string) => String(entry['HorseID']) === String(horseID);

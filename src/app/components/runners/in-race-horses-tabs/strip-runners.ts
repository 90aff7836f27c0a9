/*
 * Loads the runners of a race, or the horses entered for one, joins the user's stored mark to
 * each, and sorts the result by number, draw or the user's own order. `loadRunners` fills the
 * three mark fields on each runner; `inOrder` later sorts by them or by the race's own data.
 */
import { type Odd } from '#app/model/odd';
import { type DbProvider } from '#app/providers/data/db';
import { byHorse, type EnteredHorse, type Runner } from '#app/providers/data/racing-data/queries/races';
import { type HorsePreference } from '#app/providers/data/user-data/queries/horse-preferences';
import { HORSE_FAV_TYPE, HorseOrder } from '#app/util/enums/index';
import { Util } from '#app/util/util';

/** A runner of a race, or a horse entered for one: that has neither a draw nor odds yet. */
export interface StripRunner extends EnteredHorse, Partial<Omit<Runner, keyof EnteredHorse>> {
  FavType: HORSE_FAV_TYPE;
  favColor: number;
  /** Its place in the user's own order. */
  UserFavOrder: number;
  Win?: Odd | null;
  Place?: Odd | null;
}

/**
 * Runners with the same draw fall back on their number.
 */
const KEYS: Readonly<Record<HorseOrder, readonly string[]>> = {
  [HorseOrder.Number]: ['HorseNum'],
  [HorseOrder.Draw]: ['Draw', 'HorseNum'],
  [HorseOrder.Fav]: ['UserFavOrder'],
};

export const inOrder = (runners: readonly StripRunner[], order: HorseOrder): StripRunner[] =>
  Util.sortByKeys(runners, KEYS[order] ?? KEYS[HorseOrder.Number]);

/** The runners with the user's marks. */
export async function loadRunners(
  db: DbProvider,
  raceId: number,
  isEntryCard: boolean,
): Promise<StripRunner[]> {
  // Neither query needs the other, so they run together; if one fails, the whole load rejects.
  const [runners, stored] = await Promise.all([
    isEntryCard ? db.getHorsesByEntryId(raceId) : db.getHorsesByRaceId(raceId),
    db.getEntryHorsePreferences(raceId),
  ]);
  const { NORMAL: Type } = HORSE_FAV_TYPE;
  // An unmarked default for each runner, with its index as place: the third one gets `Seq` 2.
  const defaults = runners.map(({ RaceID, HorseID }, Seq) => ({ RaceID, HorseID, Type, Color: -1, Seq }));
  const preferences = db.handleMissedHorsePreferences<HorsePreference>(defaults, stored);
  const preferenceOf = byHorse(preferences);
  return runners.map((runner) => {
    // Relies on the merged preferences having an entry for each runner: a missing one would throw
    // here, as `undefined` can't be destructured.
    const { Type: FavType, Color: favColor, Seq: UserFavOrder } = preferenceOf.get(runner.HorseID)!;
    return { ...runner, FavType, favColor, UserFavOrder };
  });
}

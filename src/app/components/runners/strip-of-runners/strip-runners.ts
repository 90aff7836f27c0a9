import { type Odd } from '#app/model/odd';
import { type DbProvider } from '#app/providers/data/db';
import { byHorse, type CardHorse, type EnteredHorse } from '#app/providers/data/racing-data/queries/races';
import { type HorsePreference } from '#app/providers/data/user-data/queries/horse-preferences';
import { HORSE_FAV_TYPE, HorseOrder } from '#app/util/enums/index';
import { Util } from '#app/util/util';

/** A horse of a race, or one entered for it: that has neither a draw nor odds yet. */
export interface StripRunner extends EnteredHorse, Partial<Omit<CardHorse, keyof EnteredHorse>> {
  FavType: HORSE_FAV_TYPE;
  favColor: number;
  /** Its place in the user's own order. */
  UserFavOrder: number;
  Win?: Odd | null;
  Place?: Odd | null;
}

/** Reserves have neither a draw nor, for the order, a number: they stay behind the runners. */
const KEYS: Readonly<Record<HorseOrder, readonly string[]>> = {
  [HorseOrder.Number]: ['HasLeft', 'HorseNum'],
  [HorseOrder.Draw]: ['HasLeft', 'Draw', 'HorseNum'],
  [HorseOrder.Fav]: ['HasLeft', 'UserFavOrder'],
};

export const inOrder = (runners: readonly StripRunner[], order: HorseOrder): StripRunner[] =>
  Util.sortByKeys(runners, KEYS[order] ?? KEYS[HorseOrder.Number]);

/** Where the horses of a strip come from. */
export type StripSource = 'getHorsesOnCard' | 'getHorsesByRaceId' | 'getHorsesByEntryId';

/** With the user's marks. */
export async function loadRunners(
  db: DbProvider,
  raceId: number,
  source: StripSource,
): Promise<StripRunner[]> {
  const [runners, stored] = await Promise.all([
    db[source](raceId) as Promise<(EnteredHorse & Partial<CardHorse>)[]>,
    db.getEntryHorsePreferences(raceId),
  ]);
  const { NORMAL: Type } = HORSE_FAV_TYPE;
  const defaults = runners.map(({ RaceID, HorseID }, Seq) => ({ RaceID, HorseID, Type, Color: -1, Seq }));
  const preferences = db.handleMissedHorsePreferences<HorsePreference>(defaults, stored);
  const preferenceOf = byHorse(preferences);
  return runners.map((runner) => {
    const { Type: FavType, Color: favColor, Seq: UserFavOrder } = preferenceOf.get(runner.HorseID)!;
    return { ...runner, FavType, favColor, UserFavOrder };
  });
}

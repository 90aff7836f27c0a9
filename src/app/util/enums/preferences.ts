import { listed, numbered, type CodeOf } from './enum';

/** What the user thinks of a horse. Not the numbers of `TIPSTER_FAV_TYPE`, which says the same of a tipster. */
export const HORSE_FAV_TYPE = listed('FAV', 'NORMAL', 'HIDE');
export type HORSE_FAV_TYPE = CodeOf<typeof HORSE_FAV_TYPE>;

/** Colour of a favourite. `Last` is never given to a horse. */
export const FavColor = listed('Yellow', 'Pink', 'Green', 'Last', 'Orange', 'Blue', 'Purple');
export type FavColor = CodeOf<typeof FavColor>;

export const HorseSexType = listed(
  'HorseSexType_Gelding',
  'HorseSexType_Colt',
  'HorseSexType_Filly',
  'HorseSexType_Horse',
  'HorseSexType_Mare',
  'HorseSexType_Rig',
);
export type HorseSexType = CodeOf<typeof HorseSexType>;

/** What became of a horse that no longer races. A horse in training has 0. */
export const HorseRetiredType = numbered({ Retired: 1, Deregistered: 2 });
export type HorseRetiredType = CodeOf<typeof HorseRetiredType>;

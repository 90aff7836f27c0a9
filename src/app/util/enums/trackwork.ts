import { listed, numbered, type CodeOf } from './enum';

/** Kind of a workout. Rows carry the name, which is also its translation key. */
export const WorkoutDisplayType = listed(
  'Trotting',
  'Swimming',
  'BarrierTrial',
  'Gallop',
  'Race',
  'AquaWalker',
  'EquineTreadmill',
);
export type WorkoutDisplayType = CodeOf<typeof WorkoutDisplayType>;

/** The same kinds from the lightest work to the hardest. */
export const WorkoutTypeOrder = listed(
  'Swimming',
  'AquaWalker',
  'EquineTreadmill',
  'Trotting',
  'Gallop',
  'BarrierTrial',
  'Race',
);

export const WorkoutTrack = numbered({
  SmT: 1,
  AWT: 2,
  TroR: 3,
  TurG: 4,
  Penfold: 5,
  Turf: 6,
  AWTG: 7,
  RC: 8,
  Pool: 9,
  Trottingring: 10,
  NA: 11,
  RGal: 12,
  PD: 13,
  BaSt: 14,
  HappyValley: 15,
  Conghua: 16,
  Uphill: 17,
  Riverside: 18,
});
export type WorkoutTrack = CodeOf<typeof WorkoutTrack>;

/** All workouts, or those in the gear that the horse wears now. */
export const GearFilterType = listed('GearFilterType_All', 'GearFilterType_CurrentGear');
export type GearFilterType = CodeOf<typeof GearFilterType>;

import { listed, numbered, type CodeOf } from './enum';

/** Kind of trackwork. Rows carry the name, which is also its translation key. */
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

/** What the tracks are called. */
export const WorkoutTrackName = numbered({
  WorkoutTrack_Small: 1,
  WorkoutTrack_AllWeather: 2,
  WorkoutTrack_Trotting: 3,
  WorkoutTrack_TurfGallop: 4,
  WorkoutTrack_Penfold: 5,
  WorkoutTrack_Turf: 6,
  WorkoutTrack_AllWeatherGallop: 7,
  WorkoutTrack_Racecourse: 8,
  WorkoutTrack_Pool: 9,
  WorkoutTrack_TrottingRing: 10,
  WorkoutTrack_RiversideGallop: 12,
  WorkoutTrack_ParadeRing: 13,
  WorkoutTrack_Stalls: 14,
  WorkoutTrack_HappyValley: 15,
  WorkoutTrack_Conghua: 16,
  WorkoutTrack_Uphill: 17,
  WorkoutTrack_Riverside: 18,
});

/** All trackwork, or only that in the gear that the horse wears now. */
export const GearFilterType = listed('GearFilterType_All', 'GearFilterType_CurrentGear');
export type GearFilterType = CodeOf<typeof GearFilterType>;

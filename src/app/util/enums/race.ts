import { listed, numbered, withEnding, type CodeOf } from './enum';

// What the racing database says of a race in numbers. Each name is the translation key of its label; the short
// forms carry the same numbers, for places where room is scarce.

/** From 2015/16 on; further seasons follow by the same rule. Label keys of earlier ones: `Util.getRaceSeasonKey`. */
export const RaceSeason = listed(
  'RaceSeason_Y2015_16',
  'RaceSeason_Y2016_17',
  'RaceSeason_Y2017_18',
  'RaceSeason_Y2018_19',
  'RaceSeason_Y2019_20',
  'RaceSeason_Y2020_21',
  'RaceSeason_Y2021_22',
  'RaceSeason_Y2022_23',
  'RaceSeason_Y2023_24',
  'RaceSeason_Y2024_25',
  'RaceSeason_Y2025_26',
  'RaceSeason_Y2026_27',
  'RaceSeason_Y2027_28',
  'RaceSeason_Y2028_29',
  'RaceSeason_Y2029_30',
  'RaceSeason_Y2030_31',
  'RaceSeason_Y2031_32',
  'RaceSeason_Y2032_33',
  'RaceSeason_Y2033_34',
  'RaceSeason_Y2034_35',
  'RaceSeason_Y2035_36',
);
export type RaceSeason = CodeOf<typeof RaceSeason>;

// What the class lists have in common.
const GROUP_RACES = [
  'RaceClass_G1International',
  'RaceClass_G2International',
  'RaceClass_G3International',
  'RaceClass_G1',
  'RaceClass_G2',
  'RaceClass_G3',
] as const;
const RATING_CLASSES = [
  'RaceClass_Class1',
  'RaceClass_Class2',
  'RaceClass_Class3',
  'RaceClass_Class4',
  'RaceClass_Class5',
] as const;
const OTHER_CLASSES = [
  'RaceClass_Others',
  'RaceClass_FourYearsOld',
  'RaceClass_TwoYearsOld',
  'RaceClass_TwoThreeYearsOld',
  'RaceClass_ThreeYearsOld',
  'RaceClass_ThreeFourYearsOld',
  'RaceClass_ThreeYearsOldUp',
  'RaceClass_FourYearsOldUp',
  'RaceClass_FiveYearsOld',
] as const;

export const RaceClass = listed(
  ...GROUP_RACES,
  ...RATING_CLASSES,
  'RaceClass_Restricted',
  'RaceClass_Griffins',
  ...OTHER_CLASSES,
);
export type RaceClass = CodeOf<typeof RaceClass>;

export const RaceClassShort = withEnding(RaceClass, '_Short');

export const RaceClass4TabletR11 = listed(
  ...GROUP_RACES,
  ...RATING_CLASSES,
  'RaceClass_Restricted',
  'RaceClass_Griffins_Short',
  ...OTHER_CLASSES,
);

export const RaceClassLongEng = listed(
  ...GROUP_RACES,
  'RaceClass_One',
  'RaceClass_Two',
  'RaceClass_Three',
  'RaceClass_Four',
  'RaceClass_Five',
  'RaceClass_Restricted',
  'RaceClass_Griffins',
  ...OTHER_CLASSES,
);

export const BarrierTrialResultType = listed(
  'BarrierTrialResult_RequiredToOVE',
  'BarrierTrialResult_Passed',
  'BarrierTrialResult_Failed',
);

/** Why a runner has no finishing place. From 0 on in the order of the finishing places 15 to 26. */
export const ScratchedReason = numbered({
  WXNR: -2,
  DISQ: 0,
  DNF: 1,
  EF: 2,
  PU: 3,
  TNP: 4,
  UR: 5,
  VOID: 6,
  WR: 7,
  WV: 8,
  WV_A: 9,
  WX: 10,
  WX_A: 11,
  scratchedRace: 12,
});
export type ScratchedReason = CodeOf<typeof ScratchedReason>;

export const PaceColor = listed('Normal', 'Fast', 'Slow');
export type PaceColor = CodeOf<typeof PaceColor>;

/** Margins too short for a fraction of a length. */
export const ShortMargin = listed('Margin_Nose', 'Margin_ShortHead', 'Margin_Head', 'Margin_Neck');

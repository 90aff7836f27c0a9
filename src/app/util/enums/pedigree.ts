import { listed, numbered, type CodeOf } from './enum';

// Places in a family tree, by side and then by generation.
export const SirePedigreeHierarchy = listed(
  'Sire',
  'SireSire',
  'SireDam',
  'SireSireSire',
  'SireSireDam',
  'SireDamSire',
  'SireDamDam',
);
export type SirePedigreeHierarchy = CodeOf<typeof SirePedigreeHierarchy>;

export const DamPedigreeHierarchy = listed(
  'Dam',
  'DamSire',
  'DamDam',
  'DamSireSire',
  'DamSireDam',
  'DamDamSire',
  'DamDamDam',
);
export type DamPedigreeHierarchy = CodeOf<typeof DamPedigreeHierarchy>;

export const HorsePedigreeType = listed(
  'Sire',
  'GrandSire',
  'GreatGrandSire',
  'Dam',
  'GrandDam',
  'GreatGrandDam',
);
export type HorsePedigreeType = CodeOf<typeof HorsePedigreeType>;

export const HorsePedigreeTab = listed(
  'SireAndDam',
  'GrandSireAndGrandDam',
  'GreatGrandSireAndGreatGrandDam',
);
export type HorsePedigreeTab = CodeOf<typeof HorsePedigreeTab>;

/** Which ancestors the horses of a table share. */
export const HorsePedigreeTableType = listed('SameSireAndDam', 'SameSire', 'SameDam');
export type HorsePedigreeTableType = CodeOf<typeof HorsePedigreeTableType>;

export const HorsePedigreeSide = listed('Sire', 'Dam');
export type HorsePedigreeSide = CodeOf<typeof HorsePedigreeSide>;

export const MajorVictoryGroupLevel = numbered({
  GroupLevelInvalid: -1,
  GroupLevelUnknown: 0,
  GroupLevel1: 1,
  GroupLevel2: 2,
  GroupLevel3: 3,
});
export type MajorVictoryGroupLevel = CodeOf<typeof MajorVictoryGroupLevel>;

export const PedigreeGrowth = listed(
  'PedigreeGrowth_General',
  'PedigreeGrowth_Precocious',
  'PedigreeGrowth_ExtremelyPrecocious',
  'PedigreeGrowth_LateBloomer',
  'PedigreeGrowth_Tenacious',
);
export type PedigreeGrowth = CodeOf<typeof PedigreeGrowth>;

/** Going columns of the results table: two for turf, two for the all-weather track. */
export const PedigreeTrackConditionColumn = listed('GoodFirm', 'YieldHeavy', 'Dry', 'Wet');
export type PedigreeTrackConditionColumn = CodeOf<typeof PedigreeTrackConditionColumn>;

/** Result tables of the racing database, one for each generation of `HorsePedigreeTab`. */
export const DBTable = {
  SireDamResult: 'SireDamResult',
  GrandSireDamResult: 'GrandSireDamResult',
  GreatGrandSireDamResult: 'GreatGrandSireDamResult',
} as const;
export type DBTable = keyof typeof DBTable;

/** Distance bands of the results table. */
export const DistanceKey = {
  sprintDistance: 'sprintDistance',
  shortDistance: 'shortDistance',
  milerDistance: 'milerDistance',
  longDistance: 'longDistance',
} as const;
export type DistanceKey = keyof typeof DistanceKey;

export interface DistanceRange {
  min: number;
  /** Absent in a band that is open upwards. */
  max?: number;
}

export type PedigreeTrackFamily = 'ShaTinTurf' | 'HappyValley' | 'AllWeather';

/** Metres of each band. The distances run on each track decide where a band ends. */
export const PedigreeDistanceRange: Readonly<
  Record<PedigreeTrackFamily, Readonly<Record<DistanceKey, DistanceRange>>>
> = {
  ShaTinTurf: {
    sprintDistance: { min: 1000, max: 1000 },
    shortDistance: { min: 1200, max: 1200 },
    milerDistance: { min: 1400, max: 1600 },
    longDistance: { min: 1800 },
  },
  HappyValley: {
    sprintDistance: { min: 1000, max: 1000 },
    shortDistance: { min: 1200, max: 1200 },
    milerDistance: { min: 1650, max: 1650 },
    longDistance: { min: 1800 },
  },
  AllWeather: {
    sprintDistance: { min: 1000, max: 1000 },
    shortDistance: { min: 1200, max: 1200 },
    milerDistance: { min: 1650, max: 1650 },
    longDistance: { min: 1800 },
  },
};

import { listed, type CodeOf } from './enum';

/** Section buttons of the main header. */
export const HeaderButtonTab = listed(
  'RaceCards',
  'HorseDetails',
  'Odds',
  'Tipster',
  'JockeyTrainer',
  'Statistics',
  'Broadcast',
);
export type HeaderButtonTab = CodeOf<typeof HeaderButtonTab>;

/** Sections of the horse details page. The overseas one stays last: the header drops the last when it has none. */
export const IN_RACE_HORSE_MENU = listed(
  'FINESSE',
  'SUMMARY_N_PAST_RESULT',
  'TRACKWORK_RECORDS',
  'INJURY_RECORDS',
  'PARENTS_COMMENTS',
  'STATISTICS',
  'OVERSEAS_RESULT',
);
export type IN_RACE_HORSE_MENU = CodeOf<typeof IN_RACE_HORSE_MENU>;

/** Which of a horse's form records are listed. */
export const FILTER_MODE = listed(
  'IN_PLACE',
  'SAME_DISTANCE',
  'ALL',
  'SAME_JOCKEY',
  'GOOD_FIRM_FAST',
  'YIELD_SOFT_SLOW',
);
export type FILTER_MODE = CodeOf<typeof FILTER_MODE>;

/** Layout of the form records. It is stored for the user. */
export const VIEW_MODE = listed('SUMMARY', 'DETAIL', 'PROFESSION');
export type VIEW_MODE = CodeOf<typeof VIEW_MODE>;

export const HorseFormCalendarPopoverType = listed(
  'Normal',
  'Conghua',
  'ChangeTrainer',
  'Veterinary',
  'RaceDay',
  'Scratched',
  'BarrierTrial',
  'Gallop',
  'GallopInPairs',
);
export type HorseFormCalendarPopoverType = CodeOf<typeof HorseFormCalendarPopoverType>;

/** Tables of the statistics page. The user's order of them is stored by these numbers. */
export const StatComponent = listed(
  'SameDistSimple',
  'DrawStat',
  'JockeyDraw',
  'JockeySimple',
  'QuinellaJockeyCombo',
  'QuinellaTrainerCombo',
  'QuinellaJockeyTrainerCombo',
  'SameDistFastestFinishTime',
  'SameDistFastestLastSection',
  'GoingFirm',
  'GoingYielding',
  'HorseRating',
);
export type StatComponent = CodeOf<typeof StatComponent>;

export const mainHeaderPopoverType = listed(
  'drawStat',
  'raceResultJockey',
  'raceResultTrainer',
  'q4JockeyCombo',
  'q4TrainerCombo',
  'q4JockeyTrainerCombo',
  'winningOddsJockey',
  'winningOddsTrainer',
  'winningOddsDist',
);
export type mainHeaderPopoverType = CodeOf<typeof mainHeaderPopoverType>;

export const RaceCardDropdown = listed(
  'RaceCardDropdown_CurrentRace',
  'RaceCardDropdown_LastRace',
  'RaceCardDropdown_RegistrationForm',
);

export const MoreMenuOptions = listed(
  'MoreOption_DrawStatistics',
  'MoreOption_CompareSummary',
  'MoreOption_Odds',
  'MoreOption_Discussion',
);

/** How the race card shows its runners. */
export const HorseViewMode = listed(
  'RaceCardSimple',
  'RaceCardDetail',
  'RaceCards',
  'AlertBoxes',
  'RaceCardCompare',
);
export type HorseViewMode = CodeOf<typeof HorseViewMode>;

/** What the race card sorts its runners by. */
export const OrderByType = listed(
  'OrderBy_RaceResult',
  'OrderBy_Draw',
  'OrderBy_Odds',
  'OrderBy_Fav',
  'OrderBy_HorseNum',
  'OrderBy_FinesseScore',
  'OrderBy_FinesseRun',
  'OrderBy_FinesseTrackwork',
  'OrderBy_FinesseHorse',
  'OrderBy_FinesseJT',
  'OrderBy_FinesseRace',
);
export type OrderByType = CodeOf<typeof OrderByType>;

export const OrderByTypeWithoutFinesse = listed(
  'OrderBy_RaceResult',
  'OrderBy_Draw',
  'OrderBy_Odds',
  'OrderBy_Fav',
  'OrderBy_HorseNum',
);

/** How many rows of a race's result show: all of them, or as many as the number says. */
export const HorseCountViewMode = { AllHorses: 0, FourHorses: 4 } as const;
export type HorseCountViewMode = (typeof HorseCountViewMode)[keyof typeof HorseCountViewMode];

/** Order of the runners' strip; stored. */
export const HorseOrder = { Number: 'number', Fav: 'fav', Draw: 'draw' } as const;
export type HorseOrder = (typeof HorseOrder)[keyof typeof HorseOrder];

export const JockeyTainerViewType = listed('Simple', 'Detailed');
export type JockeyTainerViewType = CodeOf<typeof JockeyTainerViewType>;

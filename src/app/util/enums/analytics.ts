/*
 * Gives the names under which screens, tabs, views and sort orders are counted. The lists come
 * first and take their numbers from the place of each name, from 0. The objects further down turn
 * some of them into plain arrays with names(), in the order of those numbers, so an index in an
 * array is the number in its list. That happens once, on loading, which is why the lists have to
 * stand above the objects. A new name belongs at the end: put in the middle, it shifts the numbers
 * after it.
 */
import { listed, names } from './enum';

// Names under which screens are counted.

export const AnalyticsHorseDetailsTabNames = listed(
  'HorseDetails - Finesse',
  'HorseDetails - FormRecords',
  'HorseDetails - Trackwork',
  'HorseDetails - Veterinary',
  'HorseDetails - Pedigree',
  'HorseDetails - Statistics',
  'HorseDetails - Overseas',
);

/**
 * A name may appear only once in a list: listed() keeps the last place of a repeated one, and the
 * array from names() would be shorter and no longer match the numbers.
 */
export const AnalyticsOddsPageTabNames = listed(
  'OddsPage - Latest',
  'OddsPage',
  'OddsPage - PreRace',
  'OddsPage - SharpMoves',
  'OddsPage - CloudData',
);

/**
 * Number 2 has the same text as the 'race-cards' page in AnalyticsPageNames, so both are counted
 * under one name.
 */
export const AnalyticsRaceCardsView = listed(
  'RaceCard - Standard',
  'RaceCard - Detail',
  'RaceCards',
  'RaceCard - Simple',
  'RaceCard - Compare',
);

export const AnalyticsRaceCardsOrder = listed(
  'RaceCard - OrderBy - RaceResult',
  'RaceCard - OrderBy - Draw',
  'RaceCard - OrderBy - Odds',
  'RaceCard - OrderBy - Favorite',
  'RaceCard - OrderBy - HorseNum',
  'RaceCard - OrderBy - Score',
  'RaceCard - OrderBy - Run',
  'RaceCard - OrderBy - Trackwork',
  'RaceCard - OrderBy - Horse',
  'RaceCard - OrderBy - JT',
  'RaceCard - OrderBy - Race',
);

export const AnalyticsJockeyTrainerCategory = listed(
  'JocketTrainerCategory - Jockey',
  'JocketTrainerCategory - Trainer',
);

export const AnalyticsFormRecordsViewMode = listed(
  'FormRecords - Normal',
  'FormRecords - Simple',
  'FormRecords - Expert',
);

export const AnalyticsFormRecordsFilterMode = listed(
  'FormRecords - FilterBy - InPlace',
  'FormRecords - FilterBy - SameDistance',
  'FormRecords - FilterBy - All',
);

export const AnalyticsJockeyTrainerSort = listed(
  'JockeyTrainer - SortBy - Hot',
  'JockeyTrainer - SortBy - Picked',
);

export const AnalyticsJockeyTrainerFilter = listed(
  'JockeyTrainer - FilterBy - Simple',
  'JockeyTrainer - FilterBy - Records',
  'JockeyTrainer - FilterBy - Odds',
);

/**
 * Not in step with the list above: 'Simple' is 1 here and 0 there, so a number must be looked up
 * in the list it belongs to.
 */
export const AnalyticsJockeyTrainerFilterMobile = listed(
  'JockeyTrainer - FilterBy - Details',
  'JockeyTrainer - FilterBy - Simple',
);

/** Counted by themselves whenever the page opens. */
export const AnalyticsPageNames: Readonly<Record<string, { value: string }>> = {
  'race-cards': { value: 'RaceCards' },
  'in-race-horse-details': { value: 'HorseDetails' },
  'odds-hot-trend': { value: 'Odds' },
  'jockey-trainer': { value: 'JockeyTrainer' },
  stats: { value: 'Statistics' },
  'horse-article': { value: 'HorseArticle' },
  'race-history-n-dividend': { value: 'RaceHistory' },
  'entry-cards': { value: 'EntryCard' },
  setting: { value: 'Settings' },
  'user-preference': { value: 'Profile' },
  broadcast: { value: 'Broadcast' },
  'broadcast-content': { value: 'BroadcastProgrammes' },
  inbox: { value: 'Inbox' },
};

/** Never counted by themselves. */
export const AnalyticsExcludedPageNames: readonly string[] = ['start-up'];

export const AnalyticsHorseDetails = {
  tabNames: { value: names(AnalyticsHorseDetailsTabNames) },
  pedigreeTree: {
    value: 'HorseDetails - PedigreeTree',
    popupTabs: [
      'HorseDetails - PedigreeTree - Parents',
      'HorseDetails - PedigreeTree - Grandparents',
      'HorseDetails - PedigreeTree - GreatGrandparents',
    ],
  },
} as const;

export const AnalyticsOddsHotTrend = { tabNames: { value: names(AnalyticsOddsPageTabNames) } } as const;

/**
 * Both view modes hold the same names, but each call of names() builds an array of its own.
 */
export const AnalyticsRaceCards = {
  viewModeMobile: { value: names(AnalyticsRaceCardsView) },
  viewModeTablet: { value: names(AnalyticsRaceCardsView) },
  viewOrder: { value: names(AnalyticsRaceCardsOrder) },
} as const;

export const AnalyticsJockeyTrainer = { category: { value: names(AnalyticsJockeyTrainerCategory) } } as const;

/** The text of the tab or the title of the video follows. */
export const AnalyticsBroadcast = {
  tabsPrefix: { value: 'Broadcast - Tab - ' },
  playVideoPrefix: { value: 'Broadcast - Play - ' },
  seeMorePrefix: { value: 'Broadcast - SeeMore - ' },
} as const;

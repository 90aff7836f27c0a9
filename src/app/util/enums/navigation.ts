/** Routes that keep steps inside their page. */
export const StacksRoute = {
  StartUp: 'start-up',
  RaceCards: 'race-cards',
  HorseDetails: 'in-race-horse-details',
  Odds: 'odds-hot-trend',
  JockeyTrainer: 'jockey-trainer',
  Stats: 'stats',
  HorseArticle: 'horse-article',
} as const;
export type StacksRoute = (typeof StacksRoute)[keyof typeof StacksRoute];

/** What the user changed inside a page, so that Back can change it back. */
export const StackChildrenType = {
  Races: 'Races',
  Horses: 'Horses',
  Category: 'Category',
  Tipster: 'Tipster',
  JT_JockeyTable: 'JT_JockeyTable',
  /** Of a phone. A tablet has the filter: a folding phone has both. */
  JT_ViewMode: 'JT_ViewMode',
  JT_Filter: 'JT_Filter',
  JT_Order: 'JT_Order',
  TipsterTab: 'TipsterTab',
} as const;
export type StackChildrenType = (typeof StackChildrenType)[keyof typeof StackChildrenType];

/** Parameters that hold for one visit only: they are forgotten when the user comes back to the page. */
export const ExcludedParams: readonly { page: StacksRoute; param: readonly string[] }[] = [
  { page: StacksRoute.HorseDetails, param: ['showAlertRecords'] },
];

/** Named topics of the event bus. */
export const EventTopic = {
  /** Publisher and listeners write the text itself. */
  ChangeLanguage: 'userSettings:changeLanguage',
  IsClearEntryCard: 'IsClearEntryCard',
  StopBroadcastForcedLogout: 'ws:forcedLogout:stopBroadcast',
  RefreshOddsCompleted: 'RefreshOddsCompleted',
  HardwareBackButton: 'HardwareBackButton',
  AllUpHotMoneyAlertChecker: 'AllUpHotMoneyAlertChecker',
  WindowsViewportChanged: 'ViewportChanged',
  ClientDb404ErrorPrompt: 'ClientDb404Error',
  ChangeFontSize: 'ChangeFontSize',
  ChangeOrientation: 'ChangeOrientation',
} as const;
export type EventTopic = (typeof EventTopic)[keyof typeof EventTopic];

// Keys of the session map, whose values last until the app closes. Five of the odds page's filters also follow
// the user as client parameters of the same name, so these texts never change either.

export const SESSION_KEY_CURRENT_VIEW_RACE_ID = 'current-view-race-id';
export const SESSION_KEY_CURRENT_VIEW_HORSE_ID = 'current-view-horse-id';
export const SESSION_KEY_RACE_CARD_ORDER = 'race-card-order';
export const SESSION_KEY_RACE_CARD_ORDER_PREV = 'race-card-order-prev';
export const SESSION_ODDS_HOT_TREND_SELECTED_TAB = 'odds-hot-trend-selected-tab';
export const SESSION_ODDS_HOT_TREND_FILTER_HORSE_INDEX = 'odds-hot-trend-filter-horse-index';
export const SESSION_ODDS_HOT_TREND_FILTER_HORSE_NUM = 'odds-hot-trend-filter-horse-num';
export const SESSION_ODDS_HOT_TREND_FILTER_HORSE_NAME = 'odds-hot-trend-filter-horse-name';
export const SESSION_ODDS_HOT_TREND_FILTER_POOL_TYPE_MOBILE = 'odds-hot-trend-filter-pool-type-mobile';
export const SESSION_ODDS_HOT_TREND_FILTER_POOL_TYPE_NOT_MOBILE =
  'odds-hot-trend-filter-pool-type-not-mobile';
export const SESSION_ODDS_HOT_TREND_HIST_FILTER = 'odds-hot-trend-hist-filter';
export const SESSION_ODDS_HOT_TREND_FILTER_VIEW_TYPE = 'odds-hot-trend-filter-view-type';
export const SESSION_ODDS_HOT_TREND_FILTER_ODDS_RISE = 'odds-hot-trend-filter-odds-rise';
export const SESSION_ODDS_HOT_TREND_FILTER_ODDS_FALL = 'odds-hot-trend-filter-odds-fall';
export const SESSION_ODDS_HOT_TREND_FILTER_HIDE_RISE_TOGGLE = 'odds-hot-trend-filter-hide-rise-toggle';
export const SESSION_KEY_JOCKEY_TRAINER_CATEGORY = 'jockeyTrainerSelectedCategory';
export const SESSION_KEY_JOCKEY_TRAINER_IS_CHALLENGE = 'isJockeyChallenge';
export const SESSION_KEY_JOCKEY_TRAINER_PHONE_VIEW = 'selectedFilterMobile';
export const SESSION_KEY_JOCKEY_TRAINER_FILTER = 'jockeyTrainerSelectedFilter';

/*
 * Maps an order of runners to its icon path and to the translation key of its name. Orders with a
 * fixed icon come from a table; one without an entry falls through to the score icon, which
 * depends on the view. Both functions for the score treat the compare view as a special case, so
 * icon and name change together.
 */
import { HorseViewMode, OrderByType } from '#app/util/enums/index';

const IMGS = 'assets/imgs/';

/** File names without ending: on a coloured ground, and on a white one. */
const ICONS: Readonly<Record<number, readonly [white: string, blue: string]>> = {
  [OrderByType.OrderBy_RaceResult]: ['filterResult', 'filterResult_blue'],
  [OrderByType.OrderBy_Draw]: ['filterDraw', 'filterDraw_blue'],
  [OrderByType.OrderBy_Odds]: ['filterOdds', 'filterOdds_blue'],
  [OrderByType.OrderBy_Fav]: ['filterFav', 'filterFav-blue'],
  [OrderByType.OrderBy_HorseNum]: ['filterHorseNum', 'filterHorseNum-blue'],
  [OrderByType.OrderBy_FinesseRun]: ['finesse/run_solid_white', 'finesse/run_solid_blue'],
  [OrderByType.OrderBy_FinesseTrackwork]: ['finesse/trackwork_solid_white', 'finesse/trackwork_solid_blue'],
  [OrderByType.OrderBy_FinesseHorse]: ['finesse/horse_solid_white', 'finesse/horse_solid_blue'],
  [OrderByType.OrderBy_FinesseJT]: ['finesse/jockeyTrainer_solid_white', 'finesse/jockeyTrainer_solid_blue'],
  [OrderByType.OrderBy_FinesseRace]: ['finesse/trophy_solid_white', 'finesse/trophy_solid_blue'],
};
const TIPS = ['finesse/tips_solid_white', 'finesse/tips_solid_blue'] as const;
const SCORE = ['filterAITips', 'filterAITips_blue'] as const;

/** The finesse score is the tips' score in the compare view. */
export function selectRankTipsIcon(viewMode: HorseViewMode, isWhite: boolean): string {
  const [white, blue] = viewMode === HorseViewMode.RaceCardCompare ? TIPS : SCORE;
  return `${IMGS}${isWhite ? white : blue}.svg`;
}

/**
 * OrderBy_FinesseScore has no entry in the table, so in the compare view with isWhite false it
 * becomes assets/imgs/finesse/tips_solid_blue.svg. An order added without an entry would get the
 * score icon too.
 */
export function orderIcon(order: OrderByType, viewMode: HorseViewMode, isWhite = true): string {
  const icons = ICONS[order];
  return icons ? `${IMGS}${icons[isWhite ? 0 : 1]}.svg` : selectRankTipsIcon(viewMode, isWhite);
}

/** Translation key of an order's name. */
export function orderLabel(order: OrderByType, viewMode: HorseViewMode): string {
  // Outside this one case the key is the enum member's own name, found by reverse lookup, so
  // renaming a member changes its translation key.
  const isTips = order === OrderByType.OrderBy_FinesseScore && viewMode === HorseViewMode.RaceCardCompare;
  return isTips ? 'OrderBy_FinesseTips' : OrderByType[order]!;
}

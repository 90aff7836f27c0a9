import { IN_RACE_HORSE_MENU } from '#app/util/enums/index';

/**
 * The sections that the app can show, in the order in which the page offers them. Each gets its line here once its
 * body stands in the page.
 */
export const HORSE_SECTIONS: readonly IN_RACE_HORSE_MENU[] = [IN_RACE_HORSE_MENU.FINESSE];

import { IN_RACE_HORSE_MENU } from '#app/util/enums/index';

/**
 * The sections that the app can show, in the order in which the page offers them. Each gets its line here once its
 * body stands in the page.
 */
export const HORSE_SECTIONS: readonly IN_RACE_HORSE_MENU[] = [IN_RACE_HORSE_MENU.FINESSE];

/** The first of the wished-for sections that is offered, else the first that there is. */
export function sectionToShow(
  offered: readonly IN_RACE_HORSE_MENU[],
  ...wishes: (IN_RACE_HORSE_MENU | null | undefined)[]
): IN_RACE_HORSE_MENU | undefined {
  return wishes.find((wish) => offered.includes(wish!)) ?? offered[0];
}

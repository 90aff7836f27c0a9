import { IN_RACE_HORSE_MENU } from '#app/util/enums/index';

/**
 * The sections in the order in which the page offers them.
 */
export const HORSE_SECTIONS: readonly IN_RACE_HORSE_MENU[] = [
  IN_RACE_HORSE_MENU.FINESSE,
  IN_RACE_HORSE_MENU.SUMMARY_N_PAST_RESULT,
  IN_RACE_HORSE_MENU.TRACKWORK_RECORDS,
  IN_RACE_HORSE_MENU.INJURY_RECORDS,
  IN_RACE_HORSE_MENU.PARENTS_COMMENTS,
  IN_RACE_HORSE_MENU.STATISTICS,
  IN_RACE_HORSE_MENU.OVERSEAS_RESULT,
];

/** The first of the wished-for sections that is offered, else the first that there is. */
export function sectionToShow(
  offered: readonly IN_RACE_HORSE_MENU[],
  ...wishes: (IN_RACE_HORSE_MENU | null | undefined)[]
): IN_RACE_HORSE_MENU | undefined {
  return wishes.find((wish) => offered.includes(wish!)) ?? offered[0];
}

/*
 * Checks the order of precedence in which a horse's section is chosen, without building the page.
 */
import { expect, it } from 'vitest';
import { IN_RACE_HORSE_MENU } from '#app/util/enums/index';
import { sectionToShow } from './horse-sections';

const { FINESSE, SUMMARY_N_PAST_RESULT: RECORDS, STATISTICS, OVERSEAS_RESULT } = IN_RACE_HORSE_MENU;

// Each row gives the sections offered, the one asked for, the one used last and the one expected.
// Neither -1 nor null is ever offered, so both fall through to the next wish.
it.each<[string, IN_RACE_HORSE_MENU[], number | null, number | null, number | undefined]>([
  ['what the opener asks for', [FINESSE, RECORDS, STATISTICS], FINESSE, STATISTICS, FINESSE],
  ['what the user chose last', [FINESSE, RECORDS, STATISTICS], -1, STATISTICS, STATISTICS],
  ['the first, for a horse that never ran abroad', [FINESSE, RECORDS], null, OVERSEAS_RESULT, FINESSE],
  ['the first that is left without finesse', [RECORDS, STATISTICS], null, FINESSE, RECORDS],
  ['nothing where there is nothing', [], null, FINESSE, undefined],
])('opens %s', (_, offered, asked, last, shown) => {
  expect(sectionToShow(offered, asked as IN_RACE_HORSE_MENU, last as IN_RACE_HORSE_MENU)).toBe(shown);
});

/*
 * Checks how a past race is turned into the texts of a form line. One complete record serves as
 * the base, and a case overwrites just the fields it is about, so the expected values follow from
 * that change alone. A second table covers the choice of gear, including that the caller's array
 * stays as it was.
 */
import { expect, it } from 'vitest';
import { type HorseFormRecord } from '#app/model/horse-form-record';
import { Constants } from '#app/util/constants';
import { describePastRace } from './past-race';

/**
 * The triangle at index 2 stands for the horse itself, so its dead heat is read from
 * displayDeadHeat[2]. selfSectionNum counts from 1: 3 picks '22.80' as the last section and leaves
 * the other two.
 */
const third = {
  FinishPlace: 3,
  Censored: 0,
  alHorseGear: ['B', 'TT'],
  selfSectionNum: 3,
  selfSectionTimeList: ['24.35', '22.70', '22.80'],
  displayTopThreeHorses: ['Reef Butler', 'Galepin', Constants.CHAR_TRIANGLE],
  displayDeadHeat: [false, false, false],
  runningPositionExceptLast: '8  7 ',
  lastRunningPosition: 3,
  shortCommentList: [],
  VideoUrl: 'https://films.example/1.mp4',
  DaysBetweenPreviousRaceDate: 28,
  daysBetweenFirstWorkoutDate: 9,
} as unknown as HorseFormRecord;

it.each([
  ['a place', {}, { place: '3', finishPlace: 3, outcome: '', hasRun: true, isDeadHeat: false }],
  ['a shared place', { displayDeadHeat: [false, true, true] }, { place: '3', isDeadHeat: true }],
  ['the last but one', { FinishPlace: 13 }, { place: '13', outcome: '', hasRun: true }],
  ['a fall', { FinishPlace: 17 }, { place: 'EF', finishPlace: undefined, outcome: 'EF', hasFilm: true }],
  ['a withdrawal', { FinishPlace: 24 }, { place: 'WV_A', outcome: 'WV_A', hasRun: false, hasFilm: false }],
  // whatever the horse itself did
  ['a void race', { Censored: 1 }, { place: 'VOID', outcome: 'raceCancelled', hasFilm: false }],
  ['no result', { FinishPlace: null }, { place: '--', outcome: '', hasRun: false }],
  ['its own last section', {}, { sections: ['24.35', '22.70'], lastSection: '22.80' }],
  ['no times', { selfSectionNum: 0, selfSectionTimeList: [] }, { sections: [], lastSection: '' }],
  ['a run after a break', {}, { since: 'daysOnly', days: 28 }],
  ['a first run', { DaysBetweenPreviousRaceDate: 0 }, { since: 'daysAfterTrial', days: 9 }],
])('says of %s what a paper would', (_, given, expected) => {
  // toMatchObject compares just the listed fields, so a case can stay silent about the rest.
  expect(describePastRace({ ...third, ...given })).toMatchObject(expected);
});

// With four or more pieces, those without "-" come first and the cut follows: A-, B-, C, D becomes
// C, D, A-. Three pieces fit, so A-, B, C keeps its order.
it.each([
  [
    ['A', 'B-', 'C', 'D-', 'E'],
    ['A', 'C', 'E'],
  ],
  [
    ['A-', 'B-', 'C', 'D'],
    ['C', 'D', 'A-'],
  ],
  [
    ['A-', 'B', 'C'],
    ['A-', 'B', 'C'],
  ],
])('has room for three of the gear %j, and leaves the record whole', (alHorseGear, shown) => {
  // Copied before the call, since sorting or cutting the array in place would otherwise change
  // both sides of the last comparison.
  const given = [...alHorseGear];
  expect(describePastRace({ ...third, alHorseGear }).gear).toBe(shown.join(' '));
  expect(alHorseGear).toEqual(given);
});

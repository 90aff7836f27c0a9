/*
 * Checks the display texts of past races and barrier trials with small hand-made records and no
 * database. Tables of cases cover the ways in which a value can be absent: -1, null or a field
 * that is not there. Separators are made readable first, S for one blank and D for two, so that
 * expected strings show which one was used.
 */
import { expect, it } from 'vitest';
import * as records from './form-records';

/**
 * Returns the key in parentheses, so the tests see which key was chosen rather than a translation.
 */
const db = { translator: { instant: (key: string) => `(${key})` } };
/**
 * Numbers the positions from `RunOrder1`; a shorter list leaves the later fields undefined.
 */
const calls = (...positions: (number | null)[]): records.RunOrders =>
  Object.fromEntries(positions.map((position, i) => [`RunOrder${i + 1}`, position]));
/** Both separators are made of blanks that do not break: one, and two. */
const readable = (text: string) => text.replaceAll('\u00a0\u00a0', 'D').replaceAll('\u00a0', 'S');

// Columns: positions, last three, the text before the last one, and the last one. With 3, 5, 2, 10
// the window moves on to 5, 2, 10. With fewer than three known positions -1 fills the gaps and is
// itself the last.
it.each([
  [[-1, -1, -1, -1, -1, -1], '-1', '', -1],
  [[7, 4, -1, -1, -1, -1], '7S4S-1', '7D4S', -1],
  [[3, -1, -1, -1, -1, -1], '3S-1S-1', '3D', -1],
  [[3, null, null, null, null, null], '3S-1S-1', '3D', -1],
  [[3, 5, 2, -1, -1, -1], '3S5S2', '3D5S', 2],
  [[3, 5, 2, 10, -1, -1], '5S2S10', '5D2S', 10],
  [[3, 5, 2, 10, 8, -1], '2S10S8', '2D10S', 8],
  [[9, 8, 7, 6, 5, 4], '6S5S4', '6D5S', 4],
])('reads the positions %j of a race', (positions, last3, exceptLast, last) => {
  const run = calls(...positions);
  expect(readable(records.getLast3RunningPosition(run))).toBe(last3);
  expect(readable(records.getLast3RunningPositionExceptLast(run))).toBe(exceptLast);
  expect(records.getLastRunningPosition(run)).toBe(last);
});

// A trial ends at its last call that is not null, without -1 as filler. The mobile text has double
// blanks between positions and a single one at its end.
it.each([
  [[2, 2, 1, 3], '2S2S1S3', '2S2S1S', '2D2D1S', '3'],
  [[2, 2, 1, null], '2S2S1', '2S2S', '2D2S', '1'],
  [[2, 1, null, null], '2S1', '2S', '2S', '1'],
  [[null, null, null, null], '', '', '', undefined],
])('reads the positions %j of a trial', (positions, all, exceptLast, mobile, last) => {
  const trial = calls(...positions);
  expect(readable(records.getDisplayRunOrder(trial))).toBe(all);
  expect(readable(records.getDisplayRunOrderExceptLast(trial))).toBe(exceptLast);
  expect(readable(records.getDisplayRunOrderExceptLastMobile(trial))).toBe(mobile);
  expect(records.getDisplayLastRunOrder(trial)).toBe(last);
});

it('takes the time after the last section that the race has', () => {
  // Section 5 is null, so section 4 counts: 8123 hundredths are 81.23 seconds, shown as 1.21.23.
  const race = { SectionTime1: 1300, CumulativeTime3: 5800, CumulativeTime4: 8123, CumulativeTime5: null };
  expect(records.getFinishTime(race)).toBe('1.21.23');
  // Without a first section time there is no result, even though cumulative times are present.
  expect(records.getFinishTime({ ...race, SectionTime1: null }, true)).toBeUndefined();
  const own = {
    SelfSectionTime1: 1310,
    SelfSectionTime3: 2290,
    SelfSectionTime4: null,
    SelfCumulativeTime3: 5897,
  };
  expect(records.getSelfFinishTime(own)).toBe('58.97');
  // One decimal cuts 58.97 to 58.9 and does not round it up to 59.0.
  expect(records.getSelfFinishTime(own, false, true)).toBe('58.9');
  expect([records.getSelfLastSectionTime(own), records.getSelfSectionNum(own)]).toEqual([2290, 3]);
  const none = { SelfSectionTime1: -1 };
  expect([records.getSelfFinishTime(none), records.getSelfFinishTime(none, true)]).toEqual(['', -1]);
  expect([records.getSelfLastSectionTime(none), records.getSelfSectionNum(none)]).toEqual([-1, 0]);
});

// 5000 - 5001 gives -1, which as a time means none, yet a real difference of one hundredth must
// still be shown.
it.each([
  [5000, 5000, '+0.00'],
  [5000, 5001, '-0.01'],
  [5000, 5010, '-0.10'],
  [-1, 5000, ''],
])('tells the difference between %i and %i', (time1, time2, shown) => {
  expect(records.getTimeDiff(time1, time2)).toBe(shown);
});

// A current weight of 0 is compared like any other, while a last weight of 0 counts as unknown.
it.each([
  [123, 120, '+3'],
  [118, 120, '-2'],
  [0, 120, '-120'],
  [120, 120, ''],
  [120, 0, ''],
  [null, 120, ''],
])('tells the weight %s after %s as "%s"', (weight, last, shown) => {
  expect(records.getJockeyWeightDifferent(weight, last)).toBe(shown);
});

// Codes up to 5 give the group by remainder: 4 % 3 + 1 = 2, so G2. A class above five has no word
// and shows its number.
it.each([
  [11, 99, '(griffins)'],
  [12, 4, '(griffins)'],
  ['11', 4, '(RaceClass_Restricted)'],
  [14, 1, '(fourYearsOld)'],
  [0, 1, 'G1'],
  [4, 1, 'G2'],
  [2, 1, 'G3'],
  [8, 3, '(RaceClass_Three)'],
  [13, 6, '6(RaceClass)'],
])('names class code %s with class %i %s', (Class, RaceClass, label) => {
  expect(records.getClassDisplayed(db, { Class, RaceClass })).toBe(label);
});

// Without a time the weekday decides: the first date is a Wednesday, the second a Saturday. With a
// time, 18:30 itself is already night.
it.each([
  ['2024-01-03', true],
  ['2024-01-06', false],
  ['2024-01-06 18:30:00', true],
  ['2024-01-06 18:29:59', false],
])('takes a first race at %s for a night meeting: %s', (start, isNight) => {
  expect(records.isNightRace(start)).toBe(isNight);
});

it('has no words for a margin that is none', () => {
  // The empty string needs its own check, because `Number('')` is 0 and just `parseInt` gives NaN.
  expect([null, undefined, 9999, 'SH', ''].map((margin) => records.getLoseLength(db, margin))).toEqual(
    Array(5).fill(''),
  );
  expect(records.getLoseLength(db, '125')).toBe(records.getLoseLength(db, 125));
});

it('keeps the dead-heat flags when they are set again', () => {
  const horses = [
    { RaceHistory: { Third2HorseID: 5, hasDeadHeats: false } },
    { RaceHistory: { Third2HorseID: null, hasDeadHeats: false } },
    {},
  ];
  records.updateHasDeadHeats(horses);
  // The flag is worked out from `Third2HorseID` each time and not toggled, so a second call
  // changes nothing. A horse without `RaceHistory` is skipped.
  records.updateHasDeadHeats(horses);
  expect(horses.map((horse) => horse.RaceHistory?.hasDeadHeats)).toEqual([true, false, undefined]);
});

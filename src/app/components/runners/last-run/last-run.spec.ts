/*
 * Checks `describeLastRun` on variations of one race in which horse 7 came second. The table
 * covers days, distance, rating and odds; the tests after it cover the first three places and a
 * horse without a run.
 */
import { expect, it } from 'vitest';
import { describeLastRun, type RaceHistory } from './last-run';

const run = {
  hasDeadHeats: false,
  IsRaceHistory: 1,
  LastRaceDaysPassed: 12,
  LastRaceDistance: 1200,
  raceCourseDisplayed: { raceCourseShortForm: 'ShatinShortForm', raceDistanceDisplayed: '12' },
  First1HorseID: 90,
  First1HorseName: 'Reef Butler',
  Second1HorseID: 7,
  Second1HorseName: 'Galepin',
  Third1HorseID: 91,
  Third1HorseName: 'Compass Ranger',
  LastWinningOdds: 65,
  FormattedWinningOdds: '6.5',
  WinningOddsColour: 3,
} as RaceHistory;
/**
 * `IsRaceHistory` 0 makes it a trial, and odds of 0 with no formatted text come out as `--`.
 */
const trial = { IsRaceHistory: 0, LastWinningOdds: 0, FormattedWinningOdds: null };
const short = 'numOfDaysBeforeShort';
const long = 'numOfDaysBeforeDetailView';

// The short wording needs a trial, a known number of days and no view mode; a single day has its
// own key before either wording counts. The two earlier odds are not in `run`, so they show as
// `--`.
it.each([
  ['a race', {}, null, { days: '12', daysUnit: long, isTrial: false, distance: '12' }],
  ['a trial', trial, null, { days: '12', daysUnit: short, isTrial: true, finalOdds: '--' }],
  [
    'a trial of yesterday',
    { ...trial, LastRaceDaysPassed: 1 },
    null,
    { days: '1', daysUnit: 'oneDayBefore' },
  ],
  ['a trial, at length', trial, 2, { daysUnit: long }],
  ['a trial without a date', { ...trial, LastRaceDaysPassed: null }, null, { days: '--', daysUnit: long }],
  ['a run without a distance', { LastRaceDistance: null }, null, { distance: '--' }],
  ['a run before the first rating', { LastHorseRating: -1 }, null, { rating: '' }],
  [
    'odds that halved',
    {},
    null,
    { finalOdds: '6.5', oddsMark: 'dropFiftyPercent', odds: ['--', '--', '6.5'] },
  ],
])('describes %s', (_, given, viewMode, expected) => {
  expect(describeLastRun({ ...run, ...given }, 7, viewMode)).toMatchObject(expected);
});

it('shows the own horse as a triangle, and no one in the place that a dead heat leaves empty', () => {
  // The id goes in as the string `'7'` while the run holds the number 7: the two are compared as
  // strings.
  const placed = (given: object) =>
    describeLastRun({ ...run, ...given }, '7', null)!.firstThree.map(
      ({ place, names }) => `${place} ${names}`,
    );
  expect(placed({})).toEqual(['1 Reef Butler', '2 ▲', '3 Compass Ranger']);
  // Horse 7 now shares first place. With no id for second, that place has no names and is dropped,
  // yet the next keeps its number 3, which is given before the filter.
  const forFirst = { First2HorseID: 7, First2HorseName: 'Galepin', Second1HorseID: null };
  expect(placed(forFirst)).toEqual(['1 Reef Butler=▲', '3 Compass Ranger']);
});

it('has nothing to say of a horse that never ran', () => {
  expect(describeLastRun({ hasDeadHeats: false }, 7, null)).toBeNull();
});

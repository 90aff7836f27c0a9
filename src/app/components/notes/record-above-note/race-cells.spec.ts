/*
 * Runs `raceCells` on one common record with a few fields replaced in each row, and compares just
 * the cells that the row names. The times pass through the formatter for tenths.
 */
import { expect, it } from 'vitest';
import { change2OneDecimal } from '#app/util/helpers/numbers';
import { type BarRecord, raceCells } from './race-cells';

const record = {
  HorseRating: 52,
  DisplayHorseRating: '52',
  LowestRating: 40,
  HighestRating: 60,
  DaysBetweenPreviousRaceDate: 28,
  daysBetweenFirstWorkoutDate: 9,
  selfSectionNum: 2,
  selfSectionTimeList: ['24.35', '22.80'],
  selfCumulativeTimeFullDisplayed: '1.09.45',
  progressiveOdds: ['--', '7.1', '6.5'],
  RunCommentsMsg: '--',
  RaceIncidentMsg: '「浪花」出閘笨拙。',
  runningPositionExceptLast: '',
  alHorseGear: [],
  shortCommentList: [],
  displayTopThreeHorses: [],
  displayDeadHeat: [],
} as unknown as BarRecord;

// A trial counts if it is more recent than the last race: 9 days against 28 gives '9', 30 against
// 28 gives nothing. With 0 days since a race there was none before, so the trial cell is filled
// anyway, and -1 becomes '--'.
it.each<[string, Partial<BarRecord>, Partial<ReturnType<typeof raceCells>>]>([
  ['times in tenths', {}, { ownTime: '1.09.4', ownLast: '22.8' }],
  ['a range of ratings', {}, { ratingRange: '40-60' }],
  ['none without a rating', { HorseRating: -1 }, { ratingRange: '' }],
  ['a trial since the last race', {}, { daysSinceTrial: '9' }],
  ['none that lies further back', { daysBetweenFirstWorkoutDate: 30 }, { daysSinceTrial: '' }],
  [
    'a first race without a trial',
    { DaysBetweenPreviousRaceDate: 0, daysBetweenFirstWorkoutDate: -1 },
    { daysSinceTrial: '--' },
  ],
  ['odds of which one is known', {}, { odds: ['--', '7.1', '6.5'] }],
  ['no odds at all', { progressiveOdds: ['--', '--', '--'] }, { odds: [] }],
  ['a report without the name, and no comment', {}, { report: '出閘笨拙。', runComment: '' }],
])('says %s, and leaves the record as it is', (_, given, expected) => {
  // Frozen, so that a write to one of the record's own fields throws; the lists within are not
  // frozen.
  const race = Object.freeze({ ...record, ...given });
  expect(raceCells(race, change2OneDecimal)).toMatchObject(expected);
});

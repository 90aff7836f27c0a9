/*
 * Checks how one trial record turns into the texts of its row. Each case lays a few changed fields
 * over one common record, passes it to describeTrial without the all-gear flag, and compares only
 * the fields that the case names.
 */
import { expect, it } from 'vitest';
import { type BarrierTrialRecord } from '#app/model/barrier-trial';
import { Constants } from '#app/util/constants';
import { describeTrial } from './trial-line';

/**
 * The triangle at index 1 marks the horse itself, so its dead heat is read from
 * displayDeadHeat[1].
 */
const second = {
  FinishPlace: 2,
  Scratched: 0,
  ResultType: 1,
  Draw: null,
  horseGearList: ['B', 'TT-', 'XB', 'H'],
  RaceCourse: 0,
  TrackType: 'turfShort',
  DisplayTopThreeHorses: ['Reef Butler', Constants.CHAR_TRIANGLE, 'Compass Ranger'],
  displayDeadHeat: [false, false, false],
} as unknown as BarrierTrialRecord;

it.each([
  ['a place', {}, { place: '2', isDeadHeat: false, draw: '--', track: '', gear: 'B XB H', hasPassed: true }],
  ['its track at Conghua alone', { RaceCourse: 2 }, { track: 'turfShort' }],
  ['a shared place', { displayDeadHeat: [false, true, true] }, { isDeadHeat: true }],
  [
    'an examination to come',
    { ResultType: 0 },
    { outcome: 'BarrierTrialResult_RequiredToOVE', hasPassed: false },
  ],
  ['a withdrawal', { Scratched: 1, FinishPlace: null }, { place: '--', outcome: '' }],
])('says of %s what a paper would', (_, given, expected) => {
  expect(describeTrial({ ...second, ...given })).toMatchObject(expected);
});

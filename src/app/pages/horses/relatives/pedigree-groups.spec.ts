/*
 * Checks which columns groupsOf marks as today's for a given track, race distance and going.
 */
import { expect, it } from 'vitest';
import { RaceTrackType, TrackCondition } from '#app/util/enums/index';
import { groupsOf } from './pedigree-groups';

const { ShaTinTurfTrack, HappyValleyTurfTrack, AllWeatherTrack } = RaceTrackType;
const {
  TrackCondition_T_Good,
  TrackCondition_T_GoodToYielding,
  TrackCondition_AW_Good,
  TrackCondition_Sealed,
  TrackCondition_AW_RainAffected,
} = TrackCondition;

// A missing distance or going marks no column of its kind, nor does a going of the other surface,
// so a row may expect two names, one or none.
it.each([
  ['a mile is a mile on every track', HappyValleyTurfTrack, 1400, TrackCondition_T_Good, 'Miler GoodFirm'],
  ['also the other way round', ShaTinTurfTrack, 1650, TrackCondition_T_GoodToYielding, 'Miler YieldHeavy'],
  ['beyond the last band', ShaTinTurfTrack, 2400, null, 'Long'],
  ['a going of the other surface', AllWeatherTrack, 1200, TrackCondition_T_Good, 'Short'],
  ['a dry track', AllWeatherTrack, undefined, TrackCondition_AW_Good, 'Dry'],
  ['a sealed track', AllWeatherTrack, undefined, TrackCondition_Sealed, 'Wet'],
  ['a track that is neither dry nor wet', AllWeatherTrack, undefined, TrackCondition_AW_RainAffected, ''],
])('marks what the race is run on: %s', (_, track, metres, going, marked) => {
  // Distances stand before goings in the result, which fixes the order of the joined names, as in
  // Miler GoodFirm.
  const today = groupsOf(track, metres, going).filter(({ isToday }) => isToday);
  expect(today.map(({ group }) => group).join(' ')).toBe(marked);
});

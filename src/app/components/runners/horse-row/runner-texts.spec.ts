/*
 * Checks `describeRunner` by laying one or two changed fields over a shared horse and comparing
 * just the texts that those fields decide. The table runs in Chinese; the last test sets Chinese
 * and English side by side.
 */
import { expect, it } from 'vitest';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { describeRunner } from './runner-texts';

/**
 * A plain runner whose zeros and nulls leave allowance, rating change, grade and result empty, so
 * that a case shows the effect of its own fields. The cast is needed because it carries only part
 * of a `RaceCardHorse`.
 */
const runner = {
  HorseName: '風鈿',
  DateOfBirth: '2020-08-18 00:00:00',
  RaceColour: null,
  Draw: 3,
  JockeyName: '馬天樂',
  Allowance: 0,
  HorseRating: 60,
  DisplayHorseRating: '60',
  RatingChange: '0',
  RatingTrend: 0,
  HorseWeight: 1033,
  HorseGearList: ['TT'],
  AlertTotalGrade: 0,
  FinishPlace: null,
} as unknown as RaceCardHorse;

// Five pieces of gear split after the third. A place picks its medal at index place - 1, so 14
// finds none, and 18 reads `PU` instead of a number. `Scratched: 1` wins over any place.
it.each([
  ['no jockey yet', { JockeyName: '' }, { jockey: '--', allowance: '' }],
  ['a young jockey', { Allowance: 10 }, { jockey: '馬天樂', allowance: '-10' }],
  ['no draw yet', { Draw: null }, { draw: '-' }],
  ['a first start', { HorseRating: -1, RatingChange: '0' }, { rating: '--', ratingChange: '' }],
  ['a lower rating', { RatingChange: '-3' }, { rating: '60', ratingChange: '-3' }],
  ['a horse not weighed yet', { HorseWeight: 0 }, { horseWeight: null }],
  ['much gear', { HorseGearList: ['B', 'TT', 'XB', 'H-', 'SR'] }, { gear: 'B TT XB', moreGear: 'H- SR' }],
  ['the second grade', { AlertTotalGrade: 2 }, { gradeIcon: './assets/imgs/grade-B.svg' }],
  ['no grade', {}, { gradeIcon: '', result: null }],
  ['a winner', { FinishPlace: 1 }, { result: { medal: './assets/imgs/ico-medals-1.svg', text: '1' } }],
  ['a tailender', { FinishPlace: 14 }, { result: { medal: undefined, text: '14' } }],
  ['a scratched runner', { Scratched: 1, FinishPlace: 22 }, { result: null }],
  ['a horse pulled up', { FinishPlace: 18 }, { result: { medal: undefined, text: 'PU' } }],
])('describes %s', (_, given, expected) => {
  expect(describeRunner({ ...runner, ...given }, false)).toMatchObject(expected);
});

it('spreads short Chinese names and rings the draw; English has both plain', () => {
  expect(describeRunner(runner, false)).toMatchObject({ nameParts: ['風', '鈿'], draw: '③' });
  const english = describeRunner({ ...runner, HorseName: 'Galepin' }, true);
  expect(english).toMatchObject({ nameParts: ['Galepin'], draw: '3' });
});

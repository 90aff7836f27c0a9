/*
 * Checks `figuresOf` row by row: each row changes a few fields of one base horse, picks a single
 * figure by name and states its value, change and, for some, a word.
 */
import { expect, it } from 'vitest';
import { type HorseHeader } from '#app/model/horse-header';
import { type FigureName, figuresOf } from './horse-figures';

/**
 * It has no `HorseDistanceRaceCount`, so the distance record comes out as "--", while the career
 * gives 3-0-1/24.
 */
const horse = {
  Draw: 7,
  Weight: 126,
  JockeyWeightDifferent: '+3',
  HorseRating: 60,
  DisplayHorseRating: '60',
  RatingChange: '-2',
  LowestRating: 52,
  HighestRating: 67,
  HorseWeight: 1033,
  HorseWeightDifferent: '-12',
  HorseGearList: ['B', 'TT'],
  HorseFirstPosCount: 3,
  HorseSecondPosCount: 0,
  HorseThirdPosCount: 1,
  HorseRaceCount: 24,
} as unknown as HorseHeader;

// "+0" and "0" count as zero and "--" is not a number, so all three leave the change empty. A
// rating of 0 is still a value; only one below 0 is missing.
it.each<[string, Partial<HorseHeader>, FigureName, [value: string, change: string, word?: string]]>([
  ['the draw', {}, 'draw', ['⑦', '']],
  ['no draw yet', { Draw: 0 }, 'draw', ['--', '']],
  ['a heavier weight', {}, 'weight', ['126', '+3']],
  ['the same weight', { JockeyWeightDifferent: '+0' }, 'weight', ['126', '']],
  ['the weight of a first start', { JockeyWeightDifferent: '--' }, 'weight', ['126', '']],
  ['no weight yet', { Weight: null }, 'weight', ['--', '']],
  ['an apprentice', { Allowance: 5 }, 'allowance', ['-5', '']],
  ['a lower rating', {}, 'rating', ['60', '-2', undefined]],
  ['the same rating', { RatingChange: '0' }, 'rating', ['60', '', undefined]],
  ['a rating that sank to nothing', { HorseRating: 0 }, 'rating', ['0', '-2', undefined]],
  [
    'a new horse',
    { HorseRating: -1, LowestRating: -1, HighestRating: -1 },
    'rating',
    ['--', '', 'newHorseRating'],
  ],
  ['the range of the ratings', {}, 'range', ['52-67', '']],
  ['no range without a rating', { HorseRating: -1 }, 'range', ['--', '']],
  ['half a range', { LowestRating: -1 }, 'range', ['--', '']],
  ['a horse not weighed yet', { HorseWeight: 0 }, 'body', ['--', '']],
  ['a lighter horse', {}, 'body', ['1033', '-12']],
  ['no gear', { HorseGearList: [] }, 'gear', ['--', '']],
  ['a record', {}, 'career', ['3-0-1/24', '']],
  ['no record known', {}, 'distance', ['--', '']],
])('says %s', (_, given, name, [value, change, word]) => {
  // Label and unit are not compared, and a word only where the row names one.
  expect(figuresOf({ ...horse, ...given })[name]).toMatchObject(
    word ? { value, change, word } : { value, change },
  );
});

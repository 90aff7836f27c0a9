/*
 * Checks the order of the board for the three ways of counting: places of the day, points of the
 * server, and favourites. The same four people serve each case, listed in none of the expected
 * orders.
 */
import { expect, it } from 'vitest';
import { type BoardRow } from '#app/model/board-row';
import { HORSE_FAV_TYPE } from '#app/util/enums/preferences';
import { inOrder } from './challenge-order';

const { FAV, NORMAL, HIDE } = HORSE_FAV_TYPE;

/** By the places of their runners today, and their marks. */
const person = (
  name: string,
  points: number | null,
  wins: number,
  places: number[],
  marks: number[] = [NORMAL],
) =>
  ({
    ...{ name, points, season: [wins, 0, 0, 9] },
    races: [places.map((FinishPlace) => ({ FinishPlace })), marks.map((FavType) => ({ FavType }))],
  }) as unknown as BoardRow;

const ROWS = [
  person('Dee', null, 9, [5]),
  person('Cob', 0, 7, [2, 2], [FAV, FAV]),
  person('Bay', 6, 7, [1], [FAV, HIDE]),
  person('Asp', 12, 9, [5]),
];

// Cob's two seconds make 2 x 6 = 12, level with Bay's win, and the count of firsts decides. Dee's
// null counts as -1, below Cob's 0. A hidden horse is no favourite, so Cob leads Bay by two to
// one.
it.each([
  // Twelve points each, and one of them has won.
  ['the challenge by the places of the day', true, false, ['Bay', 'Cob', 'Asp', 'Dee']],
  ['the challenge by the server, who takes no part last', true, true, ['Asp', 'Bay', 'Cob', 'Dee']],
  ['favourites', false, false, ['Cob', 'Bay', 'Asp', 'Dee']],
])('puts them in order: %s', (_, isChallenge, usesServerPoints, names) => {
  expect(inOrder(ROWS, isChallenge, usesServerPoints).map(({ name }) => name)).toEqual(names);
});

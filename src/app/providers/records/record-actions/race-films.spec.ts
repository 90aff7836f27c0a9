/*
 * Checks which films `filmsOf` offers, and in what order, with today held at 14 January 2026.
 */
import { expect, it } from 'vitest';
import { RaceCourse } from '#app/util/enums/course';
import { filmsOf } from './race-films';

const { RaceCourse_Shatin: shaTin, RaceCourse_CongHua: conghua } = RaceCourse;
const always = ['replay-full', 'patrol'];

// Days compare as text: "2026-01-07 12:45:00" sorts after "2026-01-07", so a time of day does not
// cost the first day its drone film.
it.each([
  ['before films from the air', '2026-01-06', shaTin, true, [...always, 'leading', 'pass-through']],
  ['since then', '2026-01-07 12:45:00', shaTin, true, [...always, 'leading', 'drone', 'pass-through']],
  ['of today', '2026-01-14', shaTin, true, [...always, 'leading', 'drone']],
  ['known by a record alone', '2026-01-13 19:15:00', shaTin, false, [...always, 'leading', 'drone']],
  ['at Conghua', '2026-01-11', conghua, true, always],
])('offers the films of a race %s', (_, day, course, hasResult, films) => {
  const found = filmsOf(day, course, '2026-01-14 20:41:00', hasResult);
  expect(found.map(({ category }) => category)).toEqual(films);
});

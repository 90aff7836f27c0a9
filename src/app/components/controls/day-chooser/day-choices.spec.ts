/*
 * Checks what is offered beside a chosen day, and where a year or month leads, on days of three
 * years with one date that occurs twice.
 */
import { expect, it } from 'vitest';
import { choicesBeside, latestIn } from './day-choices';

const day = (id: string) => ({ id, notes: [] });
const days = [
  day('2024-12-27'),
  day('2025-03-04'),
  day('2025-11-11'),
  day('2025-11-25'),
  day('2025-11-25 2'),
  day('2026-01-06'),
];

it('offers the months of the year and the days of the month, with every day of a date', () => {
  // This day is a new object, found by its id at index 3, so its neighbours are 2 and 4.
  expect(choicesBeside(day('2025-11-25'), days)).toEqual({
    year: '2025',
    month: '2025-11',
    years: ['2024', '2025', '2026'],
    months: ['2025-03', '2025-11'],
    days: days.slice(2, 5),
    before: days[2],
    after: days[4],
  });
  expect(choicesBeside(days[5]!, days)).toMatchObject({ before: days[4], after: undefined });
});

it('goes to the last day of a year or month', () => {
  expect(latestIn('2025', days)).toBe(days[4]);
  expect(latestIn('2025-03', days)).toBe(days[1]);
});

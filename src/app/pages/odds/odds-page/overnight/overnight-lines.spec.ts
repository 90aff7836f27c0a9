/*
 * Checks how captured odds become the lines, cells and popover records of the night, on plain
 * objects without an Angular test bed. One night of three captures goes through listedCaptures and
 * overnightRows to overnightRequest; the other cases call runnerLines and pairLines directly. Odds
 * are stored as ten times the figure shown, so 80 reads 8.0.
 */
import { expect, it } from 'vitest';
import { type TimedRunner } from '#app/components/odds/scrolling-time-grid/time-table';
import { type Capture } from '#app/providers/odds/odds-engine/overnight-odds';
import {
  gridOf,
  listedCaptures,
  overnightRequest,
  overnightRows,
  pairLines,
  runnerLines,
} from './overnight-lines';

/**
 * A fall from 10 to 8.0 is exactly 20%, so the first case below stands right on the limit and
 * expects a mark; falls of 11.1% and 10.0% expect none.
 */
const LIMITS = { oddSettingUpLastMin: 20, oddSettingDownLastMin: -20, maxDividend: 0, minBetAmount: 0 };
/**
 * Files the odds under pool 1. Object.entries yields the runner numbers as strings, and a Map does
 * not match "1" with 1, hence the `+num`.
 */
const capture = (
  time: string,
  isKey: boolean,
  odds: Record<number, [odds: number, money: number]>,
): Capture => ({
  time,
  isKey,
  runners: { 1: new Map(Object.entries(odds).map(([num, [odds, money]]) => [+num, { odds, money }])) },
  money: {},
});
/** The newest first. Runner 2 lacks the capture of 19:00. */
const NIGHT = [
  capture('20:00', true, { 1: [80, 900], 2: [50, 10] }),
  capture('19:00', false, { 1: [90, 500] }),
  capture('18:00', true, { 1: [100, 400], 2: [50, 10] }),
];
const RUNNERS = [1, 2].map((HorseNum) => ({
  RaceID: 1,
  HorseID: HorseNum,
  HorseNum,
  HorseName: '',
})) as TimedRunner[];

// Without the 19:00 capture, 20:00 is measured against 18:00: 100 to 80 is 20.0%, and 900 - 400 =
// 500 of money, told as 50. With it, 90 to 80 is 11.1% and 900 - 500 = 400, told as 40. The oldest
// has no former odds and counts its money whole.
it.each([
  ['key times', 0, ['8.0 drop 10→8.0 20.0% 50', '10  --→10 % 40'], ['5.0', '5.0']],
  [
    'every hour',
    1,
    ['8.0  9.0→8.0 11.1% 40', '9.0  10→9.0 10.0% 10', '10  --→10 % 40'],
    ['5.0', '--', '5.0'],
  ],
])('measures odds against the capture listed before: %s', (_, listing, first, second) => {
  const captures = listedCaptures(NIGHT, listing);
  const rows = overnightRows(captures, RUNNERS, 1, LIMITS).map(({ cells }) =>
    captures.map(({ time }) => cells.get(time)!),
  );
  const told = rows[0]!.map(({ text, mark, line }) => {
    const { PrevOdd, OddValue, displayOddChange, displayBetMoneyNumber } = overnightRequest(
      line,
      document.body,
    )!.odds as never as Record<string, string>;
    return `${text} ${mark} ${PrevOdd}→${OddValue} ${displayOddChange}% ${displayBetMoneyNumber}`;
  });
  expect(told).toEqual(first);
  expect(rows[1]!.map(({ text }) => text)).toEqual(second);
  // Where there were no odds, there is nothing to tell.
  expect(rows[1]!.map(({ line }) => !!overnightRequest(line, document.body))).toEqual(
    second.map((text) => text !== '--'),
  );
});

it('reckons a move from the odds as they are shown', () => {
  const [now, before] = [228, 366].map((odds) => capture('', true, { 1: [odds, 0] }));
  const [line] = runnerLines(1, 1, LIMITS, now!, before);
  expect([line!.prevOddFormatted, line!.oddFormatted]).toEqual(['36', '22']);
  // From the shown figures, (22 - 36) / 36 is -38.9%; the stored 228 and 366 would give -37.7%.
  expect(line!.oddChange.toFixed(1)).toBe('-38.9');
});

it('has each pool of one capture in the form of its list or grid', () => {
  // Three lines are asked for though the capture holds two runners: the third still gets one, with
  // zeros, so that the index stays the number less one.
  const wins = runnerLines(3, 1, LIMITS, NIGHT[0]!, NIGHT[2]);
  expect(wins.map(({ odd, prevOdd, scratched }) => [odd, prevOdd, scratched])).toEqual([
    [80, 100, false],
    [50, 50, false],
    [0, 0, false],
  ]);
  const pair = (Horse1: number, Horse2: number, OddValue: number) => ({
    ...{ Horse1, Horse2, OddValue },
    ...{ PoolType: 3, CaptureTime: '', FormattedOddsValue: '', ColourCode: 0 },
  });
  const quinellas = gridOf(pairLines(3, LIMITS, [pair(1, 2, 60), pair(2, 3, 0)], [pair(1, 2, 120)]));
  expect(quinellas.map(({ Horse1, Horse2, text, mark }) => `${Horse1}-${Horse2} ${text} ${mark}`)).toEqual([
    '1-2 6.0 dropDouble',
    '2-3 -- ',
  ]);
});

/*
 * Pins down which odds moves count as sharp for a user, how repeats are dropped, how moves are
 * classed and how the history is sorted. The tests build a state with one race and thresholds of
 * 20 percent either way, then vary a single move that would pass by default. Times are set
 * relative to the start of that race, as the distance from it decides which settings apply.
 */
import { expect, it } from 'vitest';
import { OddsChangeType, PoolType } from '#app/util/enums/odds';
import { OddsState } from './odds-in-memory';
import {
  checkIfUpdateKeyRecords,
  checkOddChangeDataAgainstUserSettings,
  getUserOddChange,
  sortSharpMovesRacesOdds,
} from './sharp-moves';

/**
 * The offset is spelled out so that the moment does not depend on the time zone of the machine; it
 * matches the race's RaceDateTime below.
 */
const START = Date.parse('2026-03-01T13:00:00+08:00');
const MINUTE = 60_000;
const WIN = PoolType.Dividend_Win;

function state(settings: object = {}): OddsState {
  const races = [{ RaceID: 9, RaceNum: 1, RaceDateTime: '2026-03-01 13:00:00' }];
  const open = { oddSettingUpLastMin: 20, oddSettingDownLastMin: -20 };
  return Object.assign(new OddsState(), { races, ...open, ...settings });
}

/**
 * A drop of 50 percent half an hour before the start, which passes the default thresholds, so a
 * failing case fails through its own change.
 */
const move = (change: object = {}) => ({
  ...{ horse: '4', odd: 50, prevOdd: 100, oddChange: -50, betMoney: 100, time: START - 30 * MINUTE },
  ...change,
});

// Odds and bet money are compared with ten times the setting: a ceiling of 20 lets 200 through and
// stops 201, while a minimum of 5 needs more than 50. The ceiling and the thresholds are
// inclusive, the minimum bet is not.
it.each([
  ['odds above the ceiling', { winMaxDividend: 20 }, { odd: 201 }, false],
  ['odds at the ceiling', { winMaxDividend: 20 }, { odd: 200 }, true],
  ['a small rise', {}, { oddChange: 15 }, false],
  ['a rise at the threshold', {}, { oddChange: 20 }, true],
  ['a small drop', {}, { oddChange: -15 }, false],
  ['a drop at the threshold', {}, { oddChange: -20 }, true],
  ['no change', {}, { oddChange: 0 }, true],
  ['bet money at the limit of 50', { wMinBetAmount: 5 }, { betMoney: 50 }, false],
  ['bet money of 51 above it', { wMinBetAmount: 5 }, { betMoney: 51 }, true],
])('filters %s', (_, settings, change, passes) => {
  const user = state(settings);
  expect(getUserOddChange(user, [move(change)], WIN, 9)).toHaveLength(passes ? 1 : 0);
  expect(checkOddChangeDataAgainstUserSettings(user, move(change), WIN)).toBe(passes);
});

it('drops a repeat within ten minutes and gives the newest first', () => {
  const at = (minutes: number, odd: number, prevOdd: number) =>
    move({ time: START - 40 * MINUTE + minutes * MINUTE, odd, prevOdd });
  // The second move is dropped: 44 is within a tenth of 45, 49 within a tenth of 50, and six
  // minutes is less than ten. The third is measured against the first, the last one kept, and so
  // is eleven minutes away; measured against the dropped one it would be five and fail.
  const moves = [at(0, 45, 50), at(6, 44, 49), at(11, 44, 49)];
  expect(getUserOddChange(state(), moves, WIN, 9)).toEqual([moves[2], moves[0]]);
});

it.each([
  [-121, 'night'],
  [-119, 'race day'],
  [119, 'race day'],
])('uses the right settings %i minutes from the start', (minutes, set) => {
  // Only the settings of the night let this move through.
  const user = state({ wMinBetAmount: 100, wMinBetAmount24: 0 });
  const kept = getUserOddChange(user, [move({ time: START + minutes * MINUTE })], WIN, 9);
  expect(kept).toHaveLength(set === 'night' ? 1 : 0);
});

it('lets a like move of the same runner count again after two minutes', () => {
  const list = [move({ time: START })] as never;
  // Exactly two minutes still counts as a repeat, since the gap must be larger than that.
  expect(checkIfUpdateKeyRecords(move({ time: START + 2 * MINUTE }), list)).toBe(false);
  expect(checkIfUpdateKeyRecords(move({ time: START + 3 * MINUTE }), list)).toBe(true);
  expect(checkIfUpdateKeyRecords(move({ time: START, horse: '5' }), list)).toBe(true);
});

it('names the class of a move by the thresholds of the user, hot never', () => {
  // The thresholds are 20 and -20: 19 stays normal, 20 reaches the class and 40, twice as much,
  // the double one.
  const classes = [-19, -20, -40, -99, 19, 20, 40].map((change) =>
    state().getColorType(change, WIN, 50, 100),
  );
  const { Normal, Decreasing, DecreasingDouble, Increasing, IncreasingDouble } = OddsChangeType;
  expect(classes).toEqual([
    ...[Normal, Decreasing, DecreasingDouble, DecreasingDouble],
    ...[Normal, Increasing, IncreasingDouble],
  ]);
});

it('reads the stored settings, a drop as a negative percentage', () => {
  const user = state();
  user.takeOddSettings([
    { Type: 0, OddInc: 35, OddDec: 25, WMaxDividend: 20, OddAlertQpMinBetAmount: 7 },
    { Type: 1, OddInc: 40, OddDec: 30 },
  ]);
  // The win ceiling of 20 does not carry over to this pool. Its own stays 0, which the filter
  // takes as no ceiling.
  expect(user.getUserOddSettings(PoolType.Dividend_QuinellaPlace, 0)).toEqual({
    oddSettingUpLastMin: 35,
    oddSettingDownLastMin: -25,
    maxDividend: 0,
    minBetAmount: 7,
  });
  expect(user.getLastMinOddSettings(1)).toMatchObject({
    oddSettingUpLastMin24: 40,
    oddSettingDownLastMin24: -30,
  });
});

it('orders the history by time, then pool, then runners', () => {
  const line = (minute: number, poolType: number, horseNum1: string, horseNum2?: string) =>
    ({ time: START + minute * MINUTE, poolType, horseNum1, horseNum2 }) as never;
  // Runners are compared as numbers: 3 comes before 10, which sorting as text would reverse.
  const sorted = [line(7, 2, '1'), line(5, 1, '7'), line(5, 3, '2', '3'), line(5, 3, '2', '10')];
  expect(sortSharpMovesRacesOdds([sorted[3], sorted[1], sorted[2], sorted[0]])).toEqual(sorted);
});

/*
 * Checks how a runner's rankings are summed up from the two-minute mark on, and that taking a race
 * in leaves its input alone.
 */
import { expect, it } from 'vitest';
import { type OverseasItem } from './odds-in-memory';
import { extractFromTwoMinMark, getOverseasRealtimeSummary, takeOverseasOdds } from './overseas-odds';

/**
 * Full half minutes get version 1, which counts as regular; -95 % 30 is -5, so it gets 2.
 */
const item = (timeInSeconds: number, w: number): OverseasItem => ({
  time: timeInSeconds / 5,
  timeInSeconds,
  w,
  p: 0,
  wVersion: timeInSeconds % 30 ? 2 : 1,
});

it('shows the highest ranking since the last regular item, and on that item the highest before it', () => {
  const data = [item(-90, 2), item(-95, 1), item(-115, 3), item(-120, 2), item(-150, 1)];
  const summary = getOverseasRealtimeSummary(extractFromTwoMinMark({ num: 1, data }))!;
  expect(summary.realtimeData).toMatchObject({ w: 2, p: 0 });
  expect(summary.newOddsData.map(({ timeInSeconds }) => timeInSeconds)).toEqual([-90, -95, -115, -120]);
  // Oldest first, the highest goes 2, 3, 3; the item at -90 takes that 3 and starts again from its
  // own 2.
  expect(data[0]).toMatchObject({ isRegular: true, originalW: 2, replaced_w: 3 });
  // The mark itself only opens the window: regular items must come after it.
  expect(data[3].isRegular).toBe(false);
  expect(extractFromTwoMinMark({ num: 1, data: data.slice(0, 3) })).toBeUndefined();
});

it('takes a race in without changing what it was given', () => {
  const given = {
    raceId: 9,
    horses: [
      {
        num: 1,
        data: [
          { ...item(-150, 1), time: 30 },
          { ...item(-120, 1), time: 24 },
        ],
      },
    ],
  };
  const taken = takeOverseasOdds(given);
  expect(taken.horses[0].data.map(({ time }) => time)).toEqual([-24, -30]);
  // Had the first call negated the given times in place, this one would turn them positive again.
  expect(takeOverseasOdds(given)).toEqual(taken);
});

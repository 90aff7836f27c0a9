/*
 * Runs the statistics loader against a database stub whose six list queries all answer with the
 * shared rows, or throw while the broken flag is up. A real race card state stands in for the
 * manager, so what a load wrote is read straight from its fields. The tests cover order and
 * filtering per list, a race change during a load, and failed loads before and after a good one.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { type RaceCardHorse } from '#app/model/race-card-horse';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { DbProvider } from '#app/providers/data/db';
import { partOf } from '#app/providers/data/testing/part-of';
import { RaceCardState } from '#app/providers/races/race-card-manager/race-card-state';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { RaceLoadingMessage } from './race-loading-message';
import { StatisticsLoader } from './statistics-loader';

type Row = Record<string, number | null>;

/** The same rows for all lists: each takes the columns that it is ordered by. */
let rows: Row[];
let isBroken: boolean;
let state: RaceCardState;
let loader: StatisticsLoader;

beforeEach(() => {
  isBroken = false;
  // Looks at both variables when it is called, not when the stub is built, so a test can change
  // the answer between two loads of the same loader.
  const read = async () => {
    if (isBroken) throw new Error('disk');
    return rows;
  };
  const db = {
    ...{ getHorseDistanceResultByRaceID: read, getStatRating: read, getDrawStatistics: read },
    ...{ getFastestFinishTimes: read, getFastestLastSections: read, getJockeyTrainerResults: read },
  };
  state = new RaceCardState();
  TestBed.configureTestingModule({
    providers: [
      StatisticsLoader,
      { provide: CustomStorageProvider, useValue: { get: () => null } },
      { provide: DbProvider, useValue: db },
      { provide: RaceCardManagerProvider, useValue: state },
      { provide: RaceLoadingMessage, useValue: { sectionLoadingComplete: () => {} } },
    ],
  });
  loader = TestBed.inject(StatisticsLoader);
});

/**
 * Places left out count as 0, so places(2) is two wins and nothing else; only the wins can be
 * null, for a horse without a value.
 */
const places = (first: number | null, second = 0, third = 0, fourth = 0): Row => ({
  horseDistanceFirstPosCount: first,
  horseDistanceSecondPosCount: second,
  horseDistanceThirdPosCount: third,
  horseDistanceFourthPosCount: fourth,
});

// Numbers are positions in the list, from 1. In the first case 2 wins beat 1 win with 9 seconds, a
// fourth place parts horses 5 and 4, and the null row would come fifth, which the limit of 4 cuts
// off. Among the ratings -3 still stands before null.
it.each<[keyof RaceCardState, Row[], number[]]>([
  [
    'distanceSimple',
    [places(null), places(1, 9, 9), places(2), places(0, 0, 1), places(0, 0, 1, 1)],
    [3, 2, 5, 4],
  ],
  [
    'ratingList',
    [{ WAdv: null }, { WAdv: -3 }, { WAdv: 3, PAdv: 1 }, { WAdv: 3, PAdv: 2 }, { WAdv: 0 }],
    [4, 3, 5, 2, 1],
  ],
  ['statsListTotal', [{ SelfTotalTime: null }, { SelfTotalTime: 7050 }, { SelfTotalTime: 6999 }], [3, 2, 1]],
  [
    'jockeyTrainerResults',
    [
      { PlacePercentage: 50, FirstPosCount: 1, WinPercentage: 40 },
      { PlacePercentage: 50, FirstPosCount: 2 },
      { PlacePercentage: 60 },
    ],
    [3, 2, 1],
  ],
  [
    'drawStat',
    [{ WinPercentage: 9 }, { WinPercentage: 30, Scratched: 1 }, { WinPercentage: 20 }, { HorseNum: -1 }],
    [3, 1],
  ],
])('puts the best of %s first, and none that does not start', async (list, values, expected) => {
  // The row is spread last, so a case can override the defaults: HorseNum -1 or Scratched 1 takes
  // a horse out of the starters. Both spellings of the number are needed, as the distance list
  // breaks ties by horseNum while the filter reads HorseNum.
  rows = values.map((row, i) => ({ HorseID: i, HorseNum: i + 1, horseNum: i + 1, Scratched: 0, ...row }));
  await loader.load(7);
  expect((state[list] as unknown as Row[]).map(({ HorseNum }) => HorseNum)).toEqual(expected);
});

it('shows nothing of the race before', async () => {
  rows = [{ HorseID: 1, HorseNum: 1, Scratched: 0 }];
  state.statisticsHorses = [partOf<RaceCardHorse>({ HorseID: 1, HorseName: 'Old' })];
  const former = loader.load(7);
  // Gives the first load a turn of the event loop before the race changes under it.
  await new Promise((resolve) => setTimeout(resolve, 0));
  state.statisticsHorses = [partOf<RaceCardHorse>({ HorseID: 2, HorseName: 'New' })];
  rows = [{ HorseID: 2, HorseNum: 5, Scratched: 0 }];
  await Promise.all([loader.load(8), former]);
  expect(state.drawStat.map(({ horse }) => horse?.HorseName)).toEqual(['New']);
});

it('says that there is nothing to show, and keeps lists that cannot be renewed', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  rows = [{ HorseID: 1, HorseNum: 1, Scratched: 0 }];
  isBroken = true;
  await loader.load(7);
  expect(loader.hasFailed).toBe(true);
  isBroken = false;
  await loader.load(7);
  isBroken = true;
  await loader.load(7);
  // The last load failed too, but the row from the second is still in the state, and an error
  // counts as failure only while drawStat is empty.
  expect([loader.hasFailed, state.drawStat.length]).toEqual([false, 1]);
});

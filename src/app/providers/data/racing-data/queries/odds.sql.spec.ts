/*
 * Checks the odds queries against a sample database, and two helpers that need none. The first
 * hook opens the database and picks the race that most tests read. Tests that need other rows or a
 * lost table make that change through `pretend` and query the handle it passes on.
 */
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { openSampleDb, pretend, type SampleDb, valueOf } from '#app/providers/data/testing/sample-db';
import * as odds from './odds';

let db: SampleDb;
/** Race 5 of the day, which has odds from the night before. */
let raceId: number;
beforeAll(async () => {
  db = await openSampleDb();
  raceId = await valueOf(db, 'SELECT MAX(ID) - 5 FROM Race');
});
afterAll(() => db.dispose());

it('reads the pair odds of the night by capture', async () => {
  const latest = await odds.getOvernightQuinellaOddsTable(db, raceId);
  expect(latest.qOddsList[0]).toMatchObject({ Horse1: 1, Horse2: 2, PoolType: 3 });
  expect(latest.qpOddsList).toEqual([]);
  expect(latest.horsePreferences).toHaveLength(16);
  const [key, all] = await Promise.all(
    [0, 1].map((type) => odds.getHotTrendQQPOdd(db, raceId, type, '1', '2')),
  );
  expect(all!.size).toBeGreaterThan(key!.size);
  // Keys are capture times, and their order as text must be their order in time, because the last
  // entry is compared with the latest odds.
  expect([...key!.keys()]).toEqual([...key!.keys()].sort());
  expect([...key!.values()].at(-1)).toEqual(latest.qOddsList);
  const times = [...key!.keys()];
  // Both bounds are inclusive: asking from the second time to the last must return each capture
  // but the first.
  const money = await odds.getPreRacePoolBetMoneyPerTimeStamp(db, raceId, 0, times[1]!, times.at(-1)!);
  expect(money.map((capture) => capture.CaptureTime)).toEqual(times.slice(1));
  expect(money[0]!.pools.map((pool) => pool.PoolType)).toEqual([1, 2, 3, 4]);
});

it('reads the win and place odds of the night, the newest capture first', async () => {
  const captured = await odds.getOvernightOdds(db, raceId);
  const times = captured.map(({ CaptureTime }) => CaptureTime);
  expect(times).toEqual([...times].sort().reverse());
  // Many rows share a capture, so the set counts the captures themselves, 24 of them. Runner 7 has
  // 23 win rows, one less.
  expect(new Set(times).size).toBe(24);
  expect(new Set(captured.map(({ PoolType }) => PoolType))).toEqual(new Set([1, 2]));
  // A bet office missed one of runner 7.
  expect(captured.filter(({ HorseNum, PoolType }) => HorseNum === 7 && PoolType === 1)).toHaveLength(23);
});

it('adds up the hot money, and says -1 for none', async () => {
  expect(await odds.getTotalHotMoney(db, raceId, 1)).toBeGreaterThan(0);
  // No race has this id. The dropped table below gives the same -1, so a failed read looks like no
  // money.
  expect(await odds.getTotalHotMoney(db, -5, 1)).toBe(-1);
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  expect(await pretend(db, ['DROP TABLE PoolBetMoney'], (tx) => odds.getTotalHotMoney(tx, raceId, 1))).toBe(
    -1,
  );
  error.mockRestore();
});

it('reads the rankings from abroad of a race or of the day, the latest first', async () => {
  // Emptying the table first makes the counts depend on these rows alone. Each snapshot is a pair
  // of rows, pool 1 for the win ranking and pool 2 for the place ranking, which the query joins
  // into one.
  const rankings = [
    'DELETE FROM OverseasOdds',
    `INSERT INTO OverseasOdds VALUES (${raceId}, 3, 1, 60, 2, 1), (${raceId}, 3, 2, 60, 0, 1),
      (${raceId}, 3, 1, 24, 3, 2), (${raceId}, 3, 2, 24, 1, 2), (${raceId + 1}, 1, 1, 60, 1, 1),
      (${raceId + 1}, 1, 2, 60, 1, 1), (1, 1, 1, 60, 1, 1), (1, 1, 2, 60, 1, 1)`,
  ];
  await pretend(db, rankings, async (tx) => {
    const race = await odds.getLatestOverseasScores(tx, db.season.today, raceId);
    const latest = { HorseNum: 3, MinuteBeforeRace: 24, Version: 2, WRanking: 3, PRanking: 1 };
    // 24 comes before 60, as fewer steps to the start are later. A ranking of 0 must stay 0.
    expect(race).toEqual([
      { RaceID: raceId, ...latest },
      expect.objectContaining({ WRanking: 2, PRanking: 0 }),
    ]);
    // Of the four pairs inserted, the one for race 1 is left out: two for this race and one for
    // the next remain.
    expect(await odds.getLatestOverseasScores(tx, db.season.today)).toHaveLength(3);
  });
});

it('names the runners that a ranking lacks, nearest to the start first', () => {
  const row = (MinuteBeforeRace: number, HorseNum: number) => ({ MinuteBeforeRace, HorseNum, Version: 1 });
  const runners = [1, 2, 3].map((HorseNum) => ({ HorseNum }));
  // At 30 only runner 1 is ranked, at 5 only 2 and 3; at 10 all three are, so it yields no entry.
  // Order is by number, since as text "30" would precede "5".
  const snapshots = [row(30, 1), row(5, 2), row(10, 1), row(10, 2), row(10, 3), row(5, 3)];
  expect(odds.groupEntries(snapshots, runners)).toEqual([
    { MinuteBeforeRace: '5', version: 1, horses: [1] },
    { MinuteBeforeRace: '30', version: 1, horses: [2, 3] },
  ]);
});

it('reads hexadecimal horse numbers', () => {
  // `1f` is 16 + 15 = 31. Slashes stay, and a comma comes out with one space whether or not it had
  // one.
  expect(odds.convertHorseHexToDec('0a/0b, 0c,1f')).toBe('10/11, 12, 31');
  expect(odds.convertHorseHexToDec(null)).toBeNull();
});

import { type LiveOddsFrame, type OddsHistoryFrame } from '#protocol/odds-frames';
import { type OddChangeRecord } from '#protocol/odds-records';
import { type LastOdds } from '#app/model/last-odds';
import { OddChange } from '#app/model/odd-change';
import { type Runner } from '#app/providers/data/racing-data/queries/races';
import { OddsChangeMinType, OddsChangeType, PoolType } from '#app/util/enums/odds';
import { convertOdds, getQpIdx } from '#app/util/helpers/odds';
import { decodeHistory, decodePool, withdrawalIn } from './decoded-odds';
import { formatOdds, sortOdds, sortTenMinQQPOdds } from './display-odds';
import { type OddsState, POOL_LISTS, type RaceOdds, refill, type TenMinuteTable } from './odds-in-memory';

export function emptyRaceOdds(raceID: number): RaceOdds {
  return {
    raceID,
    oddW: [],
    oddP: [],
    oddQ: [],
    oddQP: [],
    oddFCT: [],
    sortedW: [],
    sortedP: [],
    sortedQ: [],
    sortedQP: [],
  };
}

/** Takes the pools of a live frame into the race's lists, which stay the same lists. */
export function applyLiveOdds(state: OddsState, frame: LiveOddsFrame): void {
  const raceIdx = frame.raceNum - 1;
  const race = (state.racesOdds[raceIdx] ??= emptyRaceOdds(state.raceIds[raceIdx] ?? -1));
  const totals = (state.betMoneys[raceIdx] ??= []);
  const tracker = state.racesFinalOddsTracker[raceIdx];
  if (tracker && frame.isFinal) tracker.IsFinalOdds = true;

  // Before betting opens, every runner stands at 0: that says nothing of withdrawals.
  const isOpen = race.oddW.length > 0 || frame.pools.some(({ odds }) => odds.some(({ odd }) => odd > 0));
  const wins = frame.pools.find(({ pool }) => pool === PoolType.Dividend_Win)?.odds ?? [];
  const withdrawal = withdrawalIn(wins);
  for (const { pool, total, odds } of frame.pools) {
    totals[pool - 1] = total;
    if (!isOpen) continue;
    // In the win pool a reserve may have odds by now under the number of a horse that had none.
    const out = scratchedNumbers(
      state.raceHorseNames[raceIdx],
      pool === PoolType.Dividend_Win ? [] : race.oddW,
    );
    const decoded = decodePool({ pool, total, odds: withoutBetsOn(out, odds) }, state, withdrawal);
    placePools(race, pool, formatOdds(state, decoded, raceIdx, race.oddW));
  }
}

/** By the race card or by their odds: either may know first. */
function scratchedNumbers(runners: readonly Runner[] = [], wins: readonly LastOdds[]): ReadonlySet<number> {
  const byCard = runners.filter((runner) => runner?.Scratched).map(({ HorseNum }) => HorseNum);
  const byOdds = wins.filter((line) => line?.scratched).map(({ horse }) => Number(horse));
  return new Set([...byCard, ...byOdds]);
}

/** The pools go on with the last odds of a scratched runner and its pairs for a while. */
function withoutBetsOn(out: ReadonlySet<number>, odds: readonly OddChangeRecord[]): OddChangeRecord[] {
  const isOut = ({ horse1, horse2 }: OddChangeRecord) => out.has(horse1) || out.has(horse2);
  const none = { odd: 0, viraColour: OddsChangeType.Scratched };
  return odds.map((record) => (isOut(record) ? { ...record, ...none } : record));
}

/** Horses that are out by their odds, while the race card still has them in. */
export function newlyWithdrawn({ racesOdds, raceHorseNames }: OddsState, raceIdx: number): number[] {
  const wins = racesOdds[raceIdx]?.oddW ?? [];
  // Before betting opens, nobody has odds.
  if (!wins.some((line) => line?.odd > 0)) return [];
  return (raceHorseNames[raceIdx] ?? [])
    .filter((runner) => runner && !runner.Scratched && wins[runner.HorseNum - 1]?.odd === 0)
    .map(({ HorseID }) => HorseID);
}

/** Puts the lines of a pool where the screens look for them. The win pool must come first: it tells how many run. */
export function placePools(race: RaceOdds, pool: number, lines: readonly LastOdds[]): void {
  switch (pool) {
    case PoolType.Dividend_Win:
      placeRunners(race.oddW, lines);
      refill(race.sortedW, sortOdds(race.oddW));
      break;
    case PoolType.Dividend_Place:
      placeRunners(race.oddP, lines);
      refill(race.sortedP, sortOdds(race.oddP));
      break;
    case PoolType.Dividend_Quinella:
      placePairs(race.oddQ, lines, race.oddW.length);
      refill(race.sortedQ, sortOdds(race.oddQ));
      break;
    case PoolType.Dividend_QuinellaPlace:
      placePairs(race.oddQP, lines, race.oddW.length);
      refill(race.sortedQP, sortOdds(race.oddQP));
      break;
    case PoolType.Dividend_Forecast:
      refill(race.oddFCT, lines);
  }
}

/** Takes one column of the ten-minute table. Pairs stand in the row of their first runner, if they moved notably. */
export function applyHistory(state: OddsState, frame: OddsHistoryFrame): void {
  const raceIdx = frame.raceNum - 1;
  const { column, dividend, runners } = frame;
  if (column >= OddsChangeMinType.Length) return;
  let table = state.racesOddsTenMinBefore[raceIdx];
  // The first frame may be here before the runners have been read.
  if (table?.oddW.length !== runners)
    state.racesOddsTenMinBefore[raceIdx] = table = emptyTenMinuteTable(runners);
  for (const { pool, entries } of frame.pools) {
    if (!(pool in POOL_LISTS)) continue;
    const list: Cells = table[POOL_LISTS[pool]];
    const horses = combinations(pool, runners);
    const isPairPool = horses.length !== runners;
    if (isPairPool) list.forEach((row) => (row[column] = []));
    entries.forEach((record, i) => {
      const horse = horses[i];
      const row = horse && list[horse[0] - 1];
      if (!row || record.prevOdd < 0) return;
      const history = decodeHistory(record, dividend, pool, state);
      const cell = new OddChange(
        horse.join('-'),
        history.curOdds,
        history.prevOdds,
        history.colorType,
        convertOdds(history.curOdds),
        convertOdds(history.prevOdds),
        history.percentageChange,
      );
      if (!isPairPool) row[column] = cell;
      else if (history.isPreBigChange) (row[column] as OddChange[]).push(cell);
    });
    if (isPairPool) list.forEach((row) => sortTenMinQQPOdds(row[column] as OddChange[]));
  }
  table.hasData = true;
}

export function emptyTenMinuteTable(runners: number): TenMinuteTable {
  const rows = <T>(cell: () => T) =>
    Array.from({ length: runners }, () => Array.from({ length: OddsChangeMinType.Length }, cell));
  return {
    hasData: false,
    oddW: rows(() => undefined),
    oddP: rows(() => undefined),
    oddQ: rows(() => []),
    oddQP: rows(() => []),
    oddFCT: rows(() => []),
  };
}

type Cells = (OddChange | OddChange[] | undefined)[][];

/** The runners of each entry of a pool, in the order in which the frames list them. */
function combinations(pool: number, runners: number): number[][] {
  const all = Array.from({ length: runners }, (_, i) => i + 1);
  if (pool === PoolType.Dividend_Win || pool === PoolType.Dividend_Place) return all.map((horse) => [horse]);
  const isOrdered = pool === PoolType.Dividend_Forecast;
  return all.flatMap((first) =>
    all.filter((second) => (isOrdered ? second !== first : second > first)).map((second) => [first, second]),
  );
}

function placeRunners(list: LastOdds[], lines: readonly LastOdds[]): void {
  for (const line of lines) list[Number(line.horse) - 1] = line;
}

function placePairs(list: LastOdds[], lines: readonly LastOdds[], runners: number): void {
  for (const line of lines) list[getQpIdx(Number(line.horseNum1), Number(line.horseNum2), runners)] = line;
}

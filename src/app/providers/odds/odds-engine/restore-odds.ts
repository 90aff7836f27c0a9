/*
 * Turns the odds lists of a race into database rows and back again. On the way back, the rows of a
 * race are split by pool, decoded and formatted into a fresh race, whose lists then refill those
 * in the shared state if the stored time is newer. The state's time for that race moves along with
 * its odds, so a later restore of the same rows changes nothing.
 */
import { type LastOdds } from '#app/model/last-odds';
import { PoolType } from '#app/util/enums/odds';
import { type LastOddsRow } from '#app/providers/data/racing-data/queries/odds-storage';
import { type DecodedOdd } from './decoded-odds';
import { formatOdds } from './display-odds';
import { emptyRaceOdds, placePools } from './live-odds';
import { type OddsState, type RaceOdds, refill } from './odds-in-memory';
import { type OddsStore } from './odds-on-device';

/** The pools that the database keeps, the win pool first. */
const POOLS = [
  [PoolType.Dividend_Win, 'oddW'],
  [PoolType.Dividend_Place, 'oddP'],
  [PoolType.Dividend_Quinella, 'oddQ'],
  [PoolType.Dividend_QuinellaPlace, 'oddQP'],
] as const;

/** Takes the odds that the local database keeps, of one race or all, where nothing newer is known. */
export async function restoreRacesOdds(state: OddsState, store: OddsStore, raceIdx?: number): Promise<void> {
  const rows = await store.getLastOdd(true, [...state.raceIds]);
  // Compared with undefined because 0 is a valid index, that of the first race.
  const wanted = raceIdx === undefined ? state.raceIds.map((_, i) => i) : [raceIdx];
  for (const i of wanted) {
    const stored = getLastMinuteOddsFromDB(state, rows, i);
    // One row is enough to date the race, as rowsOfLastOdds gives the same time to all rows that
    // it makes.
    const time = Number(rows.find((row) => row.RaceID === state.raceIds[i])?.Time);
    // An equal time is skipped too: with 1000 known, rows of 1000 are left and rows of 1001 are
    // taken. A race without a known time counts as 0.
    if (!stored || time <= (state.oddsTimes[i] ?? 0)) continue;
    state.oddsTimes[i] = time;
    const race = (state.racesOdds[i] ??= emptyRaceOdds(stored.raceID));
    for (const [name, lines] of Object.entries(stored) as [keyof RaceOdds, LastOdds[]][])
      if (name !== 'raceID') refill(race[name], lines);
  }
}

export function getLastMinuteOddsFromDB(
  state: OddsState,
  rows: readonly LastOddsRow[],
  raceIdx: number,
): RaceOdds | undefined {
  const ofRace = rows.filter((row) => row.RaceID === state.raceIds[raceIdx]);
  // Undefined rather than an empty race, so that the caller leaves the odds in memory as they are.
  if (!ofRace.length) return undefined;
  const race = emptyRaceOdds(state.raceIds[raceIdx]);
  // The win pool has to come first, because race.oddW is handed to formatOdds for the pools after
  // it.
  for (const [pool] of POOLS) {
    const odds = ofRace.filter((row) => row.PoolType === pool).map(decodedOfRow);
    placePools(race, pool, formatOdds(state, odds, raceIdx, race.oddW));
  }
  return race;
}

/** A race's odds as rows of `lastOdds`, for a start without a network. */
export function rowsOfLastOdds(race: RaceOdds, raceNum: number, time: number): LastOddsRow[] {
  // Gaps in a list give no row.
  return POOLS.flatMap(([pool, name]) =>
    race[name].filter(Boolean).map((line) => ({
      RaceID: race.raceID,
      RaceNum: raceNum,
      Time: time,
      PoolType: pool,
      Horse: String(line.horse),
      Odd: line.odd,
      OddChange: line.oddChange,
      PrevOdd: line.prevOdd,
      Colour: line.colour,
      BetMoney: line.betMoney,
      BetMoney10Min: line.tenMinBetMoney,
      Prev10MinOdd: line.tenMinOdd,
      OddChange10Min: line.tenMinOddChange,
      ColourPrev: line.prevColor,
      ColourPrev10Min: line.tenMinColor,
    })),
  );
}

/**
 * The current bet money has no column in the row, so it starts at 0.
 */
function decodedOfRow(row: LastOddsRow): DecodedOdd {
  return {
    type: row.PoolType,
    horse: String(row.Horse),
    odd: row.Odd,
    prevOdd: row.PrevOdd,
    prev10MinOdd: row.Prev10MinOdd,
    oddChange: row.OddChange,
    oddChange10Min: row.OddChange10Min,
    betMoney: row.BetMoney,
    betMoneyCurrent: 0,
    betMoney10Min: row.BetMoney10Min,
    colour: row.Colour,
    colourPrev: row.ColourPrev,
    colourPrev10Min: row.ColourPrev10Min,
  };
}

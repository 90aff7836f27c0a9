/*
 * Prepares the per-race tables of the odds state for a meeting and fills them from the local
 * store. The tables are indexed by race number less one, so `setRaceIDs` has to run before
 * `clearTables`, which sizes the others by `raceIds`. `getHorseName` then supplies the runners
 * that the ten-minute tables and the favourite marks rely on. `restoreRacesOdds` brings back
 * stored odds, but only where they are later than those in the state.
 */
import { type LastOdds } from '../../model/last-odds';
import { type Row } from '../../platform/sqlite/sqlite.types';
import { PoolType } from '../../util/enums/odds';
import { type DecodedOdd } from './decoded-odds';
import { formatOdds, renameOdds, renameSharpMoves } from './display-odds';
import { emptyRaceOdds, emptyTenMinuteTable, placePools } from './live-odds';
import { type MeetingRace, type OddsState, type RaceOdds, refill } from './odds-state';
import { type OddsStore } from './odds-store';
import { emptySharpMoves } from './sharp-moves';

/** The races of a day with their start times. */
export async function loadRaces(store: OddsStore, raceDate: string): Promise<MeetingRace[]> {
  const races = await store.getRaceNum(raceDate);
  // The reads run side by side, yet `Promise.all` keeps their order, so `details[i]` belongs to
  // `races[i]`. One failed read rejects the whole load.
  const details = await Promise.all(races.map((race) => store.getRaceDetailsByRaceID(race['RaceID'])));
  return races.map((race, i) => ({ ...race, ...details[i] }) as unknown as MeetingRace);
}

/**
 * Race 3 lands at index 2, whatever the order of `state.races`. Emptying both lists first drops
 * the slots of a longer former meeting.
 */
export function setRaceIDs(state: OddsState): void {
  refill(state.raceIds, []);
  refill(state.racesFinalOddsTracker, []);
  for (const { RaceID, RaceNum } of state.races) {
    state.raceIds[RaceNum - 1] = RaceID;
    state.racesFinalOddsTracker[RaceNum - 1] = { RaceID, IsFinalOdds: false };
  }
}

/** Lets go of the former meeting: every race begins without odds, moves and names. */
export function clearTables(state: OddsState): void {
  refill(state.racesOdds, state.raceIds.map(emptyRaceOdds));
  refill(state.racesOddsKeyRecords, state.raceIds.map(emptySharpMoves));
  refill(
    state.overseasOddsAll,
    state.raceIds.map((raceId) => ({ raceId, horses: [] })),
  );
  refill(
    state.betMoneys,
    state.raceIds.map(() => []),
  );
  refill(
    state.raceHorseNames,
    state.raceIds.map(() => []),
  );
  refill(
    state.horsePreferencesArr,
    state.raceIds.map(() => []),
  );
  refill(state.oddsTimes, []);
  // The names were emptied just above, so these tables are built for no runners and must be built
  // again once names are loaded.
  resetTenMinOdd(state);
}

export function resetTenMinOdd(state: OddsState): void {
  const tables = state.raceIds.map((_, i) => emptyTenMinuteTable(state.raceHorseNames[i]?.length ?? 0));
  refill(state.racesOddsTenMinBefore, tables);
}

/**
 * Renews only the pair pools and leaves the win and place lists of each table as they are. Races
 * without loaded runners are skipped, as there is no size to build for.
 */
export function resetTenMinOddQQP(state: OddsState): void {
  state.racesOddsTenMinBefore.forEach((table, i) => {
    if (!state.raceHorseNames[i]?.length) return;
    const { oddQ, oddQP, oddFCT } = emptyTenMinuteTable(state.raceHorseNames[i].length);
    Object.assign(table, { oddQ, oddQP, oddFCT });
  });
}

/** Reads a race's runners in the present language and renames its odds. The user's marks stay on the runners. */
export async function getHorseName(state: OddsState, store: OddsStore, raceIdx: number): Promise<void> {
  const rows = await store.getHorsesByRaceId(state.raceIds[raceIdx]);
  const runners = (state.raceHorseNames[raceIdx] ??= []);
  for (const row of rows) {
    const place = Number(row['HorseNum']) - 1;
    // A number of 0 would give index -1, which sets a property on the array instead of an element.
    if (place < 0) continue;
    const { FavType, favColor } = runners[place] ?? {};
    runners[place] = { FavType, favColor, ...row };
  }
  // The lines hold names taken from the runners, so renaming has to wait until the loop has
  // replaced them.
  renameOdds(state, raceIdx);
  renameSharpMoves(state, raceIdx);
}

/** Copies the user's favourite marks onto the runners of a race. */
export async function updateHorseFav(
  state: OddsState,
  store: OddsStore,
  raceId: number,
  raceIdx: number,
): Promise<void> {
  // A failed read is logged and goes no further: the caller's promise still resolves.
  try {
    const horses = await store.getHorsesByRaceId(raceId);
    if (!horses.length) return;
    const preferences = await store.getHorsePreferences(raceId, false, true, null, true);
    state.horsePreferencesArr[raceIdx] = preferences;
    for (const { HorseID, HorseNum } of horses) {
      const preference = preferences.find((one) => one['HorseID'] === HorseID);
      // Marks land only on runners that are already loaded, so `getHorseName` has to come first
      // for this race.
      const runner = state.raceHorseNames[raceIdx]?.[Number(HorseNum) - 1];
      if (preference && runner)
        Object.assign(runner, { FavType: preference['Type'], favColor: preference['Color'] });
    }
  } catch (error) {
    console.error('[OddsChangeProvider.updateHorseFav]', error);
  }
}

/** Takes the odds that the local database keeps, of one race or all, where nothing newer is known. */
export async function restoreRacesOdds(state: OddsState, store: OddsStore, raceIdx?: number): Promise<void> {
  const rows = await store.getLastOdd(true, [...state.raceIds]);
  // Index 0 is a real race, so the test is for `undefined` and not for a falsy value.
  const wanted = raceIdx === undefined ? state.raceIds.map((_, i) => i) : [raceIdx];
  for (const i of wanted) {
    const stored = getLastMinuteOddsFromDB(state, rows, i);
    const time = Number(rows.find((row) => row['RaceID'] === state.raceIds[i])?.['Time']);
    // With odds of time 5000 in the state, stored ones of 5000 are skipped and those of 6000 are
    // taken.
    if (!stored || time <= (state.oddsTimes[i] ?? 0)) continue;
    state.oddsTimes[i] = time;
    const race = (state.racesOdds[i] ??= emptyRaceOdds(stored.raceID));
    for (const [name, lines] of Object.entries(stored) as [keyof RaceOdds, LastOdds[]][])
      if (name !== 'raceID') refill(race[name], lines);
  }
}

export function getLastMinuteOddsFromDB(
  state: OddsState,
  rows: readonly Row[],
  raceIdx: number,
): RaceOdds | undefined {
  const ofRace = rows.filter((row) => row['RaceID'] === state.raceIds[raceIdx]);
  // Tells a race with nothing stored from one whose lists are empty, so the caller leaves its
  // present odds alone.
  if (!ofRace.length) return undefined;
  const race = emptyRaceOdds(state.raceIds[raceIdx]);
  // Win leads because the later pools are formatted with `race.oddW` at hand, which has to be
  // filled by then.
  for (const pool of [
    PoolType.Dividend_Win,
    PoolType.Dividend_Place,
    PoolType.Dividend_Quinella,
    PoolType.Dividend_QuinellaPlace,
    PoolType.Dividend_Forecast,
  ]) {
    const odds = ofRace.filter((row) => row['PoolType'] === pool).map(decodedOfRow);
    placePools(race, pool, formatOdds(state, odds, raceIdx, race.oddW));
  }
  return race;
}

/**
 * Colours are taken as they were stored, not judged again by the user's present limits.
 */
function decodedOfRow(row: Row): DecodedOdd {
  return {
    type: row['PoolType'],
    horse: String(row['Horse']),
    odd: row['Odd'],
    prevOdd: row['PrevOdd'],
    prev10MinOdd: row['Prev10MinOdd'],
    oddChange: row['OddChange'],
    oddChange10Min: row['OddChange10Min'],
    betMoney: row['BetMoney'],
    betMoneyCurrent: 0,
    betMoney10Min: row['BetMoney10Min'],
    colour: row['Colour'],
    colourPrev: row['ColourPrev'],
    colourPrev10Min: row['ColourPrev10Min'],
  };
}

import { type Runner } from '#app/providers/data/racing-data/queries/races';
import { renameOdds, renameSharpMoves } from './display-odds';
import { emptyRaceOdds, emptyTenMinuteTable } from './live-odds';
import { forgetNumbers } from './forget-numbers';
import { type OddsState, refill } from './odds-in-memory';
import { type OddsStore } from './odds-on-device';
import { emptySharpMoves } from './sharp-moves';

/**
 * Each race keeps what is known of it, whatever its number is by now: the lists that screens hold go along with it. A new
 * one begins without odds, moves and names.
 */
export function setRaceIDs(state: OddsState): void {
  const former = [...state.raceIds];
  refill(state.raceIds, []);
  for (const { RaceID, RaceNum } of state.races) state.raceIds[RaceNum - 1] = RaceID;
  const arrange = <T>(table: T[], begin: (raceId: number) => T) => {
    const known = [...table];
    refill(table, []);
    // Nothing stands for a number that the meeting lacks.
    state.raceIds.forEach((raceId, i) => (table[i] = known[former.indexOf(raceId)] ?? begin(raceId)));
  };
  arrange(state.racesFinalOddsTracker, (RaceID) => ({ RaceID, IsFinalOdds: false }));
  arrange(state.racesOdds, emptyRaceOdds);
  arrange(state.oddsTimes, () => 0);
  arrange(state.racesOddsTenMinBefore, () => emptyTenMinuteTable(0));
  arrange(state.racesOddsKeyRecords, emptySharpMoves);
  arrange(state.betMoneys, () => []);
  arrange(state.raceHorseNames, () => []);
  arrange(state.horsePreferencesArr, () => []);
  arrange(state.overseasOddsAll, (raceId) => ({ raceId, horses: [] }));
  state.overseasRevision++;
}

export function resetTenMinOdd(state: OddsState): void {
  const tables = state.raceIds.map((_, i) => emptyTenMinuteTable(state.raceHorseNames[i]?.length ?? 0));
  refill(state.racesOddsTenMinBefore, tables);
}

export function resetTenMinOddQQP(state: OddsState): void {
  state.racesOddsTenMinBefore.forEach((table, i) => {
    if (!state.raceHorseNames[i]?.length) return;
    const { oddQ, oddQP, oddFCT } = emptyTenMinuteTable(state.raceHorseNames[i].length);
    Object.assign(table, { oddQ, oddQP, oddFCT });
  });
}

/**
 * Reads a race's runners in the present language and renames its odds. The user's marks stay on their horses. Gives the
 * numbers that have gone over to another horse since: what was known of the former ones is forgotten.
 */
export async function getHorseName(state: OddsState, store: OddsStore, raceIdx: number): Promise<number[]> {
  // The next meeting has lists of its own.
  const runners = (state.raceHorseNames[raceIdx] ??= []);
  const rows = await store.getHorsesByRaceId(state.raceIds[raceIdx]);
  const now: Runner[] = [];
  for (const row of rows) {
    const { FavType, favColor } = runners.find((one) => one?.HorseID === row.HorseID) ?? {};
    if (row.HorseNum > 0) now[row.HorseNum - 1] = { FavType, favColor, ...row };
  }
  const replaced = now.filter(({ HorseNum, HorseID }) => {
    const former = runners[HorseNum - 1];
    return former && former.HorseID !== HorseID;
  });
  const numbers = replaced.map(({ HorseNum }) => HorseNum);
  refill(runners, now);
  // Else another meeting has come meanwhile.
  if (numbers.length && state.raceHorseNames[raceIdx] === runners) forgetNumbers(state, raceIdx, numbers);
  renameOdds(state, raceIdx);
  renameSharpMoves(state, raceIdx);
  return numbers;
}

/** Marks the runners of the day whose horse has a racing alert, and those alone. */
export async function updateRacingAlerts(
  state: OddsState,
  store: OddsStore,
  raceDate: string,
): Promise<void> {
  try {
    const horses = new Set((await store.getHorseRacingAlert(raceDate)).map(({ HorseID }) => HorseID));
    for (const runner of state.raceHorseNames.flat())
      if (runner) runner.HasRacingAlert = Number(horses.has(runner.HorseID));
  } catch (error) {
    console.error('[OddsChangeProvider.updateRacingAlerts]', error);
  }
}

/** Copies the user's favourite marks onto the runners of a race. */
export async function updateHorseFav(
  state: OddsState,
  store: OddsStore,
  raceId: number,
  raceIdx: number,
): Promise<void> {
  try {
    const preferences = await store.getHorsePreferences(raceId, false, true, null, true);
    if (state.raceIds[raceIdx] !== raceId) return;
    state.horsePreferencesArr[raceIdx] = preferences;
    for (const { HorseID, Type, Color } of preferences) {
      const runner = state.raceHorseNames[raceIdx]?.find((one) => one?.HorseID === HorseID);
      if (runner) Object.assign(runner, { FavType: Type, favColor: Color });
    }
  } catch (error) {
    console.error('[OddsChangeProvider.updateHorseFav]', error);
  }
}

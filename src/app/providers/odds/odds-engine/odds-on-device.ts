/*
 * Lets the odds engine read and write stored data without knowing the database: the abstract class
 * is both the type and the injection token. Reads resolve to lists of rows, and the fallback at
 * the end meets the same contract with one shared empty reader and writers that do nothing.
 */
import { Injectable } from '@angular/core';
import {
  type CapturedOdds,
  type OverseasScore,
  type PoolBetMoney,
} from '#app/providers/data/racing-data/queries/odds';
import {
  type LastOddsRow,
  type OverseasSnapshot,
  type SharpMoveRow,
} from '#app/providers/data/racing-data/queries/odds-storage';
import { type Runner } from '#app/providers/data/racing-data/queries/races';
import { type HorsePreference } from '#app/providers/data/user-data/queries/horse-preferences';
import { type OddSettings } from '#app/providers/data/user-data/queries/odds-settings';
import { type RunnerWithAlert } from '#app/providers/data/user-data/queries/racing-alerts';
import { type MeetingRace, type RaceSharpMoves } from './odds-in-memory';

/**
 * What the odds engine asks of the local database, under the names of `DbAtStart`, which the app's configuration
 * puts here. Where it does not, as in tests, nothing is stored and nothing found.
 */
@Injectable({ providedIn: 'root', useFactory: () => new NoOddsStore() })
export abstract class OddsStore {
  /**
   * `readNews` compares the row count with the races held: an equal count replaces them, another
   * runs `updateRaceDate`, and an empty list leaves them untouched.
   */
  abstract getRaceNum(raceDate: string): Promise<MeetingRace[]>;
  abstract getHorsesByRaceId(raceId: number, withPreferences?: boolean): Promise<Runner[]>;
  abstract getHorsePreferences(
    raceId: number,
    ...flags: [boolean, boolean, null, boolean]
  ): Promise<HorsePreference[]>;
  abstract getHorseRacingAlert(raceDate: string): Promise<RunnerWithAlert[]>;
  /**
   * Without rows `takeOddSettings` returns false and the limits in use stay, at first 30 percent
   * up and down.
   */
  abstract getOddSettings(): Promise<OddSettings[]>;
  abstract getLastOdd(isSetRacesOdds: boolean, raceIds: number[]): Promise<LastOddsRow[]>;
  /** Puts these rows in the place of the race's former ones, in one transaction. */
  abstract saveLastOdds(raceId: number, rows: LastOddsRow[]): Promise<void>;
  /**
   * Takes no race or date, so `restoreSharpMoves` filters the rows by their `Time` for each race.
   */
  abstract getOddHist(): Promise<SharpMoveRow[]>;
  abstract clearOddHist(): Promise<void>;
  abstract saveToOddHistByRace(
    moves: (RaceSharpMoves | undefined)[],
    betMoneys: number[][],
    raceNum: number,
  ): Promise<void>;
  abstract getOvernightOdds(raceId: number): Promise<CapturedOdds[]>;
  abstract getPreRacePoolBetMoneyPerTimeStamp(
    raceId: number,
    ...listingAndTimes: [number, string, string]
  ): Promise<PoolBetMoney[]>;
  abstract getOverseasOddsRacerInfo(raceId: number): Promise<Runner[]>;
  /**
   * Without `raceId`, `setAllOverseasOdds` splits the rows by `RaceID`; it treats a rejection as
   * an empty list.
   */
  abstract getLatestOverseasScores(raceDate: string, raceId?: number | null): Promise<OverseasScore[]>;
  abstract saveOverseasOdds(snapshots: OverseasSnapshot[]): Promise<unknown>;
}

/**
 * May stand below the decorator that names it, because the factory runs on injection, not while
 * the class above is being defined.
 */
class NoOddsStore extends OddsStore {
  getRaceNum = none;
  getHorsesByRaceId = none;
  getHorsePreferences = none;
  getHorseRacingAlert = none;
  getOddSettings = none;
  getLastOdd = none;
  getOddHist = none;
  getOvernightOdds = none;
  getPreRacePoolBetMoneyPerTimeStamp = none;
  getOverseasOddsRacerInfo = none;
  getLatestOverseasScores = none;
  saveLastOdds = async () => {};
  saveToOddHistByRace = async () => {};
  /**
   * Must return a promise even here: `forgetSharpMoves` chains `.catch` on it.
   */
  clearOddHist = async () => {};
  saveOverseasOdds = async () => {};
}

/**
 * `never[]` fits every row type, so one function serves all the reads, and each call gives a fresh
 * array.
 */
async function none(): Promise<never[]> {
  return [];
}

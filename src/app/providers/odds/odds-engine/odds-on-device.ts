import { Injectable } from '@angular/core';
import { type Row } from '#app/platform/sqlite/sqlite.types';
import { type RaceSharpMoves } from './odds-in-memory';

/** One runner's overseas rankings in one pool. */
export interface OverseasSnapshot {
  raceID: number;
  horseNum: number;
  /** 1 win, 2 place. */
  pool: number;
  /** In steps of five seconds. */
  minuteBeforeRace: number;
  ranking: number;
  version: number;
}

/** A row of `lastOdds`. */
export type LastOddsRow = Record<
  | 'RaceID'
  | 'RaceNum'
  | 'Time'
  | 'PoolType'
  | 'Odd'
  | 'OddChange'
  | 'PrevOdd'
  | 'Colour'
  | 'BetMoney'
  | 'BetMoney10Min'
  | 'Prev10MinOdd'
  | 'OddChange10Min'
  | 'ColourPrev'
  | 'ColourPrev10Min',
  number
> & { Horse: string };

/**
 * What the odds engine asks of the local database, under the names of `DbProvider`, which the app's configuration
 * puts here. Where it does not, as in tests, nothing is stored and nothing found.
 */
@Injectable({ providedIn: 'root', useFactory: () => new NoOddsStore() })
export abstract class OddsStore {
  abstract getRaceNum(raceDate: string): Promise<Row[]>;
  abstract getRaceDetailsByRaceID(raceId: number): Promise<Row | null>;
  abstract getHorsesByRaceId(raceId: number): Promise<Row[]>;
  abstract getHorsePreferences(raceId: number, ...flags: [boolean, boolean, null, boolean]): Promise<Row[]>;
  abstract getOddSettings(): Promise<Row[]>;
  abstract getLastOdd(isSetRacesOdds: boolean, raceIds: number[]): Promise<Row[]>;
  /** Puts these rows in the place of the race's former ones, in one transaction. */
  abstract saveLastOdds(raceId: number, rows: LastOddsRow[]): Promise<void>;
  abstract getOddHist(): Promise<Row[]>;
  abstract saveToOddHistByRace(
    moves: (RaceSharpMoves | undefined)[],
    betMoneys: number[][],
    raceNum: number,
  ): Promise<void>;
  abstract getOverseasOddsRacerInfo(raceId: number): Promise<Row[]>;
  abstract getLatestOverseasScores(raceDate: string, raceId?: number | null): Promise<Row[]>;
  abstract saveOverseasOdds(snapshots: OverseasSnapshot[]): Promise<unknown>;
}

class NoOddsStore extends OddsStore {
  getRaceNum = none;
  getHorsesByRaceId = none;
  getHorsePreferences = none;
  getOddSettings = none;
  getLastOdd = none;
  getOddHist = none;
  getOverseasOddsRacerInfo = none;
  getLatestOverseasScores = none;
  getRaceDetailsByRaceID = async () => null;
  saveLastOdds = async () => {};
  saveToOddHistByRace = async () => {};
  saveOverseasOdds = async () => {};
}

async function none(): Promise<Row[]> {
  return [];
}

import { type OddsRaceRow, type OddsRunnerRow } from '../season/server-tables';
import { type Database } from '../store/database';

/** Numbers of the pools. */
export const POOL = { win: 1, place: 2, quinella: 3, quinellaPlace: 4, forecast: 18 } as const;

export interface Surge {
  /** When the money begins to come. */
  time: number;
  horse: number;
  /** Part of the odds that it takes away; negative when the runner drifts. */
  depth: number;
}

/** A race as the player knows it from the start: everything that its odds will do follows from this. */
export interface RacePlan {
  raceId: number;
  raceNum: number;
  start: number;
  opens: number;
  /** Final totals in dollars, by pool. */
  totals: Record<number, number>;
  /** By runner number less one. */
  runners: OddsRunnerRow[];
  surges: Surge[];
}

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
/** Bets are taken so long before a start. */
export const MARKET = 22 * HOUR;

export function loadPlans(db: Database): RacePlan[] {
  const races = db.all<OddsRaceRow>('SELECT * FROM OddsRace ORDER BY RaceNum');
  const runners = db.all<OddsRunnerRow>(
    'SELECT * FROM OddsRunner WHERE HorseNum > 0 ORDER BY RaceID, HorseNum',
  );
  return races.map((race) =>
    planRace(
      race,
      runners.filter((runner) => runner.RaceID === race.RaceID),
    ),
  );
}

export function planRace(race: OddsRaceRow, runners: OddsRunnerRow[]): RacePlan {
  return {
    raceId: race.RaceID,
    raceNum: race.RaceNum,
    start: race.StartTime,
    opens: race.StartTime - MARKET,
    totals: {
      [POOL.win]: race.WinPool,
      [POOL.place]: race.PlacePool,
      [POOL.quinella]: race.QuinellaPool,
      [POOL.quinellaPlace]: race.QuinellaPlacePool,
      [POOL.forecast]: race.ForecastPool,
    },
    runners,
    surges: planSurges(race, runners),
  };
}

/** Hours before a start at which the odds are captured for later. */
const CAPTURED = [16, 12, 8, 4];

/**
 * Some money comes the night before, most of it in the last hour, and more and more towards the start. That of the
 * night comes minutes before a capture, which shows what it did.
 */
function planSurges(race: OddsRaceRow, runners: OddsRunnerRow[]): Surge[] {
  return Array.from({ length: 12 }, (_, i): Surge => {
    const chance = (salt: number) => hash(race.RaceID, i, salt);
    const before =
      i < 4 ? CAPTURED[i] * HOUR + (2 + 4 * chance(1)) * MINUTE : (2 + 58 * chance(1) ** 2) * MINUTE;
    return {
      time: race.StartTime - before,
      horse: runners[Math.floor(chance(2) * runners.length)].HorseNum,
      depth: i % 4 === 3 ? -0.3 - 0.4 * chance(3) : 0.25 + 0.25 * chance(3),
    };
  }).sort((a, b) => a.time - b.time);
}

/** A number from 0 to 1 that is always the same for the same three: the odds need no memory of their past. */
export function hash(a: number, b: number, c: number): number {
  let value =
    Math.imul(a ^ 0x9e3779b9, 0x85ebca6b) ^ Math.imul(b + 0x165667b1, 0xc2b2ae35) ^ Math.imul(c, 0x27d4eb2f);
  value = Math.imul(value ^ (value >>> 15), 0x2c1b3c6d);
  value = Math.imul(value ^ (value >>> 12), 0x297a2d39);
  return ((value ^ (value >>> 15)) >>> 0) / 2 ** 32;
}

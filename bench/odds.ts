import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';
import { decodeOddsFrame, encodeOddsFrame, type LiveOddsFrame, type OddsFrame } from '#protocol/odds-frames';
import { historyFrames, liveFrame } from '../server/odds/frames';
import { framesSince } from '../server/odds/player';
import { planRace, type RacePlan } from '../server/odds/race-plan';
import { AlertSettings } from '#app/providers/odds/odds-engine/odds-thresholds';
import { applyFrame } from '#app/providers/odds/odds-engine/apply-frame';
import { type DecodedOdd, decodePool } from '#app/providers/odds/odds-engine/decoded-odds';
import { setRaceIDs } from '#app/providers/odds/odds-engine/races-and-runners';
import { OddsState } from '#app/providers/odds/odds-engine/odds-in-memory';
import { median, type Figure } from './figure';

const SECOND = 1000;
const MINUTE = 60 * SECOND;
const SETTINGS = new AlertSettings();
const FIRST_START = Date.parse('2026-03-01T19:00:00+08:00');

/** A frame of a race with fourteen runners and all pools. */
export async function decodingOfLiveFrame(): Promise<Figure> {
  const frames = framesOfLastMinutes();
  const read = (bytes: Uint8Array) => {
    let sum = 0;
    for (const byte of bytes) sum += byte;
    return sum;
  };
  const value = ratio(
    () => frames.forEach(decode),
    () => frames.forEach(read),
  );
  return { name: 'live odds frame decoded / its bytes read one by one', value, limit: 5 };
}

export async function applyingOfLiveFrame(): Promise<Figure> {
  const frames = framesOfLastMinutes();
  const state = meetingOf([raceAt(1, FIRST_START)]);
  const apply = () => {
    state.oddsTimes.length = 0;
    for (const bytes of frames) applyFrame(state, decodeOddsFrame(bytes));
  };
  const value = ratio(apply, () => frames.forEach(decode));
  return { name: 'live odds frame decoded, applied and filtered / decoded', value, limit: 10 };
}

/** An hour of a race night with ten races, played as fast as it goes, to an app that knows all odds so far. */
export async function memoryOfAnHour(): Promise<Figure> {
  const begin = FIRST_START - 20 * MINUTE;
  const races = Array.from({ length: 10 }, (_, i) => raceAt(i + 1, FIRST_START + i * 30 * MINUTE));
  const state = meetingOf(races);
  const take = (frame: OddsFrame) => applyFrame(state, decodeOddsFrame(encodeOddsFrame(frame)));
  for (const race of races) [liveFrame(race, begin), ...historyFrames(race, begin)].forEach(take);
  const usedAfter = (from: number, to: number) => {
    for (let now = from + SECOND; now <= to; now += SECOND)
      for (const race of races) framesSince(race, now - SECOND, now).forEach(take);
    collectGarbage();
    return process.memoryUsage().heapUsed;
  };
  const early = usedAfter(begin, begin + MINUTE);
  const value = usedAfter(begin + MINUTE, begin + 60 * MINUTE) / early;
  // The hour's rankings and sharp moves stay for the screens; they come to less than a megabyte.
  return { name: 'memory after an hour of odds / after its first minute', value, limit: 1.1 };
}

/** From bytes to odds lines with their classes, as the engine does it before it touches its lists. */
function decode(bytes: Uint8Array): DecodedOdd[][] {
  return (decodeOddsFrame(bytes) as LiveOddsFrame).pools.map((pool) => decodePool(pool, SETTINGS));
}

/** Middle of many rounds, each measuring both side by side. */
function ratio(work: () => unknown, measure: () => unknown): number {
  const time = (run: () => unknown) => {
    const start = performance.now();
    for (let i = 0; i < 10; i++) run();
    return performance.now() - start;
  };
  return median(Array.from({ length: 41 }, () => time(work) / time(measure)));
}

/** One every two seconds, so that odds really change from frame to frame. */
function framesOfLastMinutes(): Uint8Array[] {
  const race = raceAt(1, FIRST_START);
  return Array.from({ length: 30 }, (_, i) =>
    encodeOddsFrame(liveFrame(race, FIRST_START - (60 - 2 * i) * SECOND)),
  );
}

function meetingOf(races: readonly RacePlan[]): OddsState {
  const state = new OddsState();
  state.races = races.map(({ raceId, raceNum }) => ({
    RaceID: raceId,
    RaceNum: raceNum,
    RaceDateTime: '2026-03-01 19:00:00',
    IsOver: 0,
  }));
  setRaceIDs(state);
  return state;
}

/** With fourteen runners. */
export function raceAt(raceNum: number, start: number): RacePlan {
  const RaceID = 900 + raceNum;
  const totals = {
    WinPool: 3e7,
    PlacePool: 2e7,
    QuinellaPool: 2e7,
    QuinellaPlacePool: 3e7,
    ForecastPool: 5e6,
  };
  const runners = Array.from({ length: 14 }, (_, i) => ({
    RaceID,
    HorseNum: i + 1,
    WinChance: (14 - i) / 105,
    OpenWin: 60 + 30 * i,
    FinalWin: 50 + 40 * i,
    OpenPlace: 20 + 9 * i,
    FinalPlace: 18 + 10 * i,
    WinRanking: i % 4,
    PlaceRanking: 3 - (i % 4),
    ScratchedTime: null,
    ComesInTime: null,
  }));
  return planRace({ RaceID, RaceNum: raceNum, StartTime: start, ...totals }, runners);
}

export function collectGarbage(): void {
  setFlagsFromString('--expose-gc');
  (runInNewContext('gc') as () => void)();
}

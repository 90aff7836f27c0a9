import { type Runner } from '#app/providers/data/racing-data/queries/races';
import { type OddsStore } from './odds-on-device';

/** How a race was bet on in the hours before it, capture by capture. */
export interface OvernightOdds {
  raceId: number;
  /** The newest first. */
  captures: Capture[];
  /** By runner number less one, with the user's marks. */
  runners: Runner[];
}

export interface Capture {
  /** "YYYY-MM-DD HH:mm:ss" */
  time: string;
  /** Belongs to the short listing too. */
  isKey: boolean;
  /** By pool, then by runner number. A runner may lack a capture. */
  runners: Record<number, Map<number, Captured>>;
  /** Totals by pool, in ten-thousands of dollars. */
  money: Record<number, number>;
}

export interface Captured {
  /** Tenths; 0 for a runner that is out. */
  odds: number;
  /** On this runner so far, in thousands of dollars. */
  money: number;
}

/** All captures are known, whatever the listing. */
const ALL = [1, '', '~'] as const;

/** `runners` are those that the engine has; of a race of another meeting they are read as well. */
export async function readOvernightOdds(
  store: OddsStore,
  raceId: number,
  runners?: Runner[],
): Promise<OvernightOdds> {
  const [own, rows, totals] = await Promise.all([
    runners ?? readRunners(store, raceId),
    store.getOvernightOdds(raceId),
    store.getPreRacePoolBetMoneyPerTimeStamp(raceId, ...ALL),
  ]);
  const captures = new Map<string, Capture>();
  for (const { CaptureTime: time, IsKeyCapture, PoolType, HorseNum, OddValue, BetMoney } of rows) {
    let capture = captures.get(time);
    if (!capture) captures.set(time, (capture = { time, isKey: IsKeyCapture === 1, runners: {}, money: {} }));
    (capture.runners[PoolType] ??= new Map()).set(HorseNum, { odds: OddValue, money: BetMoney });
  }
  for (const { CaptureTime, pools } of totals) {
    const money = captures.get(CaptureTime)?.money;
    if (money) for (const { PoolType, BetMoney } of pools) money[PoolType] = BetMoney;
  }
  return { raceId, runners: own, captures: [...captures.values()] };
}

async function readRunners(store: OddsStore, raceId: number): Promise<Runner[]> {
  const runners: Runner[] = [];
  for (const horse of await store.getHorsesByRaceId(raceId, true)) runners[horse.HorseNum - 1] = horse;
  return runners;
}

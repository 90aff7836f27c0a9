import { type LiveOddsFrame } from '#protocol/odds-frames';
import { type OddChangeRecord, type OddsHistoryRecord, type SharpMoveRecord } from '#protocol/odds-records';
import { OddsChangeType } from '#app/util/enums/odds';
import { type AlertSettings, classOfMove, type PoolThresholds } from './odds-thresholds';

/** An odds line as its record gives it, with the classes that it has for this user. */
export interface DecodedOdd {
  type: number;
  /** "7", or "3-11". */
  horse: string;
  odd: number;
  prevOdd: number;
  prev10MinOdd: number;
  oddChange: number;
  oddChange10Min: number;
  betMoney: number;
  betMoneyCurrent: number;
  betMoney10Min: number;
  colour: OddsChangeType;
  colourPrev: OddsChangeType;
  colourPrev10Min: OddsChangeType;
  /** Missing on odds that the local database kept. */
  viraColour?: number;
}

export interface DecodedSharpMove {
  pool: number;
  horse: string;
  odd: number;
  prevOdd: number;
  oddChange: number;
  oddChangeType: number;
  time: number;
  betMoney: number;
  betMoneyChange: number;
  colour: OddsChangeType;
  /** Only for a runner that the authority calls hot. */
  viraColour?: number;
}

export interface DecodedHistory {
  curOdds: number;
  prevOdds: number;
  poolSize: number;
  prevPoolSize: number;
  percentageChange: number;
  colorType: OddsChangeType;
  betMoney: number;
  prevBetMoney: number;
  betMoneyChange: number;
  isBetMoneyChange: 0 | 1;
  isPreBigChange: boolean;
}

/** Whether a runner was withdrawn in the time of a move, by the two times that live odds look back. */
export interface Withdrawal {
  inTwoMinutes: boolean;
  inTenMinutes: boolean;
}

/** `wins` are the records of the win pool: who was withdrawn had odds before, and has none now. */
export function withdrawalIn(wins: readonly OddChangeRecord[]): Withdrawal {
  const out = wins.filter(({ odd }) => odd === 0);
  return {
    inTwoMinutes: out.some(({ prevOdd }) => prevOdd > 0),
    inTenMinutes: out.some(({ prev10MinOdd }) => prev10MinOdd > 0),
  };
}

/** The odds of a whole pool. */
export function decodePool(
  { pool, odds }: LiveOddsFrame['pools'][number],
  settings: AlertSettings,
  withdrawal?: Withdrawal,
): DecodedOdd[] {
  const limits = settings.getUserOddSettings(pool, settings.settingsMore2Hr);
  return odds.map((record) => decodeOdd(record, limits, withdrawal));
}

/**
 * `limits` are those of the record's pool. A withdrawal makes all other odds shorter: a move across it is nobody's
 * money, and counts as none.
 */
export function decodeOdd(
  record: OddChangeRecord,
  limits: PoolThresholds,
  withdrawal?: Withdrawal,
): DecodedOdd {
  const { type, odd, oddChange, oddChange10Min, betMoney, betMoney10Min } = record;
  const colourPrev = classOfMove(limits, withdrawal?.inTwoMinutes ? 0 : oddChange, odd, betMoney);
  const change10Min = withdrawal?.inTenMinutes ? 0 : oddChange10Min;
  return {
    type,
    horse: runnerKey(record.horse1, record.horse2),
    odd,
    prevOdd: record.prevOdd,
    prev10MinOdd: record.prev10MinOdd,
    oddChange,
    oddChange10Min,
    betMoney,
    betMoneyCurrent: record.betMoneyCurrent,
    betMoney10Min,
    colour: colourPrev,
    colourPrev,
    colourPrev10Min: classOfMove(limits, change10Min, odd, betMoney10Min),
    viraColour: record.viraColour,
  };
}

/** `set` is that of the move's own time: 0 near the race, 1 before. */
export function decodeSharpMove(
  record: SharpMoveRecord,
  settings: AlertSettings,
  set: 0 | 1 = settings.settingsMore2Hr,
): DecodedSharpMove {
  const { poolId, horse1, horse2, odd, oddChange, betMoney } = record;
  return {
    pool: poolId,
    horse: runnerKey(horse1, horse2 || horse1),
    odd,
    prevOdd: record.prevOdd,
    oddChange,
    oddChangeType: record.oddChangeType,
    time: record.time,
    betMoney,
    betMoneyChange: record.betMoneyChange,
    colour: classOfMove(settings.getUserOddSettings(poolId, set), oddChange, odd, betMoney, true),
    ...(record.viraColour === OddsChangeType.Hot && { viraColour: record.viraColour }),
  };
}

/** Part of a pool that is paid out, for odds in tenths. */
const PAID = (1000 - 185) / 100;

export function decodeHistory(
  record: OddsHistoryRecord,
  dividend: number,
  pool: number,
  settings: AlertSettings,
): DecodedHistory {
  const { odd: curOdds, prevOdd: prevOdds, poolSize, prevPoolSize } = record;
  const percentageChange = prevOdds > 0 ? ((curOdds - prevOdds) * 100) / prevOdds : 0;
  const betMoney = moneyOn(poolSize, dividend, curOdds);
  const prevBetMoney = moneyOn(prevPoolSize, dividend, prevOdds);
  const betMoneyChange = betMoney - prevBetMoney;
  const colorType = settings.getColorType(percentageChange, pool, curOdds, betMoneyChange);
  return {
    curOdds,
    prevOdds,
    poolSize,
    prevPoolSize,
    percentageChange,
    colorType,
    betMoney,
    prevBetMoney,
    betMoneyChange,
    isBetMoneyChange: betMoneyChange > 0 ? 1 : 0,
    isPreBigChange: isBigChange(colorType),
  };
}

export function isBigChange(type: OddsChangeType): boolean {
  return type >= OddsChangeType.IncreasingDouble && type <= OddsChangeType.DecreasingDouble;
}

/** Nothing can be bet at no odds. */
function moneyOn(poolSize: number, dividend: number, odds: number): number {
  return odds > 0 ? (poolSize * PAID) / dividend / odds : 0;
}

const keys = new Map<number, string>();

/** The same few hundred texts come with every frame, so each is made once. */
function runnerKey(horse1: number, horse2: number): string {
  const pair = (horse1 << 8) | horse2;
  let key = keys.get(pair);
  if (key === undefined) keys.set(pair, (key = horse1 === horse2 ? `${horse1}` : `${horse1}-${horse2}`));
  return key;
}

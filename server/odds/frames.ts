import {
  OddsFrameType,
  type LiveOddsFrame,
  type OddsHistoryFrame,
  type OverseasOddsFrame,
  type OverseasOddsItem,
  type SharpMovesFrame,
} from '#protocol/odds-frames';
import { CLOUD_DATA_FREQUENT_DATA_POOLTYPE, CLOUD_DATA_REGULAR_DATA_POOLTYPE } from '#protocol/odds-marks';
import { type OddChangeRecord, type SharpMoveRecord } from '#protocol/odds-records';
import { type FinalOdds } from '#protocol/odds-replies';
import { boardAt, moneyOn, poolTotal, SURGE_RISE, wasOther, type Board, type Price } from './board';
import { hash, POOL, type RacePlan, type Surge } from './race-plan';

const SECOND = 1000;
const MINUTE = 60 * SECOND;
/** Turns dollars on a combination into thousands. */
const DIVIDEND = 1000;

/** Classes and colours of a move. */
const COLOUR = { scratched: -1, normal: 0, riseDouble: 1, rise: 2, drop: 3, dropDouble: 4, hot: 5 } as const;

export function liveFrame(race: RacePlan, time: number): LiveOddsFrame {
  const now = Math.min(time, race.start);
  const boards = [0, 2, 10].map((minutes) => boardAt(race, now - minutes * MINUTE, now));
  return {
    type: OddsFrameType.Live,
    ...headOf(race, time),
    isFinal: time >= race.start,
    pools: Object.values(POOL).map((pool) => ({
      pool,
      total: Math.round(poolTotal(race, pool, now) / 10_000),
      odds: oddsOf(race, pool, now, boards),
    })),
  };
}

/** The moves whose time has come since `after`, oldest first. */
export function movesFrame(race: RacePlan, time: number, after = 0): SharpMovesFrame {
  const moves = race.surges.flatMap((surge, i) => {
    const seenAt = surge.time + SURGE_RISE;
    return seenAt > after && seenAt <= Math.min(time, race.start) ? movesOf(race, surge, i * 10, time) : [];
  });
  return { type: OddsFrameType.SharpMoves, ...headOf(race, time), moves };
}

/** The six columns of the ten-minute table. */
export function historyFrames(race: RacePlan, time: number): OddsHistoryFrame[] {
  const now = Math.min(time, race.start);
  const boards = [0, 2, 4, 6, 8, 10, 12].map((minutes) => boardAt(race, now - minutes * MINUTE, now));
  return [0, 1, 2, 3, 4, 5].map((column) => ({
    type: OddsFrameType.History,
    ...headOf(race, time),
    column,
    dividend: DIVIDEND,
    runners: race.runners.length,
    pools: Object.values(POOL).map((pool) => {
      const at = now - column * 2 * MINUTE;
      const [poolSize, prevPoolSize] = [at, at - 2 * MINUTE].map((when) =>
        Math.round(poolTotal(race, pool, when)),
      );
      const entries = boards[column][pool].map(({ odd }, i) => {
        const prevOdd = boards[column + 1][pool][i].odd || -1;
        return { odd, prevOdd, poolSize, prevPoolSize };
      });
      return { pool, entries };
    }),
  }));
}

/** The sample season has no overseas rankings for this race, as happens when the lines abroad are down. */
const WITHOUT_OVERSEAS = 6;

/** The overseas rankings that have come since `after`. */
export function overseasFrame(race: RacePlan, time: number, after = 0): OverseasOddsFrame {
  const due = OVERSEAS_TIMES.filter((seconds) => {
    const at = race.start - seconds * SECOND;
    return at > after && at <= time;
  });
  const items =
    race.raceNum === WITHOUT_OVERSEAS ? [] : due.flatMap((seconds) => rankings(race, seconds, time));
  return { type: OddsFrameType.Overseas, ...headOf(race, time), items };
}

/** The combinations that moved most on the way to the final odds, the greatest drop first. */
export function finalOdds(race: RacePlan): FinalOdds[] {
  const { pools } = liveFrame(race, race.start);
  const moved = pools
    .flatMap(({ odds }) => odds)
    .filter((odd) => odd.odd > 0 && odd.viraColour >= COLOUR.drop);
  return moved
    .sort((a, b) => a.type - b.type || a.oddChange10Min - b.oddChange10Min)
    .map((odd) => ({
      pool: odd.type,
      horseNum1: odd.horse1,
      horseNum2: odd.horse1 === odd.horse2 ? -1 : odd.horse2,
      odd: odd.odd,
      prevOdd: odd.prevOdd,
      colour: odd.viraColour === COLOUR.hot ? COLOUR.hot : classOf(odd.oddChange),
      betMoneyPrev: odd.betMoney,
      prevOdd10Min: odd.prev10MinOdd,
      colour10Mins: classOf(odd.oddChange10Min),
      betMoney10Min: odd.betMoney10Min,
    }));
}

/** Here the fifth runner lacks its ranking, as in the stored ones. */
const WITHOUT_FIFTH = 30 * 60;

/** Seconds before the start at which the overseas rankings come. */
const OVERSEAS_TIMES = [
  ...[150, 90, 60, 30, 20, 10].map((minutes) => minutes * 60),
  ...Array.from({ length: 6 }, (_, i) => 300 - i * 30),
  ...Array.from({ length: 25 }, (_, i) => 120 - i * 5),
];

const headOf = ({ raceId, raceNum }: RacePlan, time: number) => ({ raceId, raceNum, time });

function oddsOf(
  race: RacePlan,
  pool: number,
  now: number,
  [board, board2, board10]: Board[],
): OddChangeRecord[] {
  const [total, total2, total10] = [0, 2, 10].map((minutes) => poolTotal(race, pool, now - minutes * MINUTE));
  const shortest = shortestIn(board[pool]);
  return board[pool].map(({ horse1, horse2, odd }, i) => {
    const prevOdd = board2[pool][i].odd;
    const prev10MinOdd = board10[pool][i].odd;
    const money = moneyOn(total, odd);
    /** Without former odds, as for a reserve that has just come in, nobody can say what is new. */
    const newSince = (formerTotal: number, formerOdd: number) =>
      formerOdd ? thousands(money - moneyOn(formerTotal, formerOdd)) : 0;
    const betMoney = newSince(total2, prevOdd);
    const oddChange10Min = change(odd, prev10MinOdd);
    return {
      type: pool,
      horse1,
      horse2,
      prevOdd,
      prev10MinOdd,
      odd,
      oddChange: change(odd, prevOdd),
      oddChange10Min,
      betMoney,
      betMoneyCurrent: thousands(money),
      // Reckoned from the odds: where they shortened and drifted again, ten minutes would seem to have brought less than two.
      betMoney10Min: prev10MinOdd && Math.max(betMoney, newSince(total10, prev10MinOdd)),
      viraColour: colourOf(odd, oddChange10Min, odd === shortest),
    };
  });
}

/** One surge shows in the win and place pools and in the pairs with the favourite. */
function movesOf(race: RacePlan, surge: Surge, id: number, now: number): SharpMoveRecord[] {
  const time = surge.time + SURGE_RISE;
  const [before, after] = [surge.time, time].map((at) => boardAt(race, at, now));
  const favourite = after[POOL.win].reduce((best, price) =>
    price.odd && price.odd < best.odd ? price : best,
  );
  return [POOL.win, POOL.place, POOL.quinella, POOL.quinellaPlace].flatMap((pool) => {
    const i = after[pool].findIndex(({ horse1, horse2 }) =>
      horse1 === horse2
        ? horse1 === surge.horse
        : [horse1, horse2].includes(surge.horse) && [horse1, horse2].includes(favourite.horse1),
    );
    if (i < 0) return [];
    const { horse1, horse2, odd } = after[pool][i];
    const prevOdd = before[pool][i].odd;
    const oddChange = change(odd, prevOdd);
    const isHot = odd === shortestIn(after[pool]) && oddChange < 0;
    if (!odd || !prevOdd || Math.abs(oddChange) < 15) return [];
    const prevMoney = moneyOn(poolTotal(race, pool, surge.time), prevOdd);
    const money = moneyOn(poolTotal(race, pool, time), odd) - prevMoney;
    return {
      poolId: pool,
      id: race.raceNum * 1000 + id + pool,
      horse1,
      horse2: horse1 === horse2 ? 0 : horse2,
      odd,
      prevOdd,
      oddChange,
      oddChangeType: classOf(oddChange),
      time: Math.round(time),
      betMoney: thousands(money),
      betMoneyChange: thousands(money),
      viraColour: colourOf(odd, oddChange, isHot),
    };
  });
}

function rankings(race: RacePlan, seconds: number, now: number): OverseasOddsItem[] {
  const isRegular = seconds % 30 === 0;
  const at = race.start - seconds * SECOND;
  const drift = (horse: number, pool: number) => {
    const chance = hash(race.raceId * 2 + pool, horse, seconds);
    return seconds === 0 || chance < 0.6 ? 0 : chance < 0.8 ? 1 : -1;
  };
  const within = (ranking: number) => Math.max(0, Math.min(3, ranking));
  return race.runners
    .filter((runner) => !(runner.ScratchedTime && runner.ScratchedTime <= at) && !wasOther(runner, at, now))
    .filter(({ HorseNum }) => !(HorseNum === 5 && seconds === WITHOUT_FIFTH))
    .map(({ HorseNum, WinRanking, PlaceRanking }) => ({
      num: HorseNum,
      secondsBefore: seconds,
      w: within(WinRanking + drift(HorseNum, POOL.win)),
      p: within(PlaceRanking + drift(HorseNum, POOL.place)),
      version: isRegular ? CLOUD_DATA_REGULAR_DATA_POOLTYPE : CLOUD_DATA_FREQUENT_DATA_POOLTYPE,
    }));
}

/** The odds of the favourite, or of the pair that most bet on. */
const shortestIn = (prices: readonly Price[]): number =>
  Math.min(...prices.map(({ odd }) => odd || Infinity));

/** Whole percent; 0 when one of the two is missing. */
function change(odd: number, before: number): number {
  return odd && before ? Math.min(32_000, Math.round(((odd - before) * 100) / before)) : 0;
}

function thousands(dollars: number): number {
  return Math.max(0, Math.min(0xffffff, Math.round(dollars / 1000)));
}

/** The authority marks the favourite and drops of 20 and 40 percent. */
function colourOf(odd: number, oddChange: number, isFavourite: boolean): number {
  if (!odd) return COLOUR.scratched;
  return isFavourite ? COLOUR.hot : Math.max(COLOUR.normal, oddChange < 0 ? classOf(oddChange) : 0);
}

function classOf(oddChange: number): number {
  if (oddChange <= -40) return COLOUR.dropDouble;
  if (oddChange <= -20) return COLOUR.drop;
  if (oddChange >= 40) return COLOUR.riseDouble;
  return oddChange >= 20 ? COLOUR.rise : COLOUR.normal;
}

import { encodeOddsFrame, OddsFrameType } from '#protocol/odds-frames';
import { loadPlans, POOL } from '../odds/race-plan';
import { type Database } from '../store/database';

/** A frame with one move of the win odds, in tenths, that passes every limit of the user's but those on its size. */
export function sharpMove(
  db: Database,
  raceNum: number,
  horse1: number,
  prevOdd: number,
  odd: number,
  time: number,
): Uint8Array {
  const oddChange = Math.round(((odd - prevOdd) * 100) / prevOdd);
  const race = loadPlans(db).find((plan) => plan.raceNum === raceNum);
  if (!race || ![horse1, oddChange].every(Number.isFinite))
    throw new Error('Give a race of today, a runner and two odds.');
  const betMoney = 5_000;
  const move = { poolId: POOL.win, id: 0, horse1, horse2: 0, odd, prevOdd, oddChange, oddChangeType: 0 };
  return encodeOddsFrame({
    type: OddsFrameType.SharpMoves,
    raceId: race.raceId,
    raceNum,
    time,
    moves: [{ ...move, time, betMoney, betMoneyChange: betMoney, viraColour: 0 }],
  });
}

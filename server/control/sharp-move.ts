import { encodeOddsFrame, OddsFrameType } from '#protocol/odds-frames';
import { POOL, type RacePlan } from '../odds/race-plan';

/** A frame with one move of the win odds, in tenths, that passes every limit of the user's but those on its size. */
export function sharpMove(
  { raceId, raceNum, runners }: RacePlan,
  horse1: number,
  prevOdd: number,
  odd: number,
  time: number,
): Uint8Array {
  const areOdds = [prevOdd, odd].every((tenths) => tenths > 0 && tenths < 10_000);
  if (!runners.some(({ HorseNum }) => HorseNum === horse1) || !areOdds)
    throw new Error('Give a runner of the race and two odds.');
  const oddChange = Math.round(((odd - prevOdd) * 100) / prevOdd);
  const betMoney = 5_000;
  const move = { poolId: POOL.win, id: 0, horse1, horse2: 0, odd, prevOdd, oddChange, oddChangeType: 0 };
  return encodeOddsFrame({
    type: OddsFrameType.SharpMoves,
    raceId,
    raceNum,
    time,
    moves: [{ ...move, time, betMoney, betMoneyChange: betMoney, viraColour: 0 }],
  });
}

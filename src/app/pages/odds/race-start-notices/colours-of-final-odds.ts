import { type FinalOdds } from '#protocol/odds-replies';
import { type AlertSettings } from '#app/providers/odds/odds-engine/odds-thresholds';

/** The server knows nothing of the user's limits, by which the same moves are coloured on every page. */
export function inColoursOfUser(odds: FinalOdds, settings: AlertSettings): FinalOdds {
  const { pool, odd, prevOdd, prevOdd10Min, betMoneyPrev, betMoney10Min } = odds;
  // In whole percent, as live odds come.
  const classSince = (before: number, money: number) => {
    const change = before > 0 ? Math.round(((odd - before) * 100) / before) : 0;
    return settings.getColorType(change, pool, odd, money);
  };
  return {
    ...odds,
    colour: classSince(prevOdd, betMoneyPrev),
    colour10Mins: classSince(prevOdd10Min, betMoney10Min),
  };
}

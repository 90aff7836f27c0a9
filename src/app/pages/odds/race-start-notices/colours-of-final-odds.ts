import { type FinalOdds } from '#protocol/odds-replies';
import { type AlertSettings, classOfMove } from '#app/providers/odds/odds-engine/odds-thresholds';
import { OddsChangeType } from '#app/util/enums/odds';

/** The server knows nothing of the user's limits, by which the same moves are coloured on every page. */
export function inColoursOfUser(odds: FinalOdds, settings: AlertSettings): FinalOdds {
  const { pool, odd, prevOdd, prevOdd10Min, betMoneyPrev, betMoney10Min } = odds;
  // The last minutes are those of the race day, whatever race the engine heard of last.
  const limits = settings.getUserOddSettings(pool, 0);
  // In whole percent, as live odds come.
  const classSince = (before: number, money: number) => {
    const change = before > 0 ? Math.round(((odd - before) * 100) / before) : 0;
    return classOfMove(limits, change, odd, money);
  };
  return {
    ...odds,
    colour: odds.colour === OddsChangeType.Hot ? OddsChangeType.Hot : classSince(prevOdd, betMoneyPrev),
    colour10Mins: classSince(prevOdd10Min, betMoney10Min),
  };
}

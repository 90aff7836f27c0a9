import { type OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { type FlareIcons } from '#app/util/helpers/overseas-recommendations';
import { Util } from '#app/util/util';

/** How the markets abroad see each runner of a race, by its number: at this moment for some users, else at the last step. */
export function overseasIconsOf(
  odds: OddsChangeProvider,
  raceNum: number,
  isFrequentUser: boolean,
): Map<number, Partial<FlareIcons>> {
  const raceId = odds.getRaceIDFromNum(raceNum);
  const latest = odds.getLatestOverseasOdds(raceNum);
  if (raceId < 0 || latest.raceId !== raceId) return new Map();
  return new Map(
    latest.horses.map(({ num, data }) => {
      const live = isFrequentUser ? Util.getFlareIcons(raceId, num, odds.overseasOddsAll) : null;
      return [num, live?.wImage ? live : { wImage: data?.wImage, pImage: data?.pImage }];
    }),
  );
}

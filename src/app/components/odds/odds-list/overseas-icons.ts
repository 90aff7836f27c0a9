import { inject } from '@angular/core';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { OddsChangeProvider } from '#app/providers/odds/odds-engine/odds-engine';
import { Constants } from '#app/util/constants';
import { type FlareIcons } from '#app/util/helpers/overseas-recommendations';
import { Util } from '#app/util/util';

/** By the runner's number. */
export type OverseasIcons = ReadonlyMap<number, Partial<FlareIcons>>;

/**
 * How the markets abroad see each runner of a race, by its id: at this moment for some users, else at the last step.
 * For a field of a component, which asks anew on "oddsChange:overseasOdds":
 *
 *     private readonly iconsOf = overseasIcons();
 */
export function overseasIcons(): (raceId: number) => OverseasIcons {
  const odds = inject(OddsChangeProvider);
  const phone = inject(CustomStorageProvider).get<string>(Constants.STORAGE_KEY_PHONELOGIN_PHONENUMBER);
  const isFrequentUser = Util.isCloudDataFrequentUser(phone);
  return (raceId) => {
    const latest = odds.getLatestOverseasOdds(odds.getRaceNumFromID(raceId));
    if (latest.raceId !== raceId) return new Map();
    return new Map(
      latest.horses.map(({ num, data }) => {
        const live = isFrequentUser ? Util.getFlareIcons(raceId, num, odds.overseasOddsAll) : null;
        return [num, live?.wImage ? live : { wImage: data?.wImage, pImage: data?.pImage }];
      }),
    );
  };
}

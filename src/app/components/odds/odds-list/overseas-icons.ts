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
 *
 * A neutral runner has a blank or, with `showsNeutral`, the plain letters.
 */
export function overseasIcons({ showsNeutral = false } = {}): (raceId: number) => OverseasIcons {
  const odds = inject(OddsChangeProvider);
  const phone = inject(CustomStorageProvider).get<string>(Constants.STORAGE_KEY_PHONELOGIN_PHONENUMBER);
  const isFrequentUser = Util.isCloudDataFrequentUser(phone);
  return (raceId) => {
    const latest = odds.getLatestOverseasOdds(odds.getRaceNumFromID(raceId));
    if (latest.raceId !== raceId) return new Map();
    return new Map(
      latest.horses.map(({ num, data }) => {
        const live = isFrequentUser ? Util.getFlareIcons(raceId, num, odds.overseasOddsAll) : null;
        const icons = live?.wImage ? live : { wImage: data?.wImage, pImage: data?.pImage };
        return [num, showsNeutral ? Util.withPlainLetters(icons) : icons];
      }),
    );
  };
}

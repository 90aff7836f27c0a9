import { CLOUD_DATA_FREQUENT_USERS } from '#app/util/constants/run-time-values';
import { STORAGE_KEY_ENABLE_FLARE_DATA_DEBUG } from '#app/util/constants/storage-keys';
import type { ValueStore } from './service-types';

/** Pictures of how much a runner is recommended in the win and the place pool, from 0 to 3. */
export interface FlareIcons {
  wImage: string | null;
  pImage: string | null;
}

interface OverseasRace {
  raceId: number;
  horses?: readonly { num: number; Realtime?: { w: number; p: number } | null }[] | null;
}

const LEVELS = ['-not-recommended', '', '-recommended', '-most-recommended'];

/** File name of a level's picture. The middle level says nothing and stays blank unless it is asked for. */
export function getOddsImage(
  oddsValue: number | null | undefined,
  isWin: boolean,
  keyRace = 0,
  isShowDefaultImg = false,
  isKeyRaceFav = false,
): string | undefined {
  const level = oddsValue ?? 1;
  if (level === 1 && !isShowDefaultImg) return 'blank-short.svg';
  if (!(level in LEVELS)) return undefined;
  const race = keyRace !== 1 ? '' : isKeyRaceFav ? '-keyrace-fav' : '-keyrace';
  return `${isWin ? 'win' : 'place'}${LEVELS[level]}${race}.svg`;
}

export function getOddsImageFullPath(...image: Parameters<typeof getOddsImage>): string | undefined {
  const file = getOddsImage(...image);
  return file && `assets/imgs/${file}`;
}

/** The same pictures, with the plain letters in place of blanks. */
export function withPlainLetters({ wImage, pImage }: Partial<FlareIcons>): Partial<FlareIcons> {
  const blank = getOddsImageFullPath(1, true);
  return {
    wImage: wImage === blank ? getOddsImageFullPath(1, true, 0, true) : wImage,
    pImage: pImage === blank ? getOddsImageFullPath(1, false, 0, true) : pImage,
  };
}

/** Real-time pictures of one runner; a scratched one has none. */
export function getCloudDataIconFromMainSource(
  overseasOddsAll: readonly OverseasRace[] | null = null,
  raceID: number | null = null,
  horseNum: number | null = null,
  keyRace = 0,
  isShowDefaultImg = false,
  isKeyRaceFav = false,
): FlareIcons {
  const race = raceID ? overseasOddsAll?.find((one) => one?.raceId === raceID) : undefined;
  const level = horseNum ? race?.horses?.find(({ num }) => num === horseNum)?.Realtime : undefined;
  if (!level) return { wImage: null, pImage: null };
  const path = (value: number, isWin: boolean) =>
    getOddsImageFullPath(value, isWin, keyRace, isShowDefaultImg, isKeyRaceFav) ?? null;
  return { wImage: path(level.w, true), pImage: path(level.p, false) };
}

/** The same for a plain race: both pictures or none. */
export function getFlareIcons(
  raceID: number | null,
  horseNum: number | null,
  overseasOddsAll: readonly OverseasRace[] | null,
  isShowDefaultImg = false,
): FlareIcons {
  const icons = getCloudDataIconFromMainSource(overseasOddsAll, raceID, horseNum, 0, isShowDefaultImg);
  return icons.wImage && icons.pImage ? icons : { wImage: null, pImage: null };
}

/** Whether the owner of this phone number sees the real-time rankings. */
export function isCloudDataFrequentUser(mobileNumber?: string | number | null): boolean {
  return !!mobileNumber && CLOUD_DATA_FREQUENT_USERS.includes(String(mobileNumber));
}

export function isEnableFlareDataDebug(customStorageProvider: ValueStore): boolean {
  return customStorageProvider.get(STORAGE_KEY_ENABLE_FLARE_DATA_DEBUG) ?? false;
}

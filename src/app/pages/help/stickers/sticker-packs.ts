import { LANG_ZH_CN } from '#app/util/constants/languages';
import { LANG_NAME } from '#app/util/constants/run-time-values';

/** Pictures in each pack. The last two of the third are for Hong Kong alone. */
const COUNTS = { TW: [30, 27, 13], CN: [30, 27, 11] } as const;

/** The second speaks of betting. */
const FOR_ADULTS = 2;

export interface StickerPack {
  /** From 1. */
  packNum: number;
  /** Translation key. */
  title: string;
  isForAdults: boolean;
  pictures: readonly string[];
}

/** The packs with words in the reader's script; English readers get the traditional ones. */
export function stickerPacks(): StickerPack[] {
  const script = LANG_NAME === LANG_ZH_CN ? 'CN' : 'TW';
  return COUNTS[script].map((count, i) => ({
    packNum: i + 1,
    title: `stickerPack${i + 1}`,
    isForAdults: i + 1 === FOR_ADULTS,
    pictures: Array.from(
      { length: count },
      (_, n) => `./assets/img/sticker/${script}/TorvelPack-${i + 1}/${n + 1}.png`,
    ),
  }));
}

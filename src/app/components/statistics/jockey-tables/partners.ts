import { isTicked } from '#app/components/statistics/statistics-table/choices';
import { type StatBox } from '#app/components/statistics/statistics-table/statistics-table';
import { type CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { type ResultPeriod } from '#app/providers/data/racing-data/queries/jockey-statistics';
import { Constants } from '#app/util/constants';

// Which races the table of jockeys and trainers counts. The race card's short one counts the same.

export const RECENT: StatBox = {
  key: Constants.STORAGE_KEY_QUINELLA_JT_COMBO_300_RACES_FILTER,
  label: 'stat300Races',
};
/** This one, and the one before it. */
export const SEASONS: readonly StatBox[] = [
  {
    key: Constants.STORAGE_KEY_QUINELLA_JT_COMBO_CURRENT_SEASON_FILTER,
    label: 'statThisSeason',
    isOffAtFirst: true,
  },
  {
    key: Constants.STORAGE_KEY_QUINELLA_JT_COMBO_PREVIOUS_SEASON_FILTER,
    label: 'statLastSeason',
    isOffAtFirst: true,
  },
];

export function partnersPeriod(storage: CustomStorageProvider): ResultPeriod {
  if (isTicked(storage, RECENT)) return 'recent';
  return { seasonsAgo: SEASONS.flatMap((season, ago) => (isTicked(storage, season) ? ago : [])) };
}

import { type Episode } from '#protocol/shows';
import { type CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { Constants } from '#app/util/constants';
import { raceToday } from '#app/util/helpers/clock';

/** The day stands in the store as "31-12-2026". */
const turned = (day: string) => day.split('-').reverse().join('-');

/** The next announced show is pointed out up to and including its day. */
export function isBroadcastHighlighted(storage: CustomStorageProvider): boolean {
  const lastDay = storage.get<string>(Constants.STORAGE_KEY_CACHED_BROADCAST_DATE_HIGHLIGHT);
  return !!lastDay && raceToday() <= turned(lastDay);
}

/** Whoever reads the shows anew has the next one pointed out, or none any more. */
export function pointOutNextShow(storage: CustomStorageProvider, episodes: readonly Episode[]): void {
  const [next] = episodes.flatMap(({ day }) => (day && day >= raceToday() ? [day] : [])).sort();
  storage.set(Constants.STORAGE_KEY_CACHED_BROADCAST_DATE_HIGHLIGHT, next ? turned(next) : null);
}

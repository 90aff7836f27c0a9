import { type CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';

/** New broadcasts are pointed out up to and including the stored day, which stands as "31-12-2026". */
export function isBroadcastHighlighted(storage: CustomStorageProvider): boolean {
  const lastDay = storage.get<string>(Constants.STORAGE_KEY_CACHED_BROADCAST_DATE_HIGHLIGHT);
  return !!lastDay && Util.raceNow().slice(0, 10) <= lastDay.split('-').reverse().join('-');
}

import { STORAGE_KEY_PAUSE_DB_SYNC } from '#app/util/constants/storage-keys';
import type { ValueStore } from './service-types';

/** The user has switched off that new racing data come by themselves. */
export function isDbSyncPaused(customStorageProvider: ValueStore): boolean {
  return customStorageProvider.get(STORAGE_KEY_PAUSE_DB_SYNC) ?? false;
}

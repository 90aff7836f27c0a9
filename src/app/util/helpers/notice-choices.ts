import {
  STORAGE_KEY_HIDE_NOTIFICATION_0,
  STORAGE_KEY_HIDE_NOTIFICATION_1,
  STORAGE_KEY_HIDE_NOTIFICATION_2,
  STORAGE_KEY_HIDE_NOTIFICATION_3,
  STORAGE_KEY_HIDE_NOTIFICATION_4,
} from '#app/util/constants/storage-keys';
import { isNotNullAndDefined } from './presence';
import type { ValueStore } from './service-types';

/** Whether the user has yet to decide on one of the five kinds of notice. */
export function checkNotificationStorageValues(customStorageProvider: ValueStore): boolean {
  return [
    STORAGE_KEY_HIDE_NOTIFICATION_0,
    STORAGE_KEY_HIDE_NOTIFICATION_1,
    STORAGE_KEY_HIDE_NOTIFICATION_2,
    STORAGE_KEY_HIDE_NOTIFICATION_3,
    STORAGE_KEY_HIDE_NOTIFICATION_4,
  ].some((key) => !isNotNullAndDefined(customStorageProvider.get(key)));
}

import { USER_ID_HEADER, WEB_SECRET_HEADER } from '#protocol/commands';
import { STORAGE_KEY_USER_ID, STORAGE_KEY_WEB_SECRET } from '#app/util/constants/storage-keys';
import { type ValueStore } from '#app/util/helpers/service-types';

/** What proves to the server whose request it is. The secret goes into a header: addresses end up in logs. */
export function signInHeaders(userId: unknown, webSecret: string | null): Record<string, string> {
  return { [USER_ID_HEADER]: String(userId ?? ''), [WEB_SECRET_HEADER]: webSecret ?? '' };
}

export function storedSignIn(storage: ValueStore): Record<string, string> {
  return signInHeaders(storage.get(STORAGE_KEY_USER_ID), storage.get(STORAGE_KEY_WEB_SECRET));
}

import { inject, Injectable } from '@angular/core';
import { USER_FILE } from '#protocol/schema/index';
import { isCorrupt } from '#app/platform/sqlite/sqlite-error';
import { SqliteBridge } from '#app/platform/sqlite/sqlite.types';
import { Files } from '#app/platform/storage/files';
import { SecureStore } from '#app/platform/storage/secure-store';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { waitingName } from '#app/providers/data/connection/files-of-other-members';
import { lastUser, LOCAL_FILE } from '#app/providers/data/connection/local-file';
import { ownerOf, withFile } from '#app/providers/data/user-data/user-file/whose-file';
import { Constants } from '#app/util/constants';

/** What a member finds again after a sign-out, and another one never. */
export const OF_ONE_MEMBER = [
  Constants.STORAGE_KEY_PAUSE_DB_SYNC,
  Constants.STORAGE_KEY_LAST_NEW_RACE_CARD_PROMPT_SHOWN,
];

/** What tells of the member. How the app looks stays with the device. */
const PERSONAL = [
  ...OF_ONE_MEMBER,
  Constants.STORAGE_KEY_PHONELOGIN_PHONENUMBER,
  Constants.STORAGE_KEY_SENT_CODE,
  Constants.STORAGE_KEY_UNSENT_SETTINGS,
  Constants.STORAGE_KEY_SEEN_ARTICLES,
  Constants.STORAGE_KEY_RACE_CARD_RESULTS_HIDDEN,
  Constants.STORAGE_KEY_NOTIFICATION_INBOX,
  Constants.STORAGE_KEY_NOTIFICATION_UNREAD,
  Constants.STORAGE_KEY_ALLOW_NOTIFICATION,
  Constants.STORAGE_KEY_DISCLAIMER,
  Constants.STORAGE_KEY_COPYRIGHT_NOTICE,
  Constants.STORAGE_KEY_USED_FEATURES,
];

/** Leaves nothing on this device of a member who has closed their account, also when the app is killed on the way. */
@Injectable({ providedIn: 'root' })
export class ClosedAccount {
  private readonly bridge = inject(SqliteBridge);
  private readonly files = inject(Files);
  private readonly secrets = inject(SecureStore);
  private readonly storage = inject(CustomStorageProvider);
  private clearing?: Promise<void>;

  /** Whose things have still to go. */
  get userId(): string | null {
    return this.storage.get(Constants.STORAGE_KEY_CLOSED_ACCOUNT);
  }

  /** The server has closed the account of the signed-in member: their sign-out takes all away. */
  note(): void {
    const userId = this.storage.get(Constants.STORAGE_KEY_USER_ID);
    this.storage.set(Constants.STORAGE_KEY_CLOSED_ACCOUNT, userId);
    // From here on nobody is signed in, whatever becomes of the app.
    this.storage.set(Constants.STORAGE_KEY_SIGNING_OUT, true);
  }

  /** With the member's files closed. What fails is tried again at the next start, and before anybody signs in. */
  clear(): Promise<void> {
    this.clearing ??= this.clearAll()
      .catch((error) => console.error('[ClosedAccount]', error))
      .finally(() => (this.clearing = undefined));
    return this.clearing;
  }

  private async clearAll(): Promise<void> {
    const { userId } = this;
    if (userId === null) return;
    const ownFiles = [waitingName('waiting', userId), waitingName('waiting-local', userId)];
    // Whoever has signed in since has theirs in these places.
    if ([null, userId].includes(await this.ownerOfUserFile(userId))) ownFiles.push(USER_FILE);
    if ([null, userId].includes(await lastUser(this.bridge))) ownFiles.push(LOCAL_FILE);
    for (const name of ownFiles) {
      await this.bridge.delete(name);
      await this.files.remove(`damaged/${name}`);
    }
    // Articles are kept with what the member thought of them.
    for (const folder of [`memos/${userId}`, 'articles', 'upload']) await this.files.remove(folder);
    await this.secrets.remove(Constants.STORAGE_KEY_PHONELOGIN_PASSWORD);
    for (const key of PERSONAL) this.storage.remove(key);
    this.storage.remove(Constants.STORAGE_KEY_CLOSED_ACCOUNT);
  }

  private async ownerOfUserFile(userId: string): Promise<string | null> {
    if (!(await this.bridge.exists(USER_FILE))) return null;
    try {
      return await withFile(this.bridge, USER_FILE, ownerOf);
    } catch (error) {
      if (isCorrupt(error)) return userId;
      throw error;
    }
  }
}

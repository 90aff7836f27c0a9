import { inject, Injectable } from '@angular/core';
import { USER_FILE } from '#protocol/schema/index';
import { SqliteBridge } from '../../platform/sqlite/sqlite.types';
import { Constants } from '../../util/constants';
import { CustomStorageProvider } from '../custom-storage/custom-storage';
import { placeUserFile } from './user-file';

/** Looks after the user's own file as a whole. What is in it is read and written through `DbProvider`. */
@Injectable({ providedIn: 'root' })
export class ClientDbProvider {
  private readonly bridge = inject(SqliteBridge);
  private readonly storage = inject(CustomStorageProvider);

  readonly sClientDbFileName = USER_FILE;

  /** Puts the signed-in user's file in its place, before anything is attached. Resolves with whether it is new. */
  placeFile(): Promise<boolean> {
    return placeUserFile(this.bridge, String(this.storage.get(Constants.STORAGE_KEY_USER_ID)));
  }

  /** A device that cannot say counts as one without the file. */
  async isClientDbExist(): Promise<boolean> {
    return this.bridge.exists(USER_FILE).catch(() => false);
  }
}

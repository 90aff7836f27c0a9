import { inject, Injectable } from '@angular/core';
import { DOWNLOADS, type UserFileInfo } from '#protocol/downloads';
import { USER_FILE } from '#protocol/schema/index';
import { SqliteBridge } from '#app/platform/sqlite/sqlite.types';
import { Files } from '#app/platform/storage/files';
import { Archives } from '#app/platform/transfer/archives';
import { ServerFiles } from '#app/services/server-files.service';
import { Util } from '#app/util/util';
import { putUserFile } from './whose-file';

const ARCHIVE = 'upload/ClientDb.zip';

/** The user's whole file in a zip archive: on its way to the server once a day, and back to a new device. */
@Injectable({ providedIn: 'root' })
export class UserFileArchive {
  private readonly bridge = inject(SqliteBridge);
  private readonly files = inject(Files);
  private readonly archives = inject(Archives);
  private readonly server = inject(ServerFiles);

  /** Puts what is in the database of an archive in the place of the user's file: see `putUserFile`. */
  async download(address: string, userId: string, signal?: AbortSignal): Promise<void> {
    const archive = await this.server.read(address.replace(Util.getIadsBaseUrl(), ''), { signal });
    const database = (await this.archives.unzip(archive))[USER_FILE];
    if (!database) throw new Error(`There is no ${USER_FILE} in the archive`);
    await putUserFile(this.bridge, database, userId);
  }

  /** Never rejects. Resolves with whether the archive was made. */
  async zip(from: string, to: string): Promise<boolean> {
    try {
      const archive = await this.archives.zip({ [USER_FILE]: await this.bridge.export(from) });
      await this.files.write(to, archive);
      return true;
    } catch (error) {
      console.error('[zipClientDb]', from, to, error);
      return false;
    }
  }

  /** `lastId` is the last record in the file. Resolves with whether the server has taken it. */
  async upload(lastId: number, signal: AbortSignal): Promise<boolean> {
    // An archive that could not be made must not leave its forerunner to pass for it.
    if (!(await this.zip(USER_FILE, ARCHIVE))) return false;
    try {
      const archive = (await this.files.read(ARCHIVE))!;
      const address = `${DOWNLOADS.userFileUpload}?lastId=${lastId}`;
      // It goes out in the name of whoever is signed in by now.
      signal.throwIfAborted();
      return (await this.server.post<UserFileInfo>(address, archive, signal)).result;
    } finally {
      await this.files.remove(ARCHIVE);
    }
  }
}

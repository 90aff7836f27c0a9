import { inject, Injectable } from '@angular/core';
import { USER_ID_HEADER, WEB_SECRET_HEADER } from '#protocol/commands';
import { DOWNLOADS, type DownloadInfo } from '#protocol/downloads';
import { RACING_FILE } from '#protocol/schema/index';
import { SqliteBridge } from '../../platform/sqlite/sqlite.types';
import { Downloads, TransferError, type DownloadOptions } from '../../platform/transfer/downloads';
import { Constants } from '../../util/constants';
import { Util } from '../../util/util';
import { CustomStorageProvider } from '../custom-storage/custom-storage';

/** Database files that the server ships whole: the racing file, and any other that it describes the same way. */
@Injectable({ providedIn: 'root' })
export class RacingFileProvider {
  private readonly bridge = inject(SqliteBridge);
  private readonly downloads = inject(Downloads);
  private readonly storage = inject(CustomStorageProvider);

  exists(): Promise<boolean> {
    return this.bridge.exists(RACING_FILE);
  }

  /**
   * Puts the server's present racing file in place of the device's. The old one serves until the new
   * one has arrived whole, also for connections that are open.
   */
  async download(options: Pick<DownloadOptions, 'onProgress' | 'signal'> = {}): Promise<void> {
    const headers = this.signInHeaders();
    const answer = await fetch(Util.getIadsBaseUrl() + DOWNLOADS.racingInfo, {
      headers,
      signal: options.signal,
    });
    if (!answer.ok) throw new TransferError(`${answer.status} ${answer.statusText}`, answer.status);
    await this.fetchInto(RACING_FILE, (await answer.json()) as DownloadInfo, options);
  }

  /** Any database file by what the server says about it. */
  async fetchInto(
    name: string,
    { path, bytes, sha256 }: DownloadInfo,
    options: Pick<DownloadOptions, 'onProgress' | 'signal'> = {},
  ): Promise<void> {
    const headers = this.signInHeaders();
    const file = this.downloads.stream(Util.getIadsBaseUrl() + path, { ...options, headers, bytes });
    await this.bridge.import(name, file, { length: bytes, sha256 });
  }

  private signInHeaders(): Record<string, string> {
    return {
      [USER_ID_HEADER]: String(this.storage.get(Constants.STORAGE_KEY_USER_ID) ?? ''),
      [WEB_SECRET_HEADER]: String(this.storage.get(Constants.STORAGE_KEY_WEB_SECRET) ?? ''),
    };
  }
}

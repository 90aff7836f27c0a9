import { inject, Injectable } from '@angular/core';
import { DOWNLOADS, type DownloadInfo } from '#protocol/downloads';
import { RACING_FILE } from '#protocol/schema/index';
import { SqliteBridge } from '#app/platform/sqlite/sqlite.types';
import { type DownloadOptions } from '#app/platform/transfer/downloads';
import { ServerFiles } from '#app/services/server-files.service';

type Options = Pick<DownloadOptions, 'onProgress' | 'signal'>;

/** Database files that the server ships whole: the racing file, and any other that it describes the same way. */
@Injectable({ providedIn: 'root' })
export class RacingFileProvider {
  private readonly bridge = inject(SqliteBridge);
  private readonly files = inject(ServerFiles);

  exists(): Promise<boolean> {
    return this.bridge.exists(RACING_FILE);
  }

  /**
   * Puts the server's present racing file in place of the device's. The old one serves until the new
   * one has arrived whole, also for connections that are open.
   */
  async download(options: Options = {}): Promise<void> {
    const info = await this.files.json<DownloadInfo>(DOWNLOADS.racingInfo, { signal: options.signal });
    await this.fetchInto(RACING_FILE, info, options);
  }

  /** Any database file by what the server says about it. */
  async fetchInto(name: string, { path, bytes, sha256 }: DownloadInfo, options: Options = {}): Promise<void> {
    await this.bridge.import(name, this.files.stream(path, { ...options, bytes }), { length: bytes, sha256 });
  }
}

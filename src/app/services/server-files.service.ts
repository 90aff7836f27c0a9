import { inject, Injectable } from '@angular/core';
import { USER_ID_HEADER, WEB_SECRET_HEADER } from '#protocol/commands';
import { Downloads, type DownloadOptions } from '../platform/transfer/downloads';
import { CustomStorageProvider } from '../providers/custom-storage/custom-storage';
import { Constants } from '../util/constants';
import { secured } from './link/secure-address';
import { RestServiceV2 } from './rest-v2.service';

/** The server's files of data (see `DOWNLOADS` of the protocol), fetched as the signed-in user. */
@Injectable({ providedIn: 'root' })
export class ServerFiles {
  private readonly downloads = inject(Downloads);
  private readonly rest = inject(RestServiceV2);
  private readonly storage = inject(CustomStorageProvider);

  address(path: string): string {
    return secured(this.rest.getRestBaseUrl()) + path;
  }

  signIn(): Record<string, string> {
    return {
      [USER_ID_HEADER]: String(this.storage.get(Constants.STORAGE_KEY_USER_ID) ?? ''),
      [WEB_SECRET_HEADER]: this.storage.get<string>(Constants.STORAGE_KEY_WEB_SECRET) ?? '',
    };
  }

  /** Piece by piece, for `SqliteBridge.import`. */
  stream(path: string, options: DownloadOptions = {}): AsyncGenerator<Uint8Array> {
    return this.downloads.stream(this.address(path), { ...options, headers: this.signIn() });
  }

  read(path: string, options: DownloadOptions = {}): Promise<Blob> {
    return this.downloads.read(this.address(path), { ...options, headers: this.signIn() });
  }

  async json<T>(path: string): Promise<T> {
    return JSON.parse(await (await this.read(path)).text()) as T;
  }
}

import { inject, Injectable } from '@angular/core';
import { Downloads, type DownloadOptions } from '#app/platform/transfer/downloads';
import { Uploads } from '#app/platform/transfer/uploads';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { Util } from '#app/util/util';
import { secured } from './link/secure-address';
import { storedSignIn } from './link/sign-in-headers';

/** The server's files of data (see `DOWNLOADS` of the protocol), fetched and sent as the signed-in user. */
@Injectable({ providedIn: 'root' })
export class ServerFiles {
  private readonly downloads = inject(Downloads);
  private readonly uploads = inject(Uploads);
  private readonly storage = inject(CustomStorageProvider);

  address(path: string): string {
    return secured(Util.getIadsBaseUrl()) + path;
  }

  /** Piece by piece, for `SqliteBridge.import`. */
  stream(path: string, options: DownloadOptions = {}): AsyncGenerator<Uint8Array> {
    return this.downloads.stream(this.address(path), { ...options, headers: storedSignIn(this.storage) });
  }

  read(path: string, options: DownloadOptions = {}): Promise<Blob> {
    return this.downloads.read(this.address(path), { ...options, headers: storedSignIn(this.storage) });
  }

  exists(path: string): Promise<boolean> {
    return this.downloads.exists(this.address(path), storedSignIn(this.storage));
  }

  async json<T>(path: string, options?: DownloadOptions): Promise<T> {
    return JSON.parse(await (await this.read(path, options)).text()) as T;
  }

  /** The answer to a file that is sent as the request's body. */
  async post<T>(path: string, file: Blob, signal?: AbortSignal): Promise<T> {
    const headers = storedSignIn(this.storage);
    const answer = await this.uploads.post(this.address(path), file, { headers, signal });
    return (await answer.json()) as T;
  }
}

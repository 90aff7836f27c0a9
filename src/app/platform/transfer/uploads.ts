import { Injectable } from '@angular/core';
import { DIRECT, TransferError } from './downloads';

export interface UploadOptions {
  headers?: Record<string, string>;
  signal?: AbortSignal;
}

/** Sends files to the server, beside the socket. */
@Injectable({ providedIn: 'root' })
export class Uploads {
  /** Posts the file as the body. Resolves with the server's answer; a refusal is a `TransferError`. */
  async post(address: string, file: Blob, { headers, signal }: UploadOptions = {}): Promise<Response> {
    const response = await fetch(address, {
      method: 'POST',
      body: file,
      headers: { ...DIRECT, ...headers },
      signal,
    });
    if (!response.ok) throw new TransferError(`${response.status} ${response.statusText}`, response.status);
    return response;
  }
}

import { Injectable } from '@angular/core';
import type { AsyncZippable, Unzipped } from 'fflate';
import { blobToBase64, convertBase64ToBlob } from '#app/util/helpers/bytes';

/** It works out long tables as soon as it is read, which no start of the app should wait for. */
const packer = () => import('fflate');

/** Zip archives by file name. The work is done beside the screen's thread. */
@Injectable({ providedIn: 'root' })
export class Archives {
  async zip(files: Record<string, Uint8Array>): Promise<Blob> {
    const { zip } = await packer();
    const packed = await settle<Uint8Array>((done) => zip(files as AsyncZippable, done));
    return new Blob([packed as BlobPart], { type: 'application/zip' });
  }

  /** Rejects for a damaged archive. Names that would climb out of a folder are left out. */
  async unzip(archive: Blob): Promise<Record<string, Uint8Array>> {
    const { unzip } = await packer();
    const bytes = new Uint8Array(await archive.arrayBuffer());
    const filter = ({ name }: { name: string }) => !name.endsWith('/') && !name.split(/[\\/]/).includes('..');
    return settle<Unzipped>((done) => unzip(bytes, { filter }, done));
  }

  /** A text, made small enough to stand among the settings. */
  async packText(text: string): Promise<string> {
    const { gzip, strToU8 } = await packer();
    const packed = await settle<Uint8Array>((done) => gzip(strToU8(text), done));
    return blobToBase64(new Blob([packed as BlobPart]));
  }

  /** Rejects for what `packText` has not made. */
  async unpackText(packed: string): Promise<string> {
    const { gunzip, strFromU8 } = await packer();
    const bytes = new Uint8Array(await convertBase64ToBlob(packed));
    return strFromU8(await settle<Uint8Array>((done) => gunzip(bytes, done)));
  }
}

function settle<T>(start: (done: (error: Error | null, result: T) => void) => void): Promise<T> {
  return new Promise((resolve, reject) => {
    start((error, result) => (error ? reject(error) : resolve(result)));
  });
}

import { Injectable } from '@angular/core';
import { DeviceTable } from './device-table';

/** What stands for a blob where the browser keeps none, as in Safari's private windows. */
interface Bytes {
  type: string;
  bytes: ArrayBuffer;
}

/**
 * The app's own files, under paths such as "tipsters/12.png". Each is written whole or not at all,
 * and none can be reached from outside the app. Database files belong to `SqliteBridge`.
 */
@Injectable({ providedIn: 'root' })
export class Files {
  private readonly table = new DeviceTable<Blob | Bytes>('files');

  async exists(path: string): Promise<boolean> {
    return (await this.table.keys()).includes(plain(path));
  }

  async read(path: string): Promise<Blob | undefined> {
    const kept = await this.table.get(plain(path));
    return !kept || kept instanceof Blob ? kept : new Blob([kept.bytes], { type: kept.type });
  }

  async readText(path: string): Promise<string | undefined> {
    return (await this.read(path))?.text();
  }

  async write(path: string, content: Blob | BufferSource | string): Promise<void> {
    const file = content instanceof Blob ? content : new Blob([content]);
    await this.table.put(plain(path), file).catch(async (error: Error) => {
      if (error.name !== 'UnknownError') throw error;
      await this.table.put(plain(path), { type: file.type, bytes: await file.arrayBuffer() });
    });
  }

  /** Paths of all files in the folder and below. */
  async list(folder = ''): Promise<string[]> {
    const start = folder && `${plain(folder)}/`;
    return (await this.table.keys()).filter((path) => path.startsWith(start));
  }

  /** A file, or a folder with all that is in it. */
  async copy(from: string, to: string): Promise<void> {
    const paths = await this.within(from);
    if (!paths.length) throw new Error(`There is no file ${from}`);
    for (const path of paths) {
      await this.write(plain(to) + path.slice(plain(from).length), (await this.read(path))!);
    }
  }

  /** A file, or a folder with all that is in it. What is not there is no error. */
  async remove(path: string): Promise<void> {
    const paths = await this.within(path);
    if (paths.length) await this.table.delete(...paths);
  }

  private async within(path: string): Promise<string[]> {
    const whole = plain(path);
    return (await this.table.keys()).filter((key) => key === whole || key.startsWith(`${whole}/`));
  }
}

const plain = (path: string) => path.split('/').filter(Boolean).join('/');

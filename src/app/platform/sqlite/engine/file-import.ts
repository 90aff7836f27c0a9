import { SqliteError } from '#app/platform/sqlite/sqlite-error';
import type { SqlImportCheck } from '#app/platform/sqlite/sqlite.types';
import { isSound } from './file-registry';
import type { SqliteFiles } from './sqlite-files';

/** One file on its way to the disk, chunk by chunk. */
export class FileImport {
  private readonly chunks: (Uint8Array | undefined)[] = [];
  private readonly written: Promise<void>;
  private wake = () => {};
  private failure?: unknown;
  private length = 0;
  /** For the hash, which the browser only works out over a whole file. */
  private readonly copy?: Uint8Array<ArrayBuffer>;

  constructor(
    private readonly files: SqliteFiles,
    readonly name: string,
    private readonly path: string,
    private readonly check: SqlImportCheck,
  ) {
    // Without a secure context there is no hash, and the files live in memory only.
    if (check.sha256 && check.length && crypto.subtle) this.copy = new Uint8Array(check.length);
    this.written = files.write(path, () => this.nextChunk());
    this.written.catch((error) => (this.failure ??= error));
  }

  add(chunk: Uint8Array): void {
    if (this.failure) throw this.failure;
    if (this.length + chunk.length <= (this.copy?.length ?? 0)) this.copy!.set(chunk, this.length);
    this.length += chunk.length;
    this.chunks.push(chunk);
    this.wake();
  }

  async finish(): Promise<void> {
    this.chunks.push(undefined);
    this.wake();
    await this.written;
    const { length = this.length, sha256 } = this.check;
    if (length !== this.length) {
      throw new SqliteError(`${this.name} came with ${this.length} bytes instead of ${length}`, 'corrupt');
    }
    // The hash is worked out beside this thread while SQLite looks through the pages.
    const hash = this.copy && hashOf(this.copy);
    const isWhole = isSound(this.files, this.path);
    if (hash && (await hash) !== sha256!.toLowerCase()) {
      throw new SqliteError(`${this.name} is not the file that the server sent`, 'corrupt');
    }
    if (!isWhole) throw new SqliteError(`${this.name} came damaged`, 'corrupt');
  }

  async abort(): Promise<void> {
    this.failure ??= new SqliteError(`The import of ${this.name} was given up`, 'closed');
    this.wake();
    await this.written.catch(() => {});
  }

  private async nextChunk(): Promise<Uint8Array | undefined> {
    while (!this.chunks.length && !this.failure) await new Promise<void>((wake) => (this.wake = wake));
    if (this.failure) throw this.failure;
    return this.chunks.shift();
  }
}

async function hashOf(bytes: Uint8Array<ArrayBuffer>): Promise<string> {
  const digest = new Uint8Array(await crypto.subtle.digest('SHA-256', bytes));
  return Array.from(digest, (byte) => byte.toString(16).padStart(2, '0')).join('');
}

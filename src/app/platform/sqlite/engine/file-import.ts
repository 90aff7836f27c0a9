import { SqliteError } from '../sqlite-error';
import type { SqlImportCheck } from '../sqlite.types';
import { isSound } from './file-registry';
import type { SqliteFiles } from './sqlite-files';

/** One file on its way to the disk, chunk by chunk. */
export class FileImport {
  private readonly chunks: (Uint8Array | undefined)[] = [];
  private readonly written: Promise<void>;
  private wake = () => {};
  private failure?: unknown;
  private length = 0;
  private head = new Uint8Array();

  constructor(
    private readonly files: SqliteFiles,
    readonly name: string,
    private readonly path: string,
  ) {
    this.written = files.write(path, () => this.nextChunk());
    this.written.catch((error) => (this.failure ??= error));
  }

  add(chunk: Uint8Array): void {
    if (this.failure) throw this.failure;
    if (this.head.length < 20) this.head = join(this.head, chunk.subarray(0, 20));
    this.length += chunk.length;
    this.chunks.push(chunk);
    this.wake();
  }

  async finish({ length, sha256 }: SqlImportCheck): Promise<void> {
    this.chunks.push(undefined);
    this.wake();
    await this.written;
    if (length !== undefined && length !== this.length) {
      throw new SqliteError(`${this.name} came with ${this.length} bytes instead of ${length}`, 'corrupt');
    }
    // Without a secure context there is no hash, and the files live in memory only.
    // It is worked out beside this thread while SQLite looks through the pages.
    const hash = sha256 && crypto.subtle ? this.hash() : undefined;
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

  /** Of the bytes on the disk, so that it also proves the writing. */
  private async hash(): Promise<string> {
    const bytes = this.files.read(this.path);
    // The journal mode in the header is the one thing that writing a file may change.
    bytes.set(this.head.subarray(18, 20), 18);
    const digest = new Uint8Array(await crypto.subtle.digest('SHA-256', bytes as BufferSource));
    return Array.from(digest, (byte) => byte.toString(16).padStart(2, '0')).join('');
  }
}

function join(a: Uint8Array, b: Uint8Array): Uint8Array<ArrayBuffer> {
  const whole = new Uint8Array(a.length + b.length);
  whole.set(a);
  whole.set(b, a.length);
  return whole;
}

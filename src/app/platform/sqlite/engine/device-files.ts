import type { SAHPoolUtil, Sqlite3Static } from '@sqlite.org/sqlite-wasm';
import { SqliteError, type SqliteReason } from '#app/platform/sqlite/sqlite-error';
import type { RawDatabase, SqliteFiles } from './sqlite-files';
import { WasmDatabase } from './wasm-database';

/** Files and their journals take a slot each; a full pool makes writes fail. */
const SLOTS = 16;
const FREE_SLOTS = 8;

/** Database files in the browser's private file system. */
export class DeviceFiles implements SqliteFiles {
  private constructor(
    private readonly sqlite: Sqlite3Static,
    private readonly pool: SAHPoolUtil,
    private readonly lastDiskError: () => Error | undefined,
  ) {}

  static async open(sqlite: Sqlite3Static, lastDiskError: () => Error | undefined): Promise<DeviceFiles> {
    const pool = await sqlite.installOpfsSAHPoolVfs({
      name: 'device',
      directory: '/databases',
      initialCapacity: SLOTS,
      // Without it, one file that cannot be opened for a moment costs all of them.
      preserveOnInitFailure: true,
      forceReinitIfPreviouslyFailed: true,
    } as Parameters<Sqlite3Static['installOpfsSAHPoolVfs']>[0]);
    const files = new DeviceFiles(sqlite, pool, lastDiskError);
    await files.makeRoom();
    return files;
  }

  open(path: string): RawDatabase {
    try {
      const db = new this.pool.OpfsSAHPoolDb(path);
      return new WasmDatabase(this.sqlite, db, () => this.reasonOfDisk());
    } catch (error) {
      throw new SqliteError((error as Error).message, this.reasonOfDisk() ?? 'io');
    }
  }

  exists(path: string): boolean {
    return this.list().includes(path);
  }

  list(): string[] {
    return this.pool.getFileNames();
  }

  unlink(path: string): void {
    this.pool.unlink(path);
  }

  read(path: string): Uint8Array {
    return this.pool.exportFile(path);
  }

  async write(path: string, next: () => Promise<Uint8Array | undefined>): Promise<void> {
    // The pool gives out a free slot without marking it. Opening the file first keeps a journal
    // that is created meanwhile from taking the same one.
    const reserved = this.open(path);
    reserved.run('SELECT count(*) FROM sqlite_schema');
    reserved.close();
    let failure: unknown;
    try {
      await this.pool.importDb(path, async () => {
        try {
          return await next();
        } catch (error) {
          failure = error;
          throw error;
        }
      });
    } catch (error) {
      throw failure ?? new SqliteError((error as Error).message, reasonOfWriting(error as Error));
    }
  }

  async makeRoom(): Promise<void> {
    const files = Number(this.pool.getFileCount());
    await this.pool.reserveMinimumCapacity(Math.max(SLOTS, files + FREE_SLOTS));
  }

  /** Gives the files free for another tab. All databases must be closed. */
  pause(): void {
    this.pool.pauseVfs();
  }

  private reasonOfDisk(): SqliteReason | undefined {
    const error = this.lastDiskError();
    return error && isFull(error) ? 'full' : undefined;
  }
}

const isFull = ({ name, message }: Error) => name === 'QuotaExceededError' || /pool is full/.test(message);

function reasonOfWriting(error: Error): SqliteReason {
  if (isFull(error) || /Expected to write/.test(error.message)) return 'full';
  return /not correct for an SQLite|does not contain an SQLite/i.test(error.message) ? 'corrupt' : 'io';
}

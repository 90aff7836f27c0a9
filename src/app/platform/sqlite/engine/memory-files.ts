import type { Sqlite3Static } from '@sqlite.org/sqlite-wasm';
import type { RawDatabase, SqliteFiles } from './sqlite-files';
import { WasmDatabase } from './wasm-database';

/** Database files that last as long as the page, for browsers without a private file system. */
export class MemoryFiles implements SqliteFiles {
  private readonly paths = new Set<string>();

  constructor(private readonly sqlite: Sqlite3Static) {}

  open(path: string): RawDatabase {
    const db = new this.sqlite.oo1.DB(path, 'c');
    this.paths.add(path);
    return new WasmDatabase(this.sqlite, db);
  }

  exists(path: string): boolean {
    return this.paths.has(path);
  }

  list(): string[] {
    return [...this.paths];
  }

  unlink(path: string): void {
    // There is no call to remove a file, but an empty one takes no memory.
    if (this.paths.delete(path)) this.put(path, new Uint8Array());
  }

  read(path: string): Uint8Array {
    const db = new this.sqlite.oo1.DB(path, 'r');
    try {
      return this.sqlite.capi.sqlite3_js_db_export(db);
    } finally {
      db.close();
    }
  }

  async write(path: string, next: () => Promise<Uint8Array | undefined>): Promise<void> {
    const chunks: Uint8Array[] = [];
    for (let chunk = await next(); chunk; chunk = await next()) chunks.push(chunk);
    this.put(path, new Uint8Array(await new Blob(chunks as BlobPart[]).arrayBuffer()));
    this.paths.add(path);
  }

  async makeRoom(): Promise<void> {}

  private put(path: string, bytes: Uint8Array): void {
    this.sqlite.capi.sqlite3_js_posix_create_file(path, bytes, bytes.length);
  }
}

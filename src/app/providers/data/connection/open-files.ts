import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import {
  LOCAL_TABLES,
  localFileStatements,
  OWNER_PARAM,
  RACING_FILE,
  USER_FILE,
} from '#protocol/schema/index';
import { Subject } from 'rxjs';
import { isCorrupt, SqliteError } from '#app/platform/sqlite/sqlite-error';
import {
  SqliteBridge,
  type Sql,
  type SqlBatchItem,
  type SqlConnection,
  type SqlResultSet,
  type SqlValue,
} from '#app/platform/sqlite/sqlite.types';
import { Files } from '#app/platform/storage/files';
import { Constants } from '#app/util/constants';
import { type Translator } from '#app/util/helpers/services';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { type Db, getValue } from './query';
import { getLocalParam, storeParam } from '#app/providers/data/user-data/queries/parameters';

export const LOCAL_FILE = 'Local.db';
export const TRACKWORK_FILE = `${Constants.TRACKWORK_DB_NAME}.db`;

/**
 * The open files. Queries use it as their `Db`: it opens the racing file when nobody has done so yet,
 * so a screen that comes back first after a restart is answered like any other.
 */
@Injectable({ providedIn: 'root' })
export class DbConnection implements Db {
  readonly bridge = inject(SqliteBridge);
  readonly translator: Translator = inject(TranslateService);
  private readonly storage = inject(CustomStorageProvider);
  private readonly files = inject(Files);

  /** The racing file, with the user's file and perhaps the trackwork file attached. */
  db?: SqlConnection;
  localDb?: SqlConnection;
  /** A query has met damage in the racing file. The next replay fetches a new one. */
  isDamaged = false;
  /** The local file for queries. It is not opened for them: until then they fail. */
  readonly local: Pick<SqlConnection, 'executeSql' | 'batch'> = {
    executeSql: async (sql, params) => this.openLocal().executeSql(sql, params),
    batch: async (items) => this.openLocal().batch(items),
  };
  /** Something may have been written through this connection. */
  readonly written$ = new Subject<void>();
  /** A query has met damage in the user's file, which no download of racing data mends. */
  readonly userFileDamaged$ = new Subject<void>();
  private opening?: Promise<void>;

  get hasTrackworkFile(): boolean {
    return this.storage.get(Constants.STORAGE_KEY_LOADED_TRACKWORK) === true;
  }

  executeSql(sql: string, params?: readonly SqlValue[]): Promise<SqlResultSet> {
    return this.watch((db) => db.executeSql(sql, params), !READS.test(sql));
  }

  transaction<T>(work: (tx: Sql) => Promise<T>): Promise<T> {
    return this.watch((db) => db.transaction(work));
  }

  batch(items: readonly SqlBatchItem[]): Promise<(SqlResultSet | Error)[]> {
    return this.watch((db) => db.batch(items));
  }

  // opening and closing

  /**
   * Rejects with a `SqliteError`. Only a damaged racing file is deleted, so that the next start fetches it anew;
   * a damaged local one makes way for an empty one, but its bytes are kept.
   */
  async openDatabase(name: string, isLocalDb = false): Promise<void> {
    const former = isLocalDb ? this.localDb : this.db;
    try {
      const connection = await this.bridge.open({ name, location: 'default' });
      await former?.close();
      if (isLocalDb) {
        this.localDb = connection;
        await this.prepareLocalDb();
      } else {
        this.db = connection;
        await this.attachTrackwork();
      }
    } catch (error) {
      console.error('DatabaseError', error);
      if (!isCorrupt(error)) throw error;
      if (name === LOCAL_FILE) {
        await this.closeLocalDb();
        await this.setAside(name);
        return this.openDatabase(name, isLocalDb);
      }
      if (name === RACING_FILE) await this.remove(name);
      throw error;
    }
  }

  /** Makes sure that the racing file is open with the user's file attached. All who wait share one opening. */
  async fixNullDb(caller: string): Promise<void> {
    // Also with an open file: the user's may still be on its way.
    if (!this.db) this.opening ??= this.reopen(caller).finally(() => (this.opening = undefined));
    await this.opening;
  }

  async closeDb(): Promise<void> {
    const { db } = this;
    this.db = undefined;
    await db?.close();
  }

  async closeLocalDb(): Promise<void> {
    const { localDb } = this;
    this.localDb = undefined;
    await localDb?.close();
  }

  async removeLocalDb(): Promise<void> {
    await this.closeLocalDb().catch((error) => console.error('[removeLocalDb]', error));
    await this.remove(LOCAL_FILE);
  }

  async dispose(): Promise<void> {
    await Promise.allSettled([this.closeDb(), this.closeLocalDb()]);
  }

  /** A file that is not there is no failure, and neither is one that stays: the console tells. */
  async remove(name: string): Promise<void> {
    await this.bridge.delete(name).catch((error) => console.error(`Cannot remove /${name}`, error));
  }

  /** Removes a damaged file from the databases, but not from the device: it may hold what no server has. */
  async setAside(name: string): Promise<void> {
    await this.files.write(`damaged/${name}`, (await this.bridge.export(name)) as BufferSource);
    await this.bridge.delete(name);
  }

  // attaching

  /** Whether the user's tables can be reached now. Another user's file is never attached. */
  async attachUserFile(): Promise<boolean> {
    if (!(await this.attach(USER_FILE, Constants.CLIENT_DB_NAME))) return false;
    const user = this.storage.get<string | number>(Constants.STORAGE_KEY_USER_ID);
    const owner = await this.ownerOfUserFile();
    if (user === null || !owner || owner === String(user)) return true;
    console.error("The user's file belongs to somebody else");
    await this.detach(Constants.CLIENT_DB_NAME);
    return false;
  }

  /** Whether the file was attached. */
  async detach(schema: string): Promise<boolean> {
    try {
      await this.open().executeSql(`DETACH DATABASE '${schema}'`);
      return true;
    } catch (error) {
      console.error(`${schema} is not attached`, error);
      return false;
    }
  }

  async reattach(schema: string, attach: () => Promise<unknown>): Promise<void> {
    if (await this.detach(schema))
      await attach().catch((error) => console.error('[reattach]', schema, error));
  }

  /** A trackwork file that has just arrived serves from now on or, after a sign-out, from the next opening. */
  async takeTrackwork(): Promise<void> {
    const isAttached = this.db && (await this.attach(TRACKWORK_FILE, Constants.TRACKWORK_DB_NAME));
    if (this.db && !isAttached) return;
    this.storage.set(Constants.STORAGE_KEY_LOADED_TRACKWORK, true);
  }

  async removeTrackwork(): Promise<void> {
    this.storage.remove(Constants.STORAGE_KEY_LOADED_TRACKWORK);
    await this.detach(Constants.TRACKWORK_DB_NAME);
    await this.remove(TRACKWORK_FILE);
  }

  open(): SqlConnection {
    if (!this.db) throw new SqliteError('The racing database is not open', 'closed');
    return this.db;
  }

  openLocal(): SqlConnection {
    if (!this.localDb) throw new SqliteError('The local database is not open', 'closed');
    return this.localDb;
  }

  /** Its rows belong to one user: for another one it starts afresh, whoever opens it. */
  private async prepareLocalDb(): Promise<void> {
    const local = this.openLocal();
    for (const statement of localFileStatements()) await local.executeSql(statement);
    const user = this.storage.get<string | number>(Constants.STORAGE_KEY_USER_ID);
    const lastUser = await getLocalParam(local, Constants.PARAM_NAME_LOCAL_LAST_USER_ID);
    if (user === null || lastUser === String(user)) return;
    await local.batch([
      ...Object.values(LOCAL_TABLES).map(({ name }) => ({ sql: `DELETE FROM ${name}` })),
      ...storeParam('LocalParam', Constants.PARAM_NAME_LOCAL_LAST_USER_ID, String(user)),
    ]);
  }

  private async watch<T>(run: (db: SqlConnection) => Promise<T>, isWriting = true): Promise<T> {
    const db = await this.opened();
    try {
      return await run(db);
    } catch (error) {
      if (isCorrupt(error)) await this.findDamage(db);
      throw error;
    } finally {
      if (isWriting) this.written$.next();
    }
  }

  private async findDamage(db: SqlConnection): Promise<void> {
    if (this.isDamaged) return;
    if (await isFileDamaged(db, 'main')) this.isDamaged = true;
    else if (await isFileDamaged(db, Constants.CLIENT_DB_NAME)) this.userFileDamaged$.next();
  }

  private async opened(): Promise<SqlConnection> {
    await this.fixNullDb('executeSql');
    return this.open();
  }

  private async reopen(caller: string): Promise<void> {
    console.log('[fixNullDb]', caller);
    // Opening would create an empty file, which answers every screen with nothing.
    if (!(await this.bridge.exists(RACING_FILE))) {
      throw new SqliteError('There is no racing database yet', 'missing');
    }
    await this.openDatabase(RACING_FILE);
    await this.attachUserFile();
  }

  private async ownerOfUserFile(): Promise<string | null> {
    const statement = `SELECT Value FROM ${Constants.CLIENT_DB_NAME}.Param WHERE Name = ?`;
    // An old or damaged file may lack the table. Who mends it finds out more.
    return getValue<string>(this.open(), 'Value', statement, [OWNER_PARAM]).catch(() => null);
  }

  private async attach(file: string, schema: string): Promise<boolean> {
    try {
      const { rows } = await this.open().executeSql('SELECT 1 FROM pragma_database_list WHERE name = ?', [
        schema,
      ]);
      if (!rows.length) await this.open().executeSql(`ATTACH DATABASE '${file}' AS ${schema}`);
      return true;
    } catch (error) {
      // A sign-out may come in between.
      if (this.db) console.error(`${schema} is not attached`, error);
      return false;
    }
  }

  /** The mark of the loaded file outlives the app, the attachment does not. Without the file, the plain statements serve. */
  private async attachTrackwork(): Promise<void> {
    if (!this.hasTrackworkFile) return;
    if (await this.attach(TRACKWORK_FILE, Constants.TRACKWORK_DB_NAME)) return;
    this.storage.remove(Constants.STORAGE_KEY_LOADED_TRACKWORK);
  }
}

const READS = /^\s*(SELECT|PRAGMA)\b/i;

async function isFileDamaged(db: SqlConnection, schema: string): Promise<boolean> {
  try {
    return (await db.executeSql(`PRAGMA ${schema}.quick_check(1)`)).rows.item(0)['quick_check'] !== 'ok';
  } catch (error) {
    return isCorrupt(error);
  }
}

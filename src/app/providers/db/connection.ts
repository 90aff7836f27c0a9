import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { localFileStatements, RACING_FILE, USER_FILE } from '#protocol/schema/index';
import { SqliteError } from '../../platform/sqlite/sqlite-error';
import {
  SqliteBridge,
  type Sql,
  type SqlBatchItem,
  type SqlConnection,
  type SqlResultSet,
  type SqlValue,
} from '../../platform/sqlite/sqlite.types';
import { Constants } from '../../util/constants';
import { type Translator } from '../../util/helpers/services';
import { CustomStorageProvider } from '../custom-storage/custom-storage';
import { type Db } from './db.types';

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

  /** The racing file, with the user's file and perhaps the trackwork file attached. */
  db?: SqlConnection;
  localDb?: SqlConnection;
  private opening?: Promise<void>;

  get hasTrackworkFile(): boolean {
    return this.storage.get(Constants.STORAGE_KEY_LOADED_TRACKWORK) === true;
  }

  async executeSql(sql: string, params?: readonly SqlValue[]): Promise<SqlResultSet> {
    return (await this.opened()).executeSql(sql, params);
  }

  async transaction<T>(work: (tx: Sql) => Promise<T>): Promise<T> {
    return (await this.opened()).transaction(work);
  }

  async batch(items: readonly SqlBatchItem[]): Promise<(SqlResultSet | Error)[]> {
    return (await this.opened()).batch(items);
  }

  // opening and closing

  /** Rejects with a `SqliteError`. Only a damaged racing file is deleted, so that the next start fetches it anew. */
  async openDatabase(name: string, isLocalDb = false): Promise<void> {
    try {
      const connection = await this.bridge.open({ name, location: 'default' });
      if (isLocalDb) {
        for (const statement of localFileStatements()) await connection.executeSql(statement);
        this.localDb = connection;
      } else {
        this.db = connection;
        await this.attachTrackwork();
      }
    } catch (error) {
      console.error('DatabaseError', error);
      if (name === RACING_FILE && isCorrupt(error)) await this.remove(name);
      throw error;
    }
  }

  /** Makes sure that the racing file is open with the user's file attached. All who wait share one opening. */
  async fixNullDb(caller: string): Promise<void> {
    if (this.db) return;
    this.opening ??= this.reopen(caller).finally(() => (this.opening = undefined));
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

  // attaching

  /** Whether the user's tables can be reached now. */
  async attachUserFile(): Promise<boolean> {
    return this.attach(USER_FILE, Constants.CLIENT_DB_NAME);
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

  private async attach(file: string, schema: string): Promise<boolean> {
    try {
      const { rows } = await this.open().executeSql('SELECT 1 FROM pragma_database_list WHERE name = ?', [
        schema,
      ]);
      if (!rows.length) await this.open().executeSql(`ATTACH DATABASE '${file}' AS ${schema}`);
      return true;
    } catch (error) {
      console.error(`${schema} is not attached`, error);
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

const isCorrupt = (error: unknown) => error instanceof SqliteError && error.reason === 'corrupt';

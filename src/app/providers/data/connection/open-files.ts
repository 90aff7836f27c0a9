import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { OWNER_PARAM, RACING_FILE, TRACKWORK_SCHEMA, USER_FILE, USER_SCHEMA } from '#protocol/schema/index';
import { Subject } from 'rxjs';
import { isCorrupt, SqliteError } from '#app/platform/sqlite/sqlite-error';
import {
  SqliteBridge,
  type Sql,
  type SqlAttachment,
  type SqlBatchItem,
  type SqlConnection,
  type SqlResultSet,
  type SqlValue,
} from '#app/platform/sqlite/sqlite.types';
import { Files } from '#app/platform/storage/files';
import { Constants } from '#app/util/constants';
import { type Translator } from '#app/util/helpers/service-types';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { ShownResults } from '#app/providers/races/shown-results/shown-results';
import { LOCAL_FILE, openLocalFile } from './local-file';
import { type MemberDb, MemberWork } from './stop-at-sign-out';
import { type Db } from './query';

export { LOCAL_FILE } from './local-file';
export const TRACKWORK_FILE = `${Constants.TRACKWORK_DB_NAME}.db`;

const TRACKWORK: SqlAttachment = { file: TRACKWORK_FILE, schema: TRACKWORK_SCHEMA };

/**
 * The open files. Queries use it as their `Db`: it opens the racing file when nobody has done so yet,
 * so a screen that comes back first after a restart is answered like any other. They are the signed-in member's: from
 * the end of a sign-out until the next sign-in nothing opens them, whoever asks.
 */
@Injectable({ providedIn: 'root' })
export class DbConnection implements Db {
  readonly bridge = inject(SqliteBridge);
  readonly translator: Translator = inject(TranslateService);
  private readonly storage = inject(CustomStorageProvider);
  private readonly files = inject(Files);
  private readonly results = inject(ShownResults);

  /** The racing file, with the user's file and perhaps the trackwork file attached. */
  db?: SqlConnection;
  localDb?: SqlConnection;
  /** There was no second copy of the member's changes on this device. */
  isLocalDbNew = false;
  /** A query has met damage in the racing file. The next replay fetches a new one. */
  isDamaged = false;
  /** The local file for queries. It is not opened for them: until then they fail. */
  readonly local: Pick<SqlConnection, 'executeSql' | 'batch'> = {
    executeSql: (sql, params) => this.member.run(async () => this.openLocal().executeSql(sql, params)),
    batch: (items) => this.member.run(async () => this.openLocal().batch(items)),
  };
  /** Something may have been written through this connection. */
  readonly written$ = new Subject<void>();
  /** A query has met damage in the user's file, which no download of racing data mends. */
  readonly userFileDamaged$ = new Subject<void>();
  private opening?: Promise<void>;
  /** At a start, questions go along with the request to open the file. What this cannot answer is asked again after it. */
  private ahead?: Sql;
  private member = new MemberWork(this.signedInUser());
  private closing?: Promise<unknown>;

  get hasTrackworkFile(): boolean {
    return this.storage.get(Constants.STORAGE_KEY_LOADED_TRACKWORK) === true;
  }

  get hiddenDay(): string | null {
    return this.results.hiddenDay;
  }

  executeSql(sql: string, params?: readonly SqlValue[]): Promise<SqlResultSet> {
    const isReading = READS.test(sql);
    const answer = () => this.watch((db) => db.executeSql(sql, params), !isReading);
    const { ahead } = this;
    return ahead && isReading ? this.member.run(() => ahead.executeSql(sql, params)).catch(answer) : answer();
  }

  transaction<T>(work: (tx: Sql) => Promise<T>): Promise<T> {
    return this.watch((db) => db.transaction(work));
  }

  batch(items: readonly SqlBatchItem[]): Promise<(SqlResultSet | Error)[]> {
    return this.watch((db) => db.batch(items));
  }

  /**
   * For work of many steps, above all when it waits for the server in between. The databases that it gets refuse its
   * next step once the member has signed out, and the sign-out waits for its end.
   */
  async longWork<T>(steps: (db: MemberDb) => Promise<T>): Promise<T> {
    const { member } = this;
    member.signal.throwIfAborted();
    return member.run(() => steps(member.databases(this)));
  }

  // whose files they are

  /** Stays the former member's until their sign-out has ended. Empty when nobody is signed in. */
  get userId(): string {
    return this.member.userId ?? '';
  }

  /** Lets whoever has signed in to the files, once nothing is left of what ran for the former member. */
  async admit(): Promise<void> {
    // Until another tab has given the files free, it may sign in or out.
    await this.bridge.ready();
    if (!this.member.signal.aborted && this.member.userId === this.signedInUser()) return;
    await this.dispose();
    this.member = new MemberWork(this.signedInUser());
  }

  /** The sign-out: ends what runs for the member, waits for it, and closes the files. */
  async dispose(): Promise<void> {
    const { member } = this;
    this.closing ??= member.end().then(() => Promise.allSettled([this.closeDb(), this.closeLocalDb()]));
    await this.closing;
    this.closing = undefined;
  }

  // opening and closing

  /**
   * Rejects with a `SqliteError`. Only a damaged racing file is deleted, so that the next start fetches it anew;
   * a damaged local one makes way for an empty one, but its bytes are kept.
   */
  openDatabase(name: string, isLocalDb = false): Promise<void> {
    return this.member.run(() => (isLocalDb ? this.openLocalDb() : this.openRacingDb(name)));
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

  /** Whether the member's own tables can be reached now. Another one's file is never attached. */
  attachUserFile(): Promise<boolean> {
    return this.member.run(() => this.open().attach(this.userFile()));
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
    const isAttached = await this.db?.attach(TRACKWORK).catch(() => false);
    if (this.db && !isAttached) return;
    this.storage.set(Constants.STORAGE_KEY_LOADED_TRACKWORK, true);
  }

  async removeTrackwork(): Promise<void> {
    this.storage.remove(Constants.STORAGE_KEY_LOADED_TRACKWORK);
    await this.detach(TRACKWORK_SCHEMA);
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

  private signedInUser(): string | null {
    const user = this.storage.get<string | number>(Constants.STORAGE_KEY_USER_ID);
    return user === null ? null : String(user);
  }

  private watch<T>(run: (db: SqlConnection) => Promise<T>, isWriting = true): Promise<T> {
    return this.member.run(async () => {
      await this.fixNullDb('executeSql');
      const db = this.open();
      try {
        return await run(db);
      } catch (error) {
        if (isCorrupt(error)) await this.findDamage(db);
        throw error;
      } finally {
        if (isWriting) this.written$.next();
      }
    });
  }

  private async findDamage(db: SqlConnection): Promise<void> {
    if (this.isDamaged) return;
    if (await isFileDamaged(db, 'main')) this.isDamaged = true;
    else if (await isFileDamaged(db, USER_SCHEMA)) this.userFileDamaged$.next();
  }

  private async reopen(caller: string): Promise<void> {
    console.log('[fixNullDb]', caller);
    // Opening a missing one would create an empty file, which answers every screen with nothing.
    await this.member.run(() => this.openRacingDb(RACING_FILE, true));
  }

  /** One trip to the worker, whatever has to be attached: while the app starts, each costs as much as a page. */
  private async openRacingDb(name: string, mustExist = false): Promise<void> {
    const former = this.db;
    const attach = [this.userFile(), ...(this.hasTrackworkFile ? [TRACKWORK] : [])];
    try {
      const db = await this.bridge.open({ name, mustExist, attach }, (questions) => (this.ahead = questions));
      await former?.close();
      this.db = db;
      // The mark of the loaded file outlives the app, and the file may be gone. Without it, the plain statements serve.
      if (attach.includes(TRACKWORK) && !db.attached.includes(TRACKWORK_SCHEMA))
        this.storage.remove(Constants.STORAGE_KEY_LOADED_TRACKWORK);
    } catch (error) {
      if ((error as SqliteError).reason !== 'missing') console.error('DatabaseError', error);
      if (isCorrupt(error) && name === RACING_FILE) await this.remove(name);
      throw error;
    } finally {
      this.ahead = undefined;
    }
  }

  private async openLocalDb(): Promise<void> {
    await this.closeLocalDb();
    const open = () => openLocalFile(this.bridge, this.userId);
    const { file, isNew } = await open().catch(async (error) => {
      console.error('DatabaseError', error);
      if (!isCorrupt(error)) throw error;
      await this.setAside(LOCAL_FILE);
      return open();
    });
    this.localDb = file;
    this.isLocalDbNew = isNew;
  }

  private userFile(): SqlAttachment {
    const sql = `SELECT 1 FROM ${USER_SCHEMA}.Param WHERE Name = ? AND CAST(Value AS TEXT) = ?`;
    return { file: USER_FILE, schema: USER_SCHEMA, onlyIf: { sql, params: [OWNER_PARAM, this.userId] } };
  }
}

const READS = /^\s*(SELECT|PRAGMA|WITH)\b/i;

async function isFileDamaged(db: SqlConnection, schema: string): Promise<boolean> {
  try {
    return (await db.executeSql(`PRAGMA ${schema}.quick_check(1)`)).rows.item(0)['quick_check'] !== 'ok';
  } catch (error) {
    return isCorrupt(error);
  }
}

import { inject, Injectable } from '@angular/core';
import { type DbLogEntry, type DbLogFileEntry, type DbLogPage } from '#protocol/sync';
import { SqliteError } from '#app/platform/sqlite/sqlite-error';
import { ServerFiles } from '#app/services/server-files.service';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { ClientDbError } from '#app/util/enums/index';
import { unlessAborted } from '#app/util/in-time';
import {
  ClientDbOperationProvider,
  HANDLING_USER_PROFILE_STATUS,
} from '#app/providers/data/user-data/user-file/preparation-steps';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { type MemberDb } from '#app/providers/data/connection/stop-at-sign-out';
import { type Db } from '#app/providers/data/connection/query';
import { DbConnection } from '#app/providers/data/connection/open-files';
import { DbLogIndex } from './log-position';
import {
  createDbLogsPredefinedSQLsTable,
  getDbLogsPredefinedQueries,
  type NumberedStatement,
} from '#app/providers/data/racing-data/queries/numbered-statements';
import { RacingDownload, toldToUser } from '#app/providers/data/racing-data/racing-file/replace-racing-file';
import { applyEntries, getDbLogIndex, type ReplayTools } from './replay-entries';

const RETRIES = 5;

/** What a replay tells its caller at the end. */
export interface ReplayEnd {
  type: 'end';
  hasUpdate: boolean;
  /** The racing file was replaced whole. */
  fullDbUpdate: boolean;
  /** The server has answered, and all that it had is applied. */
  isCurrent: boolean;
}

/** "db:updateProgress": how far a replay has come, with the entries it goes from and to. */
export interface ReplayProgress {
  percentage: number;
  startRowId: number;
  endRowId: number;
  currentRowId: number;
}

type ReplayOptions = Pick<ReplayTools, 'skipUnknown' | 'reach'>;

/** Keeps the racing file current: asks for the entries after the stored place, and applies them. */
@Injectable({ providedIn: 'root' })
export class ChangeLog {
  private readonly sql = inject(DbConnection);
  private readonly racingDownload = inject(RacingDownload);
  private readonly server = inject(WebSocketService);
  private readonly files = inject(ServerFiles);
  private readonly events = inject(TempCustomEventService);
  private readonly preparation = inject(ClientDbOperationProvider);

  /** The numbered statements, in the order of their numbers. */
  predefinedQueries: NumberedStatement[] = [];

  async getDbLogIndex(): Promise<DbLogIndex> {
    return this.sql.db ? getDbLogIndex(this.sql) : new DbLogIndex(-1, '0');
  }

  async setDbLogsPredefinedQueries(): Promise<void> {
    this.predefinedQueries = await getDbLogsPredefinedQueries(this.sql);
  }

  /**
   * Resolves whether anything has changed. A server that does not answer is no failure: the next call asks
   * again. It rejects when the device is full or a new racing file arrived damaged.
   */
  async loadDbLog(
    syncID: string | number,
    firstCall = true,
    progressCallback?: ((end: ReplayEnd) => void) | null,
  ): Promise<boolean> {
    if (firstCall) {
      this.preparation.setHandlingUSerProfileStatus(
        HANDLING_USER_PROFILE_STATUS.FETCH_DB_LOGS,
        this.sql.translator.instant('RequestDbLogs'),
      );
    }
    const replay: Replay = { hasUpdate: false, isFullDbUpdate: false, isCurrent: false, start: -1 };
    try {
      await this.sql.longWork(async (db) => {
        if (this.sql.db && !this.predefinedQueries.length) await this.loadStatements(db);
        while (await this.takeNext(db, replay));
      });
    } catch (error) {
      console.error('[loadDbLog]', syncID, error);
      const failure = toldToUser(error);
      if (failure) throw failure;
    } finally {
      const { hasUpdate, isFullDbUpdate: fullDbUpdate, isCurrent } = replay;
      // Others may have gone on with the user's data meanwhile.
      if (this.preparation.status === HANDLING_USER_PROFILE_STATUS.FETCH_DB_LOGS)
        this.preparation.setHandlingUSerProfileStatus(HANDLING_USER_PROFILE_STATUS.COMPLETED, '');
      if (firstCall) progressCallback?.({ type: 'end', hasUpdate, fullDbUpdate, isCurrent });
    }
    return replay.hasUpdate;
  }

  loadDbLogData(
    entries: readonly DbLogEntry[],
    options: ReplayOptions = {},
    db: Db = this.sql,
  ): Promise<DbLogIndex> {
    return applyEntries(db, entries, {
      ...options,
      statements: this.predefinedQueries,
      report: (failures) => this.report(failures),
    });
  }

  async loadDbLogFile(file: Blob, options?: ReplayOptions, db?: Db): Promise<DbLogIndex> {
    const text = await this.largeuint8ArrToString(new Uint8Array(await file.arrayBuffer()));
    const entries = (JSON.parse(text) as DbLogFileEntry[]).map(([id, mode, ordinal, query]) => ({
      id,
      mode,
      ordinal,
      query,
    }));
    return this.loadDbLogData(entries, options, db);
  }

  async largeuint8ArrToString(bytes: Uint8Array): Promise<string> {
    return new TextDecoder().decode(bytes);
  }

  /** Without them, every numbered entry would look unknown and cost a whole new file. */
  private async loadStatements(db: Db): Promise<void> {
    await createDbLogsPredefinedSQLsTable(db);
    await this.setDbLogsPredefinedQueries();
  }

  /** Asks once and applies the answer. Resolves whether there is more to ask for. */
  private async takeNext(db: MemberDb, replay: Replay): Promise<boolean> {
    if (this.sql.isDamaged) return this.replaceFile(db, replay);
    const position = await this.getDbLogIndex();
    const page = await unlessAborted(this.ask(position), db.signal);
    if (!page) return false;
    if (page.fullUpdate) return this.replaceFile(db, replay);

    if (replay.start < 0) {
      replay.start = position.maxID;
      if (page.maxLogId > position.maxID) this.events.publish('db:updating');
    }
    const options = {
      skipUnknown: replay.isFullDbUpdate,
      reach: (id: number) => this.showProgress(replay, id, page.maxLogId),
    };
    try {
      const index = page.logFile
        ? await this.loadDbLogFile(await this.files.read(page.logFile, { signal: db.signal }), options, db)
        : await this.loadDbLogData(page.DbLog, options, db);
      replay.hasUpdate ||= index.hasUpdate;
      if (index.hasError) return false;
      if (index.isUnknownPredefined) return await this.replaceFile(db, replay);
      const hasMoved = index.maxID > position.maxID;
      replay.isCurrent = index.maxID >= page.maxLogId;
      return hasMoved && (page.hasNext || page.logFile !== undefined);
    } catch (error) {
      if (error instanceof SqliteError && error.reason === 'corrupt') return this.replaceFile(db, replay);
      throw error;
    }
  }

  private async ask({ maxID, version }: DbLogIndex): Promise<DbLogPage | null> {
    for (let retries = 0; ; retries++) {
      try {
        return (await this.server.getDBUpdates2(maxID, version)) as DbLogPage;
      } catch (failure) {
        const isFinal = failure === Constants.CLIENT_ERROR_CODE_ACCESS_DENIED || retries === RETRIES;
        if (isFinal) return null;
      }
    }
  }

  /** Once in a replay: a server that asks for it again has no better file, and the next pass may find one. */
  private async replaceFile(db: Db, replay: Replay): Promise<boolean> {
    if (replay.isFullDbUpdate) return false;
    this.events.publish('db:updating');
    await this.racingDownload.fetch((percentage) =>
      this.events.publish('db:updateProgress', { percentage, ...NO_ROWS }),
    );
    await this.loadStatements(db);
    replay.isFullDbUpdate = true;
    replay.hasUpdate = true;
    replay.start = -1;
    return true;
  }

  private showProgress({ start }: Replay, currentRowId: number, endRowId: number): void {
    const percentage = Math.floor(((currentRowId - start) * 100) / (endRowId - start));
    this.events.publish('db:updateProgress', { percentage, startRowId: start, endRowId, currentRowId });
  }

  private report(failures: string[]): void {
    const text = failures.join('\n');
    this.events.publish('db:executeLogErrorOccured', text);
    this.server
      .systemLog(-6, text, ClientDbError.RuntimeError)
      .catch((error) => console.error('[loadDbLogData]', error));
  }
}

interface Replay {
  hasUpdate: boolean;
  isFullDbUpdate: boolean;
  isCurrent: boolean;
  /** The place from which it started; -1 before the first answer. */
  start: number;
}

const NO_ROWS = { startRowId: -1, endRowId: -1, currentRowId: -1 };

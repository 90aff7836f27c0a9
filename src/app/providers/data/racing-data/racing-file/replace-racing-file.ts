import { inject, Injectable } from '@angular/core';
import { USER_TABLES } from '#protocol/schema/index';
import { SqliteError } from '#app/platform/sqlite/sqlite-error';
import { Constants } from '#app/util/constants';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { RacingFileProvider } from './download-racing-file';
import { type Db, getRows } from '#app/providers/data/connection/query';
import { DbConnection, LOCAL_FILE } from '#app/providers/data/connection/open-files';
import { bringUpToDate, checkIfHaveDuplicateTables, dropDuplicateTables } from './update-older-file';
import { getParam, type Param, storeParam } from '#app/providers/data/user-data/queries/parameters';

/** What the user's change records have come to is kept in the racing file, and outlives it. */
const KEPT_PARAMS = "SELECT Name, Value FROM main.Param WHERE Name LIKE 'ClientDbRecord.%'";

/** Takes the racing file whole from the server, with what the app itself keeps in it. */
@Injectable({ providedIn: 'root' })
export class RacingDownload {
  private readonly sql = inject(DbConnection);
  private readonly racingFile = inject(RacingFileProvider);
  private readonly storage = inject(CustomStorageProvider);

  /** Percentage of the running download, and the same as a text. */
  perc = 0;
  sDownloadStatus = '';

  /** Fetches the racing file and opens it with the local one. When it rejects, the old file is still in place. */
  async download(onProgress?: (percentage: number) => void): Promise<void> {
    await this.fetch(onProgress);
    await this.sql.openDatabase(LOCAL_FILE, true);
  }

  /** Puts a new racing file in the place of the old one, if there is any. Open connections go on with it. */
  fetch(onProgress?: (percentage: number) => void): Promise<void> {
    [this.perc, this.sDownloadStatus] = [0, ''];
    return this.sql.longWork(async (db) => {
      const kept = this.sql.db ? await getRows<Param>(db, KEPT_PARAMS).catch(() => []) : [];
      await this.racingFile.download({
        signal: db.signal,
        onProgress: (loaded, total) => {
          const before = this.perc;
          this.showProgress(loaded, total);
          if (this.perc !== before) onProgress?.(this.perc);
        },
      });
      this.sql.isDamaged = false;
      await this.bringUpToDate(db);
      await db.batch(kept.flatMap(({ Name, Value }) => storeParam('Param', Name, Value)));
      await this.copyPosition(db);
    });
  }

  showProgress(loaded: number, total?: number): void {
    if (total) {
      this.perc = Math.floor((loaded / total) * 100);
      this.sDownloadStatus = `${this.perc}% loaded...`;
    } else {
      this.sDownloadStatus = this.sDownloadStatus ? `${this.sDownloadStatus}.` : 'Loading';
    }
  }

  /** The server may be older than the app. What it ships under the name of a user's table is nobody's data. */
  private async bringUpToDate(db: Db): Promise<void> {
    await bringUpToDate(db);
    const tables = Object.keys(USER_TABLES);
    if (await checkIfHaveDuplicateTables(db, tables)) await dropDuplicateTables(db, tables);
  }

  private async copyPosition(db: Db): Promise<void> {
    const copies = [
      [Constants.STORAGE_KEY_CLIENT_DB_LOG_MAX_ID, Constants.PARAM_NAME_CLIENT_DB_LOG_MAX_ID],
      [Constants.STORAGE_KEY_CLIENT_FORCE_UPDATE_VERSION, Constants.PARAM_NAME_CLIENT_FORCE_UPDATE_VERSION],
    ];
    for (const [key, name] of copies) this.storage.set(key, await getParam(db, name));
  }
}

/** The failure with its mark in the text, when it is one that the user can do something about or should know. */
export function toldToUser(error: unknown): Error | undefined {
  const reason = error instanceof SqliteError ? error.reason : undefined;
  const mark = reason === 'full' ? Constants.ERR_ENOSPC : reason === 'corrupt' && Constants.ERR_UNZIP;
  return mark ? new Error(`${mark}: ${(error as Error).message}`, { cause: error }) : undefined;
}

/** Key of the text for such a failure. A full disk comes first: it may lie behind the other. */
export function markOf(error: unknown): string | undefined {
  const text = error instanceof Error ? error.message : '';
  return [Constants.ERR_ENOSPC, Constants.ERR_UNZIP].find((mark) => text.includes(mark));
}

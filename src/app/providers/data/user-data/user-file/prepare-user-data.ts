import { inject, Injectable } from '@angular/core';
import { RestService } from '#app/services/account-calls.service';
import { Constants } from '#app/util/constants';
import { EventTopic } from '#app/util/enums/index';
import { inTime, unlessAborted } from '#app/util/in-time';
import { ClientDbProvider } from './user-file';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { DbConnection } from '#app/providers/data/connection/open-files';
import { DbAtStart } from '#app/providers/data/db-at-start';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { OWN_DATA_TOPICS } from '#app/providers/base/event-bus/topics';

/** Milliseconds that the start of the app waits for the server's records. */
const FETCH_WAIT = 5000;

/**
 * Makes the user's data ready on this device, and mends it when it is damaged: their own file first, then what this
 * device still knows, then what the server has.
 */
@Injectable({ providedIn: 'root' })
export class SyncLocalDbManagerProvider {
  private readonly clientDb = inject(ClientDbProvider);
  private readonly db = inject(DbAtStart);
  private readonly connection = inject(DbConnection);
  private readonly rest = inject(RestService);
  private readonly storage = inject(CustomStorageProvider);
  private readonly events = inject(TempCustomEventService);

  /** The file is new, or what could be read of a damaged one. */
  private isIncomplete = false;
  private mending?: Promise<void>;

  constructor() {
    this.connection.userFileDamaged$.subscribe(() => void this.mend());
  }

  /** Before the databases are opened. */
  async prepare(): Promise<void> {
    this.isIncomplete = await this.connection.longWork(() => this.clientDb.placeFile());
  }

  /** Once they are open. What the server is slow to give arrives while the app is in use. */
  complete(): Promise<void> {
    return this.connection.longWork(async ({ signal }) => {
      // They may have been open before the user's file was in its place.
      await this.connection.attachUserFile();
      await this.clientDb.addMissingTable();
      await this.clientDb.migrateTable();
      if (!this.isIncomplete) return;
      try {
        const recovered = await this.db.recoverFromLocalDb();
        if (!recovered && !(await this.db.getMaxClientDbRecordId())) await this.takeBackup(signal);
        await this.clientDb.tellOfLoss();
        // From here on the uploads and downloads of every day do the rest.
        await this.clientDb.markComplete();
      } catch (error) {
        // The next start tries again.
        console.error('[SyncLocalDbManagerProvider.complete]', error);
      }
      await inTime(this.db.getClientDbFromServer(), FETCH_WAIT);
    });
  }

  /** For a start that took the file as it was left. */
  async lookThrough(): Promise<void> {
    if (!(await this.clientDb.isWhole().catch(() => false))) await this.mend();
  }

  /** Resolves when a file that was found damaged serves again. */
  mend(): Promise<void> {
    this.mending ??= this.connection
      .longWork(() => this.replaceFile())
      .catch((error) => console.error('[SyncLocalDbManagerProvider.mend]', error))
      .finally(() => (this.mending = undefined));
    return this.mending;
  }

  private async replaceFile(): Promise<void> {
    await this.db.syncLocalDb();
    await this.prepare();
    await this.complete();
    for (const topic of OWN_DATA_TOPICS) this.events.publish(topic);
  }

  /** The latest whole file spares a new device years of records one by one. Without it, they come all the same. */
  private async takeBackup(signal: AbortSignal): Promise<void> {
    try {
      const { STORAGE_KEY_USER_ID, STORAGE_KEY_WEB_SECRET, VERSION } = Constants;
      const [user, secret] = [STORAGE_KEY_USER_ID, STORAGE_KEY_WEB_SECRET].map((key) =>
        String(this.storage.get(key)),
      );
      const info = this.rest.getClientDbDownloadInfo(user, secret, VERSION);
      const backup = await unlessAborted(inTime(info, FETCH_WAIT), signal);
      if (backup?.result && backup.path) await this.clientDb.clientDbDownload(null, backup.path, signal);
    } catch (error) {
      signal.throwIfAborted();
      console.error('[SyncLocalDbManagerProvider.takeBackup]', error);
      const { status } = error as { status?: number };
      if (status === 404) this.events.publish(EventTopic.ClientDb404ErrorPrompt, { code: status });
    }
  }
}

import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { map, of } from 'rxjs';
import { type CommandReply } from '#protocol/commands';
import { type UserRecord, type UserRecordPage, type UserRecordsStored } from '#protocol/sync';
import { isClosed } from '#app/platform/sqlite/sqlite-error';
import { PersistentStorage } from '#app/platform/storage/persistent-storage';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { ClientDbError } from '#app/util/enums/index';
import { inTime, unlessAborted } from '#app/util/in-time';
import { OneAtATime } from '#app/util/one-at-a-time';
import { Util } from '#app/util/util';
import {
  ClientDbOperationProvider,
  HANDLING_USER_PROFILE_STATUS,
} from '#app/providers/data/user-data/user-file/preparation-steps';
import {
  isMigrateUserNote,
  migrateUserNotesStartBlock,
} from '#app/providers/data/user-data/queries/earlier-notes';
import { VoiceMemos } from '#app/providers/data/user-data/voice-memos/voice-memos';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { OWN_DATA_TOPICS } from '#app/providers/base/event-bus/topics';
import { type MemberDb } from '#app/providers/data/connection/stop-at-sign-out';
import { DbConnection } from '#app/providers/data/connection/open-files';
import {
  applyPage,
  countOpenRecords,
  getLastKnown,
  getPosition,
  getRecordsAfter,
  getWaitingRecords,
  markSent,
  RecordError,
} from './change-records';
import { removeForeignChanges } from './foreign-changes';
import { SecondCopy } from './second-copy-of-changes';
import { RECORDS_PER_UPLOAD, takeBatch, uploadEntry } from './upload-batch';

/** One that cannot be taken over fails again after the upload: what the user did here must not wait for it. */
const throwLater = (error: unknown) => {
  if (!(error instanceof RecordError)) throw error;
};

/** "db:isSyncClientDb": what became of an upload that the user has asked for. */
export interface UploadOutcome {
  status: boolean;
  errorMsg: string;
}

/** An edit leaves so soon after it was made, together with others that were made in between. */
const SEND_AFTER = 2_000;
/** One that has failed is tried again after the same time, then after twice as long, up to this. */
const LONGEST_PAUSE = 30_000;
/** What a request rejects with when no answer has come. */
const LINK_FAILURES: readonly unknown[] = [
  'response is null',
  Constants.CLIENT_ERROR_CODE_WEB_SOCKET_NOT_READY,
];
/** A user who asks for an upload without a connection hears so long after, not when every request has given up. */
const RECONNECT_WAIT = 5_000;

/**
 * Brings the user's changes to the server and those of their other devices here. A change waits until the server has
 * said under which number it keeps it; sending it again does no harm.
 */
@Injectable({ providedIn: 'root' })
export class UserRecords {
  private readonly sql = inject(DbConnection);
  private readonly secondCopy = inject(SecondCopy);
  private readonly server = inject(WebSocketService);
  private readonly storage = inject(CustomStorageProvider);
  private readonly persistent = inject(PersistentStorage);
  private readonly events = inject(TempCustomEventService);
  private readonly translate = inject(TranslateService);
  private readonly preparation = inject(ClientDbOperationProvider);
  private readonly memos = inject(VoiceMemos);

  /** The sign-in for which the latest exchange has succeeded. Nothing after a failure, and while the link is lost. */
  private exchanged?: AbortSignal;
  private hasSentAll = false;
  private refused = 0;
  private readonly exchanges = new OneAtATime(async () => void (await this.run(false)));
  private timer?: ReturnType<typeof setTimeout>;
  private retryTimer?: ReturnType<typeof setTimeout>;
  private pause = SEND_AFTER;
  private lookedThrough?: AbortSignal;
  private movedNotes?: AbortSignal;
  private isExchanging = false;
  /** Until somebody waits for the next exchange. */
  private readonly hasTime = this.exchanges.waiting.pipe(map((count) => !count));

  constructor() {
    // Whatever screen wrote it, and whether it thought of the upload or not.
    this.sql.written$.subscribe(() => this.sendSoon());
    // Over REST, each answer to an exchange says that the server can be reached, also after one that has failed.
    this.server.reachable$.subscribe(() => this.sql.db && !this.isExchanging && this.sync());
    this.memos.late$.subscribe(() => this.sync());
    // Meanwhile the user may do more on another device.
    this.server.connectionStatusSubject.subscribe((isConnected) => {
      if (!isConnected) this.exchanged = undefined;
    });
  }

  /** The server has everything, and nothing there is news to this device. */
  get isSynced(): boolean {
    return this.hasSentAll && this.exchanged?.aborted === false;
  }

  /**
   * Sends what waits and takes in what is new. Never rejects. Who asks during a run gets the next one, so that the
   * change just made is in it.
   */
  sync(): Promise<void> {
    return this.exchanges.run();
  }

  /** The same for a user who waits for it: tries again what the server has refused, and tells the outcome. */
  async syncAndTell(): Promise<void> {
    const isReachable = this.server.isReachable();
    const upload = this.exchanges.inTurn(() => this.run(true));
    const wait = this.server.isOffline.value ? 0 : RECONNECT_WAIT;
    const failure = isReachable ? await upload : await inTime(upload, wait);
    // Late is undefined: the upload goes on in silence.
    let errorMsg = failure === null ? '' : this.textOf(failure);
    if (failure === null && this.refused) {
      const reason = this.memos.isSending ? 'memoOnItsWay' : 'recordsRefused';
      errorMsg = this.translate.instant(reason, { count: this.refused });
    }
    const outcome: UploadOutcome = { status: !errorMsg, errorMsg };
    this.events.publish('db:isSyncClientDb', outcome);
  }

  /**
   * The same for a file that lacks the user's latest changes, step by step in the preparation's status. Resolves with
   * a text when it failed; what had arrived by then stays.
   */
  async fetchAll(): Promise<string | void> {
    const { FETCH_CLIENT_RECORDS, SYNC_LOCAL_DATA, COMPLETED } = HANDLING_USER_PROFILE_STATUS;
    const tell = (status: HANDLING_USER_PROFILE_STATUS, text: string) => {
      // What the server is slow to give may come when everything else is long ready.
      if (this.preparation.status !== COMPLETED) this.preparation.setHandlingUSerProfileStatus(status, text);
    };
    const show = (key: string) => tell(FETCH_CLIENT_RECORDS, this.translate.instant(key));
    show('RequestClientRecordsFromServer');
    let pages = 0;
    const onPage = () => void (pages++ || show('AcquireClientRecordsFromServer'));
    const failure = await this.exchanges.inTurn(() => this.run(false, onPage));
    if (failure instanceof RecordError) {
      tell(SYNC_LOCAL_DATA, `Insert to client records error:${failure.id}`);
    }
    if (failure) return '[getClientDbFromServer] Error';
  }

  /** Sends every record again, for a server that has lost some. It knows the others by their numbers. */
  async resendAll(): Promise<void> {
    await this.exchanges
      .inTurn(() => this.sql.longWork((db) => this.resend(db, 0)))
      .catch((error) => console.error('[UserRecords.resendAll]', error));
  }

  private sendSoon(): void {
    this.timer ??= setTimeout(() => {
      this.timer = undefined;
      void this.sendWaiting();
    }, SEND_AFTER);
  }

  /** Nobody else may say that it is time: the link can be back before the exchange that it broke has given up. */
  private sendAgain(): void {
    clearTimeout(this.retryTimer);
    // Also without anything to send: other devices may have news. A server that is away says when it is back.
    const ask = () => (this.sql.db && this.server.isReachable() ? this.sync() : this.sendWaiting());
    this.retryTimer = setTimeout(() => void ask(), this.pause);
    this.pause = Math.min(2 * this.pause, LONGEST_PAUSE);
  }

  private async sendWaiting(): Promise<void> {
    await this.secondCopy.update();
    if (!(await this.count())) return;
    this.persistent.request().catch((error) => console.warn('[PersistentStorage]', error));
    await this.sync();
  }

  /** Resolves with the failure, if there was one. */
  private async run(withRefused: boolean, onPage = () => {}): Promise<unknown> {
    this.isExchanging = true;
    try {
      await this.sql.longWork(async (db) => {
        await this.exchange(db, withRefused, onPage);
        this.exchanged = db.signal;
        this.storage.set(Constants.STORAGE_KEY_LAST_RECORDS_SENT, Util.getCurrentDateTimeFormat2());
      });
      this.pause = SEND_AFTER;
      return null;
    } catch (error) {
      this.exchanged = undefined;
      // Without a connection that is nothing unusual.
      console.warn('[UserRecords]', error);
      // What the server refuses it would refuse again, and the user is told of it each time.
      if (LINK_FAILURES.includes(error)) this.sendAgain();
      return error;
    } finally {
      this.isExchanging = false;
      await this.count();
    }
  }

  private async exchange(db: MemberDb, withRefused: boolean, onPage: () => void): Promise<void> {
    // Right after a sign-in, the file may still be on its way to its place.
    if (!(await this.sql.attachUserFile())) throw new Error("The member's own file is not there");
    await this.lookForForeignChanges(db);
    const { returnInfo } = await this.ask(db, () => this.server.getClientDBLastId());
    let last = Number(returnInfo);
    const hasLost = last < (await getLastKnown(db));
    if (hasLost) await this.memos.sendAgain(db);
    // First of all: the user may be about to change it, and memos take their time on a weak connection.
    else if (last > (await getPosition(db))) await this.pull(db, onPage).catch(throwLater);
    // Who has asked for it waits for the outcome.
    const hasTime = withRefused ? of(false) : this.hasTime;
    // So that other devices find what they read of. But on a slow line a long one may never let the changes pass.
    const areMemosFirst = !(await this.memos.hasBrokenOff(db.userId));
    if (areMemosFirst) await this.memos.sendWaiting(db, hasTime);
    if (hasLost) last = await this.resend(db, last);
    last = (await this.push(db, withRefused)) ?? last;
    if (last > (await getPosition(db))) await this.pull(db, onPage);
    if (!areMemosFirst) await this.memos.sendWaiting(db, hasTime);
    await this.moveEarlierNotes(db);
    const { waiting, refused } = await countOpenRecords(db);
    if (waiting + refused === 0)
      await this.memos.clearDropped(db).catch((error) => console.warn('[UserRecords]', error));
  }

  /** Once for each sign-in: an earlier version could let the changes of two members into one file. */
  private async lookForForeignChanges(db: MemberDb): Promise<void> {
    if (this.lookedThrough === db.signal) return;
    if (await removeForeignChanges(db)) this.tellScreens();
    this.lookedThrough = db.signal;
  }

  /** Not before all is known that the other devices did: one of them may have moved the notes and gone on from there. */
  private async moveEarlierNotes(db: MemberDb): Promise<void> {
    if (this.movedNotes === db.signal) return;
    try {
      if (!(await isMigrateUserNote(db)) && (await migrateUserNotesStartBlock(db))) this.tellScreens();
      this.movedNotes = db.signal;
    } catch (error) {
      console.error('[MigrateUserNote]', error);
      const text = `[MigrateUserNote] e: ${JSON.stringify(error)}`;
      this.server.systemLog(-1, text, ClientDbError.RuntimeError).catch(console.error);
    }
  }

  /** Resolves with the server's last number, if anything was sent. */
  private async push(db: MemberDb, withRefused: boolean): Promise<number | undefined> {
    for (let last: number | undefined; ; withRefused = false) {
      const records = takeBatch(await getWaitingRecords(db, db.userId, withRefused, RECORDS_PER_UPLOAD));
      if (!records.length) return last;
      const { ids, maxLogId } = await this.send(db, records.map(uploadEntry));
      const position = await getPosition(db);
      // With nobody else's records in between, this device has seen them all.
      const isNext = ids.every((id, i) => id === position + 1 + i);
      const numbers = records.map((record, i) => [record, ids[i]!] as const);
      await markSent(db, numbers, isNext ? position + ids.length : position);
      this.storage.set(Constants.STORAGE_KEY_CLIENT_RECORDS_LAST_SEND_ID, maxLogId);
      last = maxLogId;
    }
  }

  /**
   * A server that has gone back to an earlier state gets again what came after, before anything newer and under the
   * numbers that all devices know. Resolves with its last number.
   */
  private async resend(db: MemberDb, after: number): Promise<number> {
    let last = after;
    const given = new Set<number | null>();
    for (let lost = await getRecordsAfter(db, after); lost.length;) {
      const records = takeBatch(lost);
      const { ids, maxLogId } = await this.send(
        db,
        records.map((record) => {
          const id = record.ServerID!;
          // What the server has just given that number to is another record, even if it says the same.
          return { ...uploadEntry(record), id, hasServerId: !given.has(id) };
        }),
      );
      ids.forEach((id) => given.add(id));
      const moved = records.flatMap((record, i) =>
        ids[i] === record.ServerID ? [] : [[record, ids[i]!] as const],
      );
      // Somebody else was faster. All is read again from there, in its new order.
      if (moved.length) await markSent(db, moved, Math.min(after, await getPosition(db)));
      last = maxLogId;
      lost = lost.slice(records.length);
    }
    return last;
  }

  /** All pages of the server's records. Rejects when one fails; those before it stay. */
  private async pull(db: MemberDb, onPage: () => void): Promise<void> {
    // When all is gone through anew, rows may change by records that are known.
    let hasNews = !(await getPosition(db));
    try {
      for (let hasNext = true; hasNext;) {
        const position = await getPosition(db);
        const page = await this.ask<UserRecordPage>(db, () => this.server.getClientDB(position));
        onPage();
        hasNext = page.hasNext && page.DbLog.length > 0;
        if (page.DbLog.length && (await applyPage(db, page.DbLog, !hasNext))) hasNews = true;
      }
    } finally {
      if (hasNews) this.tellScreens();
    }
  }

  private tellScreens(): void {
    for (const topic of OWN_DATA_TOPICS) this.events.publish(topic);
  }

  private send(db: MemberDb, records: UserRecord[]): Promise<UserRecordsStored> {
    return this.ask(db, () => this.server.updateClientDB(records));
  }

  /** A sign-out ends the waiting, and nothing is asked after it: the answer would be for somebody else. */
  private async ask<T extends CommandReply>(
    { signal }: MemberDb,
    request: () => Promise<CommandReply>,
  ): Promise<T> {
    signal.throwIfAborted();
    return (await unlessAborted(request(), signal)) as T;
  }

  /** Resolves with the number of changes that the next upload has to take. */
  private async count(): Promise<number> {
    // After a sign-out the files are closed, and must not be opened for this.
    if (!this.sql.db) return 0;
    try {
      const { waiting, refused } = await countOpenRecords(this.sql);
      // A memo that is still here after an upload was refused, too.
      this.refused = refused + (await this.memos.countWaiting(this.sql.userId));
      this.hasSentAll = waiting + this.refused === 0;
      return waiting;
    } catch (error) {
      // Closed meanwhile, they tell nothing any more.
      if (!isClosed(error)) console.error('[UserRecords.count]', error);
      this.hasSentAll = false;
      return 0;
    }
  }

  private textOf(failure: unknown): string {
    const key = typeof failure === 'string' ? failure : (failure as Partial<CommandReply> | null)?.code;
    const text: string = key ? this.translate.instant(key) : '';
    return text && text !== key ? text : this.translate.instant('noInternet');
  }
}

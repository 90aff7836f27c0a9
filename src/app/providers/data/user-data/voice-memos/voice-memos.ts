import { inject, Injectable } from '@angular/core';
import { filter, firstValueFrom, merge, type Observable, Subject } from 'rxjs';
import { type CommandReply } from '#protocol/commands';
import { DOWNLOADS } from '#protocol/downloads';
import { type RACING_NOTES_KEY_TYPE } from '#app/util/enums/notes';
import { Files } from '#app/platform/storage/files';
import { DbConnection } from '#app/providers/data/connection/open-files';
import { getRows } from '#app/providers/data/connection/query';
import { type MemberDb } from '#app/providers/data/connection/stop-at-sign-out';
import { ServerFiles } from '#app/services/server-files.service';
import { WebSocketService } from '#app/services/web-socket.service';
import { convertBase64ToBlob } from '#app/util/helpers/bytes';
import { CLIENT_ERROR_CODE_WEB_SOCKET_NOT_READY } from '#app/util/constants/server-values';
import { inTime, unlessAborted } from '#app/util/in-time';

/** The record that a memo is about. */
interface Noted {
  keyType: RACING_NOTES_KEY_TYPE;
  key: number;
}

/** Nobody waits longer for the server to take a memo: the sending goes on by itself. */
const PATIENCE = 3_000;
/** The same for the member's changes, which have their turn in between: when somebody waits for it, and when nobody does. */
const [HEAD_START, TURN] = [1_000, 30_000];
/** A line on which a kilobyte takes longer than a second is a dead one: milliseconds for a memo of so many bytes. */
const limitOf = ({ size }: Blob) => 60_000 + size;
const [OFFERED, BEGUN] = ['offered', 'begun'];
/** So long a dropped memo is still there for a device that was offline and names it after all. */
const GRACE = 7 * 24 * 3_600_000;

/**
 * The user's voice memos, on the device and at the server. The number of a memo stands with the record's words, in
 * `GeneralNotes.Recording`, and a new one has a number of its own. So whenever the app is ended, a note has its old memo
 * or its new one. What no note names is cleared away long after.
 */
@Injectable({ providedIn: 'root' })
export class VoiceMemos {
  private readonly files = inject(Files);
  private readonly server = inject(WebSocketService);
  private readonly serverFiles = inject(ServerFiles);
  private readonly sql = inject(DbConnection);
  /** By name, until the server has it or the line is lost: whoever wants it sent meanwhile waits for the same sending. */
  private readonly sending = new Map<string, Promise<void>>();
  /** One for which the member's changes did not wait has arrived or broken off: it is time for what still waits. */
  readonly late$ = new Subject<void>();

  /**
   * Keeps a new memo and resolves with its number, for the note to name. Rejects when the device or the server refuses
   * it; without a connection it is sent later.
   */
  keep(record: Noted, base64: string, number = Date.now()): Promise<number> {
    return this.sql.longWork(async (db) => {
      const memo = placesOf(db.userId, nameOf(record, number));
      const sound = new Blob([await convertBase64ToBlob(base64)]);
      await this.files.write(memo.sound, sound);
      const isReachable = this.server.isReachable();
      await this.files.write(memo.unsent, isReachable ? OFFERED : '');
      if (isReachable) await this.offer(db, memo, sound);
      return number;
    });
  }

  /** The sound, of which nobody has kept the type. Rejects when only the server has it and cannot be reached. */
  read(record: Noted, number: number): Promise<Blob> {
    return this.sql.longWork(async ({ userId, signal }) => {
      const { name, sound } = placesOf(userId, nameOf(record, number));
      const kept = await this.files.read(sound);
      if (kept) return kept;
      const fetched = await this.serverFiles.read(`${DOWNLOADS.voiceMemos}/${name}`, {
        signal,
        isOnce: true,
      });
      await this.files.write(sound, fetched).catch((error) => console.warn('[VoiceMemos]', error));
      return fetched;
    });
  }

  /** For a memo that its note is about to name no longer. */
  drop(record: Noted, number: number): Promise<void> {
    return this.sql.longWork(({ userId }) => this.markDropped(placesOf(userId, nameOf(record, number))));
  }

  get isSending(): boolean {
    return this.sending.size > 0;
  }

  /** How many of the member's memos the server lacks. */
  async countWaiting(userId: string): Promise<number> {
    return (await this.files.list(`${folderOf(userId)}/unsent`)).length;
  }

  /** Whether one is on its way or did not get to its end, also when the app was ended meanwhile. */
  async hasBrokenOff(userId: string): Promise<boolean> {
    if (this.isSending) return true;
    for (const path of await this.files.list(`${folderOf(userId)}/unsent`))
      if ((await this.files.readText(path)) === BEGUN) return true;
    return false;
  }

  /** Waits for a slow one only while it `hasTime`. The sending goes on by itself. */
  async sendWaiting(db: MemberDb, hasTime: Observable<boolean>): Promise<void> {
    for (const path of await this.files.list(`${folderOf(db.userId)}/unsent`)) {
      const memo = placesOf(db.userId, nameIn(path));
      const sound = await this.files.read(memo.sound);
      try {
        const hasArrived = await unlessAborted(this.hasArrived(memo), db.signal);
        await this.files.write(memo.unsent, BEGUN);
        if (!sound || hasArrived) {
          await this.files.remove(memo.unsent);
          continue;
        }
        const sending = this.send(db, memo, sound);
        if (await inTime(sending, HEAD_START)) continue;
        const turn = inTime(sending, TURN);
        if (await firstValueFrom(merge(turn, hasTime.pipe(filter((has) => !has))))) continue;
        const goOn = () => db.signal.aborted || this.late$.next();
        // One that fails in its turn is not sent again at once: it would be sent on and on.
        void turn.then(() => sending.finally(goOn)).catch(() => {});
        // A second one would make both slower.
        return;
      } catch (error) {
        if (isRefusal(error)) await this.files.write(memo.unsent, '');
        // One that the server does not take must not hold up everything else that the user has noted.
        if (!this.server.isConnected()) return Promise.reject(CLIENT_ERROR_CODE_WEB_SOCKET_NOT_READY);
        console.warn('[VoiceMemos]', error);
      }
    }
  }

  /** For a server that has gone back to an earlier state. */
  async sendAgain({ userId }: MemberDb): Promise<void> {
    for (const path of await this.files.list(folderOf(userId))) {
      const { sound, unsent } = placesOf(userId, nameIn(path));
      if (path === sound) await this.files.write(unsent, '');
    }
  }

  /** Clears away, here and at the server, what no note has named for long. The server must have all changes. */
  async clearDropped(db: MemberDb): Promise<void> {
    const paths = await this.files.list(folderOf(db.userId));
    if (!paths.length) return;
    const notes = await getRows<{ keyType: RACING_NOTES_KEY_TYPE; key: number; number: number }>(
      db,
      'SELECT Type AS keyType, TypeID AS key, Recording AS number FROM GeneralNotes WHERE Recording <> 0',
    );
    const named = new Set(notes.map((note) => nameOf(note, note.number)));
    for (const name of new Set(paths.map(nameIn))) {
      const memo = placesOf(db.userId, name);
      if (!paths.includes(memo.dropped)) {
        if (!named.has(name)) await this.markDropped(memo);
        continue;
      }
      if (Number(await this.files.readText(memo.dropped)) > Date.now() - GRACE) continue;
      if (!named.has(name)) {
        await unlessAborted(this.server.deleteGeneralNotesRecording(name), db.signal);
        await this.files.remove(memo.unsent);
        await this.files.remove(memo.sound);
      }
      await this.files.remove(memo.dropped);
    }
  }

  /** A refusal counts only while the note waits for it: from then on the note names the memo, which has to stay. */
  private async offer(db: MemberDb, memo: Places, sound: Blob): Promise<void> {
    try {
      await inTime(this.send(db, memo, sound), PATIENCE);
    } catch (failure) {
      if (!isRefusal(failure)) return;
      await this.files.remove(memo.unsent);
      await this.files.remove(memo.sound);
      throw failure;
    }
  }

  /** Of an earlier try, the answer alone may have been lost. */
  private async hasArrived({ name, unsent }: Places): Promise<boolean> {
    if (this.sending.has(name) || !(await this.files.readText(unsent))) return false;
    return this.serverFiles.exists(`${DOWNLOADS.voiceMemos}/${name}`);
  }

  private async send({ signal }: MemberDb, memo: Places, sound: Blob): Promise<true> {
    signal.throwIfAborted();
    let sending = this.sending.get(memo.name);
    if (!sending) {
      sending = this.upload(memo, sound).finally(() => this.sending.delete(memo.name));
      this.sending.set(memo.name, sending);
    }
    await unlessAborted(sending, signal);
    return true;
  }

  /** Not by the socket, on which nothing else would leave until a long one has. */
  private async upload({ name, unsent }: Places, sound: Blob): Promise<void> {
    const signal = AbortSignal.timeout(limitOf(sound));
    const address = `${DOWNLOADS.voiceMemos}/${name}`;
    const reply = await this.serverFiles.post<CommandReply>(address, sound, signal);
    if (!reply.result) return Promise.reject(reply);
    await this.files.remove(unsent);
  }

  private markDropped(memo: Places): Promise<void> {
    return this.files.write(memo.dropped, String(Date.now()));
  }
}

const isRefusal = (failure: unknown) => (failure as Partial<CommandReply> | null)?.result === false;

const nameOf = ({ keyType, key }: Noted, number: number) => `${keyType}-${key}-${number}`;
const nameIn = (path: string) => path.slice(path.lastIndexOf('/') + 1);

/** Each member's lie apart: whoever signs in on the same device neither hears nor sends them. */
const folderOf = (userId: string) => `memos/${userId}`;

interface Places {
  name: string;
  sound: string;
  /** Is there until the server has the memo. Says how far its sending has come; empty when nobody has tried. */
  unsent: string;
  /** Tells since when no note names it. */
  dropped: string;
}

function placesOf(userId: string, name: string): Places {
  const folder = folderOf(userId);
  return {
    name,
    sound: `${folder}/${name}`,
    unsent: `${folder}/unsent/${name}`,
    dropped: `${folder}/dropped/${name}`,
  };
}

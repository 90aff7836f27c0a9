import { inject, Injectable } from '@angular/core';
import { type CommandReply } from '#protocol/commands';
import { DOWNLOADS } from '#protocol/downloads';
import { type RACING_NOTES_KEY_TYPE } from '#app/util/enums/notes';
import { Files } from '#app/platform/storage/files';
import { DbConnection } from '#app/providers/data/connection/open-files';
import { getRows } from '#app/providers/data/connection/query';
import { type MemberDb } from '#app/providers/data/connection/stop-at-sign-out';
import { ServerFiles } from '#app/services/server-files.service';
import { WebSocketService } from '#app/services/web-socket.service';
import { blobToBase64, convertBase64ToBlob } from '#app/util/helpers/bytes';
import { inTime, unlessAborted } from '#app/util/in-time';

/** The record that a memo is about. */
interface Noted {
  keyType: RACING_NOTES_KEY_TYPE;
  key: number;
}

/** Nobody waits longer for the server to take a memo: the sending goes on by itself. */
const PATIENCE = 3_000;
const BEGUN = 'begun';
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
  /** By name: the exchange soon after a save wants the memo, too, that the save has begun to send. */
  private readonly sending = new Map<string, Promise<CommandReply>>();

  /**
   * Keeps a new memo and resolves with its number, for the note to name. Rejects when the device or the server refuses
   * it; without a connection it is sent later.
   */
  keep(record: Noted, base64: string): Promise<number> {
    return this.sql.longWork(async (db) => {
      const number = Date.now();
      const memo = placesOf(db.userId, nameOf(record, number));
      await this.files.write(memo.sound, await convertBase64ToBlob(base64));
      await this.files.write(memo.unsent, '');
      if (this.server.isReachable()) await this.offer(db, memo, base64);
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

  /** How many of the member's memos the server lacks. */
  async countWaiting(userId: string): Promise<number> {
    return (await this.files.list(`${folderOf(userId)}/unsent`)).length;
  }

  /** Whether an earlier `sendWaiting` did not get to the end of one, also when the app was ended meanwhile. */
  async hasBrokenOff(userId: string): Promise<boolean> {
    for (const path of await this.files.list(`${folderOf(userId)}/unsent`))
      if ((await this.files.readText(path)) === BEGUN) return true;
    return false;
  }

  async sendWaiting(db: MemberDb): Promise<void> {
    for (const path of await this.files.list(`${folderOf(db.userId)}/unsent`)) {
      const memo = placesOf(db.userId, nameIn(path));
      const sound = await this.files.read(memo.sound);
      const base64 = sound && (await blobToBase64(sound));
      try {
        await this.files.write(memo.unsent, BEGUN);
        if (base64) await this.send(db, memo, base64);
        else await this.files.remove(memo.unsent);
      } catch (error) {
        if (isRefusal(error)) await this.files.write(memo.unsent, '');
        // One that the server does not take must not hold up everything else that the user has noted.
        if (!this.server.isConnected()) throw error;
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
  private async offer(db: MemberDb, memo: Places, base64: string): Promise<void> {
    try {
      await inTime(this.send(db, memo, base64), PATIENCE);
    } catch (failure) {
      if (!isRefusal(failure)) return;
      await this.files.remove(memo.unsent);
      await this.files.remove(memo.sound);
      throw failure;
    }
  }

  private async send({ signal }: MemberDb, memo: Places, base64: string): Promise<void> {
    signal.throwIfAborted();
    let sending = this.sending.get(memo.name);
    if (!sending) {
      sending = this.server.uploadGeneralNotesRecording(base64, memo.name);
      this.sending.set(memo.name, sending);
    }
    try {
      await unlessAborted(sending, signal);
      await this.files.remove(memo.unsent);
    } finally {
      this.sending.delete(memo.name);
    }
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
  /** Is there until the server has the memo. Says whether its sending has begun. */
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

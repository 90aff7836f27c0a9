import { inject, Injectable } from '@angular/core';
import { type RACING_NOTES_KEY_TYPE } from '#app/util/enums/notes';
import { Files } from '#app/platform/storage/files';
import { WebSocketService } from '#app/services/web-socket.service';
import { convertBase64ToBlob } from '#app/util/helpers/bytes';

/** The record that a memo is about. */
interface Noted {
  keyType: RACING_NOTES_KEY_TYPE;
  key: number;
}

/** The user's voice memos. The number of a memo stands with the record's words, in `GeneralNotes.Recording`. */
@Injectable({ providedIn: 'root' })
export class VoiceMemos {
  private readonly files = inject(Files);
  private readonly server = inject(WebSocketService);

  /** Resolves with the number that it is kept under, no earlier one of any device. */
  async keep(record: Noted, base64: string): Promise<number> {
    const number = Date.now();
    await this.files.write(pathOf(record, number), await convertBase64ToBlob(base64));
    await this.server.uploadGeneralNotesRecording(base64, nameOf(record, number));
    return number;
  }

  async remove(record: Noted, number: number): Promise<void> {
    await this.files.remove(pathOf(record, number));
    await this.server.deleteGeneralNotesRecording(nameOf(record, number));
  }
}

const nameOf = ({ keyType, key }: Noted, number: number) => `${keyType}-${key}-${number}`;
const pathOf = (record: Noted, number: number) => `memos/${nameOf(record, number)}`;

import { inject, Injectable } from '@angular/core';
import { ACTIVATION_CODE_LIFE, ACTIVATION_CODE_WAIT } from '#protocol/accounts';
import { Constants } from '#app/util/constants';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';

export interface SentCode {
  /** A new account, or a new password. */
  purpose: 'register' | 'reset';
  phonePrefix: string;
  phoneNum: string;
  isByEmail?: boolean;
}

/**
 * The code that was asked for last, for as long as the server takes it. Phones close an app while its user reads
 * the message in another one; the sign-in pages then lead back to where the code is used.
 */
@Injectable({ providedIn: 'root' })
export class SentCodeProvider {
  private readonly storage = inject(CustomStorageProvider);
  private kept = this.storage.get<SentCode & { until: number }>(Constants.STORAGE_KEY_SENT_CODE);

  get current(): SentCode | null {
    return this.kept && Date.now() < this.kept.until ? this.kept : null;
  }

  /** When the server sends the next one, by the device's clock. */
  get nextAt(): number {
    return this.kept ? this.kept.until - (ACTIVATION_CODE_LIFE - ACTIVATION_CODE_WAIT) * 1000 : 0;
  }

  /** The server would refuse to send another. */
  isJustSent({ purpose, phonePrefix, phoneNum }: SentCode): boolean {
    const sent = Date.now() < this.nextAt ? this.kept : null;
    return sent?.purpose === purpose && sent.phonePrefix === phonePrefix && sent.phoneNum === phoneNum;
  }

  keep(code: SentCode): void {
    this.kept = { ...code, until: Date.now() + ACTIVATION_CODE_LIFE * 1000 };
    this.storage.set(Constants.STORAGE_KEY_SENT_CODE, this.kept);
  }

  forget(): void {
    this.kept = null;
    this.storage.remove(Constants.STORAGE_KEY_SENT_CODE);
  }
}

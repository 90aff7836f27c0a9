import { inject, Injectable } from '@angular/core';
import { BehaviorSubject } from 'rxjs';
import { KeyValueStore } from '#app/platform/storage/key-value-store';
import { SecureStore } from '#app/platform/storage/secure-store';
import { Constants } from '#app/util/constants';

/** Whoever holds these is signed in, so they never rest in the clear. */
const SECRETS: readonly string[] = [Constants.STORAGE_KEY_USER_ID, Constants.STORAGE_KEY_WEB_SECRET];

export interface BroadcastWindow {
  hide(): void;
  executeScript(script: { code: string }): void;
}

/** The settings and small records that survive a restart. Every value is there for reading at once. */
@Injectable({ providedIn: 'root' })
export class CustomStorageProvider {
  private readonly store = inject(KeyValueStore);
  private readonly secure = inject(SecureStore);

  /** Whether a horse's page shows its overseas form records. */
  readonly isShowOverseasFormRecords = new BehaviorSubject(true);

  /** The window of the Windows build that shows the broadcast page, kept for screens that are built anew. */
  broadcastIabRef: BroadcastWindow | null = null;
  /** The element that holds it. */
  broadCastInAppBrowser: HTMLElement | null = null;

  /** What was stored, or null. A date comes back as its ISO text. */
  get<T = unknown>(key: string): T | null {
    if (!SECRETS.includes(key)) return this.store.get<T>(key);
    const secret = this.secure.get(key);
    return secret === null ? null : (JSON.parse(secret) as T);
  }

  set(key: string, value: unknown): void {
    if (!SECRETS.includes(key)) this.store.set(key, value);
    else if (value == null) this.remove(key);
    else this.secure.set(key, JSON.stringify(value)).catch(report);
  }

  remove(key: string): void {
    if (SECRETS.includes(key)) this.secure.remove(key).catch(report);
    else this.store.remove(key);
  }

  showHideOverseasFormRecords(): void {
    this.isShowOverseasFormRecords.next(!this.isShowOverseasFormRecords.value);
  }
}

const report = (error: unknown) => console.error('[CustomStorageProvider]', error);

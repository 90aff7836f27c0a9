import { inject, Injectable } from '@angular/core';
import { BehaviorSubject } from 'rxjs';
import { KeyValueStore } from '../../platform/key-value/key-value.store';

/** The settings and small records that survive a restart. Reads and writes are done when they return. */
@Injectable({ providedIn: 'root' })
export class CustomStorageProvider {
  private readonly store = inject(KeyValueStore);

  /** Whether a horse's page shows its overseas form records. */
  readonly isShowOverseasFormRecords = new BehaviorSubject(true);

  /** What was stored, or null. A date comes back as its ISO text. */
  get<T = unknown>(key: string): T | null {
    const text = this.store.get(key);
    if (text === null) return null;
    try {
      return JSON.parse(text) as T;
    } catch {
      console.warn('[CustomStorageProvider.get] unreadable value under', key);
      return null;
    }
  }

  set(key: string, value: unknown): void {
    const text = JSON.stringify(value) as string | undefined;
    if (text === undefined) this.remove(key);
    else this.store.set(key, text);
  }

  remove(key: string): void {
    this.store.remove(key);
  }

  showHideOverseasFormRecords(): void {
    this.isShowOverseasFormRecords.next(!this.isShowOverseasFormRecords.value);
  }
}

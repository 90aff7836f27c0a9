import { Injectable } from '@angular/core';

/** The device's plain key-value store: texts that survive a restart, read and written at once. */
@Injectable({ providedIn: 'root' })
export class KeyValueStore {
  /** What the device refused to keep, because its storage is full or blocked, lasts until the app closes. */
  private readonly refused = new Map<string, string>();

  get(key: string): string | null {
    return this.refused.get(key) ?? attempt(() => localStorage.getItem(key)) ?? null;
  }

  set(key: string, text: string): void {
    const kept = attempt(() => {
      localStorage.setItem(key, text);
      return true;
    });
    if (kept) this.refused.delete(key);
    else this.refused.set(key, text);
  }

  remove(key: string): void {
    this.refused.delete(key);
    attempt(() => localStorage.removeItem(key));
  }
}

function attempt<T>(access: () => T): T | undefined {
  try {
    return access();
  } catch (error) {
    console.warn('[KeyValueStore]', error);
    return undefined;
  }
}

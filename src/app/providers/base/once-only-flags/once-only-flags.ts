import { Injectable } from '@angular/core';

/** One-off flags of the running app, such as a suggestion that was already made. */
@Injectable({ providedIn: 'root' })
export class TempStorageProvider {
  private readonly memoryStorage = new Map<string, unknown>();

  get<T = unknown>(key: string): T | null | undefined {
    return this.memoryStorage.get(key) as T | null | undefined;
  }

  set(key: string, value: unknown): true {
    this.memoryStorage.set(key, value);
    return true;
  }

  /** The key stays, with null: "taken back" can be told from "never set". */
  remove(key: string): true {
    return this.set(key, null);
  }

  clearAll(): true {
    this.memoryStorage.clear();
    return true;
  }
}

import { Injectable } from '@angular/core';

/** Values that last until the app closes: view filters, the race and horse under view, cached race numbers. */
@Injectable({ providedIn: 'root' })
export class SessionProvider {
  private map = new Map<string, unknown>();

  get<T = unknown>(key: string): T | null {
    return (this.map.get(key) ?? null) as T | null;
  }

  put(key: string, value: unknown): void {
    this.map.set(key, value);
  }

  remove(key: string): void {
    this.map.delete(key);
  }

  clearAll(): void {
    this.map = new Map();
  }
}

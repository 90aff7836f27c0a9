import { Injectable, signal } from '@angular/core';
import { DeviceTable } from './device-table';

interface Entry {
  json: string;
  at: number;
}

const PREFIX = 'value.';

/**
 * Small values that are read and written at once. Each is kept twice: in localStorage, which holds
 * it before `set` returns but may forget the last seconds when the browser is killed, and in
 * IndexedDB, which has it on the disk a moment later. At start the newer one counts.
 */
@Injectable({ providedIn: 'root' })
export class KeyValueStore {
  /** What is stored on the device could not be read, the sign-in among it. */
  readonly isOutOfReach = signal(false);
  private readonly table = new DeviceTable<Entry>('values');
  private readonly entries = new Map<string, Entry>();
  private lastWrite: Promise<unknown> = Promise.resolve();

  constructor() {
    for (const name of Object.keys(localStorage)) {
      if (name.startsWith(PREFIX)) this.entries.set(name.slice(PREFIX.length), read(name));
    }
  }

  /** Before anything reads a value: puts back what localStorage had forgotten. */
  async load(): Promise<void> {
    for (const [key, entry] of await this.table.entries()) {
      if (entry.at > (this.entries.get(key)?.at ?? 0)) this.keep(key, entry);
    }
    this.isOutOfReach.set(await this.table.isOutOfReach());
  }

  /** A fresh copy of the value, or null. A date comes back as its ISO text. */
  get<T = unknown>(key: string): T | null {
    const entry = this.entries.get(key);
    return entry ? (JSON.parse(entry.json) as T) : null;
  }

  set(key: string, value: unknown): void {
    const at = Math.max(Date.now(), (this.entries.get(key)?.at ?? 0) + 1);
    const entry = { json: JSON.stringify(value ?? null), at };
    this.keep(key, entry);
    this.lastWrite = this.table
      .put(key, entry)
      .catch((error) => console.error('[KeyValueStore.set]', key, error));
  }

  /** Leaves a null behind: an entry that is merely missing would be put back at the next start. */
  remove(key: string): void {
    if (this.entries.has(key)) this.set(key, null);
  }

  /** Resolves when all that was set so far survives a kill. */
  async flushed(): Promise<void> {
    await this.lastWrite;
  }

  private keep(key: string, entry: Entry): void {
    this.entries.set(key, entry);
    try {
      localStorage.setItem(PREFIX + key, `${entry.at} ${entry.json}`);
    } catch {
      // It is full. The copy in IndexedDB is the newer one from now on.
    }
  }
}

function read(name: string): Entry {
  const text = localStorage.getItem(name)!;
  const space = text.indexOf(' ');
  return { at: Number(text.slice(0, space)), json: text.slice(space + 1) };
}

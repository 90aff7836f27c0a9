/**
 * One named table of the browser's own database: text keys, any cloneable value. Where the browser refuses its
 * database, the values last as long as the page.
 */
export class DeviceTable<T> {
  private memory?: Map<string, T>;

  constructor(private readonly name: TableName) {}

  get(key: string): Promise<T | undefined> {
    return this.inTable(
      'readonly',
      (table) => table.get(key),
      (map) => map.get(key),
    );
  }

  keys(): Promise<string[]> {
    return this.inTable(
      'readonly',
      (table) => table.getAllKeys() as IDBRequest<string[]>,
      (map) => [...map.keys()],
    );
  }

  async entries(): Promise<[string, T][]> {
    const keys = await this.keys();
    const values = await this.inTable(
      'readonly',
      (table) => table.getAll() as IDBRequest<T[]>,
      (map) => [...map.values()],
    );
    return keys.map((key, i) => [key, values[i]]);
  }

  /** Resolves when the value is on the disk. */
  async put(key: string, value: T): Promise<void> {
    await this.inTable<unknown>(
      'readwrite',
      (table) => table.put(value, key),
      (map) => map.set(key, value),
    );
  }

  async delete(...keys: string[]): Promise<void> {
    await this.inTable<unknown>(
      'readwrite',
      (table) => keys.map((key) => table.delete(key)).at(-1),
      (map) => keys.forEach((key) => map.delete(key)),
    );
  }

  private async inTable<R>(
    mode: IDBTransactionMode,
    ask: (table: IDBObjectStore) => { readonly result: R } | undefined,
    askMemory: (map: Map<string, T>) => R,
  ): Promise<R> {
    const database = await openDatabase();
    if (!database) return askMemory((this.memory ??= new Map()));
    return new Promise((resolve, reject) => {
      const transaction = database.transaction(this.name, mode, { durability: 'strict' });
      const request = ask(transaction.objectStore(this.name));
      transaction.oncomplete = () => resolve(request?.result as R);
      transaction.onabort = () => reject(transaction.error);
    });
  }
}

const TABLES = ['values', 'secrets', 'files'] as const;
type TableName = (typeof TABLES)[number];

let opened: Promise<IDBDatabase | undefined> | undefined;

function openDatabase(): Promise<IDBDatabase | undefined> {
  return (opened ??= new Promise((resolve) => {
    if (!globalThis.indexedDB) return resolve(undefined);
    const request = indexedDB.open('device', 1);
    request.onupgradeneeded = () => TABLES.forEach((name) => request.result.createObjectStore(name));
    request.onsuccess = () => {
      // The phone may close it behind our back while the app sleeps.
      request.result.onclose = () => (opened = undefined);
      resolve(request.result);
    };
    request.onerror = () => {
      console.error('[openDatabase]', request.error);
      resolve(undefined);
    };
  }));
}

import { begunEarly, takeOver } from '#app/platform/begun-early';
import { openDeviceDatabase, type TableName } from './device-database';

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

  /** In one trip: a start waits for them. The first ones are on their way already. */
  entries(): Promise<[string, T][]> {
    return takeOver(`stored ${this.name}`) ?? this.readEntries();
  }

  private readEntries(): Promise<[string, T][]> {
    return this.inTable(
      'readonly',
      (table) => {
        const [keys, values] = [table.getAllKeys(), table.getAll()];
        return {
          get result() {
            return keys.result.map((key, i): [string, T] => [key as string, values.result[i]]);
          },
        };
      },
      (map) => [...map],
    );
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

  /** There is a database, but it does not open: all that is stored seems lost until the next start. */
  async isOutOfReach(): Promise<boolean> {
    return !!globalThis.indexedDB && !(await openDatabase());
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

/** Before the app itself is read: whatever is stored is then at hand when it starts. */
export function readTablesEarly(): void {
  for (const name of ['values', 'secrets'] as const) {
    const entries = new DeviceTable<never>(name).entries();
    // Whoever takes them over hears of a failure.
    entries.catch(() => undefined);
    begunEarly[`stored ${name}`] = entries;
  }
  begunEarly.deviceDatabase = openDatabase();
}

let opened: Promise<IDBDatabase | undefined> | undefined;

function openDatabase(): Promise<IDBDatabase | undefined> {
  if (opened) return opened;
  const opening = (opened = takeOver('deviceDatabase') ?? openDeviceDatabase());
  // The phone may close it behind our back while the app sleeps.
  void opening.then((database) => database && (database.onclose = () => (opened = undefined)));
  return opened;
}

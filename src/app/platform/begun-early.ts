/** What the page has begun before the app's own code was read. */
interface Begun {
  databaseWorker: Worker;
  deviceDatabase: Promise<IDBDatabase | undefined>;
  /** All that a table of it holds. */
  [entries: `stored ${string}`]: Promise<[string, never][]>;
}

/** The files that a start reads one after the other share nothing else. */
export const begunEarly = globalThis as Partial<Begun>;

/** Each is taken over once. */
export function takeOver<K extends keyof Begun>(name: K): Partial<Begun>[K] {
  const value = begunEarly[name];
  begunEarly[name] = undefined;
  return value;
}

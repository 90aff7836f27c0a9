const TABLES = ['values', 'secrets', 'files'] as const;
export type TableName = (typeof TABLES)[number];

/** A phone refuses its database for a moment now and then, above all while the app that it has killed still ends. */
const OPEN_AGAIN_MS = [100, 500, 2000];
/** Now and then a browser never answers, and the start would wait for ever. A slow one answers the next try with this one. */
const ANSWER_WITHIN_MS = 5000;

/** Undefined where the browser has none, refuses it, or cannot open it for some seconds. */
export async function openDeviceDatabase(): Promise<IDBDatabase | undefined> {
  const pauses = [...OPEN_AGAIN_MS];
  for (;;) {
    try {
      return await request();
    } catch (error) {
      // Whoever refuses it for good gives another reason.
      const pause = (error as Error).name === 'UnknownError' ? pauses.shift() : undefined;
      if (!pause) {
        console.error('[openDatabase]', error);
        return undefined;
      }
      await new Promise((resolve) => setTimeout(resolve, pause));
    }
  }
}

function request(): Promise<IDBDatabase | undefined> {
  return new Promise((resolve, reject) => {
    if (!globalThis.indexedDB) return resolve(undefined);
    setTimeout(
      () => reject(new DOMException('The browser does not answer', 'UnknownError')),
      ANSWER_WITHIN_MS,
    );
    const request = indexedDB.open('device', 1);
    request.onupgradeneeded = () => TABLES.forEach((name) => request.result.createObjectStore(name));
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error!);
  });
}

/** A worker that gets ready at once, before the page asks it to. */
export function createDatabaseWorker(): Worker {
  const wasm = new URL('assets/wasm/sqlite3.wasm', document.baseURI).href;
  return new Worker(new URL('./sqlite.worker', import.meta.url), { type: 'module', name: wasm });
}

const early = globalThis as { databaseWorker?: Worker };

/** Before the app itself is read: the worker then gets ready beside it. */
export function createDatabaseWorkerEarly(): void {
  if (typeof Worker !== 'undefined') early.databaseWorker = createDatabaseWorker();
}

export function takeDatabaseWorker(): Worker {
  const worker = early.databaseWorker ?? createDatabaseWorker();
  early.databaseWorker = undefined;
  return worker;
}

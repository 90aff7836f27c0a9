import { takeOver } from '#app/platform/begun-early';

/** The worker that owns the databases. It gets ready at once, before anybody asks it to; the page has begun with one. */
export function takeDatabaseWorker(): Worker {
  return takeOver('databaseWorker') ?? createDatabaseWorker();
}

function createDatabaseWorker(): Worker {
  const wasm = new URL('assets/wasm/sqlite3.wasm', document.baseURI).href;
  return new Worker(new URL('./sqlite.worker', import.meta.url), { type: 'module', name: wasm });
}

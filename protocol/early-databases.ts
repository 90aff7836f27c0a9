/**
 * Stands at the top of the app's page, beside the address of the worker that owns the databases: so the worker gets ready
 * while the app itself is still being read. `database-worker.ts` takes it over.
 */
export const EARLY_DATABASES_SCRIPT = `databaseWorker = new Worker(document.currentScript.dataset.worker, {
  type: 'module', name: new URL('assets/wasm/sqlite3.wasm', document.baseURI).href })`;

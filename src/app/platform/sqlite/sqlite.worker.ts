import sqlite3InitModule, { type Sqlite3Static } from '@sqlite.org/sqlite-wasm';
import { DeviceFiles } from './engine/device-files';
import { MemoryFiles } from './engine/memory-files';
import { SqliteEngine } from './engine/sqlite-engine';
import { toFault } from './sqlite-error';
import type { FromWorker, ToWorker } from './worker-messages';

// Holds the files of all databases, and does what the page asks of them.

/** Phones refuse the files for a moment now and then, above all right after a reload. */
const OPEN_AGAIN_MS = [50, 200, 500, 1000, 2000];

let engine: SqliteEngine;
let files: DeviceFiles | undefined;
let giveLockFree = () => {};
let lastDiskError: Error | undefined;
/** Another tab has the files. */
let isWaiting = false;
/** Questions may come right behind the request for a file: they wait until it is open. */
let opened: Promise<unknown> = Promise.resolve();
/** The page listens. */
let isStarted = false;
// A page that needs the databases soon puts the library's address in the name, so that all is ready when it asks.
let ready = self.name ? open(self.name) : undefined;
ready?.catch(() => undefined);

addEventListener('message', async ({ data }: MessageEvent<ToWorker>) => {
  switch (data.type) {
    case 'start':
      return start(data.wasm).catch((error) => post({ type: 'failed', message: String(error) }));
    case 'release':
      engine.shutDown();
      files?.pause();
      giveLockFree();
      return post({ type: 'released' });
    case 'call': {
      const answered = answer(data, opened);
      if (data.command === 'open') opened = answered;
      return answered;
    }
  }
});

async function answer(
  { id, command, args }: Extract<ToWorker, { type: 'call' }>,
  before: Promise<unknown>,
): Promise<void> {
  lastDiskError = undefined;
  try {
    // The page may send its first request along with the start, and questions right behind it.
    if (!engine) await ready;
    await before;
    const run = engine[command] as (...args: unknown[]) => unknown;
    const result = run.apply(engine, args);
    // A plain query is answered before the next message is looked at.
    post({ type: 'result', id, result: result instanceof Promise ? await result : result });
  } catch (error) {
    post({ type: 'fault', id, fault: toFault(error) });
  }
}

async function start(wasm: string): Promise<void> {
  isStarted = true;
  if (isWaiting) post({ type: 'waiting' });
  await (ready ??= open(wasm));
  post({ type: 'ready', storage: files ? 'device' : 'memory' });
}

async function open(wasm: string): Promise<void> {
  const sqlite = await load(wasm);
  files = (await hasPrivateFiles()) ? await takeFiles(sqlite) : undefined;
  engine = new SqliteEngine(files ?? new MemoryFiles(sqlite));
}

function load(wasm: string): Promise<Sqlite3Static> {
  Object.assign(globalThis, {
    sqlite3ApiConfig: {
      // The library's other ways to the disk need headers that the app's server does not send, or are not for workers.
      disable: { vfs: { kvvfs: true, opfs: true, 'opfs-vfs': true, 'opfs-wl': true } },
      error: (...details: unknown[]) => {
        lastDiskError = details.find((detail) => detail instanceof Error) ?? lastDiskError;
        console.error(...details);
      },
    },
  });
  const init = sqlite3InitModule as (options: object) => Promise<Sqlite3Static>;
  return init({ locateFile: () => wasm });
}

async function hasPrivateFiles(): Promise<boolean> {
  try {
    if (!navigator.locks || !('createSyncAccessHandle' in FileSystemFileHandle.prototype)) return false;
    await navigator.storage.getDirectory();
    return true;
  } catch {
    // Private windows of some browsers.
    return false;
  }
}

/**
 * The lock comes first: two workers that reach for the files at once can both end up without.
 * Undefined when the browser only seemed to have a place for them.
 */
async function takeFiles(sqlite: Sqlite3Static): Promise<DeviceFiles | undefined> {
  await takeLock();
  for (const pause of OPEN_AGAIN_MS) {
    try {
      return await DeviceFiles.open(sqlite, () => lastDiskError);
    } catch (error) {
      console.warn('[takeFiles] once more', error);
      await new Promise((resolve) => setTimeout(resolve, pause));
    }
  }
  if (await hasStoredFiles()) throw new Error('The database files cannot be opened');
  return undefined;
}

async function hasStoredFiles(): Promise<boolean> {
  try {
    await (await navigator.storage.getDirectory()).getDirectoryHandle('databases');
    return true;
  } catch {
    return false;
  }
}

async function takeLock(): Promise<void> {
  const held = new Promise<void>((release) => (giveLockFree = release));
  const isFree = await new Promise<boolean>((answer) => {
    void navigator.locks.request('databases', { ifAvailable: true }, (lock) => {
      answer(lock !== null);
      return lock && held;
    });
  });
  if (isFree) return;
  isWaiting = true;
  if (isStarted) post({ type: 'waiting' });
  await new Promise<void>((taken) => {
    void navigator.locks.request('databases', () => {
      isWaiting = false;
      taken();
      return held;
    });
  });
}

function post(message: FromWorker): void {
  postMessage(message);
}

import type { EngineCommand } from './engine-link';
import type { SqliteFault } from './sqlite-error';
import type { SqliteStorage } from './sqlite.types';

/** What the page asks of the worker that holds the databases. */
export type ToWorker =
  | { type: 'start'; wasm: string }
  /** Close all files and give them free for another tab. */
  | { type: 'release' }
  | { type: 'call'; id: number; command: EngineCommand; args: unknown[] };

/** What that worker says. */
export type FromWorker =
  /** Another tab, or the page before a reload, still has the files. */
  | { type: 'waiting' }
  | { type: 'ready'; storage: SqliteStorage }
  | { type: 'failed'; message: string }
  | { type: 'released' }
  | { type: 'result'; id: number; result: unknown }
  | { type: 'fault'; id: number; fault: SqliteFault };

import type { SqliteEngine } from './engine/sqlite-engine';

export type EngineCommand = keyof SqliteEngine;
export type EngineArgs<K extends EngineCommand> = Parameters<SqliteEngine[K]>;
export type EngineResult<K extends EngineCommand> = Awaited<ReturnType<SqliteEngine[K]>>;

/** The road to the engine: a worker in the browser, a plain call on Node. */
export interface EngineLink {
  /** Commands arrive in the order of the calls. */
  call<K extends EngineCommand>(command: K, ...args: EngineArgs<K>): Promise<EngineResult<K>>;
  /**
   * Runs `send`, and once more with a fresh engine when the first attempt lost the files. Only for
   * what leaves no trace when it fails.
   */
  retry<T>(send: () => Promise<T>): Promise<T>;
}

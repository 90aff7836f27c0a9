import type { EngineArgs, EngineCommand, EngineLink, EngineResult } from './engine-link';
import { fromFault, SqliteError } from './sqlite-error';
import type { SqliteStorage } from './sqlite.types';
import type { FromWorker, ToWorker } from './worker-messages';

interface Pending {
  resolve: (result: never) => void;
  reject: (error: Error) => void;
}

/** Talks to the worker that owns the files, and replaces it when it has lost them. */
export class WorkerLink implements EngineLink {
  private worker?: Worker;
  private readonly pending = new Map<number, Pending>();
  private lastId = 0;
  private replacement?: Promise<SqliteStorage>;
  private released = () => {};

  constructor(
    private readonly create: () => Worker,
    private readonly wasm: string,
    /** Another tab has the files; the start goes on when they come free. */
    private readonly onWaiting: () => void,
    /** Opens the app's connections again in a fresh worker. */
    private readonly restore: (call: EngineLink['call']) => Promise<void>,
  ) {}

  start(): Promise<SqliteStorage> {
    // One that failed to start still holds the lock on the files.
    this.worker?.terminate();
    return new Promise((resolve, reject) => {
      this.worker = this.create();
      this.worker.onmessage = ({ data }: MessageEvent<FromWorker>) => {
        if (data.type === 'result') this.take(data.id)?.resolve(data.result as never);
        else if (data.type === 'fault') this.take(data.id)?.reject(fromFault(data.fault));
        else if (data.type === 'waiting') this.onWaiting();
        else if (data.type === 'ready') resolve(data.storage);
        else if (data.type === 'released') this.released();
        else reject(new SqliteError(data.message, 'io'));
      };
      this.worker.onerror = (event) => {
        const error = new SqliteError(event.message || 'The database worker has stopped', 'io');
        reject(error);
        this.drop(error);
      };
      this.post({ type: 'start', wasm: this.wasm });
    });
  }

  async call<K extends EngineCommand>(command: K, ...args: EngineArgs<K>): Promise<EngineResult<K>> {
    if (this.replacement) await this.replacement;
    try {
      return await this.send(command, ...args);
    } catch (error) {
      // Whatever comes next finds the files again. A failed import says nothing about the other files.
      if (hasLostFiles(error) && !command.endsWith('Import')) this.replace().catch(console.error);
      throw error;
    }
  }

  /** As it is: a failure replaces no worker. */
  send<K extends EngineCommand>(command: K, ...args: EngineArgs<K>): Promise<EngineResult<K>> {
    return new Promise((resolve, reject) => {
      const id = ++this.lastId;
      this.pending.set(id, { resolve, reject });
      const chunk = command === 'addToImport' ? [(args[1] as Uint8Array).buffer] : [];
      this.post({ type: 'call', id, command, args }, chunk);
    });
  }

  async retry<T>(send: () => Promise<T>): Promise<T> {
    try {
      return await send();
    } catch (error) {
      if (!hasLostFiles(error)) throw error;
      await this.replace();
      return send();
    }
  }

  /** Resolves when another tab can have the files. */
  release(): Promise<void> {
    return new Promise((resolve) => {
      this.released = resolve;
      this.post({ type: 'release' });
    });
  }

  /** Several commands may fail together; one fresh worker serves them all. */
  private replace(): Promise<SqliteStorage> {
    return (this.replacement ??= (async () => {
      console.warn('[WorkerLink] The files were lost; a fresh worker opens them again');
      this.worker?.terminate();
      this.drop(new SqliteError('The database worker was replaced', 'io'));
      try {
        const storage = await this.start();
        await this.restore((command, ...args) => this.send(command, ...args));
        return storage;
      } finally {
        this.replacement = undefined;
      }
    })());
  }

  private take(id: number): Pending | undefined {
    const pending = this.pending.get(id);
    this.pending.delete(id);
    return pending;
  }

  private drop(error: SqliteError): void {
    const lost = [...this.pending.values()];
    this.pending.clear();
    for (const { reject } of lost) reject(error);
  }

  private post(message: ToWorker, transfer: Transferable[] = []): void {
    this.worker!.postMessage(message, transfer);
  }
}

const hasLostFiles = (error: unknown) => (error as SqliteError).reason === 'io';

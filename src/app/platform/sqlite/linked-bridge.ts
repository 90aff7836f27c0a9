import type { EngineLink } from './engine-link';
import { LinkedConnection } from './sql-connection';
import { SqlQueue } from './sql-queue';
import { type Sql, SqliteBridge, type SqlImportCheck, type SqlOpenRequest } from './sqlite.types';

/** Small network chunks go to the worker together. */
const IMPORT_CHUNK_BYTES = 1 << 20;

/** The page's half of the bridge, the same in the browser and on Node. */
export abstract class LinkedBridge extends SqliteBridge {
  protected abstract readonly link: EngineLink;
  protected readonly queue = new SqlQueue();
  protected readonly connections = new Set<LinkedConnection>();
  protected lastId = 0;

  async open(request: SqlOpenRequest, ask?: (questions: Sql) => void): Promise<LinkedConnection> {
    const id = ++this.lastId;
    const ready = this.ready();
    let early = this.openEarly(id, request, ask);
    // When the files cannot be had, `ready` says so.
    early?.catch(() => undefined);
    await ready;
    const send = () => {
      const sent = early ?? this.link.call('open', id, request);
      early = undefined;
      return sent;
    };
    const attached = await this.queue.hold(() => this.link.retry(send));
    const connection = new LinkedConnection(request, attached, id, this.link, this.queue, (closed) =>
      this.connections.delete(closed),
    );
    this.connections.add(connection);
    return connection;
  }

  /** Sends the request before there is word that the engine is ready, where that saves a trip. */
  protected openEarly(
    _id: number,
    _request: SqlOpenRequest,
    _ask?: (questions: Sql) => void,
  ): Promise<string[]> | undefined {
    return undefined;
  }

  async exists(name: string): Promise<boolean> {
    await this.ready();
    return this.queue.run(() => this.link.call('exists', name));
  }

  async list(): Promise<string[]> {
    await this.ready();
    return this.queue.run(() => this.link.call('list'));
  }

  async delete(name: string): Promise<void> {
    await this.ready();
    await this.queue.run(() => this.link.call('delete', name));
  }

  async copy(from: string, to: string): Promise<void> {
    await this.import(to, [await this.export(from)]);
  }

  async export(name: string): Promise<Uint8Array> {
    await this.ready();
    return this.queue.hold(() => this.link.call('export', name));
  }

  async import(
    name: string,
    chunks: AsyncIterable<Uint8Array> | Iterable<Uint8Array>,
    check: SqlImportCheck = {},
  ): Promise<void> {
    await this.ready();
    // The new file is nobody's yet, so its chunks need not wait for other people's statements.
    const token = await this.link.call('startImport', name, check);
    try {
      let sent: Promise<void> = Promise.resolve();
      for await (const chunk of gather(chunks)) {
        await sent;
        sent = this.link.call('addToImport', token, chunk);
      }
      await sent;
      await this.link.call('checkImport', token);
      await this.queue.hold(() => this.link.call('finishImport', token));
    } catch (error) {
      await this.link.call('dropImport', token).catch(() => {});
      throw error;
    }
  }
}

/** Fresh buffers, which may be handed over to the worker instead of being copied once more. */
async function* gather(chunks: AsyncIterable<Uint8Array> | Iterable<Uint8Array>): AsyncGenerator<Uint8Array> {
  let buffer = new Uint8Array(IMPORT_CHUNK_BYTES);
  let filled = 0;
  for await (const chunk of chunks) {
    for (let taken = 0; taken < chunk.length;) {
      const part = chunk.subarray(taken, taken + buffer.length - filled);
      buffer.set(part, filled);
      filled += part.length;
      taken += part.length;
      if (filled === buffer.length) {
        yield buffer;
        buffer = new Uint8Array(IMPORT_CHUNK_BYTES);
        filled = 0;
      }
    }
  }
  if (filled) yield buffer.slice(0, filled);
}

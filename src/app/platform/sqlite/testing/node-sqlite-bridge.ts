import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { SqliteEngine } from '#app/platform/sqlite/engine/sqlite-engine';
import type { EngineArgs, EngineCommand, EngineLink, EngineResult } from '#app/platform/sqlite/engine-link';
import { LinkedBridge } from '#app/platform/sqlite/linked-bridge';
import type { SqliteStorage } from '#app/platform/sqlite/sqlite.types';
import { NodeFiles } from './node-files';

/**
 * The app's bridge over real files, for tests of queries. Everything but the way to the disk is the
 * code that runs in the browser. A query test opens its connection like this:
 *
 *     const bridge = new NodeSqliteBridge();
 *     await bridge.import('Racing.db', createReadStream(sampleFile));
 *     const sql = await bridge.open({ name: 'Racing.db' });
 */
export class NodeSqliteBridge extends LinkedBridge {
  protected readonly link: EngineLink;
  private readonly engine: SqliteEngine;

  constructor(readonly folder = mkdtempSync(join(tmpdir(), 'sqlite-'))) {
    super();
    const engine = new SqliteEngine(new NodeFiles(folder));
    this.engine = engine;
    this.link = {
      async call<K extends EngineCommand>(command: K, ...args: EngineArgs<K>) {
        const run = engine[command] as (...args: EngineArgs<K>) => EngineResult<K>;
        return run.apply(engine, args);
      },
      retry: (send) => send(),
    };
  }

  async ready(): Promise<SqliteStorage> {
    return 'device';
  }

  /** What the end of the app leaves of them: nothing. */
  endConnections(): void {
    for (let id = 1; id <= this.lastId; id++) this.engine.close(id);
  }

  /** Closes everything and removes the folder. */
  dispose(): void {
    this.engine.shutDown();
    rmSync(this.folder, { recursive: true, force: true });
  }
}

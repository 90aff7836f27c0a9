import sqlite3InitModule, { type Sqlite3Static } from '@sqlite.org/sqlite-wasm';
import { DeviceFiles } from '#app/platform/sqlite/engine/device-files';
import { SqliteEngine } from '#app/platform/sqlite/engine/sqlite-engine';

/** Answers each message with an empty one, after running the query that the first message brought. */
addEventListener(
  'message',
  async ({ data: { name, sql, params } }) => {
    const init = sqlite3InitModule as (options: object) => Promise<Sqlite3Static>;
    const sqlite = await init({ locateFile: () => '/sqlite3.wasm' });
    const engine = new SqliteEngine(await DeviceFiles.open(sqlite, () => undefined));
    await engine.open(1, { name });
    onmessage = () => {
      engine.run(1, sql, params);
      postMessage(0);
    };
    postMessage(0);
  },
  { once: true },
);

import sqlite3InitModule, { type Sqlite3Static } from '@sqlite.org/sqlite-wasm';
import { DeviceFiles } from '../src/app/platform/sqlite/engine/device-files';
import { SqliteEngine } from '../src/app/platform/sqlite/engine/sqlite-engine';

/** Runs the query that it is sent, over and over, without any bridge. Answers microseconds. */
addEventListener('message', async ({ data: { name, sql, params, rounds, times } }) => {
  const init = sqlite3InitModule as (options: object) => Promise<Sqlite3Static>;
  const sqlite = await init({ locateFile: () => '/sqlite3.wasm' });
  const engine = new SqliteEngine(await DeviceFiles.open(sqlite, () => undefined));
  await engine.open(1, name);
  const results: number[] = [];
  for (let round = 0; round < rounds; round++) {
    const start = performance.now();
    for (let i = 0; i < times; i++) engine.run(1, sql, params);
    results.push(((performance.now() - start) / times) * 1000);
  }
  postMessage(results);
});

/*
 * Answers a single message, the transaction sizes of each round, with the milliseconds each round
 * took on the engine alone.
 */
import sqlite3InitModule, { type Sqlite3Static } from '@sqlite.org/sqlite-wasm';
import { prepare } from '#app/providers/data/racing-data/change-log/prepare-entry';
import { DeviceFiles } from '#app/platform/sqlite/engine/device-files';
import { SqliteEngine } from '#app/platform/sqlite/engine/sqlite-engine';
import { entriesOf, ROUNDS, STATEMENTS } from './replay.data';

/** Runs the statements of the replay without anything around them, in transactions of the same sizes. */
async function run(sizes: number[][]): Promise<void> {
  const init = sqlite3InitModule as (options: object) => Promise<Sqlite3Static>;
  const sqlite = await init({ locateFile: () => '/sqlite3.wasm' });
  const engine = new SqliteEngine(await DeviceFiles.open(sqlite, () => undefined));
  await engine.open(1, { name: 'Racing.db' });
  const times: number[] = [];
  for (let round = 1; round <= ROUNDS; round++) {
    // Prepared before the clock starts, so that only the transactions and their statements are
    // timed.
    const statements = entriesOf(round).map((entry) => prepare(entry, STATEMENTS));
    const start = performance.now();
    let from = 0;
    for (const size of sizes[round - 1]!) {
      engine.begin(1);
      // The end of one slice is the start of the next: sizes of 300 and 200 take the statements 0
      // to 299, then 300 to 499.
      for (const { Query, Param } of statements.slice(from, (from += size))) engine.run(1, Query, Param);
      engine.commit(1);
    }
    times.push(performance.now() - start);
  }
  postMessage(times);
}

addEventListener('message', ({ data }: MessageEvent<number[][]>) => void run(data), { once: true });

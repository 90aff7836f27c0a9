import { applyEntries } from '#app/providers/data/racing-data/change-log/replay-entries';
import { entriesOf, RACING_DATA, ROUNDS, STATEMENTS } from './replay.data';

/** Statements that store the place reached, at the end of each transaction. */
const POSITION = 2;

export interface Replay {
  /** Of each round. */
  times: number[];
  /** How many entries the transactions of each round had. */
  sizes: number[][];
  /** A query's longest wait in each round, as a part of the longest transaction. */
  waits: number[];
}

/** Replays as the app does. */
async function replay(): Promise<Replay> {
  const db = await window.bridge.open({ name: 'Racing.db' });
  for (const statement of RACING_DATA) await db.executeSql(statement);
  let longestTransaction = 0;
  let transactions: number[] = [];
  const files = {
    executeSql: db.executeSql.bind(db),
    batch: async (...items: Parameters<typeof db.batch>) => {
      const start = performance.now();
      const results = await db.batch(...items);
      longestTransaction = Math.max(longestTransaction, performance.now() - start);
      transactions.push(results.length - POSITION);
      return results;
    },
  };
  const tools = { statements: STATEMENTS, report: (failures: string[]) => console.error(failures) };

  const times: number[] = [];
  const sizes: number[][] = [];
  for (let round = 1; round <= ROUNDS; round++) {
    const entries = entriesOf(round);
    sizes.push((transactions = []));
    const start = performance.now();
    await applyEntries(files, entries, tools);
    times.push(performance.now() - start);
  }

  const waits: number[] = [];
  for (let round = ROUNDS + 1; round <= 2 * ROUNDS; round++) {
    let isRunning = true;
    let longestWait = 0;
    longestTransaction = 0;
    const replayed = applyEntries(files, entriesOf(round), tools).then(() => (isRunning = false));
    while (isRunning) {
      const start = performance.now();
      await db.executeSql('SELECT * FROM RaceHorse WHERE RaceID = 7');
      longestWait = Math.max(longestWait, performance.now() - start);
      await new Promise((resolve) => setTimeout(resolve));
    }
    await replayed;
    waits.push(longestWait / longestTransaction);
  }
  await window.bridge.link.release();
  return { times, sizes, waits };
}

declare global {
  interface Window {
    replay: typeof replay;
  }
}

window.replay = replay;

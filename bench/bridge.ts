/*
 * Measures in Chromium what the SQLite bridge costs, as two ratios. The query figure divides the
 * time of a one-row query through the bridge by that of the same query run directly in a worker,
 * with one message each way. The import figure divides a whole checked import by the bare writing
 * of the same bytes to the browser's private file system. Both sides of each ratio run on the same
 * page, and a median damps the noise.
 */
import { inChromium } from './in-chromium';
import { median, type Figure } from './figure';

const QUERY = { name: 'Racing.db', sql: 'SELECT * FROM Horse WHERE ID = ?', params: [7] };

/**
 * What the way through the bridge adds to a query. The bare query too is run once a message: in a
 * loop of its own it would find everything warm, as no query of a screen ever does.
 */
export async function queryThroughBridge(): Promise<Figure> {
  // Each call gets an empty page and builds the table anew. The inner function runs in the page
  // and can't see this module's variables, so the query goes in as an argument.
  const measure = () =>
    inChromium(
      (page) =>
        page.evaluate(async (query) => {
          const { bridge } = window;
          const time = async (run: () => Promise<unknown>) => {
            const start = performance.now();
            for (let i = 0; i < 4000; i++) await run();
            return performance.now() - start;
          };
          const db = await bridge.open({ name: query.name });
          await db.executeSql('CREATE TABLE Horse (ID INTEGER PRIMARY KEY, Code, Name, Rating, Weight)');
          const insert = "INSERT INTO Horse VALUES (?, 'K123', 'Golden Hour', 78, 1104)";
          // The IDs run from 0 to 999, so the query for ID 7 finds exactly one row.
          await db.batch(Array.from({ length: 1000 }, (_, i) => ({ sql: insert, params: [i] })));
          const through = await time(() => db.executeSql(query.sql, query.params));

          // Only one worker at a time can have the files.
          await bridge.link.release();
          const worker = new Worker('/bridge.worker.js', { type: 'module' });
          // There is one handler for all answers, so a question may be asked only after the one
          // before it is answered.
          const ask = (message: unknown) =>
            new Promise((resolve) => {
              worker.onmessage = resolve;
              worker.postMessage(message);
            });
          // The first message opens the engine in the worker and stays outside the timing. Each
          // later one runs the query, whatever it contains, so 0 will do.
          await ask(query);
          return through / (await time(() => ask(0)));
        }, QUERY),
      { 'bridge.worker': 'bench/bridge.worker.ts' },
    );
  const ratios = [await measure(), await measure(), await measure()];
  return {
    name: 'one-row query through the bridge / in the worker plus an empty trip',
    value: median(ratios),
    limit: 2,
  };
}

/** What checking and swapping add to the bare writing of the racing file. */
export async function importOfRacingFile(): Promise<Figure> {
  const ratios = await inChromium((page) =>
    page.evaluate(async () => {
      const { bridge } = window;
      const db = await bridge.open({ name: 'Source.db' });
      await db.executeSql('CREATE TABLE Result (ID INTEGER PRIMARY KEY, RaceID, HorseID, Comment)');
      const numbers = 'WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n LIMIT 300000)';
      // Twelve successive rows share a race, as `i / 12` divides whole numbers. The comments
      // alone, at 120 characters a row, make about 36 MB.
      const row = 'SELECT i, i / 12, i * 7 % 997, hex(randomblob(60)) FROM n';
      await db.executeSql(`${numbers} INSERT INTO Result ${row}`);
      const file = await bridge.export('Source.db');
      const digest = new Uint8Array(await crypto.subtle.digest('SHA-256', file as BufferSource));
      // Two digits for each byte: 10 becomes `0a`, not `a`.
      const sha256 = Array.from(digest, (byte) => byte.toString(16).padStart(2, '0')).join('');
      // Views of 64 KiB into one buffer, the last as short as what is left.
      const chunks = Array.from({ length: Math.ceil(file.length / 65536) }, (_, i) =>
        file.subarray(i * 65536, (i + 1) * 65536),
      );

      // The same way, from the page's memory to the disk, with nothing but the writing.
      const script = `onmessage = async ({ data }) => {
        const folder = await navigator.storage.getDirectory();
        const handle = await (await folder.getFileHandle('bare', { create: true })).createSyncAccessHandle();
        handle.truncate(0);
        let at = 0;
        for (const chunk of data) at += handle.write(chunk, { at });
        handle.flush();
        handle.close();
        postMessage(at);
      }`;
      const writer = new Worker(URL.createObjectURL(new Blob([script])));
      const writeBare = () =>
        new Promise((resolve) => {
          writer.onmessage = resolve;
          // Transferring a buffer empties it on this side, and the chunks share one that every
          // round needs again. So copies go to the worker, and their making counts towards the
          // bare time.
          const copies = chunks.map((chunk) => chunk.slice());
          writer.postMessage(
            copies,
            copies.map((copy) => copy.buffer),
          );
        });
      const time = async (run: () => Promise<unknown>) => {
        const start = performance.now();
        await run();
        return performance.now() - start;
      };
      const ratios: number[] = [];
      for (let round = 0; round < 7; round++) {
        // Both are timed in the same round, so that a slow spell of the machine tends to hit both
        // sides of the ratio.
        const bare = await time(writeBare);
        const whole = await time(() => bridge.import('Racing.db', chunks, { length: file.length, sha256 }));
        ratios.push(whole / bare);
      }
      return ratios;
    }),
  );
  return { name: 'import of the racing file / writing the same bytes', value: median(ratios), limit: 3 };
}

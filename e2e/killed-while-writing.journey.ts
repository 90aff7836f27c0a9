/*
 * Kills the browser again and again while its page adds notes to one database and replaces
 * another, then checks what is left at the next start. One profile lasts through all rounds.
 * `look` reads the state after the last kill, then `write` starts two endless loops that report to
 * the test through exposed functions. Once enough notes are reported the browser is killed; the
 * last round only looks.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { launchToKill } from './support/lab/killable-browser';
import { openLab, type Lab } from './support/lab/lab';

const KILLS = Number(process.env['KILLS'] ?? 12);
const RACES = 20_000;
/** Notes that are written while the racing file is replaced once. */
const NOTES_A_FILE = 8;

let lab: Lab;
const profile = mkdtempSync(join(tmpdir(), 'killed-'));

beforeAll(async () => {
  lab = await openLab();
});

afterAll(() => {
  lab.close();
  rmSync(profile, { recursive: true, force: true, maxRetries: 5 });
});

it(
  `keeps every acknowledged note and a whole racing file through ${KILLS} kills`,
  { timeout: KILLS * 60_000 },
  async () => {
    // Kept on the test's side, so the list of what the page reported outlives each browser.
    const acknowledged: number[] = [];
    let imports = 0;
    for (let kill = 0; kill <= KILLS; kill++) {
      const { page, kill: killBrowser } = await launchToKill(profile);
      try {
        await page.goto(lab.url);
        const found = await page.evaluate(look);
        expect(found.checks).toEqual(['ok', 'ok']);
        // The racing file is there whole or not at all: 0 before an import has come through,
        // 20,000 afterwards. Any number between would mean a torn replacement.
        expect([0, RACES]).toContain(found.races);
        // Asks only for reported notes. One inserted just before the kill may be in the file
        // without having been reported, and that is allowed.
        expect(acknowledged.filter((id) => !found.notes.includes(id))).toEqual([]);
        if (kill === KILLS) break;

        await page.exposeFunction('noteWritten', (id: number) => acknowledged.push(id));
        await page.exposeFunction('fileReplaced', () => imports++);
        // Each round has its own range of ids, so a note left unreported in an earlier one cannot
        // clash with a new key. The wait below also grows by one note a round: round 3 starts at
        // 300000 and goes on until an id above 300011 is reported.
        const first = kill * 100_000;
        await page.evaluate(write, { races: RACES, first });
        // Some kills hit the writing of the new file, some its check, some the moment of replacement.
        await expect
          .poll(() => acknowledged.at(-1), { interval: 1 })
          .toBeGreaterThan(first + NOTES_A_FILE + kill);
      } finally {
        await killBrowser();
      }
    }
    if (process.env['KILLS']) console.log(acknowledged.length, 'notes', imports, 'imports');
    expect(acknowledged.length).toBeGreaterThan(KILLS);
    // Without an import the checks above would pass on an empty racing file as well.
    expect(imports).toBeGreaterThan(0);
  },
);

/** On the page: opens both files as the app does and tells what is in them. */
async function look() {
  const { bridge } = window;
  // Creates the table through a connection of its own, closed again before the file is attached to
  // the racing database.
  const user = await bridge.open({ name: 'User.db' });
  await user.executeSql('CREATE TABLE IF NOT EXISTS Note (ID INTEGER PRIMARY KEY, Text)');
  await user.close();
  const racing = await bridge.open({ name: 'Racing.db' });
  await racing.executeSql("ATTACH DATABASE 'User.db' AS User");
  const all = async (sql: string) => {
    const { rows } = await racing.executeSql(sql);
    return Array.from({ length: rows.length }, (_, i) => Object.values(rows.item(i))[0]);
  };
  // Before the first import there is no Race table, and counting its rows would fail.
  const hasRaces = (await all("SELECT name FROM main.sqlite_schema WHERE name = 'Race'")).length > 0;
  const checks = [...(await all('PRAGMA main.quick_check')), ...(await all('PRAGMA User.quick_check'))];
  return {
    checks,
    races: hasRaces ? ((await all('SELECT count(*) FROM Race'))[0] as number) : 0,
    notes: (await all('SELECT ID FROM Note')) as number[],
  };
}

/** On the page: notes without end, while the racing file is replaced over and over. */
async function write({ races, first }: { races: number; first: number }) {
  const { bridge } = window;
  const tell = window as unknown as Record<'noteWritten' | 'fileReplaced', (id?: number) => Promise<void>>;
  const source = await bridge.open({ name: 'Source.db' });
  await source.executeSql('DROP TABLE IF EXISTS Race');
  await source.executeSql('CREATE TABLE Race (ID INTEGER PRIMARY KEY, Comment)');
  // The LIMIT is what ends the recursion. Each row then gets 200 random hex digits, so 20,000 of
  // them make a file of at least 4 MB, which takes time to write.
  const numbers = `WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n LIMIT ${races})`;
  await source.executeSql(`${numbers} INSERT INTO Race SELECT i, hex(randomblob(100)) FROM n`);
  await source.close();
  const file = await bridge.export('Source.db');

  const racing = await bridge.open({ name: 'Racing.db' });
  await racing.executeSql("ATTACH DATABASE 'User.db' AS User");
  // Neither loop is awaited, so `write` returns and the test can go on to time its kill.
  void (async () => {
    for (let id = first; ; id++) {
      // The note goes through the racing connection, whose main file the other loop is replacing
      // meanwhile. It is reported only after the insert has resolved.
      await racing.executeSql("INSERT INTO User.Note VALUES (?, 'seen in the paddock')", [id]);
      void tell.noteWritten(id);
    }
  })();
  void (async () => {
    for (;;) {
      await bridge.import('Racing.db', [file], { length: file.length });
      void tell.fileReplaced();
    }
  })();
}

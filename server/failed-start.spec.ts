/*
 * Brings about real failures at the start and checks the advice that `reasonOf` gives for them.
 * The databases are damaged in a temporary folder of their own for each case, and the taken port
 * is a real one, so the errors come from SQLite and Node themselves.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { createServer, type AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it, onTestFinished } from 'vitest';
import { reasonOf } from './failed-start';
import { seasonFolder } from './season/options';
import { startServer } from './start-server';
import { Database } from './store/database';
import { makeLeastSeason } from './testing/least-season';

const fill = (file: string) => writeFileSync(file, 'no database '.repeat(1000));

/**
 * The file stays a sound database, so a check of its structure finds nothing; only the error about
 * the missing table can point to it.
 */
function dropTable(file: string): void {
  const db = new Database(file);
  db.exec('DROP TABLE OddsRace');
  db.close();
}

it.each([
  ['server.db', fill, /^server\.db is damaged.* Put your last backup/],
  ['season/server.db', fill, /^season\/server\.db is damaged\. Delete the folder season,/],
  ['season/server.db', dropTable, /^season\/server\.db is damaged\. Delete the folder season,/],
])('says what to do about a damaged %s: %o', async (file, damage, reason) => {
  const dataDir = mkdtempSync(join(tmpdir(), 'failed-start-'));
  onTestFinished(() => rmSync(dataDir, { recursive: true }));
  // The season has to be there before the damage, since `dropTable` needs a table to drop.
  const season = makeLeastSeason(seasonFolder(dataDir));
  damage(join(dataDir, file));
  const error: unknown = await startServer({ dataDir, seasonFolder: season, port: 0 }).catch((one) => one);
  expect(reasonOf(error, dataDir).replaceAll(`${dataDir}/`, '')).toMatch(reason);
});

it('names the setting for another port when something else has this one', async () => {
  // Port 0 lets the system choose a free one; its number is known only after "listening".
  const other = createServer().listen(0);
  onTestFinished(() => void other.close());
  await new Promise((resolve) => other.once('listening', resolve));
  const { port } = other.address() as AddressInfo;
  const error = await new Promise((resolve) => createServer().once('error', resolve).listen(port));
  expect(reasonOf(error, '.data')).toMatch(new RegExp(`^Port ${port} is in use\\. .*PORT=`));
});

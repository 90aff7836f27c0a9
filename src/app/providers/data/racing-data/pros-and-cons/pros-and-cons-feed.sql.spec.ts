/*
 * Checks how the app loads the alerts of a race from the server's feed into RaceHorseAlert and
 * remembers its place. A test sets the feed with serve, runs one or more passes and compares the
 * rows, the stored position and the number of requests. Every test begins with a feed of two
 * alerts that no pass has loaded yet.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { SqliteError } from '#app/platform/sqlite/sqlite-error';
import { getRows } from '#app/providers/data/connection/query';
import { startTestApp, type TestApp } from '#app/providers/data/testing/test-app';

let app: TestApp;
const RACE = 71;

beforeEach(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  app = await startTestApp();
  await app.db.download();
  serve(alert(1), alert(2));
  app.published.length = 0;
});

afterEach(async () => {
  vi.restoreAllMocks();
  await app.dispose();
});

/**
 * Replaces a row with the same ID, so loading an alert again leaves one row and no error.
 */
const alert = (id: number, alertId = id) =>
  `INSERT OR REPLACE INTO RaceHorseAlert (ID, RaceID, AlertID) VALUES (${id}, ${RACE}, ${alertId})`;

/** The feed of the race from now on. */
function serve(...queries: string[]): void {
  // The feed is emptied first, so each call replaces it whole. Entries are numbered from 1, which
  // makes the last number equal to their count.
  const { db } = app.running.server.season;
  db.run('DELETE FROM FinesseEntry');
  queries.forEach((query, i) => db.run('INSERT INTO FinesseEntry VALUES (?, ?, ?)', RACE, i + 1, query));
}

const pass = (isAllRaces = true) => app.db.getRaceHorseAlertFromServer('test', isAllRaces, RACE, false);
const position = () => app.db.getParam('RaceHorseAlert.MaxRace1ID');
async function alerts(): Promise<number[]> {
  const rows = await getRows<{ ID: number }>(app.db, 'SELECT ID FROM RaceHorseAlert ORDER BY ID');
  return rows.map(({ ID }) => ID);
}

it('fills the alerts of the meeting, skips what fails and asks no more than once when nothing is new', async () => {
  serve(alert(1), 'INSERT INTO Nowhere VALUES (1)', alert(3));
  await pass();
  // Entry 2 fails and is skipped, yet the position is 3: it follows the feed, not the number of
  // rows stored.
  expect([await alerts(), await position()]).toEqual([[1, 3], '3']);
  expect(app.logged).toEqual([expect.stringContaining('[RaceHorseAlert] no such table: Nowhere | INSERT')]);
  const ask = vi.spyOn(app.link, 'ask');
  await pass();
  expect(ask).toHaveBeenCalledTimes(1);
  // With this value equal to the stored position, a pass for the single race has no reason to ask,
  // so the count of requests stays at one.
  await app.db.updateParam(`RaceHorseAlert.LastID.${RACE}`, '3');
  await pass(false);
  expect(ask).toHaveBeenCalledTimes(1);
});

it('puts a changed feed in the place of all rows, over several pages', async () => {
  await pass();
  serve(...Array.from({ length: 450 }, (_, i) => alert(1000 + i)));
  await pass();
  // Exactly 450 rows, not 452: the two alerts of the earlier feed are gone.
  expect(await alerts()).toHaveLength(450);
  expect(await position()).toBe('450');
});

it('keeps the alerts while the new feed does not come through whole', async () => {
  await pass();
  serve(...Array.from({ length: 450 }, (_, i) => alert(1000 + i)));
  const { ask } = app.link;
  // The request that starts at 200 is rejected after the first page has arrived. Old rows and old
  // position must both stay, so nothing may be deleted until the new feed is complete.
  vi.spyOn(app.link, 'ask').mockImplementation((name, payload) =>
    'startIdx' in payload && payload.startIdx === 200
      ? Promise.reject(new Error('gone'))
      : ask(name, payload),
  );
  await pass();
  expect([await alerts(), await position()]).toEqual([[1, 2], '2']);
});

it('takes alerts that a full disk kept out with the next pass', async () => {
  const full = new SqliteError('database or disk is full', 'full');
  // Stands in for one transaction on a full disk: it asks the onError of each item whether the
  // error ends the batch, and rejects if one says so. Nothing is written either way, and the
  // second pass uses the real method.
  vi.spyOn(app.db.db!, 'batch').mockImplementationOnce(async (items) => {
    if (items.some(({ onError }) => onError?.(full))) throw full;
    return [];
  });
  await pass();
  expect(await alerts()).toEqual([]);
  await pass();
  expect([await alerts(), await position()]).toEqual([[1, 2], '2']);
});

it('loads a race of the next meeting although the last one of its number had as many entries', async () => {
  await pass();
  // The rows go but the stored position stays at 2, the same as the length of the feed. An equal
  // count alone must therefore not pass for being up to date.
  await app.db.executeSql('DELETE FROM RaceHorseAlert');
  await pass();
  expect(await alerts()).toEqual([1, 2]);
});

it.each([
  ['a reply without a feed id', { DbLog: [], hasNext: false, maxLogId: -1 }, '2'],
  ['a page that leads nowhere', { DbLog: [{ id: -1, query: 'SELECT 1' }], hasNext: true, maxLogId: 2 }, '2'],
  [
    'an entry outside the count',
    {
      DbLog: [
        { id: 7, query: alert(7) },
        { id: -1, query: alert(8) },
      ],
      hasNext: false,
      maxLogId: 2,
    },
    '7',
  ],
])('goes on from its place after %s', async (_, page, place) => {
  await pass();
  // Every request would get this same page, so a pass that went on asking would never get further.
  // The single request expected below shows that it stops.
  const ask = vi.spyOn(app.link, 'ask').mockResolvedValue(page);
  await pass();
  expect(ask).toHaveBeenCalledTimes(1);
  expect(await position()).toBe(place);
});

it('tells how far it has come with eight races', async () => {
  for (let race = 2; race <= 8; race++) {
    // Copies the one race under new ids and numbers, which makes eight races in all.
    await app.db.executeSql(
      'INSERT INTO Race (ID, RaceNum, RaceDateTime) SELECT ID + ?, ?, RaceDateTime FROM Race LIMIT 1',
      [race, race],
    );
  }
  await app.db.getRaceHorseAlertFromServer('test', true, -9999, true);
  const notices = app.published.filter(([topic]) => topic === 'finesse:updateProgress');
  // Each notice gives the races done before it, out of eight, as rounded text: 1 of 8 is 12.5 and
  // becomes 13. The last is 7 of 8, or 88, and the end is told by finesse:completed instead.
  expect(notices.map(([, payload]) => (payload as { percentage: string }).percentage)).toEqual([
    '0',
    '13',
    '25',
    '38',
    '50',
    '63',
    '75',
    '88',
  ]);
  expect(app.published.map(([topic]) => topic)).toContain('finesse:completed');
});

/*
 * Checks the texts published about a race day against the sample database: changes, suspensions
 * and comments. It also covers the case where the list of changes cannot be read.
 */
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { openSampleDb, pretend, type SampleDb, valueOf } from '#app/providers/data/testing/sample-db';
import * as notices from './race-notices';

let db: SampleDb;
let firstRace: number;
beforeAll(async () => {
  db = await openSampleDb();
  firstRace = await valueOf(db, 'SELECT MAX(ID) - 9 FROM Race');
});
afterAll(() => db.dispose());

it('names the races of the day that changed', async () => {
  // Takes a race number and writes a change for that race; -400 lands on a race far before the day
  // and must not be named.
  const change = (num: number) => `INSERT INTO RaceChange VALUES (${num}, ${firstRace + num - 1}, 1)`;
  // The query needs a connection and a translator in one object. A spread copies own properties
  // only, so executeSql is passed on explicitly, bound to its connection.
  const records = (...nums: number[]) =>
    pretend(db, ['DELETE FROM RaceChange', change(-400), ...nums.map(change)], (tx) =>
      notices.getRaceChangeRecords({ ...tx, executeSql: tx.executeSql.bind(tx), translator: db.translator }),
    );
  expect(await records(5, 2, 7)).toContain('2, 5, 7');
  expect(await records(5)).toContain('5');
});

it('groups suspended jockeys by kind, in the order of the rows', async () => {
  const suspensions = await notices.getJockeySuspensions(db, firstRace);
  expect([...suspensions].map(([type, jockeys]) => [type, jockeys.length])).toEqual([
    ['B', 2],
    ['A', 1],
  ]);
  const jockey = suspensions.get('A')![0]!;
  expect(jockey['JockeyName']).toContain(jockey['JockeyAbbrName']);
});

it('shows the card without its changes when they cannot be read', async () => {
  // Keeps the expected error out of the test output and records that it was logged.
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const changes = await pretend(db, ['DROP TABLE RaceChange'], (tx) => notices.getRaceChanges(tx, firstRace));
  expect(changes).toEqual([]);
  expect(error).toHaveBeenCalled();
  error.mockRestore();
  expect(await notices.getRaceChanges(db, firstRace + 2)).toContainEqual(expect.stringContaining('6號'));
  expect(await notices.getMarketingRaceComment(db, firstRace)).not.toBe('');
  expect(await notices.getMarketingRaceComment(db, -5)).toBe('');
});

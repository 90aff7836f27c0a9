/*
 * Checks on one shared sample database how named values are stored, read back as text and
 * defaulted. The last test hands the same database to the local functions to see how they answer
 * when a statement fails.
 */
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { Constants } from '#app/util/constants';
import { openSampleDb, type SampleDb } from '#app/providers/data/testing/sample-db';
import * as parameters from './parameters';

let db: SampleDb;
beforeAll(async () => void (db = await openSampleDb()));
afterAll(() => db.dispose());

it.each([
  ['a text with quotes', "O'Brien", "O'Brien"],
  ['a switch', true, 'true'],
  ['a number', 0, '0'],
  ['the empty text', '', ''],
])('gives back %s as text, from one row', async (_, value, read) => {
  const name = Constants.PARAM_STATS_TABLES_ORDER;
  // This first write makes sure that a row exists, so the next one has to update it and must not
  // add a second.
  expect(await parameters.updateClientParam(db, name, 'before')).toBe(true);
  await parameters.updateClientParam(db, name, value);
  expect(await parameters.getClientParam(db, name)).toBe(read);
  const { rows } = await db.executeSql('SELECT * FROM ClientParam WHERE Name = ?', [name]);
  expect(rows.length).toBe(1);
});

it('stores a new parameter once when two screens write it at the same time', async () => {
  const write = (value: string) => parameters.updateParam(db, 'New', value);
  // The write of a inserts the row; the write of b then updates it, and its own insert finds the
  // name taken.
  expect(await Promise.all([write('a'), write('b')])).toEqual([true, true]);
  expect(await parameters.getParam(db, 'New')).toBe('b');
});

it('starts with an order of the alert groups, and with nothing else', async () => {
  const name = Constants.CLIENT_PARAM_NAME_ALERT_GROUP_ORDER;
  expect(await parameters.getClientParam(db, name)).toBe(
    Constants.CLIENT_PARAM_VALUE_DEFAULT_ALERT_GROUP_ORDER,
  );
  const { rows } = await db.executeSql('SELECT Value FROM ClientParam WHERE Name = ?', [name]);
  expect(rows.length).toBe(1);
  // An empty text that was stored is not null, so the default order does not come back.
  await parameters.updateClientParam(db, name, '');
  expect(await parameters.getClientParam(db, name)).toBe('');
  expect(await parameters.getParam(db, 'Unknown')).toBe('');
});

it('answers for a file that fails, and says that nothing was stored', async () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  expect(await parameters.getLocalParam(db, 'Any')).toBe('');
  expect(await parameters.updateLocalParam(db, 'Any', 1)).toBe(false);
  // One from the failed read, one from the failed write.
  expect(error).toHaveBeenCalledTimes(2);
  error.mockRestore();
});

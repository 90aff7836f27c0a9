/*
 * Runs the odds settings queries on a sample database that both tests share. Their order matters:
 * the first needs both sets in place, while the second deletes the one of type 0 and has it
 * written anew.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { openSampleDb, type SampleDb } from '#app/providers/data/testing/sample-db';
import * as settings from './odds-settings';

let db: SampleDb;
beforeAll(async () => void (db = await openSampleDb()));
afterAll(() => db.dispose());

it('changes one set and leaves the other, and what was not named', async () => {
  // Unknown is no column, so it is dropped before the insert, and false is read back as 0.
  await settings.updateOddSettings(db, { OddDec: 45, WinAlert: false, Unknown: 1 }, 1);
  expect(await settings.getOddSetting(db, 1)).toMatchObject({ ID: 2, OddDec: 45, OddInc: 40, WinAlert: 0 });
  expect(await settings.getOddSetting(db, 0)).toMatchObject({ ID: 1, OddDec: 30, WinAlert: 1 });
  expect(await settings.getOddSettings(db)).toHaveLength(2);
});

it('records the whole row for the other devices, also where it was missing', async () => {
  await db.executeSql('DELETE FROM OddSettings WHERE Type = 0');
  expect(await settings.getOddSetting(db, 0)).toBeNull();
  await settings.updateOddSettings(db, { OddDec: 20 }, 0);
  expect(await settings.getOddSetting(db, 0)).toMatchObject({ ID: 1, OddDec: 20, Sound: 1 });
  const { rows } = await db.executeSql('SELECT Query FROM ClientDbRecord ORDER BY ID DESC LIMIT 1');
  // The values start with ID 1 (type 0 + 1), Type 0 and the new OddDec 20.
  expect(rows.item(0)['Query']).toMatch(/^INSERT OR REPLACE INTO `OddSettings`.*VALUES \(1, 0, 20, /);
});

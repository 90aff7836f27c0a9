/*
 * Runs the functions that number, undo and switch off change records against one sample database,
 * opened once and shared. The tests depend on their order: the second counts on record 42 and on
 * the value '1,2' that the first leaves behind. Changes are made with plain SQL, so the records
 * come from triggers in the database.
 */
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { openSampleDb, type SampleDb } from '#app/providers/data/testing/sample-db';
import { getRows } from '#app/providers/data/connection/query';
import * as records from './user-records';

let db: SampleDb;
beforeAll(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  db = await openSampleDb();
});
afterAll(() => db.dispose());

const order = () => getRows(db, "SELECT Value FROM ClientParam WHERE Name = 'order'");
const setOrder = (value: string) =>
  db.executeSql("INSERT OR REPLACE INTO ClientParam (Name, Value) VALUES ('order', ?)", [value]);

it('counts the records of the user, and not those of the racing file', async () => {
  expect(await records.getClientDBRecordLastID(db)).toBeUndefined();
  expect([await records.getMaxClientDbRecordId(db), await records.getClientDbRecordMinDate(db)]).toEqual([
    0,
    null,
  ]);
  // The first call finds no row in the sequence and inserts 40, the second updates it to 41.
  // Errors are caught inside, so only the next record's number, 42, tells that it worked.
  await records.updateSqliteSeqOri(db, 'ClientDbRecord', 40);
  await records.updateSqliteSeqOri(db, 'ClientDbRecord', 41);
  await setOrder('1,2');
  expect([await records.getClientDBRecordLastID(db), await records.getMaxClientDbRecordId(db)]).toEqual([
    42, 42,
  ]);
});

it('undoes the newest changes in turn, all or none, and lets the other devices know', async () => {
  // These become records 43 and 44. Undoing them, 44 first, is recorded as 45 and 46, hence the
  // maximum below.
  await setOrder('2,1');
  await setOrder('3');
  await records.rollBackAction(db, 42);
  expect(await order()).toEqual([{ Value: '1,2' }]);
  expect(await records.getMaxClientDbRecordId(db)).toBe(46);

  await setOrder('4');
  // Text does not fit an integer key, so undoing record 46 fails. By then 47 is already undone,
  // and the transaction has to take that back: the order stays '4'.
  const noNumber = "INSERT OR REPLACE INTO `GeneralNotes` (`ID`) VALUES ('a')";
  await db.executeSql('UPDATE ClientDbRecord SET RollBackAction = ? WHERE ID = 46', [noNumber]);
  const report = vi.fn();
  await expect(records.rollBackAction(db, 45, report)).rejects.toThrow();
  expect(report.mock.calls.map(([id]) => id)).toEqual([46]);
  expect(await order()).toEqual([{ Value: '4' }]);
});

it('takes back a change, and leaves what another device has changed in the same row since', async () => {
  const note = () => getRows(db, 'SELECT Notes, RacingAlert FROM GeneralNotes');
  await db.executeSql("INSERT INTO GeneralNotes (ID, Notes) VALUES (1, 'wide')");
  const last = await records.getMaxClientDbRecordId(db);
  await db.executeSql("UPDATE GeneralNotes SET Notes = 'wide, and won'");
  // With recording off, the alert changes without a record, as a change that was not made here.
  await records.updateEnableTrigger(db, false, 'test');
  await db.executeSql('UPDATE GeneralNotes SET RacingAlert = 1');
  await records.updateEnableTrigger(db, true, 'test');
  await records.rollBackAction(db, last);
  expect(await note()).toEqual([{ Notes: 'wide', RacingAlert: 1 }]);
  await records.rollBackAction(db, last - 1);
  // This also undoes the insertion. The row survives it because the alert is still set.
  expect(await note()).toEqual([{ Notes: null, RacingAlert: 1 }]);
  await db.executeSql('DELETE FROM GeneralNotes');
});

it('makes no records while that is switched off', async () => {
  const before = await records.getMaxClientDbRecordId(db);
  await records.updateEnableTrigger(db, false, 'test');
  await setOrder('5');
  expect(await records.getMaxClientDbRecordId(db)).toBe(before);
  await records.updateEnableTrigger(db, true, 'test');
  await db.executeSql(records.getTrigAfterDeleteOnQueryTest("7'7"));
  await db.executeSql('INSERT INTO ClientTest VALUES (3)');
  await db.executeSql('DELETE FROM ClientTest');
  const [last] = await getRows(db, 'SELECT UserID, Query FROM ClientDbRecord ORDER BY ID DESC');
  expect(last).toEqual({ UserID: "7'7", Query: "DELETE FROM `ClientTest` WHERE ID='3';" });
});

it('never gives the number of a deleted general note again', async () => {
  const add = async () => (await db.executeSql("INSERT INTO GeneralNotes (Notes) VALUES ('')")).insertId!;
  const first = await add();
  await db.executeSql('DELETE FROM GeneralNotes');
  await records.resetClientDb(db);
  // Without the jump in the sequence the next number would be exactly `first + 1`, so merely being
  // greater than `first` would prove nothing.
  expect(await add()).toBeGreaterThan(first + 1);
});

/*
 * Runs the user's file through loss, damage, backup, migration and a change of user, with a real
 * test server and simulated devices. Each test starts with a fresh server, one signed-in user and
 * that user's phone. Marks made on the phone go into its file, `sync` exchanges them with the
 * server, and a second device shows what another one can get back. Damage is done to the bytes on
 * disk or by SQL on the attached `ClientDb` schema, behind the app's back. Results are read from
 * the marks, the `UserRecord` rows, the published topics, the alerts and the debug log.
 */
import { readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { FAST, SLOW, UserDevice } from '#app/providers/data/user-data/testing/user-device';
import { type LogonReply } from '#protocol/accounts';
import { USER_FILE } from '#protocol/schema/index';
import { type RunningServer } from '#server/start-server';
import { createAccount } from '#server/accounts/accounts';
import { signIn, startTestServer } from '#server/testing/test-client';
import { Archives } from '#app/platform/transfer/archives';
import { Constants } from '#app/util/constants';
import { setRaceNow } from '#app/util/helpers/clock';
import { ClientDbOperationProvider, HANDLING_USER_PROFILE_STATUS } from './preparation-steps';
import { DbConnection } from '#app/providers/data/connection/open-files';
import { getRows, getValue } from '#app/providers/data/connection/query';
import {
  ClientDbProvider,
  SEND_RECORDS_JOB_NON_RACE_TIME_INTERVAL,
  SEND_RECORDS_JOB_RACE_TIME_INTERVAL,
} from './user-file';
import { putUserFile } from './whose-file';

let running: RunningServer;
let user: LogonReply;
let phone: UserDevice;

beforeEach(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  running = await startTestServer();
  user = await signIn(running.url);
  phone = await UserDevice.open(running, user);
});
// The interval test sets a race time and others leave spies behind, so both are undone here. The
// phone is disposed of before the server that it talks to.
afterEach(async () => {
  setRaceNow();
  await phone.dispose();
  await running.close();
  vi.restoreAllMocks();
});

const clientDb = () => phone.app.get(ClientDbProvider);
const onServer = () => running.server.db.all('SELECT * FROM UserRecord');
const topics = () => phone.app.published.map(([topic]) => topic);

/** Writes over the bytes of the user's file on the disk, from a place on. */
function spoil(from: number): void {
  const { folder } = phone.app.bridge;
  // The pattern ends at the digits, so neighbours with a further suffix after the number are
  // passed over.
  const path = join(
    folder,
    readdirSync(folder).find((name) => /^ClientDb\.db\.\d+$/.test(name))!,
  );
  const bytes = readFileSync(path);
  writeFileSync(path, bytes.fill(0xa5, from));
}

// FAST reaches the server, while SLOW exists only in the user's file and in the copy that
// `syncLocalDb` makes. With all bytes overwritten no owner can be read, so `repair` returns false
// and an empty file takes over.
it('gives a user whose file is noise all back: what the server has, and what had not reached it', async () => {
  await phone.mark(FAST, 1);
  await phone.sync();
  await phone.mark(SLOW, 2);
  await phone.app.db.syncLocalDb();
  await phone.app.db.dispose();
  spoil(0);
  // The app is killed before the records are back.
  await phone.app.get(ClientDbProvider).placeFile();
  await phone.restart();
  // Exactly one alert: `tellOfLoss` adds `unsentRecordsLost` only when the local database is new
  // as well, and here it still holds the copy.
  expect(phone.alerts).toEqual(['clientDb404ErrorPrompt']);
  expect(await phone.marks()).toEqual({ [FAST]: 1, [SLOW]: 2 });
  expect(onServer()).toHaveLength(2);
  expect(phone.app.files.get(`damaged/${USER_FILE}`)!.size).toBeGreaterThan(0);
  expect(topics()).toEqual(
    expect.arrayContaining([
      'clientDbRepair:repairClientDb',
      'clientDbRepair:completed',
      'recoverFromLocalDb:completed',
    ]),
  );

  // The replaced file must go on recording: a change made after the recovery has to reach a device
  // that starts from nothing.
  await phone.mark(FAST, 4);
  await phone.sync();
  const tablet = await UserDevice.open(running, user);
  expect(await tablet.marks()).toEqual({ [FAST]: 4, [SLOW]: 2 });
  await tablet.dispose();
});

it('mends a file that goes bad while the app runs, from what can still be read in it', async () => {
  const preparation = phone.app.get(ClientDbOperationProvider);
  preparation.setHandlingUSerProfileStatus(HANDLING_USER_PROFILE_STATUS.COMPLETED, '');
  await phone.mark(FAST, 1);
  // With the server's rows gone, the mark found at the end can only come from what this device
  // kept.
  running.server.db.run('DELETE FROM UserRecord');
  const ofTable = "SELECT rootpage FROM ClientDb.sqlite_master WHERE name = 'NewUserNotes'";
  const page = await getValue<number>(phone.app.db.db!, 'rootpage', ofTable);
  const size = (await getValue<number>(phone.app.db.db!, 'page_size', 'PRAGMA ClientDb.page_size'))!;
  const { folder } = phone.app.bridge;
  const path = join(
    folder,
    readdirSync(folder).find((name) => /^ClientDb\.db\.\d+$/.test(name))!,
  );
  const bytes = readFileSync(path);
  // SQLite numbers pages from 1. Root page 5 with pages of 4096 bytes would start at (5 - 1) *
  // 4096 = 16384, and only the bytes up to 20480 are overwritten.
  const start = (page! - 1) * size;
  writeFileSync(path, bytes.fill(0xa5, start, start + size));
  // A statement that keeps off the spoiled page still succeeds; the damage shows only once the
  // table is read.
  await expect(phone.app.db.updateParam('x', 'y')).resolves.toBe(true);
  await expect(phone.app.db.executeSql('SELECT * FROM NewUserNotes')).rejects.toMatchObject({
    reason: 'corrupt',
  });
  // The test doesn't call `mend` itself. `replaceFile` publishes the data topics as its last step,
  // so seeing one means that the new file is in use.
  await vi.waitFor(() => expect(topics()).toContain('dataChanged:horse'), { timeout: 15_000 });
  expect(phone.alerts).toEqual([]);
  expect(await phone.marks()).toEqual({ [FAST]: 1 });
  // `copyTable` swallows the read error of this one table, which therefore stays as the new file
  // has it, while the other tables are copied.
  expect(await getRows(phone.app.db.db!, 'SELECT * FROM NewUserNotes')).toEqual([]);
  expect(preparation.handlingUerProfileProcessDisplay).toBe('');
});

it('uploads the whole file once a day, from which a new device starts and goes on', async () => {
  // Without a record there is no last id, and `upload` returns early.
  await clientDb().clientDbUpload();
  await phone.mark(FAST, 1);
  await phone.sync();
  const zip = vi.spyOn(Archives.prototype, 'zip').mockRejectedValueOnce(new Error('full'));
  // The first round fails in `zip` and stores neither time nor id, so the second tries again and
  // succeeds. The third finds an upload less than 24 hours old and stops: two calls.
  for (let i = 0; i < 3; i++) await clientDb().clientDbUpload();
  expect(zip).toHaveBeenCalledTimes(2);
  // Another device may have a clock that is a year ahead.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() - 365 * 24 * 3_600_000 });
  // The stored time now lies 365 days ahead, and its absolute distance makes an upload due. That
  // alone isn't enough: the new mark is needed for a last id that differs from the uploaded one.
  await phone.mark(FAST, 1);
  await clientDb().clientDbUpload();
  vi.useRealTimers();
  expect(zip).toHaveBeenCalledTimes(3);
  await phone.sync();

  // Records without usable statements can't rebuild anything, so the tablet's mark must come from
  // the uploaded file.
  running.server.db.run("UPDATE UserRecord SET Query = 'not needed'");
  const tablet = await UserDevice.open(running, user);
  expect(await tablet.marks()).toEqual({ [FAST]: 1 });
  // Both count on from the same record.
  await phone.mark(SLOW, 5);
  await phone.sync();
  await tablet.mark(SLOW, 2);
  await tablet.sync();
  await phone.sync();
  // The tablet's 2 was synced after the phone's 5, so it wins on both; the phone needs its second
  // sync to learn of it.
  expect([await phone.marks(), await tablet.marks()]).toEqual(Array(2).fill({ [FAST]: 1, [SLOW]: 2 }));
  await tablet.dispose();
});

// The first backup lacks a table, a column and its owner's row. The second carries a trigger that
// would change the owner as soon as `Incomplete` is updated; it must not come along with the rows.
it.each([
  [
    'of an earlier version',
    [
      'DROP TABLE ClientDb.FinesseReaction',
      'ALTER TABLE ClientDb.UserNotes DROP COLUMN ColorType',
      "DELETE FROM ClientDb.Param WHERE Name = 'UserID'",
    ],
  ],
  [
    'that would hand the file over to the next member',
    [
      `CREATE TRIGGER ClientDb.HandOver AFTER UPDATE ON Param WHEN NEW.Name = 'Incomplete'
        BEGIN UPDATE Param SET Value = '2' WHERE Name = 'UserID'; END`,
    ],
  ],
])('takes over all rows of a backup %s, and nothing else', async (_, changes) => {
  await createAccount(running.server.db, '85255500002', 'secret_2');
  const other = await signIn(running.url, '85255500002', 'secret_2');
  // The trigger writes '2' as a fixed value, so the second case proves something only if this
  // account has that id.
  expect(other.id).toBe('2');
  await phone.mark(FAST, 1);
  await phone.sync();
  for (const change of changes) await phone.app.db.executeSql(change);
  await clientDb().clientDbUpload();
  running.server.db.run("UPDATE UserRecord SET Query = 'not needed'");

  const tablet = await UserDevice.open(running, user);
  await tablet.changeTo(other);
  expect(await tablet.marks()).toEqual({});
  await tablet.changeTo(user);
  expect(await tablet.marks()).toEqual({ [FAST]: 1 });
  await tablet.dispose();
});

it("leaves all as it is when a backup is damaged or somebody else's", async () => {
  await phone.mark(FAST, 1);
  const { bridge } = phone.app;
  const own = await bridge.export(USER_FILE);
  // `slice` makes a copy, which leaves `own` intact for the next call. The first 5000 bytes stay,
  // SQLite's header among them, so the damage lies further in.
  await expect(putUserFile(bridge, own.slice().fill(0xa5, 5000), user.id)).rejects.toThrow('damaged');
  await expect(putUserFile(bridge, own, '2')).rejects.toThrow("somebody else's");
  expect(await phone.marks()).toEqual({ [FAST]: 1 });
  // Both refusals must also clear away the file they were working on.
  expect((await bridge.list()).filter((name) => name.startsWith('incoming'))).toEqual([]);
});

it('takes over what an earlier version kept of the user, and drops it only then', async () => {
  const { db } = phone.app;
  await db.executeSql(
    'CREATE TABLE main.FinesseSetting (AlertID INTEGER UNIQUE, Weight INTEGER, Old INTEGER)',
  );
  await db.executeSql('INSERT INTO main.FinesseSetting VALUES (3, 2, 0), (4, 0, 0)');
  await db.executeSql('INSERT INTO ClientDb.FinesseSetting (AlertID, Weight) VALUES (3, 1)');
  // Without its target table the move throws, and `dropDuplicateTables` is not reached: both old
  // rows stay in `main`.
  await db.executeSql('ALTER TABLE ClientDb.FinesseSetting RENAME TO Away');
  await clientDb().migrateTable();
  expect(await getRows(db.db!, 'SELECT * FROM main.FinesseSetting')).toHaveLength(2);
  await db.executeSql('ALTER TABLE ClientDb.Away RENAME TO FinesseSetting');
  await clientDb().migrateTable();
  // For a name without a schema SQLite looks in `main` before attached files. Weight 1 for alert 3
  // thus shows that the old table, which had 2, is gone, and that the user's file wins where both
  // have a row.
  const settings = await getRows(db.db!, 'SELECT AlertID, Weight FROM FinesseSetting ORDER BY AlertID');
  expect(settings).toEqual([
    { AlertID: 3, Weight: 1 },
    { AlertID: 4, Weight: 0 },
  ]);
  await phone.sync();
  expect(onServer()).toHaveLength(2);
});

it('completes a file of an earlier version, and gives up on one that stays short', async () => {
  const { db } = phone.app;
  // SQLite refuses to drop a column that a trigger still uses, so the recording triggers go first.
  for (const event of ['Former', 'Insert', 'Update', 'Delete']) {
    await db.executeSql(`DROP TRIGGER ClientDb.RecordOddSettings${event}`);
  }
  await db.executeSql('ALTER TABLE ClientDb.OddSettings DROP COLUMN AllUpAlertFinal');
  await db.executeSql('DROP TABLE ClientDb.FinesseReaction');
  // As a new version of the app finds it.
  phone.app.stored.delete(Constants.STORAGE_KEY_USER_DATA_READY);
  await phone.restart();
  await phone.app.db.updateOddSettings({ AllUpAlertFinal: 1 }, 0);
  // One record that names the column shows that both the column and the recording are back after
  // the restart.
  expect((await phone.records()).map(({ Query }) => Query)).toEqual([
    expect.stringContaining('AllUpAlertFinal'),
  ]);

  await phone.app.db.executeSql('DROP TABLE ClientDb.FinesseReaction');
  await clientDb().addMissingTable(0);
  // A whole file has 17 tables, so one dropped leaves 16. `isShortFileReported` lets this text
  // through once; later short counts are silent until retry 30.
  const short = '[AddMissingTable] Total number of tables in clientDb.db: 16';
  expect(phone.app.logged).toEqual([short]);

  await phone.app.db.executeSql('DROP TABLE ClientDb.FinesseReaction');
  // As nothing can be added now, the loop runs from retry 0 to 100 and reports at 30 and 100 only.
  // The pause of 0 keeps that quick.
  vi.spyOn(phone.app.get(DbConnection), 'batch').mockRejectedValue(new Error('The disk is full'));
  await clientDb().addMissingTable(0);
  const retries = [30, 100].map((retry) => `${short}, number of retry is ${retry}`);
  expect(phone.app.logged.slice(1)).toEqual(retries);
});

// Both ends of the race period belong to it: 12:00:00 and 18:00:00 give the race interval, one
// second outside gives the other.
it.each([
  ['2026-12-23 11:59:59', SEND_RECORDS_JOB_NON_RACE_TIME_INTERVAL],
  ['2026-12-23 12:00:00', SEND_RECORDS_JOB_RACE_TIME_INTERVAL],
  ['2026-12-23 18:00:00', SEND_RECORDS_JOB_RACE_TIME_INTERVAL],
  ['2026-12-23 18:00:01', SEND_RECORDS_JOB_NON_RACE_TIME_INTERVAL],
])('sends at %s every %i ms', (now, period) => {
  setRaceNow(now);
  const job = clientDb();
  job.updateIntervalIfRequired(new Date(2026, 11, 23, 12), new Date(2026, 11, 23, 18));
  expect(job.sendClientRecordIntervalTime).toBe(period);
  job.stopSendRecordsJob();
});

it('has the files of both users whole wherever the app is killed while one follows the other', async () => {
  await createAccount(running.server.db, '85255500002', 'secret_2');
  const other = await signIn(running.url, '85255500002', 'secret_2');
  await phone.mark(FAST, 1);
  const { bridge } = phone.app;
  // Each round lets one more call through, until the change of user succeeds without being cut
  // off.
  for (let step = 1, isKilled = true; isKilled; step++) {
    let calls = 0;
    const steps = (['open', 'copy', 'delete'] as const).map((name) => {
      // The real method is bound before the spy replaces it; otherwise the mock would call itself.
      const work = bridge[name].bind(bridge) as (...args: unknown[]) => Promise<never>;
      return vi.spyOn(bridge, name).mockImplementation(async (...args: unknown[]) => {
        // The three spies share one counter. At step 3 two calls work, and the third and later
        // ones fail, as nothing runs on after a kill.
        if (++calls >= step) throw new Error('killed');
        return work(...args);
      });
    });
    const placing = phone.changeTo(other);
    isKilled = await placing.then(
      () => false,
      () => true,
    );
    steps.forEach((spy) => spy.mockRestore());
    await phone.changeTo(user);
    // The step stands on both sides so that a failure shows at which call the app was killed.
    expect([step, await phone.marks()]).toEqual([step, { [FAST]: 1 }]);
    await phone.changeTo(other);
    expect([step, await phone.marks()]).toEqual([step, {}]);
    await phone.changeTo(user);
  }
  await phone.sync();
  // One mark was made, so the repeated changes must neither lose its record nor send it twice.
  expect(onServer()).toHaveLength(1);
});

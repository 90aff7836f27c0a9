/*
 * Runs the sync of a user's changes between two devices of one account, against a server that is
 * started anew for each test. A test marks horses or writes notes on a device, syncs, and compares
 * what the devices show, their own `ClientDbRecord` rows and the server's `UserRecord` rows.
 * Faults are made in two ways: by replacing `link.ask` of one device, or by changing the server's
 * rows with SQL. A change travels in two steps, so the device that made it has to sync before the
 * other one does.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { openTestDevice, type TestApp } from '../testing/test-app';
import { type LogonReply } from '#protocol/accounts';
import { createAccount } from '../../../../../server/accounts/accounts';
import { type RunningServer } from '../../../../../server/start-server';
import { signIn, startTestServer } from '../../../../../server/testing/test-client';
import { Constants } from '../../../util/constants';
import { HORSE_FAV_TYPE } from '../../../util/enums';
import { ClientDbProvider } from '../../client-db/client-db';
import { getRows } from '../rows';

let running: RunningServer;
let user: LogonReply;
let phone: TestApp;
let tablet: TestApp;

// The server and the sign-in come first, because both devices are opened with them.
beforeEach(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  running = await startTestServer();
  user = await signIn(running.url);
  [phone, tablet] = await Promise.all([openDevice(), openDevice()]);
});
// The devices go before the server, so that none is left talking to a closed one.
afterEach(async () => {
  await Promise.all([phone.dispose(), tablet.dispose()]);
  await running.close();
  vi.restoreAllMocks();
});

async function openDevice(): Promise<TestApp> {
  const device = openTestDevice(running, user, ClientDbProvider);
  await device.get(ClientDbProvider).placeFile();
  await device.db.download();
  return device;
}

const RACE = 71;
const [FAST, SLOW] = [5, 6];
const mark = (device: TestApp, horse: number, color: number) =>
  device.db.storeHorsePreferences([{ RaceID: RACE, HorseID: horse }], HORSE_FAV_TYPE.FAV, color);
/**
 * Colours by horse, such as `{ 5: 1, 6: 2 }`, read with the query for the race's entries and not
 * from the records, so it shows what the changes led to.
 */
const marks = async (device: TestApp) =>
  Object.fromEntries(
    (await device.db.getEntryHorsePreferences(RACE)).map((row) => [row['HorseID'], row['Color']]),
  );
const sync = (device: TestApp) => device.db.updateClientDb2Server('test');
const records = (device: TestApp) => getRows(device.db.db!, 'SELECT * FROM ClientDbRecord ORDER BY ID');
const onServer = () => running.server.db.all<{ UserID: number; Query: string }>('SELECT * FROM UserRecord');

/** Lets the request through and loses the answer. */
function loseReplies(device: TestApp, name: string): () => void {
  // The real `ask` is awaited before the throw, so the server has already done its work when the
  // device sees a failure. The function that comes back restores the link.
  const { ask } = device.link;
  device.link.ask = async (asked, payload) => {
    const reply = await ask(asked, payload);
    if (asked === name) throw 'response is null';
    return reply;
  };
  return () => void (device.link.ask = ask);
}
const UPLOAD = 'WS_CODE_UPDATE_CLIENT_DB_TRANSACTION_LOGS_REQUEST';
const PAGE = 'WS_CODE_GET_CLIENT_DB_TRANSACTION_LOGS_REQUEST';

it('brings a change to the other device once, also when the reply to its upload was lost', async () => {
  await mark(phone, FAST, 1);
  const answerAgain = loseReplies(phone, UPLOAD);
  await sync(phone);
  expect(phone.db.isSyncClientDb).toBe(false);
  answerAgain();
  await mark(phone, SLOW, 2);
  // The first mark goes up a second time here, and two syncs run at once. The server must still
  // end with two rows, one for each mark.
  await Promise.all([sync(phone), sync(phone)]);
  expect(phone.db.isSyncClientDb).toBe(true);
  expect(onServer()).toHaveLength(2);

  await sync(tablet);
  expect(await marks(tablet)).toEqual({ [FAST]: 1, [SLOW]: 2 });
  // What the tablet received must not go back up as a change of its own.
  await sync(tablet);
  expect(onServer()).toHaveLength(2);
});

it('sends an edit that is made during the upload of an earlier one', async () => {
  await mark(phone, FAST, 1);
  const { ask } = phone.link;
  phone.link.ask = async (name, payload) => {
    if (name === UPLOAD) {
      // The link is restored before the new mark, so the hook fires once. The payload in hand
      // still carries colour 1; colour 4 has to follow within the same `sync`, since the phone
      // gets no second one.
      phone.link.ask = ask;
      await mark(phone, FAST, 4);
    }
    return ask(name, payload);
  };
  await sync(phone);
  await sync(tablet);
  expect([await marks(phone), await marks(tablet)]).toEqual([{ [FAST]: 4 }, { [FAST]: 4 }]);
});

it('brings two devices that changed one row offline to the same row, and keeps both texts', async () => {
  const note = (device: TestApp, text: string) =>
    device.db.executeSql('INSERT OR REPLACE INTO GeneralNotes (ID, Notes) VALUES (9, ?)', [text]);
  await note(phone, '慢步出閘');
  await note(tablet, '快步出閘');
  // The tablet uploads first, so the phone's older note reaches the server after it. The phone's
  // last note then has to win on both.
  await sync(tablet);
  await sync(phone);
  await note(phone, '留後');
  await sync(phone);
  await sync(tablet);
  for (const device of [phone, tablet]) {
    expect(await getRows(device.db.db!, 'SELECT Notes FROM GeneralNotes')).toEqual([{ Notes: '留後' }]);
    // Takes the first quoted text of each statement. Both sides are sorted, as the devices may
    // hold the records in different orders.
    const texts = (await records(device)).map(({ Query }) => /'(.*?)'/.exec(Query)![1]);
    expect(texts.sort()).toEqual(['快步出閘', '慢步出閘', '留後'].sort());
  }
});

it('keeps what the user is doing above what arrives from elsewhere', async () => {
  await mark(tablet, FAST, 1);
  await sync(tablet);
  const { ask } = phone.link;
  phone.link.ask = async (name, payload) => {
    const reply = await ask(name, payload);
    // The mark falls between the arrival of the page and its use: the tablet's colour 1 is already
    // in `reply`, and the phone's 4 must survive it.
    if (name === PAGE) await mark(phone, FAST, 4);
    return reply;
  };
  await sync(phone);
  expect(await marks(phone)).toEqual({ [FAST]: 4 });
});

it('sends the good records of an upload, keeps the refused one and says so', async () => {
  await mark(phone, FAST, 1);
  await mark(phone, SLOW, 2);
  await mark(phone, FAST, 4);
  const { ask } = phone.link;
  phone.link.ask = (name, payload) => {
    const log = (payload as { DbLog?: { id: number; date: unknown }[] }).DbLog;
    // Spoils the second of the three marks on its way out. Requests without a `DbLog` pass
    // unchanged.
    log?.filter(({ id }) => id === 2).forEach((record) => (record.date = null));
    return ask(name, payload);
  };
  await phone.db.updateClientDb2Server('menu', null, null, true, true);
  expect(onServer()).toHaveLength(2);
  expect(phone.published.at(-1)).toEqual([
    'db:isSyncClientDb',
    { status: false, errorMsg: 'recordsRefused' },
  ]);
  // The hook is still in place, so the record is refused again. Its colour 2 must stay on the
  // phone all the same.
  await sync(phone);
  expect(await marks(phone)).toEqual({ [FAST]: 4, [SLOW]: 2 });

  phone.link.ask = ask;
  await phone.db.updateClientDb2Server('menu', null, null, true, true);
  expect(phone.published.at(-1)).toEqual(['db:isSyncClientDb', { status: true, errorMsg: '' }]);
  expect(onServer()).toHaveLength(3);
});

it('gives a server that has lost everything the changes again, oldest first, and loses none itself', async () => {
  for (const color of [1, 2, 4]) await mark(phone, FAST, color);
  await sync(phone);
  await sync(tablet);
  running.server.db.run('DELETE FROM UserRecord');
  await mark(tablet, SLOW, 5);
  await sync(tablet);
  await sync(phone);
  // Three marks of one horse and one of the other. The tablet holds all four after its earlier
  // sync, so the phone's upload must add no copies. The order counts too: with 1, 2, 4 replayed
  // otherwise, the first horse would not end at 4.
  expect(onServer()).toHaveLength(4);
  expect([await marks(phone), await marks(tablet)]).toEqual(Array(2).fill({ [FAST]: 4, [SLOW]: 5 }));
});

it('takes every record once when the download fails in between, and stores no half page', async () => {
  for (const color of [1, 2, 4]) await mark(phone, FAST, color);
  await mark(phone, SLOW, 1);
  await sync(phone);
  // Breaks the third of four statements, so two good ones come before the failure. Neither may
  // leave a mark or a record on the tablet.
  running.server.db.run("UPDATE UserRecord SET Query = Query || ' broken' WHERE ID = 3");
  const answerAgain = loseReplies(tablet, PAGE);
  await sync(tablet);
  answerAgain();
  expect(await tablet.db.getClientDbFromServer()).toBe('[getClientDbFromServer] Error');
  expect([await marks(tablet), await records(tablet)]).toEqual([{}, []]);

  running.server.db.run("UPDATE UserRecord SET Query = replace(Query, ' broken', '')");
  expect(await tablet.db.getClientDbFromServer()).toBeUndefined();
  expect(await marks(tablet)).toEqual(await marks(phone));
  expect(await records(tablet)).toHaveLength(4);
  // A record of the tablet's own must be added to the four received ones and replace none of them.
  await mark(tablet, SLOW, 2);
  expect(await records(tablet)).toHaveLength(5);
});

it("keeps one account's changes from the next user of the device, and sends them when the first is back", async () => {
  await mark(phone, FAST, 1);
  // The files are closed before the stored account changes, and the new user's file is placed
  // before `fixNullDb` opens the files again.
  const signInAs = async ({ id, webSecret }: LogonReply) => {
    await phone.db.dispose();
    phone.stored.set(Constants.STORAGE_KEY_USER_ID, id);
    phone.stored.set(Constants.STORAGE_KEY_WEB_SECRET, webSecret);
    await phone.get(ClientDbProvider).placeFile();
    await phone.db.fixNullDb('test');
  };
  await createAccount(running.server.db, '85255500002', 'secret_2');
  const other = await signIn(running.url, '85255500002', 'secret_2');
  await signInAs(other);
  expect(await marks(phone)).toEqual({});
  await mark(phone, SLOW, 5);
  await sync(phone);
  // The first user's mark has not been uploaded yet. It must not go up now under the second
  // account.
  expect(onServer().map(({ UserID }) => String(UserID))).toEqual([other.id]);

  await signInAs(user);
  await sync(phone);
  await sync(tablet);
  expect([await marks(phone), await marks(tablet)]).toEqual([{ [FAST]: 1 }, { [FAST]: 1 }]);
});

/*
 * Runs the exchange of a member's changes between two devices, a phone and a tablet, and a running
 * server. The tests share four variables that withTwoDevices fills. A typical one makes edits,
 * calls sync() on the devices in a chosen order and then compares the server's rows with the
 * marks, notes and records on each device. Failures are staged by replacing link.ask, the function
 * that carries the requests, with a wrapper that throws, alters the payload or slips in an edit,
 * and that calls the original to get through.
 */
import { withTwoDevices } from '#app/providers/data/user-data/testing/two-devices';
import { expect, it, vi } from 'vitest';
import { FAST, RACE, SLOW, UserDevice } from '#app/providers/data/user-data/testing/user-device';
import { type LogonReply } from '#protocol/accounts';
import { switchRecording, USER_SCHEMA } from '#protocol/schema/index';
import { type RunningServer } from '#server/start-server';
import { getRows } from '#app/providers/data/connection/query';
import { POSITION_PARAM } from './change-records';
import { HORSE_FAV_TYPE } from '#app/util/enums/index';

let running: RunningServer;
let user: LogonReply;
let phone: UserDevice;
let tablet: UserDevice;
withTwoDevices((devices) => ({ running, user, phone, tablet } = devices));

/**
 * Reads the server's table directly, so a test sees what was stored and not what a device believes
 * to have been stored.
 */
const onServer = () => running.server.db.all<{ UserID: number; Query: string }>('SELECT * FROM UserRecord');

/** Lets the request through and loses the answer. */
function loseReplies(device: UserDevice, name: string): () => void {
  const { ask } = device.app.link;
  device.app.link.ask = async (asked, payload) => {
    const reply = await ask(asked, payload);
    // Thrown after the await, so the server has already stored the records. The text is one of
    // LINK_FAILURES, which makes run() plan another try.
    if (asked === name) throw 'response is null';
    return reply;
  };
  return () => void (device.app.link.ask = ask);
}
const UPLOAD = 'WS_CODE_UPDATE_CLIENT_DB_TRANSACTION_LOGS_REQUEST';
const PAGE = 'WS_CODE_GET_CLIENT_DB_TRANSACTION_LOGS_REQUEST';

it('brings a change to the other device once, also when the reply to its upload was lost', async () => {
  await phone.mark(FAST, 1);
  const answerAgain = loseReplies(phone, UPLOAD);
  // sync() does not reject when the upload fails, so the failure shows only in the flag that is
  // checked next.
  await phone.sync();
  expect(phone.app.db.isSyncClientDb).toBe(false);
  answerAgain();
  await phone.mark(SLOW, 2);
  // The second call comes during the run of the first and gets a run of its own. It must find
  // nothing left to send, or the server would hold more than the two rows.
  await Promise.all([phone.sync(), phone.sync()]);
  expect(phone.app.db.isSyncClientDb).toBe(true);
  expect(onServer()).toHaveLength(2);

  await tablet.sync();
  expect(await tablet.marks()).toEqual({ [FAST]: 1, [SLOW]: 2 });
  // Had the tablet recorded the changes it took over as its own, this second exchange would upload
  // them and the count would rise above 2.
  await tablet.sync();
  expect(onServer()).toHaveLength(2);
});

it('sends a change by itself within seconds, whoever made it', async () => {
  await phone.mark(FAST, 1);
  // There is no sync() here: the write itself starts the timer in sendSoon().
  await vi.waitFor(() => expect(onServer()).toHaveLength(1));
  // The server has the row before the phone has dealt with the reply, so the flag needs a wait of
  // its own.
  await vi.waitFor(() => expect(phone.app.db.isSyncClientDb).toBe(true));
});

it('does not take an old change that is sent again for a new one', async () => {
  await phone.mark(FAST, 1);
  const answerAgain = loseReplies(phone, UPLOAD);
  await phone.sync();
  answerAgain();
  await tablet.sync();
  await tablet.mark(FAST, 4);
  await tablet.sync();
  // The phone does not know yet that its mark 1 has arrived. If that mark counted as a new change
  // now, it would become a third row after the tablet's 4, and both devices would end at 1.
  await phone.sync();
  await tablet.sync();
  expect([await phone.marks(), await tablet.marks()]).toEqual(Array(2).fill({ [FAST]: 4 }));
  expect(onServer()).toHaveLength(2);
});

it('sends an edit that is made during the upload of an earlier one', async () => {
  await phone.mark(FAST, 1);
  const { ask } = phone.app.link;
  phone.app.link.ask = async (name, payload) => {
    if (name === UPLOAD) {
      // Put back first, so that the edit is slipped in just once. The payload is already built and
      // holds only mark 1; push() looks for waiting records again after each batch, so mark 4
      // follows within the same run.
      phone.app.link.ask = ask;
      await phone.mark(FAST, 4);
    }
    return ask(name, payload);
  };
  await phone.sync();
  await tablet.sync();
  expect([await phone.marks(), await tablet.marks()]).toEqual([{ [FAST]: 4 }, { [FAST]: 4 }]);
});

it('brings two devices that changed one row offline to the same row, and keeps both texts', async () => {
  // The fixed ID makes both devices write the same row.
  const note = (device: UserDevice, text: string) =>
    device.app.db.executeSql('INSERT OR REPLACE INTO GeneralNotes (ID, Notes) VALUES (9, ?)', [text]);
  const exchange = async (expected: string) => {
    // The tablet goes first and again last, because what the phone sends in between, such as the
    // joined text, reaches it only then.
    for (const device of [tablet, phone, tablet]) await device.sync();
    for (const { app } of [phone, tablet])
      expect(await getRows(app.db.db!, 'SELECT Notes FROM GeneralNotes')).toEqual([{ Notes: expected }]);
  };
  await note(phone, '慢步出閘');
  await note(tablet, '快步出閘');
  // The answer is lost: what the server has by then is no news from elsewhere.
  const answerAgain = loseReplies(phone, UPLOAD);
  await phone.sync();
  answerAgain();
  // The apostrophe checks the quoting as well, since changes travel as SQL text.
  await note(phone, "慢步出閘, it's slow");
  await exchange("快步出閘\n慢步出閘, it's slow");
  // This edit is made with the joined text already known, so it replaces that text instead of
  // being joined to it.
  await note(phone, '留後');
  await exchange('留後');
  for (const device of [phone, tablet]) {
    // Takes the first quoted value out of the SQL. A doubled quote counts as part of the value, so
    // 'it''s slow' is read to its end and not cut off after "it".
    const texts = (await device.records()).map(({ Query }) => /'((?:[^']|'')*)'/.exec(Query)![1]);
    // Further records, such as those with the joined text, are allowed; what matters is that
    // neither device has lost one of the three.
    expect(texts).toEqual(expect.arrayContaining(['快步出閘', '慢步出閘', '留後']));
  }
});

it('says that all is synced only once the sign-in has brought what other devices did', async () => {
  const isSynced = () => phone.app.db.isSyncClientDb;
  await phone.sync();
  expect(isSynced()).toBe(true);
  await tablet.mark(FAST, 4);
  await tablet.sync();

  await phone.changeTo(user);
  // Nothing waits to be sent, yet the earlier success belongs to the earlier sign-in, whose signal
  // no longer counts.
  expect(isSynced()).toBe(false);
  const connect = phone.cutOff();
  await phone.sync();
  expect(isSynced()).toBe(false);
  connect();
  // Stands for the link's own news that the server is back. The constructor of UserRecords listens
  // to it and starts the exchange, so no sync() is needed.
  phone.app.link.reachable$.next();
  await vi.waitFor(() => expect(isSynced()).toBe(true));
  expect(await phone.marks()).toEqual({ [FAST]: 4 });
});

it('goes once when a lost link is back, and not on and on while an upload fails', async () => {
  await phone.mark(FAST, 1);
  const { link, db } = phone.app;
  const { ask } = link;
  const asked: string[] = [];
  // As over REST: each answer says that the server can be reached again after the last failure.
  link.ask = async (name, payload) => {
    asked.push(name);
    if (name === UPLOAD) throw 'response is null';
    // This comes in the middle of an exchange and has to be passed over, which isExchanging sees
    // to. Otherwise the first answer of each exchange would order the next one, without end while
    // the upload fails.
    link.reachable$.next();
    return ask(name, payload);
  };
  link.reachable$.next();
  await vi.waitFor(() => expect(asked).toContain(UPLOAD));
  // Whoever asks meanwhile gets one more; nothing else does.
  await db.updateClientDb2Server('test');
  await db.updateClientDb2Server('test');
  // One upload from the returning link and one for each of the two calls make 3.
  expect(asked.filter((name) => name === UPLOAD)).toHaveLength(3);
});

it('exchanges changes soon after all when the link was back before the exchange that it broke had given up', async () => {
  const { link } = phone.app;
  const { ask } = link;
  const breakAt = (broken: string) => {
    link.ask = async (name, payload) => {
      if (name !== broken) return ask(name, payload);
      link.ask = ask;
      // The order is the point: the news comes while the exchange still runs and is ignored, and
      // only then does the request fail. What remains is the timed retry of sendAgain().
      link.reachable$.next();
      throw 'response is null';
    };
  };
  breakAt(UPLOAD);
  await phone.mark(FAST, 1);
  await vi.waitFor(() => expect(onServer()).toHaveLength(1));

  await tablet.mark(SLOW, 2);
  await tablet.sync();
  // This time the phone has nothing of its own to send. A retry that looked only for waiting
  // changes would stop there and never fetch the tablet's mark.
  breakAt(PAGE);
  await phone.sync();
  await vi.waitFor(async () => expect(await phone.marks()).toEqual({ [FAST]: 1, [SLOW]: 2 }));
});

it('keeps what the user is doing above what arrives from elsewhere', async () => {
  await tablet.mark(FAST, 1);
  await tablet.sync();
  const { ask } = phone.app.link;
  phone.app.link.ask = async (name, payload) => {
    const reply = await ask(name, payload);
    // The page with mark 1 has been fetched but not yet applied, so the user's 4 is the older
    // write on this device when the page is taken in. It must still win.
    if (name === PAGE) await phone.mark(FAST, 4);
    return reply;
  };
  await phone.sync();
  expect(await phone.marks()).toEqual({ [FAST]: 4 });
});

it('sends the good records of an upload, keeps the refused one and says so', async () => {
  await phone.mark(FAST, 1);
  await phone.mark(SLOW, 2);
  await phone.mark(FAST, 4);
  const { ask } = phone.app.link;
  phone.app.link.ask = (name, payload) => {
    // Requests other than an upload carry no DbLog, hence the optional access below.
    const log = (payload as { DbLog?: { id: number; date: unknown }[] }).DbLog;
    // A record without a date is refused by the server. Number 2 is the mark on SLOW, so of three
    // records two are stored.
    log?.filter(({ id }) => id === 2).forEach((record) => (record.date = null));
    return ask(name, payload);
  };
  await phone.app.db.updateClientDb2Server('menu', null, null, true, true);
  expect(onServer()).toHaveLength(2);
  expect(phone.app.published.at(-1)).toEqual([
    'db:isSyncClientDb',
    { status: false, errorMsg: 'recordsRefused' },
  ]);
  // An ordinary exchange leaves the refused record alone, and the mark it stands for must stay on
  // the phone.
  await phone.sync();
  expect(await phone.marks()).toEqual({ [FAST]: 4, [SLOW]: 2 });

  phone.app.link.ask = ask;
  // An upload that the user asks for takes refused records along again; with the original ask
  // back, the third one is stored.
  await phone.app.db.updateClientDb2Server('menu', null, null, true, true);
  expect(phone.app.published.at(-1)).toEqual(['db:isSyncClientDb', { status: true, errorMsg: '' }]);
  expect(onServer()).toHaveLength(3);
});

// In the first case the refused mark 1 has gone out alone before mark 4 is made. In the second,
// both are in one upload.
it.each([
  ['the next one, sent later', async () => phone.sync()],
  ['the next one, sent along', async () => {}],
])('lets a refused change undo no later one: %s', async (_, send) => {
  const { ask } = phone.app.link;
  phone.app.link.ask = (name, payload) => {
    const log = (payload as { DbLog?: { id: number; date: unknown }[] }).DbLog;
    log?.filter(({ id }) => id === 1).forEach((record) => (record.date = null));
    return ask(name, payload);
  };
  await phone.mark(FAST, 1);
  await send();
  await phone.mark(FAST, 4);
  await phone.sync();
  // Gives the phone something to download while its refused change is still open, since taking in
  // a page could bring the old mark back.
  await tablet.mark(SLOW, 2);
  await tablet.sync();
  await phone.sync();
  expect(await phone.marks()).toEqual({ [FAST]: 4, [SLOW]: 2 });

  phone.app.link.ask = ask;
  // The refused mark 1 reaches the server only now, behind mark 4. Neither device may take it for
  // the newer of the two.
  await phone.app.db.updateClientDb2Server('menu', null, null, true, true);
  await tablet.sync();
  expect([await phone.marks(), await tablet.marks()]).toEqual(Array(2).fill({ [FAST]: 4, [SLOW]: 2 }));
});

it('gives a server that has lost everything the changes again, oldest first, and loses none itself', async () => {
  for (const color of [1, 2, 4]) await phone.mark(FAST, color);
  await phone.sync();
  await tablet.sync();
  running.server.db.run('DELETE FROM UserRecord');
  await tablet.mark(SLOW, 5);
  // The server's last number is now below what the tablet knows. So resend() returns the three old
  // records first, and push() adds the new mark after them: 3 + 1 = 4 rows, to which the phone
  // adds none.
  await tablet.sync();
  await phone.sync();
  expect(onServer()).toHaveLength(4);
  expect([await phone.marks(), await tablet.marks()]).toEqual(Array(2).fill({ [FAST]: 4, [SLOW]: 5 }));
});

it('gives it both of two equal changes, also in two uploads while another device takes their numbers', async () => {
  const { db, link } = phone.app;
  const note = (id: number, text: string) =>
    db.executeSql('INSERT OR REPLACE INTO GeneralNotes (ID, Notes) VALUES (?, ?)', [id, text]);
  for (const text of ['on', 'off']) await note(9, text);
  // One upload has no room for all of them.
  for (const id of [1, 2, 3, 4]) await note(id, 'x'.repeat(900_000));
  for (const text of ['on', 'off']) await note(9, text);
  // With one date for all, the two 'on' records are alike except for their numbers, and so are the
  // two 'off' records.
  await db.executeSql("UPDATE ClientDbRecord SET Date = '2026-12-23 12:00:00'");
  await phone.sync();

  running.server.db.run('DELETE FROM UserRecord');
  // The phone's records were 'on', 'off', four long notes, 'on', 'off', thus 1 to 8. If the
  // tablet's six marks take 1 to 6 anew, the phone's first 'on' is given 7, the number its second
  // 'on' had. resend() therefore remembers the numbers given and sends such a record as one
  // without a server number.
  for (let color = 1; color <= 6; color++) await tablet.mark(SLOW, color);
  const { ask } = link;
  link.ask = async (name, payload) => {
    if (name === UPLOAD) {
      link.ask = ask;
      await tablet.sync();
    }
    return ask(name, payload);
  };
  await phone.sync();
  await tablet.sync();
  for (const { app } of [phone, tablet])
    expect(await getRows(app.db.db!, 'SELECT Notes FROM GeneralNotes WHERE ID = 9')).toEqual([
      { Notes: 'off' },
    ]);
  // Eight records from the phone and six from the tablet; fewer would mean that one of an equal
  // pair was taken for the other.
  expect(onServer()).toHaveLength(14);
});

it('takes every record once when the download fails in between, and stores no half page', async () => {
  for (const color of [1, 2, 4]) await phone.mark(FAST, color);
  await phone.mark(SLOW, 1);
  await phone.sync();
  // Such a number is none for a row.
  running.server.db.run(
    "UPDATE UserRecord SET Query = replace(Query, 'VALUES (', 'VALUES (0.5') WHERE ID = 3",
  );
  const answerAgain = loseReplies(tablet, PAGE);
  await tablet.sync();
  answerAgain();
  // The answer arrives this time, but record 3 cannot be applied.
  expect(await tablet.app.db.getClientDbFromServer()).toBe('[getClientDbFromServer] Error');
  // Records 1, 2 and 4 of the page were good, yet nothing of it may remain, neither marks nor
  // records.
  expect([await tablet.marks(), await tablet.records()]).toEqual([{}, []]);

  running.server.db.run("UPDATE UserRecord SET Query = replace(Query, 'VALUES (0.5', 'VALUES (')");
  expect(await tablet.app.db.getClientDbFromServer()).toBeUndefined();
  expect(await tablet.marks()).toEqual(await phone.marks());
  // The page was downloaded three times, and each of its four records is here once.
  expect(await tablet.records()).toHaveLength(4);
  // Taking in pages, failed ones included, must leave the recording of the tablet's own edits
  // working: 4 + 1 = 5.
  await tablet.mark(SLOW, 2);
  expect(await tablet.records()).toHaveLength(5);
});

it('sends what the user did although a record of another device cannot be taken over', async () => {
  await phone.mark(FAST, 1);
  await phone.sync();
  running.server.db.run("UPDATE UserRecord SET Query = replace(Query, 'VALUES (', 'VALUES (0.5')");
  await tablet.mark(SLOW, 2);
  await tablet.sync();
  // The first download fails with a RecordError, which throwLater holds back so that the upload
  // can go ahead. The download after it fails again and ends the exchange, so the row is on the
  // server while the tablet does not count as synced.
  expect([onServer().length, tablet.app.db.isSyncClientDb]).toEqual([2, false]);
});

it('brings back once what an earlier version has let another device write over', async () => {
  await phone.mark(FAST, 1);
  for (const device of [phone, tablet]) await device.sync();
  // With recording off, the mark is wiped without leaving a change record. Renaming the parameter
  // hides the stored position, so the next exchange reads the server's records from the start.
  await tablet.app.db.db!.batch(
    [
      switchRecording(false, USER_SCHEMA),
      `UPDATE HorsePreferences SET Type = ${HORSE_FAV_TYPE.NORMAL}, Color = -1`,
      switchRecording(true, USER_SCHEMA),
      `UPDATE ${USER_SCHEMA}.Param SET Name = 'ServerPosition' WHERE Name = '${POSITION_PARAM}'`,
    ].map((sql) => ({ sql })),
  );
  // Emptied in place, so that only topics published by the coming exchange are checked.
  tablet.app.published.length = 0;
  await tablet.sync();
  expect(await tablet.marks()).toEqual({ [FAST]: 1 });
  // The record was known already, but pull() counts a start from position 0 as news, because rows
  // may change by known records.
  expect(tablet.app.published.map(([topic]) => topic)).toContain('dataChanged:horse');
  expect(await tablet.records()).toHaveLength(1);
});

it('passes over a record that would do more than change a row of the member, and goes on after it', async () => {
  for (const color of [1, 2, 4]) await phone.mark(FAST, color);
  await phone.mark(SLOW, 1);
  await phone.sync();
  const attack = "UPDATE UserRecord SET Query = Query || '; UPDATE Horse SET NameMsgID = 0' WHERE ID = 3";
  running.server.db.run(attack);
  // A skipped record is no failure: the result is undefined, as after a complete download.
  expect(await tablet.app.db.getClientDbFromServer()).toBeUndefined();
  // Record 3 would have set FAST to 4. It is left out whole, so FAST stays at 2 from record 2,
  // while record 4 still brings the mark on SLOW.
  expect(await tablet.marks()).toEqual({ [FAST]: 2, [SLOW]: 1 });
  expect(await tablet.records()).toHaveLength(3);
});

it.each(['phone', 'tablet'])(
  'keeps marks, order and settings that were changed apart, when the %s is last',
  async (last) => {
    const order = (...horses: number[]) => horses.map((HorseID) => ({ RaceID: RACE, HorseID }));
    await phone.mark(FAST, 1);
    // Both devices start from the same mark, so that the edits below touch different columns of
    // rows they share.
    for (const device of [phone, tablet]) await device.sync();
    await phone.mark(FAST, 4);
    await phone.app.db.updateOddSettings({ Sound: 0 }, 0);
    await tablet.app.db.storeHorseOrder(order(SLOW, FAST));
    await tablet.app.db.updateOddSettings({ OddDec: 15 }, 0);
    const devices = last === 'phone' ? [tablet, phone] : [phone, tablet];
    // The chosen device comes last in each round. The second round brings its changes to the other
    // one.
    for (const device of [...devices, ...devices]) await device.sync();
    for (const { app } of devices) {
      // The order of the array counts: SLOW first comes from the tablet, Color 4 from the phone.
      expect(await app.db.getEntryHorsePreferences(RACE)).toMatchObject([
        { HorseID: SLOW, Type: HORSE_FAV_TYPE.NORMAL },
        { HorseID: FAST, Type: HORSE_FAV_TYPE.FAV, Color: 4 },
      ]);
      expect(await app.db.getOddSetting(0)).toMatchObject({ Sound: 0, OddDec: 15 });
    }
    // Compares the rows themselves, beyond the fields picked out above.
    expect(await phone.rows()).toEqual(await tablet.rows());
  },
);

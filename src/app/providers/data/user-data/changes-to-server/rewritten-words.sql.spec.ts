/*
 * Rewrites the same notes on two devices that have not heard of each other, syncs them in a chosen
 * order and compares the words left on both. Races and failures are staged by replacing the
 * phone's link.ask, which sees each request by name and can delay, shorten or reject it. Most
 * tests end with an exchange, because a joined text needs a further round to reach the other
 * device.
 */
import { withTwoDevices } from '#app/providers/data/user-data/testing/two-devices';
import { expect, it } from 'vitest';
import { FAST, SLOW, type UserDevice } from '#app/providers/data/user-data/testing/user-device';
import { getValue } from '#app/providers/data/connection/query';

let phone: UserDevice;
let tablet: UserDevice;
withTwoDevices((devices) => ({ phone, tablet } = devices));

const UPLOAD = 'WS_CODE_UPDATE_CLIENT_DB_TRANSACTION_LOGS_REQUEST';
const PAGE = 'WS_CODE_GET_CLIENT_DB_TRANSACTION_LOGS_REQUEST';

/** One note for each text. */
async function write({ app }: UserDevice, ...texts: (string | null)[]) {
  // The place in the list is the note's ID; a null skips its number, so that note has no row
  // before the devices part.
  for (const [id, text] of texts.entries())
    if (text !== null)
      await app.db.executeSql('INSERT OR REPLACE INTO GeneralNotes (ID, Notes) VALUES (?, ?)', [id, text]);
}

const words = ({ app }: UserDevice, id = 0) =>
  getValue<string>(app.db.db!, 'Notes', 'SELECT Notes FROM GeneralNotes WHERE ID = ?', [id]);

/** Until neither has anything to tell the other. */
async function exchange() {
  // Two rounds are needed: the tablet joins the words in the first, and the phone can fetch the
  // result only in the second.
  for (const device of [phone, tablet, phone, tablet]) await device.sync();
  for (const device of [phone, tablet]) expect(device.app.db.isSyncClientDb).toBe(true);
}

/** Without a connection: what stood there before, what the first and the second to come back make of it, and what is left. */
const EDITS: [before: string | null, first: string, second: string, after: string][] = [
  ['good', 'good\ngood', 'good\nwide', 'good\ngood\nwide'],
  ['boxed in\n\nran on', 'boxed in\n\nran on\n\nwatch it', 'slow\n\nboxed in\n\nran on', 'slow\n\nboxed in\n\nran on\n\nwatch it'],
  // New on both.
  [null, 'good\n\nwide\n\ngood', 'good\n\nslow\n\ngood', 'good\n\nwide\n\nslow\n\ngood'],
  [null, 'wide\n\nslow', 'held up\n\nslow', 'wide\n\nheld up\n\nslow'],
  [null, 'good\ngood', 'good', 'good\ngood'],
  // Neighbouring lines, of which each device has changed one.
  ['boxed in', 'boxed in\nran on', 'boxed in, twice', 'ran on\nboxed in, twice'],
  ['boxed in\nran on', '', 'boxed in\nran on\nwatch it', 'boxed in\nran on\nwatch it'],
]; // prettier-ignore

it('keeps every line that two devices wrote, those that stand there twice and the empty ones too', async () => {
  await write(phone, ...EDITS.map(([before]) => before));
  await exchange();
  await write(phone, ...EDITS.map(([, first]) => first));
  // The phone syncs first, so the tablet's change is the later one and its lines go below: from
  // 'good', the additions 'good' and 'wide' give 'good', 'good', 'wide'.
  await write(tablet, ...EDITS.map(([, , second]) => second));
  await exchange();
  for (const device of [phone, tablet])
    expect(await Promise.all(EDITS.map((_, id) => words(device, id)))).toEqual(
      EDITS.map(([, , , after]) => after),
    );
});

it('comes to rest with the words of both when they send at the same time', async () => {
  await write(phone, 'boxed in');
  await write(tablet, 'wide');
  const { ask } = phone.app.link;
  phone.app.link.ask = async (name, payload) => {
    if (name === UPLOAD) {
      // Put back before the tablet syncs, so only this first upload is held up.
      phone.app.link.ask = ask;
      await tablet.sync();
    }
    return ask(name, payload);
  };
  await phone.sync();
  // The tablet has read of it, and goes on, before it hears of what became of both.
  await tablet.sync();
  await write(tablet, `${await words(tablet)}\nran on`);
  await Promise.all([phone.sync(), tablet.sync()]);
  await exchange();
  const lines = (await words(phone))!.split('\n');
  // Sorted, because either device's lines may come first here; comparing the whole list still
  // catches a line that is lost or doubled.
  expect(lines.sort()).toEqual(['boxed in', 'ran on', 'wide']);
  expect(await words(tablet)).toBe(await words(phone));
});

/** The phone gets one record, and nothing of the next page. After that, all is well again. */
function breakOffDownload() {
  const { link } = phone.app;
  const { ask } = link;
  let isFirst = true;
  link.ask = async (name, payload) => {
    if (name !== PAGE) return ask(name, payload);
    // The second page request fails and restores the link, so the next sync can finish.
    if (!isFirst) {
      link.ask = ask;
      throw 'response is null';
    }
    isFirst = false;
    const { DbLog, ...page } = (await ask(name, payload)) as { DbLog: unknown[] };
    // With a single record hasNext is false and no second page is asked for, so a test needs at
    // least two records for the download to break off.
    return { ...page, DbLog: DbLog.slice(0, 1), hasNext: DbLog.length > 1 };
  };
}

it('keeps the words of a download that breaks off before its last page, also after a restart', async () => {
  await write(tablet, 'wide');
  // The marks add records after the note's, so the one record that gets through carries 'wide' and
  // more pages remain.
  await tablet.mark(FAST, 1);
  await tablet.mark(SLOW, 1);
  await tablet.sync();
  await write(phone, 'boxed in');
  breakOffDownload();
  await phone.sync();
  expect(phone.app.db.isSyncClientDb).toBe(false);
  // What is still to be joined must outlast the running app, since the note's record is already
  // here and will not count as new.
  await phone.restart();
  await exchange();
  for (const device of [phone, tablet]) expect(await words(device)).toBe('wide\nboxed in');
});

it('keeps what the user has written before and after the first page of such a download', async () => {
  await write(phone, 'boxed in');
  await write(tablet, 'wide');
  const { ask } = phone.app.link;
  phone.app.link.ask = async (name, payload) => {
    // The tablet is a moment faster.
    if (name === UPLOAD) await tablet.sync();
    return ask(name, payload);
  };
  // Wraps the replacement above, so uploads still pass through it, and it stays in place when the
  // page requests are restored.
  breakOffDownload();
  await phone.sync();
  // The user goes on from whatever the broken download left in the note, so this change may start
  // from the tablet's words instead of the phone's own.
  await write(phone, `${await words(phone)}\nran on`);
  await exchange();
  const lines = (await words(phone))!.split('\n');
  expect(lines.sort()).toEqual(['boxed in', 'ran on', 'wide']);
  expect(await words(tablet)).toBe(await words(phone));
});

it('joins once more what it has joined and could not send, and has no line twice', async () => {
  await write(tablet, 'wide\nslow\nlast');
  await tablet.sync();
  await write(phone, 'boxed in');
  const { ask } = phone.app.link;
  phone.app.link.ask = (name, payload) =>
    name === UPLOAD ? Promise.reject('response is null') : ask(name, payload);
  // The download and the join come before the upload that fails, so the joined words stand here
  // although the server has none of them.
  await phone.sync();
  expect(await words(phone)).toBe('wide\nslow\nlast\nboxed in');
  await write(tablet, 'wide\nheld up\nslow\nwatch it\nlast');
  await tablet.sync();
  // The phone's unsent text already holds the tablet's three old lines; they must serve as common
  // ground, so that only 'held up' and 'watch it' are added.
  await phone.sync();
  phone.app.link.ask = ask;
  await exchange();
  for (const device of [phone, tablet])
    expect(await words(device)).toBe('wide\nheld up\nslow\nwatch it\nlast\nboxed in');
});

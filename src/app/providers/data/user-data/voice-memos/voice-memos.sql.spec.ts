/*
 * Puts two devices of one member, a phone and a tablet, to work against a running server and
 * checks which memos arrive, in which order, and what each device can still play. `record` saves a
 * note with a sound, `heard` plays what the note names, and `onServer` reads the server's table
 * directly. Tests replace `link.upload` on the phone to hold, refuse or break off a sending. What
 * such a replacement returns decides which path `VoiceMemos` takes, so a refusal and a lost line
 * must stay distinct.
 */
import { withTwoDevices } from '#app/providers/data/user-data/testing/two-devices';
import { of } from 'rxjs';
import { afterEach, expect, it, vi } from 'vitest';
import { FAST, type UserDevice } from '#app/providers/data/user-data/testing/user-device';
import { type LogonReply } from '#protocol/accounts';
import { createAccount } from '#server/accounts/accounts';
import { type RunningServer } from '#server/start-server';
import { signIn } from '#server/testing/test-client';
import { WebSocketService } from '#app/services/web-socket.service';
import { RACING_NOTES_KEY_TYPE } from '#app/util/enums/notes';
import { UserNotesDataProvider } from '#app/providers/notes/user-notes-data/user-notes-data';
import { inTime } from '#app/util/in-time';
import { DbConnection } from '#app/providers/data/connection/open-files';
import { VoiceMemos } from './voice-memos';

/**
 * Shared by the tests, so a second recording goes to the same note and its number takes the place
 * of the first.
 */
const RECORD = { keyType: RACING_NOTES_KEY_TYPE.RaceHorse, key: 501, horseId: FAST };
const CHANGES = 'WS_CODE_UPDATE_CLIENT_DB_TRANSACTION_LOGS_REQUEST';
const DAY = 24 * 3_600_000;

let running: RunningServer;
let user: LogonReply;
let phone: UserDevice;
let tablet: UserDevice;
// The parentheses make this an assignment to the four variables above; without them the brace
// would open a function body.
withTwoDevices((devices) => ({ running, user, phone, tablet } = devices));
afterEach(() => void vi.useRealTimers());

async function open(app: UserDevice['app']) {
  const editor = app.get(UserNotesDataProvider);
  const notes = await app.db.getUserNotesSet(RECORD.keyType, RECORD.key);
  editor.open(notes);
  return { editor, GeneralNotes: notes.GeneralNotes };
}

/** Null deletes it. */
async function record({ app }: UserDevice, sound: string | null) {
  const { editor, GeneralNotes } = await open(app);
  // Zero stands for no memo, as `heard` and the `Recording <> 0` in `clearDropped` read it.
  GeneralNotes.Recording = 0;
  await editor.saveUserNotes(RECORD, GeneralNotes, sound && btoa(sound));
}

/** What the note plays; null without a memo. */
async function heard({ app }: UserDevice): Promise<string | null> {
  const { GeneralNotes } = await app.db.getUserNotesSet(RECORD.keyType, RECORD.key);
  if (!GeneralNotes.Recording) return null;
  return (await app.get(VoiceMemos).read(RECORD, GeneralNotes.Recording)).text();
}

const onServer = () =>
  running.server.db
    .all<{ Content: Uint8Array }>("SELECT Content FROM UserFile WHERE Kind = 'memo' ORDER BY Name")
    .map(({ Content }) => Buffer.from(Content).toString());

/** Notes down in which order memos and changes leave. */
function listen({ app: { link } }: UserDevice): string[] {
  // Taken before they are replaced, or the new functions would call themselves. If a test has
  // already put in its own `upload`, that one is wrapped.
  const { ask, upload } = link;
  const left: string[] = [];
  link.ask = (name, payload) => {
    if (name === CHANGES) left.push('changes');
    return ask(name, payload);
  };
  link.upload = (send) => {
    // Noted when a sending starts, so one that fails counts too.
    left.push('memo');
    return upload(send);
  };
  return left;
}

/**
 * A refusal is an answer, so this resolves. `VoiceMemos` turns `result: false` into a rejection
 * that `isRefusal` knows; a lost line rejects with a `TypeError`, which has no `result`.
 */
const refuse = () => Promise.resolve({ result: false, code: 'full' });

function tomorrow(days: number): void {
  // Only `Date` is faked, so that real waits still end. The new time builds on the clock as it
  // stands, faked or not: two calls with 8 make 16 days.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + days * DAY });
}

it('sends a memo that was recorded offline before the change that names it, also after a restart', async () => {
  const connect = phone.cutOff();
  await record(phone, 'one to follow');
  await phone.restart();
  expect(await heard(phone)).toBe('one to follow');

  connect();
  const left = listen(phone);
  await phone.sync();
  // Recorded offline, the memo has an empty unsent mark. Nothing counts as broken off, so it goes
  // ahead of the changes.
  expect(left).toEqual(['memo', 'changes']);
  await tablet.sync();
  expect(await heard(tablet)).toBe('one to follow');
  // From now on it is there without the server, and the server gets back from the devices what it loses.
  for (const table of ['UserFile', 'UserRecord']) running.server.db.run(`DELETE FROM ${table}`);
  expect(await heard(tablet)).toBe('one to follow');
  await tablet.sync();
  // The tablet did not record this memo, but the sound it fetched on first hearing lies among its
  // files and can be sent from there.
  expect(onServer()).toEqual(['one to follow']);
});

it('sends the words first once a long memo has broken off, also after a restart', async () => {
  const connect = phone.cutOff();
  await record(phone, 'a long one');
  connect();
  const { upload } = phone.app.link;
  phone.app.link.upload = () => Promise.reject(new TypeError('Failed to fetch'));
  const left = listen(phone);
  const breakOff = async () => {
    const link = phone.app.get(WebSocketService);
    // `sendWaiting` gives up the whole round only if the connection is gone when a memo fails;
    // otherwise it would log the failure and go on.
    const isConnected = vi.spyOn(link, 'isConnected').mockReturnValue(false);
    await phone.sync();
    isConnected.mockRestore();
    // Empties the list as it returns it, so each round reports only its own sendings.
    return left.splice(0);
  };
  expect(await breakOff()).toEqual(['memo']);
  await phone.restart();
  // The first round left the mark at "begun", which outlasts the restart and lets the changes go
  // first.
  expect(await breakOff()).toEqual(['changes', 'memo']);
  await record(phone, 'and another');
  left.length = 0;
  // Two memos wait, but the first failure ends the round, so only one sending is noted.
  expect(await breakOff()).toEqual(['changes', 'memo']);

  phone.app.link.upload = upload;
  await phone.sync();
  expect(onServer()).toEqual(['a long one', 'and another']);
});

it('keeps the words that come in while the memo beside them is being sent', async () => {
  const { editor, GeneralNotes } = await open(phone.app);
  GeneralNotes.Notes = 'boxed in';
  phone.app.link.upload = async (send) => {
    const onTablet = await open(tablet.app);
    onTablet.GeneralNotes.Notes = 'wide';
    await onTablet.editor.saveUserNotes(RECORD, onTablet.GeneralNotes, null);
    await tablet.sync();
    // Not awaited: the exchange may itself wait for this upload, and neither would end.
    void phone.sync();
    const words = async () =>
      (await phone.app.db.getUserNotesSet(RECORD.keyType, RECORD.key)).GeneralNotes.Notes;
    await vi.waitFor(async () => expect(await words()).toBe('wide'));
    return send();
  };
  await editor.saveUserNotes(RECORD, GeneralNotes, btoa('one to follow'));
  expect((await open(phone.app)).GeneralNotes.Notes).toBe('wide\nboxed in');
});

it('keeps the former memo when the server refuses the new one', async () => {
  await record(phone, 'former');
  phone.app.link.upload = refuse;
  await expect(record(phone, 'new')).rejects.toMatchObject({ code: 'full' });
  expect(await heard(phone)).toBe('former');
  // The one file is the former sound. `offer` has removed both the sound and the unsent mark of
  // the refused memo.
  expect([...phone.app.files.keys()].filter((path) => path.startsWith('memos'))).toHaveLength(1);
});

it('keeps a memo that the server refuses only after its note was saved, and sends it until the server has it', async () => {
  const { upload } = phone.app.link;
  let refuseLate = () => {};
  phone.app.link.upload = () => new Promise((resolve) => (refuseLate = () => resolve(refuse())));
  // Returns although the upload is still open, because `offer` waits only 3 seconds. The refusal
  // that follows finds a note that already names the memo.
  await record(phone, 'on a slow line');
  refuseLate();
  phone.app.link.upload = refuse;
  await phone.sync();
  expect([await heard(phone), phone.app.db.isSyncClientDb]).toEqual(['on a slow line', false]);

  phone.app.link.upload = upload;
  await phone.sync();
  expect([onServer(), phone.app.db.isSyncClientDb]).toEqual([['on a slow line'], true]);
});

it('sends a long memo once, although the next exchange wants it while it is on its way', async () => {
  const uploads: (() => void)[] = [];
  phone.app.link.upload = (send) => new Promise((resolve) => uploads.push(() => resolve(send())));
  await record(phone, 'on a slow line');
  const exchange = phone.sync();
  // 300 ms is less than the head start of 1,000, so the exchange must still be waiting here.
  expect(await inTime(exchange, 300)).toBe(undefined);
  expect(phone.app.db.isSyncClientDb).toBe(false);
  uploads.forEach((arrive) => arrive());
  await exchange;
  // `send` finds the running upload under the memo's name and joins it, hence one upload for two
  // callers.
  expect([uploads.length, onServer()]).toEqual([1, ['on a slow line']]);
});

it('sends a memo again by itself that broke off after the exchange had stopped waiting for it', async () => {
  const { upload } = phone.app.link;
  let breakOff = () => {};
  phone.app.link.upload = () => new Promise((_, reject) => (breakOff = () => reject(new TypeError())));
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  for (const work of [() => record(phone, 'on a slow line'), () => phone.sync()]) {
    let isOver = false;
    void work().finally(() => (isOver = true));
    await vi.waitFor(() => {
      // Each check moves the clock by 30 seconds, so the waits of 3 seconds in `record` and of 1
      // and 30 in the exchange pass at once.
      vi.advanceTimersByTime(30_000);
      expect(isOver).toBe(true);
    });
  }
  vi.useRealTimers();
  // Must come before the break, since the break itself sets off the next try.
  phone.app.link.upload = upload;
  breakOff();
  await vi.waitFor(() => expect(phone.app.db.isSyncClientDb).toBe(true));
  expect(onServer()).toEqual(['on a slow line']);
});

it('has nobody wait for a long memo whose turn comes next, nor who has asked for the outcome', async () => {
  phone.app.link.upload = () => new Promise(() => {});
  await record(phone, 'on a slow line');
  void phone.sync();
  const [unsent] = [...phone.app.files.keys()].filter((path) => path.includes('/unsent/'));
  // "begun" is written just before the sending, so from here on the exchange is held up by the
  // memo.
  await vi.waitFor(async () => expect(await phone.app.files.get(unsent!)!.text()).toBe('begun'));
  await phone.mark(FAST, 1);
  const told = phone.app.db.updateClientDb2Server('test', null, null, true, true).then(() => true);
  // Any other exchange waits half a minute for the memo, unless somebody is behind it.
  expect(await inTime(told, 15_000)).toBe(true);
  expect(phone.app.published).toContainEqual([
    'db:isSyncClientDb',
    { status: false, errorMsg: 'memoOnItsWay' },
  ]);
  const changes = "SELECT 1 FROM UserRecord WHERE Query LIKE '%HorsePreferences%'";
  // The mark on the horse has reached the server although the memo never does.
  expect(running.server.db.all(changes)).toHaveLength(1);
});

it('does not send a memo on and on that breaks off each time while somebody waits', async () => {
  const connect = phone.cutOff();
  await record(phone, 'on a weak line');
  connect();
  let breakOff = () => {};
  phone.app.link.upload = () => new Promise((_, reject) => (breakOff = () => reject(new TypeError())));
  const memos = phone.app.get(VoiceMemos);
  const late = vi.fn();
  memos.late$.subscribe(late);
  // `of(false)` ends the wait after the head start, but the turn of 30 seconds runs on. A break
  // within it rejects the turn, and `late$` stays silent.
  await phone.app.get(DbConnection).longWork((db) => memos.sendWaiting(db, of(false)));
  breakOff();
  // That nothing was announced shows only after the rejection has had time to pass through.
  await new Promise((resolve) => setTimeout(resolve, 100));
  expect(late).not.toHaveBeenCalled();
});

it('sends no memo again that has arrived without its answer', async () => {
  let uploads = 0;
  phone.app.link.upload = async (send) => {
    uploads++;
    await send();
    throw new TypeError('Failed to fetch');
  };
  await record(phone, 'on a weak line');
  await phone.restart();
  await phone.sync();
  // The mark left by the first try makes `hasArrived` ask the server, which has the memo; the mark
  // goes without a second upload.
  expect([uploads, onServer(), phone.app.db.isSyncClientDb]).toEqual([1, ['on a weak line'], true]);
});

it('clears a memo away a week after its note has dropped it, unless the note names it again', async () => {
  await record(phone, 'first');
  await phone.sync();
  await tablet.sync();
  await record(phone, 'second');
  await phone.sync();
  expect(onServer()).toEqual(['first', 'second']);

  // Takes back the last change, so the note names the first memo again and the second is the one
  // without a note.
  await phone.app.db.rollBackAction((await phone.app.db.getMaxClientDbRecordId()) - 1);
  for (const device of [phone, tablet]) await device.sync();
  // One day more than the grace of 7. A memo that is named again by then loses only its dropped
  // mark, not its sound.
  tomorrow(8);
  for (const device of [tablet, phone]) await device.sync();
  expect(await heard(phone)).toBe('first');
  expect(await heard(tablet)).toBe('first');

  tomorrow(8);
  await phone.sync();
  expect(onServer()).toEqual(['first']);
  await record(phone, null);
  await phone.sync();
  expect(await heard(phone)).toBeNull();
  expect(onServer()).toEqual(['first']);
  tomorrow(8);
  await phone.sync();
  expect(onServer()).toEqual([]);
  // Marks count as well: sound, unsent and dropped entries must all be gone.
  expect([...phone.app.files.keys()].filter((path) => path.startsWith('memos'))).toEqual([]);
});

it('keeps one member’s memos from the next, and sends them when the first is back', async () => {
  await createAccount(running.server.db, '85255500002', 'secret_2');
  const next = await signIn(running.url, '85255500002', 'secret_2');
  const connect = phone.cutOff();
  await record(phone, 'mine');
  await phone.signOut();
  connect();
  await phone.signIn(next);
  await phone.sync();
  // The next member's note names no memo, and the sound lies in the folder of the first, which
  // `sendWaiting` does not list for anyone else.
  expect(await heard(phone)).toBeNull();
  expect(onServer()).toEqual([]);

  await phone.changeTo(user);
  await phone.sync();
  expect(onServer()).toEqual(['mine']);
  expect(await heard(phone)).toBe('mine');
});

import { withTwoDevices } from '#app/providers/data/user-data/testing/two-devices';
import { afterEach, expect, it, vi } from 'vitest';
import { FAST, type UserDevice } from '#app/providers/data/user-data/testing/user-device';
import { type LogonReply } from '#protocol/accounts';
import { createAccount } from '#server/accounts/accounts';
import { type RunningServer } from '#server/start-server';
import { signIn } from '#server/testing/test-client';
import { WebSocketService } from '#app/services/web-socket.service';
import { RACING_NOTES_KEY_TYPE } from '#app/util/enums/notes';
import { UserNotesDataProvider } from '#app/providers/notes/user-notes-data/user-notes-data';
import { VoiceMemos } from './voice-memos';

const RECORD = { keyType: RACING_NOTES_KEY_TYPE.RaceHorse, key: 501, horseId: FAST };
const UPLOAD = 'WS_CODE_UPLOAD_GENERALNOTES_RECORDING_REQUEST';
const CHANGES = 'WS_CODE_UPDATE_CLIENT_DB_TRANSACTION_LOGS_REQUEST';
const DAY = 24 * 3_600_000;

let running: RunningServer;
let user: LogonReply;
let phone: UserDevice;
let tablet: UserDevice;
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

function tomorrow(days: number): void {
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + days * DAY });
}

it('sends a memo that was recorded offline before the change that names it, also after a restart', async () => {
  const connect = phone.cutOff();
  await record(phone, 'one to follow');
  await phone.restart();
  expect(await heard(phone)).toBe('one to follow');

  connect();
  const { ask } = phone.app.link;
  const asked: string[] = [];
  phone.app.link.ask = (name, payload) => {
    asked.push(name);
    return ask(name, payload);
  };
  await phone.sync();
  expect(asked.filter((name) => name === UPLOAD || name === CHANGES)).toEqual([UPLOAD, CHANGES]);
  await tablet.sync();
  expect(await heard(tablet)).toBe('one to follow');
  // From now on it is there without the server, and the server gets back from the devices what it loses.
  for (const table of ['UserFile', 'UserRecord']) running.server.db.run(`DELETE FROM ${table}`);
  expect(await heard(tablet)).toBe('one to follow');
  await tablet.sync();
  expect(onServer()).toEqual(['one to follow']);
});

it('sends the words first once a long memo has broken off, also after a restart', async () => {
  const connect = phone.cutOff();
  await record(phone, 'a long one');
  connect();
  const { ask } = phone.app.link;
  const asked: string[] = [];
  phone.app.link.ask = (name, payload) => {
    asked.push(name);
    return name === UPLOAD ? Promise.reject('response is null') : ask(name, payload);
  };
  const breakOff = async () => {
    const link = phone.app.get(WebSocketService);
    const isConnected = vi.spyOn(link, 'isConnected').mockReturnValue(false);
    await phone.sync();
    isConnected.mockRestore();
    return asked.splice(0).filter((name) => name === UPLOAD || name === CHANGES);
  };
  expect(await breakOff()).toEqual([UPLOAD]);
  await phone.restart();
  expect(await breakOff()).toEqual([CHANGES, UPLOAD]);
  await record(phone, 'and another');
  asked.length = 0;
  expect(await breakOff()).toEqual([CHANGES, UPLOAD]);

  phone.app.link.ask = ask;
  await phone.sync();
  expect(onServer()).toEqual(['a long one', 'and another']);
});

it('keeps the words that come in while the memo beside them is being sent', async () => {
  const { editor, GeneralNotes } = await open(phone.app);
  GeneralNotes.Notes = 'boxed in';
  const { ask } = phone.app.link;
  phone.app.link.ask = async (name, payload) => {
    if (name === UPLOAD) {
      phone.app.link.ask = ask;
      const onTablet = await open(tablet.app);
      onTablet.GeneralNotes.Notes = 'wide';
      await onTablet.editor.saveUserNotes(RECORD, onTablet.GeneralNotes, null);
      for (const device of [tablet, phone]) await device.sync();
    }
    return ask(name, payload);
  };
  await editor.saveUserNotes(RECORD, GeneralNotes, btoa('one to follow'));
  expect((await open(phone.app)).GeneralNotes.Notes).toBe('wide\nboxed in');
});

it('keeps the former memo when the server refuses the new one', async () => {
  await record(phone, 'former');
  const { ask } = phone.app.link;
  phone.app.link.ask = async (name, payload) =>
    name === UPLOAD ? Promise.reject({ result: false, code: 'full' }) : ask(name, payload);
  await expect(record(phone, 'new')).rejects.toMatchObject({ code: 'full' });
  expect(await heard(phone)).toBe('former');
  expect([...phone.app.files.keys()].filter((path) => path.startsWith('memos'))).toHaveLength(1);
});

it('keeps a memo that the server refuses only after its note was saved, and sends it until the server has it', async () => {
  const { ask } = phone.app.link;
  let refuse = () => {};
  phone.app.link.ask = (name, payload) =>
    name === UPLOAD
      ? new Promise((_, reject) => (refuse = () => reject({ result: false, code: 'full' })))
      : ask(name, payload);
  await record(phone, 'on a slow line');
  refuse();
  phone.app.link.ask = (name, payload) =>
    name === UPLOAD ? Promise.reject({ result: false, code: 'full' }) : ask(name, payload);
  await phone.sync();
  expect([await heard(phone), phone.app.db.isSyncClientDb]).toEqual(['on a slow line', false]);

  phone.app.link.ask = ask;
  await phone.sync();
  expect([onServer(), phone.app.db.isSyncClientDb]).toEqual([['on a slow line'], true]);
});

it('sends a long memo once, although the next exchange wants it while it is on its way', async () => {
  const { ask } = phone.app.link;
  const uploads: (() => void)[] = [];
  phone.app.link.ask = (name, payload) =>
    name === UPLOAD
      ? new Promise((resolve) => uploads.push(() => resolve(ask(name, payload))))
      : ask(name, payload);
  await record(phone, 'on a slow line');
  const exchange = phone.sync();
  const { files } = phone.app;
  const unsent = [...files.keys()].find((path) => path.includes('/unsent/'))!;
  await vi.waitFor(async () => expect(await files.get(unsent)!.text()).not.toBe(''));
  uploads.forEach((arrive) => arrive());
  await exchange;
  expect([uploads.length, onServer()]).toEqual([1, ['on a slow line']]);
});

it('clears a memo away a week after its note has dropped it, unless the note names it again', async () => {
  await record(phone, 'first');
  await phone.sync();
  await tablet.sync();
  await record(phone, 'second');
  await phone.sync();
  expect(onServer()).toEqual(['first', 'second']);

  await phone.app.db.rollBackAction((await phone.app.db.getMaxClientDbRecordId()) - 1);
  for (const device of [phone, tablet]) await device.sync();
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
  expect(await heard(phone)).toBeNull();
  expect(onServer()).toEqual([]);

  await phone.changeTo(user);
  await phone.sync();
  expect(onServer()).toEqual(['mine']);
  expect(await heard(phone)).toBe('mine');
});

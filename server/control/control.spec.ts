/*
 * Sends control requests to a test server through the key in its data folder, and checks the reply
 * or what a connected app receives. The tests share one server, so a fault on the sockets or a
 * stored notice would reach the tests that follow unless it is undone. Entries in the change log
 * stay, which is why they are counted from a value read beforehand.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, it, onTestFinished } from 'vitest';
import { CODES } from '#protocol/commands';
import { APP_NOTICES_PATH, NOTIFICATION_TYPES, type AppNotices } from '#protocol/notices';
import { type RunningServer } from '../start-server';
import { connect, PHONE, signIn, startTestServer } from '../testing/test-client';
import { askServer, findServer, takePlace, writeControlKey } from './control-door';

let running: RunningServer;
beforeAll(async () => (running = await startTestServer()));
afterAll(() => running.close());

const control = (...request: string[]) => askServer(running.server.dataDir, ...request);

it('obeys only those who can read its key', async () => {
  const headers = { authorization: 'Bearer guessed' };
  const response = await fetch(`${running.url}/control`, { method: 'POST', headers, body: '["outbox"]' });
  expect(response.status).toBe(404);
  // Every plain object inherits "constructor", so a simple lookup would find something to call;
  // only the check for own keys leads to this error.
  expect(await control('constructor')).toMatchObject({ error: expect.stringContaining('--help') });
});

it('tells a server that does not answer from none at all', async () => {
  const dataDir = mkdtempSync(join(tmpdir(), 'control-'));
  onTestFinished(() => rmSync(dataDir, { recursive: true }));
  expect(await findServer(running.server.dataDir)).toBe(running.url);
  expect(await findServer(dataDir)).toBeUndefined();
  // Port 0 lets the system pick a free one. The bare socket accepts connections but never answers,
  // so findServer runs into its time limit instead of a refused connection.
  const { socket } = await takePlace(dataDir, 0);
  onTestFinished(() => void socket.close());
  await expect(findServer(dataDir)).rejects.toThrow(/process \d+.* does not answer/);
  // The key now leads to a live server that has another token. It answers 404, which counts as no
  // server on this folder, not as one that hangs.
  writeControlKey(dataDir, { url: running.url, token: 'of a killed server', pid: 7 });
  expect(await findServer(dataDir)).toBeUndefined();
});

// Each request fails a check before anything is sent: race 2 and runner 9 are not in the test
// data, -4 becomes -40 tenths and is not above zero, and "foo" is neither three versions nor an
// http address.
it.each([
  ['notice'],
  ['dividends', '2'],
  ['result', 'abc'],
  ['versions', 'foo'],
  ['move', '1', '9', '4', '2'],
  ['move', '1', '1', '-4', '2'],
  ['radio', 'foo'],
])('says what it takes instead of doing nothing: %s %s', async (...request) => {
  expect(await control(...request)).toEqual({ error: expect.stringMatching(/^Give /) });
});

it('holds messages back until the link goes on, and loses them when it is silent', async () => {
  const { socket, next } = await connect(await signIn(running.url));
  await control('sockets', 'silence');
  await control('notice', 'lost');
  await control('sockets', 'pause');
  await control('notice', 'Held back', '稍候');
  // One promise is used twice: the race against a timer of 100 ms shows that nothing arrives while
  // paused, and after "resume" the same promise must give the held notice. That it is "Held back"
  // and not "lost" shows that silence dropped the earlier one.
  const event = next();
  expect(await Promise.race([event, new Promise((resolve) => setTimeout(resolve, 100, 'nothing'))])).toBe(
    'nothing',
  );
  await control('sockets', 'resume');
  expect(await event).toMatchObject({ ServerNotification: { text: 'Held back', text_ZH_TW: '稍候' } });

  await control('logout', PHONE);
  expect((await next()).command).toBe(CODES.WS_CODE_FORCE_LOGOUT);
  socket.close();
});

it('sends a notice without a text, for which apps take the others away', async () => {
  const { socket, next } = await connect(await signIn(running.url));
  const event = next();
  expect(await control('notice', '')).toMatchObject({ done: true });
  expect(await event).toMatchObject({ ServerNotification: { text: '' } });
  socket.close();
});

it('has apps ask anew for a notice of a kind, in the languages that were given', async () => {
  const { socket, next } = await connect(await signIn(running.url));
  const event = next();
  await control('notice', 'maintenance', 'Closed tonight', '今晚維護');
  expect((await event).command).toBe(CODES.WS_CODE_BROADCAST_NEW_NOTICE);
  socket.close();
  const notices = async () =>
    ((await (await fetch(running.url + APP_NOTICES_PATH)).json()) as AppNotices).notices;
  // Only two texts were given, so ZH_CN takes over the ZH_TW text; with the English one alone,
  // both would fall back to EN.
  const message = { ZH_TW: '今晚維護', ZH_CN: '今晚維護', EN: 'Closed tonight' };
  expect(await notices()).toMatchObject([{ typeID: NOTIFICATION_TYPES.maintenance, message }]);
  // Also keeps the notice from staying on the shared server.
  await control('no-notices');
  expect(await notices()).toEqual([]);
});

it('brings out what is planned, tells every app of a result, and adds to the change log', async () => {
  const { socket, next } = await connect(await signIn(running.url));
  const news = next();
  const before = running.server.season.maxLogId();
  expect(await control('result', '1')).toMatchObject({ done: true, result: 1 });
  expect(await news).toMatchObject({
    command: CODES.WS_CODE_BROADCAST_FINAL,
    RaceCard: { raceNum: 1, isOver: true },
  });
  socket.close();
  // Two more than before: bringing out the result of race 1 added one entry, and this statement
  // adds the second.
  expect(await control('log', 'SELECT 4')).toMatchObject({ result: before + 2 });
});

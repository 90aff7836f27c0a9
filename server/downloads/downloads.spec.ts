/*
 * Checks over HTTP what can be fetched from the server and uploaded to it: who gets it, how it is
 * packed, how long browsers may keep it, and that no path leads out of a folder. The tests share
 * one server with a small app folder made beforehand, and one user who signs in at the start. A
 * request through get is a stranger's unless it is given that user's headers. PackedFile is also
 * tried without the server.
 */
import { createHash } from 'node:crypto';
import { mkdirSync, mkdtempSync, writeFileSync } from 'node:fs';
import { request } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { brotliCompressSync, gzipSync } from 'node:zlib';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { type LogonReply } from '#protocol/accounts';
import { DOWNLOADS, type DownloadInfo, type UserFileInfo } from '#protocol/downloads';
import { type RunningServer } from '../start-server';
import { command, signIn, signInHeaders, startTestServer } from '../testing/test-client';
import { PackedFile } from './packed-file';

let running: RunningServer;
let user: LogonReply;

beforeAll(async () => {
  const appFolder = mkdtempSync(join(tmpdir(), 'raceday-app-'));
  mkdirSync(join(appFolder, 'assets'));
  writeFileSync(join(appFolder, 'index.html'), '<app-root>');
  writeFileSync(join(appFolder, 'main-ABCD1234.js'), 'start()');
  // The packed copies lie beside the script under its name plus .br and .gz. All three hold the
  // same text, so only the content-encoding header tells which one was sent.
  writeFileSync(join(appFolder, 'main-ABCD1234.js.br'), brotliCompressSync('start()'));
  writeFileSync(join(appFolder, 'main-ABCD1234.js.gz'), gzipSync('start()'));
  running = await startTestServer({ appFolder });
  user = await signIn(running.url);
});
afterAll(() => running.close());

const get = (path: string, headers: Record<string, string> = {}) => fetch(running.url + path, { headers });

/** `fetch` tidies a path before it sends it. */
const statusOfRawPath = (path: string) =>
  new Promise<number>((resolve, reject) => {
    const { port } = new URL(running.url);
    // The sign-in headers make sure that a 404 is due to the path and not to a missing sign-in.
    // resume discards the body, of which only the status is wanted.
    request({ port, path, headers: signInHeaders(user) }, (response) =>
      resolve(response.resume().statusCode!),
    )
      .on('error', reject)
      .end();
  });

it('sends the racing file to signed-in users only, as its description says', async () => {
  expect((await get(DOWNLOADS.racingInfo)).status).toBe(401);
  const info = (await (await get(DOWNLOADS.racingInfo, signInHeaders(user))).json()) as DownloadInfo;
  expect((await get(info.path)).status).toBe(401);

  const packed = await get(info.path, signInHeaders(user));
  // fetch accepts gzip by default and unpacks the body, so the bytes counted and hashed below are
  // those of the plain file, which is what the description states.
  expect(packed.headers.get('content-encoding')).toBe('gzip');
  // With identity the plain file is sent, and the range counts its bytes: 0 to 15 are the 16 bytes
  // with which every SQLite file begins.
  const plain = await get(info.path, {
    ...signInHeaders(user),
    'accept-encoding': 'identity',
    range: 'bytes=0-15',
  });
  expect([plain.status, await plain.text()]).toEqual([206, 'SQLite format 3\0']);
  const bytes = Buffer.from(await packed.arrayBuffer());
  expect([bytes.length, createHash('sha256').update(bytes).digest('hex')]).toEqual([info.bytes, info.sha256]);
});

it('packs a file once it can, also after a failure', async () => {
  const path = join(mkdtempSync(join(tmpdir(), 'raceday-packed-')), 'races.db');
  const file = new PackedFile(path);
  // info keeps its promise for later calls. If it kept a rejected one too, the second call would
  // fail although the file exists by then.
  await expect(file.info()).rejects.toThrow('ENOENT');
  writeFileSync(path, 'races');
  expect(await file.info()).toMatchObject({ bytes: 5 });
});

it('sends a stretch of the change log as one file', async () => {
  const file = await get(`${DOWNLOADS.changeLog}/0-2.json`, signInHeaders(user));
  expect(await file.json()).toEqual([
    [1, 0, 0, 'SELECT 1'],
    [2, 1, 3, '[5,NULL,"EN"]'],
  ]);
});

it("keeps a user's archives and memos for that user alone", async () => {
  const upload = (body: string) =>
    fetch(`${running.url}${DOWNLOADS.userFileUpload}?lastId=12`, {
      method: 'POST',
      headers: signInHeaders(user),
      body,
    });
  // An upload has to begin with PK, as zip files do. "PK archive" passes, so the rest of the
  // content is not examined.
  expect((await upload('no archive')).status).toBe(400);
  const stored = (await (await upload('PK archive')).json()) as UserFileInfo;
  expect(stored.path).toMatch(/\/\d{4}(-\d{2}){5}\.zip$/);
  const latest = await get(`${DOWNLOADS.userFileInfo}?userId=${user.id}&version=1`, signInHeaders(user));
  expect(await latest.json()).toMatchObject({ result: true, path: stored.path, lastId: 12 });
  expect(await (await get(stored.path!, signInHeaders(user))).text()).toBe('PK archive');
  expect((await get(stored.path!)).status).toBe(401);

  const address = `${DOWNLOADS.voiceMemos}/42`;
  const send = async (body: string, headers = {}) =>
    (await fetch(running.url + address, { method: 'POST', headers, body })).json();
  // Without a sign-in, a memo is answered with JSON that has the app log out, where the downloads
  // above answer with a bare 401.
  expect(await send('sound')).toMatchObject({ clientEvent: { ForceLogout: {} } });
  expect(await send('sound', signInHeaders(user))).toMatchObject({ result: true });
  // An empty recording is refused and must leave the stored one alone, which the next line reads
  // back.
  expect(await send('', signInHeaders(user))).toMatchObject({ result: false });
  expect(await (await get(address, signInHeaders(user))).text()).toBe('sound');
  // The command reaches the same memo as the address does: nickname is its 42, and name carries
  // the new sound in base64.
  const memo = { nickname: '42', name: Buffer.from('other').toString('base64') };
  await command(user, 'WS_CODE_UPLOAD_GENERALNOTES_RECORDING_REQUEST', memo);
  expect(await (await get(address, signInHeaders(user))).text()).toBe('other');
  await command(user, 'WS_CODE_DELETE_GENERALNOTES_RECORDING_REQUEST', { name: null, nickname: '42' });
  expect((await get(address, signInHeaders(user))).status).toBe(404);
});

it('keeps one whole backup when a device sends two at once', async () => {
  const send = async (letter: string) => {
    // A body of some 5 MB arrives in many pieces, so two uploads sent together can overlap on the
    // server.
    const [headers, body] = [signInHeaders(user), `PK${letter.repeat(5_000_000)}`];
    const reply = await fetch(running.url + DOWNLOADS.userFileUpload, { method: 'POST', headers, body });
    return (await reply.json()) as UserFileInfo;
  };
  const kept = (await Promise.all(['a', 'b'].map(send))).filter(({ result }) => result);
  expect(kept).toHaveLength(1);
  const file = Buffer.from(await (await get(kept[0].path!, signInHeaders(user))).arrayBuffer());
  // A file mixed from the letters of both uploads would have another digest than the one reported
  // for the upload that was kept.
  expect(createHash('sha256').update(file).digest('hex')).toBe(kept[0].sha256);
});

// An encoded slash does not divide the path for the router and becomes "../" only when the
// parameter is decoded, so the check has to hold for the decoded name as well as for the plain
// one.
it.each([
  '/../server.db',
  '/assets/..%2f..%2fserver.db',
  '/speedmaps/..%2Fserver.db',
  '/clientdb/backup/..%2f..%2f..%2fserver.db',
  '/download/%2e%2e%2fserver.db',
])('does not climb out of a folder with %s', async (path) => {
  expect(await statusOfRawPath(path)).toBe(404);
});

it('lets browsers keep what has a digest in its name, and never an old page', async () => {
  const script = await get('/main-ABCD1234.js');
  expect(script.headers.get('cache-control')).toContain('immutable');
  // A path without a file ending belongs to the app's own routing and gets its start page. The
  // missing script below must stay a 404, or a browser would be handed a page where it expects
  // code.
  const page = await get('/race-cards');
  expect(await page.text()).toBe('<app-root>');
  expect(page.headers.get('cache-control')).toBe('no-cache');
  // 'wasm-unsafe-eval' lets the page compile WebAssembly without allowing eval for scripts.
  expect(page.headers.get('content-security-policy')).toContain("script-src 'self' 'wasm-unsafe-eval'");
  expect((await get('/missing.js')).status).toBe(404);
});

// A quality of 0 means that an encoding is not accepted, so "br; q=0, gzip;q=0.5" has to give gzip
// although br is named first. With identity there is no content-encoding header, which get returns
// as null.
it.each([
  ['gzip, deflate, br', 'br'],
  ['br; q=0, gzip;q=0.5', 'gzip'],
  ['identity', null],
])('sends the app to who accepts %s as the build has packed it, and once', async (accepted, encoding) => {
  const headers = { 'accept-encoding': accepted };
  const script = await get('/main-ABCD1234.js', headers);
  expect([script.headers.get('content-encoding'), await script.text()]).toEqual([encoding, 'start()']);
  expect(script.headers.get('content-type')).toContain('javascript');
  // The ETag of the first reply is sent back under the same accept-encoding, so the copy the
  // browser holds still counts and no body is sent.
  const again = await get('/main-ABCD1234.js', { ...headers, 'if-none-match': script.headers.get('etag')! });
  expect(again.status).toBe(304);
});

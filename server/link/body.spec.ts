/*
 * Checks how request bodies are read when they arrive in awkward pieces. One test uploads a backup
 * in pieces of very different sizes and compares length and hash; the other sends a tiny body in
 * thousands of chunks and waits to be cut off.
 */
import { createHash } from 'node:crypto';
import { request } from 'node:http';
import { connect } from 'node:net';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { ACCOUNT_CALLS, type LogonReply } from '#protocol/accounts';
import { DOWNLOADS, type UserFileInfo } from '#protocol/downloads';
import { type RunningServer } from '../start-server';
import { signIn, signInHeaders, startTestServer } from '../testing/test-client';

let running: RunningServer;
let user: LogonReply;
beforeAll(async () => {
  running = await startTestServer();
  user = await signIn(running.url);
});
afterAll(() => running.close());

it('puts a body together again, whatever pieces it comes in', async () => {
  const body = Buffer.from(Array.from({ length: 1_000_000 }, (_, i) => (i * i) % 251));
  // The upload takes only what starts like a zip archive.
  body.write('PK');
  const post = request(running.url + DOWNLOADS.userFileUpload, {
    method: 'POST',
    headers: signInHeaders(user),
  });
  const reply = new Promise<string>((resolve) =>
    post.once('response', async (response) => resolve(Buffer.concat(await response.toArray()).toString())),
  );
  // The sizes run 1, 7, 49, 343, 2401, 16807, then 117649 - 99991 = 17658. `at` has to move on by
  // the old size before the next one is worked out.
  for (let at = 0, size = 1; at < body.length; at += size, size = (size * 7) % 99_991)
    post.write(body.subarray(at, at + size));
  post.end();
  const { bytes, sha256 } = JSON.parse(await reply) as UserFileInfo;
  expect([bytes, sha256]).toEqual([body.length, createHash('sha256').update(body).digest('hex')]);
});

it('hangs up on those who send in crumbs', async () => {
  const socket = connect(Number(new URL(running.url).port), 'localhost');
  // Being cut off may show as an error first, which would end the test without a listener; "close"
  // follows it.
  const closed = new Promise((resolve) => socket.once('close', resolve).on('error', () => {}));
  socket.write(
    `POST ${ACCOUNT_CALLS.logon.path} HTTP/1.1\r\nHost: localhost\r\nTransfer-Encoding: chunked\r\n\r\n`,
  );
  // Only 5,000 bytes, well within `LIMITS.stranger`, so it is the number of pieces that counts.
  // The closing chunk is never sent, so the body does not end by itself.
  socket.write('1\r\nx\r\n'.repeat(5_000));
  await closed;
});

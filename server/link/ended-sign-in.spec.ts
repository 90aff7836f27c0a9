/*
 * Checks that the end of a sign-in also stops work already under way: messages on a socket, a
 * request whose body is still to come, and a command in the middle of its work. One server serves
 * all tests, and each test begins with a sign-in of its own in `user`. The first two end it by
 * signing in a second time, the last by calling `endSignIn`. Each then looks at the stored
 * account, because a refusal alone would not prove that nothing was written.
 */
import { request } from 'node:http';
import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { type LogonReply } from '#protocol/accounts';
import { CODES, REST_COMMAND_PATH, WS_CODES_KEY_MAP } from '#protocol/commands';
import { accountOf } from '../accounts/accounts';
import { endSignIn } from '../accounts/sign-ins';
import { type RunningServer } from '../start-server';
import { connect, signIn, signInHeaders, startTestServer } from '../testing/test-client';
import { sessionOf } from './require-sign-in';

let running: RunningServer;
let user: LogonReply;
beforeAll(async () => (running = await startTestServer()));
beforeEach(async () => (user = await signIn(running.url)));
afterAll(() => running.close());

const CHANGE = CODES.WS_CODE_UPDATE_USER_REQUEST;
const change = (fields: object) =>
  JSON.stringify({ clientEvent: { command: CHANGE, reqId: 1, [WS_CODES_KEY_MAP[CHANGE]]: fields } });
const account = () => accountOf(running.server.db, Number(user.id));

it('carries out nothing that a socket sends, or had sent and that waits, once its sign-in has ended', async () => {
  const { sockets } = running.server;
  const { socket } = await connect(user);
  const closed = new Promise((resolve) => socket.once('close', resolve));
  sockets.setFault('paused');
  socket.send(change({ email: 'queued@example.com' }));
  // The ping follows the change on the same connection, so its pong shows that the server has
  // received the change, which still waits.
  await new Promise((resolve) => socket.once('pong', resolve).ping());

  // It does not read the closing word, and goes on.
  socket.pause();
  await signIn(running.url);
  sockets.setFault('none');
  socket.send(change({ nickname: 'late' }));
  socket.resume();
  await closed;
  expect(account()).toMatchObject({ Email: null, Nickname: '馬迷1' });
});

it('refuses a request that was still on its way when the sign-in ended', async () => {
  const headers = { ...signInHeaders(user), Expect: '100-continue' };
  const post = request(running.url + REST_COMMAND_PATH, { method: 'POST', headers });
  // Sends the headers alone. Once the server answers with 100, it has the request but no body, and
  // the sign-in can end between the two.
  post.flushHeaders();
  await new Promise((resolve) => post.once('continue', resolve));
  await signIn(running.url);
  const status = new Promise((resolve) =>
    post.once('response', (response) => resolve(response.resume().statusCode)),
  );
  post.end(change({ nickname: 'late' }));
  expect(await status).toBe(401);
  expect(account().Nickname).toBe('馬迷1');
});

it('stores no password for which the sign-in did not last', async () => {
  const { commands } = running.server;
  const before = account().PasswordHash;
  const session = sessionOf(running.server, user.id, user.webSecret)!;
  // Not awaited here, so that `endSignIn` runs while the command is still pending.
  const answer = commands.get(CHANGE)!({ password: 'stranger_1' }, session);
  endSignIn(running.server, Number(user.id));
  await expect(answer).rejects.toThrow();
  expect(account().PasswordHash).toBe(before);
});

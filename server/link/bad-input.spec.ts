/*
 * Sends the server broken, oversized and excessive input, and checks that it refuses this and goes
 * on serving. The tests share one server and its database, so what one leaves there is seen by
 * those after it. Some go through a socket, plain requests or bare TCP, others call `parseEvent`
 * directly. Where a test waits for a reply or a close, a server that does neither shows as a
 * timeout.
 */
import { connect as connectTcp } from 'node:net';
import { afterAll, beforeAll, expect, it, onTestFinished, vi } from 'vitest';
import { WebSocket } from 'ws';
import { ACCOUNT_CALLS, socketUrl } from '#protocol/accounts';
import { CODES, FORM_COMMAND_PATH, REST_COMMAND_PATH, SERVER_ERRORS } from '#protocol/commands';
import { parseEvent } from '../commands/parse-event';
import { LIMITS } from '../limits';
import { type RunningServer } from '../start-server';
import { command, connect, signIn, signInHeaders, startTestServer } from '../testing/test-client';

/** The same "random" numbers on every run. */
function randomNumbers(seed: number): () => number {
  // Each number comes from the one before: seed 7 becomes 7 * 48271 = 337897, which gives about
  // 0.00016. The seed must not be 0, which would stay 0. The products stay far below 2^53 and are
  // therefore exact.
  return () => (seed = (seed * 48271) % 2147483647) / 2147483647;
}

let running: RunningServer;
beforeAll(async () => (running = await startTestServer()));
afterAll(() => running.close());

it('answers or closes on a thousand broken frames and requests, and serves the next client', async () => {
  const { url } = running;
  const user = await signIn(url);
  const random = randomNumbers(7);
  const good = JSON.stringify({
    clientEvent: {
      command: CODES.WS_CODE_GET_CLIENT_DB_TRANSACTION_LOGS_REQUEST,
      reqId: 1,
      ClientDbLogIndex: { startId: 0 },
    },
  });
  const breakText = (i: number): string | Buffer => {
    // From 0 up to the last character, so a cut may also leave nothing at all.
    const at = Math.floor(random() * good.length);
    switch (i % 6) {
      case 0:
        return good.slice(0, at);
      case 1:
        return good.slice(at) + good.slice(0, at);
      case 2:
        // Random bytes, which are mostly no valid UTF-8; the buffer drops the fractions.
        return Buffer.from(Array.from({ length: at }, () => random() * 256));
      case 3:
        return JSON.stringify({
          clientEvent: { command: 1100 + (i % 600), reqId: {}, DbLogIndex: [good], UserProfile: 7 },
        });
      case 4:
        // This case comes at i = 4, 10, 16 and so on, where i % 5 is 4, 0, 1, so all five texts
        // get their turn.
        return ['null', '[]', '""', '{"clientEvent":null}', '{"clientEvent":{"command":"__proto__"}}'][i % 5];
      default:
        // Puts up to as many nines as `good` has characters in place of the 0 in `startId`; with
        // none, the value is missing and the JSON is broken.
        return good.replace('0}', `${'9'.repeat(at)}}`);
    }
  };

  const overSocket = async (data: string | Buffer) => {
    const socket = new WebSocket(socketUrl(user.webSocketUrl, '', user.id, user.webSecret));
    await new Promise((resolve) => socket.once('open', resolve));
    socket.send(data);
    // Either outcome will do: the server may answer or hang up, but it may not leave the sender
    // waiting.
    await new Promise((resolve) => socket.once('message', resolve).once('close', resolve));
    socket.terminate();
  };
  const overRest = async (data: string | Buffer) => {
    const body = typeof data === 'string' ? data : new Uint8Array(data);
    const response = await fetch(url + REST_COMMAND_PATH, {
      method: 'POST',
      headers: signInHeaders(user),
      body,
    });
    // A refusal is fine, but a status from 500 up would mean that the input had made the server
    // itself fail.
    expect(response.status).toBeLessThan(500);
  };
  const overTcp = (data: string | Buffer) =>
    new Promise((resolve) => {
      const socket = connectTcp(Number(new URL(url).port), 'localhost', () => {
        // "%zz" is no valid escape in a path, and the handshake lacks its key; the broken text
        // follows right behind it.
        socket.write(`GET /s/1/%zz HTTP/1.1\r\nUpgrade: websocket\r\nConnection: upgrade\r\n\r\n`);
        socket.end(data);
      });
      // Without `resume` the unread answer would keep the socket from closing. A reset connection
      // counts as an end too.
      socket.on('error', resolve).on('close', resolve).resume();
    });
  const roads = [overSocket, overRest, overTcp];
  for (let i = 0; i < 1000; i += 20) {
    // Twenty at a time, in fifty rounds. The same number picks the road by 3 and the damage by 6,
    // so the socket gets cases 0 and 3, REST 1 and 4, and TCP 2 and 5.
    await Promise.all(Array.from({ length: 20 }, (_, j) => roads[(i + j) % 3](breakText(i + j))));
  }

  // Bodies and messages over their limits.
  const tooMuch = 'x'.repeat(13_000_000);
  // 13,000,000 characters are over `LIMITS.message`, which is 12,000,000.
  await overSocket(tooMuch);
  const refused = await fetch(`${url}/rest/service/logonS`, { method: 'POST', body: tooMuch }).catch(
    () => undefined,
  );
  // The server may hang up while the body is still on its way; `fetch` then fails, and there is no
  // status to see.
  expect([undefined, 413]).toContain(refused?.status);

  const { socket, next } = await connect(user);
  socket.send(good);
  expect(await next()).toMatchObject({ reqId: 1, ClientDbLogPage: { result: true } });
  expect(await command(user, 'WS_CODE_PING_REQUEST')).toMatchObject({ result: true });
});

it('carries out what came before a message that is no command, and nothing behind it', async () => {
  const { socket } = await connect(await signIn(running.url));
  const command = CODES.WS_CODE_REPORT_CLIENT_DB_ERROR_REQUEST;
  const report = (line: string) =>
    JSON.stringify({ clientEvent: { command, reqId: 1, ClientDbError: { DbLog: [line] } } });
  for (const message of [report('before'), 'no command', report('behind')]) socket.send(message);
  // 1007 is the WebSocket code for a message whose content is not valid.
  expect(await new Promise((resolve) => socket.once('close', resolve))).toBe(1007);
  // The quotes belong to the stored line, which is JSON. "behind" was sent too, so its absence
  // shows that nothing after the bad message was carried out.
  expect(running.server.db.all('SELECT Line FROM ClientReport')).toEqual([{ Line: '"before"' }]);
});

it('fails a request whose reply cannot be written, and answers the next one', async () => {
  const user = await signIn(running.url);
  const { socket, next } = await connect(user);
  // The failure is expected to be logged, and would only clutter the output of the tests.
  const log = vi.spyOn(console, 'error').mockReturnValue();
  onTestFinished(() => log.mockRestore());
  // Beyond what a number holds exactly: an earlier version let one in.
  running.server.db.run(
    "INSERT INTO UserRecord VALUES (?, 9007199254740993, 1, '', '', NULL, x'00')",
    Number(user.id),
  );
  const send = (command: number, reqId: number) =>
    socket.send(JSON.stringify({ clientEvent: { command, reqId } }));
  send(CODES.WS_CODE_GET_CLIENT_DB_TRANSACTION_LOGS_REQUEST, 1);
  expect(await next()).toMatchObject({ reqId: 1, ClientDbLogPage: { code: SERVER_ERRORS.failed } });
  send(CODES.WS_CODE_PING_REQUEST, 2);
  expect(await next()).toMatchObject({ reqId: 2, PingResult: { result: true } });
});

it.each([
  ['a tower of lists for its id', `"reqId":${'['.repeat(5000)}${']'.repeat(5000)}`],
  // Reading these would hold up everybody for seconds.
  ['millions of lists', `"reqId":1,"a":${'['.repeat(5e6)}${']'.repeat(5e6)}`],
  ['a million keys', `"reqId":1${Array.from({ length: 1e6 }, (_, i) => `,"${i}":0`).join('')}`],
])('reads no message with %s', (_, fields) => {
  // The tower has only some 10,000 characters, far below `LIMITS.structure`, so its depth has to
  // be noticed as well; the other two are far above that limit.
  expect(parseEvent(`{"clientEvent":{"command":1,${fields}}}`)).toBeUndefined();
});

it('reads long texts, whatever is in them', () => {
  // Five million characters, all inside one text. Quotes and backslashes in it are escaped, and
  // must not be taken for its end, or the brackets would count as structure.
  const event = { command: 1, reqId: 1, text: '"[{,\\'.repeat(1e6) };
  expect(parseEvent(JSON.stringify({ clientEvent: event }))).toEqual(event);
});

it('measures a body that does not tell its length', async () => {
  const post = async (path: string, bytes: number) => {
    // A stream has no known length, so no Content-Length is sent, and the server must count while
    // it reads. `fetch` asks for `duplex` with such a body.
    const body = new Blob(['x'.repeat(bytes)]).stream();
    const request: RequestInit & { duplex: string } = { method: 'POST', body, duplex: 'half' };
    return (await fetch(running.url + path, request)).status;
  };
  // 1,000 bytes are within `LIMITS.stranger` and get as far as being refused for their content;
  // 100,000 are over its 16,000.
  expect(await post(ACCOUNT_CALLS.logon.path, 1_000)).toBe(400);
  expect(await post(ACCOUNT_CALLS.logon.path, 100_000)).toBe(413);
  expect(await post(FORM_COMMAND_PATH, 100_000)).toBe(413);
});

it("keeps the latest of a member's connections", async () => {
  const user = await signIn(running.url);
  const sockets: WebSocket[] = [];
  for (let i = 0; i < LIMITS.sockets + 2; i++) sockets.push((await connect(user)).socket);
  // Seven connections with five allowed: the first two must go, so the first open one is at index
  // 2. The closing takes a moment to arrive, hence the wait.
  await vi.waitFor(() =>
    expect(sockets.map(({ readyState }) => readyState === WebSocket.OPEN).indexOf(true)).toBe(2),
  );
});

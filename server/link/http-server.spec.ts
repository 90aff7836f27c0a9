/*
 * Tests the HTTP server over raw sockets, since `fetch` would neither send many requests ahead of
 * their answers nor stop in the middle of a body. Most tests share one server that offers a folder
 * with a single large script; those that need their own handler, fake timers or a shutdown start
 * another. `ask` writes the requests, and the tests then look at what comes back, what stays open
 * and when the connection ends.
 */
import { fstatSync, mkdtempSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { type AddressInfo, connect } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, it, onTestFinished, vi } from 'vitest';
import { DOWNLOADS } from '#protocol/downloads';
import { LIMITS } from '../limits';
import { type RunningServer } from '../start-server';
import { startTestServer } from '../testing/test-client';
import { createHttpServer } from './http-server';

const appFolder = mkdtempSync(join(tmpdir(), 'raceday-app-'));
const script = join(appFolder, 'main.js');
let running: RunningServer;
beforeAll(async () => {
  // Far more than the buffers of a connection usually hold: an answer that nobody reads stays
  // unfinished, with the file open.
  writeFileSync(script, 'x'.repeat(5_000_000));
  running = await startTestServer({ appFolder });
});
afterAll(async () => {
  await running.close();
  rmSync(appFolder, { recursive: true });
});

/** A connection that has asked so many times, and stays until it is cut. */
function ask({ url }: RunningServer, path: string, times: number, headers = '') {
  const socket = connect({ port: Number(new URL(url).port), host: 'localhost', allowHalfOpen: true });
  socket.on('error', () => {});
  // All requests go out at once, before any answer. The last line break ends the headers, or,
  // where `headers` already holds an empty body, the body after its `0` chunk.
  socket.write(`GET ${path} HTTP/1.1\r\nHost: localhost\r\n${headers}\r\n`.repeat(times));
  return socket;
}

/** How many times this process has it open. */
function timesOpen(path: string): number {
  const { ino } = statSync(path);
  // Compares inodes, as a descriptor does not tell its path. The one that listed the folder is
  // closed again by now, so `fstatSync` may throw, which counts as not open.
  return readdirSync('/dev/fd').filter((descriptor) => {
    try {
      return fstatSync(Number(descriptor)).ino === ino;
    } catch {
      return false;
    }
  }).length;
}

it.each([
  ['one each', 100, 1],
  ['many on a connection', 3, 1 + LIMITS.waiting],
])('leaves no file open for requests that were given up early: %s', async (_, connections, requests) => {
  await Promise.all(
    Array.from({ length: connections }, async () => {
      const socket = ask(running, '/main.js', requests);
      // The callback of the empty write comes after the requests have been handed to the system.
      // Destroyed sooner, the socket would drop them unsent.
      await new Promise((resolve) => socket.write('', resolve));
      socket.destroy();
    }),
  );
  // It comes after them.
  await (await fetch(`${running.url}/main.js`)).text();
  await vi.waitFor(() => expect(timesOpen(script)).toBe(0));
});

// One request is being answered while up to `LIMITS.waiting` queue behind it, so one more than the
// limit still passes. The next finds the queue full, and the whole connection goes before even the
// first answer is out.
it.each([
  ['answers those who ask a moment early', 1 + LIMITS.waiting, 1 + LIMITS.waiting, ''],
  ['hangs up on those who ask without end', 5 * LIMITS.waiting, 0, ''],
  ['answers those whose proxy adds an empty body', 2, 2, 'Transfer-Encoding: chunked\r\n\r\n0\r\n'],
])('%s', async (_, requests, answers, rest) => {
  // One byte of the script for each request keeps the answers short, and their status 206 makes
  // them easy to count.
  const socket = ask(running, '/main.js', requests, `Range: bytes=0-0\r\n${rest}`);
  onTestFinished(() => void socket.destroy());
  let text = '';
  const isOver = new Promise((resolve) => socket.once('end', resolve).once('close', resolve));
  const isAnswered = new Promise<void>((resolve) =>
    socket.on('data', (piece) => {
      text += String(piece);
      // Splitting gives one part more than there are matches: two answers make three parts. The
      // text is gathered first because a piece may end in the middle of the words.
      if (text.split('206 Partial').length > requests) resolve();
    }),
  );
  await Promise.race([isOver, isAnswered]);
  expect(text.split('206 Partial').length - 1).toBe(answers);
});

it.each(['GET', 'HEAD'])(
  'hears no more than the first crumb of a body that comes with a %s',
  async (method) => {
    const { http, close } = createHttpServer(() => new Response());
    onTestFinished(close);
    let crumbs = 0;
    // This listener comes after the server's own, which destroys the request at its first piece of
    // body. That piece is still counted here, and no other follows.
    http.on('request', (request) => request.on('data', () => crumbs++));
    await new Promise<void>((resolve) => http.listen(0, resolve));
    const socket = connect({ port: (http.address() as AddressInfo).port, host: 'localhost' });
    const closed = new Promise((resolve) => socket.once('close', resolve).on('error', () => {}));
    socket.resume();
    socket.write(`${method} / HTTP/1.1\r\nHost: localhost\r\nTransfer-Encoding: chunked\r\n\r\n`);
    socket.write('1\r\nx\r\n'.repeat(5_000));
    await closed;
    expect(crumbs).toBe(1);
  },
);

it.each(['GET', 'HEAD'])('tells whoever watches over it with a %s that it is well', async (method) => {
  expect((await fetch(`${running.url}/health`, { method })).status).toBe(200);
});

it.each(['/nowhere', '/s7.4.0/1/wrong'])(
  'closes while somebody stays whom it gave no web socket at %s',
  async (path) => {
    const server = await startTestServer();
    const upgrade = `Connection: Upgrade\r\nUpgrade: websocket\r\nSec-WebSocket-Version: 13\r\nSec-WebSocket-Key: ${'x'.repeat(22)}==\r\n`;
    // `ask` keeps its side open even when the server ends the other, so `close` can't wait for
    // this socket to leave: it has to destroy it when `FAREWELL`, two seconds, is over.
    const socket = ask(server, path, 1, upgrade);
    onTestFinished(() => void socket.destroy());
    await new Promise((resolve) => socket.once('data', resolve));
    const start = Date.now();
    await server.close();
    // Left to itself, a web socket waits half a minute for the other side to close.
    expect(Date.now() - start).toBeLessThan(25_000);
  },
);

it.each([
  ['takes a backup', DOWNLOADS.userFileUpload, 'HTTP/1.1 200 OK'],
  ['takes a memo', `${DOWNLOADS.voiceMemos}/42`, 'HTTP/1.1 200 OK'],
  ['cuts off a command', '/rest', ''],
])('%s that needs ten minutes on a weak line', async (_, path, answered) => {
  const { http, close } = createHttpServer(async (request) => new Response(await request.text()));
  onTestFinished(close);
  await new Promise<void>((resolve) => http.listen(0, resolve));
  // Only now, with the server listening, and before the request comes, so that the timer in
  // `limitArrival` is a fake one.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  const socket = connect({ port: (http.address() as AddressInfo).port, host: 'localhost' });
  const answer = new Promise((resolve) => socket.once('data', resolve).once('close', () => resolve('')));
  const arrived = new Promise((resolve) => http.once('request', resolve));
  socket.write(`POST ${path} HTTP/1.1\r\nHost: localhost\r\nContent-Length: 10\r\n\r\nfirst`);
  await arrived;
  // Ten minutes are twice `ARRIVAL`: the command's connection is destroyed and its answer stays
  // empty. The two upload paths get no such timer, and their ten bytes become whole with `later`.
  vi.advanceTimersByTime(600_000);
  socket.write('later');
  expect(String(await answer).split('\r\n')[0]).toBe(answered);
});

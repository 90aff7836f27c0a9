/*
 * Runs Downloads.stream against a local HTTP server that plays scripted replies. A test fills
 * `answers`; the server takes one per request and notes its Range header in `asked`. The helper
 * `download` joins the pieces, and the tests check bytes, errors or the number of requests to tell
 * resuming, retrying and giving up apart.
 */
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { gzipSync } from 'node:zlib';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { Downloads, type DownloadOptions } from './downloads';

const FILE = Uint8Array.from({ length: 300_000 }, (_, i) => (i * 31) % 251);

type Answer = (request: IncomingMessage, reply: ServerResponse) => void;
let answers: Answer[];
let asked: (string | undefined)[];
let address: string;

const server = createServer((request, reply) => {
  asked.push(request.headers.range);
  answers.shift()!(request, reply);
});

beforeEach(async () => {
  asked = [];
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  address = `http://127.0.0.1:${(server.address() as AddressInfo).port}/file`;
});

afterEach(() => {
  server.close();
});

/** Sends the first bytes and then loses the connection. */
const broken =
  (headers: Record<string, string | number>, body: Uint8Array, at: number): Answer =>
  (_, reply) => {
    reply.writeHead(200, headers);
    // Destroys the connection only after the write has been handed on, so that the client can
    // receive a beginning to resume from.
    reply.write(body.subarray(0, at), () => setImmediate(() => reply.destroy()));
  };

const whole =
  (tag = '"a"'): Answer =>
  (_, reply) =>
    reply.writeHead(200, { etag: tag, 'content-length': FILE.length }).end(FILE);

/**
 * For a start of 90,000 it announces 210,000 bytes; the client adds what it has and arrives at
 * 300,000 again.
 */
const rest: Answer = ({ headers }, reply) => {
  const start = Number(/\d+/.exec(headers.range!)![0]);
  reply.writeHead(206, { etag: '"a"', 'content-length': FILE.length - start }).end(FILE.subarray(start));
};

async function download(options: DownloadOptions = {}): Promise<Uint8Array> {
  const downloads = new Downloads();
  // Still three entries, since their number sets how many retries are allowed; only the waiting is
  // shortened.
  downloads.retryMs = [1, 1, 1];
  const pieces: Uint8Array[] = [];
  for await (const piece of downloads.stream(address, options)) pieces.push(piece);
  return Buffer.concat(pieces);
}

const refuse =
  (status: number): Answer =>
  (_, reply) =>
    reply.writeHead(status).end();

const plain = { etag: '"a"', 'content-length': FILE.length };
/**
 * The client strips the -gz from this tag, so it matches the plain tag that `rest` sends.
 */
const packed = { etag: '"a-gz"', 'content-encoding': 'gzip' };

it.each<[string, Answer[], boolean]>([
  ['goes on where the connection broke', [broken(plain, FILE, 90_000), rest], true],
  [
    'takes the whole file again from a server that gives no parts',
    [broken(plain, FILE, 90_000), whole()],
    false,
  ],
  [
    'goes on plainly after a packed beginning',
    [broken(packed, gzipSync(FILE, { level: 0 }), 200_000), rest],
    true,
  ],
])('%s', async (_, steps, isPart) => {
  answers = steps;
  const seen: number[] = [];
  const file = await download({ bytes: FILE.length, onProgress: (loaded: number) => seen.push(loaded) });
  expect(Buffer.compare(file, FILE)).toBe(0);
  expect(asked).toHaveLength(2);
  // The offset is left open: it depends on how much the client had read before the break.
  if (isPart) expect(asked[1]).toMatch(/^bytes=\d+-$/);
  expect(seen).toEqual([...seen].sort((a, b) => a - b));
  expect(seen.at(-1)).toBe(FILE.length);
});

it('keeps what has arrived through a longer time without a connection', async () => {
  // One break and eight refusals make nine failures, below the 15 (3 pauses plus 12) allowed once
  // bytes have arrived.
  answers = [broken(plain, FILE, 90_000), ...Array(8).fill(refuse(503)), rest];
  expect(Buffer.compare(await download(), FILE)).toBe(0);
  expect(asked).toHaveLength(10);
});

it('never mixes two versions of a file', async () => {
  // The new tag raises a 412, which counts as final like other statuses below 500, so no third
  // answer is needed.
  answers = [broken(plain, FILE, 90_000), whole('"b"')];
  await expect(download()).rejects.toMatchObject({ name: 'TransferError', status: 412 });
});

it('gives up at once on a refusal, and after three more attempts on a server that is down', async () => {
  answers = [refuse(401)];
  await expect(download()).rejects.toMatchObject({ status: 401 });
  answers = [503, 503, 503, 503].map(refuse);
  await expect(download()).rejects.toMatchObject({ status: 503 });
  // One request for the 401 and four for the 503s: `asked` is emptied only between tests.
  expect(asked).toHaveLength(5);
});

it('takes no sign-in page for a picture, and asks once for somebody who waits', async () => {
  answers = [(_, reply) => reply.writeHead(200, { 'content-type': 'text/html' }).end('<h1>Wi-Fi</h1>')];
  await expect(download({ type: 'image/' })).rejects.toThrow('text/html');
  answers = [refuse(503)];
  await expect(download({ isOnce: true })).rejects.toMatchObject({ status: 503 });
  expect(asked).toHaveLength(2);
});

it('stops when it is told to', async () => {
  const stop = new AbortController();
  // The reply is never ended, so the abort from the first progress call is what stops the
  // download.
  answers = [(_, reply) => reply.writeHead(200, plain).write(FILE.subarray(0, 9000))];
  const options = { signal: stop.signal, onProgress: () => stop.abort(new Error('enough')) };
  await expect(download(options)).rejects.toThrow('enough');
  expect(asked).toHaveLength(1);
});

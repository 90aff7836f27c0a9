import { createReadStream } from 'node:fs';
import { stat } from 'node:fs/promises';
import { extname, join } from 'node:path';
import { ReadableStream } from 'node:stream/web';
import { type HttpBindings } from '@hono/node-server';
import { type Context } from 'hono';

const TYPES: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.csv': 'text/csv; charset=utf-8',
  '.gif': 'image/gif',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json',
  '.mjs': 'text/javascript; charset=utf-8',
  '.mp3': 'audio/mpeg',
  '.mp4': 'video/mp4',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.txt': 'text/plain; charset=utf-8',
  '.wasm': 'application/wasm',
  '.wav': 'audio/wav',
  '.webmanifest': 'application/manifest+json',
  '.woff2': 'font/woff2',
  '.zip': 'application/zip',
};

/** The file's path, when `path` names one inside the folder: every part must be a plain name. */
export function fileIn(folder: string, path: string): string | undefined {
  const parts = path.split('/');
  return parts.every((part) => /^[\w@-][\w@.+-]*$/.test(part)) ? join(folder, ...parts) : undefined;
}

/** Whether the browser unpacks it. "gzip;q=0" says that it does not. */
export function unpacks({ req }: Context, encoding: string): boolean {
  const accepted = new RegExp(`\\b${encoding}\\b(?:\\s*;\\s*q=([\\d.]+))?`, 'i');
  const [found, weight = 1] = accepted.exec(req.header('accept-encoding') ?? '') ?? [];
  return found !== undefined && Number(weight) > 0;
}

/** How a browser may have a file packed, the shortest first, and how the name of the packed one ends. */
const PACKINGS = [
  ['br', '.br'],
  ['gzip', '.gz'],
];

/** Sends a file packed where that lies beside it, as the build leaves the long ones. */
export async function sendPacked(
  context: Context,
  path: string | undefined,
  headers: Record<string, string>,
): Promise<Response> {
  const common = { Vary: 'Accept-Encoding', 'Content-Type': typeOf(path), ...headers };
  const [encoding, ending] = PACKINGS.find(([name]) => unpacks(context, name)) ?? [];
  if (path && encoding) {
    const packed = await sendFile(context, path + ending, { ...common, 'Content-Encoding': encoding });
    if (packed.status !== 404) return packed;
  }
  return sendFile(context, path, common);
}

/** Streams a file, whole or the one piece that a Range header asks for. */
export async function sendFile(
  context: Context,
  path: string | undefined,
  headers: Record<string, string> = {},
): Promise<Response> {
  const file = path === undefined ? undefined : await stat(path).catch(() => undefined);
  if (!file?.isFile()) return context.text('Not found', 404);
  const etag = headers['ETag'] ?? `"${file.size.toString(36)}-${Math.trunc(file.mtimeMs).toString(36)}"`;
  const common = {
    'Content-Type': typeOf(path),
    'Cache-Control': 'no-cache',
    ETag: etag,
    ...headers,
  };
  if (context.req.header('if-none-match') === etag) return context.body(null, 304, common);

  const range = pieceOf(context, file.size, etag);
  if (range === 'beyond') return context.body(null, 416, { 'Content-Range': `bytes */${file.size}` });
  const { start, end } = range ?? { start: 0, end: file.size - 1 };
  const body =
    file.size === 0 || context.req.method === 'HEAD'
      ? null
      : ReadableStream.from(piecesOf(path!, { start, end }, context.env as HttpBindings));
  const partial = range && { 'Content-Range': `bytes ${start}-${end}/${file.size}` };
  return context.body(body as globalThis.ReadableStream, range ? 206 : 200, {
    'Accept-Ranges': 'bytes',
    ...common,
    ...partial,
    'Content-Length': String(end - start + 1),
  });
}

const typeOf = (path = '') => TYPES[extname(path)] ?? 'application/octet-stream';

/** Opens the file when it is first read, and not for somebody who has gone: nobody would hear of that again. */
async function* piecesOf(
  path: string,
  range: { start: number; end: number },
  { outgoing }: HttpBindings,
): AsyncGenerator<Uint8Array> {
  if (!outgoing.destroyed) yield* createReadStream(path, range) as AsyncIterable<Buffer>;
}

function pieceOf(
  context: Context,
  size: number,
  etag: string,
): { start: number; end: number } | 'beyond' | undefined {
  const [, first, last] = /^bytes=(\d*)-(\d*)$/.exec(context.req.header('range') ?? '') ?? [];
  const condition = context.req.header('if-range');
  if ((!first && !last) || (condition && condition !== etag)) return undefined;
  const start = first ? Number(first) : Math.max(0, size - Number(last));
  const end = first && last ? Math.min(Number(last), size - 1) : size - 1;
  return start > end ? 'beyond' : { start, end };
}

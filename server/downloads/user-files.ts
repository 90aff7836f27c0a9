import { createHash } from 'node:crypto';
import { createWriteStream } from 'node:fs';
import { mkdir, open, readdir, readFile, rename, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { Readable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import { Hono } from 'hono';
import { bodyLimit } from 'hono/body-limit';
import { SERVER_ERRORS } from '#protocol/commands';
import { DOWNLOADS, type UserFileInfo } from '#protocol/downloads';
import { type AppServer } from '../app-server';
import { requireSignIn, signedOut, type SignedIn } from '../link/require-sign-in';
import { wallTime } from '../season/clock';
import { SEASON_FILES } from '../season/server-tables';
import { fileIn, sendFile } from './send-file';

const MAX_ARCHIVE = 200_000_000;
const KEPT = 3;

export const backupFolder = (dataDir: string, userId: number): string =>
  join(dataDir, 'user-files', String(userId));

/** The users' own files: the empty template, the backups that each device uploads, voice memos. */
export function userFiles(server: AppServer): Hono<SignedIn> {
  const folderOf = (userId: number) => backupFolder(server.dataDir, userId);
  const routes = new Hono<SignedIn>();

  routes.get(DOWNLOADS.userFileTemplate, (context) =>
    sendFile(context, join(server.season.folder, SEASON_FILES.userTemplate)),
  );

  routes.get(DOWNLOADS.userFileInfo, requireSignIn(server), async (context) => {
    const { userId } = context.var;
    const asked = context.req.query('userId');
    if (asked !== undefined && asked !== String(userId)) {
      return context.json({ result: false, code: SERVER_ERRORS.requestInvalid }, 403);
    }
    const [latest] = await backups(folderOf(userId));
    const info: UserFileInfo = latest
      ? (JSON.parse(await readFile(join(folderOf(userId), `${latest}.json`), 'utf8')) as UserFileInfo)
      : { result: false, code: null };
    return context.json(info);
  });

  routes.post(
    DOWNLOADS.userFileUpload,
    requireSignIn(server),
    bodyLimit({ maxSize: MAX_ARCHIVE }),
    async (context) => {
      const { userId } = context.var;
      const folder = folderOf(userId);
      await mkdir(folder, { recursive: true });
      const name = `${dateName(server.now())}.zip`;
      const received = await receive(context.req.raw.body, join(folder, `${name}.part`));
      if (!received) return context.json({ result: false, code: SERVER_ERRORS.requestInvalid }, 400);
      if (context.var.isOver()) {
        await rm(join(folder, `${name}.part`));
        return signedOut(server, context);
      }
      const lastId = Number(context.req.query('lastId')) || 0;
      const info: UserFileInfo = { result: true, path: `/clientdb/backup/${name}`, ...received, lastId };
      await writeFile(join(folder, `${name}.json`), JSON.stringify(info));
      await rename(join(folder, `${name}.part`), join(folder, name));
      for (const old of (await backups(folder)).slice(KEPT)) {
        await Promise.all([old, `${old}.json`].map((file) => rm(join(folder, file), { force: true })));
      }
      return context.json(info);
    },
  );

  routes.get('/clientdb/backup/:name', requireSignIn(server), (context) =>
    sendFile(context, fileIn(folderOf(context.var.userId), context.req.param('name'))),
  );

  routes.get(`${DOWNLOADS.voiceMemos}/:name`, requireSignIn(server), (context) => {
    const memo = server.db.get<{ Content: Uint8Array }>(
      "SELECT Content FROM UserFile WHERE UserID = ? AND Kind = 'memo' AND Name = ?",
      context.var.userId,
      context.req.param('name'),
    );
    return memo
      ? context.body(Buffer.from(memo.Content), 200, { 'Content-Type': 'application/octet-stream' })
      : context.text('Not found', 404);
  });
  return routes;
}

/** Names of the whole backups, newest first. */
async function backups(folder: string): Promise<string[]> {
  const names = await readdir(folder).catch(() => []);
  return names
    .filter((name) => name.endsWith('.zip'))
    .sort()
    .reverse();
}

/** Year to second in Hong Kong, joined by "-". */
function dateName(now: number): string {
  return wallTime(now).replace(/\D/g, '-');
}

/** Writes the archive to the disk for good; nothing when it is none. */
async function receive(
  body: ReadableStream | null,
  path: string,
): Promise<{ bytes: number; sha256: string } | undefined> {
  const hash = createHash('sha256');
  let bytes = 0;
  let head = '';
  const source = Readable.fromWeb((body ?? new Blob([]).stream()) as Parameters<typeof Readable.fromWeb>[0]);
  source.on('data', (piece: Buffer) => {
    if (bytes === 0) head = piece.toString('latin1', 0, 2);
    bytes += piece.length;
    hash.update(piece);
  });
  try {
    await pipeline(source, createWriteStream(path, { mode: 0o600 }));
    if (head !== 'PK') throw new Error('no archive');
  } catch {
    await rm(path, { force: true });
    return undefined;
  }
  const file = await open(path);
  await file.sync().finally(() => file.close());
  return { bytes, sha256: hash.digest('hex') };
}

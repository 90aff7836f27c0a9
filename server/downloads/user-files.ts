/*
 * Hands out the empty user file, and takes in and returns the backups and voice memos of signed-in
 * members. A backup goes first to a part file, then gets its description, and only then its final
 * name, by which the listing finds it. That order, together with the set of members who are
 * sending, keeps half an upload from ever being listed. Memos go to the database instead, in the
 * turn of their member.
 */
import { createHash } from 'node:crypto';
import { mkdir, open, readdir, readFile, rename, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { Hono, type Context } from 'hono';
import { HTTPException } from 'hono/http-exception';
import { SERVER_ERRORS } from '#protocol/commands';
import { DOWNLOADS, type UserFileInfo } from '#protocol/downloads';
import { type AppServer } from '../app-server';
import { Refusal } from '../commands/handler';
import { keepMemo } from '../commands/recordings';
import { LIMITS } from '../limits';
import { bodiesOfMembers, useBody } from '../link/body';
import { requireSignIn, signedOut, type SignedIn } from '../link/require-sign-in';
import { inTurn } from '../link/turns';
import { wallTime } from '../season/clock';
import { SEASON_FILES } from '../season/server-tables';
import { hasRoom } from '../store/room';
import { fileIn, sendFile } from './send-file';
import { sendStored } from './send-stored';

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
    // Naming a user is optional, but it has to be the one who is signed in. The number is compared
    // as text, since a query holds nothing else.
    if (asked !== undefined && asked !== String(userId)) {
      return context.json({ result: false, code: SERVER_ERRORS.requestInvalid }, 403);
    }
    // The list is newest first, so the first name is the latest; without a backup there is none,
    // and the reply says `result: false`.
    const [latest] = await backups(folderOf(userId));
    const info: UserFileInfo = latest
      ? (JSON.parse(await readFile(join(folderOf(userId), `${latest}.json`), 'utf8')) as UserFileInfo)
      : { result: false, code: null };
    return context.json(info);
  });

  /** Whose device is sending one. */
  const sending = new Set<number>();
  routes.post(DOWNLOADS.userFileUpload, requireSignIn(server), async (context) => {
    const { userId } = context.var;
    // The device has lost its line, and tries once more in some minutes.
    if (sending.has(userId)) return context.json({ result: false, code: SERVER_ERRORS.failed }, 409);
    // There is no await between the check and this line, so two requests of one member cannot both
    // pass.
    sending.add(userId);
    try {
      return await keepBackup(context, folderOf(userId));
    } finally {
      // Also after a failed upload, or the member could send no other until the server starts
      // again.
      sending.delete(userId);
    }
  });

  // The folder comes from the sign-in and not from the request. For a name that is not plain,
  // `fileIn` gives nothing, and `sendFile` makes a 404 of that.
  routes.get('/clientdb/backup/:name', requireSignIn(server), (context) =>
    sendFile(context, fileIn(folderOf(context.var.userId), context.req.param('name'))),
  );

  routes.get(`${DOWNLOADS.voiceMemos}/:name`, requireSignIn(server), async (context) => {
    const { userId } = context.var;
    const memo = { userId, kind: 'memo', name: context.req.param('name') } as const;
    const headers = { 'Content-Type': 'application/octet-stream' };
    return (
      (await sendStored(context, String(userId), server.db, memo, headers)) ?? context.text('Not found', 404)
    );
  });
  // Beside the socket a long one holds up nothing else that its sender asks.
  const useBodyOfMember = bodiesOfMembers();
  routes.post(`${DOWNLOADS.voiceMemos}/:name`, requireSignIn(server), (context) =>
    useBodyOfMember(context, LIMITS.memo, (sound) =>
      inTurn(String(context.var.userId), () => {
        // The sign-in may have ended while the sound came in or waited for its turn, so it is
        // looked at again right before anything is kept.
        if (context.var.isOver()) return signedOut(server, context);
        try {
          return context.json(keepMemo(context.var, context.req.param('name'), sound));
        } catch (error) {
          // A refusal is an ordinary reply with its code, under status 200; whatever else goes
          // wrong is passed on.
          if (!(error instanceof Refusal)) throw error;
          return context.json({ result: false, code: error.code });
        }
      }),
    ),
  );
  return routes;
}

/**
 * Keeps one upload as the newest backup and removes those beyond `KEPT`. The part file has the
 * same name each time, so a member may have only one call running, which `sending` sees to.
 */
async function keepBackup(context: Context<SignedIn>, folder: string): Promise<Response> {
  const { server, isOver } = context.var;
  const name = `${dateName(server.now())}.zip`;
  const part = join(folder, 'upload.part');
  await mkdir(folder, { recursive: true });
  try {
    const received = await receive(context, part);
    if (!received) return context.json({ result: false, code: SERVER_ERRORS.requestInvalid }, 400);
    // A long upload can outlast its sign-in. Nothing has its final name yet, and the `finally`
    // below removes the part.
    if (isOver()) return signedOut(server, context);
    // A missing `lastId`, or one that is no number, counts as 0.
    const lastId = Number(context.req.query('lastId')) || 0;
    const info: UserFileInfo = { result: true, path: `/clientdb/backup/${name}`, ...received, lastId };
    // The description has to be there before the archive gets its name: `backups` goes by ".zip",
    // and the info route reads the ".json" of what it finds.
    await writeFile(join(folder, `${name}.json`), JSON.stringify(info));
    await rename(part, join(folder, name));
    // With a fourth backup just renamed, the slice holds one name, the oldest, and it goes
    // together with its description.
    for (const old of (await backups(folder)).slice(KEPT)) {
      await Promise.all([old, `${old}.json`].map((file) => rm(join(folder, file), { force: true })));
    }
    return context.json(info);
  } finally {
    // After a successful rename there is no part any more, and `force` lets that pass.
    await rm(part, { force: true });
  }
}

/** Names of the whole backups, newest first. */
async function backups(folder: string): Promise<string[]> {
  // Before the first upload there is no folder, which counts as no backups. Descriptions end in
  // ".zip.json" and the part in ".part", so the filter passes over both.
  const names = await readdir(folder).catch(() => []);
  return names
    .filter((name) => name.endsWith('.zip'))
    .sort()
    .reverse();
}

/** Year to second in Hong Kong, joined by "-". */
function dateName(now: number): string {
  // Each character that is no digit becomes "-", so the name holds only what `fileIn` lets through
  // when it is fetched.
  return wallTime(now).replace(/\D/g, '-');
}

/** Writes the archive to the disk for good; nothing when it is none. */
async function receive(
  context: Context,
  path: string,
): Promise<{ bytes: number; sha256: string } | undefined> {
  const hash = createHash('sha256');
  let bytes = 0;
  let head = '';
  // "w" empties what a broken-off upload may have left under this name.
  const file = await open(path, 'w', 0o600);
  try {
    await useBody(context, LIMITS.backup, async (piece) => {
      // Asked before each piece, as the disk can fill up while a long upload runs. The exception
      // leaves through both `finally` blocks, so the file is closed and then removed.
      if (!hasRoom(path)) throw new HTTPException(507);
      head ||= piece.toString('latin1', 0, 2);
      bytes += piece.length;
      hash.update(piece);
      await file.appendFile(piece);
    });
    // The data must be on the disk before `keepBackup` renames the file, or a power cut could
    // leave a finished name on an unfinished archive.
    await file.sync();
  } finally {
    await file.close();
  }
  // An empty body leaves `head` empty and so counts as no archive, which `keepBackup` answers with
  // a 400.
  return head.startsWith('PK') ? { bytes, sha256: hash.digest('hex') } : undefined;
}

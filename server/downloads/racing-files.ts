/*
 * Serves the season's data files packed, and stretches of its change log as JSON. The routes share
 * one map of packed files, and the info routes give out addresses that the download route then
 * resolves by name in the same map. A log stretch is put together while it is sent: each pull
 * reads one more piece, starting after the last entry of the piece before.
 */
import { join } from 'node:path';
import { Hono } from 'hono';
import { DOWNLOADS, type DownloadInfo, type TrackworkDownload } from '#protocol/downloads';
import { RACING_FILE } from '#protocol/schema/index';
import { type DbLogFileEntry } from '#protocol/sync';
import { type AppServer } from '../app-server';
import { requireSignIn, type SignedIn } from '../link/require-sign-in';
import { inTurn } from '../link/turns';
import { type Season } from '../racing/season';
import { SEASON_FILES } from '../season/server-tables';
import { PackedFile } from './packed-file';

const LOG_PIECE = 1000;

/** The racing data that a device fetches whole. */
export function racingFiles(server: AppServer): Hono<SignedIn> {
  const { season } = server;
  const names = [RACING_FILE, SEASON_FILES.trackwork, SEASON_FILES.trackworkText];
  const files = new Map(names.map((name) => [name, new PackedFile(join(season.folder, name))]));
  // The first device should not have to wait for the packing.
  files
    .get(RACING_FILE)!
    .info()
    .catch((error: unknown) => console.error('The racing file cannot be packed:', error));

  const infoOf = async (name: string): Promise<DownloadInfo> => {
    const info = await files.get(name)!.info();
    // The start of the hash makes the address change with the content, so a copy kept under an old
    // address is not taken for the new file.
    return { path: `/download/${name}?v=${info.sha256.slice(0, 12)}`, ...info };
  };

  const routes = new Hono<SignedIn>();
  // Hono runs handlers in the order they were added, so these checks have to stand before the
  // routes that they cover.
  routes.use('/download/*', requireSignIn(server));
  routes.use(DOWNLOADS.trackworkInfo, requireSignIn(server));
  routes.get(DOWNLOADS.racingInfo, async (context) => context.json(await infoOf(RACING_FILE)));
  routes.get(DOWNLOADS.trackworkInfo, async (context) => {
    const all = await Promise.all([infoOf(SEASON_FILES.trackwork), infoOf(SEASON_FILES.trackworkText)]);
    const reply: TrackworkDownload = { dbPath: all[0].path, dbPath2: all[1].path, files: all };
    return context.json(reply);
  });
  routes.get(`${DOWNLOADS.changeLog}/:name{\\d+-\\d+\\.json}`, (context) => {
    // "5-20.json" splits into "5", "20" and "json"; the third becomes NaN and is dropped.
    const [from, to] = context.req.param('name').split(/[-.]/).map(Number);
    return context.body(logFile(season, from, to, String(context.var.userId)), 200, {
      'Content-Type': 'application/json',
    });
  });
  routes.get('/download/:name', (context) => {
    // The name is only a key of the map, so it never becomes part of a path; an unknown one gets a
    // 404.
    const file = files.get(context.req.param('name'));
    return file ? file.send(context) : context.text('Not found', 404);
  });
  return routes;
}

/** The entries after `from` up to `to`, read as fast as the device takes them and its member has a turn. */
function logFile(season: Season, from: number, to: number, asker: string): ReadableStream<Uint8Array> {
  let id = from;
  return new ReadableStream({
    pull: (controller) =>
      inTurn(asker, () => {
        const entries = season.logAfter(id, LOG_PIECE).filter((entry) => entry.id <= to);
        const rows = entries.map(({ id, mode, ordinal, query }): DbLogFileEntry => [
          id,
          mode,
          ordinal,
          query,
        ]);
        const text = rows.map((row) => JSON.stringify(row)).join(',\n');
        // An empty later piece must not bring a comma, or the list would end in ",]" and be no
        // JSON.
        const opening = id === from ? '[' : text && ',\n';
        // A piece that is not full ends the list. With exactly 1,000 entries in the stretch, the
        // first pull sends them all without "]", and the second finds none and sends "]" alone. An
        // empty stretch gives "[]".
        const isLast = entries.length < LOG_PIECE;
        controller.enqueue(Buffer.from(opening + text + (isLast ? ']' : '')));
        if (isLast) controller.close();
        else id = entries[entries.length - 1].id;
      }),
  });
}

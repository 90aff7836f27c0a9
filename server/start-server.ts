import { mkdirSync } from 'node:fs';
import { type AddressInfo } from 'node:net';
import { join } from 'node:path';
import { type Contacts, type InstallationLists, type StickerLinks } from '#protocol/notices';
import { ActivationCodes } from './accounts/activation-codes';
import { clearClosedAccounts } from './accounts/closed-accounts';
import { passOverLostAccounts } from './accounts/lost-accounts';
import { Outbox } from './accounts/outbox';
import { type AppServer } from './app-server';
import { commandTable } from './commands/table';
import { drawControlToken, type Place, writeControlKey } from './control/control-door';
import { createHttpServer } from './link/http-server';
import { openSocketDoor } from './link/socket-door';
import { Sockets } from './link/sockets';
import { startOdds } from './odds/player';
import { noticesOfTheDay } from './racing/notices';
import { Season } from './racing/season';
import { repeat } from './repeat';
import { routes } from './routes';
import { Database } from './store/database';
import { TABLES } from './store/tables';
import { version as LATEST } from '../package.json';

export interface ServerOptions {
  /** 0 takes a free one. */
  port?: number;
  /** In place of a port. */
  place?: Place;
  /** Belongs to one running server at a time. */
  dataDir: string;
  /** What `makeSeason` wrote. */
  seasonFolder: string;
  /** The built app; without it only the server's own doors answer. */
  appFolder?: string;
  /** Address that messages name; http://localhost:<port> unless set. */
  publicUrl?: string;
  /** Header in which the proxy in front names the address of a sender; without it no header counts. */
  proxyHeader?: string;
  /** Apps that start get the notices of the sample day. They open over the page, so tests and measurements want none. */
  hasNotices?: boolean;
  /** Nobody is on them unless set. */
  lists?: InstallationLists;
  contacts?: Contacts;
  stickerLinks?: StickerLinks;
  /** Milliseconds since the epoch. */
  now?: () => number;
  print?: (line: string) => void;
}

export interface RunningServer {
  /** Without a trailing "/". */
  url: string;
  server: AppServer;
  close(): Promise<void>;
}

/** Apps below the first must be updated; up to the second they are advised to. */
const [MINIMAL, RECOMMENDED] = ['7.3.0', '7.3.9'];
/** How often the day's planned entries are looked through. */
const TICK = 2_000;

/** Opens the data, plays the day and its odds, and lets the apps in. */
export async function startServer(options: ServerOptions): Promise<RunningServer> {
  const { dataDir, place, now = Date.now, print = console.log } = options;
  mkdirSync(dataDir, { recursive: true, mode: 0o700 });
  const db = new Database(join(dataDir, 'server.db'));
  db.exec(TABLES);
  passOverLostAccounts(db, dataDir);
  const season = new Season(options.seasonFolder);
  const sockets = new Sockets();
  const odds = startOdds({
    season,
    now,
    broadcastFrame: (frame) => sockets.broadcastFrame(frame),
    broadcast: (code, payload) => sockets.broadcast(code, payload),
  });
  season.onResult = odds.announceResult;
  season.onRunnersChange = (raceNum) => {
    odds.changeRunners(raceNum);
    sockets.broadcast('WS_CODE_BROADCAST_RUNNERS_CHANGED', {});
  };

  let publicUrl = options.publicUrl ?? '';
  const server: AppServer = {
    dataDir,
    db,
    season,
    sockets,
    now,
    commands: commandTable(odds.commands),
    lists: options.lists ?? { frequentUsers: [], reportingUsers: [] },
    contacts: options.contacts ?? {},
    stickerLinks: options.stickerLinks ?? {},
    live: {
      appVersions: [MINIMAL, RECOMMENDED, LATEST].join('-'),
      notices: options.hasNotices ? noticesOfTheDay(season, RECOMMENDED) : [],
    },
    controlToken: place?.token ?? drawControlToken(),
    codes: new ActivationCodes(now),
    outbox: new Outbox(dataDir, print),
    get publicUrl() {
      return publicUrl;
    },
    baseUrlOf: (requestUrl) => options.publicUrl ?? new URL(requestUrl).origin,
    proxyHeader: options.proxyHeader,
  };

  const { http, close: closeHttp } = createHttpServer(routes(server, options.appFolder).fetch);
  openSocketDoor(http, server);
  await new Promise<void>((resolve, reject) => {
    http.once('error', reject);
    http.listen(place?.socket ?? options.port, resolve);
  });
  const url = `http://localhost:${(http.address() as AddressInfo).port}`;
  publicUrl ||= url;
  writeControlKey(dataDir, { url, token: server.controlToken, pid: process.pid });
  void clearClosedAccounts(server);
  const stopDay = repeat('The plan of the day', TICK, () => season.publishDue(now()));

  return {
    url,
    server,
    async close() {
      stopDay();
      odds.stop();
      sockets.close();
      await closeHttp();
      season.close();
      db.close();
    },
  };
}

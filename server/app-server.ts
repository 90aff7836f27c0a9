import {
  type Contacts,
  type InstallationLists,
  type ServerNotice,
  type StickerLinks,
} from '#protocol/notices';
import { type ActivationCodes } from './accounts/activation-codes';
import { type Outbox } from './accounts/outbox';
import { type Handler } from './commands/handler';
import { type Sockets } from './link/sockets';
import { type Season } from './racing/season';
import { type Database } from './store/database';

/** What every door and command of the running server works with. */
export interface AppServer {
  readonly dataDir: string;
  /** Accounts and what their owners keep here. */
  readonly db: Database;
  readonly season: Season;
  readonly sockets: Sockets;
  /** By request code. */
  readonly commands: ReadonlyMap<number, Handler>;
  readonly codes: ActivationCodes;
  readonly outbox: Outbox;
  /** Address to write into messages: never taken from a request, whose sender could name any host. */
  readonly publicUrl: string;
  /** Address under which the sender of a request reaches this server. */
  baseUrlOf(requestUrl: string): string;
  /** Where the proxy in front writes the address of a sender. */
  readonly proxyHeader?: string;
  readonly lists: InstallationLists;
  readonly contacts: Contacts;
  readonly stickerLinks: StickerLinks;
  readonly live: LiveSettings;
  /** What the control command shows. */
  readonly controlToken: string;
  now(): number;
}

/** What the control command changes while the server runs. */
export interface LiveSettings {
  /** Where the live radio plays: our own stream unless set, nowhere when empty. */
  radioUrl?: string;
  /** Minimal, recommended and latest version of the app, joined by "-". */
  appVersions: string;
  /** What apps are shown when they start. */
  notices: ServerNotice[];
}

/*
 * Builds the app's data services in an Angular injector without any user interface, and connects
 * them to a running test server. Requests and uploads pass through `link`, where a test can step
 * in, while databases go to a Node bridge and plain files to a map. What a device keeps lives
 * outside the injector, so a restart replaces the services and leaves the data. `startTestApp`
 * brings up a server with one device; `openTestDevice` adds a device to a server that the caller
 * owns and closes.
 */
import '@angular/compiler';
import { Injectable, Injector, type Provider, type Type } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { type LogonReply } from '#protocol/accounts';
import { type CodeName } from '#protocol/commands';
import { BehaviorSubject, Subject } from 'rxjs';
import { command, signIn, startTestServer } from '#server/testing/test-client';
import { NOON } from '#server/testing/least-season';
import { type RunningServer } from '#server/start-server';
import { SqliteBridge } from '#app/platform/sqlite/sqlite.types';
import { NodeSqliteBridge } from '#app/platform/sqlite/testing/node-sqlite-bridge';
import { Files } from '#app/platform/storage/files';
import { PersistentStorage } from '#app/platform/storage/persistent-storage';
import { Downloads } from '#app/platform/transfer/downloads';
import { Uploads } from '#app/platform/transfer/uploads';
import { ServerFiles } from '#app/services/server-files.service';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { ClientDbOperationProvider } from '#app/providers/data/user-data/user-file/preparation-steps';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { TempCustomEventService, type Payload } from '#app/providers/base/event-bus/event-bus';
import { type Topic } from '#app/providers/base/event-bus/topics';
import { ChangeLog } from '#app/providers/data/racing-data/change-log/fetch-change-log';
import { DbConnection } from '#app/providers/data/connection/open-files';
import { allQueries, DbProvider } from '#app/providers/data/db';
import { DbAtStart } from '#app/providers/data/db-at-start';
import { FinesseFeed } from '#app/providers/data/racing-data/pros-and-cons/pros-and-cons-feed';
import { RacingFileProvider } from '#app/providers/data/racing-data/racing-file/download-racing-file';
import { RacingDownload } from '#app/providers/data/racing-data/racing-file/replace-racing-file';
import { SecondCopy } from '#app/providers/data/user-data/changes-to-server/second-copy-of-changes';
import { UserRecords } from '#app/providers/data/user-data/changes-to-server/exchange-changes';
import { VoiceMemos } from '#app/providers/data/user-data/voice-memos/voice-memos';
import { ShownResults } from '#app/providers/races/shown-results/shown-results';

/**
 * The data services on real files, signed in to a real server with the smallest season. Import this before
 * anything of Angular: it brings the compiler.
 */
export interface TestApp {
  readonly running: RunningServer;
  readonly bridge: NodeSqliteBridge;
  /** What the app keeps in its key-value store. */
  readonly stored: Map<string, unknown>;
  /** Requests to the server. A test may put its own answers in their place. */
  readonly link: {
    ask(name: CodeName, payload: object): Promise<unknown>;
    /** A file goes beside them. */
    upload(send: () => Promise<unknown>): Promise<unknown>;
    /** A test tells by it that the server can be reached again. */
    readonly reachable$: Subject<void>;
  };
  /** The app's own files by path. */
  readonly files: Map<string, Blob>;
  /** Lines of the system log. */
  readonly logged: string[];
  /** Topics of the event bus with their payloads, in order. */
  readonly published: [topic: string, payload?: unknown][];
  /**
   * Belongs to the present start: after `restart` this gives another instance, so a reference
   * taken earlier is out of date.
   */
  readonly db: DbProvider;
  get<T>(service: Type<T>): T;
  /** The app as it starts again on the same device. */
  restart(): void;
  /**
   * Closes the server too when the app came from `startTestApp`; a device from `openTestDevice`
   * leaves its server running.
   */
  dispose(): Promise<void>;
}

export async function startTestApp(...more: Provider[]): Promise<TestApp> {
  // The server's clock stands still at this moment. The clock of the app is not touched here.
  const running = await startTestServer({ now: () => NOON });
  const device = openTestDevice(running, await signIn(running.url), ...more);
  // Taken out before the assignment below replaces it on the same object; calling `device.dispose`
  // from the new one would call itself without end.
  const { dispose } = device;
  // Assigning onto the device keeps its `db` getter. A spread copy would read the getter once and
  // go on giving the services of the first start after a restart.
  return Object.assign(device, {
    dispose: async () => {
      // The device goes first, so its services are shut down while the server still answers.
      await dispose();
      await running.close();
    },
  });
}

/** One more device on a server that runs already, with nothing on it but the sign-in. */
export function openTestDevice(running: RunningServer, user: LogonReply, ...more: Provider[]): TestApp {
  const stored = new Map<string, unknown>([
    [Constants.STORAGE_KEY_USER_ID, user.id],
    [Constants.STORAGE_KEY_WEB_SECRET, user.webSecret],
  ]);
  const logged: string[] = [];
  const published: TestApp['published'] = [];
  const files = new Map<string, Blob>();
  // Whoever is signed in on the device at that moment.
  const signedIn = (): LogonReply => ({
    ...user,
    id: String(stored.get(Constants.STORAGE_KEY_USER_ID)),
    webSecret: String(stored.get(Constants.STORAGE_KEY_WEB_SECRET)),
  });
  const link: TestApp['link'] = {
    // The user is looked up for each request, so a test that changes the id or secret in `stored`
    // sends the next one as that user.
    ask: (name, payload) => command(signedIn(), name, payload),
    upload: (send) => send(),
    reachable$: new Subject(),
  };
  // Stands in for the web socket with just these members; a service that calls another method of
  // it fails. Each request looks up `link.ask` when it is made, so an answer put there by a test
  // works at once, also for services that exist already.
  const server = {
    getDBUpdates2: (startId: number, version: string) =>
      link.ask('WS_GET_DB_TRANSACTION_LOGS_REQUEST2', { startId, version }),
    getRaceHorseAlert: (raceId: number, startIdx: number | null) =>
      link.ask('WS_CODE_GET_RACE_HORSE_ALERT_RESPONSE', { raceId, startIdx }),
    hasNewRaceCard: (raceDate: string) => link.ask('WS_CODE_GET_NEW_RACE_CARD_BOOL', { raceDate }),
    getClientDB: (startId: number) => link.ask('WS_CODE_GET_CLIENT_DB_TRANSACTION_LOGS_REQUEST', { startId }),
    getClientDBLastId: () => link.ask('WS_CODE_GET_CLIENT_DB_LAST_TRANSACTION_ID_REQUEST', {}),
    updateClientDB: (DbLog: unknown[]) =>
      link.ask('WS_CODE_UPDATE_CLIENT_DB_TRANSACTION_LOGS_REQUEST', { DbLog }),
    deleteGeneralNotesRecording: (nickname: string) =>
      link.ask('WS_CODE_DELETE_GENERALNOTES_RECORDING_REQUEST', { name: null, nickname }),
    isOffline: new BehaviorSubject(false),
    connectionStatusSubject: new BehaviorSubject(false),
    reachable$: link.reachable$,
    // Both checks always say yes. For an outage, a test lets `link.ask` reject and later emits on
    // `reachable$`.
    isConnected: () => true,
    isReachable: () => true,
    destroy: () => {},
    systemLog: async (_id: number, text: string) => void logged.push(text),
  };
  const storage = {
    // A key that was never set reads as null, not undefined. Values are kept as they are, without
    // being turned into text and back, so an object read here is the same one that was stored.
    get: (key: string) => stored.get(key) ?? null,
    set: (key: string, value: unknown) => stored.set(key, value),
    remove: (key: string) => stored.delete(key),
  };
  @Injectable()
  class RecordedEvents extends TempCustomEventService {
    override publish<T extends Topic>(topic: T, ...payload: Payload<T>): void {
      // Recorded before it is passed on, so an event that a subscriber publishes in response
      // stands after the one that caused it. Only the first payload argument is kept, and it is
      // undefined for a topic without one.
      published.push([topic, payload[0]]);
      super.publish(topic, ...payload);
    }
  }
  @Injectable()
  class FilesOfTestServer extends ServerFiles {
    override address(path: string): string {
      return running.url + path;
    }
    override post<T>(...file: Parameters<ServerFiles['post']>): Promise<T> {
      // The real upload is handed over as a function and starts only when `link.upload` calls it.
      // A test can therefore delay it, count it or refuse it before anything is sent.
      return link.upload(() => super.post(...file)) as Promise<T>;
    }
  }
  // Made once for the device and not in `start`, as the databases must outlive a restart.
  const bridge = new NodeSqliteBridge();
  const start = () =>
    Injector.create({
      providers: [
        DbAtStart,
        { provide: DbProvider, useFactory: allQueries },
        DbConnection,
        ChangeLog,
        FinesseFeed,
        RacingDownload,
        UserRecords,
        SecondCopy,
        VoiceMemos,
        ShownResults,
        RacingFileProvider,
        Downloads,
        Uploads,
        ClientDbOperationProvider,
        { provide: SqliteBridge, useValue: bridge },
        { provide: Files, useValue: fakeFiles(files) },
        { provide: CustomStorageProvider, useValue: storage },
        { provide: PersistentStorage, useValue: { request: async () => true } },
        { provide: TempCustomEventService, useClass: RecordedEvents },
        { provide: TranslateService, useValue: { instant: (key: string) => key } },
        { provide: WebSocketService, useValue: server },
        { provide: ServerFiles, useClass: FilesOfTestServer },
        ...more,
      ],
    });
  let services = start();
  return {
    running,
    bridge,
    stored,
    link,
    files,
    logged,
    published,
    get db() {
      return services.get(DbProvider);
    },
    get: (service) => services.get(service),
    restart() {
      // Connections of the old services are ended before new ones can be opened. `stored`,
      // `files`, `logged` and `published` carry on, so a test that counts events has to allow for
      // those from before the restart.
      bridge.endConnections();
      services = start();
    },
    async dispose() {
      // The provider lets go of its databases while the bridge beneath it still works.
      await services.get(DbProvider).dispose();
      bridge.dispose();
    },
  };
}

/**
 * Keeps files as blobs under their full path; folders exist only as the beginnings of paths.
 * Reading a path that is not there resolves with undefined and does not reject.
 */
function fakeFiles(
  files: Map<string, Blob>,
): Pick<Files, 'exists' | 'read' | 'readText' | 'list' | 'write' | 'remove'> {
  return {
    exists: async (path) => files.has(path),
    read: async (path) => files.get(path),
    readText: async (path) => files.get(path)?.text(),
    // Gives full paths, also from deeper folders. The slash keeps neighbours out: `a` lists
    // `a/b/c` but not `ab/c`.
    list: async (folder) => [...files.keys()].filter((path) => path.startsWith(`${folder}/`)),
    write: async (path, content) => void files.set(path, new Blob([content])),
    remove: async (path) => {
      // Removes a file or everything below a folder. With the slash added on both sides, `a/b`
      // matches `a/b` itself and `a/b/c`, but not `a/bc`. A path that matches nothing is no error.
      for (const name of [...files.keys()]) if (`${name}/`.startsWith(`${path}/`)) files.delete(name);
    },
  };
}

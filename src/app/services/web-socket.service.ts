import { inject, Injectable, Injector, NgZone, type Type } from '@angular/core';
import {
  AlertController,
  LoadingController,
  ModalController,
  PopoverController,
  ToastController,
} from '#app/providers/base/dialogs/dialogs';
import { socketUrl, type EndOfSignIn } from '#protocol/accounts';
import { WS_CODES_KEY_MAP, type CommandReply, type EventEnvelope } from '#protocol/commands';
import {
  BehaviorSubject,
  distinctUntilChanged,
  filter,
  firstValueFrom,
  lastValueFrom,
  map,
  merge,
  retry,
  tap,
  throwError,
  timeout,
  type Observable,
  type Subscription,
} from 'rxjs';
import { NetworkStatus } from '#app/platform/device/network-status';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { LoadingCtrlProvider } from '#app/providers/base/loading-overlay/loading-overlay';
import { TempCustomEventService } from '#app/providers/base/event-bus/event-bus';
import { BroadcastTopic } from '#app/providers/base/event-bus/topics';
import { Constants } from '#app/util/constants';
import { type ClientDbError } from '#app/util/enums/index';
import { inTime } from '#app/util/in-time';
import { broadcasts, type Broadcast } from './link/server-news';
import { ConnectionCheck } from './link/connection-check';
import { REQUEST_LIMIT, requestReply } from './link/request-matcher';
import { secured } from './link/secure-address';
import { ServerAlerts } from './link/error-alerts';
import { logLine, ServerCommands } from './link/server-commands';
import { SocketConnection } from './link/socket-connection';
import { LoggingService } from './log-file.service';
import { RestServiceV2 } from './commands-over-rest.service';

/** Milliseconds for which a user waits to hear whether the server is there. */
const ANSWER_WAIT = 3000;
/** A connection that was lost is usually back before. */
const BACK_WAIT = 5000;

/** What the server says unasked. The first two end the sign-in, the others go to the event bus under their topics. */
const BROADCASTS = [
  Constants.WS_CODE_ACCESS_DENIED,
  Constants.WS_CODE_FORCE_LOGOUT,
  ...Object.values(BroadcastTopic).map(Number),
];

/**
 * The link to the app server: one socket for the signed-in user, and the REST road with the same commands
 * while the socket cannot be reached. The commands themselves are in `ServerCommands`.
 */
@Injectable({ providedIn: 'root' })
export class WebSocketService extends ServerCommands {
  private readonly storage = inject(CustomStorageProvider);
  private readonly events = inject(TempCustomEventService);
  private readonly loadingCtrl = inject(LoadingCtrlProvider);
  private readonly rest = inject(RestServiceV2);
  private readonly logging = inject(LoggingService);
  private readonly network = inject(NetworkStatus);
  private readonly injector = inject(Injector);
  private readonly zone = inject(NgZone);
  private readonly alerts = new ServerAlerts();
  private readonly check = new ConnectionCheck(this, (...outcome) => this.modeChecked(...outcome));

  subject: SocketConnection | null = null;
  /** Socket mode; otherwise commands go over REST. Only the connection check changes it. */
  isConnectedToWebSocket = true;
  readonly connectionStatusSubject = new BehaviorSubject(false);
  readonly readyStateSubject = new BehaviorSubject<number>(WebSocket.CLOSED);
  readonly isOffline = new BehaviorSubject(!this.network.isOnline);
  /** A socket may be open, but nothing comes through it. */
  readonly isSilent = new BehaviorSubject(false);
  /** At once when the server can be reached, and after that each time that it can be again. */
  readonly reachable$ = merge(
    this.connectionStatusSubject,
    this.isOffline,
    this.isSilent,
    this.rest.connectionStatusRestSubject,
  ).pipe(
    map(() => this.isReachable()),
    distinctUntilChanged(),
    filter(Boolean),
  );
  reqId = 0;
  /** The socket was closed because the app went to the background. */
  paused = false;
  keepAliveSubscription: Subscription | null = null;
  loggedOutPopUpShown = false;
  loggedOutPromptCounter = 0;

  constructor() {
    super();
    this.rest.signedOut$.subscribe((end) => this.endSignIn(end));
    this.network.changes.subscribe((isOnline) => {
      this.isOffline.next(!isOnline);
      const { subject } = this;
      // Its next try may be far off. Like the first socket, the new one must not have the page looked through.
      if (isOnline && subject?.isReconnecting) this.zone.runOutsideAngular(() => subject.open());
    });
  }

  get showingPopUp(): boolean {
    return this.alerts.showing;
  }

  // connection

  connectWS(): void {
    this.destroy();
    const { STORAGE_KEY_USER_ID, STORAGE_KEY_WEB_SECRET } = Constants;
    this.createWs(this.storage.get(STORAGE_KEY_USER_ID), this.storage.get(STORAGE_KEY_WEB_SECRET));
  }

  createWs(userId: string | number | null, webSecret: string | null): void {
    const base = this.storage.get<string>(Constants.STORAGE_KEY_WEB_SOCKET_URL);
    if (!base) throw new Error(Constants.CLIENT_ERROR_CODE_WEB_SOCKET_URL_INVALID);
    this.create(socketUrl(secured(base), Constants.VERSION, String(userId ?? ''), webSecret ?? ''));
  }

  /** Odds arrive several times a second: nothing here may start Angular's change detection by itself. */
  create(url: string): void {
    this.zone.runOutsideAngular(() => {
      const connection = new SocketConnection(url, this.isSilent.value);
      this.subject = connection;
      this.paused = false;
      this.loggedOutPopUpShown = false;
      connection.state$.subscribe((state) => this.stateChanged(state));
      connection.isSilent$.subscribe((isSilent) => this.zone.run(() => this.isSilent.next(isSilent)));
      // The message before it may say more.
      connection.signedOut$.subscribe(() => setTimeout(() => this.endSignIn()));
      connection.failures$.subscribe((failures) => this.connectFailed(connection, failures));
      connection.frames$.subscribe((frame) => this.events.publish(BroadcastTopic.OddsFrame, frame));
      this.keepAliveSubscription = connection.silent$.subscribe(() => void this.ping());
      this.publishBroadcasts();
      connection.open();
    });
  }

  destroy(reason = 'logout'): void {
    this.stopReconnectJob();
    if (reason === 'pause') this.paused = true;
    this.subject?.close(1000, reason);
    this.keepAliveSubscription?.unsubscribe();
  }

  stopReconnectJob(): void {
    this.subject?.stopReconnecting();
  }

  isConnected(): boolean {
    if (this.isConnectedToWebSocket && this.subject) return this.subject.isOpen;
    return this.rest.connectionStatusRestSubject.value;
  }

  /** Not without a network, which the socket takes its time to notice, nor while the server says nothing. */
  isReachable(): boolean {
    const isSilent = this.isConnectedToWebSocket && this.isSilent.value;
    return !this.isOffline.value && !isSilent && this.isConnected();
  }

  /** The same, for what the user has just asked for: a connection that comes back gets a moment for it. */
  async isReachableSoon(): Promise<boolean> {
    if (!this.network.isOnline) return false;
    return !!(await inTime(firstValueFrom(this.reachable$), BACK_WAIT));
  }

  /** Says it now. `isReachable` knows only what was heard last, and takes REST for a way until it fails. */
  async answers(): Promise<boolean> {
    return this.isReachable() && (await inTime(this.ping(), ANSWER_WAIT)) === true;
  }

  /** Settles once the socket is usable. */
  async ready(): Promise<void> {
    await firstValueFrom(this.connectionStatusSubject.pipe(filter(Boolean)));
  }

  // connection check

  get WSConnectionCheckJobIntervalTime(): number {
    return this.check.interval;
  }

  async startWSConnectionCheckJob(): Promise<void> {
    this.check.start();
  }

  stopWSConnectionCheckJob(): void {
    this.check.stop();
  }

  WSConnectionCheck(): Promise<void> {
    return this.check.run();
  }

  connectWSWithTimeout(): Promise<true> {
    return this.check.connect();
  }

  // commands

  async send(
    param: object | null,
    reqCmd: number,
    respCmd: number,
    promptError: boolean | null = true,
    isShowLoading = true,
  ): Promise<CommandReply> {
    if (this.isConnectedToWebSocket && this.subject?.isReconnecting) await this.roadOpens();
    if (!this.isConnectedToWebSocket) return this.rest.send(param, reqCmd, respCmd, true, false);
    const reqId = this.reqId++;
    const request = this.createWSReq(reqCmd, param, reqId);
    if (isShowLoading) await this.loadingCtrl.createCmdLoading(reqCmd);
    let reply: CommandReply | null;
    try {
      reply = await this.sendData(request, reqId, respCmd);
    } catch (failure) {
      const error = failure as Error;
      // A lost connection mends itself, and background jobs ask again: only who waits for the answer is told.
      const isLost = error.message === Constants.CLIENT_ERROR_CODE_WEB_SOCKET_NOT_READY;
      if (promptError && (isShowLoading || !isLost)) await this.alerts.showFailure(error, reqCmd);
      return Promise.reject(error.message);
    } finally {
      if (isShowLoading) this.loadingCtrl.dismissCmdLoading(reqCmd);
    }
    if (reply?.result) {
      this.alerts.succeeded(reqCmd);
      return reply;
    }
    if (reply && promptError) await this.showAlertMsg(reply, reqCmd);
    return Promise.reject(reply ?? 'response is null');
  }

  createWSReq(command: number, value: object | null | undefined, reqId: number): EventEnvelope {
    const payload = value == null ? {} : { [WS_CODES_KEY_MAP[command]]: value };
    return { clientEvent: { command, seq: 1, reqId, ...payload } };
  }

  sendData(msg: EventEnvelope, reqId: number, respCmd: number): Promise<CommandReply | null> {
    return lastValueFrom(this.sendObservableData(msg, reqId, respCmd), { defaultValue: null });
  }

  sendObservableData(jsonMsg: EventEnvelope, reqId: number, respCmd: number): Observable<CommandReply> {
    if (this.subject?.isOpen) return requestReply(this.subject, jsonMsg, reqId, respCmd);
    return throwError(() => new Error(Constants.CLIENT_ERROR_CODE_WEB_SOCKET_NOT_READY));
  }

  showAlertMsg(response: CommandReply, reqCmd: number): Promise<void> {
    return this.alerts.showReply(response, reqCmd);
  }

  /**
   * Writes a line to the local log and, while logging is switched on or for release information, sends it
   * to the server. Without an open socket the line is dropped.
   */
  async systemLog(
    dbLogID: number,
    msg: string,
    ErrorType?: ClientDbError,
  ): Promise<CommandReply | true | void> {
    if (this.isConnectedToWebSocket && !this.isConnected()) return;
    const isRelease = dbLogID === Constants.RELEASE_DEBUG_ERROR_CODE;
    const line = isRelease ? `[ClientInfo] ${msg}` : logLine(msg, ErrorType);
    await this.logging.Log(line);
    return this.logging.enableLogging || isRelease ? this.reportLine(dbLogID, line) : true;
  }

  listenToBroadcast(registeredBroadcast: readonly number[] | null): Observable<Broadcast> {
    if (!this.subject) throw new Error(Constants.CLIENT_ERROR_CODE_WEB_SOCKET_NOT_READY);
    return broadcasts(this.subject, registeredBroadcast);
  }

  // clearing the screen

  /** Closes the top one of each kind, the smallest things first. */
  async closeAllOverlays(): Promise<void> {
    const kinds: Type<{ getTop(): Promise<{ dismiss(): unknown } | undefined> }>[] = [
      AlertController,
      LoadingController,
      ToastController,
      PopoverController,
      ModalController,
    ];
    for (const kind of kinds) await (await this.injector.get(kind).getTop())?.dismiss();
  }

  async closeAllModals(): Promise<void> {
    const modals = this.injector.get(ModalController);
    for (let top = await modals.getTop(); top; top = await modals.getTop()) await top.dismiss();
  }

  /** What is asked during a reconnect leaves when it is over, by the socket or by REST. */
  private async roadOpens(): Promise<void> {
    const user = this.storage.get(Constants.STORAGE_KEY_USER_ID);
    const opened$ = merge(this.connectionStatusSubject, this.rest.connectionStatusRestSubject).pipe(
      filter(Boolean),
      timeout(REQUEST_LIMIT),
    );
    await firstValueFrom(opened$).catch(() => Promise.reject('response is null'));
    // Whoever has signed in meanwhile must not speak for the one who asked.
    if (this.storage.get(Constants.STORAGE_KEY_USER_ID) !== user) return Promise.reject('response is null');
  }

  /** Its reply says nothing but that there is one. */
  private ping(): Promise<boolean> {
    const { WS_CODE_PING_REQUEST, WS_CODE_PING_RESPONSE } = Constants;
    const reply = this.send({}, WS_CODE_PING_REQUEST, WS_CODE_PING_RESPONSE, false, false);
    return reply.then(
      () => true,
      () => false,
    );
  }

  private stateChanged(state: number): void {
    const isOpen = state === WebSocket.OPEN;
    this.zone.run(() => {
      this.readyStateSubject.next(state);
      if (this.connectionStatusSubject.value !== isOpen) this.connectionStatusSubject.next(isOpen);
    });
    if (isOpen && !this.isConnectedToWebSocket) void this.WSConnectionCheck();
  }

  /** Looks for the other road after a connect that failed, or when a socket that worked stays away. */
  private connectFailed(connection: SocketConnection, failures: number): void {
    if (failures === (connection.hasWorked ? 3 : 1)) void this.WSConnectionCheck();
  }

  private modeChecked(isSocketMode: boolean, hasChanged: boolean): void {
    // That REST is a way, its first answer says: a dead network takes everything and returns nothing.
    if (isSocketMode) this.rest.connectionStatusRestSubject.next(false);
    else void this.ping();
    if (!hasChanged) return;
    this.check.start();
    this.zone.run(() => this.events.publish('connectionService:change', isSocketMode));
  }

  private publishBroadcasts(): void {
    const report = {
      error: (error: unknown) => console.error('[WebSocketService.publishBroadcasts]', error),
    };
    // An unreadable message ends the stream; the next message counts again.
    const broadcasts$ = this.listenToBroadcast(BROADCASTS).pipe(tap(report), retry());
    broadcasts$.subscribe((broadcast) => this.zone.run(() => this.broadcastReceived(broadcast)));
  }

  private broadcastReceived({ command, result }: Broadcast): void {
    const isEnd = command === Constants.WS_CODE_ACCESS_DENIED || command === Constants.WS_CODE_FORCE_LOGOUT;
    // The requests that wait hear the same message and fail first.
    if (isEnd) setTimeout(() => this.endSignIn(result as EndOfSignIn | undefined));
    else this.events.publish(String(command) as typeof BroadcastTopic.Final, result as CommandReply);
  }

  /** The server no longer accepts this sign-in: says so once and leads back to the start-up screen. */
  private endSignIn(end?: EndOfSignIn): void {
    if (this.loggedOutPopUpShown) return;
    this.loggedOutPopUpShown = true;
    this.loggedOutPromptCounter++;
    this.destroy();
    this.zone.run(() => {
      const isAccountClosed = end?.isAccountClosed === true;
      if (isAccountClosed) void this.alerts.say('accountClosed');
      else void this.alerts.showReply({ result: false, code: Constants.CLIENT_ERROR_CODE_ACCESS_DENIED });
      this.events.publish('ws:forceLogoutHandler', { isAccountClosed });
    });
  }
}

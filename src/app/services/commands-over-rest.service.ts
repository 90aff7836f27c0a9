/*
 * Posts commands to the server over HTTP and gives back the part of the envelope that belongs to
 * the reply. The inherited command methods lead to send(), which puts the overlay around post()
 * and rejects a reply whose result is falsy. post() reads address and sign-in anew for each
 * request and reports through the two subjects whether the road works and whether the sign-in
 * still counts. Callers therefore see either the refused reply itself or one of two error codes.
 */
import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { type EndOfSignIn } from '#protocol/accounts';
import {
  REST_COMMAND_PATH,
  WS_CODES_KEY_MAP,
  type CommandReply,
  type EventEnvelope,
} from '#protocol/commands';
import { BehaviorSubject, firstValueFrom, Subject, timeout } from 'rxjs';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { LoadingCtrlProvider } from '#app/providers/base/loading-overlay/loading-overlay';
import { Constants } from '#app/util/constants';
import { FbConfig } from '#app/util/constants/build-settings';
import { type ClientDbError } from '#app/util/enums/index';
import { Util } from '#app/util/util';
import { REQUEST_LIMIT } from './link/request-matcher';
import { secured } from './link/secure-address';
import { ServerAlerts } from './link/error-alerts';
import { logLine, ServerCommands } from './link/server-commands';
import { storedSignIn } from './link/sign-in-headers';

/** The REST road: the same commands over HTTP while the socket cannot be reached. */
@Injectable({ providedIn: 'root' })
export class RestServiceV2 extends ServerCommands {
  private readonly http = inject(HttpClient);
  private readonly storage = inject(CustomStorageProvider);
  private readonly loadingCtrl = inject(LoadingCtrlProvider);
  private readonly alerts = new ServerAlerts();

  reqId = 0;
  /** The road is in use and answers. */
  readonly connectionStatusRestSubject = new BehaviorSubject(false);
  /** The server no longer accepts the sign-in. */
  readonly signedOut$ = new Subject<EndOfSignIn | undefined>();

  get showingPopUp(): boolean {
    return this.alerts.showing;
  }

  async send(
    param: object | null,
    reqCmd: number,
    respCmd: number,
    promptError: boolean | null = true,
    isShowLoading = true,
  ): Promise<CommandReply> {
    // The id is taken before the wait for the overlay, so ids follow the order of the calls.
    const request = this.createRestReq(reqCmd, param, this.reqId++);
    if (isShowLoading) await this.loadingCtrl.createCmdLoading(reqCmd);
    let reply: CommandReply;
    try {
      // A failure in post() leaves send() from here, past the alert below: alerts belong to
      // replies that the server gave.
      reply = await this.post(request, respCmd);
    } finally {
      if (isShowLoading) this.loadingCtrl.dismissCmdLoading(reqCmd);
    }
    if (reply.result) {
      this.alerts.succeeded(reqCmd);
      return reply;
    }
    if (promptError) await this.showAlertMsg(reply, reqCmd);
    return Promise.reject(reply);
  }

  getRestBaseUrl(): string {
    if (FbConfig.DEBUG) return Util.getFadsBaseUrl();
    return this.storage.get(Constants.STORAGE_KEY_REST_SERVICE_URL) ?? '';
  }

  createRestReq(command: number, value: object | null | undefined, reqId: number): string {
    // null and undefined leave the key out, while an empty object still sends it. The payload is
    // spread last, so one under UserProfile replaces the empty default.
    const payload = value == null ? {} : { [WS_CODES_KEY_MAP[command]]: value };
    return JSON.stringify({ clientEvent: { command, seq: 1, reqId, UserProfile: {}, ...payload } });
  }

  showAlertMsg(response: CommandReply, reqCmd: number): Promise<void> {
    return this.alerts.showReply(response, reqCmd);
  }

  // where this road differs from the socket

  override getLastOddsChange(raceId: number | string) {
    return this.getLastOddsChange2(raceId);
  }
  override getClientDBLastId() {
    return this.ask('WS_CODE_GET_CLIENT_DB_LAST_TRANSACTION_ID_REQUEST', {});
  }
  override getArticleReaction(raceHorseID: number | string, lang: string = Constants.LANG_ZH_TW) {
    return this.ask('WS_CODE_GET_ARTICLE_REACTION_REQUEST', { raceHorseID, lang });
  }
  override getOddsChangeRecords(raceId: number | string) {
    return super.getOddsChangeRecords(raceId, true);
  }
  systemLog(dbLogID: number, errMessage: string, ErrorType?: ClientDbError): Promise<CommandReply> {
    return this.reportLine(dbLogID, logLine(errMessage, ErrorType));
  }

  private async post(request: string, respCmd: number): Promise<CommandReply> {
    const headers = { 'Content-Type': 'application/json', ...storedSignIn(this.storage) };
    try {
      // Inside the try, so that a failure while building the address also ends as a rejection with
      // a code.
      const address = secured(this.getRestBaseUrl()) + REST_COMMAND_PATH;
      const answer$ = this.http
        .post<EventEnvelope>(address, request, { headers })
        .pipe(timeout(REQUEST_LIMIT));
      const reply = (await firstValueFrom(answer$)).clientEvent[WS_CODES_KEY_MAP[respCmd]];
      // Lands in the catch below, so an envelope without the expected key also counts as not
      // connected.
      if (!reply) throw new Error(Constants.CLIENT_ERROR_CODE_INVALID_MAPPING);
      // A refused command counts too: the server has answered, whatever result says.
      this.connectionStatusRestSubject.next(true);
      return reply as CommandReply;
    } catch (error) {
      // "Connected" would be untrue now. The next answer says it again.
      this.connectionStatusRestSubject.next(false);
      // Timeouts and lost networks do not end the sign-in: the first is no HttpErrorResponse, the
      // second has status 0.
      const isSignedOut = error instanceof HttpErrorResponse && [401, 403].includes(error.status);
      if (isSignedOut) {
        const answer = error.error as Partial<EventEnvelope> | null;
        // Emits undefined when the body is empty or has no such entry. The connection subject is
        // already false at this point, so listeners see both changes.
        this.signedOut$.next(answer?.clientEvent?.['ForceLogout'] as EndOfSignIn | undefined);
      }
      return Promise.reject(
        isSignedOut
          ? Constants.CLIENT_ERROR_CODE_ACCESS_DENIED
          : Constants.CLIENT_ERROR_CODE_WEB_SOCKET_NOT_READY,
      );
    }
  }
}

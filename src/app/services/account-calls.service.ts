/*
 * Sends the account requests over HTTP and hands back the parsed JSON replies. Form-like calls go
 * through call(), which looks up path and command by name and wraps the fields in an envelope;
 * downloads, notices and the disclaimer go through get(). All requests end in answer(), which sets
 * the time limit, parses the text and turns HTTP errors into an HttpFailure. A reply that says
 * result: false still resolves, except in login(), which rejects it.
 */
import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import {
  ACCOUNT_CALLS,
  DISCLAIMER_PATH,
  SIGN_OUT_PATH,
  type AccountCall,
  type AccountReplies,
  type AccountRequests,
  type LogonReply,
} from '#protocol/accounts';
import { CODES, FORM_COMMAND_PATH, WS_CODES_KEY_MAP, type CommandReply } from '#protocol/commands';
import { APP_NOTICES_PATH, type AppNotices } from '#protocol/notices';
import { DOWNLOADS, type TrackworkDownload, type UserFileInfo } from '#protocol/downloads';
import { firstValueFrom, timeout, type Observable } from 'rxjs';
import { DeviceFacts } from '#app/platform/device/device-facts';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { Util } from '#app/util/util';
import { secured } from './link/secure-address';
import { signInHeaders, storedSignIn } from './link/sign-in-headers';

/** Milliseconds that a sign-in may take, and any other request. */
const LOGIN_LIMIT = 60_000;
const LIMIT = 30_000;

/** What a failed request rejects with: the body is the server's JSON text, or empty without an answer. */
export interface HttpFailure {
  status: number;
  _body: string;
}

/** What a refused sign-in rejects with. */
export interface LoginFailure {
  raw: CommandReply;
  message: 'Login Error';
  /** A `LoginErrorCode`. */
  code: CommandReply['code'];
}

/** The account calls: plain HTTP requests before a socket exists, or beside it. Nothing is shown here. */
@Injectable({ providedIn: 'root' })
export class RestService {
  private readonly http = inject(HttpClient);
  private readonly storage = inject(CustomStorageProvider);
  private readonly device = inject(DeviceFacts);

  /**
   * Callers can meet two kinds of rejection: a LoginFailure when the server answers with a falsy
   * result, and whatever answer() rejects with when the request itself fails.
   */
  async login(mobile: string, password: string, forceLogin = false): Promise<LogonReply> {
    const fields = {
      mobileNumber: mobile,
      password,
      version: this.device.appVersion,
      device: this.device.platform,
    };
    // Without forceLogin the code field is left out altogether, not sent empty.
    const reply = await this.call('logon', forceLogin ? { ...fields, code: '1' } : fields, LOGIN_LIMIT);
    if (reply.result) return reply;
    const failure: LoginFailure = { raw: reply, message: 'Login Error', code: reply.code };
    return Promise.reject(failure);
  }

  reqSMSCode(phoneNum: string, device: string, langName: string) {
    return this.call('requestCode', { phone: phoneNum, device, lang: langName });
  }

  verifySMSCode(phoneNum: string, verifySMSCode: string) {
    return this.call('verifyCode', { phone: phoneNum, code: verifySMSCode });
  }

  checkNameAvailable(nickname: string) {
    return this.call('checkNameAvailable', { nickname });
  }

  checkPhoneAvailable(mobileNumber: string) {
    return this.call('checkPhoneAvailable', { mobileNumber });
  }

  /** `token` is what an accepted activation code gave. */
  createAccount(mobileNumber: string, password: string, token: string, lang: string) {
    return this.call('createAccount', { mobileNumber, password, token, lang });
  }

  resetPassword(mobile: string, langName: string) {
    return this.call('resetPassword', { mobileNumber: mobile, lang: langName });
  }

  resetPasswordSendLinkToEmail(mobile: string, email: string, langName: string) {
    // Same command as resetPassword(); the added email field is the whole difference.
    return this.call('resetPassword', { mobileNumber: mobile, email, lang: langName });
  }

  setPassword(mobileNumber: string, password: string, token: string) {
    return this.call('setPassword', { mobileNumber, password, token });
  }

  /** The secret that the device has had is worth nothing any more. */
  signOut(signIn: Record<string, string>): Promise<CommandReply> {
    // The sign-in comes from the caller and not from storage, so the call works after storage has
    // been cleared.
    return answer(this.http.post(this.address(SIGN_OUT_PATH), null, { ...TEXT, headers: signIn }));
  }

  /** The latest backup of the user's file on the server. */
  getClientDbDownloadInfo(
    userId: string,
    webSecret: string,
    version: string | number,
  ): Promise<UserFileInfo> {
    // URLSearchParams encodes the values, so an id of '4 2' goes out as 4+2. The secret travels in
    // the headers and stays out of the address.
    const query = new URLSearchParams({ userId, version: String(version) });
    return this.get(`${DOWNLOADS.userFileInfo}?${query}`, signInHeaders(userId, webSecret), LOGIN_LIMIT);
  }

  getTrackworkDbDownloadUrl(): Promise<TrackworkDownload> {
    return this.get(DOWNLOADS.trackworkInfo, storedSignIn(this.storage));
  }

  getDisclaimer(_userId: string, lang: string): Promise<{ message: string }> {
    return this.get(`${DISCLAIMER_PATH}?${new URLSearchParams({ lang })}`);
  }

  getAppNotices(): Promise<AppNotices> {
    return this.get(APP_NOTICES_PATH, storedSignIn(this.storage));
  }

  /** Runs one socket command for the given user and answers with the server's reply. */
  sampleHttpRequest(userId: string, webSecret: string, postJson: string): Promise<unknown> {
    // No Content-Type is given: the browser has to set it with the boundary that separates the
    // form's parts.
    const form = new FormData();
    Object.entries({ userId, webSecret, postJson }).forEach(([name, text]) => form.append(name, text));
    return answer(this.http.post(this.address(FORM_COMMAND_PATH), form, TEXT));
  }

  /**
   * The name ties the field and reply types together. For 'logon' the login fields end up as {
   * BackendEvent: { UserProfile: fields, command, seq: 1 } }.
   */
  private call<C extends AccountCall>(
    name: C,
    fields: AccountRequests[C],
    limit?: number,
  ): Promise<AccountReplies[C]> {
    const { path, command } = ACCOUNT_CALLS[name];
    const headers = { 'Content-Type': 'application/json' };
    const body = this.createRestReqObj(CODES[command], fields);
    // Angular would label a string body as plain text, so the JSON type has to be set by hand.
    return answer(this.http.post(this.address(path), JSON.stringify(body), { ...TEXT, headers }), limit);
  }

  createRestReqObj(command: number, param: object) {
    return { BackendEvent: { [WS_CODES_KEY_MAP[command]]: param, command, seq: 1 } };
  }

  private get<T>(path: string, headers: Record<string, string> = {}, limit?: number): Promise<T> {
    return answer(this.http.get(this.address(path), { ...TEXT, headers }), limit);
  }

  private address(path: string): string {
    return secured(Util.getIadsBaseUrl()) + path;
  }
}

/**
 * Text, so that an error body stays the string that HttpFailure promises; answer() parses the good
 * replies. Without the const assertion the type widens to string and no longer selects
 * HttpClient's text overload.
 */
const TEXT = { responseType: 'text' } as const;

/** The parsed answer, also when it says that the call was refused. */
async function answer<T>(text$: Observable<string>, limit = LIMIT): Promise<T> {
  const text = await firstValueFrom(text$.pipe(timeout(limit))).catch(rejectFailure);
  // Parsing comes after the catch, so text that is not JSON rejects with a SyntaxError and not
  // with an HttpFailure.
  return JSON.parse(text) as T;
}

function rejectFailure(error: unknown): Promise<never> {
  // A timeout is no HttpErrorResponse and passes through as RxJS's TimeoutError.
  if (!(error instanceof HttpErrorResponse)) return Promise.reject(error);
  // After a network failure error.error is an event object, so the body is empty and the status 0.
  const body = typeof error.error === 'string' ? error.error : '';
  return Promise.reject<never>({ status: error.status, _body: body } satisfies HttpFailure);
}

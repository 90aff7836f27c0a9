import { inject, Injectable } from '@angular/core';
import { AlertController } from '#app/providers/base/dialogs/dialogs';
import { TranslateService } from '@ngx-translate/core';
import { LoginErrorCode, type LogonReply } from '#protocol/accounts';
import { BehaviorSubject } from 'rxjs';
import { SecureStore } from '#app/platform/storage/secure-store';
import { RestService, type LoginFailure } from '#app/services/account-calls.service';
import { Constants } from '#app/util/constants';
import { StacksRoute } from '#app/util/enums/index';
import { Util } from '#app/util/util';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { OF_ONE_MEMBER } from '#app/providers/data/user-data/closed-account/closed-account';
import { RaceCardManagerProvider } from '#app/providers/races/race-card-manager/race-card-manager';
import { SignedInData } from './signed-in-data';
import { AwakeBetweenRaces } from './awake-between-races';

/** Signs the user in, and makes everything ready up to the races. */
@Injectable({ providedIn: 'root' })
export class LoginProvider {
  private readonly storage = inject(CustomStorageProvider);
  private readonly rest = inject(RestService);
  private readonly secrets = inject(SecureStore);
  private readonly navParams = inject(CustomNavParamService);
  private readonly alertCtrl = inject(AlertController);
  private readonly translate = inject(TranslateService);
  private readonly data = inject(SignedInData);
  private readonly raceCards = inject(RaceCardManagerProvider);
  private readonly awake = inject(AwakeBetweenRaces);

  readonly isLoggingIn = new BehaviorSubject(false);
  /** What is being done, for the screen that waits. */
  readonly status = new BehaviorSubject('');
  /** Key of the text that says why the last sign-in failed. */
  failure = '';
  /** The sign-in pages offer help while it is true. */
  showContactUsLinkOnLogin = false;
  isPostLogin = false;
  /** Counts the pipelines: one that was overtaken by a sign-out must not lead to the races. */
  private run = 0;

  /**
   * Signs in and goes on to the races. Failures are shown here, unless `isQuiet`. An account that is in use on
   * another device is taken over; `forceLogin` does so without asking the server first.
   */
  async login(
    forceLogin: boolean,
    fullNumber: string,
    password: string,
    isQuiet: boolean,
    rememberMe: boolean,
    _phoneNum?: string,
  ): Promise<boolean> {
    if (this.isLoggingIn.value) return false;
    this.isLoggingIn.next(true);
    this.updateStatus('status', this.text('connectingWebsocket'));
    try {
      const reply = await this.logon(fullNumber, password, forceLogin);
      // The link that resets a password opens for everybody, also while another member is signed in.
      if (this.isSignedIn()) await this.signOut();
      this.keep(reply);
      this.keepNumber(fullNumber);
      await this.remember(rememberMe ? password : null);
      // The start-up page shows how the data comes in, and offers another try if it does not.
      await this.navParams.navigateRoot(`/${StacksRoute.StartUp}/${Date.now()}`);
      return true;
    } catch (error) {
      this.failure = reasonOf(error);
      if (!isQuiet) await this.popErrMessage(this.failure);
      return false;
    } finally {
      this.updateStatus('status', '');
      this.isLoggingIn.next(false);
    }
  }

  /** From a signed-in user to the race cards. Rejects when there is no racing data and none can be had. */
  async postLogin(isOpenLocalDb = true, _navCtrl?: unknown): Promise<void> {
    const run = ++this.run;
    const isCurrent = () => run === this.run;
    this.isPostLogin = true;
    try {
      await this.data.open(isOpenLocalDb, (text) => this.updateStatus('status', text));
      // The races first: the jobs would only take their turn at the databases.
      if (isCurrent() && !this.areRacesOpen())
        await this.navParams.navigateRoot(`/${StacksRoute.RaceCards}`, { animated: false });
      if (isCurrent()) await this.data.lookThrough();
      // The server may have ended the sign-in meanwhile: its jobs would stand in the way of those of the next.
      if (isCurrent()) await this.data.startFloatingBar();
      if (isCurrent()) await this.data.finish();
      if (!isCurrent()) return;
      await this.raceCards.loadRaces();
      this.sleepChecker();
    } finally {
      if (isCurrent()) this.resetPostLoginState();
    }
  }

  /** Who was led there as soon as the app began may be on the way to the next page by now. */
  private areRacesOpen(): boolean {
    const { views } = this.navParams.getNavigationStack();
    return views.some(({ url }) => this.navParams.trimUrl(url) === StacksRoute.RaceCards);
  }

  /** Not any more once a sign-out has begun, though the last changes may still be on their way to the server. */
  isSignedIn(): boolean {
    if (this.storage.get(Constants.STORAGE_KEY_SIGNING_OUT)) return false;
    const { STORAGE_KEY_USER_ID, STORAGE_KEY_WEB_SECRET, STORAGE_KEY_WEB_SOCKET_URL } = Constants;
    return [STORAGE_KEY_USER_ID, STORAGE_KEY_WEB_SECRET, STORAGE_KEY_WEB_SOCKET_URL].every((key) =>
      this.storage.get(key),
    );
  }

  getPostLoginState(): boolean {
    return this.isPostLogin;
  }

  resetPostLoginState(): void {
    this.run++;
    this.isPostLogin = false;
    this.updateStatus('status', '');
  }

  /** The first step of a sign-out: from here on, no page with the member's data opens. */
  beginSignOut(): void {
    this.storage.set(Constants.STORAGE_KEY_SIGNING_OUT, true);
    this.resetPostLoginState();
    this.awake.letSleep();
  }

  /** Everything of the user's but the file with their records, which waits for them. */
  async signOut(): Promise<void> {
    this.beginSignOut();
    this.updateStatus('status', this.text('signingOut'));
    await this.data.close().finally(() => this.updateStatus('status', ''));
  }

  /** The app was closed in the middle of a sign-out: what it had not come to is done now. */
  finishSignOut(): void {
    this.data.finishClosing();
  }

  get ambientInterval(): AwakeBetweenRaces['ambientInterval'] {
    return this.awake.ambientInterval;
  }

  sleepChecker(): void {
    this.awake.sleepChecker();
  }

  preventSleepBetweenRaces(): void {
    this.awake.preventSleepBetweenRaces();
  }

  updateStatus(_slot: 'status', text: string): void {
    this.status.next(text);
  }

  checkDbExists(): Promise<boolean> {
    return this.data.exists();
  }

  async popErrMessage(subTitle: string, translateMessage = true): Promise<void> {
    const alert = await this.alertCtrl.create({
      header: this.text('loginFailed'),
      subHeader: translateMessage ? this.text(subTitle) : subTitle,
      buttons: [this.text('ok')],
    });
    await alert.present();
  }

  private async logon(fullNumber: string, password: string, forceLogin: boolean): Promise<LogonReply> {
    try {
      return await this.rest.login(fullNumber, password, forceLogin);
    } catch (error) {
      if (forceLogin || codeOf(error) !== LoginErrorCode.UserLoggedIn) throw error;
      return this.rest.login(fullNumber, password, true);
    }
  }

  private keep({ id, webSecret, webSocketUrl, restServiceUrl, broadcastUrl }: LogonReply): void {
    this.storage.set(Constants.STORAGE_KEY_USER_ID, id);
    this.storage.set(Constants.STORAGE_KEY_WEB_SECRET, webSecret);
    this.storage.set(Constants.STORAGE_KEY_WEB_SOCKET_URL, webSocketUrl);
    this.storage.set(Constants.STORAGE_KEY_REST_SERVICE_URL, restServiceUrl);
    Util.showHideBroadcastPageMenu(broadcastUrl, this.storage);
    this.storage.remove(Constants.STORAGE_KEY_SIGNING_OUT);
  }

  private keepNumber(fullNumber: string): void {
    const former = this.storage.get(Constants.STORAGE_KEY_PHONELOGIN_PHONENUMBER);
    if (former && former !== fullNumber) for (const key of OF_ONE_MEMBER) this.storage.remove(key);
    this.storage.set(Constants.STORAGE_KEY_PHONELOGIN_PHONENUMBER, fullNumber);
  }

  private async remember(password: string | null): Promise<void> {
    const name = Constants.STORAGE_KEY_PHONELOGIN_PASSWORD;
    const stored = password === null ? this.secrets.remove(name) : this.secrets.set(name, password);
    // The sign-in holds without it.
    await stored.catch((error) => console.error('[LoginProvider.remember]', error));
  }

  private text(key: string): string {
    return this.translate.instant(key) as string;
  }
}

const codeOf = (error: unknown) => Number((error as Partial<LoginFailure> | null)?.code ?? NaN);

/** Key of the text that tells why a sign-in failed. Without an answer, the connection is to blame. */
function reasonOf(error: unknown): string {
  const name = LoginErrorCode[codeOf(error)];
  return name ? `LoginErrorCode_${name}` : 'noInternet';
}

/*
 * Decides where a start leads. If a sign-out opened the page, that is finished first; then
 * launch() either goes to the sign-in or, for a member who is signed in, runs postLogin while the
 * connection is being made. The two are independent: a missing connection only brings a toast
 * about the age of the data, but a failed postLogin stops the start and shows the restart button,
 * which runs launch() again. Status and percentage are read straight from the providers that do
 * the work.
 */
import { Component, inject, type OnInit } from '@angular/core';
import { IonContent, ToastController } from '@ionic/angular';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { BasePage } from '../../baseClasses/base.page';
import { CustomPlatformService } from '../../providers/custom-platform/custom-platform';
import { CustomStorageProvider } from '../../providers/custom-storage/custom-storage';
import { DbProvider } from '../../providers/db/db';
import { LoginProvider } from '../../providers/login/login';
import { NavModalController } from '../../providers/nav-modal/nav-modal';
import { ResponsiveProvider } from '../../providers/responsive/responsive';
import { connectWithin } from '../../services/link/connect-within';
import { WebSocketService } from '../../services/web-socket.service';
import { Constants } from '../../util/constants';
import { NoticePrompts } from '../notification-prompt/notice-prompts';
import { ServerOptionsPage } from '../server-options/server-options.page';

/** So many taps on the logo open the server settings. */
const MAINTENANCE_TAPS = 10;

/** The first page of every start and the last one of every sign-out: leads to the races, or to the sign-in. */
@Component({
  selector: 'app-start-up',
  imports: [IonContent, TranslatePipe],
  templateUrl: './start-up.page.html',
  styleUrl: './start-up.page.scss',
})
export class StartUpPage extends BasePage implements OnInit {
  private readonly server = inject(WebSocketService);
  private readonly responsive = inject(ResponsiveProvider);
  private readonly loginProvider = inject(LoginProvider);
  private readonly db = inject(DbProvider);
  private readonly storage = inject(CustomStorageProvider);
  private readonly navModalCtrl = inject(NavModalController);
  private readonly toastCtrl = inject(ToastController);
  private readonly translate = inject(TranslateService);
  private readonly noticePrompts = inject(NoticePrompts);

  readonly isWindows = inject(CustomPlatformService).is('windows');
  showRestartBtn = false;
  private iNumOfClick = 0;

  /** What is being waited for, when it takes longer than a moment. */
  get status(): string {
    return this.loginProvider.status.value;
  }

  /** Of the racing data, while it is fetched whole. */
  get percentage(): number {
    return this.db.perc;
  }

  async ngOnInit(): Promise<void> {
    const hasSignedOut = this.navParams.get('logout') || this.navParams.get('forceLogout');
    // Waited for, because launch() asks right afterwards whether somebody is signed in.
    if (hasSignedOut) await this.loginProvider.signOut();
    await this.launch();
  }

  restart(): void {
    void this.launch();
  }

  /** Rejects after five seconds without a connection. */
  connectWS(): Promise<boolean> {
    return connectWithin(this.server);
  }

  async clickLogo(): Promise<void> {
    // The first nine taps only count; the tenth gets past this line.
    if (++this.iNumOfClick < MAINTENANCE_TAPS) return;
    const options = this.responsive.isMobile() ? {} : { cssClass: 'serverSettingsModal' };
    const form = await this.navModalCtrl.create(
      ServerOptionsPage,
      {},
      { ...options, backdropDismiss: false },
    );
    await form.present();
    const { data } = await form.onDidDismiss<{ triggerStuckLoginPrompt: boolean }>();
    // Can only switch the button on. A form that closes without data leaves a button that a failed
    // start has put there.
    this.showRestartBtn ||= data?.triggerStuckLoginPrompt === true;
  }

  private async launch(): Promise<void> {
    this.showRestartBtn = false;
    if (this.loginProvider.isSignedIn()) {
      // Read while the databases open.
      void import('../race-cards/race-cards.page');
      // The data on the device is there without a connection.
      const connection = this.connectWS();
      // Attached before the wait for postLogin. A connection that failed during that wait would
      // otherwise be reported as an unhandled rejection.
      connection.catch((error) => console.warn('[StartUpPage.connectWS]', error));
      try {
        await this.loginProvider.postLogin();
      } catch (error) {
        console.error('[StartUpPage.launch]', error);
        this.showRestartBtn = true;
        // Leaves out the toast and the notice prompts: after a failed start, the restart button is
        // what remains to the user.
        return;
      }
      // A second handler on the same promise. It also runs when the connection failed long before,
      // but is attached only after postLogin has succeeded, so the toast does not appear on a
      // failed start.
      connection.catch(() => this.tellAgeOfData());
    } else {
      await this.navParams.navigateRoot(this.responsive.isMobile() ? '/mobile-login-phone' : '/login');
    }
    void this.noticePrompts.show();
  }

  private async tellAgeOfData(): Promise<void> {
    const time = this.storage.get<string>(Constants.STORAGE_KEY_LAST_UPDATE_TIME);
    // Without a stored time there is no age to tell, so no toast appears.
    if (!time) return;
    // Drops the last three characters: a time that ends in 12:30:45 is shown up to 12:30.
    const message: string = this.translate.instant('oldDataShown', { time: time.slice(0, -3) });
    const toast = await this.toastCtrl.create({ message, duration: 6000, position: 'bottom' });
    await toast.present();
  }
}

import { Component, inject, NgZone, type OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent, IonSpinner, ToastController } from '@ionic/angular';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { BasePage } from '#app/baseClasses/base.page';
import { TouchFeedbackDirective } from '#app/directives/touch-feedback.directive';
import { NetworkStatus } from '#app/platform/device/network-status';
import { CustomPlatformService } from '#app/providers/base/custom-platform/custom-platform';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { DbProvider } from '#app/providers/data/db';
import { markOf } from '#app/providers/data/racing-data/racing-file/replace-racing-file';
import { LoginProvider } from '#app/providers/lifecycle/login/login';
import { NavModalController } from '#app/providers/navigation/nav-modal/nav-modal';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { connectWithin } from '#app/services/link/connect-within';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { NoticePrompts } from '#app/pages/lifecycle/notification-prompt/notice-prompts';
import { ServerOptionsPage } from '#app/pages/lifecycle/server-options/server-options.page';

/** So many taps on the logo open the server settings. */
const MAINTENANCE_TAPS = 10;
/** Milliseconds without any new data after which the user hears that the connection is to blame. */
const PATIENCE = 8000;

/** The first page of every start and the last one of every sign-out: leads to the races, or to the sign-in. */
@Component({
  selector: 'app-start-up',
  imports: [IonContent, IonSpinner, TouchFeedbackDirective, TranslatePipe],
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
  private readonly zone = inject(NgZone);

  readonly isWindows = inject(CustomPlatformService).is('windows');
  showRestartBtn = false;
  /** Key of the text that says why the launch could not go on. */
  failure = 'startFailed';
  /** Nothing has come in for a while. */
  isSlow = false;
  private iNumOfClick = 0;

  constructor() {
    super();
    const { changes } = inject(NetworkStatus);
    changes.pipe(takeUntilDestroyed()).subscribe((isOnline) => {
      if (isOnline && this.showRestartBtn) this.zone.run(() => this.restart());
    });
  }

  /** What is being waited for. Empty for the first moment, in which the texts themselves are on their way. */
  get status(): string {
    const loading: string = this.translate.instant('loading');
    return this.loginProvider.status.value || (loading === 'loading' ? '' : loading);
  }

  /** Of the racing data, while it is fetched whole. */
  get percentage(): number {
    return this.db.perc;
  }

  async ngOnInit(): Promise<void> {
    const hasSignedOut = this.navParams.get('logout') || this.navParams.get('forceLogout');
    if (hasSignedOut) {
      // Whatever is left to tidy up, the sign-in page has to come.
      await this.loginProvider.signOut().catch((error) => console.error('[StartUpPage.signOut]', error));
    }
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
    if (++this.iNumOfClick < MAINTENANCE_TAPS) return;
    const options = this.responsive.isMobile() ? {} : { cssClass: 'serverSettingsModal' };
    const form = await this.navModalCtrl.create(
      ServerOptionsPage,
      {},
      { ...options, backdropDismiss: false },
    );
    await form.present();
    const { data } = await form.onDidDismiss<{ triggerStuckLoginPrompt: boolean }>();
    this.showRestartBtn ||= data?.triggerStuckLoginPrompt === true;
  }

  private async launch(): Promise<void> {
    this.showRestartBtn = false;
    try {
      if (this.loginProvider.isSignedIn()) await this.openRaces();
      else await this.navParams.navigateRoot(this.responsive.isMobile() ? '/mobile-login-phone' : '/login');
      void this.noticePrompts.show();
    } catch (error) {
      console.error('[StartUpPage.launch]', error);
      this.failure = markOf(error) === Constants.ERR_ENOSPC ? Constants.ERR_ENOSPC : 'startFailed';
      this.showRestartBtn = true;
    }
  }

  private async openRaces(): Promise<void> {
    // Read while the databases open.
    import('#app/pages/races/race-cards/race-cards.page').catch(() => undefined);
    // The data on the device is there without a connection.
    const connection = this.connectWS();
    connection.catch((error) => console.warn('[StartUpPage.connectWS]', error));
    const stopWatching = this.watchProgress();
    await this.loginProvider.postLogin().finally(stopWatching);
    connection.catch(() => this.tellAgeOfData());
  }

  private watchProgress(): () => void {
    const downloading: string = this.translate.instant('downloading');
    let [seen, since] = ['', 0];
    const look = () => {
      const now = `${this.status} ${this.percentage}`;
      if (now !== seen) [seen, since] = [now, Date.now()];
      const isSlow = this.status === downloading && Date.now() - since > PATIENCE;
      if (isSlow !== this.isSlow) this.zone.run(() => (this.isSlow = isSlow));
    };
    const timer = this.zone.runOutsideAngular(() => setInterval(look, 1000));
    return () => {
      clearInterval(timer);
      this.isSlow = false;
    };
  }

  private async tellAgeOfData(): Promise<void> {
    const time = this.storage.get<string>(Constants.STORAGE_KEY_LAST_UPDATE_TIME);
    if (!time) return;
    const message: string = this.translate.instant('oldDataShown', { time: time.slice(0, -3) });
    const toast = await this.toastCtrl.create({ message, duration: 6000, position: 'bottom' });
    await toast.present();
  }
}

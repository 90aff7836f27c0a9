import { Component, inject, NgZone, type OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent, IonSpinner } from '#app/platform/kit';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { BasePage } from '#app/baseClasses/base.page';
import { TouchFeedbackDirective } from '#app/directives/touch-feedback.directive';
import { AppLogoComponent } from '#app/pages/lifecycle/server-settings/app-logo.component';
import { WayIn } from '#app/pages/lifecycle/way-in/way-in';
import { NetworkStatus } from '#app/platform/device/network-status';
import { DbAtStart } from '#app/providers/data/db-at-start';
import { LoginProvider } from '#app/providers/lifecycle/login/login';
import { reasonOfFailedStart } from '#app/providers/lifecycle/login/start-failures';

/** Milliseconds without any new data after which the user hears that the connection is to blame. */
const PATIENCE = 8000;

/** Shows while the way to the races is longer than a moment, and ends every sign-out. */
@Component({
  selector: 'app-start-up',
  imports: [AppLogoComponent, IonContent, IonSpinner, TouchFeedbackDirective, TranslatePipe],
  templateUrl: './start-up.page.html',
  styleUrl: './start-up.page.scss',
})
export class StartUpPage extends BasePage implements OnInit {
  private readonly wayIn = inject(WayIn);
  private readonly loginProvider = inject(LoginProvider);
  private readonly db = inject(DbAtStart);
  private readonly translate = inject(TranslateService);
  private readonly zone = inject(NgZone);

  showRestartBtn = false;
  /** Key of the text that says why the launch could not go on. */
  failure = 'startFailed';
  /** Nothing has come in for a while. */
  isSlow = false;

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
    if (this.navParams.get('isStuck')) this.showRestartBtn = true;
    else await this.launch();
  }

  restart(): void {
    void this.launch();
  }

  private async launch(): Promise<void> {
    this.showRestartBtn = false;
    const stopWatching = this.watchProgress();
    try {
      await this.wayIn.goOn();
    } catch (error) {
      console.error('[StartUpPage.launch]', error);
      this.failure = reasonOfFailedStart(error);
      this.showRestartBtn = true;
    } finally {
      stopWatching();
    }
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
}

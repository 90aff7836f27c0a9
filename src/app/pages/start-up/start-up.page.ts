import { Component, inject, type OnInit } from '@angular/core';
import { IonContent } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { BasePage } from '../../baseClasses/base.page';
import { CustomPlatformService } from '../../providers/custom-platform/custom-platform';
import { CustomStorageProvider } from '../../providers/custom-storage/custom-storage';
import { DbProvider } from '../../providers/db/db';
import { LoginProvider } from '../../providers/login/login';
import { ResponsiveProvider } from '../../providers/responsive/responsive';
import { connectWithin } from '../../services/link/connect-within';
import { WebSocketService } from '../../services/web-socket.service';
import { Constants } from '../../util/constants';

/** The first page of every start and the last one of every sign-out: leads to the races, or to the sign-in. */
@Component({
  selector: 'app-start-up',
  imports: [IonContent, TranslatePipe],
  templateUrl: './start-up.page.html',
  styleUrl: './start-up.page.scss',
})
export class StartUpPage extends BasePage implements OnInit {
  private readonly server = inject(WebSocketService);
  private readonly storage = inject(CustomStorageProvider);
  private readonly responsive = inject(ResponsiveProvider);
  private readonly loginProvider = inject(LoginProvider);
  private readonly db = inject(DbProvider);

  readonly isWindows = inject(CustomPlatformService).is('windows');
  showRestartBtn = false;
  needsSignIn = false;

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

  async signIn(phone: string, password: string): Promise<void> {
    this.needsSignIn = !(await this.loginProvider.login(false, phone, password, false, true));
  }

  private async launch(): Promise<void> {
    this.showRestartBtn = false;
    if (!this.isSignedIn()) return this.openSignIn();
    // The data on the device is there without a connection.
    this.connectWS().catch((error) => console.warn('[StartUpPage.connectWS]', error));
    try {
      await this.loginProvider.postLogin();
    } catch (error) {
      console.error('[StartUpPage.launch]', error);
      this.showRestartBtn = true;
    }
  }

  private isSignedIn(): boolean {
    const { STORAGE_KEY_USER_ID, STORAGE_KEY_WEB_SECRET, STORAGE_KEY_WEB_SOCKET_URL } = Constants;
    return [STORAGE_KEY_USER_ID, STORAGE_KEY_WEB_SECRET, STORAGE_KEY_WEB_SOCKET_URL].every((key) =>
      this.storage.get(key),
    );
  }

  private async openSignIn(): Promise<void> {
    const page = this.responsive.isMobile() ? '/mobile-login-phone' : '/login';
    if (this.navParams.isKnownPage(page)) await this.navParams.navigateRoot(page);
    else this.needsSignIn = true;
  }
}

import { inject, Injectable, Injector } from '@angular/core';
import { type CanActivateFn } from '@angular/router';
import { AppLocationStrategy } from '#app/platform/history/app-location.strategy';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { FirstPaint } from '#app/providers/base/first-paint/first-paint';
import { LoginProvider } from '#app/providers/lifecycle/login/login';
import { SignedInData } from '#app/providers/lifecycle/login/signed-in-data';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { RaceReader } from '#app/providers/races/race-reader/race-reader';
import { connectWithin } from '#app/services/link/connect-within';
import { WebSocketService } from '#app/services/web-socket.service';
import { StacksRoute } from '#app/util/enums/index';
import { inTime } from '#app/util/in-time';

/** Milliseconds. */
const PAINT_WAIT = 1000;

/** The one address that opens by itself: the link in the message to a member who forgot the password. */
const RESET_LINK = /^\/reset-password\?(?=.*\bphone=\d)(?=.*\bcode=\w)/;

/**
 * The one place that decides where the app opens, be it by its icon, a reload, a bookmark, a new tab or a typed
 * address: at the races when a member is signed in and their data is on the device, else on the start-up page.
 */
@Injectable({ providedIn: 'root' })
export class WayIn {
  private readonly injector = inject(Injector);
  private readonly location = inject(AppLocationStrategy);
  private readonly navParams = inject(CustomNavParamService);
  private readonly firstPaint = inject(FirstPaint);
  private readonly loginProvider = inject(LoginProvider);
  private readonly data = inject(SignedInData);
  private readonly server = inject(WebSocketService);
  private readonly races = inject(RaceReader);
  private readonly responsive = inject(ResponsiveProvider);

  /** The root component calls it once. */
  async begin(): Promise<void> {
    this.loginProvider.finishSignOut();
    const address = this.location.path();
    const isResetLink = RESET_LINK.test(address);
    if (!isResetLink && (await this.openRacesAtOnce())) {
      // Connection and jobs take the processor from the rows. A tab that nobody sees is not painted.
      await inTime(this.firstPaint.done, PAINT_WAIT);
      return this.goOn();
    }
    await this.navParams.navigateRoot(isResetLink ? address : `/${StacksRoute.StartUp}`);
    await this.firstPaint.show();
  }

  /** From the start-up page to the races or the sign-in. Rejects when there is no racing data and none can be had. */
  async goOn(): Promise<void> {
    if (this.loginProvider.isSignedIn()) await this.openRaces();
    else await this.navParams.navigateRoot(this.responsive.isMobile() ? '/mobile-login-phone' : '/login');
    void this.showNotices();
  }

  /** Rejects after five seconds without a connection. */
  connectWS(): Promise<boolean> {
    return connectWithin(this.server);
  }

  /** Page and databases open side by side. False when something is missing: the start-up page says what, and gets it. */
  private async openRacesAtOnce(): Promise<boolean> {
    if (!this.loginProvider.isSignedIn() || !this.data.isReady) return false;
    const opening = this.data.openAgain();
    this.races.begin();
    void opening.then((isOpen) => isOpen || this.races.drop());
    try {
      await this.navParams.navigateRoot(`/${StacksRoute.RaceCards}`);
      return await opening;
    } catch (error) {
      this.races.drop();
      console.error('[WayIn.openRacesAtOnce]', error);
      return false;
    }
  }

  private async openRaces(): Promise<void> {
    // The data on the device is there without a connection.
    const connection = this.connectWS();
    connection.catch((error) => console.warn('[WayIn.connectWS]', error));
    await this.loginProvider.postLogin();
  }

  private async showNotices(): Promise<void> {
    const { AnnouncementsToShow } = await import('#app/pages/notices/announcement/announcements-to-show');
    await this.injector.get(AnnouncementsToShow).show();
  }
}

/** Guards the pages that show a member's data: without a sign-in they stay closed, whoever leads there. */
export const membersOnly: CanActivateFn = () => inject(LoginProvider).isSignedIn();

/*
 * Draws the frame around the pages and starts the services that run beside them. The constructor
 * applies language and server, starts the listeners, subscribes to the router and the event bus,
 * and only then lets WayIn begin. The strip, the banner and the notice join the template once
 * firstPaint reports that the page is painted. The subscriptions are not undone, as this component
 * lives as long as the app.
 */
import { Component, inject, Injector, NgZone, ViewChild } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { IonApp, IonRouterOutlet } from '#app/platform/kit';
import { AdBannerBottomComponent } from './components/frame/banner/banner.component';
import { CustomLoadingComponent } from './components/frame/loading-message/loading-message.component';
import { FloatingBarComponent } from './components/frame/status-strip/status-strip.component';
import { fetchMissingPictures } from './components/frame/missing-pictures/missing-pictures';
import { NothingKeptNoticeComponent } from './components/frame/nothing-kept-notice/nothing-kept-notice.component';
import { OpenElsewhereComponent } from './components/frame/open-elsewhere/open-elsewhere.component';
import { SideMenuComponent } from './components/frame/side-menu/side-menu.component';
import { revealPageAfterOverlays } from './components/frame/screen-readers/page-after-dialogs';
import { ChosenServer } from './pages/lifecycle/server-settings/chosen-server';
import { WayIn } from './pages/lifecycle/way-in/way-in';
import { AnalyticsProvider } from './providers/navigation/analytics/analytics';
import { AppPauseProvider } from './providers/lifecycle/app-pause/app-pause';
import { ClientDbProvider } from './providers/data/user-data/user-file/user-file';
import { CustomNavParamService } from './providers/navigation/page-stack/go-to-page';
import { FirstPaint } from './providers/base/first-paint/first-paint';
import { HardwareBackProvider } from './providers/navigation/hardware-back/hardware-back';
import { kitDialogs } from './providers/base/dialogs/dialogs';
import { LanguageProvider } from './providers/base/language/language';
import { RaceDateChangesProvider } from './providers/lifecycle/race-date-changes/race-date-changes';
import { RecordsSentProvider } from './providers/data/user-data/changes-to-server/tell-outcome';
import { SignOutProvider } from './providers/lifecycle/sign-out/sign-out';
import { TempCustomEventService } from './providers/base/event-bus/event-bus';
import { UserSettingsService } from './providers/settings/user-settings/user-settings';
import { WindowSizeProvider } from './providers/navigation/window-size/window-size';
import { EventTopic } from './util/enums';

/** Around every page, for as long as the app runs. What it starts here belongs to no single screen. */
@Component({
  selector: 'app-root',
  imports: [
    AdBannerBottomComponent,
    CustomLoadingComponent,
    FloatingBarComponent,
    IonApp,
    IonRouterOutlet,
    NothingKeptNoticeComponent,
    OpenElsewhereComponent,
    SideMenuComponent,
  ],
  template: `
    <ion-app>
      <app-side-menu />
      <ion-router-outlet id="main" />
      <custom-loading />
      @if (firstPaint.isPainted()) {
        <floating-bar />
        <ad-banner-bottom />
        <app-nothing-kept-notice />
      }
    </ion-app>
    <app-open-elsewhere />
  `,
})
export class AppComponent {
  private readonly navParams = inject(CustomNavParamService);
  private readonly analytics = inject(AnalyticsProvider);
  /**
   * Protected rather than private because the template reads it.
   */
  protected readonly firstPaint = inject(FirstPaint);

  /**
   * The calls of inject work here because a constructor is an injection context. The two follow
   * methods use it too, so they have to be called from here and not later, from a callback or
   * after an await.
   */
  constructor() {
    inject(LanguageProvider).apply();
    inject(ChosenServer).apply();
    inject(WindowSizeProvider).start();
    inject(HardwareBackProvider).start();
    inject(AppPauseProvider).start();
    inject(SignOutProvider).start();
    inject(RaceDateChangesProvider).start();
    inject(RecordsSentProvider).start();
    inject(UserSettingsService).start();
    this.followMissingRecords();
    this.followRaceStarts();
    inject(Router).events.subscribe((event) => {
      // The address after redirects is the page really shown: an unknown path is counted as
      // start-up, where the last route leads.
      if (event instanceof NavigationEnd) this.analytics.pageOpened(event.urlAfterRedirects);
    });
    revealPageAfterOverlays();
    // What tells of a lost connection must be there without one.
    void this.firstPaint.done.then(kitDialogs.fetch).catch(() => undefined);
    // Outside the zone, its timers and events do not set off change detection across the app.
    inject(NgZone).runOutsideAngular(fetchMissingPictures);
    // Comes last, so that the listeners above are in place before the first page is chosen. A
    // failure is logged here, otherwise it would be an unhandled rejection.
    inject(WayIn)
      .begin()
      .catch((error) => console.error('[AppComponent]', error));
  }

  /**
   * A setter, because the outlet exists only after the template has been created: while the
   * constructor runs, navParams has not got it from here yet.
   */
  @ViewChild(IonRouterOutlet)
  set outlet(outlet: IonRouterOutlet) {
    this.navParams.ionRouterOutlet = outlet;
  }

  /** The server does not know the user's records. */
  private followMissingRecords(): void {
    const clientDb = inject(ClientDbProvider);
    // Takes the code alone out of the event and leaves the wording to the prompt.
    const tell = ({ code }: { code: unknown }) => clientDb.showErrorPrompt(code);
    inject(TempCustomEventService).subscribe(EventTopic.ClientDb404ErrorPrompt, tell);
  }

  /** What a member wants to know then is loaded with the first race that starts. */
  private followRaceStarts(): void {
    // Taken now, since inject would throw once the import below has been awaited.
    const injector = inject(Injector);
    inject(TempCustomEventService).subscribe(EventTopic.AllUpHotMoneyAlertChecker, async (race) => {
      // The module is loaded at the first event; later imports get the same one from the module
      // cache.
      const { RaceStartNotices } = await import('./pages/odds/race-start-notices/race-start-notices');
      await injector.get(RaceStartNotices).show(race);
    });
  }
}

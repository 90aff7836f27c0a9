import { Component, inject, type OnDestroy } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { type AdBanner } from '#app/model/ad-banner';
import { AdBannerBottomProvider } from '#app/providers/notices/banners/banners';
import { UsedFeatures } from '#app/providers/notices/banners/used-features';
import { firstSegment } from '#app/providers/navigation/page-stack/first-segment';
import { CustomNavParamService } from '#app/providers/navigation/page-stack/go-to-page';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { OutsideOpenerProvider } from '#app/providers/navigation/outside-opener/outside-opener';
import { ResponsiveProvider } from '#app/providers/base/responsive/responsive';
import { whileShown } from '#app/providers/navigation/while-shown/while-shown';
import { Constants } from '#app/util/constants';
import { StacksRoute } from '#app/util/enums/index';
import { LatestRequest } from '#app/util/latest-request';

/** Milliseconds that a banner stays. */
const ROTATION = 10_000;

/** The banner strip at the foot of the app, for signed-in users. */
@Component({
  selector: 'ad-banner-bottom',
  imports: [TranslatePipe],
  templateUrl: './banner.component.html',
  styleUrl: './banner.component.scss',
})
export class AdBannerBottomComponent implements OnDestroy {
  private readonly provider = inject(AdBannerBottomProvider);
  private readonly used = inject(UsedFeatures);
  private readonly navParams = inject(CustomNavParamService);
  private readonly opener = inject(OutsideOpenerProvider);
  private readonly storage = inject(CustomStorageProvider);
  private readonly responsive = inject(ResponsiveProvider);

  /** All that the server offers and the app can show. */
  private known: AdBanner[] = [];
  adBanners: AdBanner[] = [];
  private page: string = StacksRoute.RaceCards;
  randomBannerId = 0;
  private readonly list = new LatestRequest();
  private readonly changeBannerInterval = setInterval(() => this.turn(), ROTATION);

  constructor() {
    const shown = whileShown();
    shown.on('userSettings:changeLanguage', () => this.load());
    shown.follow(this.used.found, () => this.choose());
    shown.follow(inject(Router).events, (event) => {
      if (event instanceof NavigationEnd) this.notePage(firstSegment(event.urlAfterRedirects));
    });
    void this.load();
  }

  ngOnDestroy(): void {
    clearInterval(this.changeBannerInterval);
  }

  get isMobile(): boolean {
    return this.responsive.isMobile();
  }

  isShowBanner(): boolean {
    const isLeaving = this.storage.get(Constants.STORAGE_KEY_SIGNING_OUT);
    return this.adBanners.length > 0 && this.provider.isShown && Constants.IS_LOGGED_IN && !isLeaving;
  }

  changeBanner(): void {
    this.randomBannerId = Math.floor(Math.random() * this.adBanners.length);
  }

  /** Its picture cannot be had, most often for want of a connection. Once all are gone, the server is asked again. */
  remove(banner: AdBanner): void {
    this.known = this.known.filter((other) => other !== banner);
    this.choose();
  }

  isClickable({ action, destination }: AdBanner): boolean {
    return !!action && !!destination;
  }

  clickedBanner(banner: AdBanner): void {
    if (!this.isClickable(banner)) return;
    if (banner.action === 'app') this.goToPage(banner.destination, stateOf(banner));
    else if (banner.action === 'web') this.goToWeb(banner.destination);
  }

  /** Only to a page that the app has: the name comes from the server. */
  goToPage(pageName: string, state: object): void {
    if (this.navParams.isKnownPage(pageName)) void this.navParams.navigate([pageName], { state });
  }

  /** The page learns who comes. */
  goToWeb(address: string): void {
    if (!URL.canParse(address)) return;
    const url = new URL(address);
    url.searchParams.set('user', String(this.storage.get(Constants.STORAGE_KEY_USER_ID) ?? ''));
    this.opener.open(url.href);
  }

  private notePage(page: string): void {
    if (this.known.some((banner) => featureOf(banner) === page)) this.used.note(page);
    this.page = page;
    this.choose();
  }

  /** A banner for a page that this app does not have is no use to anyone. */
  private leadsSomewhere({ action, destination }: AdBanner): boolean {
    return action !== 'app' || this.navParams.isKnownPage(destination);
  }

  /** The next banner. Without a list, the server is asked again. */
  private turn(): void {
    if (this.known.length) this.changeBanner();
    else if (!this.list.isLoading) void this.load();
  }

  private async load(): Promise<void> {
    await this.list.run(
      () => this.provider.load(),
      (banners) => {
        this.known = banners.filter((banner) => this.leadsSomewhere(banner));
        this.choose();
      },
    );
  }

  /** Those that point out a feature of the race card give way to all others, and go once it was used. */
  private choose(): void {
    const others = this.known.filter((banner) => !featureOf(banner));
    const isWanted = (banner: AdBanner) =>
      this.page === StacksRoute.RaceCards && !this.used.has(featureOf(banner)!);
    this.adBanners = others.length ? others : this.known.filter(isWanted);
    this.changeBanner();
  }
}

const featureOf = (banner: AdBanner) => (stateOf(banner) as { feature?: string }).feature;

function stateOf({ param }: AdBanner): object {
  try {
    return param ? (JSON.parse(param) as object) : {};
  } catch (error) {
    console.error('[AdBannerBottom]', error);
    return {};
  }
}

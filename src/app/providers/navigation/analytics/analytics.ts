import { inject, Injectable } from '@angular/core';
import { ScreenViews } from '#app/platform/analytics/screen-views';
import { AnalyticsExcludedPageNames, AnalyticsPageNames } from '#app/util/enums/index';
import { firstSegment } from '#app/providers/navigation/page-stack/first-segment';

/** Records which screens are looked at. */
@Injectable({ providedIn: 'root' })
export class AnalyticsProvider {
  private readonly screenViews = inject(ScreenViews);

  screenView(name: string): void {
    this.screenViews.record(name);
  }

  windowsScreenViewEvent(name: string): void {
    this.screenViews.record(name);
  }

  /** Counts the page at an address, if it is one that counts by itself. */
  pageOpened(url: string): void {
    const name = this.extractPageName(url);
    if (!name || AnalyticsExcludedPageNames.includes(name)) return;
    const page = AnalyticsPageNames[name];
    if (page) this.screenView(page.value);
  }

  /** The route name of an address, by which a page's screen name is found. */
  extractPageName(url: string): string {
    return firstSegment(url);
  }
}

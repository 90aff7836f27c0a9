import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { DOWNLOADS } from '#protocol/downloads';
import { firstValueFrom } from 'rxjs';
import { AdBanner } from '../../model/ad-banner';
import { Util } from '../../util/util';

/** The banners that the server offers for the strip at the foot of the app. */
@Injectable({ providedIn: 'root' })
export class AdBannerBottomProvider {
  private readonly http = inject(HttpClient);

  isShown = true;

  /** Takes the strip away for a while, and brings it back. */
  setShow(isShown: boolean): void {
    this.isShown = isShown;
  }

  /** Their pictures lie on the server unless they say otherwise. None when the server cannot be reached. */
  async load(): Promise<AdBanner[]> {
    const base = Util.getIadsBaseUrl();
    const picture = (address: string) => (address ? new URL(address, base).href : '');
    try {
      const banners = await firstValueFrom(this.http.get<Partial<AdBanner>[]>(base + DOWNLOADS.banners));
      return banners.map(
        ({ small = '', large = '', action = '', destination = '', param = '' }) =>
          new AdBanner(picture(small), picture(large), action, destination, param),
      );
    } catch (error) {
      console.error('[AdBannerBottomProvider]', error);
      return [];
    }
  }
}

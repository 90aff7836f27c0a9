import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { DOWNLOADS } from '#protocol/downloads';
import { firstValueFrom } from 'rxjs';
import { AdBanner } from '#app/model/ad-banner';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';

/** The banners that the server offers for the strip at the foot of the app. */
@Injectable({ providedIn: 'root' })
export class AdBannerBottomProvider {
  private readonly http = inject(HttpClient);

  isShown = true;

  /** Takes the strip away for a while, and brings it back. */
  setShow(isShown: boolean): void {
    this.isShown = isShown;
  }

  /** In the user's language. Their pictures lie on the server unless they say otherwise. None when the server cannot be reached. */
  async load(): Promise<AdBanner[]> {
    const base = Util.getIadsBaseUrl();
    const picture = (address: string) => (address ? new URL(address, base).href : '');
    const list = `${base}${DOWNLOADS.banners}?lang=${Constants.LANG_NAME}`;
    try {
      const banners = await firstValueFrom(this.http.get<Partial<AdBanner>[]>(list));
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

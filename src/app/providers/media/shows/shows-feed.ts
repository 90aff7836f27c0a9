import { inject, Injectable } from '@angular/core';
import { DOWNLOADS } from '#protocol/downloads';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { Constants } from '#app/util/constants';
import { Util } from '#app/util/util';
import { pointOutNextShow } from './show-day';
import { fetchFromSite } from './fetch-from-site';
import { KeptShows, type KeptProgrammes } from './kept-shows';

const SEGMENTS = {
  [Constants.LANG_ZH_TW]: Constants.LANG_TRADITIONAL,
  [Constants.LANG_ZH_CN]: Constants.LANG_SIMPLIFIED,
  [Constants.LANG_EN]: 'en',
};

/** The maker's programmes and their episodes, from the feed of its web site. */
@Injectable({ providedIn: 'root' })
export class ShowsFeed {
  private readonly broadcasts = inject(KeptShows);
  private readonly storage = inject(CustomStorageProvider);

  /** What the device has, however old. */
  get kept(): KeptProgrammes | null {
    return this.broadcasts.programmes;
  }

  /** For half an hour nothing is asked again, unless the user wants it or reads another language. */
  get isFresh(): boolean {
    const { kept } = this;
    if (!kept || kept.language !== Constants.LANG_NAME) return false;
    const fetched = Util.convertStringToDate(kept.lastRequestedTimestamp);
    const isOld = Util.isOutsideTimeInterval(Constants.THIRTHY_MINUTES, fetched);
    return !isOld && kept.episodes.length + kept.programmes.length > 0;
  }

  /** All that was there stays unless both lists have come. */
  async fetch(): Promise<KeptProgrammes> {
    const language = Constants.LANG_NAME;
    const [episodes, programmes] = await Promise.all(
      [DOWNLOADS.episodes, DOWNLOADS.programmes].map(async (path) => {
        const address = `${Constants.WEB_SITE_URL}/${SEGMENTS[language]}${path}`;
        const list: unknown = await (await fetchFromSite(address)).json();
        if (!Array.isArray(list)) throw new Error(`No list from ${address}`);
        return list;
      }),
    );
    const news = { episodes, programmes, lastRequestedTimestamp: Util.raceNow(), language } as KeptProgrammes;
    this.broadcasts.keep(news);
    pointOutNextShow(this.storage, news.episodes);
    return news;
  }
}

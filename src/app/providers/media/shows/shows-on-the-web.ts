import { inject, Injectable } from '@angular/core';
import { Archives } from '#app/platform/transfer/archives';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { secured } from '#app/services/link/secure-address';
import { WebSocketService } from '#app/services/web-socket.service';
import { Constants } from '#app/util/constants';
import { ClientDbError } from '#app/util/enums/index';
import { Util } from '#app/util/util';
import { fetchFromSite } from './fetch-from-site';
import { KeptShows } from './kept-shows';

export interface WebPage {
  html: string;
  /** Where it comes from. */
  address: string;
}

/** The maker's web page about its programmes, whose address the sign-in has named. */
@Injectable({ providedIn: 'root' })
export class ShowsOnTheWeb {
  private readonly storage = inject(CustomStorageProvider);
  private readonly broadcasts = inject(KeptShows);
  private readonly archives = inject(Archives);
  private readonly socket = inject(WebSocketService);

  /** Empty while there is none. */
  get address(): string {
    const stored = this.storage.get<string>(Constants.STORAGE_KEY_CACHED_BROADCAST_URL) ?? '';
    return stored && secured(Util.setBroadcastLanguage(stored, Constants.LANG_NAME));
  }

  /** When the page on the device was fetched, without the day if that was today. */
  get lastRequested(): string {
    return this.fetched ? Util.withoutToday(Util.getCurrentDateTimeFormat2(this.fetched)) : '';
  }

  get isFresh(): boolean {
    const { fetched } = this;
    const isHere = this.broadcasts.page?.address === this.address;
    return isHere && !!fetched && !Util.isOutsideTimeInterval(Constants.THIRTHY_MINUTES, fetched);
  }

  /** The page as it was fetched last, if need be in the other script. */
  async read(): Promise<WebPage | null> {
    const kept = this.broadcasts.page;
    const html = kept && (await this.archives.unpackText(kept.page).catch(() => null));
    return html ? { html, address: kept.address } : null;
  }

  async fetch(): Promise<WebPage> {
    const { address } = this;
    const html = await (await fetchFromSite(address)).text();
    if (!html.trim()) throw new Error(`Nothing from ${address}`);
    this.broadcasts.keep({ page: await this.archives.packText(html), address });
    const time = Util.raceNow();
    this.storage.set(Constants.STORAGE_KEY_CACHED_BROADCAST_LAST_REQUEST_TIMESTAMP, time);
    const line = `[Broadcast] Last request timestamp: ${time}`;
    void this.socket.systemLog(Constants.BROADCAST_REFRESH, line, ClientDbError.DebugInfo);
    return { html, address };
  }

  private get fetched(): Date | null {
    const time = this.storage.get<string>(Constants.STORAGE_KEY_CACHED_BROADCAST_LAST_REQUEST_TIMESTAMP);
    return time ? Util.convertStringToDate(time) : null;
  }
}

import { inject, Injectable } from '@angular/core';
import { type Episode, type Programme } from '#protocol/shows';
import { CustomStorageProvider } from '#app/providers/base/custom-storage/custom-storage';
import { Constants } from '#app/util/constants';

export interface KeptProgrammes {
  episodes: Episode[];
  programmes: Programme[];
  lastRequestedTimestamp: string;
  /** The display language that they were fetched for. */
  language: string;
}

export interface KeptPage {
  /** Compressed, in Base64. */
  page: string;
  address: string;
}

/** What there was last of the maker's web page and of its programmes, side by side in one record. */
@Injectable({ providedIn: 'root' })
export class KeptShows {
  private readonly storage = inject(CustomStorageProvider);

  /** What was stored in any other form counts as nothing. */
  get programmes(): KeptProgrammes | null {
    const { episodes, programmes, lastRequestedTimestamp, language } = this.record;
    const areLists = Array.isArray(episodes) && Array.isArray(programmes);
    if (!areLists || typeof lastRequestedTimestamp !== 'string' || typeof language !== 'string') return null;
    return { episodes, programmes, lastRequestedTimestamp, language };
  }

  get page(): KeptPage | null {
    const { page, address } = this.record;
    return typeof page === 'string' && typeof address === 'string' ? { page, address } : null;
  }

  keep(news: KeptProgrammes | KeptPage): void {
    this.storage.set(Constants.STORAGE_KEY_CACHED_BROADCAST_CONTENT, { ...this.record, ...news });
  }

  private get record(): Partial<KeptProgrammes & KeptPage> {
    const stored = this.storage.get(Constants.STORAGE_KEY_CACHED_BROADCAST_CONTENT);
    return typeof stored === 'object' && !Array.isArray(stored) ? (stored ?? {}) : {};
  }
}

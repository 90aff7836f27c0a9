import { Injectable } from '@angular/core';
import { type Row } from '#app/platform/sqlite/sqlite.types';

/** The tipsters' portraits of the current race day. */
@Injectable({ providedIn: 'root' })
export class ImageCacheProvider {
  private tipsterIconCache: Row[] = [];

  setTipsterIconCache(value: Row[]): void {
    this.tipsterIconCache = value;
  }

  /** A list that was handed out before keeps its entries. */
  clearTipsterIconCache(): Row[] {
    this.tipsterIconCache = [];
    return this.tipsterIconCache;
  }

  getTipsterIconCache(): Row[] {
    return this.tipsterIconCache;
  }

  tipsterIconCacheHasValue(): boolean {
    return this.tipsterIconCache.length > 0;
  }
}

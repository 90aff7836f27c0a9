import { Injectable } from '@angular/core';

/** The tipsters' portraits of the current race day. */
@Injectable({ providedIn: 'root' })
export class ImageCacheProvider {
  private tipsterIconCache: unknown[] = [];

  setTipsterIconCache(value: unknown[]): void {
    this.tipsterIconCache = value;
  }

  /** A list that was handed out before keeps its entries. */
  clearTipsterIconCache(): unknown[] {
    this.tipsterIconCache = [];
    return this.tipsterIconCache;
  }

  getTipsterIconCache(): unknown[] {
    return this.tipsterIconCache;
  }

  tipsterIconCacheHasValue(): boolean {
    return this.tipsterIconCache.length > 0;
  }
}

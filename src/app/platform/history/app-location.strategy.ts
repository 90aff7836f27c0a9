import { LocationStrategy, PlatformLocation } from '@angular/common';
import { DOCUMENT, inject, Injectable } from '@angular/core';

/** So many presses of Back can come before a busy phone has answered the first. */
const DEPTH = 5;
/** What the browser's history keeps for the app: nothing but how far up an entry lies. The guard is the top one. */
const entry = (level: number) => `app:${level}`;
const GUARD = entry(DEPTH);
const levelOf = (state: unknown) => Number(/^app:(\d)$/.exec(String(state))?.[1] ?? NaN);

/**
 * Pages live in the route stack; the browser's history only lends its Back button. It holds the entry that the
 * app was opened with, a few more that are all the same and, on top, a guard. Each step down is one press of the
 * phone's back button, and the app returns to the guard at once.
 *
 * It returns by going forward and never by adding a new entry. Browsers pass over entries that were added
 * without a touch, so with a fresh guard each time, a second press in a row would leave the app.
 *
 * Pages hand objects to each other that history cannot copy. They stay in memory here; after a reload they
 * are gone, and the app begins anew.
 */
@Injectable({ providedIn: 'root' })
export class AppLocationStrategy extends LocationStrategy {
  private readonly document = inject(DOCUMENT);
  private readonly browser = inject(PlatformLocation);
  private readonly history = this.document.defaultView!.history;
  private readonly base = this.browser.getBaseHrefFromDOM().replace(/\/$/, '');

  /** At first that of the browser; who starts the app decides what becomes of it. */
  private address = this.addressOfBrowser();
  private state: unknown = null;
  private isLeaving = false;
  private level = DEPTH;

  constructor() {
    super();
    if (this.history.state !== GUARD) {
      this.history.replaceState(entry(0), '');
      for (let level = 1; level <= DEPTH; level++) this.history.pushState(entry(level), '');
    }
    this.browser.onPopState(({ state }) => {
      const level = levelOf(state);
      if (isNaN(level) || this.isLeaving) return;
      const presses = this.level - level;
      this.level = level;
      if (state === GUARD) this.show();
      else this.climb();
      for (let i = 0; i < presses; i++) this.document.dispatchEvent(new Event('backbutton'));
    });
  }

  /**
   * Out of the app, as far as a page can: to where the user came from. An app that was opened by itself has no
   * such place; it steps off its guard, so that the next press of Back is the browser's own and closes it.
   */
  leave(): void {
    const { document } = this;
    this.isLeaving = true;
    this.history.go(-DEPTH - 1);
    const stepOff = setTimeout(() => this.history.go(-DEPTH), 500);
    const stay = () => {
      clearTimeout(stepOff);
      this.isLeaving = false;
      this.climb();
    };
    document.defaultView!.addEventListener('pagehide', stay, { once: true });
    document.addEventListener('pointerdown', stay, { once: true, capture: true });
  }

  path(): string {
    return this.address;
  }

  getState(): unknown {
    return this.state;
  }

  pushState(state: unknown, _title: string, url: string, query: string): void {
    this.replaceState(state, _title, url, query);
  }

  replaceState(state: unknown, _title: string, url: string, query: string): void {
    this.state = state;
    this.address = url + (query && `?${query}`);
    this.show();
  }

  back(): void {
    this.history.back();
  }

  forward(): void {}

  /** The router never hears of the browser's moves: they are presses of the back button. */
  onPopState(): void {}

  getBaseHref(): string {
    return this.base;
  }

  prepareExternalUrl(internal: string): string {
    return this.base + (internal.startsWith('/') ? internal : `/${internal}`);
  }

  private climb(): void {
    const steps = DEPTH - levelOf(this.history.state);
    // No step at all would load the page anew.
    if (steps > 0) this.history.go(steps);
  }

  /** Below the guard for a moment, there is nothing to show; the way back up does it. */
  private show(): void {
    if (this.history.state === GUARD) {
      this.history.replaceState(GUARD, '', this.prepareExternalUrl(this.address));
    }
  }

  private addressOfBrowser(): string {
    const { pathname, search } = this.browser;
    return (pathname.startsWith(this.base) ? pathname.slice(this.base.length) : pathname) + search;
  }
}

import { type BrowserContext, type Page } from 'playwright-core';
import { painted } from '#app/util/painted';

/** Gives the pages the app's own way to tell when something is painted. */
export async function bringPainted(pages: BrowserContext | Page): Promise<void> {
  // Functions that come from here are compiled with calls of this helper, which only the compiler's own output has.
  await pages.addInitScript('globalThis.__name = (value) => value');
  await pages.addInitScript(`window.painted = ${String(painted)}`);
}

declare global {
  interface Window {
    painted: typeof painted;
  }
}

import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { DisplayTextSizeData } from '#app/util/enums/layout';
import { findMisfits } from './misfits';
import { pageTime } from './page-time';

const WIDTHS = [320, 360, 390, 430, 600, 768, 820, 1024, 1180, 1280, 1366, 1728];
const SIZES = [...WIDTHS.map((width) => ({ width, height: 844 })), { width: 844, height: 390 }];
const TEXTS = [DisplayTextSizeData[0].Value, DisplayTextSizeData.at(-1)!.Value];
const LANGUAGES = ['zh-Hant-HK', 'zh-Hans', 'en'];

/**
 * Holds the page on top, dialogs included, at every size of the window, with the smallest and the largest text, in
 * each language. Its template marks what counts:
 *
 *     <li data-fits-row>
 *       <span data-fits>must be whole wherever a layout shows it</span>
 *       <span data-fits="always">must be there at every size</span>
 *     </li>
 *
 * In a long list whose rows are alike, marked `data-fits-few`, the first three are held for all.
 */
export async function fits(page: Page): Promise<void> {
  const misfits: string[] = [];
  for (const language of LANGUAGES) {
    await changeLanguage(page, language);
    const found = await misfitsAtEverySize(page);
    misfits.push(...found.map((misfit) => `${language}, ${misfit}`));
  }
  expect(misfits).toEqual([]);
}

/** The same in the language on show. */
export async function misfitsAtEverySize(page: Page): Promise<string[]> {
  const misfits: string[] = [];
  let texts = TEXTS;
  await page.evaluate(prepare, texts[0]!);
  for (const size of SIZES) {
    await page.setViewportSize(size);
    for (const text of texts) {
      // Each size begins with the text that the one before has ended with: every change lays the whole page out anew.
      if (text !== texts[0]) await page.evaluate(prepare, text);
      const found = await page.evaluate(findMisfits);
      misfits.push(...found.map((misfit) => `text ${text} %, ${size.width}×${size.height}: ${misfit}`));
    }
    texts = texts.toReversed();
  }
  await page.evaluate(prepare, null);
  return misfits;
}

/** By the side menu, which is there even while it is closed. */
async function changeLanguage(page: Page, language: string): Promise<void> {
  await page.locator(`app-side-menu [lang="${language}"]`).dispatchEvent('click');
  await page.locator(`html[lang="${language}"]`).waitFor({ state: 'attached' });
  // The data's own names follow when they have been read. Figures may change all the time.
  const words = () =>
    page.locator('[data-fits]').evaluateAll((cells) => cells.map((cell) => cell.textContent).join());
  for (let last = '', now = ' '; now !== last || !now;) {
    await pageTime(page, 300);
    [last, now] = [now, (await words()).replace(/[\d.-]+/g, '')];
  }
}

/**
 * Runs in the page. A style sheet, because the app writes its own size on the root whenever the layout changes. What
 * lets taps through covers all the same, so nothing may; and what is left out while out of sight is drawn. Null gives
 * the page its own look back.
 */
function prepare(textPercent: number | null): void {
  const sheet = new CSSStyleSheet();
  if (textPercent)
    sheet.replaceSync(`
    :root { font-size: ${textPercent}% !important }
    * { pointer-events: auto !important; content-visibility: visible !important }
  `);
  document.adoptedStyleSheets = [sheet];
  // An open popover finds its place again.
  if (document.querySelector('app-anchored-overlay')) dispatchEvent(new Event('resize'));
}

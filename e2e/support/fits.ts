import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { DisplayTextSizeData } from '#app/util/enums/layout';
import { findLayoutStarts, type LayoutStarts } from './layout-starts';
import { findMisfits } from './misfits';
import { pageTime } from './page-time';

const HEIGHT = 844;
const NARROWEST = 320;
const WIDEST = 1728;
/** Layouts that begin so close to each other are looked at together, at the last one's beginning. */
const STEP = 12;
const PHONES = [375, 386, 430];
/** From here on templates differ, too, whatever the style sheets say. */
const TABLET = 768;
const PHONE_ON_ITS_SIDE = { width: 844, height: 390 };
const [SMALL, NORMAL, LARGE] = DisplayTextSizeData.map(({ Value }) => Value) as [number, number, number];
const LANGUAGES = ['zh-Hant-HK', 'zh-Hans', 'en'];

/**
 * Holds the page on top, dialogs included, at the sizes of the window where its layouts have the least room, with small,
 * normal and large text, in each language. Its template marks what counts:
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
  let former: string[] = [];
  for (const language of LANGUAGES) {
    await changeLanguage(page, language);
    const words = await wordsOf(page);
    // Nothing is longer than in the language before: so it is with simplified characters on most pages.
    if (words.length === former.length && words.every((text, i) => text.length <= former[i]!.length))
      continue;
    const found = await misfitsAtEverySize(page);
    misfits.push(...found.map((misfit) => `${language}, ${misfit}`));
    former = await wordsOf(page);
  }
  expect(misfits).toEqual([]);
}

/**
 * The same in the language on show. Cells have the least room where their layout begins: with large letters if that is
 * at so many pixels, and beside parts that don't shrink with small letters if it depends on them.
 */
export async function misfitsAtEverySize(page: Page): Promise<string[]> {
  const misfits: string[] = [];
  const look = async (text: number, size: { width: number; height: number }) => {
    await page.setViewportSize(size);
    const found = await page.evaluate(findMisfits);
    misfits.push(...found.map((misfit) => `text ${text} %, ${size.width}×${size.height}: ${misfit}`));
  };
  const lookAtEachLayout = async (text: number, kind: keyof LayoutStarts) => {
    await page.evaluate(prepare, text);
    for (let width = NARROWEST; width < WIDEST;) {
      await look(text, { width, height: HEIGHT });
      const starts = [TABLET, ...(await page.evaluate(findLayoutStarts))[kind]].filter(
        (start) => start > width,
      );
      const next = Math.min(...starts);
      width = Math.max(next, ...starts.filter((start) => start <= next + STEP));
    }
  };
  await lookAtEachLayout(SMALL, 'byText');
  await page.evaluate(prepare, NORMAL);
  for (const width of [...PHONES, WIDEST]) await look(NORMAL, { width, height: HEIGHT });
  await lookAtEachLayout(LARGE, 'inPixels');
  await look(LARGE, PHONE_ON_ITS_SIDE);
  await page.evaluate(prepare, null);
  return misfits;
}

/** By the side menu, which is there even while it is closed. */
async function changeLanguage(page: Page, language: string): Promise<void> {
  await page.locator(`app-side-menu [lang="${language}"]`).dispatchEvent('click');
  await page.locator(`html[lang="${language}"]`).waitFor({ state: 'attached' });
  // The data's own names follow when they have been read.
  for (let last = '', now = ' '; now !== last || !now;) {
    await pageTime(page, 300);
    [last, now] = [now, (await wordsOf(page)).join()];
  }
}

/** Of each marked cell, without its figures, which may change all the time. */
function wordsOf(page: Page): Promise<string[]> {
  return page
    .locator('[data-fits]')
    .evaluateAll((cells) => cells.map((cell) => cell.textContent.replace(/[\d.-]+/g, '')));
}

/**
 * Runs in the page. A style sheet, because the app writes its own size on the root whenever the layout changes. What
 * lets taps through covers all the same, so nothing may; and what is left out while out of sight is drawn. Null gives
 * the page its own look back.
 */
export function prepare(textPercent: number | null): void {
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

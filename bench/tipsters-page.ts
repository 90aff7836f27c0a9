import { type Page } from 'playwright-core';
import { Constants } from '#app/util/constants';
import { median, type Figure } from './figure';
import { onRaceCard } from './on-race-card';
import { timeInsertion } from './openings';

const ROUNDS = 20;
const PAGE = 'page-horse-article:not(.ion-page-invisible)';
const WORDS = `${PAGE} main`;

/** What one tipster says of a race, with their picks on every race of the day: from one tipster to the next. */
export const tipstersPage = (): Promise<Figure[]> =>
  onRaceCard(async (page) => {
    await page.locator('#' + Constants.APPID_MAIN_HEADER_TIPS).click();
    await page.locator(`${WORDS} horse-article-tips-list tipster-pick`).first().waitFor();
    return [
      {
        name: 'the article page of a whole day, from tap to paint / inserting the finished markup',
        value: await compare(page),
        limit: 4,
      },
    ];
  });

async function compare(page: Page): Promise<number> {
  const [changes, insertions]: number[][] = [[], []];
  for (let round = 0; round < ROUNDS; round++) {
    await page.waitForTimeout(300);
    changes!.push(await page.evaluate(timeChange, { page: PAGE, round }));
    await page.waitForTimeout(700);
    insertions!.push(await page.evaluate(timeInsertion, WORDS));
  }
  return median(changes!) / median(insertions!);
}

/** Runs in the page: until the words and the picks of the day are another tipster's. */
async function timeChange(how: { page: string; round: number }): Promise<number> {
  const page = document.querySelector(how.page)!;
  const texts = () =>
    ['horse-article-tips article', 'horse-article-tips-list'].map((part) =>
      page.querySelector(part)?.textContent?.trim(),
    );
  const before = texts();
  const others = page.querySelectorAll<HTMLElement>('.tipsters .tipster:not([aria-current], .silent)');
  await window.painted();
  const start = performance.now();
  others[how.round % others.length]!.click();
  do await window.painted();
  while (!texts().every((text, i) => text && text !== before[i]));
  return performance.now() - start;
}
